/*
 * Plays at random for a given time and fails the step when the game seems stuck. A turn of Run
 * picks a control that can be touched, lets Watch check the log and the timers, and then does one
 * act drawn by lot, from a tap to a long absence. Watch moves three times forward as the game
 * shows signs of life, and when one of them lags too far, Fail reports the last acts. Acts go
 * through the robot, and the counts of touches steer later choices.
 */
#include <fmt/format.h>

#include <deque>

#include "engine/app/application.h"
#include "engine/base/error_watch.h"
#include "engine/input/input.h"
#include "engine/rendering/display.h"
#include "engine/robot/roam_report.h"
#include "engine/robot/steps.h"
#include "engine/scene/world.h"
#include "engine/space/collider.h"
#include "engine/ui/control.h"
#include "engine/ui/input_field.h"
#include "engine/ui/ui_rect.h"

namespace Velmora {

namespace {

// These limits are in seconds of the robot's clock, which leaves absences out, so a long time away
// can't trip them.
constexpr double LongestWithoutTouch = 60;
constexpr double LongestWithoutChange = 600;
constexpr double TimeAwayFromCity = 180;  // then it looks for the way back
constexpr double LongestWayBack = 240;    // a mini-game or an auction may have to run out first
constexpr double Hour = 3600;
constexpr std::size_t ActsToRemember = 30;

// A handler that is no Control, such as a plain object that takes drags, passes without being
// asked whether it is interactable.
bool IsControl(const Ref<Component>& component) {
    if (!component->Object().GetRect() || !component->IsActiveAndEnabled()) return false;
    if (!component.As<ClickHandler>() && !component.As<DragHandler>() && !component.As<PressHandler>())
        return false;
    const Ref<Control> control = component.As<Control>();
    return !control || control->IsInteractable();
}

// Where it lies in the tree, so that a view's buttons are known again when it opens anew.
std::size_t KeyOf(const SceneObject& object) {
    // The names from the object up to its root go into the key, so buttons of one name in two
    // views are told apart. Siblings of the same name share a key and therefore a count.
    std::size_t key = 0;
    for (const SceneObject* above = &object; above; above = above->Parent())
        key = key * 31 + std::hash<std::string>()(above->Name());
    return key;
}

class Roamer {
public:
    Roamer(Robot& robot, const TextNode& step)
        : robot(robot), step(step), random(robot.GetRandom()), report(robot, step) {}

    void Run() {
        lastTouchable = lastInCity = lastChange = robot.Time();
        const double end = robot.Time() + SubjectOf(step).AsNumber();
        double nextReport = robot.Time() + Hour;
        double nextSteps = robot.Time() + NumberOr(step, "every", 0);
        // The end of the time alone doesn't stop it: it plays on until it is back in the city.
        // Watch bounds that, as it fails after 180 + 240 = 420 s away from the city.
        while (robot.Time() < end || !IsInCity()) {
            const std::optional<Target::Sight> control = Choose(Controls());
            Watch(control.has_value());
            if (robot.Time() >= nextReport && IsInCity()) {
                report.LogState();
                // Adding to the planned time, not to the present one, keeps the reports on whole
                // hours even when one had to wait for the city.
                nextReport += Hour;
            }
            if (step.Find("steps") && robot.Time() >= nextSteps && robot.Time() < end && IsInCity()) {
                Remember("the steps in between");
                robot.Perform(step.Require("steps"));
                // The steps may have taken long or led out of the city, which mustn't count
                // against the game. The control was chosen before they ran, so the turn ends here
                // and a new one is chosen.
                lastTouchable = lastInCity = lastChange = robot.Time();
                nextSteps = robot.Time() + NumberOr(step, "every", 0);
                continue;
            }
            try {
                Act(control, robot.Time() >= end || robot.Time() - lastInCity > TimeAwayFromCity);
                robot.Wait(random.Range(0.0f, 0.6f));
            } catch (const StateError& error) {
                // The robot's NextFrame throws this when the game has ended. That is expected if
                // the robot itself pressed the button that quits, and the restart follows below;
                // any other end is a failure.
                if (!robot.Host().WasQuitByRobot()) Fail(error.what());
            }
            // It may have found the button that quits.
            if (robot.Host().WasQuitByRobot()) {
                report.CountRestart();
                robot.Host().Restart(false, 0);
            }
        }
        report.LogState();
        report.LogPlaces();
    }

private:
    // --- watching ---

