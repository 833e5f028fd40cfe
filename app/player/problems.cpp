#include "app/player/errands.h"
#include "app/player/hands.h"
#include "app/player/observe.h"
#include "features/citizens/bubbles/city_problem_bubbles.h"
#include "ui/widgets/stick_world_position_on_ui.h"

namespace Velmora {

// It ends with the win: the player collects the reward as on any other screen.
bool SolveCityProblem(PlayerHands& hands) {
    const Ref<CityProblemBubbleVisual> bubble = Observe::First<CityProblemBubbleVisual>();
    if (!bubble) return false;
    hands.PanTo(bubble->Object().Get<StickWorldPositionOnUI>()->WorldPosition());
    if (!bubble || !hands.Tap(bubble->Object().Find("Pin"))) return false;
    if (!hands.WaitUntil([&] { return hands.TapId(UniqueId("CityProblemIWillHelpButton")); }, 4))
        return false;
    hands.robot.Perform(TextNode::Parse("- { win minigame: , within: 30 }", "play on"));
    return true;
}

}  // namespace Velmora
