#pragma once

#include <optional>
#include <span>

#include "screens/hud/lies_over_city.h"

namespace Velmora {

class CanvasGroup;
class UiRect;

// Keeps a sign or a bubble of the city clear of the counters and tiles at the edges of the screen, and of what is more
// important. It slides away, and vanishes where the HUD would take it too far from its place.
class AvoidsHud : public LiesOverCity {
public:
    void OnCreated() override;
    void OnEnabled() override;
    void OnLateUpdate() override;
    static void Describe(Description& sign);

    // One that stands in the city keeps its place and vanishes at once, unless it has to be seen.
    void SetMustBeSeen(bool value) { mustBeSeen = value; }

    // For what appears once, and rises from there.
    static void MoveClear(UiRect& rect, float rise);

private:
    // The shortest move that frees an area of the screen, in pixels; none if that is longer than `reach`.
    static std::optional<Vector2> WayOut(const Rect& area, float reach, float highest,
                                         std::span<const LiesOverCity* const> inFront);

    void PointAtPlace(const Vector2& from);
    void LeadToPlace(const Vector2& from);

    Ref<CanvasGroup> sign;
    // Of a pin, around its middle: they turn to its place when it has to stand aside.
    std::vector<Ref<UiRect>> tips;
    std::vector<Ref<UiRect>> trail;  // of a thought: circles that lead to its place
    // While this shows, a lesson may speak of the sign, which would rather lie behind it than vanish.
    Ref<SceneObject> wantedMark;
    float highest = 1;  // place of its upper edge, in heights of the screen

    Vector2 home{0, 0};
    Vector2 slide{0, 0};  // in pixels
    bool isNew = true;    // it appears where it belongs
    bool mustBeSeen = false;
};

}  // namespace Velmora
