/*
 * Turns touches into calls of press, click, drag and drop handlers. When a finger comes down,
 * Begin searches the canvases from front to back and settles who is pressed, clicked and dragged;
 * the event then stays in a list under its finger. Move decides when a press becomes a drag, which
 * rules out the click, and End tells the release and what follows from it. Handlers can change the
 * scene or the event during any call, so objects are held by Ref and state is looked at again
 * between calls.
 */
#include "engine/ui/pointer_events.h"

#include "engine/app/application.h"
#include "engine/base/guard.h"
#include "engine/rendering/camera.h"
#include "engine/rendering/display.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/canvases.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/ui_element.h"

namespace Velmora {

namespace {

template <class Handler>
std::vector<Ref<Component>> HandlersOn(const SceneObject& object) {
    // Gathered before any handler is called, so a handler that adds or removes components doesn't
    // disturb the loop in Tell.
    std::vector<Ref<Component>> handlers;
    for (const Ref<Handler>& handler : object.GetAll<Handler>()) {
        const Ref<Component> component = handler.template As<Component>();
        if (component && component->IsActiveAndEnabled()) handlers.push_back(component);
    }
    return handlers;
}

template <class Handler>
Ref<SceneObject> NearestWith(const Ref<SceneObject>& object) {
    // Starts at the object itself. One whose handlers are all switched off is passed over, and its
    // parents get their chance.
    for (SceneObject* at = object.TryGet(); at; at = at->Parent()) {
        if (!HandlersOn<Handler>(*at).empty()) return at;
    }
    return nullptr;
}

template <class Handler>
void Tell(const Ref<SceneObject>& object, void (Handler::*hook)(PointerEvent&), PointerEvent& event) {
    if (!object) return;
    for (const Ref<Component>& component : HandlersOn<Handler>(*object)) {
        // An earlier handler in this loop may have destroyed this one.
        if (!component) continue;
        Guard(
            "a touch", [&] { (dynamic_cast<Handler&>(*component).*hook)(event); },
            component->ClassType().Name());
    }
}

// What a drag means.
Ref<SceneObject> FindMoved(const std::vector<UiHit>& hits) {
    // Takes the frontmost hit that isn't under a LeavesDragsBelow. A cover with that mark still
    // gets the press, while the drag goes to what lies behind it.
    const auto isMeant = [](const UiHit& hit) { return !hit.object->GetAbove<LeavesDragsBelow>(); };
    const auto found = std::ranges::find_if(hits, isMeant);
    return found == hits.end() ? nullptr : found->object;
}

// How far a finger may tremble before it drags.
float Tremble() {
    // One hundredth of the height, but at least 5: 19.2 at a height of 1920, 5 at 400.
    return std::max(5.0f, Application::Current().Get<Display>().Size().y * 0.01f);
}

class HitSearch {
public:
    HitSearch(const Vector2& point, Canvas& canvas, std::vector<UiHit>& hits)
        : point(point), canvas(canvas), camera(canvas.EventCamera()), hits(hits) {}

    void Run() {
        const SceneObject& root = canvas.Object();
        // Search only looks downwards from the root, so groups and masks above the canvas have to
        // be asked here.
        if (!CanvasGroup::AllAt(root, &CanvasGroup::blocksTouches)) return;
        for (const SceneObject* above = root.Parent(); above; above = above->Parent()) {
            if (above->GetRect() && !LetsIn(*above->GetRect())) return;
        }
        Search(root);
    }

private:
    bool LetsIn(const UiRect& rect) const {
        const auto cuts = [](const UiElement* e) { return e->ClipsChildren() || e->MasksChildren(); };
        // A picture mask also lets touches in by its whole rectangle, not by the picture's shape.
        return !std::ranges::any_of(rect.Elements(), cuts) || rect.Contains(point, camera);
    }

