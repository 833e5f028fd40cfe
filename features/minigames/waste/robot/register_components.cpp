/*
 * Plays the waste game through taps on the screen. Every 0.3 seconds it looks at the rules' items,
 * keeps those that a tap can reach, and taps one of the kind closest to a full triple.
 */
#include "engine/app/application.h"
#include "engine/ui/pointer_events.h"
#include "engine/ui/ui_rect.h"
#include "features/minigames/kit/robot/minigame_robot.h"
#include "features/minigames/waste/waste_management_controller.h"

namespace Velmora {

namespace {

// Tries nine points, the middle first and then 40 percent of the size to either side, since a
// neighbour may hide only part of an item. Returns nothing if the top hit is another object at all
// nine.
std::optional<Vector2> UncoveredPointOf(SceneObject& item) {
    const UiRect& rect = *item.GetRect();
    for (const float x : {0.0f, -0.4f, 0.4f}) {
        for (const float y : {0.0f, -0.4f, 0.4f}) {
            const Vector2 point = MinigameHands::PointIn(rect, rect.Size() * Vector2(x, y));
            if (Application::Current().Get<PointerEvents>().TopHitAt(point).object.TryGet() == &item)
                return point;
        }
    }
    return {};
}

// An uncovered item of the kind that is nearest to a triple.
std::optional<Vector2> BestTap(const WasteManagementController& game) {
    const std::vector<WasteSorting::Item>& items = game.Sorting().Items();
    std::map<WasteItemId, int> slotted;
    std::map<WasteItemId, std::vector<Vector2>> uncovered;
    for (int i = 0; i < std::ssize(items); ++i) {
        if (items[i].place == WasteSorting::Place::Slot) ++slotted[items[i].kind];
        if (items[i].place != WasteSorting::Place::Yard) continue;
        // A kind enters the map only with a point, so the front of its list can be read below.
        if (const auto point = UncoveredPointOf(game.Board().ItemObject(i)))
            uncovered[items[i].kind].push_back(*point);
    }
    // Reach is capped at a triple, and a tie goes to the kind with more in the slots. One slotted
    // and two uncovered apples give (3, 1), which beats (3, 0) for five uncovered cans.
    const auto best = std::ranges::max_element(uncovered, {}, [&](const auto& entry) {
        const int inSlots = slotted[entry.first];
        const int inReach = inSlots + static_cast<int>(entry.second.size());
        return std::pair(std::min(inReach, WasteSorting::ITEMS_PER_PAIRING), inSlots);
    });
    if (best == uncovered.end()) return {};
    return best->second.front();
}

void PlayWasteSorting(MinigameHands& hands, WasteManagementController& game) {
    // The wait comes before each test of IsRunning, so a game that ends meanwhile gets no further
    // tap.
    for (hands.robot.Wait(0.3); game.IsRunning(); hands.robot.Wait(0.3)) {
        if (const auto point = BestTap(game)) hands.robot.Tap(*point);
    }
}

}  // namespace

void RegisterFeaturesMinigamesWasteRobotComponents() {
    AddMinigamePlayer(PlayWasteSorting);
}

}  // namespace Velmora
