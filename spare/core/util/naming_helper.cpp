/*
 * Builds names from type names, ids and coordinates and gives them to scene objects, or in SetTile
 * to a string of the caller.
 */
#include "spare/core/util/naming_helper.h"

#include "core/ids/identifiable.h"
#include "core/text/string_extensions.h"
#include "engine/base/format.h"
#include "engine/scene/scene_object.h"

namespace Velmora {

namespace NamingHelper {

namespace {

constexpr std::string_view className = "ServiceProvider";

}  // namespace

void SetSingleton(Component& component) {
    component.Object().SetName("Singleton-" + TypeNameOf(component));
}

void SetProvider(Component& component, std::string_view defaultName) {
    // Leaves a name from an earlier call alone, so calling again changes nothing.
    if (component.Name().starts_with(className)) return;
    const std::string subject = StringExtensions::ReplaceAll(TypeNameOf(component), className, "");
    const auto* identified = dynamic_cast<const IIdentifiable*>(&component);
    const std::string name = identified ? identified->GetUniqueId().RawValue() : std::string(defaultName);
    component.Object().SetName(Format("{0}-{1}-{2}", className, subject, name));
}

void SetBuildingStatus(SceneObject& object, std::string_view name, const Vector3Int& position,
                       bool isPlaced) {
    // D2 pads to two digits: x 3 and z 12 read 03x12. The y isn't shown.
    const std::string status = isPlaced ? Format("PLACED at {0:D2}x{1:D2}", position.x, position.z) : "EDIT";
    object.SetName(Format("{0}: {1}", status, name));
}

void SetTile(std::string& resultName, std::string_view tileName, int tileX, int tileY, bool editorStyle) {
    if (editorStyle) {
        resultName = Format("{0}[{1:D2}x{2:D2}]", tileName, tileX, tileY);
        return;
    }
    // For "[01x02]: Road" these are 0, 3 and 6. A character that isn't found gives npos, the
    // largest value, which fails a comparison below.
    const auto open = tileName.find('['), middle = tileName.find('x'), close = tileName.find(']');
    if (close != std::string_view::npos && open < middle && middle < close &&
        middle - open == close - middle) {
        // In that example 6 + 3 = 9 characters go, which leaves "Road"; min covers a name that
        // ends with the bracket.
        tileName.remove_prefix(std::min(close + 3, tileName.size()));  // with the colon and the blank
    }
    resultName = Format("[{1:D2}x{2:D2}]: {0}_Cell", tileName, tileX, tileY);
}

}  // namespace NamingHelper

}  // namespace Velmora
