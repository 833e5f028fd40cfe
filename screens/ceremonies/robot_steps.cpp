/*
 * Lets robot scripts ask which ceremony is playing and tap through ceremonies until the queue has
 * stayed quiet. The step works frame by frame: it asks the queue for its state, looks for a button
 * that leads on and taps it. Nothing is remembered here between steps.
 */
#include "screens/ceremonies/robot_steps.h"

#include "engine/app/application.h"
#include "engine/base/enum.h"
#include "engine/robot/robot.h"
#include "engine/robot/robot_words.h"
#include "engine/robot/target.h"
#include "engine/scene/world.h"
#include "engine/ui/control.h"
#include "screens/ceremonies/ceremony_queue_service.h"

namespace Velmora {

namespace {

using Queue = CeremonyQueueServiceProvider;

// What a ceremony's way on is called. Bonuses for a video are declined.
constexpr std::string_view OnwardButtons[] = {"No", "Skip", "Hurry", "Claim", "Collect", "Continue", "Next"};
// One ceremony leads to the next by way of a few messages.
constexpr double QuietSeconds = 0.6, LongestRun = 400;

// Needs a playing ceremony, since Playing() is dereferenced unchecked. Names are tried in order,
// so with both No and Claim in reach it returns No.
std::optional<Target::Sight> FindWayOn() {
    const auto buttons = Application::Current().GetWorld().FindAll<Button>();
    const CeremonyType::Enum type = Queue::Playing()->GetCeremonyType();
    std::vector<std::string_view> names(std::begin(OnwardButtons), std::end(OnwardButtons));
    if (type == CeremonyType::TimedPromo || type == CeremonyType::CascadePromo) names.push_back("Close");
    if (type == CeremonyType::NarrativeOutro) names.push_back("Button");
    for (const std::string_view name : names) {
        for (const Ref<Button>& button : buttons) {
            if (button->Name() != name || !button->IsInteractable()) continue;
            // A button that can't be reached is passed over, and the search goes on with others of
            // the same name, then with later names.
            if (const Target::Sight sight = Target::ReachObject(button->Object()); sight.problem.empty())
                return sight;
        }
    }
    return std::nullopt;
}

std::string PlayingType() {
    const std::shared_ptr<ICeremony> playing = Queue::Playing();
    return playing ? std::string(EnumName(playing->GetCeremonyType())) : "none";
}

void FinishCeremonies(Robot& robot, const TextNode& step) {
    const bool pressesBack = step.Find("with back key") != nullptr;
    const TextNode* const until = step.Find("until");
    const double start = robot.Time();
    // A busy frame moves lastBusy on, so a gap of 0.4 seconds between two ceremonies doesn't end
    // the loop, but 0.6 does.
    for (double lastBusy = start; robot.Time() - lastBusy < QuietSeconds; robot.NextFrame()) {
        if (Queue::IsIdle()) continue;
        // Returns before any tap, so the awaited ceremony is still playing for the script's next
        // step.
        if (until && until->Word() == PlayingType()) return;
        if (robot.Time() - start > LongestRun)
            step.Fail("The ceremonies don't end: " +
                      Application::Current().GetWorld().FindFirst<Queue>()->PrintQueueStatus());
        if (const std::optional<Target::Sight> way = Queue::Playing() ? FindWayOn() : std::nullopt) {
            robot.Tap(*way);
            // The tap may have ended the ceremony, so the queue is asked again before the back key
            // is pressed.
            if (pressesBack && Queue::Playing()) robot.PressBack();
        }
        lastBusy = robot.Time();
    }
    if (until) step.Fail("No such ceremony came: " + until->Word());
}

}  // namespace

void AddCeremonyRobotWords() {
    RobotWords::AddValue("ceremony", PlayingType);
    RobotWords::AddStep({"finish ceremonies", {"with back key", "until"}, FinishCeremonies});
}

}  // namespace Velmora
