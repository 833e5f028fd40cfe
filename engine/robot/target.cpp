/*
 * Finds what a script names and tells where it is on the screen, or why it can't be used. The
 * constructor reads a node into one kind of target. Look resolves that against the current state
 * of the game into a Sight, whose problem is empty when all is well; Reach also runs CheckTouch,
 * to see whether a touch at that point would get to the target. Aim moves a good sight to a random
 * point and checks it again. Targets keep no found object, so they can be asked anew every frame.
 */
#include "engine/robot/target.h"

#include <fmt/format.h>

#include "engine/app/application.h"
#include "engine/maths/random.h"
#include "engine/rendering/camera.h"
#include "engine/rendering/display.h"
#include "engine/robot/label_readings.h"
#include "engine/robot/robot_host.h"
#include "engine/robot/robot_words.h"
#include "engine/robot/visible_surface.h"
#include "engine/scene/field_kinds.h"
#include "engine/scene/world.h"
#include "engine/space/collider.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/image.h"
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

// Strips one "(Clone)" after another until the name fits: "Card(Clone)(Clone)" answers to "Card"
// and also to "Card(Clone)".
bool IsNamed(const SceneObject& object, std::string_view name) {
    constexpr std::string_view Copy = "(Clone)";
    std::string_view own = object.Name();
    while (own != name && own.ends_with(Copy)) own.remove_suffix(Copy.size());
    return own == name;
}

// Compares from the last part upwards: "Panel/Ok" fits an Ok whose direct parent is Panel,
// whatever lies above that. If the parents run out before the path does, it doesn't fit.
bool EndsWith(const SceneObject* object, std::string_view path) {
    for (; object; object = object->Parent()) {
        const auto slash = path.rfind('/');
        if (!IsNamed(*object, path.substr(slash + 1))) return false;
        if (slash == std::string_view::npos) return true;
        path = path.substr(0, slash);
    }
    return false;
}

// Canvases by their order, and within one order what comes later in the tree.
std::vector<int> DrawOrderOf(const SceneObject& object) {
    // The vectors compare entry by entry: first the canvas order, then the sibling indices from
    // the root down. So {5, 0, 2} is drawn after {5, 0, 1, 7}, and a child after its parent, whose
    // vector is the start of its own.
    std::vector<int> order;
    std::optional<int> canvasOrder;
    for (const SceneObject* above = &object; above; above = above->Parent()) {
        order.insert(order.begin(), above->SiblingIndex());
        const Ref<Canvas> canvas = above->Get<Canvas>();
        if (!canvas || canvasOrder) continue;
        // The nearest canvas counts only if it has an order of its own or no canvas lies above it;
        // otherwise the search goes on upwards.
        if (canvas->hasOwnOrder || !above->Parent() || !above->Parent()->GetAbove<Canvas>())
            canvasOrder = canvas->order;
    }
    // Objects without a canvas get the lowest order and so come before those on one.
    order.insert(order.begin(), canvasOrder.value_or(std::numeric_limits<int>::min()));
    return order;
}

// An opaque picture over the whole screen, such as the loading screen, that is drawn after the object.
Ref<SceneObject> CurtainOver(const SceneObject& object) {
    const Vector2 size = Application::Current().Get<Display>().Size();
    // A picture over the whole screen must cover the middle too, so the hits at this one point are
    // enough to look through.
    for (const UiHit& hit : Application::Current().Get<PointerEvents>().HitsAt(size / 2.0f)) {
        const Ref<Image> image = hit.object->Get<Image>();
        // Its own opacity and that of its groups multiply, so a curtain that is fading out no
        // longer counts.
        if (!image || image->Opacity() * CanvasGroup::OpacityAt(*hit.object) < 1) continue;
        const UiRect& rect = *hit.object->GetRect();
        // Two opposite corners stand for the whole screen, each one unit inside so that rounding
        // at the edge doesn't matter.
        if (!rect.Contains({1, 1}, rect.EventCamera()) || !rect.Contains(size - 1.0f, rect.EventCamera()))
            continue;
        // A full-screen picture that belongs to the object itself is no curtain over it.
        if (!IsAtOrBelow(*hit.object, object) && DrawOrderOf(*hit.object) > DrawOrderOf(object))
            return hit.object;
    }
    return nullptr;
}

// As a keyboard writes it.
std::string WithPlainApostrophes(std::string text) {
    constexpr std::string_view Printed = "’";
    for (auto at = text.find(Printed); at != text.npos; at = text.find(Printed, at))
        text.replace(at, Printed.size(), "'");
    return text;
}

// 100 is no part of 1000.
bool HasText(std::string_view shown, std::string_view wanted) {
    const auto continuesNumber = [&](char own, std::size_t beside) {
        return std::isdigit(static_cast<unsigned char>(own)) && beside < shown.size() &&
               std::isdigit(static_cast<unsigned char>(shown[beside]));
    };
    // A match is refused where a digit at its edge has another digit beside it. "5" in "15 of 5"
    // fails at the first place and fits at the second. For a match at 0, at - 1 wraps to the
    // largest value and so counts as outside of the text.
    for (auto at = shown.find(wanted); at != std::string_view::npos; at = shown.find(wanted, at + 1)) {
        if (!continuesNumber(wanted.front(), at - 1) && !continuesNumber(wanted.back(), at + wanted.size()))
            return true;
    }
    return false;
}

