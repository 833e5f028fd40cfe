#pragma once

#include <string>
#include <vector>

#include "engine/app/application.h"
#include "engine/scene/world.h"
#include "simulation/entities/game_entity.h"
#include "ui/views/view_manager.h"

namespace Velmora {

class MissionObjective;
class WorldCity;

// What the automatic player knows. It reads the model where a person would read the screen, and changes nothing.
namespace Observe {

// The values of robot scripts; empty or 0 while the game doesn't know them.
std::string Word(std::string_view value);
std::uint64_t Number(std::string_view value);
inline bool Is(std::string_view value) {
    return Word(value) == "true";
}

// Searching the world takes longer than a frame of the game, so what was found is remembered.
template <class T>
Ref<T> First() {
    static Ref<T> found;
    if (!found || !found->Object().IsActive()) found = Application::Current().GetWorld().FindFirst<T>();
    return found;
}

bool IsOpen(ViewId view);
// An active object of an open view, or an empty handle.
Ref<SceneObject> InView(ViewId view, std::string_view path);
inline Ref<SceneObject> OnHud(std::string_view path) {
    return InView(View::CityHudView, path);
}

Vector2 ScreenSize();
WorldCity& City();
GameEntityPtr BuildingInHand();

// What the running mission of the story still asks for.
std::vector<const MissionObjective*> OpenObjectives();
const MissionObjective* OpenObjective(std::string_view verb);

}  // namespace Observe

}  // namespace Velmora
