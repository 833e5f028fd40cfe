/*
 * Reads content/services.yaml when a setting is first asked for and keeps the parsed tree with the
 * application, so later lookups don't touch the file. A lookup goes from the service to the name
 * below it.
 */
#include "services/settings/service_settings.h"

#include "core/log/debug_tools.h"
#include "engine/app/application.h"
#include "engine/base/guard.h"
#include "engine/files/folders.h"
#include "engine/text/text_node.h"

namespace Velmora {

namespace {

struct ServiceSettings {
    ServiceSettings() {
        Guard("reading the settings of services", [this] {
            const Path file = Application::Current().Get<Folders>().content / "services.yaml";
            if (FileExists(file)) root = TextNode::Parse(ReadFile(file), file.string());
        });
    }
    TextNode root;
};

}  // namespace

std::string ServiceSetting(std::string_view service, std::string_view name) {
    const TextNode* const settings = Application::Current().Get<ServiceSettings>().root.Find(service);
    const TextNode* const setting = settings ? settings->Find(name) : nullptr;
    // A missing service and a missing name end in the same message, for example "There is no
    // setting packageId of rating".
    if (!setting) DebugTools::LogError("There is no setting {0} of {1}", name, service);
    return setting ? setting->Word() : std::string();
}

}  // namespace Velmora
