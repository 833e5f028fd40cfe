#include "engine/robot/target.h"

#include "engine/app/application.h"
#include "engine/rendering/camera.h"
#include "engine/rendering/display.h"
#include "engine/scene/field_kinds.h"
#include "engine/scene/world.h"
#include "engine/space/collider.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/label.h"
#include "engine/ui/pointer_events.h"

#if VELMORA_DEVELOPER
#include "engine/gui/gui.h"
#endif

namespace Velmora {

namespace {

std::string Quoted(std::string_view text) {
    return "'" + std::string(text) + "'";
}

bool IsNamed(const SceneObject& object, std::string_view name) {
    constexpr std::string_view Copy = "(Clone)";
    std::string_view own = object.Name();
    while (own != name && own.ends_with(Copy)) own.remove_suffix(Copy.size());
    return own == name;
}

bool EndsWith(const SceneObject* object, std::string_view path) {
    for (; object; object = object->Parent()) {
        const auto slash = path.rfind('/');
        if (!IsNamed(*object, path.substr(slash + 1))) return false;
        if (slash == std::string_view::npos) return true;
        path = path.substr(0, slash);
    }
    return false;
}

bool IsAtOrBelow(const SceneObject* object, const SceneObject& above) {
    while (object && object != &above) object = object->Parent();
    return object != nullptr;
}

bool CanBeRead(const Label& label) {
    return label.IsActiveAndEnabled() && label.Opacity() > 0 && CanvasGroup::OpacityAt(label.Object()) > 0;
}

Vector2 MiddleOnScreen(SceneObject& object, bool& isBehind) {
    isBehind = false;
    if (const UiRect* rect = object.GetRect())
        return rect->LocalToScreen(rect->LocalRect().Center(), rect->EventCamera());
    const Ref<Collider> collider = object.GetBelow<Collider>();
    const Vector3 middle = collider ? collider->WorldBounds().center : object.GetTransform().Position();
    const Ref<Camera> camera = Camera::Main();
    const Vector3 point = camera ? camera->WorldToScreen(middle) : Vector3(0, 0, -1);
    isBehind = point.z < 0;
    return point;
}

}  // namespace

Target::Target(const TextNode& node) {
    if (node.IsList()) {
        FieldContext none;
        FieldKind<Vector2>::Read(place.emplace(), node, none);
        name = "the place " + FieldKind<Vector2>::Write(*place);
    } else if (node.HasEntries()) {
        for (const auto& [entry, value] : node.Entries()) {
            if (entry == "id")
                id = value.Word();
            else if (entry == "text")
                text = value.Word();
            else if (entry == "menu")
                menuText = value.Word();
            else if (entry == "in")
                container = std::make_shared<const Target>(value);
            else
                value.Fail("a target has no '" + entry + "'");
        }
        if ((id.empty() ? 0 : 1) + (text.empty() ? 0 : 1) + (menuText.empty() ? 0 : 1) != 1)
            node.Fail("a target has either an id or a text");
        name = !id.empty()     ? "the id " + Quoted(id)
               : !text.empty() ? "the text " + Quoted(text)
                               : "the menu's " + Quoted(menuText);
        if (container) name += " in " + container->Name();
    } else {
        path = node.Word();
        if (path.empty()) node.Fail("a target is missing");
        name = Quoted(path);
    }
}

// One that is shown comes before those that aren't.
Ref<SceneObject> Target::FindByPath(std::string_view path) {
    Ref<SceneObject> hidden;
    for (const Ref<Component>& component :
         Application::Current().GetWorld().FindAll<Component>(Include::Inactive)) {
        SceneObject& object = component->Object();
        if (!EndsWith(&object, path)) continue;
        if (object.IsActive()) return &object;
        if (!hidden) hidden = &object;
    }
    return hidden;
}

Ref<SceneObject> Target::Find(const IdFinder& findById, std::string& problem) const {
    if (text.empty()) {
        const Ref<SceneObject> found = path.empty() ? (findById ? findById(id) : nullptr) : FindByPath(path);
        if (!found) problem = "there is no such object";
        return found;
    }
    Ref<SceneObject> above;
    if (container && !(above = container->Find(findById, problem))) {
        problem = "there is no " + container->Name();
        return nullptr;
    }
    std::string others;
    for (const Ref<Label>& label : Application::Current().GetWorld().FindAll<Label>()) {
        if (!CanBeRead(*label) || (above && !IsAtOrBelow(&label->Object(), *above))) continue;
        const std::string shown = label->ShownText();
        if (shown.find(text) != std::string::npos) return &label->Object();
        if (!shown.empty()) others += (others.empty() ? "" : ", ") + Quoted(shown);
    }
    problem = others.empty() ? "no text can be read there" : "what can be read there is " + others;
    return nullptr;
}

Target::Sight Target::Look(const IdFinder& findById) const {
    Sight sight;
    if (place) {
        sight.point = *place;
        return sight;
    }
    if (!menuText.empty()) {
        sight.problem = "the developer menu doesn't show it";
#if VELMORA_DEVELOPER
        const Gui& gui = Application::Current().Get<Gui>();
        if (const GuiNote* note = gui.Find(menuText)) sight = {nullptr, gui.TouchPoint(*note), ""};
#endif
        return sight;
    }
    sight.object = Find(findById, sight.problem);
    if (!sight.object) return sight;
    bool isBehind = false;
    sight.point = MiddleOnScreen(*sight.object, isBehind);
    const Rect screen{{0, 0}, Application::Current().Get<Display>().Size()};
    if (!sight.object->IsActive())
        sight.problem = "it is switched off";
    else if (CanvasGroup::OpacityAt(*sight.object) <= 0)
        sight.problem = "it is invisible";
    else if (isBehind || !screen.Contains(sight.point))
        sight.problem = "it lies outside of the screen";
    return sight;
}

Target::Sight Target::Reach(const IdFinder& findById) const {
    Sight sight = Look(findById);
    if (!sight.object || !sight.problem.empty()) return sight;
    // A touch on a text meant for the button around it is fine, and so is one on a part of the target.
    const Ref<SceneObject> top = Application::Current().Get<PointerEvents>().TopHitAt(sight.point).object;
    const bool isOwn = top && (IsAtOrBelow(&*top, *sight.object) || IsAtOrBelow(&*sight.object, *top));
    if (top && !isOwn) sight.problem = Quoted(top->Path()) + " lies over it";
    if (!top && sight.object->GetRect()) sight.problem = "touches fall through it";
    return sight;
}

}  // namespace Velmora