bool IsOnScreen(const Vector2& point) {
    return Rect{{0, 0}, Application::Current().Get<Display>().Size()}.Contains(point);
}

constexpr float Faint = 0.5f;  // nobody touches what has only begun to appear

// A touch on a text meant for the button around it is fine, and so is one on a part of the target.
Target::Sight CheckTouch(Target::Sight sight) {
    // Only for a sight that is good so far; an earlier problem is passed on, as it tells more.
    if (!sight.problem.empty()) return sight;
    if (sight.object && CanvasGroup::OpacityAt(*sight.object) < Faint) {
        sight.problem = "it is still faint";
        return sight;
    }
    const Ref<SceneObject> top = Application::Current().Get<PointerEvents>().TopHitAt(sight.point).object;
    // Either may lie in the other: the touch may land on a child of the target, or on a parent
    // that takes touches for it.
    const bool isOwn =
        top && sight.object && (IsAtOrBelow(*top, *sight.object) || IsAtOrBelow(*sight.object, *top));
    // The text of a button is as good as the part of it that takes the touch.
    const Ref<ClickHandler> button = top && sight.object ? top->GetAbove<ClickHandler>() : nullptr;
    // Both lead up to the same click handler, so a label and an icon side by side on one button
    // count as one.
    const bool isOwnButton = button && button == sight.object->GetAbove<ClickHandler>();
    if (top && !isOwn && !isOwnButton) sight.problem = Quoted(top->Path()) + " lies over it";
    // The panel around a button that rests isn't that button.
    const bool isAround = isOwn && top != sight.object && IsAtOrBelow(*sight.object, *top);
    // A touch that lands on a parent is refused if the target has a click handler that the parent
    // doesn't share, since the click would go elsewhere.
    if (isAround && !isOwnButton && sight.object->GetAbove<ClickHandler>())
        sight.problem = Quoted(top->Path()) + " takes its touches";
    // Only objects with a rect need a hit here; those in the world pass without one.
    if (!top && sight.object && sight.object->GetRect()) sight.problem = "touches fall through it";
    return sight;
}

bool CanBeRead(const Label& label) {
    return label.IsActiveAndEnabled() && label.Opacity() > 0 && CanvasGroup::OpacityAt(label.Object()) > 0;
}

Vector2 MiddleOnScreen(SceneObject& object, bool& isBehind) {
    isBehind = false;
    if (const UiRect* rect = object.GetRect())
        return rect->LocalToScreen(rect->LocalRect().Center(), rect->EventCamera());
    // In the world the middle of the collider is taken, as the object's own position may lie at
    // its foot or edge. Without a collider the position has to do.
    const Ref<Collider> collider = object.GetBelow<Collider>();
    const Vector3 middle = collider ? collider->WorldBounds().center : object.GetTransform().Position();
    const Ref<Camera> camera = Camera::Main();
    // Without a main camera z is -1, so the object counts as behind and LookAtObject reports it as
    // off the screen.
    const Vector3 point = camera ? camera->WorldToScreen(middle) : Vector3(0, 0, -1);
    isBehind = point.z < 0;
    return point;
}

}  // namespace

