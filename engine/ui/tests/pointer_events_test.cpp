/*
 * Plays fingers and a mouse wheel against panels, buttons, toggles, sliders and lists, and checks
 * who hears of it. What is sent to Input takes effect in the next Step, so Drag, Lift and Tap take
 * one after each change. Listeners note their calls as words in one string, which shows the order
 * as well as the kind; controls are checked by counting clicks or collecting values.
 */
#include "engine/ui/pointer_events.h"

#include "engine/animation/movement.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/control.h"
#include "engine/ui/hit_filter.h"
#include "engine/ui/image.h"
#include "engine/ui/mask.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/tests/ui_test.h"

namespace Velmora {
namespace {

// Writes down what it is told.
class Listener : public Component,
                 public PressHandler,
                 public ClickHandler,
                 public DragHandler,
                 public DropHandler {
public:
    std::string told;
    std::function<void(PointerEvent&)> whileDragged;

    void OnPress(PointerEvent&) override { told += "press "; }
    void OnRelease(PointerEvent&) override { told += "release "; }
    void OnClick(PointerEvent&) override { told += "click "; }
    void OnBeginDrag(PointerEvent&) override { told += "begin "; }
    void OnDrag(PointerEvent& event) override {
        told += "drag ";
        if (whileDragged) whileDragged(event);
    }
    void OnEndDrag(PointerEvent&) override { told += "end "; }
    void OnDrop(PointerEvent&) override { told += "drop "; }
    // Empties the notes while reading them, so that the next check sees only what came since.
    std::string Take() { return std::exchange(told, {}); }
};

class Blocker : public Component, public HitFilter {
public:
    Rect hole;
    bool IsHit(const Vector2& point, const Ref<Camera>& camera) override {
        // Asks for what lies below in the middle of being asked.
        Image& image = *Object().Get<Image>();
        // Without this the inner question would find this image again and ask this filter anew,
        // without end. It must be switched on again before the return, or the image would get no
        // more touches.
        image.SetTouchTarget(false);
        below = Application::Current().Get<PointerEvents>().TopHitAt(point).object;
        image.SetTouchTarget(true);
        return !hole.Contains(point);
    }
    Ref<SceneObject> below;
};

struct PointerEventsTest : UiTest {
    Input& input = application.Get<Input>();
    PointerEvents& pointers = application.Get<PointerEvents>();

