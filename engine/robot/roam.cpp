#include <fmt/format.h>

#include "engine/app/application.h"
#include "engine/rendering/display.h"
#include "engine/robot/steps.h"
#include "engine/scene/world.h"
#include "engine/ui/control.h"
#include "engine/ui/ui_rect.h"

namespace Velmora {

namespace {

constexpr double LongestWithoutTouch = 60;
constexpr double TimeAwayFromCity = 180;  // then it looks for the way back
constexpr double LongestWayBack = 240;    // a mini-game or an auction may have to run out first

class Roamer {
public:
    Roamer(Robot& robot, const TextNode& step)
        : robot(robot), step(step), random(robot.GetRandom()), inCity(RobotWords::FindValue("in city")) {}

    void Run() {
        lastTouchable = lastInCity = robot.Time();
        const double end = robot.Time() + SubjectOf(step).AsNumber();
        while (robot.Time() < end || !IsInCity()) {
            const std::vector<Vector2> controls = TouchableControls();
            if (!controls.empty() || IsInCity()) lastTouchable = robot.Time();
            if (IsInCity()) lastInCity = robot.Time();
            if (robot.Time() - lastTouchable > LongestWithoutTouch)
                step.Fail(fmt::format("the game has taken no touch for {:g} s", LongestWithoutTouch));
            if (robot.Time() - lastInCity > TimeAwayFromCity + LongestWayBack)
                step.Fail("the game offers no way back to the city");
            try {
                Act(controls, robot.Time() >= end || robot.Time() - lastInCity > TimeAwayFromCity);
                robot.Wait(random.Range(0.0f, 0.6f));
            } catch (const StateError&) {
                if (!robot.Host().WasQuitByRobot()) throw;
            }
            // It may have found the button that quits.
            if (robot.Host().WasQuitByRobot()) robot.Host().Restart(false, 0);
        }
    }

private:
    // A game that doesn't tell counts as being there whenever it has something to touch.
    bool IsInCity() const { return inCity ? inCity().Text() == "true" : !TouchableControls().empty(); }

    static std::vector<Vector2> TouchableControls() {
        std::vector<Vector2> points;
        for (const Ref<Component>& component : Application::Current().GetWorld().FindAll<Component>()) {
            if (!component->Object().GetRect() || !component->IsActiveAndEnabled()) continue;
            if (!component.As<ClickHandler>() && !component.As<DragHandler>() &&
                !component.As<PressHandler>())
                continue;
            if (const Ref<Control> control = component.As<Control>(); control && !control->IsInteractable())
                continue;
            const Target::Sight sight = Target::ReachObject(component->Object());
            if (sight.problem.empty()) points.push_back(sight.point);
        }
        return points;
    }

    Vector2 Anywhere() {
        const Vector2 size = Application::Current().Get<Display>().Size();
        const float x = random.Range(0.0f, size.x - 1);
        return {x, random.Range(0.0f, size.y - 1)};
    }

    void Act(const std::vector<Vector2>& controls, bool wantsBack) {
        const bool atControl = !controls.empty() && random.Range(0, 10) < 7;
        const Vector2 point =
            atControl ? controls[random.Range(0, static_cast<int>(controls.size()))] : Anywhere();
        const int choice = random.Range(0, 100);
        if (choice < (wantsBack ? 60 : 6)) {
            robot.PressBack();
        } else if (wantsBack || choice < 70) {
            robot.Tap(point);
        } else if (choice < 76) {
            robot.Tap(point);
            robot.Tap(point);
        } else if (choice < 95) {
            robot.Press(point);
            if (choice < 81) robot.Wait(0.8);
            const Vector2 end = Anywhere();
            robot.MoveTo(end, random.Range(0.1f, 0.7f));
            robot.Lift();
        } else if (choice < 99) {
            const float factor = random.Range(0.4f, 2.5f);
            robot.MoveTwoFingers(Application::Current().Get<Display>().Size() / 2.0f, factor,
                                 random.Range(-60.0f, 60.0f), 0.4);
        } else {
            robot.Host().Away(std::pow(10.0, random.Range(0.0f, 5.0f)));  // a second to a day
        }
    }

    Robot& robot;
    const TextNode& step;
    Random& random;
    const std::function<RobotValue()> inCity;
    double lastTouchable = 0, lastInCity = 0;
};

}  // namespace

void Roam(Robot& robot, const TextNode& step) {
    Roamer(robot, step).Run();
}

}  // namespace Velmora
