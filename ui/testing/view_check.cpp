/*
 * Loads the template of each registered view and gathers its mistakes as lines of text. CheckViews
 * passes the root of the template to two searches, one for text keys and one for awaited signals,
 * and puts the view's id before each result. An error thrown on the way becomes a line too, so the
 * views after it are still checked.
 */
#include "ui/testing/view_check.h"

#include "engine/assets/template.h"
#include "engine/base/format.h"
#include "ui/views/awaited_signals.h"
#include "ui/views/view_loader.h"

namespace Velmora {

namespace {

// Case matters: titleKey counts, hotkey doesn't.
bool HoldsTextKey(const Field& field) {
    return &field.ValueType() == &TypeOf<std::string>() &&
           (field.Name() == "key" || field.Name().ends_with("Key"));
}

std::vector<std::string> FindMissingTexts(const SceneObject& root,
                                          const std::function<bool(const std::string&)>& hasText) {
    std::vector<std::string> missing;
    // Inactive parts are searched as well, since a view may show them later.
    for (const Ref<Component>& component : root.GetAllBelow<Component>(Include::Inactive)) {
        for (const auto& field : component->ClassType().GetDescription().Fields()) {
            if (!HoldsTextKey(*field)) continue;
            // The value is read through the field's description, so this works for components of
            // every type. An empty key means that no text is wanted.
            const std::string key = field->Write(component.TryGet());
            if (!key.empty() && !hasText(key))
                missing.push_back(
                    Format("no language has the text '{0}' of {1}", key, component->Object().Path()));
        }
    }
    return missing;
}

}  // namespace

std::vector<std::string> CheckViews(const ViewRegistrar& registrar,
                                    const std::function<bool(const std::string& key)>& hasText) {
    std::vector<std::string> mistakes;
    for (const ViewInfo& info : registrar.viewRecords) {
        const auto add = [&](const std::string& mistake) {
            mistakes.push_back(info.viewID + ": " + mistake);
        };
        // Dialogs are exempt from the layer check; for other views a negative index means an
        // unknown name.
        if (!info.isDialog && registrar.FindLayer(info.layer) < 0)
            add("there is no layer '" + info.layer + "'");
        try {
            const std::shared_ptr<Template> blueprint = ResourceViewLoader::LoadTemplate(info);
            std::ranges::for_each(FindMissingTexts(blueprint->Root(), hasText), add);
            std::ranges::for_each(FindMissingSignals(blueprint->Root()), add);
        } catch (const Error& error) {
            add(error.what());
        }
    }
    return mistakes;
}

}  // namespace Velmora
