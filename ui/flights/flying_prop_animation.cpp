/*
 * Sends a single prop from a source to the counter of a currency and calls back a moment after it
 * lands. The panel fills the controller's map of destinations when it is created, and
 * ExecuteAnimation looks the currency up there, shows the counter and prepares the prop. From then
 * on the prop flies by itself, and its arrival event leads to FinishAfterDelay.
 */
#include "ui/flights/flying_prop_animation.h"

#include "core/ids/field_kinds.h"
#include "engine/animation/movement.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/field_kinds.h"
#include "engine/ui/ui_rect.h"
#include "ui/flights/flight_effects.h"
#include "ui/flights/flying_prop_visual.h"
#include "ui/libraries/sprite_library.h"
#include "ui/text/localized_text.h"
#include "ui/views/view_manager.h"

namespace Velmora {

void FlyingPropAnimationSetup::Describe(Description& setup) {
    using Self = FlyingPropAnimationSetup;
    setup.Add<&Self::maxDuration, &Self::endingScale, &Self::reachedTargetDelay, &Self::startOffset>();
}

void FlyingPropAnimationDestination::Describe(Description& destination) {
    using Self = FlyingPropAnimationDestination;
    destination.Add<&Self::uniqueId>();
    destination.AddOptional<&Self::rectTransform, &Self::optionalLabel>();
    destination.Add<&Self::optionalResourceId, &Self::optionalImageSource>();
}

void FlyingPropAnimationDestination::Initialize(std::uint64_t amount) const {
    if (optionalLabel) optionalLabel->Localize({std::to_string(amount)});
}

void FlyingPropAnimationDestination::SetActive(bool active) const {
    rectTransform->Object().SetActive(active);
}

void FlyingPropAnimationController::Describe(Description& controller) {
    using Self = FlyingPropAnimationController;
    controller
        .Add<&Self::canvasParent, &Self::flyingPropVisual, &Self::flyingPropVisualLabel, &Self::setup>();
    controller.AddOptional<&Self::rawAnchoredPositionCanvas>();
}

void FlyingPropAnimationController::OnCreated() {
    spriteLibrary = &SpriteLibraryInstanceExtensions::LoadNewSpriteLibrary(
        *this, UniqueId(SpriteLibraryConsts::Reward), [](SpriteLibraryInstance&) {});
    // The prop only hides itself when it is done, since the next flight needs it again.
    flyingPropVisual->autoDestroy = false;
    flyingPropVisual->onDestinationReached.Add(this, &FlyingPropAnimationController::FinishAfterDelay);
    flyingPropVisual->Object().SetActive(false);
    canvasParent->SetActive(false);
}

void FlyingPropAnimationController::RegisterDestination(const FlyingPropAnimationDestination& destination) {
    // An entry has a rectangle when it goes into the map, which is why ExecuteAnimation uses it
    // unchecked. A second destination with the same id replaces the first.
    if (destination.rectTransform)
        destinations[destination.uniqueId] = destination;
    else
        destinations.erase(destination.uniqueId);
}

void FlyingPropAnimationController::InitializeCurrency(const UniqueId& currency, std::uint64_t amount) {
    if (destinations.contains(currency)) destinations[currency].Initialize(amount);
}

void FlyingPropAnimationController::ExecuteAnimation(const UiRect& source, const UniqueId& currency,
                                                     std::uint64_t amount, std::function<void()> onFinished) {
    onAnimationFinished = std::move(onFinished);
    if (!destinations.contains(currency)) return FinishAfterDelay();
    const FlyingPropAnimationDestination& destination = destinations[currency];
    canvasParent->SetActive(true);
    destination.SetActive(true);
    flyingPropVisualLabel->SetEnabled(amount != 0);
    if (amount != 0) flyingPropVisualLabel->Localize({std::to_string(amount)});

    // The order matters: Init takes the prop's present place as its origin, so the real origin
    // comes after it, and the destination after that, because the curve and the duration are
    // worked out from the origin.
    FlyingPropVisual& prop = *flyingPropVisual;
    prop.Object().SetActive(true);
    prop.Init();
    // Without a picture the prop keeps the one it has.
    if (const Sprite picture = PictureFor(destination); picture != Sprite()) prop.SetImage(picture);
    prop.SetOriginPosition(PlaceOf(source) + setup.startOffset);
    prop.MoveToOrigin();
    prop.SetDestination(PlaceOf(*destination.rectTransform));
    prop.SetBouncingImage(destination.rectTransform->Object().GetBelow<BouncingImage>());
    prop.SetMaximumDuration(setup.maxDuration);
    prop.SetScaleChange(Vector3(1), setup.endingScale);
    // An earlier flight may have left the prop shrunk, to 0.5 by default, so it goes back to 1
    // before it sets off.
    prop.ResetScale();
}

Sprite FlyingPropAnimationController::PictureFor(const FlyingPropAnimationDestination& destination) const {
    const bool hasOwnId = !destination.optionalResourceId.IsEmpty();
    // A resource id wins over the image, and the image over the library. With both an id and an
    // image set, the library is asked for the id.
    if (!hasOwnId && destination.optionalImageSource != Sprite()) return destination.optionalImageSource;
    if (!spriteLibrary->IsLibraryAvailable()) return {};
    const Sprite picture =
        spriteLibrary->GetLibraryElement(hasOwnId ? destination.optionalResourceId : destination.uniqueId);
    return picture != Sprite() ? picture : spriteLibrary->GetDefaultSprite();
}

Vector2 FlyingPropAnimationController::PlaceOf(const UiRect& rect) const {
    if (!rawAnchoredPositionCanvas) return ViewManager::Instance().GetRectTransformUiPosition(rect);
    const auto corners = rect.WorldCorners();
    // Corners 0 and 2 are opposite, so half their sum is the middle: (10, 20) and (30, 60) give
    // (20, 40).
    return Vector2(rawAnchoredPositionCanvas->GetTransform().PointToLocal((corners[0] + corners[2]) / 2.0f));
}

// The callback is taken now: a flight that begins during the delay has its own.
void FlyingPropAnimationController::FinishAfterDelay() {
    // Emptying the field means that a callback is handed on once at most, and without one no tween
    // starts.
    if (auto finish = std::exchange(onAnimationFinished, nullptr))
        GetTweens().DelayedCall(this, setup.reachedTargetDelay, std::move(finish));
}

void FlyingPropAnimationPanel::Describe(Description& panel) {
    using Self = FlyingPropAnimationPanel;
    panel.Add<&Self::availableDestinations, &Self::flyingController>();
}

void FlyingPropAnimationPanel::OnCreated() {
    // This touches only the controller's map, so it does not matter which of the two is created
    // first.
    for (const auto& destination : availableDestinations) flyingController->RegisterDestination(destination);
}

}  // namespace Velmora