    // A game that doesn't tell counts as being there whenever it has something to touch.
    bool IsInCity() { return inCity ? inCity().Text() == "true" : Choose(Controls()).has_value(); }

    void Watch(bool hasControl) {
        // While the host gives a reason why the game isn't playable, the lack of controls isn't
        // held against it.
        if (hasControl || !robot.Host().WhyNotPlayable().empty()) lastTouchable = robot.Time();
        if (IsInCity()) lastInCity = robot.Time();
        if (report.NotePlaces()) {
            lastChange = robot.Time();
            Remember("sees", report.Places());
        }

        if (!errors.Complaints().empty()) Fail("there is an error in the log");
        if (robot.Time() - lastTouchable > LongestWithoutTouch)
            Fail(fmt::format("the game has taken no touch for {:g} s", LongestWithoutTouch));
        if (robot.Time() - lastInCity > TimeAwayFromCity + LongestWayBack)
            Fail("the game offers no way back to the city");
        // A game that names no places never reports a change, so this limit would fail each long
        // roam of it.
        if (report.KnowsPlaces() && robot.Time() - lastChange > LongestWithoutChange)
            Fail(fmt::format("nothing has opened or closed for {:g} s", LongestWithoutChange));
    }

    [[noreturn]] void Fail(std::string problem) {
        // The state is logged before the step throws, because Run won't get to its closing report
        // any more.
        report.LogState();
        report.LogPlaces();
        problem += fmt::format(" after {:.1f} s, in frame {}, at {}. The last acts:", robot.Time(),
                               Application::Current().GetClock().FrameCount(), report.Places());
        for (const std::string& act : lastActs) problem += "\n    " + act;
        step.Fail(problem);
    }

    void Remember(std::string_view act, std::string_view subject = {}) {
        lastActs.push_back(fmt::format("{:.2f} s: {} {}", robot.Time(), act, subject));
        if (lastActs.size() > ActsToRemember) lastActs.pop_front();
    }

    // --- choosing ---

    static std::vector<Ref<Component>> Controls() {
        std::vector<Ref<Component>> controls = Application::Current().GetWorld().FindAll<Component>();
        std::erase_if(controls, std::not_fn(IsControl));
        return controls;
    }

    // Buildings, lots, landmarks on the map, the pieces of a mini-game.
    static std::vector<Ref<Component>> Bodies() {
        std::vector<Ref<Component>> bodies;
        for (const Ref<Collider>& collider : Application::Current().GetWorld().FindAll<Collider>()) {
            if (collider->IsActiveAndEnabled() && !collider->IsTrigger()) bodies.push_back(collider);
        }
        return bodies;
    }

    // One that can be touched, by lot. What it has touched less often has the better chances: that leads it past
    // the buttons that close a screen and into the corners of the game.
    std::optional<Target::Sight> Choose(const std::vector<Ref<Component>>& candidates) {
        // Each candidate draws an exponential lot, stretched by one more than its count of
        // touches, and the smallest wins. Of two candidates, one untouched and one touched three
        // times, the untouched one comes first in four draws out of five. An object with two
        // fitting components draws twice.
        std::vector<std::pair<double, SceneObject*>> lots;
        for (const Ref<Component>& candidate : candidates) {
            const auto touched = touches.find(KeyOf(candidate->Object()));
            const int count = touched == touches.end() ? 0 : touched->second;
            lots.emplace_back(-std::log(1 - random.NextDouble()) * (1 + count), &candidate->Object());
        }
        std::ranges::stable_sort(lots, {}, &std::pair<double, SceneObject*>::first);
        // Reaching is tried in the order of the lots and stops at the first success. Candidates
        // that are covered are passed over without a touch being counted.
        for (const auto& [lot, object] : lots) {
            if (Target::Sight sight = Target::ReachObject(*object); sight.problem.empty()) return sight;
        }
        return std::nullopt;
    }

    Vector2 Anywhere() {
        const Vector2 size = Application::Current().Get<Display>().Size();
        const float x = random.Range(0.0f, size.x - 1);
        return {x, random.Range(0.0f, size.y - 1)};
    }

