/*
 * Sizes canvases, paints the objects below them into batches and hands those to the renderer.
 * Canvases keeps the list of shown canvases that OnEnabled and OnDisabled maintain, fits them at
 * two steps of the frame and collects from the outermost ones. Collect goes through Refresh, which
 * paints only when isStale is set or a batch is stale, and otherwise reuses the parts of the last
 * time. Paint walks the objects depth first and starts a new part after a canvas below, so that
 * Collect can put that canvas between two parts. All batches are in the space of the outermost
 * canvas, whose matrix places them.
 */
#include "engine/ui/canvas.h"

#include "engine/app/application.h"
#include "engine/rendering/camera.h"
#include "engine/rendering/display.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/canvases.h"
#include "engine/ui/layout.h"
#include "engine/ui/pointer_events.h"
#include "engine/ui/ui_element.h"
#include "engine/ui/unclipped.h"

namespace Velmora {

void Canvas::OnEnabled() {
    SceneObject& object = Object();
    UiRect& rect = object.GetRect() ? *object.GetRect() : object.Add<UiRect>();
    rect.canvas = this;
    Application::Current().Get<Layouts>();
    Application::Current().Get<PointerEvents>();
    Application::Current().Get<Canvases>().shown.push_back(this);
    // Until now the canvas above painted this object as its own content. It has to paint again to
    // leave a gap between two parts here.
    if (Canvas* around = Around()) around->Redraw();
    isStale = true;
    Fit();
}

void Canvas::OnDisabled() {
    std::erase(Application::Current().Get<Canvases>().shown, Ref(this));
    UiRect* rect = Object().GetRect();
    // Cleared ahead of Redraw, so that the rectangle no longer has this canvas as its own by then.
    rect->canvas = nullptr;
    rect->Redraw();
}

Canvas* Canvas::Around() const {
    for (const SceneObject* above = Object().Parent(); above; above = above->Parent()) {
        if (above->GetRect() && above->GetRect()->OwnCanvas()) return above->GetRect()->OwnCanvas();
    }
    return nullptr;
}

// The outermost canvas decides for all below it, whatever their own space and camera say. An empty
// result means that screen points need no camera, or that a Camera canvas has none yet.
Ref<Camera> Canvas::EventCamera() const {
    if (const Canvas* around = Around()) return around->EventCamera();
    if (space == CanvasSpace::Screen) return nullptr;
    return space == CanvasSpace::World && !camera ? Camera::Main() : camera;
}

// Goes by way of the screen: seenBy turns the point into pixels, then the canvas's own event
// camera turns those into local units. Without a rectangle or seenBy the result is (0, 0).
Vector2 Canvas::WorldToCanvas(const Vector3& point, const Ref<Camera>& seenBy) const {
    Vector2 local(0);
    if (const UiRect* rect = Object().GetRect(); rect && seenBy)
        rect->ScreenToLocal(Vector2(seenBy->WorldToScreen(point)), EventCamera(), local);
    return local;
}

// ---------------------------------------------------------------------------------------------------------

void Canvas::Fit() {
    // OnCreated calls this too, when the rectangle that OnEnabled adds may not exist yet. World
    // canvases keep their size, and inner ones are laid out by what is around them.
    if (space == CanvasSpace::World || !Object().GetRect() || !IsOutermost()) return;
    if (space == CanvasSpace::Camera && !camera) camera = Object().GetBelow<Camera>(Include::Inactive);
    const Vector2 screen = space == CanvasSpace::Camera && camera
                               ? camera->View().PixelRect().size
                               : Application::Current().Get<Display>().Size();
    // At least one pixel each way, since the logarithm of 0 below would be minus infinity.
    const Vector2 scales = glm::max(screen, Vector2(1)) / referenceSize;
    // Mixing logarithms treats doubling and halving alike. With the reference 1280 x 720 a screen
    // of 1280 x 1440 gives the scales 1 and 2; halfway between their logarithms 0 and 1 lies 0.5,
    // so the scale is about 1.41 and the canvas about 905 x 1018 units.
    scale = std::exp2(glm::mix(std::log2(scales.x), std::log2(scales.y), matchHeight));
    const Vector2 size = screen / scale;
    UiRect& rect = *Object().GetRect();
    rect.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    rect.SetPivot({0.5f, 0.5f});
    rect.SetSize(size);
    if (space == CanvasSpace::Camera && camera) return FitCamera(size);
    // One unit of the world is one pixel here, with the origin in a corner of the screen, so the
    // centred pivot goes to the middle.
    GetTransform().SetPosition({screen * 0.5f, 0});
    GetTransform().SetLocalScale(Vector3(scale));
}

void Canvas::FitCamera(const Vector2& size) {
    CameraView& view = camera->settings;
    // Half the height that a perspective camera sees at distance 1.
    const float slope = std::tan(glm::radians(view.fieldOfView) / 2);
    bool isBelow = false;
    for (const SceneObject* above = &camera->Object(); above; above = above->Parent())
        isBelow = isBelow || above == &Object();
    if (isBelow) {
        GetTransform().SetLocalScale(Vector3(1));
        view.orthographicSize = size.y / 2;
        // The distance at which the canvas just fills the view: 720 units high at a field of view
        // of 60 degrees gives 360 / 0.577, about 624. The far plane is only ever pushed out, to
        // keep the canvas inside.
        const float away = view.orthographic ? distance : size.y / 2 / slope;
        view.farPlane = std::max(view.farPlane, away * 2);
        camera->GetTransform().SetLocalPosition({0, 0, -away});
        return;
    }
    const Transform& eye = camera->GetTransform();
    GetTransform().SetPosition(eye.Position() + eye.GetForward() * distance);
    GetTransform().SetRotation(eye.Rotation());
    // The height in view at that distance: 100 away at 60 degrees it is about 115.5, so a canvas
    // of 720 units gets the scale 0.16.
    const float height = 2 * (view.orthographic ? view.orthographicSize : distance * slope);
    GetTransform().SetLocalScale(Vector3(height / size.y));
}

// ---------------------------------------------------------------------------------------------------------

const Canvas::Surroundings& Canvas::FindSurroundings() {
    // An outermost canvas keeps the identity and no clips. The result lives in found, which the
    // next call on this canvas overwrites.
    found.matrix = Matrix4(1);
    found.clips.clear();
    if (!IsOutermost()) Descend(Object());
    return found;
}

// From the outermost canvas down, each matrix from the local ones: moving the whole changes nothing.
void Canvas::Descend(const SceneObject& object) {
    const UiRect* rect = object.GetRect();
    // The matrix stays the identity at the outermost canvas, as its own transform is applied by
    // the renderer through CanvasItem::matrix. Its clip still counts.
    const bool isTop = &object != &Object() && rect && rect->OwnCanvas() && rect->OwnCanvas()->IsOutermost();
    if (!isTop && object.Parent()) {
        Descend(*object.Parent());
        found.matrix = found.matrix * object.GetTransform().LocalMatrix();
    }
    // This canvas's own object is left out, because Paint pushes its clip itself.
    if (&object == &Object() || !rect || !std::ranges::any_of(rect->Elements(), &UiElement::ClipsChildren))
        return;
    const Vector2 low = rect->LocalRect().Min(), high = rect->LocalRect().Max();
    auto& clip = found.clips.emplace_back();
    const Vector2 corners[] = {low, {low.x, high.y}, high, {high.x, low.y}};
    for (int c = 0; c < 4; ++c) clip[c] = Vector3(found.matrix * Vector4(corners[c], 0, 1));
}

// Begins a batch with the clips of everything above already in force, in the space of the
// outermost canvas.
void Canvas::AddPart(const Surroundings& around) {
    CanvasBatch& batch = parts.emplace_back().batch;
    if (!spareBatches.empty()) {
        batch = std::move(spareBatches.back());
        spareBatches.pop_back();
    }
    for (const auto& clip : around.clips) batch.PushClip({clip[0], clip[1], clip[2], clip[3]});
}

void Canvas::Redraw() {
    isStale = true;
    // If another canvas has painted this one into its own batches, that picture is out of date as
    // well.
    if (drawnBy) drawnBy->Redraw();
}

void Canvas::Refresh() {
    for (const Part& part : parts) isStale = isStale || part.batch.IsStale();
    if (!isStale) return;
    // Reset before painting, so that a Redraw called meanwhile isn't lost but leads to another
    // painting next time.
    isStale = false;
    ++timesDrawn;
    // Taken from the back, so the batch of the first part ends up last among the spares. AddPart
    // takes from there, and each part gets back the batch it had before, with memory of about the
    // right size.
    for (; !parts.empty(); parts.pop_back()) spareBatches.emplace_back(std::move(parts.back().batch)).Clear();
    surroundings = FindSurroundings();
    AddPart(Object().Get<Unclipped>() ? Surroundings() : surroundings);
    Paint(Object(), surroundings.matrix, {});
}

void Canvas::Paint(const SceneObject& object, Matrix4 matrix, Look look) {
    if (!object.IsActiveSelf()) return;
    const UiRect* rect = object.GetRect();
    Canvas* const other = rect && rect->OwnCanvas() != this ? rect->OwnCanvas() : nullptr;
    if (other) other->drawnBy = look.isMasked ? this : nullptr;
    if (other && !look.isMasked) {
        // Within the shape of a picture it can't be drawn apart, and becomes part of this canvas.
        parts.back().next = other;
        // The clips above the other canvas include those this walk has pushed, so the PopClip
        // calls still to come find them in the new batch.
        AddPart(other->FindSurroundings());
        return;
    }
    if (rect) {
        // The group on the canvas's own object is left to Collect, which multiplies it in for each
        // item. That way a canvas fades without being painted again.
        if (rect->OwnGroup() && &object != &Object()) look.opacity *= rect->OwnGroup()->Opacity();
        look.isGrey = look.isGrey || rect->IsGrey();
        if (rect->DrawScale() != 1) {
            // Scales about the middle of the rectangle, wherever its pivot is: at 0.94 a point 100
            // units from the middle is drawn 94 units from it.
            const Vector3 middle(rect->LocalRect().Center(), 0);
            matrix = glm::translate(matrix, middle);
            matrix = glm::scale(matrix, Vector3(rect->DrawScale()));
            matrix = glm::translate(matrix, -middle);
        }
    }
    // Opacities multiply on the way down, so nothing below could show either, canvases included.
    if (look.opacity <= 0) return;

    bool clips = false;
    if (rect) {
        for (UiElement* element : rect->Elements()) {
            CanvasBatch& batch = parts.back().batch;
            batch.SetTransform(matrix);
            batch.SetOpacity(look.opacity);
            batch.SetGrey(look.isGrey);
            element->Draw(batch);
            clips = clips || element->ClipsChildren();
            look.isMasked = look.isMasked || element->MasksChildren();
        }
        // Pushed after the object's own elements, so that it cuts only the children.
        if (clips) {
            const Vector2 low = rect->LocalRect().Min(), high = rect->LocalRect().Max();
            parts.back().batch.SetTransform(matrix);
            parts.back().batch.PushClip({{low, 0}, {low.x, high.y, 0}, {high, 0}, {high.x, low.y, 0}});
        }
    }
    for (int i = 0; i < object.ChildCount(); ++i) {
        const SceneObject& child = object.Child(i);
        Paint(child, matrix * child.GetTransform().LocalMatrix(), look);
    }
    if (!rect) return;
    // Looked up again, since a canvas among the children may have added a part and moved the
    // vector's contents.
    if (clips) parts.back().batch.PopClip();
    // Backwards, so that Draw and EndDraw nest like brackets: A, B, children, B, A. Children have
    // changed the batch's transform and opacity, so both are set anew.
    for (std::size_t i = rect->Elements().size(); i-- > 0;) {
        parts.back().batch.SetTransform(matrix);
        parts.back().batch.SetOpacity(look.opacity);
        rect->Elements()[i]->EndDraw(parts.back().batch);
    }
}

std::vector<const CanvasBatch*> Canvas::Batches() {
    Refresh();
    std::vector<const CanvasBatch*> batches;
    for (const Part& part : parts) batches.push_back(&part.batch);
    return batches;
}

void Canvas::Collect(RenderList& list, const Canvas& outermost, int drawOrder) {
    // An object between this canvas and the outermost may have moved or begun to clip without
    // marking this one, whose batches contain that matrix and those clips. For the outermost they
    // never change.
    if (&outermost != this && !isStale && surroundings != FindSurroundings()) isStale = true;
    Refresh();
    CanvasItem item{.matrix = outermost.GetTransform().LocalToWorld(),
                    .layer = outermost.Object().Layer(),
                    .sortingOrder = drawOrder,
                    .opacity = CanvasGroup::OpacityAt(Object()),
                    .testDepth = outermost.space == CanvasSpace::World,
                    .onScreen = outermost.space == CanvasSpace::Screen ||
                                (outermost.space == CanvasSpace::Camera && !outermost.camera)};
    for (const Part& part : parts) {
        item.batch = &part.batch;
        // An empty part adds no item, but the canvas after it still has to be collected.
        if (!part.batch.IsEmpty()) list.Add(item);
        if (Canvas* next = part.next.TryGet())
            next->Collect(list, outermost, next->hasOwnOrder ? next->order : drawOrder);
    }
}

void Canvas::Describe(Description& canvas) {
    using Self = Canvas;
    canvas.Add<&Self::space>();
    canvas.AddOptional<&Self::camera>();
    canvas.Add<&Self::distance, &Self::referenceSize, &Self::matchHeight, &Self::hasOwnOrder, &Self::order>();
}

// ---------------------------------------------------------------------------------------------------------

Canvases::Canvases() {
    Application& application = Application::Current();
    application.Get<Display>().collecting.Add([this](RenderList& list) { Collect(list); });
    // At the beginning for a new size of the screen, later for cameras that have moved.
    application.At(FrameStep::Deliveries).Add([this] { Fit(); });
    application.At(FrameStep::Layout).Add([this] { Fit(); });
}

void Canvases::Fit() {
    // An index stays usable if shown grows during a Fit, where an iterator would not.
    for (std::size_t i = 0; i < shown.size(); ++i) shown[i]->Fit();
}

void Canvases::Collect(RenderList& list) {
    // Without a window nobody would see it; what is asked for in tests is drawn then.
    if (!Application::Current().Get<Display>().IsSeen()) return;
    for (const Ref<Canvas>& canvas : shown) {
        if (canvas->IsOutermost()) canvas->Collect(list, *canvas, canvas->order);
    }
}

std::vector<Ref<Canvas>> Canvases::FrontToBack() const {
    struct Place {
        Ref<Canvas> canvas;
        float depth;
        int order;
        float distance;
    };
    std::vector<Place> places;
    for (const Ref<Canvas>& canvas : shown) {
        const bool isOutermost = canvas->IsOutermost();
        if (!isOutermost && !canvas->hasOwnOrder) continue;
        const Ref<Camera> camera = canvas->EventCamera();
        if (camera && !camera->IsActiveAndEnabled()) continue;
        // Without a camera a canvas gets the greatest depth and the least distance, which puts it
        // ahead of those seen by cameras.
        const float distance = camera ? camera->WorldToScreen(canvas->GetTransform().Position()).z
                                      : std::numeric_limits<float>::lowest();
        places.push_back({canvas, camera ? camera->settings.depth : std::numeric_limits<float>::max(),
                          canvas->order, distance});
    }
    std::ranges::reverse(places);  // of equals the later one lies above
    std::ranges::stable_sort(places, [](const Place& a, const Place& b) {
        // Higher camera depth first, then higher order, then the nearer one.
        return std::tuple(-a.depth, -a.order, a.distance) < std::tuple(-b.depth, -b.order, b.distance);
    });
    std::vector<Ref<Canvas>> result;
    for (const Place& place : places) result.push_back(place.canvas);
    return result;
}

}  // namespace Velmora
