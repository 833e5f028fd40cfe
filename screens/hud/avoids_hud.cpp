#include "screens/hud/avoids_hud.h"

#include <array>
#include <memory_resource>

#include "engine/rendering/camera.h"
#include "engine/rendering/display.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/ui_rect.h"
#include "screens/hud/city_hud_view.h"
#include "screens/hud/top_bar_view.h"
#include "ui/views/view_manager.h"

namespace Velmora {

namespace {

constexpr float FadeTime = 0.2f, SlideTime = 0.08f;
// In heights of the screen.
constexpr float Reach = 0.23f;  // how far a sign slides to be seen
// To make room for another it goes no farther than a pin is wide: it should still be clear which lot it means.
constexpr float PoliteReach = 0.13f;
constexpr float Gap = 0.01f;  // to the HUD
constexpr float Pixel = 1;
// Of the circles that lead from a thought to its place, in units of the canvas.
constexpr float LargestCircle = 24, SmallestCircle = 11, ClosestCircles = 20;
constexpr float ShortestTrail = 36;  // also of a thought that lies on its place
constexpr Vector2 PinMiddle{0, 52};
constexpr float AroundPin = 54, BesideTip = 14;

Rect Moved(const Rect& area, const Vector2& by) {
    return {area.position + by, area.size};
}

// What lies near enough to get into the way, with the gap around it.
std::pmr::vector<Rect> ObstaclesAround(const Rect& area, float reach, float gap,
                                       std::span<const LiesOverCity* const> inFront,
                                       std::pmr::memory_resource* memory) {
    std::pmr::vector<Rect> near(memory);
    const Rect surroundings = Grown(area, reach + gap);
    const auto add = [&](const std::vector<Rect>& parts) {
        for (const Rect& part : parts) {
            if (surroundings.Overlaps(part)) near.push_back(Grown(part, gap));
        }
    };
    const ViewManager& views = ViewManager::Instance();
    const auto topBar = views.GetView(View::TopBarView).As<TopBarView>();
    if (topBar && topBar->IsActiveAndEnabled()) add(topBar->Counters());
    const auto hud = views.GetView(View::CityHudView).As<CityHudView>();
    if (hud && hud->IsActiveAndEnabled()) add(hud->Covered());
    for (const LiesOverCity* other : inFront) {
        if (other->Place().size.x > 0 && surroundings.Overlaps(other->Place()))
            near.push_back(other->Place());
    }
    return near;
}

}  // namespace

std::optional<Vector2> AvoidsHud::WayOut(const Rect& area, float reach, float highest,
                                         std::span<const LiesOverCity* const> inFront) {
    const Vector2 screen(Application::Current().Get<Display>().Size());
    // Every sign asks in every frame, which mustn't allocate.
    std::array<std::byte, 4096> room;
    std::pmr::monotonic_buffer_resource memory(room.data(), room.size());
    const std::pmr::vector<Rect> parts = ObstaclesAround(area, reach, Gap * screen.y, inFront, &memory);
    const float tooHigh = std::max(0.0f, area.Max().y - highest * screen.y);
    const auto isFree = [&](const Rect& place) {
        return std::ranges::none_of(parts, [&](const Rect& part) { return place.Overlaps(part); });
    };
    if (tooHigh == 0 && isFree(area)) return Vector2(0);
    // The shortest way ends at the edge of something, so only those places are tried.
    std::pmr::vector<float> aside(1, 0.0f, &memory), along(1, -tooHigh, &memory);
    for (const Rect& part : parts) {
        aside.push_back(part.Min().x - area.Max().x - Pixel);
        aside.push_back(part.Max().x - area.Min().x + Pixel);
        along.push_back(part.Min().y - area.Max().y - Pixel);
        along.push_back(part.Max().y - area.Min().y + Pixel);
    }
    std::optional<Vector2> shortest;
    for (const float x : aside) {
        if (std::abs(x) > reach) continue;
        if (x != 0 && (area.Min().x + x < 0 || area.Max().x + x > screen.x)) continue;
        for (const float y : along) {
            const Vector2 way(x, y);
            if (y != -tooHigh && (area.Min().y + y < 0 || area.Max().y + y > highest * screen.y)) continue;
            if (glm::length(way) > (shortest ? glm::length(*shortest) : reach)) continue;
            if (isFree(Moved(area, way))) shortest = way;
        }
    }
    return shortest;
}

void AvoidsHud::MoveClear(UiRect& rect, float rise) {
    Rect area = rect.ScreenArea();
    const float pixels = area.size.x / rect.Width();
    area.size.y += rise * pixels;
    const Vector2 screen(Application::Current().Get<Display>().Size());
    const Vector2 inside = glm::clamp(area.position, Vector2(0), glm::max(screen - area.size, Vector2(0)));
    Vector2 way = inside - area.position;
    way += WayOut(Moved(area, way), screen.y, 1, {}).value_or(Vector2(0));
    rect.SetAnchoredPosition(rect.AnchoredPosition() + way / pixels);
}

void AvoidsHud::OnCreated() {
    if (const UiRect* const rect = sign->Object().GetRect()) home = rect->AnchoredPosition();
    PointAtPlace(home);
}

void AvoidsHud::OnEnabled() {
    LiesOverCity::OnEnabled();
    isNew = true;
}

void AvoidsHud::OnLateUpdate() {
    place = {};
    if (!Camera::Main()) return;
    // What stands in the city has no rectangle around it. While a sign is hidden, so is its canvas, which could name
    // the camera.
    const UiRect* const around = Object().GetRect();
    const Ref<Camera> camera = around ? around->EventCamera() : Camera::Main();
    UiRect& rect = *sign->Object().GetRect();
    const auto onScreen = [&](const Vector2& point) {
        if (around) return around->LocalToScreen(point, camera);
        const float depth = rect.GetTransform().LocalPosition().z;
        return Vector2(camera->WorldToScreen(GetTransform().PointToWorld({point, depth})));
    };
    const Rect area =
        Moved(rect.ScreenArea(rect.LocalRect(), camera), onScreen(home) - onScreen(rect.AnchoredPosition()));

    const float height = Application::Current().Get<Display>().Size().y;
    const float reach = around || mustBeSeen ? Reach * height : 0;
    std::optional<Vector2> way = WayOut(area, reach, highest, Lessons());
    if (!way && wantedMark && wantedMark->IsActiveSelf()) way = WayOut(area, reach, highest, {});
    // Others don't make it vanish: where they leave no room, it lies below them. Nobody would look for a wish there.
    const float politeReach = kind == OverCity::Wish ? Reach : PoliteReach;
    if (way && around)
        *way += WayOut(Moved(area, *way), politeReach * height, highest, AllInFront()).value_or(Vector2(0));
    if (way) place = Moved(area, *way);
    const float seconds = static_cast<float>(Application::Current().GetClock().DeltaTime());
    if (way) {
        const Vector2 rest = *way - slide;
        const bool arrives = std::exchange(isNew, false) || sign->Opacity() == 0 || glm::length(rest) < 0.5f;
        slide += arrives ? rest : rest * std::min(1.0f, seconds / SlideTime);
        const float pixels = onScreen({1, 0}).x - onScreen({0, 0}).x;
        const Vector2 target = home + slide / pixels;
        if (glm::distance(target, rect.AnchoredPosition()) > 0.01f) {
            rect.SetAnchoredPosition(target);
            PointAtPlace(target);
        }
    }
    const float step = seconds / FadeTime;
    sign->SetOpacity(std::clamp(sign->Opacity() + (way ? step : -step), 0.0f, 1.0f));
    sign->Object().SetActive(sign->Opacity() > 0);
}

void AvoidsHud::PointAtPlace(const Vector2& from) {
    const float distance = glm::length(from);
    if (distance < 1) return;  // it lies on its place
    const Vector2 direction = -from / distance;
    for (const Ref<UiRect>& tip : tips) {
        tip->SetAnchoredPosition(direction * glm::length(tip->AnchoredPosition()));
        // Squares that stand on a corner.
        const float degrees = glm::degrees(std::atan2(direction.y, direction.x)) + 45;
        tip->GetTransform().SetLocalRotation(FromEuler({0, 0, degrees}));
    }
    if (!trail.empty()) LeadToPlace(from);
}

// However far it is, circles lead all the way, and shrink. They bow around the pin that may stand on the place.
void AvoidsHud::LeadToPlace(const Vector2& from) {
    const Vector2 end(std::clamp(from.x / 4, -BesideTip, BesideTip), -BesideTip);
    const float distance = std::max(glm::distance(from, end), 1.0f);
    const Vector2 way = (end - from) / distance, aside(-way.y, way.x);
    const float cloud = sign->Object().GetRect()->Width() / 2;
    const float length = std::max(distance - cloud, ShortestTrail);
    const float step = std::max(ClosestCircles, length / static_cast<float>(trail.size()));

    const float besidePin = glm::dot(from - PinMiddle, aside);
    const float bow = std::copysign(std::max(0.0f, AroundPin - std::abs(besidePin)), besidePin);

    float along = 0.4f * step;
    for (const Ref<UiRect>& circle : trail) {
        const Vector2 place = way * (cloud + along);
        const float past = glm::dot(from + place - PinMiddle, way) / AroundPin;
        circle->SetAnchoredPosition(place + aside * (bow * std::exp(-past * past)));
        // The last one comes and goes by growing.
        const float grown = std::clamp(2 * (length - along) / step, 0.0f, 1.0f);
        const float size = glm::mix(LargestCircle, SmallestCircle, std::min(along / length, 1.0f));
        circle->SetSize(Vector2(size * grown));
        along += step;
    }
}

void AvoidsHud::Describe(Description& sign) {
    using Self = AvoidsHud;
    LiesOverCity::Describe(sign);
    sign.Add<&Self::sign, &Self::highest>();
    sign.AddOptional<&Self::tips, &Self::trail, &Self::wantedMark>();
}

}  // namespace Velmora
