/*
 * Plays the ceremony for a bought or upgraded lot. The received ceremony leads to a request for
 * the lot, the response sends the camera there, and the arrival leads to OnFocusFinished, which
 * uncovers the lot, shows the panel and sends off the wealth. A timer reaches the same point if
 * the camera stays silent. focusFinished and isClosing let arrival and closing happen once each,
 * whichever caller comes first. The game's first lot skips camera and panel.
 */
#include "screens/unlocks/property_unlock_ceremony_view.h"

#include "engine/animation/animator.h"
#include "engine/animation/movement.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/stage_image.h"
#include "messages/camera.h"
#include "messages/city_levels.h"
#include "messages/city_visuals.h"
#include "messages/flying_props.h"
#include "messages/navigation.h"
#include "screens/ceremonies/presentation.h"
#include "screens/ceremonies/unlock_ceremonies.h"
#include "screens/unlocks/property_ceremony_panels.h"
#include "services/audio/audio_service.h"
#include "simulation/city/simulation_property.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/modules/info/info_module.h"
#include "simulation/modules/property/property_module.h"
#include "ui/text/localized_text.h"
#include "ui/views/view_manager.h"
#include "world/buildings/visual_building_instance.h"
#include "world/city/world_property.h"
#include "world/visual_city/visual_property.h"

