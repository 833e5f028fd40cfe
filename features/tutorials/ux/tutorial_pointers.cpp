/*
 * Places the arrows and hands that show a player where to tap, and animates them. Both controllers
 * keep a list of pointers and go over it in OnLateUpdate: they look up the target's id again, show
 * or hide the pointer and put it on the target. Creation runs the same pass at once, so a new
 * pointer is placed in its first frame. A gesture at an anchor has no target and stays where the
 * anchor controller put it.
 */
#include "features/tutorials/ux/tutorial_pointers.h"

#include <numbers>

#include "core/log/debug_tools.h"
#include "engine/app/application.h"
#include "engine/assets/field_kinds.h"
#include "engine/assets/template.h"
#include "engine/device/device.h"
#include "engine/rendering/camera.h"
#include "engine/scene/world.h"
#include "engine/ui/image.h"
#include "screens/hud/burger_menu_button.h"
#include "ui/locations/unique_id_location_registry.h"

namespace Velmora {

namespace {

struct Orientation {
    std::string_view name;
    Vector2 side;  // of the target, on which the arrow stands
    float degrees;
};

Orientation OrientationOf(const UniqueId& id) {
    // At 0 degrees the tip points down. "Left" turns it by -90 degrees, so that it points left,
    // and puts it on the right of the target. An unknown name gives side (0, 0), which leaves the
    // arrow unturned on the target's middle.
    static const Orientation all[] = {
        {"Bottom", {0, 1}, 0}, {"Top", {0, -1}, 180}, {"Left", {1, 0}, -90}, {"Right", {-1, 0}, 90}};
    const auto found = std::ranges::find(all, id.RawValue(), &Orientation::name);
    return found == std::end(all) ? Orientation{"", {0, 0}, 0} : *found;
}

void Turn(SceneObject& object, float degrees) {
    object.GetTransform().SetLocalRotation(glm::angleAxis(glm::radians(degrees), Vector3(0, 0, 1)));
}

// Beside the target's edge on that side, or on its middle.
void Place(const TutorialPointer& pointer, const Vector2& side) {
    if (!pointer.target) return;
    Vector2 onScreen;
    if (const UiRect* target = pointer.target->GetRect()) {
        onScreen = target->LocalToScreen(target->LocalRect().Center() + side * target->Size() / 2.0f,
                                         target->EventCamera());
    } else if (const Ref<Camera> camera = Camera::Main()) {
        onScreen = camera->WorldToScreen(pointer.target->GetTransform().Position());
    } else {
        return;
    }
    UiRect& rect = *pointer.object->GetRect();
    Vector2 local;
    // The position is counted from the parent's middle. The last term moves the pointer outwards
    // by half its length, which is its height even when it is turned sideways: with height 60 and
    // side (1, 0) it moves 30 to the right.
    if (rect.Parent()->ScreenToLocal(onScreen, rect.EventCamera(), local))
        rect.SetAnchoredPosition(local - rect.Parent()->LocalRect().Center() + side * rect.Height() / 2.0f);
}

bool IsTargetHidden(const TutorialPointer& pointer) {
    // Without a target the id decides: if there is one, the target is missing for now and the
    // pointer hides; if not, it is a gesture at an anchor and stays visible.
    return pointer.target ? !pointer.target->IsActive() : pointer.targetId != UniqueId();
}

// A player may fold the menu again that holds the button.
Ref<SceneObject> WayTo(const Ref<SceneObject>& meant) {
    if (!meant || meant->IsActive()) return meant;
    const Ref<BurgerMenuButton> menu = meant->GetAbove<BurgerMenuButton>();
    // If the menu is inactive as well, the button itself is returned, and IsTargetHidden then
    // hides the arrow.
    return menu && menu->Object().IsActive() ? Ref(&menu->Object()) : meant;
}

void DestroyAll(std::vector<TutorialPointer>& pointers) {
    for (const TutorialPointer& pointer : std::exchange(pointers, {})) pointer.object->Destroy();
}

}  // namespace

bool PlaysWithMouse() {
    return !Application::Current().Get<Device>().isHandheld;
}

void TutorialAnchorController::AnchorElement(UiRect& element, const UniqueId& anchor) const {
    const Ref<SceneObject> place = Object().Find(anchor.RawValue());
    if (!place) return DebugTools::LogError("Tutorials have no anchor {0}", anchor);
    element.Object().SetParent(&*place, false);
    // Anchors and pivot share one point, so position (0, 0) makes the same point of both rects
    // meet: with pivot (0, 1) the upper left corner of the element lies on that of the place.
    const Vector2 pivot = place->GetRect()->Pivot();
    element.SetAnchors(pivot, pivot);
    element.SetPivot(pivot);
    element.SetAnchoredPosition({0, 0});
}

void TutorialArrowController::Describe(Description& controller) {
    controller.Add<&TutorialArrowController::tutorialArrowObject>();
}

void TutorialArrowController::CreateArrow(SceneObject& target, const UniqueId& targetId,
                                          const UniqueId& orientation) {
    locations = Application::Current().GetWorld().FindFirst<UniqueIdLocationRegistry>();
    SceneObject& arrow = tutorialArrowObject->Instantiate(&Object());
    Turn(arrow, OrientationOf(orientation).degrees);
    activeArrows.push_back(
        {.object = &arrow, .target = &target, .kind = orientation, .targetId = targetId, .meant = &target});
    OnLateUpdate();
}

void TutorialArrowController::RemoveArrows() {
    DestroyAll(activeArrows);
}

void TutorialArrowController::OnLateUpdate() {
    for (TutorialPointer& arrow : activeArrows) {
        // The window that held it was closed, and may be open again, with the button at another place.
        if (locations) {
            // The old element stays as long as the registry lists it, and also when the registry
            // lists nothing; only a list without it makes the arrow change over.
            const auto found = locations->Find(arrow.targetId);
            if (!found.empty() && std::ranges::find(found, arrow.meant) == found.end())
                arrow.meant = found.front();
        }
        arrow.target = WayTo(arrow.meant);
        arrow.object->SetActive(!IsTargetHidden(arrow));
        Place(arrow, OrientationOf(arrow.kind).side);
    }
}

void TutorialGestureController::Describe(Description& controller) {
    using Self = TutorialGestureController;
    controller.Add<&Self::blueprints, &Self::tutorialAnchorController>();
}

SceneObject* TutorialGestureController::Create(const UniqueId& type, Ref<SceneObject> target,
                                               const UniqueId& targetId) {
    // With a mouse, a type "Drag" first looks for "DragWithMouse" and falls back to "Drag"; with
    // fingers only the plain name is tried.
    Ref<SceneObject> blueprint = PlaysWithMouse() ? blueprints->Find(type.RawValue() + "WithMouse") : nullptr;
    if (!blueprint) blueprint = blueprints->Find(type.RawValue());
    if (!blueprint) {
        DebugTools::LogError("Tutorials have no gesture {0}", type);
        return nullptr;
    }
    SceneObject& gesture = Instantiate(*blueprint, &Object());
    activeGestures.push_back({&gesture, target, type, targetId});
    OnLateUpdate();
    return &gesture;
}

void TutorialGestureController::CreateGesture(const UniqueId& type, SceneObject& target,
                                              const UniqueId& targetId, float angle) {
    locations = Application::Current().GetWorld().FindFirst<UniqueIdLocationRegistry>();
    if (SceneObject* const gesture = Create(type, &target, targetId)) Turn(*gesture, angle);
}

// Cards come from a pool: after a change of tab the same object shows another building.
void TutorialGestureController::FollowTargetId(TutorialPointer& gesture) const {
    if (!locations || gesture.targetId == UniqueId()) return;
    const auto found = locations->Find(gesture.targetId);
    // Unlike an arrow, a gesture loses its target when the id is no longer listed, and hides until
    // it is listed again.
    if (std::ranges::find(found, gesture.target) == found.end())
        gesture.target = found.empty() ? nullptr : found.front();
}

void TutorialGestureController::CreateGesture(const UniqueId& type, const UniqueId& anchor) {
    if (SceneObject* const gesture = Create(type, nullptr))
        tutorialAnchorController->AnchorElement(*gesture->GetRect(), anchor);
}

void TutorialGestureController::RemoveAllGestures() {
    DestroyAll(activeGestures);
}

void TutorialGestureController::SetGesturesVisible(bool areVisible) {
    gesturesVisible = areVisible;
    OnLateUpdate();
}

void TutorialGestureController::OnLateUpdate() {
    for (TutorialPointer& gesture : activeGestures) {
        FollowTargetId(gesture);
        gesture.object->SetActive(gesturesVisible && !IsTargetHidden(gesture));
        Place(gesture, {0, 0});
    }
}

void PointerMotion::Describe(Description& motion) {
    using Self = PointerMotion;
    motion.Add<&Self::from, &Self::to, &Self::seconds, &Self::swings>();
    motion.AddOptional<&Self::ripple>();
}

void PointerMotion::OnUpdate() {
    constexpr float BeckonSeconds = 0.5f, Growth = 0.5f;
    const auto step = static_cast<float>(Application::Current().GetClock().DeltaTime());
    time += step;
    if (beckoning > 0) {
        // Falls from 1 to 0 in half a second. The sine lets the scale rise to 1.5 halfway, and the
        // clamp at 0 brings it back to exactly 1.
        beckoning = std::max(beckoning - step / BeckonSeconds, 0.0f);
        Object().GetRect()->SetDrawScale(1 + Growth * std::sin(beckoning * std::numbers::pi_v<float>));
    }
    // The divisor must be above zero. With 2 seconds, a motion that doesn't swing rests for 0.3 s,
    // arrives at 1.5 s and fades from 1.7 s until it starts again at 2 s; a swinging one arrives
    // after 1 s and is back after 2 s.
    const float phase = std::fmod(time / seconds, 1.0f);
    const float way =
        swings ? std::abs(std::sin(phase * std::numbers::pi_v<float>)) : glm::smoothstep(0.15f, 0.75f, phase);
    Object().GetRect()->SetAnchoredPosition(glm::mix(from, to, way));
    if (!swings) Object().Get<Image>()->SetOpacity(1 - glm::smoothstep(0.85f, 1.0f, phase));
    if (!ripple) return;
    ripple->GetRect()->SetDrawScale(0.4f + phase);
    ripple->Get<Image>()->SetOpacity(1 - phase);
}

}  // namespace Velmora
