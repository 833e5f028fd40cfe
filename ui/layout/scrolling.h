#pragma once

#include <functional>
#include <string>

#include "engine/ui/scroll_view.h"

namespace Velmora {

// A scroll view that follows the middle of several fingers on a handheld device, and tells of its drags.
class TrabentScrollRect : public ScrollView {
public:
    Event<> dragStarted, dragged, dragEnded;

    Vector2 GetTouchPosition() const;  // of the fingers that the gesture began with

    void OnUpdate() override;
    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;

private:
    void FollowFingers(PointerEvent& event) const;

    int startingTouchCount = 0;
};

// Posts a sound when a drag begins on its object.
class ScrollRectAudio : public Component, public DragHandler {
public:
    std::string onCardDrag = "Evt_Whoosh";

    void OnBeginDrag(PointerEvent& event) override;
    static void Describe(Description& audio);
};

// Ticks while the scroll view on its object moves fast.
class ScrollListAudioEmitter : public Component {
public:
    std::string scrollAudio = "Evt_Tick";
    float distanceThreshold = 0.05f;  // a share of the whole way
    float velocityThreshold = 100;

    void OnCreated() override;
    static void Describe(Description& emitter);

private:
    void OnMoved();

    Ref<ScrollView> scrollRect;
    Vector2 lastPosition{0, 0};
};

// Runs an action once, as soon as a rectangle lies between the sides of a viewport, or covers it.
class UIInViewportChecker : public Component {
public:
    void Initialize(const Ref<UiRect>& rect, const UiRect& viewport, std::function<void()> action);
    bool IsRectTransformInViewport() const;

    void OnUpdate() override;

private:
    static constexpr int BOTTOM_LEFT_CORNER_INDEX = 0, BOTTOM_RIGHT_CORNER_INDEX = 3;

    std::function<void()> objectIsInViewport;
    Ref<UiRect> rectTransform;
    float leftScrollThreshold = 0, rightScrollThreshold = 0;
};

}  // namespace Velmora