// The kinds are tried in this order: a list is a place, a first entry known from AddTarget is a
// kind of the game's own, other entries are an id, a text or a menu entry, and a plain word is a
// path. A name added by the game thus goes before the built-in entries.
Target::Target(const TextNode& node) {
    if (node.IsList()) {
        FieldContext none;
        FieldKind<Vector2>::Read(place.emplace(), node, none);
        name = "the place " + FieldKind<Vector2>::Write(*place);
    } else if (const auto find = node.HasEntries() && !node.Entries().empty()
                                     ? RobotWords::FindTarget(node.Entries().front().first)
                                     : nullptr) {
        // The node is captured by value, since the finder is asked again long after the
        // constructor has returned.
        findOwnKind = [find, node](bool isForTouch) { return find(node, isForTouch); };
        name = "the " + node.Entries().front().first + " of " + node.Place();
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
        // Exactly one of the three is needed: an id with a text counts 2 and fails, and 'in' alone
        // counts 0 and fails too.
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
    // The first inactive match is kept as a fallback, so that the script hears that the object is
    // switched off and not that there is none.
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

Ref<SceneObject> Target::Find(const RobotHost& host, std::string& problem) const {
    Ref<SceneObject> above;
    // The container is resolved anew each time, and its own problem is replaced by one that names
    // it.
    if (container && !(above = container->Find(host, problem))) {
        problem = "there is no " + container->Name();
        return nullptr;
    }
    if (text.empty()) {
        Ref<SceneObject> found;
        if (!path.empty()) found = FindByPath(path);
        for (const Ref<SceneObject>& candidate :
             id.empty() ? std::vector<Ref<SceneObject>>() : host.FindById(id)) {
            if (above && !IsAtOrBelow(*candidate, *above)) continue;
            // Of several objects with the id, the first that can be seen wins. If none can, the
            // first found is returned, and looking at it tells what is wrong.
            if (LookAtObject(*candidate).problem.empty()) return candidate;
            if (!found) found = candidate;
        }
        if (!found) problem = "there is no such object";
        return found;
    }
    // Gathers the texts that don't fit, so that a failed search can say what was there instead.
    std::string others;
    const std::string wanted = WithPlainApostrophes(text);
    for (const Ref<Label>& label : Application::Current().GetWorld().FindAll<Label>()) {
        if (!CanBeRead(*label) || (above && !IsAtOrBelow(label->Object(), *above))) continue;
        const std::string shown = label->ShownText();
        const bool hasText = std::ranges::any_of(ReadingsOf(*label), [&](const std::string& read) {
            return HasText(WithPlainApostrophes(read), wanted);
        });
        // A fitting text behind a curtain isn't found, and it isn't listed among the others
        // either.
        if (hasText && !CurtainOver(label->Object())) return &label->Object();
        if (!shown.empty() && !hasText) others += (others.empty() ? "" : ", ") + Quoted(shown);
    }
    problem = others.empty() ? "no text can be read there" : "what can be read there is " + others;
    return nullptr;
}

Target::Sight Target::Look(const RobotHost& host) const {
    // False tells the finder that nobody means to touch, so it has no cause to bring the place
    // into view.
    if (findOwnKind) return findOwnKind(false);
    Sight sight;
    if (place) {
        sight.point = *place;
        if (!IsOnScreen(*place)) sight.problem = "it lies outside of the screen";
        return sight;
    }
    if (!menuText.empty()) {
        // Stands unless the menu is built in and shows the text, in which case the whole sight is
        // replaced.
        sight.problem = "the developer menu doesn't show it";
#if VELMORA_DEVELOPER
        const Gui& gui = Application::Current().Get<Gui>();
        if (const GuiNote* note = gui.Find(menuText)) sight = {nullptr, gui.TouchPoint(*note), ""};
#endif
        return sight;
    }
    // Find writes its reason straight into the sight, which is returned as it is when there is no
    // object.
    const Ref<SceneObject> object = Find(host, sight.problem);
    return object ? LookAtObject(*object) : sight;
}

// Reports only the first problem, from the plainest to the costliest check: the curtain, which
// needs a hit test, is looked for last.
Target::Sight Target::LookAtObject(SceneObject& object) {
    bool isBehind = false;
    Sight sight{&object, MiddleOnScreen(object, isBehind)};
    if (!object.IsActive())
        sight.problem = "it is switched off";
    else if (CanvasGroup::OpacityAt(object) <= 0)
        sight.problem = "it is invisible";
    else if (isBehind || !IsOnScreen(sight.point))
        sight.problem = "it lies outside of the screen";
    else if (const Ref<SceneObject> curtain = CurtainOver(object))
        sight.problem = Quoted(curtain->Path()) + " lies over it";
    return sight;
}

Target::Sight Target::ReachObject(SceneObject& object) {
    return CheckTouch(LookAtObject(object));
}

Target::Sight Target::Aim(Sight sight, Random& lot) {
    if (!sight.problem.empty()) return sight;
    std::string problem;
    if (sight.object) {
        const VisibleSurface surface(*sight.object);
        // If the surface offers no point, the middle stays.
        sight.point = surface.PickPoint(lot).value_or(sight.point);
        if (!surface.IsSolidAt(sight.point)) problem = "touches fall through it";
    } else if (sight.radius > 0) {
        const float angle = lot.Range(0.0f, glm::two_pi<float>());
        // The root spreads the points evenly over the disc: a draw of 0.25 lands at half the
        // radius, within which a quarter of the area lies. Without it they would crowd around the
        // middle.
        sight.point += Vector2(std::cos(angle), std::sin(angle)) * sight.radius * std::sqrt(lot.Value());
    } else {
        return sight;
    }
    // The point has moved, so what lies over it must be asked again. A problem found here goes
    // before the one from the surface.
    sight = CheckTouch(std::move(sight));
    if (sight.problem.empty()) sight.problem = problem;
    if (!sight.problem.empty())
        sight.problem += fmt::format(" at [{:.0f}, {:.0f}], where one sees it", sight.point.x, sight.point.y);
    return sight;
}

Target::Sight Target::Reach(const RobotHost& host) const {
    if (findOwnKind) return CheckTouch(findOwnKind(true));
    // Places and menu entries have no object, so CheckTouch would take whatever is hit there for
    // something lying over them.
    return place || !menuText.empty() ? Look(host) : CheckTouch(Look(host));
}

bool Target::Exists(const RobotHost& host) const {
    const Sight sight = Look(host);
    // An object that is hidden or off the screen still exists. Kinds without an object exist only
    // while they have no problem.
    return sight.object || sight.problem.empty();
}

}  // namespace Velmora
