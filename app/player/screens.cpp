#include "app/player/screens.h"

#include "app/player/hands.h"
#include "app/player/observe.h"
#include "engine/input/input.h"
#include "engine/ui/control.h"
#include "engine/ui/input_field.h"
#include "screens/achievements/achievement_view.h"

namespace Velmora {

namespace {

// Close goes before Next: a panel's arrows lead round and round.
constexpr std::string_view WaysOn[] = {"No",    "Continue", "Claim", "Collect", "Button",
                                       "Hurry", "Decline",  "Close", "Next",    "Cancel"};

std::vector<Ref<SceneObject>> TouchableButtonsOf(const std::function<bool(const Button&)>& isWanted) {
    std::vector<Ref<SceneObject>> found;
    for (const Ref<Button>& button : Application::Current().GetWorld().FindAll<Button>()) {
        if (isWanted(*button) && button->IsActiveAndEnabled() && button->IsInteractable() &&
            Target::ReachObject(button->Object()).problem.empty())
            found.push_back(&button->Object());
    }
    return found;
}

}  // namespace

std::vector<Ref<SceneObject>> TouchableButtons() {
    return TouchableButtonsOf([](const Button&) { return true; });
}

void ScreenLeaver::TakeTurn() {
    // Who won a token comes here. The rewards can wait.
    if (Observe::First<AchievementView>() && hands.Tap("AchievementView/Panel/Close")) return;
    const auto rank = [](const std::string& name) { return std::ranges::find(WaysOn, name); };
    const auto buttons =
        TouchableButtonsOf([&](const Button& button) { return rank(button.Name()) != std::end(WaysOn); });
    if (!buttons.empty()) {
        idleTurns = 0;
        hands.Tap(std::ranges::min(buttons, {}, [&](const auto& button) { return rank(button->Name()); }));
        return;
    }
    // What has no such button goes on by itself or with a tap anywhere, or is left with the back key.
    if (++idleTurns % 4 != 0) return;
    hands.TakePicture();
    if (idleTurns % 40 == 0)
        hands.robot.PressBack();
    else
        hands.robot.Tap(Observe::ScreenSize() * Vector2(0.5f, 0.55f));
}

bool ScreenLeaver::SignContract() {
    if (!Observe::IsOpen(View::PlayerProfileView)) return false;
    if (hands.Tap("Buttons/Yes") || hands.Tap("PlayerProfileView/Signed")) return true;
    const auto field = Observe::First<InputField>();
    if (field && field->Text().empty() && hands.Tap(&field->Object())) {
        Application::Current().Get<Input>().Type("Robot");
        hands.Wait(0.5);
    }
    if (hands.Tap("Content/Kettle")) hands.Tap("Form/Sign");
    return true;
}

}  // namespace Velmora
