#pragma once

#include <string>
#include <string_view>

#include "engine/maths/vector.h"

namespace Velmora {

class Component;
class SceneObject;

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

}  // namespace Velmora