    Image& AddImage(SceneObject& parent, const Vector2& position, const Vector2& size = {100, 100}) {
        UiRect& rect = AddRect(parent, size);
        // With anchor and pivot both at the lower left, position is the distance between the lower
        // left corners of parent and image. Below the root it is thus a point on the screen, as
        // used for the touches.
        rect.SetAnchor(UiAnchor::BottomLeft);
        rect.SetPivot({0, 0});
        rect.SetAnchoredPosition(position);
        return rect.Object().Add<Image>();
    }
    // Presses at the first place, which must exist, and moves on to the others with a step for
    // each. The finger stays down until Lift.
    void Drag(const std::vector<Vector2>& places, int finger = 0) {
        input.Press(finger, places.front());
        Step();
        for (std::size_t i = 1; i < places.size(); ++i) {
            input.Move(finger, places[i]);
            Step();
        }
    }
    void Lift(int finger = 0) {
        input.Lift(finger);
        Step();
    }
    void Tap(const Vector2& place) {
        Drag({place});
        Lift();
    }
};

TEST_F(PointerEventsTest, EventsGoToTheNearestHandler) {
    Image& panel = AddImage(root, {0, 0}, {400, 400});
    Listener& outer = panel.Object().Add<Listener>();
    Image& card = AddImage(panel.Object(), {0, 0});
    Step();
    // The card has no handler, so the touch goes up to the panel around it.
    Tap({50, 50});
    EXPECT_EQ(outer.Take(), "press release click ");
    Drag({{50, 50}, {53, 50}});  // trembles
    Lift();
    EXPECT_EQ(outer.Take(), "press release click ");
    Drag({{50, 50}, {80, 50}, {150, 50}});
    Lift();
    // A drag uses up the click. The panel also lies under the lifted finger, so it hears of the
    // drop before the end of its own drag.
    EXPECT_EQ(outer.Take(), "press begin drag drag release drop end ");

    Button& button = card.Object().Add<Button>();
    int clicks = 0;
    button.clicked.Add([&] { ++clicks; });
    Tap({50, 50});
    EXPECT_EQ(clicks, 1);
    // The button takes press and click for itself now, but has no use for drags, so those still go
    // up to the panel.
    EXPECT_EQ(outer.Take(), "");
    Drag({{50, 50}, {80, 50}});  // the drag is the panel's, and no click is left
    Lift();
    EXPECT_EQ(clicks, 1);
    EXPECT_EQ(outer.Take(), "begin drag drop end ");
    input.Press(0, {50, 50});
    Step();
    // Losing the focus ends the press without a click, although the finger was not lifted.
    application.ReportFocus(false);
    Step(2);
    EXPECT_EQ(clicks, 1);
}

TEST_F(PointerEventsTest, ACoverThatLeavesDragsBelowGetsOnlyTaps) {
    Listener& list = AddImage(root, {0, 0}, {400, 400}).Object().Add<Listener>();
    SceneObject& cover = AddImage(root, {0, 0}, {600, 400}).Object();
    cover.Add<LeavesDragsBelow>();
    int taps = 0;
    cover.Add<Button>().clicked.Add([&] { ++taps; });
    Step();
    Tap({50, 50});
    EXPECT_EQ(taps, 1);
    EXPECT_EQ(list.Take(), "");
    Drag({{50, 50}, {80, 50}, {150, 50}});
    Lift();
    EXPECT_EQ(taps, 1);
    // The cover is what lies under the finger at the end, so the list is told of no drop.
    EXPECT_EQ(list.Take(), "begin drag drag end ");
    Drag({{500, 50}, {450, 50}});  // where nothing can be dragged
    Lift();
    EXPECT_EQ(taps, 1);
}

TEST_F(PointerEventsTest, WhatMovesAwayFromUnderARestingFingerIsClicked) {
    Image& image = AddImage(root, {0, 0});
    int clicks = 0;
    image.Object().Add<Button>().clicked.Add([&] { ++clicks; });
    // The finger rests at one place for a frame, then the image slides 200 to the right while the
    // finger goes to lifted. Returns the clicks of this round and sets the count back for the
    // next.
    const auto tapWhileItSlides = [&](const Vector2& lifted) {
        image.GetRect().SetAnchoredPosition({0, 0});
        Step();
        Drag({{50, 50}, {50, 50}});
        image.GetRect().SetAnchoredPosition({200, 0});
        input.Move(0, lifted);
        Step();
        Lift();
        return std::exchange(clicks, 0);
    };
    EXPECT_EQ(tapWhileItSlides({50, 50}), 1);
    EXPECT_EQ(tapWhileItSlides({50, 150}), 0);  // thought better of it
    // Lies where the button slides to, not under the finger: the click also depends on what is
    // above the button at its new place.
    AddImage(root, {200, 0});
    EXPECT_EQ(tapWhileItSlides({50, 50}), 0);  // something has covered it since
}

TEST_F(PointerEventsTest, ButtonsAskWhetherTheyMay) {
    Button& button = AddImage(root, {0, 0}).Object().Add<Button>();
    CanvasGroup& group = root.Add<CanvasGroup>();
    int clicks = 0;
    button.clicked.Add([&] { ++clicks; });
    Step();
    // Each change builds on those before it, so the order matters. A group without opacity still
    // lets its button be clicked; one that doesn't block touches doesn't.
    const struct {
        std::function<void()> change;
        int clicks;
    } cases[] = {{[&] { button.SetInteractable(false); }, 0},
                 {[&] { button.SetInteractable(true); }, 1},
                 {[&] { group.interactable = false; }, 0},
                 {[&] {
                      group.interactable = true;
                      group.SetOpacity(0);
                  },
                  1},
                 {[&] { group.blocksTouches = false; }, 0},
                 {[&] {
                      group.blocksTouches = true;
                      button.SetEnabled(false);
                  },
                  0}};
    for (const auto& [change, expected] : cases) {
        change();
        clicks = 0;
        Tap({50, 50});
        EXPECT_EQ(clicks, expected);
    }
    button.SetEnabled(true);
    button.SetInteractable(false);
    button.Click();  // code decides for itself
    EXPECT_EQ(clicks, 1);

    button.SetInteractable(true);
    Drag({{50, 50}});
    button.SetInteractable(false);
    Lift();
    // Still the 1 from Click above: a button that may no longer be used when the finger lifts is
    // not clicked, even if it was pressed in time.
    EXPECT_EQ(clicks, 1);
}

TEST_F(PointerEventsTest, AClickWithinOneFrameMeetsWhatThePlayerSaw) {
    Image& image = AddImage(root, {0, 0});
    Listener& listener = image.Object().Add<Listener>();
    Step();
    // Press and lift fall into the same frame and must still give the full press, release and
    // click. The image moves away and is covered right afterwards, which must not take the click
    // from it or add another.
    input.Press(0, {50, 50});
    input.Lift(0);
    Step();
    image.GetRect().SetAnchoredPosition({500, 0});
    AddImage(root, {0, 0}, {700, 100});
    Step();
    EXPECT_EQ(listener.Take(), "press release click ");
}

TEST_F(PointerEventsTest, WhatLiesAboveIsHitFirst) {
    Image& low = AddImage(root, {0, 0});
    Image& high = AddImage(root, {50, 0});
    Image& child = AddImage(high.Object(), {0, 0}, {300, 50});
    Step();
    const auto names = [&](const Vector2& point) {
        std::vector<SceneObject*> found;
        for (const UiHit& hit : pointers.HitsAt(point)) found.push_back(hit.object.TryGet());
        return found;
    };
    SceneObject *a = &low.Object(), *b = &high.Object(), *c = &child.Object();
    // Children lie above their parents, and later siblings above earlier ones.
    EXPECT_EQ(names({70, 20}), (std::vector{c, b, a}));
    EXPECT_EQ(names({300, 20}), (std::vector{c}));
    high.Object().Add<Mask>();
    // The child reaches to 350, but the mask on its parent ends at 150.
    EXPECT_EQ(names({300, 20}), (std::vector<SceneObject*>{}));
    low.Object().SetLastSibling();
    EXPECT_EQ(names({70, 20}), (std::vector{a, c, b}));

    Canvas& inner = high.Object().Add<Canvas>();
    // An order of its own lifts this canvas with its child above the image that has just become
    // the last sibling.
    inner.hasOwnOrder = true;
    inner.order = 3;
    EXPECT_EQ(names({70, 20}), (std::vector{c, b, a}));
    SceneObject& over = world.Create("Over");
    over.Add<Canvas>().order = 5;
    // A canvas with nothing in it adds no hit, however high its order is.
    EXPECT_EQ(names({70, 20}).size(), 3u);
    EXPECT_EQ(names({70, 20}).size(), 3u);
    AddImage(over, {0, 0});
    EXPECT_EQ(names({70, 20}).front()->Parent(), &over);
}

TEST_F(PointerEventsTest, AFilterLetsTouchesFallThrough) {
    Image& below = AddImage(root, {0, 0});
    Image& blocker = AddImage(root, {0, 0}, {1280, 720});
    Blocker& window = blocker.Object().Add<Blocker>();
    window.hole = {{20, 20}, {50, 50}};
    Step();
    // The second pair of the hole is its size, so it reaches from 20 to 70: a touch at 30 falls
    // through, one at 75 does not.
    EXPECT_EQ(pointers.TopHitAt({30, 30}).object, Ref(&below.Object()));
    EXPECT_EQ(window.below, Ref(&below.Object()));
    EXPECT_EQ(pointers.TopHitAt({75, 30}).object, Ref(&blocker.Object()));
}

// A card is pulled out of a list: first the list scrolls, then the card follows the finger, and at last the
// finger belongs to the world, while the menu no longer catches touches.
TEST_F(PointerEventsTest, AFingerGoesFromTheListToTheWorld) {
    SceneObject& list = AddImage(root, {0, 0}, {1000, 200}).Object();
    ScrollView& scroll = list.Add<ScrollView>();
    scroll.horizontal = true;
    scroll.vertical = false;
    UiRect& content = AddRect(list, {3000, 200});
    content.SetAnchor(UiAnchor::Left);
    scroll.content = &content;
    Listener& card = AddImage(content.Object(), {0, 0}, {200, 200}).Object().Add<Listener>();
    CanvasGroup& menu = list.Add<CanvasGroup>();
    std::shared_ptr<PointerEvent> kept;
    bool isTaken = false;
    card.whileDragged = [&](PointerEvent& event) {
        // Nothing is kept at the first call only, so the drag of the list begins once.
        if (!kept) scroll.OnBeginDrag(event);
        kept = event.Keep();
        menu.blocksTouches = false;
        // As long as the finger is no more than 50 above where it was pressed, the list goes on
        // scrolling.
        if (event.position.y - event.pressPosition.y <= 50) return scroll.OnDrag(event);
        isTaken = true;
        // Gives up the drag from within. With no dragged object left, the card hears of neither
        // further drags nor their end.
        event.isDragging = false;
        event.draggedObject = nullptr;
        menu.blocksTouches = true;
    };
    Step();
    Drag({{100, 100}, {80, 100}, {60, 120}});
    // The list joined in at {80, 100}, so just the 20 from there to 60 count, not the 40 since the
    // press. The 20 upwards are left out because it doesn't scroll vertically.
    EXPECT_EQ(content.AnchoredPosition(), Vector2(-20, 0));
    EXPECT_TRUE(scroll.IsDragged());
    input.Move(0, {60, 160});
    Step();
    EXPECT_TRUE(isTaken);
    EXPECT_FALSE(scroll.IsDragged());  // although nobody told it
    card.Take();
    input.Move(0, {60, 500});
    Step();
    ASSERT_TRUE(input.Find(0));
    EXPECT_EQ(input.Find(0)->position.y, 500);
    Lift();
    EXPECT_EQ(card.Take(), "release ");  // no drag, no end of one
    EXPECT_EQ(kept->finger, 0);
}

TEST_F(PointerEventsTest, TogglesOfAGroupTakeTurns) {
    ToggleGroup& group = root.Add<ToggleGroup>();
    std::string told;
    std::vector<ToggleButton*> toggles;
    for (const char* name : {"a", "b"}) {
        ToggleButton& toggle = AddImage(root, {100.0f * toggles.size(), 0}).Object().Add<ToggleButton>();
        toggle.SetGroup(&group);
        toggle.changed.Add([&told, name](bool isOn) { told += std::string(name) + (isOn ? "+" : "-"); });
        toggles.push_back(&toggle);
    }
    Step(2);
    // Nobody touched anything yet: the group sees to it that one toggle is on, here its first.
    EXPECT_EQ(std::exchange(told, {}), "a+");
    Tap({150, 50});
    EXPECT_EQ(std::exchange(told, {}), "a-b+");
    Tap({150, 50});  // one stays on
    EXPECT_EQ(told, "");
    // Silent means that changed is not called; the group still switches the other one off.
    toggles[0]->SetOnSilently(true);
    EXPECT_FALSE(toggles[1]->IsOn());
    EXPECT_EQ(told, "");

    // While it is away another one takes its place, and keeps it.
    toggles[0]->Object().SetActive(false);
    Step();
    toggles[0]->Object().SetActive(true);
    EXPECT_FALSE(toggles[0]->IsOn());
    EXPECT_EQ(group.Current(), Ref(toggles[1]));
}

TEST_F(PointerEventsTest, SlidersFollowTheFinger) {
    Slider& slider = AddImage(root, {100, 0}, {900, 50}).Object().Add<Slider>();
    std::vector<float> values;
    slider.changed.Add([&](float value) { values.push_back(value); });
    slider.SetWhole(true);
    slider.SetRange(0, 9);
    Step();
    // The slider begins at 100 and has 100 for each whole value. 140 is 0.4 and rounds to the 0 it
    // already has, 310 is 2.1 and gives 2, and 5000 is far beyond the end and gives 9.
    Drag({{140, 20}, {310, 20}, {5000, 400}});
    Lift();
    EXPECT_EQ(values, std::vector<float>({2, 9}));
    slider.SetValueSilently(4.4f);
    EXPECT_EQ(slider.Value(), 4);
    EXPECT_EQ(values.size(), 2u);
}

TEST_F(PointerEventsTest, ScrollViewsGlideAndStop) {
    SceneObject& list = AddImage(root, {0, 0}, {200, 200}).Object();
    ScrollView& scroll = list.Add<ScrollView>();
    UiRect& content = AddRect(list, {200, 1000});
    content.SetAnchor(UiAnchor::Top);
    scroll.content = &content;
    Step(2);
    EXPECT_EQ(scroll.NormalizedPosition(), Vector2(0, 1));
    scroll.SetVerticalPosition(0.5f);
    // The content is 1000 high and the view 200, so there are 800 to scroll, and half of that is
    // 400.
    EXPECT_FLOAT_EQ(content.AnchoredPosition().y, 400);

    Drag({{50, 20}, {50, 40}, {50, 70}, {50, 100}});
    Lift();
    const float released = content.AnchoredPosition().y;
    Step(10);
    EXPECT_GT(content.AnchoredPosition().y, released + 10);
    EXPECT_NE(scroll.Velocity().y, 0);
    // A place set by code ends the glide; otherwise the list would move on from there in the next
    // steps.
    content.SetAnchoredPosition({0, 100});  // put there by code
    Step(10);
    EXPECT_EQ(content.AnchoredPosition().y, 100);

    // Whoever sent it on its way, a touch on what slides by is no tap.
    AddImage(content.Object(), {0, 0}, {200, 1000}).Object().Add<Button>();
    int taps = 0;
    content.Object().Child(0).Get<Button>()->clicked.Add(&scroll, [&taps] { ++taps; });
    scroll.SetVelocity({0, 900});
    Step(3);
    // The first touch on a moving list is used up by stopping it. Only the next one, on the
    // resting list, reaches the button.
    Tap({50, 100});
    EXPECT_EQ(taps, 0);
    EXPECT_EQ(scroll.Velocity().y, 0);
    Tap({50, 100});
    EXPECT_EQ(taps, 1);
    // Nor is it one for what covers the list and leaves drags to it.
    SceneObject& cover = AddImage(root, {0, 0}, {400, 400}).Object();
    cover.Add<LeavesDragsBelow>();
    cover.Add<Button>().clicked.Add(&scroll, [&taps] { taps += 10; });
    scroll.SetVelocity({0, 900});
    Step(3);
    Tap({50, 100});
    EXPECT_EQ(taps, 1);
    EXPECT_EQ(scroll.Velocity().y, 0);
    Tap({50, 100});
    EXPECT_EQ(taps, 11);
    cover.SetActive(false);
    taps = 1;
    // Now a tween moves the content and not the view's own velocity, and a tap on it must not
    // count either. Once the tween has ended, taps work again.
    GetTweens().To(&content, &UiRect::AnchoredPosition, &UiRect::SetAnchoredPosition, Vector2(0, 300), 0.3f);
    Step(5);
    Tap({50, 100});
    EXPECT_EQ(taps, 1);
    Step(30);
    Tap({50, 100});
    EXPECT_EQ(taps, 2);

    scroll.SetVerticalPosition(1);
    Drag({{50, 150}, {50, 140}, {50, 20}});  // pulled beyond its end, and back
    // The pull of 130 downwards goes beyond the upper end at 0, where the list gives way; after
    // the lift it comes back by itself.
    EXPECT_LT(content.AnchoredPosition().y, -10);
    Lift();
    Step(120);
    EXPECT_NEAR(content.AnchoredPosition().y, 0, 0.01f);
}

TEST_F(PointerEventsTest, AMouseWheelMovesTheListUnderIt) {
    SceneObject& list = AddImage(root, {0, 0}, {200, 200}).Object();
    ScrollView& scroll = list.Add<ScrollView>();
    UiRect& content = AddRect(list, {200, 1000});
    content.SetAnchor(UiAnchor::Top);
    scroll.content = &content;
    // A list of its own that has nothing to move leaves the wheel to the one around it.
    SceneObject& row = AddImage(content.Object(), {0, 0}, {200, 1000}).Object();
    ScrollView& inner = row.Add<ScrollView>();
    inner.content = &AddRect(row, {100, 100});
    Step(2);
    // Sends a wheel event to the display and waits long enough for the list to come to rest.
    const auto roll = [&](const Vector2& place, float notches) {
        application.Get<Display>().input(
            WindowEvent{.kind = WindowEvent::Kind::Wheel, .position = place, .wheel = {0, notches}});
        Step(60);
    };
    roll({50, 50}, -2);
    // Two notches make 80, so one moves the list by 40. The inner list lies under the wheel too,
    // but its content fits and it passes the event on.
    EXPECT_NEAR(content.AnchoredPosition().y, 80, 1);
    roll({500, 500}, -2);
    EXPECT_NEAR(content.AnchoredPosition().y, 80, 1);
    roll({50, 50}, 100);
    // Far more notches than there is way left: the list stops at its upper end.
    EXPECT_NEAR(content.AnchoredPosition().y, 0, 0.01f);
}

}  // namespace
}  // namespace Velmora
