/*
 * Plays a script from outside the game by stepping the host frame by frame and feeding touches
 * into the input. Check walks through all steps, with included and nested ones, before the first
 * is performed. The robot's time grows in NextFrame alone, and waits, taps and glides are built on
 * it. The main finger's position is kept between steps, so one step can press and a later one move
 * or lift.
 */
#include "engine/robot/robot.h"

#include <fmt/format.h>

#include "engine/app/application.h"
#include "engine/base/log.h"
#include "engine/files/files.h"
#include "engine/input/input.h"
#include "engine/rendering/display.h"
#include "engine/robot/steps.h"
#include "engine/ui/pointer_events.h"

namespace Velmora {

namespace {

// None that a person at the same window uses.
constexpr int Finger = 90, SecondFinger = 91;
constexpr int DeepestInclude = 20;

Input& TheInput() {
    return Application::Current().Get<Input>();
}

const RobotWords::Step& KindOf(const TextNode& step) {
    // The first entry names the step and the others are its options, so their order matters: with
    // "within" in front, "within" would be taken for the step.
    if (step.Entries().empty()) step.Fail("a step is missing");
    const std::string& name = step.Entries().front().first;
    const RobotWords::Step* kind = RobotWords::FindStep(name);
    if (!kind) step.Fail("there is no step '" + name + "'");
    for (const auto& [option, value] : step.Entries()) {
        if (option != name && std::ranges::count(kind->options, option) == 0)
            value.Fail("'" + name + "' has no '" + option + "'");
    }
    return *kind;
}

}  // namespace

Robot::Robot(RobotHost& host, TextNode steps, std::int64_t seed)
    : host(host), script(std::move(steps)), random(seed) {
    // Check looks up each step by its name, so the basic ones have to be registered before it.
    AddBasicRobotSteps();
    Check(script, 0);
}

void Robot::Check(const TextNode& steps, int depth) {
    if (steps.Items().empty()) steps.Fail("there are no steps here");
    // A script that includes itself would keep this recursion going forever. Nested "repeat" and
    // "steps" count as levels too.
    if (depth > DeepestInclude) steps.Fail("scripts include each other");
    for (const TextNode& step : steps.Items()) {
        const std::string& name = KindOf(step).name;
        CheckRobotStep(name, step);
        if (name == "include") Check(Included(step), depth + 1);
        if (name == "repeat" || step.Find("steps")) Check(step.Require("steps"), depth + 1);
        if (name == "with developer menu") Check(SubjectOf(step), depth + 1);
        if (name == "screenshot") screenshots.push_back(SubjectOf(step).Word());
        if (const TextNode* pictures = step.Find("pictures")) screenshots.push_back(pictures->Word());
        if (name == "wait until gone") meantToGo.emplace_back(SubjectOf(step));
    }
}

// Beside the script that names it, or else from the working folder.
const TextNode& Robot::Included(const TextNode& step) {
    const std::string& name = SubjectOf(step).Word();
    const std::string place = step.Place();
    // The place ends in a colon and the line. From "tests/a.txt:12" the last colon leaves
    // "tests/a.txt", and the script is sought in "tests".
    Path file = Path(place.substr(0, place.rfind(':'))).parent_path() / name;
    if (!FileExists(file)) file = name;
    if (!FileExists(file)) step.Fail("there is no script '" + name + "'");
    const std::string key = file.lexically_normal();
    // The normalized path lets two spellings of one file share an entry. A std::map doesn't move
    // its entries as it grows, so the reference handed out stays good while Check adds further
    // includes.
    if (!includes.contains(key)) includes[key] = TextNode::Parse(ReadFile(file), key);
    return includes.at(key);
}

bool Robot::TakesScreenshots() const {
    return std::ranges::any_of(screenshots, [&](const std::string& name) {
        return !pictureFolder.empty() || Path(name).is_absolute();
    });
}

void Robot::Run() {
    Perform(script);
    if (finger) Lift();
}

void Robot::Perform(const TextNode& steps) {
    for (const TextNode& step : steps.Items()) {
        // A target may vanish during the step itself, so it is looked for beforehand, and again
        // whenever Await succeeds.
        NoteWhatExists();
        try {
            KindOf(step).perform(*this, step);
        } catch (const TextError&) {
            // A nested step has already named its own place, which is closer to the trouble than
            // this one's.
            throw;
        } catch (const std::exception& error) {
            step.Fail(error.what());
        }
    }
}

void Robot::NoteWhatExists() {
    if (host.HasEnded()) return;
    for (const Target& target : meantToGo) {
        if (!HasExisted(target) && target.Exists(host)) existed.insert(target.Name());
    }
}

// --- time ---

void Robot::NextFrame() {
    // Roam catches this error to restart a game that the robot has quit.
    if (host.HasEnded()) throw StateError("the game ended before the last step");
    host.Step();
    time += Application::Current().GetClock().UnscaledDeltaTime();
}

void Robot::Wait(double seconds) {
    // The small margin absorbs rounding. Ten frames of 0.1 s add up to slightly less than 1, and
    // without it a wait of 1 s from time 0 would take an eleventh frame.
    for (const double end = time + seconds - 1e-9; time < end;) NextFrame();
}

void Robot::Away(double seconds) {
    host.Away(seconds);
    timeAway += seconds;
}

void Robot::Await(const TextNode& step, const std::string& wish,
                  const std::function<std::string()>& findProblem) {
    const double limit = NumberOr(step, "within", 10), start = time;
    // The question comes before the first frame, so what is already fulfilled takes no time, and
    // even a limit of 0 gets one look.
    for (std::string problem = findProblem(); !problem.empty(); problem = findProblem()) {
        if (time - start >= limit) step.Fail(fmt::format("waited {:g} s {}, but {}", limit, wish, problem));
        NextFrame();
    }
    NoteWhatExists();
}

// --- fingers ---

// Like a person, it lets a thing that slides in come to rest first; what never rests is touched all the same.
Vector2 Robot::Reach(const TextNode& step, const TextNode& text, const std::string& wish) {
    constexpr float Resting = 2;  // pixels a frame
    constexpr int MostFramesOfMotion = 45;
    const Target target(text);
    // Each frame aims with a fresh copy of this generator, so the finger keeps to one choice while
    // it waits. The robot's own generator advances by a single draw, however many frames that
    // takes.
    const Random lot(random.Range(0, std::numeric_limits<int>::max()));
    std::optional<Vector2> point;
    Vector2 aim;
    int framesOfMotion = 0;
    Await(step, wish + " " + target.Name(), [&]() -> std::string {
        const Target::Sight sight = target.Reach(host);
        if (!sight.problem.empty()) return sight.problem;
        const std::optional<Vector2> before = std::exchange(point, sight.point);
        // Rest shows only against an earlier sight, so a target that is no fixed place takes at
        // least one frame more. After 45 frames of motion in all it is touched while it moves.
        const bool rests = target.IsPlace() || (before && glm::distance(*before, sight.point) < Resting);
        if (!rests && ++framesOfMotion <= MostFramesOfMotion) return "it moves";
        Random sameLot = lot;
        const Target::Sight aimed = Target::Aim(sight, sameLot);
        aim = aimed.point;
        return aimed.problem;
    });
    return aim;
}

void Robot::Tap(const Vector2& point, std::optional<double> holdSeconds) {
    constexpr float Shortest = 0.05f, Longest = 0.5f;
    // The time grows by powers, which favours short taps: a draw of 0 gives 0.05 s, 0.5 about 0.16
    // s and 1 gives 0.5 s.
    const double seconds =
        holdSeconds ? *holdSeconds : Shortest * std::pow(Longest / Shortest, random.Value());
    // This is looked up before the press, since the tap may remove or cover what lies there.
    const Ref<SceneObject> top = Application::Current().Get<PointerEvents>().TopHitAt(point).object;
    WriteLog(LogSeverity::Info, fmt::format("The robot taps {} at [{:.0f}, {:.0f}] for {:.2f} s",
                                            top ? top->Path() : "the world", point.x, point.y, seconds));
    TheInput().Press(Finger, finger.emplace(point));
    Wait(seconds);
    Lift();
}

void Robot::Tap(const Target::Sight& target) {
    Tap(Target::Aim(target, random).point);
}

void Robot::Press(const Vector2& point) {
    TheInput().Press(Finger, finger.emplace(point));
    NextFrame();
}

// The move is called with 0 at first and with exactly 1 at last, and a frame follows each call, so
// the game sees the end point too. With no seconds it goes straight to 1 and never divides by
// zero.
void Robot::Glide(double seconds, const std::function<void(float)>& move) {
    const double start = time;
    for (double share = 0; share < 1; NextFrame()) {
        // A rounding error mustn't add a frame in which the finger rests: that would stop a flick.
        share = time - start < seconds - 1e-9 ? (time - start) / seconds : 1;
        move(static_cast<float>(share));
    }
}

void Robot::MoveTo(const Vector2& point, double seconds) {
    // Without a finger down this throws, and Perform turns that into a failure of the step.
    const Vector2 from = finger.value();
    Glide(seconds,
          [&](float share) { TheInput().Move(Finger, finger.emplace(glm::mix(from, point, share))); });
}

void Robot::Lift() {
    finger.reset();
    ++touches;
    TheInput().Lift(Finger);
    // At least one frame passes, and more until the input finds neither finger, so that the next
    // press starts afresh.
    do NextFrame();
    while (!host.HasEnded() && (TheInput().Find(Finger) || TheInput().Find(SecondFinger)));
}

void Robot::MoveTwoFingers(const Vector2& middle, float factor, float degrees, double seconds) {
    const float widest = 0.3f * Application::Current().Get<Display>().Size().y;
    // The longer arm is 0.3 of the display's height, whether it comes first or last. At a height
    // of 1000, a factor of 2 takes the arms from 150 to 300, and 0.5 from 300 to 150.
    const float radius = widest / std::max(factor, 1.0f);
    const auto armAt = [&](float share) {
        const float angle = glm::radians(degrees * share);
        return Vector2(std::cos(angle), std::sin(angle)) * radius * glm::mix(1.0f, factor, share);
    };
    // Press runs a frame, so the second finger goes down before it and both arrive in the same
    // frame. At the end it is lifted first for the same reason.
    TheInput().Press(SecondFinger, middle + armAt(0));
    Press(middle - armAt(0));
    Glide(seconds, [&](float share) {
        TheInput().Move(Finger, middle - armAt(share));
        TheInput().Move(SecondFinger, middle + armAt(share));
    });
    TheInput().Lift(SecondFinger);
    Lift();
}

void Robot::PressBack() {
    TheInput().HoldBack(true);
    TheInput().HoldBack(false);
    // The key is down and up again before a frame is stepped; these two frames give the game time
    // to answer, unless going back ends it.
    for (int i = 0; i < 2 && !host.HasEnded(); ++i) NextFrame();
}

std::string PlayScript(const std::string& steps) {
    RobotHost host;
    return PlayScript(steps, host);
}

std::string PlayScript(const std::string& steps, RobotHost& host) {
    Robot robot(host, TextNode::Parse(steps, "steps"));
    try {
        robot.Run();
    } catch (const TextError& error) {
        return error.what();
    }
    return {};
}

}  // namespace Velmora
