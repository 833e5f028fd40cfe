#include "engine/robot/robot.h"

#include <fmt/format.h>

#include "engine/app/application.h"
#include "engine/input/input.h"
#include "engine/rendering/display.h"
#include "engine/scene/field_kinds.h"

namespace Velmora {

namespace {

constexpr int Finger = 90;  // none that a person at the same window uses

double NumberOr(const TextNode& step, std::string_view option, double otherwise) {
    const TextNode* value = step.Find(option);
    return value ? value->AsNumber() : otherwise;
}

const TextNode& Subject(const TextNode& step) {
    return step.Entries().front().second;
}

// A value of a component, such as "Menu/Volume:Slider.value", as it would be written in a scene.
class State {
public:
    explicit State(const TextNode& text) : name(text.Word()) {
        const auto dot = name.rfind('.'), colon = name.rfind(':', dot);
        if (dot == std::string::npos || colon == std::string::npos)
            text.Fail("'" + name + "' is no state; write \"path:Class.field\"");
        path = name.substr(0, colon);
        className = name.substr(colon + 1, dot - colon - 1);
        fieldName = name.substr(dot + 1);
    }

    std::string FindProblem(const std::string& wanted) const {
        const Ref<SceneObject> object = Target::FindByPath(path);
        if (!object) return "there is no '" + path + "'";
        for (const Ref<Component>& component : object->Components()) {
            if (component->ClassType().Name() != className) continue;
            const Field* field = component->ClassType().GetDescription().FindField(fieldName);
            if (!field) return className + " has no '" + fieldName + "'";
            const std::string value = field->Write(static_cast<const Component*>(&*component));
            return value == wanted ? "" : "it is " + value;
        }
        return "'" + path + "' has no " + className;
    }

