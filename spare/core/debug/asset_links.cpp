/*
 * Logs an error for what a scene should have linked to a component but didn't. One check takes a
 * ready answer from its caller; the other, for developer builds, walks the fields that the
 * component describes and looks at the written form of its references. Both do nothing when the
 * log level is None.
 */
#include "spare/core/debug/asset_links.h"

#include <algorithm>

#include "core/log/debug_tools.h"
#include "engine/base/regex.h"
#include "engine/scene/component_type.h"

namespace Velmora {

void AssertAssetLinked(bool isLinked, std::string_view objectName, std::source_location caller) {
    if (isLinked || DebugTools::GetLogLevel() == LogLevel::None) return;
    DebugTools::LogError("An object named {0} was not linked in the inspector for component type {1}.",
                         objectName, caller.function_name());
}

#if VELMORA_DEVELOPER
void AssertAssetsAreLinked(const Component& component, std::string_view context,
                           std::initializer_list<std::string_view> mayStayEmpty) {
    if (DebugTools::GetLogLevel() == LogLevel::None) return;
    const ComponentType& type = component.ClassType();
    std::string start = DebugTools::ColorCodeMessage("<AssertAssetsAreLinked>", {1, 0, 0, 1}) + " ";
    if (!context.empty()) start += Format("Context: '{0}'> ", context);
    static const Regex none(R"(\bnone\b)");  // references are written as paths, "none", or a list of these
    for (const auto& field : type.GetDescription().Fields()) {
        // Searching the whole name, not just its start, also finds lists of references.
        const bool isReference = field->ValueType().FullName().find("Ref<") != std::string_view::npos;
        const bool mayBeEmpty = std::count(mayStayEmpty.begin(), mayStayEmpty.end(), field->Name()) > 0;
        // The exemptions are tested first, so only references that must be linked are written out.
        // A list matches as soon as one of its entries is "none".
        if (!isReference || mayBeEmpty || !none.IsMatch(field->Write(&component))) continue;
        DebugTools::LogError("{0}\nAn object named '{1}' / '{2}' has nothing linked to '{3}'.", start,
                             component.Name(), DebugTools::ColorOwner(type.Name()),
                             DebugTools::ColorField(field->Name()));
    }
}
#endif

}  // namespace Velmora
