/*
 * Turns questions about the running game into plain values: words and numbers come from the values
 * of robot scripts, handles from views and the world, objectives from the current episode. What
 * may be absent comes back as an empty word, 0, an empty handle or an empty list, so callers test
 * the result. City() dereferences what it finds, so it needs a world that holds a city.
 */
#include "app/player/observe.h"

#include "engine/rendering/display.h"
#include "engine/robot/robot_words.h"
#include "simulation/cards/card_inventory_service.h"
#include "simulation/missions/mission_service.h"
#include "simulation/modules/missions/mission_modules.h"
#include "simulation/modules/missions/mission_objective.h"
#include "simulation/narrative/narrative_mission_service_provider.h"
#include "ui/views/base_view.h"
#include "world/city/world_city.h"

namespace Velmora::Observe {

std::string Word(std::string_view value) {
    return RobotWords::FindValue(value)().Text().value_or("");
}

std::uint64_t Number(std::string_view value) {
    return static_cast<std::uint64_t>(RobotWords::FindValue(value)().Number().value_or(0));
}

bool IsOpen(ViewId view) {
    const Ref<ViewManager> views = ViewManager::ExistingInstance();
    return views && views->IsViewActive(view);
}

Ref<SceneObject> InView(ViewId view, std::string_view path) {
    // This check comes first because the next line uses the view without testing it for null.
    if (!IsOpen(view)) return nullptr;
    const Ref<SceneObject> object = ViewManager::Instance().GetView(view)->Object().Find(path);
    return object && object->IsActive() ? object : nullptr;
}

Vector2 ScreenSize() {
    return Application::Current().Get<Display>().Size();
}

WorldCity& City() {
    return *First<WorldCity>();
}

GameEntityPtr BuildingInHand() {
    const std::string id = Word("building in hand");
    // No value and "none" both mean empty hands. Any other word is taken for the id of a card.
    return id.empty() || id == "none" ? nullptr : CardInventoryService::Instance()->FindCard(UniqueId(id));
}

std::vector<const MissionObjective*> OpenObjectives() {
    std::vector<const MissionObjective*> open;
    const auto service = MissionService::ExistingInstance();
    const auto* episode = service ? service->CurrentEpisode() : nullptr;
    if (!episode) return open;
    for (const GameEntityPtr& mission : (*episode)[MissionStatus::InProgress]) {
        for (const MissionObjective* objective : mission->Require<MissionObjectiveModule>().Objectives()) {
            // The list is a snapshot: an objective that is met later stays in it, so ask again
            // after acting.
            if (!objective->result.IsMet()) open.push_back(objective);
        }
    }
    return open;
}

const MissionObjective* OpenObjective(std::string_view verb) {
    for (const MissionObjective* objective : OpenObjectives()) {
        if (objective->TargetVerb().RawValue() == verb) return objective;
    }
    return nullptr;
}

}  // namespace Velmora::Observe
