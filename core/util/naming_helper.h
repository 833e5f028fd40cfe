#pragma once

#include <string>
#include <string_view>

#include "engine/maths/vector.h"

namespace Velmora {

class Component;
class SceneObject;
class Tracked;

// Readable names for objects that code makes.
namespace NamingHelper {

void SetSingleton(Component& component);  // "Singleton-RentService"
// "ServiceProvider-Rent-" and its id, or the given name for a provider without one.
void SetProvider(Component& component, std::string_view defaultName);
void SetBuildingStatus(SceneObject& object, std::string_view name, const Vector3Int& position, bool isPlaced);
// "[04x07]: Road_Cell", or "Road[04x07]" in the editor's style. Coordinates that the name has already give
// way.
void SetTile(std::string& resultName, std::string_view tileName, int tileX, int tileY, bool editorStyle);

}  // namespace NamingHelper

// Keys for pairs: one number in the high half, the other in the low half.
namespace TypeToId {

constexpr std::int64_t ConvertToId(std::int32_t leftId, std::int32_t rightId) {
    return static_cast<std::int64_t>(static_cast<std::uint64_t>(static_cast<std::uint32_t>(leftId)) << 32 |
                                     static_cast<std::uint32_t>(rightId));
}
constexpr std::uint64_t ConvertToUId(std::uint32_t leftId, std::uint32_t rightId) {
    return static_cast<std::uint64_t>(leftId) << 32 | rightId;
}
// By the ids of objects; one that is absent or destroyed counts as 0.
std::int64_t ConvertToId(const Tracked* leftObject, const Tracked* rightObject);

}  // namespace TypeToId

}  // namespace Velmora