    Vector2 Aim(std::string_view act, std::optional<Target::Sight> target) {
        const int choice = random.Range(0, 100);
        // About 65 draws in 100 keep the given control, 20 go to a body in the world and 15
        // anywhere on the screen. A target that is missing also ends up as a random point, and
        // such a point counts for no object.
        if (choice >= 65) target = choice < 85 ? Choose(Bodies()) : std::nullopt;
        if (!target) {
            const Vector2 point = Anywhere();
            Remember(act, fmt::format("[{:.0f}, {:.0f}]", point.x, point.y));
            return point;
        }
        ++touches[KeyOf(*target->object)];
        Remember(act, target->object->Path());
        return Target::Aim(*target, random).point;
    }

    // --- acting ---

    // It comes by this question every minute, and each new start hides what piles up in a long session.
    bool DeclineToLeave() {
        const RobotValue path = wayToStay ? wayToStay() : RobotValue();
        // Without "stays" one question in twenty is left unanswered here, so the act that follows
        // may also lead out of the game. With "stays" it declines whenever the game names a way.
        if (!path.Text() || (!step.Find("stays") && random.Range(0, 100) < 5)) return false;
        Remember("decline");
        const Ref<SceneObject> button = Target::FindByPath(*path.Text());
        const Target::Sight sight = button ? Target::ReachObject(*button) : Target::Sight{};
        if (button && sight.problem.empty())
            robot.Tap(sight);
        else
            robot.PressBack();  // something lies over it
        return true;
    }

    void TypeAName(const InputField& field) {
        constexpr const char* Names[] = {"Robot", "Mayor7", "Ren\u00E9e", "{0} <b>"};
        Input& input = Application::Current().Get<Input>();
        // The number of Backspaces is fixed before the first is sent, so it doesn't matter when
        // the field handles them.
        for (std::size_t left = field.Text().size(); left > 0; --left)
            input.Type(KeyPress{.key = WindowKey::Backspace});
        input.Type(Names[random.Range(0, static_cast<int>(std::size(Names)))]);
        robot.NextFrame();
    }

    void Act(const std::optional<Target::Sight>& control, bool wantsBack) {
        if (DeclineToLeave()) return;
        // Out of 100 draws about 4 go back, 67 tap, 6 tap twice, 18 drag, 4 use two fingers and 1
        // leaves for a while. When it wants back, 60 go back and the other 40 tap, as a view may
        // close only by a button.
        const int choice = random.Range(0, 100);
        if (choice < (wantsBack ? 60 : 4)) {
            Remember("back");
            robot.PressBack();
        } else if (wantsBack || choice < 71) {
            robot.Tap(Aim("tap", control));
            if (const auto field = control && control->object ? control->object->Get<InputField>() : nullptr)
                TypeAName(*field);
        } else if (choice < 77) {
            const Vector2 point = Aim("double tap", control);
            robot.Tap(point);
            robot.Tap(point);
        } else if (choice < 95) {
            robot.Press(Aim("drag", control));
            // Draws 77 to 81 hold the finger still first, so about five drags in eighteen begin
            // with a long press.
            if (choice < 82) robot.Wait(0.8);
            const Vector2 end = Anywhere();
            robot.MoveTo(end, random.Range(0.1f, 0.7f));
            robot.Lift();
        } else if (choice < 99) {
            Remember("two fingers");
            const float factor = random.Range(0.4f, 2.5f);
            robot.MoveTwoFingers(Application::Current().Get<Display>().Size() / 2.0f, factor,
                                 random.Range(-60.0f, 60.0f), 0.4);
        } else {
            // A second to a day; after a long absence a game starts anew.
            const double seconds = std::pow(10.0, random.Range(0.0f, step.Find("stays") ? 2.0f : 5.0f));
            // It is the exponent that is drawn evenly, so 1 to 10 s comes up as often as 10,000 to
            // 100,000 s. With "stays" 100 s is the most.
            Remember("away", fmt::format("{:.0f} s", seconds));
            robot.Host().Away(seconds);
        }
    }

    Robot& robot;
    const TextNode& step;
    Random& random;
    RoamReport report;
    const ErrorWatch errors;
    const std::function<RobotValue()> inCity = RobotWords::FindValue("in city");
    const std::function<RobotValue()> wayToStay = RobotWords::FindValue("way to stay");
    std::map<std::size_t, int> touches;  // by KeyOf
    std::deque<std::string> lastActs;
    double lastTouchable = 0, lastInCity = 0, lastChange = 0;
};

}  // namespace

void Roam(Robot& robot, const TextNode& step) {
    Roamer(robot, step).Run();
}

}  // namespace Velmora