    const std::string name;

private:
    std::string path, className, fieldName;
};

}  // namespace

struct Robot::Command {
    std::string_view name;
    Routine (Robot::*perform)(TextNode);
    std::vector<std::string_view> options;
};

const Robot::Command& Robot::CommandOf(const TextNode& step) {
    static const Command commands[] = {
        {"tap", &Robot::Tap, {"hold", "within"}},
        {"drag", &Robot::Drag, {"to", "by", "seconds", "within"}},
        {"wait for", &Robot::WaitFor, {"is", "within"}},
        {"wait until gone", &Robot::WaitUntilGone, {"within"}},
        {"wait", &Robot::WaitSeconds, {}},
        {"frames", &Robot::WaitFrames, {}},
        {"type", &Robot::Type, {}},
        {"key", &Robot::PressKey, {}},
        {"back", &Robot::GoBack, {}},
        {"screenshot", &Robot::TakeScreenshot, {}},
    };
    if (step.Entries().empty()) step.Fail("a step is missing");
    const std::string& name = step.Entries().front().first;
    const auto command = std::ranges::find(commands, name, &Command::name);
    if (command == std::end(commands)) step.Fail("there is no step '" + name + "'");
    for (const auto& [option, value] : step.Entries()) {
        if (option != name && std::ranges::find(command->options, option) == command->options.end())
            value.Fail("'" + name + "' has no '" + option + "'");
    }
    return *command;
}

Robot::Robot(TextNode steps) : script(std::move(steps)) {
    for (const TextNode& step : script.Items()) CommandOf(step);
}

bool Robot::TakesScreenshots() const {
    return std::ranges::any_of(script.Items(), [](const TextNode& step) { return step.Find("screenshot"); });
}

void Robot::Start() {
    Application& application = Application::Current();
    application.Get<Display>();  // draws before the robot looks
    application.At(FrameStep::Render).Add(this, [this, &application] {
        if (screenshot.empty()) return;
        AtScopeEnd done([this] { screenshot.clear(); });
        application.Get<Display>().SaveScreenshot(screenshot);
    });
    running = StartRoutine(Run());
}

Routine Robot::Run() {
    try {
        for (const TextNode& step : script.Items()) co_await (this->*CommandOf(step).perform)(step);
    } catch (const std::exception& error) {
        failure = error.what();
    }
    isDone = true;
}

Routine Robot::Await(TextNode step, std::string wish, std::function<std::string()> findProblem) {
    const Clock& clock = Application::Current().GetClock();
    const double limit = NumberOr(step, "within", 10), start = clock.UnscaledTime();
    for (std::string problem = findProblem(); !problem.empty(); problem = findProblem()) {
        if (clock.UnscaledTime() - start >= limit)
            step.Fail(fmt::format("waited {:g} s {}, but {}", limit, wish, problem));
        co_await NextFrame();
    }
}

Routine Robot::Reach(TextNode step, TextNode text, std::string wish) {
    const Target target(text);
    co_await Await(step, wish + " " + target.Name(), [&] {
        const Target::Sight sight = target.Reach(findById);
        reached = sight.point;
        return sight.problem;
    });
}

Routine Robot::Tap(TextNode step) {
    co_await Reach(step, Subject(step), "to tap");
    Input& input = Application::Current().Get<Input>();
    input.Press(Finger, reached);
    if (const double seconds = NumberOr(step, "hold", 0); seconds > 0) co_await RealSeconds(seconds);
    input.Lift(Finger);
    co_await FingerIsGone();
}

Routine Robot::Drag(TextNode step) {
    co_await Reach(step, Subject(step), "to drag");
    Input& input = Application::Current().Get<Input>();
    const Vector2 from = reached;
    input.Press(Finger, from);
    co_await NextFrame();

    Vector2 to = from;
    if (const TextNode* by = step.Find("by")) {
        Vector2 way;
        FieldContext none;
        FieldKind<Vector2>::Read(way, *by, none);
        to += way;
    } else {
        const Target target(step.Require("to"));
        co_await Await(step, "to drag to " + target.Name(), [&] {
            const Target::Sight sight = target.Look(findById);
            to = sight.point;
            return sight.problem;
        });
    }
    const Clock& clock = Application::Current().GetClock();
    const double seconds = NumberOr(step, "seconds", 0.5), start = clock.UnscaledTime();
    for (double share = 0; share < 1; co_await NextFrame()) {
        share = seconds > 0 ? std::min((clock.UnscaledTime() - start) / seconds, 1.0) : 1;
        input.Move(Finger, glm::mix(from, to, static_cast<float>(share)));
    }
    input.Lift(Finger);
    co_await FingerIsGone();
}

Routine Robot::FingerIsGone() {
    const Input& input = Application::Current().Get<Input>();
    do co_await NextFrame();
    while (input.Find(Finger));
}

Routine Robot::WaitFor(TextNode step) {
    if (const TextNode* wanted = step.Find("is")) {
        const State state(Subject(step));
        const std::string value = wanted->Word();
        co_await Await(step, "for '" + state.name + "' to be " + value,
                       [&] { return state.FindProblem(value); });
    } else {
        const Target target(Subject(step));
        co_await Await(step, "for " + target.Name(), [&] { return target.Look(findById).problem; });
    }
}

Routine Robot::WaitUntilGone(TextNode step) {
    const Target target(Subject(step));
    co_await Await(step, "for " + target.Name() + " to go", [&]() -> std::string {
        return target.Look(findById).problem.empty() ? "it is still there" : "";
    });
}

Routine Robot::WaitSeconds(TextNode step) {
    co_await RealSeconds(Subject(step).AsNumber());
}

Routine Robot::WaitFrames(TextNode step) {
    for (std::int64_t left = Subject(step).AsInteger(); left > 0; --left) co_await NextFrame();
}

Routine Robot::Type(TextNode step) {
    Application::Current().Get<Input>().Type(Subject(step).Word());
    co_await NextFrame();
}

Routine Robot::PressKey(TextNode step) {
    const std::string& name = Subject(step).Word();
    const int number = name.starts_with('F') ? std::atoi(name.c_str() + 1) : 0;
    if (number < 1 || number > 12) step.Fail("there is no key '" + name + "'");
    Application::Current().Get<Input>().Type(KeyPress{.key = WindowKey::F1 + number - 1});
    co_await NextFrame();
}

Routine Robot::GoBack(TextNode) {
    Input& input = Application::Current().Get<Input>();
    input.HoldBack(true);
    input.HoldBack(false);
    for (int i = 0; i < 2; ++i) co_await NextFrame();
}

Routine Robot::TakeScreenshot(TextNode step) {
    screenshot = Subject(step).Word();
    co_await Until([this] { return screenshot.empty(); });
}

std::string PlayScript(const std::string& steps, const Target::IdFinder& findById) {
    Robot robot(TextNode::Parse(steps, "steps"));
    robot.findById = findById;
    robot.Start();
    Application& application = Application::Current();
    while (!robot.IsDone() && !application.HasQuit()) application.Step(1.0 / 60);
    return robot.IsDone() ? robot.Failure() : "the game ended before the last step";
}

}  // namespace Velmora
