/*
 * Turns wishes such as "tap this" or "bring that place to the middle" into single touches of the
 * robot. The taps on objects go through TapWhenResting, which looks again and again until the
 * target holds still. Wait and WaitUntil measure everything against one end time, set in the
 * constructor, and throw TimeIsUp when it is reached. PanTo is a loop of short drags that measures
 * the remaining way anew after each, since the camera may stop early or the city may be covered
 * meanwhile.
 */
#include "app/player/hands.h"

#include <fmt/format.h>

#include "app/player/observe.h"
#include "engine/rendering/camera.h"
#include "engine/ui/pointer_events.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/ui_rect.h"
#include "services/input/input_layer.h"
#include "ui/locations/unique_id_location_registry.h"
#include "world/camera/camera_target.h"

namespace Velmora {

namespace {

constexpr double Glimpse = 0.05;  // between two looks at something that is awaited
constexpr double Patience = 0.8;  // with a target that can't be touched

// A drag moves the city from wherever it begins, but for the buttons and boards that stay in their places.
std::optional<Vector2> PlaceToDragFrom(const Vector2& middle, Random& random) {
    constexpr int MostTries = 20;
    // On a screen of 2000 by 1000 the point lies up to 300 pixels beside and 150 above or below
    // the middle.
    const Vector2 most = Observe::ScreenSize() * 0.15f;
    for (int left = MostTries; left > 0; --left) {
        // Drawn in a statement of its own, because C++ leaves the order of a call's arguments open
        // and the same random numbers could otherwise give another point.
        const float x = random.Range(-most.x, most.x);
        const Vector2 point = middle + Vector2(x, random.Range(-most.y, most.y));
        const auto top = Application::Current().Get<PointerEvents>().TopHitAt(point).object;
        if (!top || top->GetAbove<FloatsOverCity>()) return point;
    }
    return std::nullopt;
}

}  // namespace

PlayerHands::PlayerHands(Robot& robot, const TextNode& step, double seconds)
    : robot(robot), step(step), end(robot.Time() + seconds) {}

void PlayerHands::Wait(double seconds) {
    // Cut to the time that is left: 0.8 seconds asked for with 0.3 left wait 0.3 and then throw.
    // The small tolerance absorbs rounding in the summed times.
    robot.Wait(std::min(seconds, std::max(end - robot.Time(), 0.0)));
    if (robot.Time() >= end - 1e-6) throw TimeIsUp{};
}

bool PlayerHands::WaitUntil(const std::function<bool()>& condition, double seconds) {
    // The condition is tested before the clock, so it gets one look even with no time to wait. It
    // runs anew at each look, so a condition that taps must return true once it has tapped.
    for (const double last = robot.Time() + seconds; !condition(); Wait(Glimpse)) {
        if (robot.Time() >= last) return false;
    }
    return true;
}

bool PlayerHands::TapWhenResting(const std::function<Target::Sight()>& look) {
    std::optional<Target::Sight> target;
    const auto rests = [&] {
        const Target::Sight sight = look();
        // The new sight replaces the old one, and a look with a problem clears it. Resting thus
        // takes two good looks in a row, less than 4 pixels apart.
        const auto before =
            std::exchange(target, sight.problem.empty() ? std::optional(sight) : std::nullopt);
        return before && target && glm::distance(before->point, target->point) < 4;
    };
    // What never rests is touched all the same.
    if (!WaitUntil(rests, Patience) && !target) return false;
    TakePicture();
    robot.Tap(*target);
    return true;
}

bool PlayerHands::Tap(Ref<SceneObject> object) {
    return object && TapWhenResting([&] {
               return object ? Target::ReachObject(*object) : Target::Sight{.problem = "it is gone"};
           });
}

bool PlayerHands::Tap(const std::string& text) {
    const Target target(TextNode::Parse(text, "play on"));
    return TapWhenResting([&] { return target.Reach(robot.Host()); });
}

bool PlayerHands::TapId(const UniqueId& location) {
    return TapWhenResting([&] {
        Target::Sight sight{.problem = "there is no such object"};
        const auto registry = Observe::First<UniqueIdLocationRegistry>();
        if (!registry) return sight;
        // Several objects may share the id. The first that can be reached is kept, and if there is
        // none, the problem of the last one remains.
        for (const Ref<SceneObject>& object : registry->Find(location)) {
            if (!sight.problem.empty()) sight = Target::ReachObject(*object);
        }
        return sight;
    });
}

void PlayerHands::TapGround(const Vector3& place) {
    if (!Camera::Main()) return;  // a reward has covered the city meanwhile
    TakePicture();
    robot.Tap(Camera::Main()->WorldToScreen(place));
}

void PlayerHands::Drag(const Vector2& from, const Vector2& to, double seconds) {
    robot.Press(from);
    robot.MoveTo(to, seconds);
    // The robot's own wait, because Wait could throw here and leave the finger on the screen.
    robot.Wait(0.1);
    robot.Lift();
}

Vector2 PlayerHands::WayTo(const Vector3& place) {
    const Vector3 middle = Observe::First<CameraTarget>()->GetTransform().Position();
    const float distance = glm::distance(place, middle);
    if (distance < 0.01f) return {0, 0};
    const Camera& camera = *Camera::Main();
    // One unit of the way is projected and then multiplied, as perspective would distort a far
    // place or one behind the camera. With 40 pixels to the unit, a place 30 units away is 1200
    // pixels off.
    const Vector3 oneStep = middle + (place - middle) / distance;
    return Vector2(camera.WorldToScreen(oneStep) - camera.WorldToScreen(middle)) * distance;
}

void PlayerHands::PanTo(Vector3 place) {
    const auto isCityOpen = [] { return Observe::Is("in city") || Observe::BuildingInHand(); };
    constexpr int MostDrags = 12;
    const Vector2 size = Observe::ScreenSize(), near = size * 0.1f, longest = size * 0.5f;
    for (int i = 0; i < MostDrags && isCityOpen(); ++i) {
        // The city follows the finger, so the drag goes against the way to the place.
        const Vector2 whole = -WayTo(place);
        if (std::abs(whole.x) < near.x && std::abs(whole.y) < near.y) return;
        // Both axes are divided by the same number to keep the direction. On 2000 by 1000, a way
        // of (-3000, 400) is divided by 3 and becomes about (-1000, 133).
        const Vector2 way =
            whole / std::max({1.0f, std::abs(whole.x) / longest.x, std::abs(whole.y) / longest.y});
        const std::optional<Vector2> from = PlaceToDragFrom((size - way) * 0.5f, robot.GetRandom());
        if (!from) return;
        Drag(*from, *from + way);
        // A drag that changed the way by less than a pixel means that the camera has reached its
        // limit. The city is checked first, since WayTo needs a main camera.
        if (!isCityOpen() || glm::distance(-WayTo(place), whole) < 1) return;
    }
}

void PlayerHands::Scroll(ScrollView& list, float pixels) {
    const float longest = Observe::ScreenSize().x * 0.6f;
    // On a screen 2000 wide, -1500 is cut to -1200, and the finger goes from 600 right of the
    // list's middle to 600 left of it.
    const Vector2 way(std::clamp(pixels, -longest, longest), 0);
    const Target::Sight middle = Target::LookAtObject(list.Object());
    const Vector2 from(middle.point.x - way.x * 0.5f, Target::Aim(middle, robot.GetRandom()).point.y);
    robot.Press(from);
    robot.MoveTo(from + way, 0.25);
    // A list keeps its speed for a while under a resting finger, and would glide past the card.
    for (int frames = 0; frames < 60 && glm::length(list.Velocity()) > 40; ++frames) robot.NextFrame();
    robot.Lift();
}

// The time is padded with zeros, so that the pictures sort by name: "shop" at 83.5 seconds gives
// shop_0083.5.png.
void PlayerHands::TakePicture() {
    if (const TextNode* name = step.Find("pictures"))
        robot.Perform(TextNode::Parse(
            fmt::format("- screenshot: {}_{:06.1f}.png", name->Word(), robot.Time()), "play on"));
}

}  // namespace Velmora