    // What is drawn last comes first.
    void Search(const SceneObject& object) {
        if (!object.IsActiveSelf()) return;
        const UiRect* rect = object.GetRect();
        if (rect) {
            const Canvas* other = rect->OwnCanvas();
            // Its place in the drawing order isn't the one it has in this tree.
            if (other && other != &canvas && other->hasOwnOrder) return;
            if (rect->OwnGroup() && !rect->OwnGroup()->blocksTouches) return;
        }
        // Clipping only keeps the point from the children; the object's own elements are still
        // tried below, after the children, as they are drawn before them.
        if (!rect || LetsIn(*rect)) {
            for (int i = object.ChildCount() - 1; i >= 0; --i) {
                if (i < object.ChildCount()) Search(object.Child(i));
            }
        }
        if (!rect) return;
        // By index: a hit filter may switch elements off.
        for (std::size_t i = rect->Elements().size(); i-- > 0;) {
            if (i >= rect->Elements().size() || !rect->Elements()[i]->CatchesTouch(point, camera)) continue;
            hits.push_back({&rect->Object(), &canvas});
            // One hit for each object is enough, however many of its elements catch the point.
            return;
        }
    }

    const Vector2 point;
    Canvas& canvas;
    const Ref<Camera> camera;
    std::vector<UiHit>& hits;
};

}  // namespace

PointerEvents::PointerEvents() {
    Application& application = Application::Current();
    application.Get<Input>();
    application.At(FrameStep::Pointer).Add([this] { Run(); });
    application.Get<Display>().input.Add([](const WindowEvent& event) {
        if (event.kind != WindowEvent::Kind::Wheel) return;
        const Input& input = Application::Current().Get<Input>();
        // The wheel does nothing while a finger is down or where the overlay claims the position.
        if (!input.Touches().empty() || (input.overlay && input.overlay(event.position))) return;
        if (const Ref<ScrollView> view = ScrollView::RollableAt(event.position)) view->Roll(event.wheel.y);
    });
}

std::vector<UiHit> PointerEvents::HitsAt(const Vector2& screenPoint) const {
    std::vector<UiHit> hits;
    for (const Ref<Canvas>& canvas : Application::Current().Get<Canvases>().FrontToBack()) {
        if (canvas) HitSearch(screenPoint, *canvas, hits).Run();
    }
    return hits;
}

std::vector<UiHit> PointerEvents::HitsAt(const Vector2& screenPoint, Canvas& canvas) const {
    std::vector<UiHit> hits;
    HitSearch(screenPoint, canvas, hits).Run();
    return hits;
}

UiHit PointerEvents::TopHitAt(const Vector2& screenPoint) const {
    const std::vector<UiHit> hits = HitsAt(screenPoint);
    return hits.empty() ? UiHit() : hits.front();
}

PointerEvent* PointerEvents::Find(int finger) const {
    const auto found = std::ranges::find(events, finger, [](const auto& event) { return event->finger; });
    return found == events.end() ? nullptr : found->get();
}

// ---------------------------------------------------------------------------------------------------------

void PointerEvents::Run() {
    const std::vector<Touch> touches = Application::Current().Get<Input>().Touches();
    for (const Touch& touch : touches) {
        if (touch.phase == TouchPhase::Began) {
            Begin(touch);
            continue;
        }
        PointerEvent* found = Find(touch.finger);
        // The finger came down where nothing was hit, so the rest of its way is ignored.
        if (!found) continue;
        // Keeps the event alive through the handlers and after it has left the list.
        const std::shared_ptr<PointerEvent> event = found->Keep();
        event->position = touch.position;
        event->delta = touch.delta;
        if (touch.phase == TouchPhase::Moved) Move(*event, touch);
        if (touch.IsDown()) continue;
        // Off the list before End, so that handlers called there no longer find this finger.
        std::erase(events, event);
        End(*event, touch.phase == TouchPhase::Cancelled);
    }
}

void PointerEvents::Begin(const Touch& touch) {
    const std::vector<UiHit> hits = HitsAt(touch.position);
    if (hits.empty()) return;
    const UiHit& top = hits.front();
    auto event = std::make_shared<PointerEvent>();
    event->finger = touch.finger;
    event->position = event->pressPosition = touch.position;
    event->pressTime = Application::Current().GetClock().UnscaledTime();
    event->pressFrame = Application::Current().GetClock().FrameCount();
    event->pressCamera = top.canvas->EventCamera();
    event->pressedOn = event->hit = top.object;
    event->pressed = NearestWith<PressHandler>(top.object);
    event->clickTarget = NearestWith<ClickHandler>(top.object);
    if (const UiRect* rect = event->clickTarget ? event->clickTarget->GetRect() : nullptr)
        rect->ScreenToLocal(event->position, event->pressCamera, event->clickPlace);
    const Ref<SceneObject> moved = FindMoved(hits);
    event->draggedObject = NearestWith<DragHandler>(moved);
    // A touch on a list that slides by only stops it: what lies under the finger wasn't there when one aimed.
    for (Ref<SceneObject>* const told : {&event->pressed, &event->clickTarget}) {
        // Under a cover, the object behind it decides whether something slides, not the handler on
        // the cover.
        const Ref<SceneObject> aimedAt = moved == top.object ? *told : moved;
        if (aimedAt && ScrollView::IsSliding(*aimedAt)) *told = nullptr;
    }
    // Listed before the first handler is told, so that Find already knows the finger.
    events.push_back(event);
    Tell(event->draggedObject, &DragHandler::OnTouched, *event);
    Tell(event->pressed, &PressHandler::OnPress, *event);
}

void PointerEvents::Move(PointerEvent& event, const Touch& touch) {
    // The tolerance only holds until the drag begins; from then on every movement counts, even
    // back to the start.
    if (!event.isDragging && glm::distance(touch.position, event.pressPosition) <= Tremble()) return;
    if (!event.draggedObject) {
        // Such a cover is so large that the finger may since have come to another button below it.
        if (event.clickTarget && event.clickTarget->GetAbove<LeavesDragsBelow>()) event.clickTarget = nullptr;
        return;
    }
    if (!event.isDragging) {
        event.isDragging = true;
        event.clickTarget = nullptr;
        // A button inside a list is let go when the list starts to move. An object that takes both
        // press and drag stays pressed until the end.
        if (event.pressed != event.draggedObject) Release(event);
        Tell(event.draggedObject, &DragHandler::OnBeginDrag, event);
    }
    // Asked again, because OnBeginDrag gets the event and can end the drag.
    if (event.isDragging) Tell(event.draggedObject, &DragHandler::OnDrag, event);
}

void PointerEvents::Release(PointerEvent& event) {
    // Emptied before the call, so that a second Release tells nobody.
    Tell(std::exchange(event.pressed, nullptr), &PressHandler::OnRelease, event);
}

bool PointerEvents::IsClicked(const PointerEvent& event) const {
    // Pressed in frame 100 and let go in 100 or 101, it counts as a click without looking at what
    // lies there now.
    if (Application::Current().GetClock().FrameCount() - event.pressFrame <= 1) return true;
    const auto isOnTarget = [&](const Ref<SceneObject>& hit) {
        return NearestWith<ClickHandler>(hit) == event.clickTarget;
    };
    if (isOnTarget(event.hit)) return true;
    // A window may still be growing or sliding into its place. What has come to lie over it doesn't let through.
    const UiRect* rect = event.clickTarget->GetRect();
    // The target may move but the finger may not: past the tolerance there is no click.
    if (!rect || glm::distance(event.position, event.pressPosition) > Tremble()) return false;
    // Takes the remembered place to where it is on the screen now, and asks whether a touch there
    // would still reach the target.
    return isOnTarget(TopHitAt(rect->LocalToScreen(event.clickPlace, rect->EventCamera())).object);
}

void PointerEvents::End(PointerEvent& event, bool isCancelled) {
    // A cancelled touch hits nothing, so there is no click and no drop, but the release and the
    // end of a drag are still told.
    event.hit = isCancelled ? nullptr : TopHitAt(event.position).object;
    Release(event);
    if (event.clickTarget && !isCancelled && IsClicked(event))
        Tell(event.clickTarget, &ClickHandler::OnClick, event);
    if (!event.isDragging) return;
    if (event.hit) Tell(NearestWith<DropHandler>(event.hit), &DropHandler::OnDrop, event);
    // The drop handler may have ended the drag itself.
    if (event.isDragging) Tell(event.draggedObject, &DragHandler::OnEndDrag, event);
    event.isDragging = false;
    event.draggedObject = nullptr;
}

}  // namespace Velmora
