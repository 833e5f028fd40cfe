/*
 * Carries out the basic steps of a robot script. AddBasicRobotSteps enters them in RobotWords
 * under their names; a step's function then gets the robot and the step's node, reads the subject
 * and the options from it, and moves the game on through the robot. CheckRobotStep finds mistakes
 * in a step before it is played. The touching steps share the robot's one finger: Press puts it
 * down, MoveFinger needs it down, and it stays down across steps until it is lifted.
 */
#include "engine/robot/steps.h"

#include "engine/app/application.h"
#include "engine/base/error_watch.h"
#include "engine/files/files.h"
#include "engine/input/input.h"
#include "engine/rendering/display.h"
#include "engine/robot/expectation.h"
#include "engine/scene/field_kinds.h"

namespace Velmora {

namespace {

double Amount(const TextNode& text) {
    const double number = text.AsNumber();
    // Written as !(number >= 0) so that NaN fails too, which number < 0 would let through.
    if (!(number >= 0) || !std::isfinite(number))
        text.Fail("'" + text.Word() + "' is no number of 0 or more");
    return number;
}

bool IsPlayableWord(const TextNode& subject) {
    return subject.IsWord() && subject.Word() == "playable";
}

// Returns after ten playable frames in a row. A problem in the tenth frame sets the count back to
// 0, so a short gap between two loads doesn't pass for the end of loading.
void AwaitPlayable(Robot& robot, const TextNode& step) {
    // A request to load takes some frames until loading begins, and one may wait behind another.
    constexpr int CalmFrames = 10;
    const double limit = NumberOr(step, "within", 120), start = robot.Time();
    for (int calm = 0; calm < CalmFrames; robot.NextFrame()) {
        const std::string problem = robot.Host().WhyNotPlayable();
        calm = problem.empty() ? calm + 1 : 0;
        // Time runs out only on a frame with a problem; a calm stretch that began before the limit
        // may finish after it.
        if (!problem.empty() && robot.Time() - start >= limit)
            step.Fail("the game isn't playable: " + problem);
    }
}

// --- touching ---

void Tap(Robot& robot, const TextNode& step) {
    const Vector2 point = robot.Reach(step, SubjectOf(step), "to tap");
    // A hold of 0 isn't the same as no hold: only without the option does robot.Tap get nothing
    // and settle the length itself.
    robot.Tap(point, step.Find("hold") ? std::optional(NumberOr(step, "hold", 0)) : std::nullopt);
}

void TapIfThere(Robot& robot, const TextNode& step) {
    const Target target(SubjectOf(step));
    // Looks at least once, since the time is checked after the sight. With the default of 0
    // seconds that one look decides, and a target that never becomes reachable is no failure.
    for (const double end = robot.Time() + NumberOr(step, "within", 0);; robot.NextFrame()) {
        const Target::Sight sight = target.Reach(robot.Host());
        if (sight.problem.empty()) return robot.Tap(sight);
        if (robot.Time() >= end) return;
    }
}

void Press(Robot& robot, const TextNode& step) {
    // Checked before Reach, so that the step fails at once and doesn't wait for its target first.
    if (robot.IsFingerDown()) step.Fail("the finger is down already");
    robot.Press(robot.Reach(step, SubjectOf(step), "to press"));
    robot.Wait(NumberOr(step, "hold", 0));
}

// Exactly one of to and by must be given: without by, to is dereferenced. For a drag
// CheckRobotStep sees to that, and the two move steps pass one each.
void MoveFinger(Robot& robot, const TextNode& step, const TextNode* to, const TextNode* by) {
    if (!robot.IsFingerDown()) step.Fail("no finger is down");
    Vector2 end = robot.FingerPosition();
    if (by) {
        // An offset from where the finger is now: from [100, 200], a way of [30, -50] ends at
        // [130, 150].
        Vector2 way;
        FieldContext none;
        FieldKind<Vector2>::Read(way, *by, none);
        end += way;
    } else {
        const Target target(*to);
        robot.Await(step, "to drag to " + target.Name(), [&] {
            // Look and not Reach, so something small lying over the goal doesn't stop the move.
            // The point is taken anew at each try, so the finger heads for where the goal was last
            // seen.
            const Target::Sight sight = target.Look(robot.Host());
            end = sight.point;
            return sight.problem;
        });
    }
    robot.MoveTo(end, NumberOr(step, "seconds", 0.5));
    robot.Wait(NumberOr(step, "rest", 0));
}

void Drag(Robot& robot, const TextNode& step) {
    // Press has to come first: MoveFinger fails without a finger down and starts from where Press
    // left it.
    Press(robot, step);
    MoveFinger(robot, step, step.Find("to"), step.Find("by"));
    robot.Lift();
}

void TwoFingers(Robot& robot, const TextNode& step, float factor, float degrees) {
    const TextNode* at = step.Find("at");
    // Without 'at' the fingers work around the middle of the screen. A factor of 1 with some
    // degrees only turns, and 0 degrees with a factor only zooms.
    const Vector2 middle =
        at ? robot.Reach(step, *at, "to touch") : Application::Current().Get<Display>().Size() / 2.0f;
    robot.MoveTwoFingers(middle, factor, degrees, NumberOr(step, "seconds", 0.5));
}

void TypeText(Robot& robot, const TextNode& step) {
    Application::Current().Get<Input>().Type(SubjectOf(step).Word());
    robot.NextFrame();
}

void PressKey(Robot& robot, const TextNode& step) {
    const std::string& name = SubjectOf(step).Word();
    // "F5" gives 5 and so F1 + 4. A lone "F" gives 0 and is typed as the letter f, while "F13" is
    // neither a function key nor a single character and fails.
    const int number = name.starts_with('F') ? std::atoi(name.c_str() + 1) : 0;
    const bool isFunctionKey = number >= 1 && number <= 12;
    if (!isFunctionKey && name.size() != 1) step.Fail("there is no key '" + name + "'");
    Application::Current().Get<Input>().Type(
        KeyPress{.key = isFunctionKey ? WindowKey::F1 + number - 1 : std::tolower(name[0])});
    robot.NextFrame();
}

// --- looking ---

void Expect(Robot& robot, const TextNode& step) {
    Expectation(step).Await(robot);
}

void WaitFor(Robot& robot, const TextNode& step) {
    // The order matters: with 'is' even the word "playable" is read as a value to expect, and only
    // without it does it mean the state of the game. Anything else is a target that has to be
    // seen, not touched.
    if (step.Find("is")) return Expect(robot, step);
    if (IsPlayableWord(SubjectOf(step))) return AwaitPlayable(robot, step);
    const Target target(SubjectOf(step));
    robot.Await(step, "for " + target.Name(), [&] { return target.Look(robot.Host()).problem; });
}

void WaitUntilGone(Robot& robot, const TextNode& step) {
    const Target target(SubjectOf(step));
    // Without this a misspelt target would count as gone at once and the step would pass.
    if (!robot.HasExisted(target)) step.Fail(target.Name() + " can't go, since no step has met it");
    robot.Await(step, "for " + target.Name() + " to go", [&]() -> std::string {
        // Gone means no longer to be seen: being switched off, invisible, off the screen or behind
        // a curtain is enough, even if the object still exists.
        return target.Look(robot.Host()).problem.empty() ? "it is still there" : "";
    });
}

void Screenshot(Robot& robot, const TextNode& step) {
    // The frame passes in any case, so that a run with pictures plays like one without.
    robot.NextFrame();
    Path file = SubjectOf(step).Word();
    if (file.is_relative()) {
        // Without a picture folder a relative file is skipped quietly; an absolute one is saved in
        // any case.
        if (robot.pictureFolder.empty()) return;
        file = robot.pictureFolder / file;
    }
    CreateFolder(file.parent_path());
    robot.Host().SaveScreenshot(file);
}

// --- the course of a script ---

void Repeat(Robot& robot, const TextNode& step) {
    std::optional<Target> goal;
    if (const TextNode* until = step.Find("until")) goal.emplace(*until);
    // Uses Reach, so the goal must be open to a touch and not just visible.
    const auto isReached = [&] { return goal && goal->Reach(robot.Host()).problem.empty(); };
    // The subject is the most rounds to play. The goal is checked before each round, so one that
    // is reached already plays none. Without 'until' all rounds are played.
    for (std::int64_t left = SubjectOf(step).AsInteger(); left > 0 && !isReached(); --left)
        robot.Perform(step.Require("steps"));
    // Checked once more, since the last round may be the one that reached the goal.
    if (goal && !isReached())
        step.Fail("the steps didn't lead to " + goal->Name() + ": " + goal->Reach(robot.Host()).problem);
}

void WithDeveloperMenu([[maybe_unused]] Robot& robot, [[maybe_unused]] const TextNode& step) {
#if VELMORA_DEVELOPER
    robot.Perform(SubjectOf(step));
#endif
}

void Restart(Robot& robot, const TextNode& step) {
    robot.Host().Restart(SubjectOf(step).Word() == "kill", NumberOr(step, "away", 0));
    // A finger held from before the restart would otherwise stay down into the new run, and the
    // next press would fail.
    if (robot.IsFingerDown()) robot.Lift();
    AwaitPlayable(robot, step);
}

}  // namespace

const TextNode& SubjectOf(const TextNode& step) {
    // The step's own name is its first entry, so the node must have at least one.
    return step.Entries().front().second;
}

double NumberOr(const TextNode& step, std::string_view option, double otherwise) {
    const TextNode* value = step.Find(option);
    // Only a value from the script is checked; the fallback is returned as it is.
    return value ? Amount(*value) : otherwise;
}

void AddBasicRobotSteps() {
    using Text = const TextNode&;
    const RobotWords::Step steps[] = {
        {"tap", {"hold", "within"}, Tap},
        {"tap if there", {"within"}, TapIfThere},
        {"drag", {"to", "by", "hold", "seconds", "rest", "within"}, Drag},
        {"press", {"hold", "within"}, Press},
        {"move to",
         {"seconds", "rest", "within"},
         [](Robot& robot, Text step) { MoveFinger(robot, step, &SubjectOf(step), nullptr); }},
        {"move by",
         {"seconds", "rest"},
         [](Robot& robot, Text step) { MoveFinger(robot, step, nullptr, &SubjectOf(step)); }},
        {"lift", {}, [](Robot& robot, Text) { robot.Lift(); }},
        {"pinch",
         {"at", "seconds"},
         [](Robot& robot, Text step) { TwoFingers(robot, step, SubjectOf(step).AsNumber(), 0); }},
        {"twist",
         {"at", "seconds"},
         [](Robot& robot, Text step) { TwoFingers(robot, step, 1, SubjectOf(step).AsNumber()); }},
        {"type", {}, TypeText},
        {"key", {}, PressKey},
        {"back", {}, [](Robot& robot, Text) { robot.PressBack(); }},
        {"wait for", {"is", "within"}, WaitFor},
        {"wait until gone", {"within"}, WaitUntilGone},
        {"expect", {"is", "at least", "at most", "rose by", "rose by at least", "within"}, Expect},
        {"note", {"within"}, Expect},
        {"expect log", {}, [](Robot&, Text step) { ErrorWatch::Expect(SubjectOf(step).Word()); }},
        {"screenshot", {}, Screenshot},
        {"wait", {}, [](Robot& robot, Text step) { robot.Wait(SubjectOf(step).AsNumber()); }},
        {"frames",
         {},
         [](Robot& robot, Text step) {
             for (std::int64_t left = SubjectOf(step).AsInteger(); left > 0; --left) robot.NextFrame();
         }},
        {"away", {}, [](Robot& robot, Text step) { robot.Away(SubjectOf(step).AsNumber()); }},
        {"restart", {"away", "within"}, Restart},
        {"repeat", {"steps", "until"}, Repeat},
        {"include", {}, [](Robot& robot, Text step) { robot.Perform(robot.Included(step)); }},
        {"roam", {"stays", "report", "every", "steps"}, Roam},
        {"with developer menu", {}, WithDeveloperMenu},
    };
    // A step that the game has added under the same name stays. One added later replaces the basic
    // step, so the game's own wins in either order.
    for (const RobotWords::Step& step : steps) {
        if (!RobotWords::FindStep(step.name)) RobotWords::AddStep(step);
    }
}

// Expectation and Target are built here only to let their constructors throw on a malformed node;
// the results are dropped. Nothing is looked up in the game's world.
void CheckRobotStep(const std::string& name, const TextNode& step) {
    const auto isAny = [&](std::initializer_list<std::string_view> names) {
        return std::ranges::count(names, name) > 0;
    };
    const TextNode& subject = SubjectOf(step);
    if (isAny({"expect", "note"}) || (name == "wait for" && step.Find("is")))
        Expectation{step};
    else if (isAny({"tap", "tap if there", "drag", "press", "move to", "wait for", "wait until gone"}))
        Target{subject};
    // These can't be negative. "twist" is left out, since a turn may go either way.
    if (isAny({"wait", "frames", "away", "repeat", "roam", "pinch"})) Amount(subject);
    // Fails when both are there and when both are missing: the two negations are equal in just
    // these cases.
    if (name == "drag" && !step.Find("to") == !step.Find("by")) step.Fail("a drag has either 'to' or 'by'");
    if (name == "roam" && !step.Find("every") != !step.Find("steps"))
        step.Fail("'every' and 'steps' go together");
    if (name == "restart" && !subject.Word().empty() && subject.Word() != "kill")
        subject.Fail("a restart is plain, or a 'kill'");
    if (isAny({"expect log", "screenshot"}) && subject.Word().empty())
        step.Fail("'" + name + "' needs a text");
}

}  // namespace Velmora