namespace Velmora {

namespace {

// Seconds after which it goes on without a lot or a camera that didn't report, or without the wealth counter.
constexpr float LongestFlight = 6, LongestForcedStay = 5;
constexpr float WealthFlightDelay = 1;

}  // namespace

void PropertyUnlockCeremonyView::Describe(Description& view) {
    using Self = PropertyUnlockCeremonyView;
    view.Add<&Self::topBarCanvasGroup, &Self::mainUIObject, &Self::purchasePanel, &Self::upgradePanel,
             &Self::titleText, &Self::propertyNameText, &Self::propertyLevelText, &Self::propertyPurchasedKey,
             &Self::propertyGivenKey, &Self::propertyUpgradedKey, &Self::open, &Self::alignWithTarget,
             &Self::yawDegrees, &Self::delayBeforeCameraTransition, &Self::character,
             &Self::flyingVfxAnchor>();
    view.AddOperation<&Self::TriggerFlyingVisual>();
}

void PropertyUnlockCeremonyView::SetupCommunicatorCallback() {
    On<RetrieveVisualPropertyResponse>([this](const auto& response) { FlyTo(response.propertyResponse); });
    On<ForceClosePropertyUnlockCeremonyViewMessage>(&PropertyUnlockCeremonyView::ForceClose);
    // The counter's update closes the view only under a forced close; otherwise it is left to the
    // player.
    On<CityLevelAndWealthWidgetUpdatedMessage>([this] {
        if (forceCloseView && focusFinished) CloseView();
    });
}

const PropertyUnlockCeremony& PropertyUnlockCeremonyView::Ceremony() const {
    // The cast checks nothing itself, so it relies on the link having received a
    // PropertyUnlockCeremony, the type asked for in TransitionIn.
    return static_cast<const PropertyUnlockCeremony&>(*link.Ceremony());
}

void PropertyUnlockCeremonyView::TransitionIn() {
    link.Initialize<PropertyUnlockCeremony>(Object(), [this](const auto&) { OnCeremonyReceived(); });
}

void PropertyUnlockCeremonyView::OnCeremonyReceived() {
    link.UnregisterCallback();
    Send(RetrieveVisualPropertyRequest{.propertyId = Ceremony().propertyEntity->ContentId()});
    // The timer starts with the request, so it covers a missing response as well as a silent
    // camera. If it fires first, a later report from the camera is ignored through focusFinished.
    GetTweens().DelayedCall(this, LongestFlight, [this] {
        if (isClosing || focusFinished) return;
        DEV_LOG_WARNING(this, "The camera hasn't reported that it reached the lot");
        OnFocusFinished();
    });
}

void PropertyUnlockCeremonyView::FlyTo(const Ref<VisualProperty>& lot) {
    visualProperty = lot;
    if (Ceremony().IsFirstLotOfTheGame()) {
        if (lot) WelcomeTo(*lot);
        // This also sets isClosing, which keeps the timer from opening the panel later.
        return CloseView();
    }
    if (!lot) return OnFocusFinished();
    // Until the camera arrives, a new lot looks locked by its card, so that its uncovering can be
    // seen; an upgraded one shows no lock.
    lot->OverridePropertyLockState(Ceremony().isAnUpgrade ? PropertyLockState::None
                                                          : PropertyLockState::LockedByCard);
    lot->RefreshStatus();
    GetTweens().DelayedCall(this, delayBeforeCameraTransition, [this] {
        // The lot can disappear during the delay, and then the panel comes without a camera
        // flight.
        if (!visualProperty) return OnFocusFinished();
        Send(FocusCameraOnTarget{.target = visualProperty->CenterTransform(),
                                 .alignWithTarget = alignWithTarget,
                                 .zoomValue = CameraFocusZoom::BaseZoom,
                                 .yawDegrees = yawDegrees,
                                 .callback =
                                     [self = Ref(this)] {
                                         // The camera can report after the view has gone, so the
                                         // callback holds a Ref and tests it.
                                         if (self) self->OnFocusFinished();
                                     },
                                 .options = FocusOnTargetSetupOptions::ReleaseControlWhenDone});
    });
}

// The first lot needs no words: stars, dust, and a house that is glad.
void PropertyUnlockCeremonyView::WelcomeTo(const VisualProperty& lot) const {
    lot.SpawnUnlockPropertyVfx();
    for (const Ref<VisualBuildingInstance>& building : lot.Buildings()) building->ActivateSelectAnimation();
    AudioService::Post(open);
}

void PropertyUnlockCeremonyView::OnFocusFinished() {
    // The camera and the timer can both lead here; the first one wins, and a view that is already
    // closing stays shut.
    if (isClosing || std::exchange(focusFinished, true)) return;
    UncoverLot();
    if (visualProperty) visualProperty->SpawnUnlockPropertyVfx();
    AudioService::Post(open);
    mainUIObject->SetActive(true);
    Presentation::Fade(*topBarCanvasGroup, 1, 0.25f);
    character->Stage()->GetBelow<Animator>()->SetTrigger("Sold");
    ShowPanel();
    // focusFinished is true by now, which TriggerFlyingVisual demands.
    TriggerFlyingVisual();
    // A close forced during the flight could only set its flags; this second call starts its time
    // limit.
    if (forceCloseView) ForceClose();
}

// With a level also come the lots that were for sale.
const std::string& PropertyUnlockCeremonyView::TitleKey() const {
    const PropertyUnlockCeremony& ceremony = Ceremony();
    if (ceremony.Level() != PropertyUnlockCeremony::PROPERTY_PURCHASED_LEVEL) return propertyUpgradedKey;
    const bool hadPrice = ceremony.propertyEntity->Require<CardModule>().PurchasePrice().amount > 0;
    // A gift that had a price reads as given, a gift without one as purchased.
    return ceremony.isGift && hadPrice ? propertyGivenKey : propertyPurchasedKey;
}

void PropertyUnlockCeremonyView::ShowPanel() {
    const PropertyUnlockCeremony& ceremony = Ceremony();
    const bool isPurchase = ceremony.Level() == PropertyUnlockCeremony::PROPERTY_PURCHASED_LEVEL;
    titleText->LocalizeKey(TitleKey());
    propertyNameText->LocalizeKey(ceremony.propertyEntity->Require<InfoModule>().Name());
    propertyLevelText->Localize({std::to_string(ceremony.Level())});
    if (isPurchase) {
        purchasePanel->Display([this] { CloseView(); });
        purchasePanel->Initialize(ceremony, WealthGained());
    } else {
        upgradePanel->Display([this] { CloseView(); });
        upgradePanel->Initialize(ceremony, WealthGained());
    }
}

// The panel shows it, and it flies to the counter. A new lot counts with its price and what stands on it.
std::uint64_t PropertyUnlockCeremonyView::WealthGained() const {
    const auto& property = Ceremony().propertyEntity->Require<PropertyModule>();
    const int level = Ceremony().Level();
    // Needs the visual lot; without it a purchase falls back on the wealth of the level itself.
    if (level == PropertyUnlockCeremony::PROPERTY_PURCHASED_LEVEL && visualProperty)
        return visualProperty->LayerBelow()->LayerBelow()->Wealth();
    // An upgrade to level 3 yields GetWealth(3) - GetWealth(2), and level 1 has nothing to
    // subtract. The result is unsigned, so wealth must not fall from one level to the next.
    return property.GetWealth(level) - (level > 1 ? property.GetWealth(level - 1) : 0);
}

void PropertyUnlockCeremonyView::TriggerFlyingVisual() {
    // Before the arrival there is no panel for it to fly from, and a gain of zero sends nothing.
    if (!focusFinished || WealthGained() == 0) return;
    GetTweens().DelayedCall(this, WealthFlightDelay, [this] {
        Send(InstantiateFlyingVfxFromUI{.parent = &ViewManager::Instance().MainUICanvasRectTransform(),
                                        .origin = flyingVfxAnchor,
                                        .duration = FLYING_WEALTH_MAX_DURATION,
                                        .quantity = WealthGained(),
                                        .widgetType = WidgetType::Wealth});
    });
}

// A level-up follows as soon as the counter has filled.
void PropertyUnlockCeremonyView::ForceClose() {
    forceCloseView = true;
    purchasePanel->DisableCloseButton();
    upgradePanel->DisableCloseButton();
    if (!focusFinished) return;
    // The limit matters only if the counter's message doesn't come; when that has closed the view
    // first, this does nothing.
    GetTweens().DelayedCall(this, LongestForcedStay, [this] {
        if (isClosing) return;
        DEV_LOG_WARNING(this, "The wealth counter hasn't filled, and the level-up waits for it");
        CloseView();
    });
}

void PropertyUnlockCeremonyView::OnAndroidBackButtonPressed(bool) {
    // Until the camera has arrived, the back button does nothing.
    if (focusFinished) CloseView();
}

void PropertyUnlockCeremonyView::CloseView() {
    // The panels, the back button, the counter and the time limit end here, and only the first
    // call sends the message.
    if (!std::exchange(isClosing, true)) Send(MainHudViewEnter{});
}

void PropertyUnlockCeremonyView::UncoverLot() const {
    if (!visualProperty) return;
    visualProperty->OverridePropertyLockState(PropertyLockState::None);
    visualProperty->RefreshStatus();
}

void PropertyUnlockCeremonyView::DestroyView() {
    // A view destroyed before the arrival would otherwise leave its lock override on the lot.
    if (!focusFinished) UncoverLot();
    link.CompleteAndUnregisterCeremony();
}

}  // namespace Velmora
