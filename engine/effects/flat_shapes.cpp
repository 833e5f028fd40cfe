/*
 * Holds the enabled shapes, moves them on at the end of each frame and has them painted. Follow
 * notices when a shape comes below a canvas and makes it an element there, to be painted by Draw
 * through a CanvasPainter. Shapes in the world are painted by Collect when the display gathers
 * what to draw: those that share texture, material, layer and order go into one mesh and one draw
 * item.
 */
#include "engine/effects/flat_shapes.h"

#include "engine/app/application.h"
#include "engine/effects/flat_painter.h"
#include "engine/rendering/camera.h"
#include "engine/rendering/display.h"
#include "engine/ui/canvas.h"
#include "engine/ui/field_kinds.h"

namespace Velmora {

namespace {

// From the sprite's own 0 to 1 into its part of the texture: 0.5 lands halfway between UvMin and
// UvMax. Without a sprite nothing changes.
Vector2 Within(const Sprite& sprite, const Vector2& uv) {
    return sprite ? glm::mix(sprite.UvMin(), sprite.UvMax(), uv) : uv;
}

class WorldPainter : public FlatPainter {
public:
    WorldPainter(const CameraView& view, const Sprite& sprite, std::vector<Vertex>& vertices,
                 std::vector<std::uint32_t>& indices)
        : FlatPainter(view.rotation * Velmora::Right, view.rotation * Velmora::Up),
          sprite(sprite),
          vertices(vertices),
          indices(indices) {
        // An orthographic view sees along parallel lines, so the painter stays without an eye and
        // ToEye gives one direction for all places.
        if (!view.orthographic) SetEye(view.position);
    }
    void AddTriangles(std::span<const FlatCorner> corners, std::span<const std::uint32_t> order) override {
        // Several shapes write into the same lists, so the indices move up: after 4 vertices, 0 1
        // 2 becomes 4 5 6.
        const auto first = static_cast<std::uint32_t>(vertices.size());
        for (const FlatCorner& corner : corners)
            vertices.push_back(
                {.position = corner.place, .uv = Within(sprite, corner.uv), .color = corner.color});
        for (const std::uint32_t index : order) indices.push_back(first + index);
    }

private:
    const Sprite& sprite;
    std::vector<Vertex>& vertices;
    std::vector<std::uint32_t>& indices;
};

class CanvasPainter : public FlatPainter {
public:
    CanvasPainter(const Transform& canvas, const Matrix4& fromWorld, const Sprite& sprite,
                  const std::shared_ptr<Texture>& texture, const Color& tint, CanvasBatch& batch)
        : FlatPainter(canvas.GetRight(), canvas.GetUp()),
          fromWorld(fromWorld),
          sprite(sprite),
          texture(texture),
          tint(tint),
          batch(batch) {}
    void AddTriangles(std::span<const FlatCorner> corners, std::span<const std::uint32_t> order) override {
        std::vector<CanvasVertex> own;
        own.reserve(corners.size());
        for (const FlatCorner& corner : corners)
            own.push_back({.position = Vector3(fromWorld * Vector4(corner.place, 1)),
                           .uv = Within(sprite, corner.uv),
                           .color = corner.color * tint});
        batch.AddTriangles(texture, own, order);
    }

private:
    Matrix4 fromWorld;
    const Sprite& sprite;
    std::shared_ptr<Texture> texture;
    Color tint;
    CanvasBatch& batch;
};

}  // namespace

bool FlatShape::IsInInterface() const {
    for (const SceneObject* object = &Object(); object; object = object->Parent()) {
        // The nearest object with a rect decides, the shape's own first; a rect without a canvas
        // counts as the world.
        if (object->GetRect()) return object->GetRect()->GetCanvas() != nullptr;
    }
    return false;
}

void FlatShape::OnEnabled() {
    Application::Current().Get<FlatShapes>().shapes.emplace_back(this);
    Follow();
}

void FlatShape::OnDisabled() {
    std::erase(Application::Current().Get<FlatShapes>().shapes, Ref(this));
    // UiElement hears of the end only if Follow has told it of the beginning; with isElement
    // false, Follow can do so again.
    if (isElement) UiElement::OnDisabled();
    isElement = false;
}

void FlatShape::Follow() {
    if (!isElement && IsInInterface()) {
        isElement = true;
        UiElement::OnEnabled();
    }
    const bool moves = IsMoving();
    // wasMoving adds one redraw after the movement has ended, so that the canvas doesn't keep a
    // picture from before the end.
    if (isElement && (moves || wasMoving)) Redraw();
    wasMoving = moves;
}

void FlatShape::Draw(CanvasBatch& batch) {
    static const int mainTexture = ShaderPropertyId("_MainTex"), mainColor = ShaderPropertyId("_Color");
    const bool isTinted = material && material->GetShader().FindProperty(mainColor);
    CanvasPainter painter(GetRect().GetCanvas()->GetTransform(), GetTransform().WorldToLocal(), sprite,
                          !sprite && material ? material->GetTexture(mainTexture) : sprite.texture,
                          isTinted ? material->GetColor(mainColor) : White, batch);
    Paint(painter);
}

void FlatShape::Describe(Description& shape) {
    using Self = FlatShape;
    shape.Add<&Self::sprite, &Self::material, &Self::order>();
}

// ---------------------------------------------------------------------------------------------------------

FlatShapes::FlatShapes() : plain(std::make_shared<Material>("Sprite")) {
    Application& application = Application::Current();
    application.At(FrameStep::FrameEnd).Add([this] { Advance(); });
    application.Get<Display>().collecting.Add([this](RenderList& list) { Collect(list); });
}

bool FlatShapes::AreSeen() {
    return Application::Current().Get<Display>().IsSeen();
}

void FlatShapes::Advance() {
    const double seconds = Application::Current().GetClock().DeltaTime();
    // A copy, since Advance may enable or disable shapes and so change the list. The Ref is looked
    // at twice because a shape may be gone after its own Advance.
    advancing = shapes;
    for (const Ref<FlatShape>& shape : advancing) {
        if (shape) shape->Advance(seconds);
        if (shape) shape->Follow();
    }
}

FlatShapes::Group& FlatShapes::GroupOf(const FlatShape& shape) {
    // Shapes without a material share plain, so that the comparison of pointers can put them
    // together.
    const auto& material = shape.material ? shape.material : plain;
    const int layer = shape.Object().Layer();
    for (Group& group : groups) {
        if (group.texture == shape.sprite.texture && group.material == material && group.layer == layer &&
            group.order == shape.order)
            return group;
    }
    Group& group =
        groups.emplace_back(Group{shape.sprite.texture, material, layer, shape.order, {}, {}, {}, {}});
    // Without a sprite the values stay empty and the material shows its own picture.
    if (shape.sprite) group.values.SetTexture("_MainTex", shape.sprite.texture);
    group.mesh = std::make_shared<Mesh>("Flat shapes");
    group.mesh->SetDynamic(true);
    return group;
}

void FlatShapes::Collect(RenderList& list) {
    const auto& cameras = Application::Current().Get<Display>().Cameras();
    const Ref<Camera> main = Camera::Main();
    for (const Ref<FlatShape>& shape : shapes) {
        if (!shape || shape->IsInInterface()) continue;
        const int layer = shape->Object().Layer();
        Ref<Camera> eye = main;
        // Pieces can face one eye only: the main camera if it draws the layer, else the first that
        // does, else the last one.
        for (std::size_t i = 0; i < cameras.size() && !(eye && eye->View().DrawsLayer(layer)); ++i)
            eye = cameras[i];
        if (!eye) continue;
        Group& group = GroupOf(*shape);
        group.isUsed = true;
        WorldPainter painter(eye->View(), shape->sprite, group.vertices, group.indices);
        shape->Paint(painter);
    }
    // Groups that no shape used this time go. This has to happen before the pointers below are
    // handed out, as it may move the groups that are left.
    std::erase_if(groups, [](const Group& group) { return !group.isUsed; });
    for (Group& group : groups) {
        group.isUsed = false;
        if (group.indices.empty()) continue;
        group.mesh->Refill(group.vertices, group.indices);
        // Painters add to these lists, so what stayed would be drawn again in the next frame.
        group.vertices.clear();
        group.indices.clear();
        list.Add(DrawItem{.mesh = group.mesh.get(),
                          .material = group.material.get(),
                          .values = group.values.IsEmpty() ? nullptr : &group.values,
                          .layer = group.layer,
                          .sortingOrder = group.order,
                          .shadows = ShadowCasting::Off});
    }
}

}  // namespace Velmora
