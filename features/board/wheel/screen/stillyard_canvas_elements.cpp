/*
 * Ties each element flag to a function that switches one part of the screen, so that a state can
 * turn many parts on or off with a single mask. InitElements builds the table once, and
 * SetElementStatus walks it and calls the switches whose flags are in the mask. Some switches just
 * show an object, while others fade it, restart its effects or check the game before enabling a
 * button.
 */
#include "engine/animation/movement.h"
#include "engine/effects/particle_system.h"
#include "engine/ui/canvas_group.h"
#include "features/board/wheel/screen/carousel_controller.h"
#include "features/board/wheel/screen/stillyard_canvas.h"
#include "screens/cards/button_formatter.h"
#include "screens/currency/currency_hud_widget.h"

namespace Velmora {

namespace {

using Switch = std::function<void(bool)>;

Switch Shows(SceneObject& object) {
    return [&object](bool isOn) { object.SetActive(isOn); };
}

Switch Fades(CanvasGroup& group) {
    return [&group, fade = Tween()](bool isOn) mutable {
        // A fade still running is stopped first. Otherwise the end of an old fade-out could hide a
        // group that has just been switched on.
        fade.Kill();
        // The group must be active before it fades in to be seen at all, while on the way out it
        // is hidden only when the fade has ended.
        if (isOn) group.Object().SetActive(true);
        fade = GetTweens()
                   .To(&group, &CanvasGroup::Opacity, &CanvasGroup::SetOpacity, isOn ? 1.0f : 0.0f, 0.3f)
                   .OnComplete([&group, isOn] { group.Object().SetActive(isOn); });
    };
}

// All effects at and below the object.
Switch Plays(SceneObject& object) {
    // The effects are gathered once, inactive ones included because they may be off at that
    // moment. An effect added below the object later is not switched.
    return [effects = object.GetAllBelow<ParticleSystem>(Include::Inactive)](bool isOn) {
        for (const auto& effect : effects) {
            effect->Stop();
            effect->Object().SetActive(isOn);
            if (isOn) effect->Play();
        }
    };
}

void SetActive(ButtonFormatter& button, bool isActive) {
    isActive ? button.Activate() : button.Deactivate();
}

}  // namespace

void StillyardCanvas::InitElements() {
    using enum StillyardCanvasElement;
    elements = {
        {CardCounter, Shows(*cardCounterRoot)},
        {InfoButton, Shows(infoButton->Object())},
        {Timer, Shows(*timerRoot)},
        {SparkVfx, Plays(carousel->FlipperSparks().Object())},
        {WindVfx, Plays(windVfx->Object())},
        {CardPresentationVfx, Plays(*presentationVfxParent)},
        {CardPresentationVfxParent, Shows(*presentationVfxParent)},
        {CofferRoot, Shows(*cofferRoot)},
        {CurrencyWidget,
         [this](bool isOn) {
             isOn ? currencyWidget->ShowGetMoreAndShopButtons() : currencyWidget->HideGetMoreAndShopButtons();
         }},
        {BuildMenuCanvas, Fades(*buildMenuParent->Object().GetBelow<CanvasGroup>(Include::Inactive))},
        {BuildMenuVfx, Plays(buildMenuParent->Object())},
        {CofferVfx, Plays(*cofferRoot)},
        {ClaimAdVfx, Plays(claimAdButton->Object())},
        {ClaimPaidVfx, Plays(claimPaidButton->Object())},
        {CardPresentation, Shows(*presentationLayout)},
        {CardLayoutOverlay, Fades(*carouselOverlayLayout)},
        {CardLayout, Shows(carousel->Object())},
        {Close, Shows(closeButton->Object())},
        {ClaimReward, Shows(claimRewardButton->Object())},
        {ClaimAdGo, Shows(claimAdButton->Object())},
        {ClaimPaidGo, Shows(claimPaidButton->Object())},
        {ClaimAd,
         [this](bool isOn) {
             // The conditions are read at the moment of the call, so the switch must be set again
             // after they change.
             SetActive(*claimAdButton, isOn && controller && controller->HasAdClaimAvailable());
         }},
        {ClaimPaid,
         [this](bool isOn) {
             SetActive(*claimPaidButton,
                       isOn && controller && CanAffordSpin() && controller->HasCardsToClaim());
         }},
    };
}

void StillyardCanvas::SetElementStatus(StillyardCanvasElement switched, bool isEnabled) {
    for (const auto& [element, set] : elements) {
        // Switches run in the order of the table, not of the mask: CofferRoot | Timer sets the
        // timer first.
        if (HasEither(switched, element)) set(isEnabled);
    }
}

}  // namespace Velmora
