/*
 * Runs the panel for placing, moving, rotating or removing one building in the city. SetViewData
 * hands over the building and must come before TransitionIn, which subscribes to its updates and
 * decides whether the panel is visible at once. From then on messages, clicks and a check in every
 * OnUpdate keep buttons, price and rent gain in step with the building in hand. The buttons change
 * nothing in the city themselves: they broadcast a placement message, and sounds, saving or a
 * follow-up view are arranged around it in a fixed order.
 */
#include "screens/build_menu/building_edit_view.h"

#include "core/ids/consts_filter.h"
#include "core/save/save_messages.h"
#include "engine/animation/movement.h"
#include "engine/app/application.h"
#include "engine/rendering/camera.h"
#include "engine/rendering/display.h"
#include "engine/scene/world.h"
#include "engine/ui/field_kinds.h"
#include "messages/camera.h"
#include "messages/content_access.h"
#include "messages/input_blocking.h"
#include "messages/player.h"
#include "messages/tutorial_control.h"
#include "messages/world.h"
#include "screens/cards/widgets/star_group.h"
#include "services/input/input_service.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/access/unlockability_module.h"
#include "simulation/modules/building/footprint_module.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/modules/cards/upgrade_module.h"
#include "simulation/modules/info/info_module.h"
#include "ui/back_button/ui_message_utils.h"
#include "ui/libraries/color_library.h"
#include "ui/libraries/sprite_library.h"
#include "ui/text/localized_text.h"
#include "world/city/world_building_instance.h"
#include "world/city/world_property.h"
#include "world/placement/building_placement_service_provider.h"
#include "world/placement/use_on_lot.h"

namespace Velmora {

// One entry of perSize. The size is an exclusive lower bound for the longer side of a footprint,
// as SoundForSize compares it.
void AudioEventPerSize::Describe(Description& sounds) {
    using Self = AudioEventPerSize;
    sounds.Add<&Self::size, &Self::rotate, &Self::placement>();
}

void BuildingEditView::SetupCommunicatorCallback() {
    On<BuildingPlacementBuildingFailed>([this] { AudioService::Post(impossible); });
    On<BuildingMovedOnGrid>([this] {
        // A dragged building can cross many cells in a short time. A move sound therefore needs
        // both an elapsed cooldown and a previous event that no longer reports a status. The
        // cooldown restarts even when the old sound still plays and no new one is posted.
        if (!moveBuildingAudioCooldown.IsActionAllowed()) return;
        moveBuildingAudioCooldown.ReactivateCooldown();
        if (!AudioService::GetEventStatus(moveAudioEventId))
            moveAudioEventId = AudioService::Post(buildingPlacementMove);
    });
    On(&BuildingEditView::OnSwitchBuildings);
    // The answer to the request in SetViewData. Until it is there, ShowPrice has no wallet to
    // compare with and uses the normal price colour.
    On<PlayerProxyResponse>([this](const PlayerProxyResponse& response) { player = response.playerProxy; });
    // Brings up the panel that TransitionIn left hidden while the building was under a finger.
    On<ShowBuildingPlacementUI>([this] { ShowPanel(true, true); });
    On<HideBuildingPlacementUI>(
        [this](const HideBuildingPlacementUI& hide) { ShowPanel(false, !hide.skipFadeOut); });
    On<BuildingPlacementFeatureUnlockResponse>(
        [this](const BuildingPlacementFeatureUnlockResponse& features) {
            for (const GameEntityPtr& feature : features.content) NoteFeature(*feature);
        });
    // Keeps the list current after the first answer. An unlocked entity that is none of the
    // placement features finds nothing to erase, so it does no harm here.
    On<UnlockabilitySatisfied>(
        [this](const UnlockabilitySatisfied& unlocked) { NoteFeature(*unlocked.gameEntity); });
}

void BuildingEditView::OnCreated() {
    moveBuildingAudioCooldown = Cooldown(moveAudioCooldown);
    confirmButton->clicked.Add(this, &BuildingEditView::OnConfirmClicked);
    rotateButton->clicked.Add(this, &BuildingEditView::OnRotateClicked);
    removeButton->clicked.Add(this, &BuildingEditView::OnRemoveClicked);
    cancelButton->clicked.Add(this, &BuildingEditView::OnCancelClicked);
    backButton->clicked.Add(this, &BuildingEditView::OnBackClicked);

    // Both libraries may become available after the view data or before it. ShowBuildingType is
    // called from both callbacks and from Load, and skips what isn't there yet, so the last one to
    // arrive completes the picture.
    spriteLibraryInstance = &SpriteLibraryInstanceExtensions::LoadSpriteLibrary(
        *this, UniqueId(SpriteLibraryConsts::BuildingType),
        [this](SpriteLibraryInstance&) { ShowBuildingType(); });
    colorLibraryInstance = &Object().GetOrAdd<ColorLibraryInstance>();
    // Set before the id, so that an assignment made during SetUniqueId would reach it, too.
    colorLibraryInstance->onAssetAssigned = [this] { ShowBuildingType(); };
    colorLibraryInstance->SetUniqueId(UniqueId(ColorLibraryConsts::BuildingSelection));

    Send(RequestEntities<BuildingPlacementFeatureUnlockResponse>(
        {ConstsFilter::BuildingPlacementBackFeature, ConstsFilter::BuildingPlacementCancelFeature,
         ConstsFilter::BuildingPlacementConfirmFeature, ConstsFilter::BuildingPlacementRemoveFeature,
         ConstsFilter::BuildingPlacementRotateFeature},
        TagMatchResultType::MatchExact));
}

// It still takes a touch when the building doesn't fit, and then says why.
void BuildingEditView::OnUpdate() {
    // Looked up again each frame until it is found, then kept.
    if (!placement)
        placement = Application::Current().GetWorld().FindFirst<BuildingPlacementServiceProvider>();
    const Ref<WorldBuildingInstance> building = placement ? placement->BuildingWorld() : nullptr;
    // With no building in hand there is nothing that could fail to fit, so the confirm button
    // isn't greyed for that reason.
    const bool fits = !building || building->PlacementValidity() == PlacementTestResult::Success;
    confirmButton->Object().GetRect()->SetGrey(!fits || !confirmButton->Interactable());
    // Null hides the gain while the building doesn't fit.
    ShowRentGain(fits ? building.TryGet() : nullptr);
    ShowPrice();
}

// What the lot below a new building would earn more with it, as the player should know before he pays.
void BuildingEditView::ShowRentGain(const WorldBuildingInstance* building) {
    // A building that already stood in the city gets no lot here, and so shows no gain.
    const Ref<WorldProperty> lot =
        building && viewData && viewData->isNewBuilding ? building->PlacementWorldProperty() : nullptr;
    rentGain->SetActive(lot && lot->IsPropertyOwned());
    // This runs every frame, but the gain is worked out only when the lot differs from the last
    // one. Load resets lotOfRentGain, since another building on the same lot can earn a different
    // sum.
    if (std::exchange(lotOfRentGain, lot) == lot || !rentGain->IsActive()) return;
    rentGainText->Localize({"+" + std::to_string(RentGainOnLot(building->Entity(), *lot))});
}

// The card named it, too, but that is out of sight by now. Who has paid sees it until the view has gone.
void BuildingEditView::ShowPrice() {
    if (!viewData || !IsOpen()) return;
    const auto& card = viewData->buildingEntity->Require<CardModule>();
    const Currency price = card.PurchasePrice();
    // A new card with a price of 500 shows it. The same card shows nothing once it is marked as
    // paid for, as OnRemoveClicked does, nor does a card with a price of 0.
    const bool costs = viewData->isNewBuilding && !card.WasPaidFor() && price.amount > 0;
    priceIcon->SetActive(costs);
    priceText->Object().SetActive(costs);
    if (!costs) return;
    priceText->SetNumber(static_cast<std::int64_t>(price.amount));
    // With a price of 500 and 300 in the wallet, 200 are missing and the text takes lackColor. As
    // this is checked each frame, the colour follows a wallet that changes while the view is open.
    priceText->SetColor(player && player->WalletLocked().MissingFor(price) > 0 ? lackColor : priceColor);
}

void BuildingEditView::SetViewData(const std::shared_ptr<BuildingPlacementViewData>& data) {
    viewData = data;
    Send(PlayerProxyRequest{});
    Load();
}

void BuildingEditView::TransitionIn() {
    if (!viewData) return;
    // Undone in TransitionOut with RemoveAll. Without that, the view data would go on calling a
    // view that has left.
    viewData->onBuildingUpdated.Add(this, &BuildingEditView::RefreshView);
    const BuildUxViewSource source = viewData->enterBuildingPlacementSource;
    const bool comesFromFinger = (source == BuildUxViewSource::Map && viewData->buildingObject) ||
                                 (source == BuildUxViewSource::BuildMenu && viewData->placeThroughDrag);
    // A building still being dragged would be covered by the panel, so it starts hidden and
    // without a fade. If the touch has already ended, the panel fades in right away.
    const bool isUnderFinger =
        comesFromFinger && InputService::Instance()->Report().status != TouchStatus::None;
    // The fade starts from the current opacity, so it has to be 0 first.
    canvasGroup->SetOpacity(0);
    ShowPanel(!isUnderFinger, !isUnderFinger);
    AudioService::Post(open);
}

void BuildingEditView::TransitionOut(ViewActionComplete onOutComplete) {
    if (viewData) {  // otherwise it was only prepared, and nobody saw it
        viewData->onBuildingUpdated.RemoveAll(this);
        AudioService::Post(close);
    }
    BaseView::TransitionOut(std::move(onOutComplete));
}

// The tutorial's display goes and comes together with the panel. Without fades the opacity is set
// at once.
void BuildingEditView::ShowPanel(bool isShown, bool fades) {
    if (isShown)
        Broadcast(ShowTutorialUX{});
    else
        Broadcast(HideTutorialUX{});
    const float opacity = isShown ? 1 : 0;
    // A running fade would otherwise go on writing its own opacity over the new one.
    fadeTween.Kill();
    if (!fades) return canvasGroup->SetOpacity(opacity);
    fadeTween = GetTweens()
                    .To(canvasGroup, &CanvasGroup::Opacity, &CanvasGroup::SetOpacity, opacity, tweenDuration)
                    .SetEase(tweenEasingType);
}

// Called through onBuildingUpdated while the view is in. Load then reads everything again from the
// same view data.
void BuildingEditView::RefreshView() {
    AudioService::Post(open);
    PostForSize(&AudioEventPerSize::placement);
    Load();
}

void BuildingEditView::Load() {
    if (!viewData) return;
    lotOfRentGain = nullptr;
    const GameEntity& building = *viewData->buildingEntity;
    const auto& card = building.Require<CardModule>();
    const bool isUpgradeable = building.Require<UpgradeModule>().HasEnoughCardsToUpgrade(card);
    cardNameText->LocalizeKey(building.Require<InfoModule>().Name());
    levelText->SetNumber(card.Level());
    levelBanner->SetColor(isUpgradeable ? levelUpgradeColor : levelBannerColor);
    levelUpgradeFx->SetActive(isUpgradeable);
    starGroup->ShowTier(building.Require<InfoModule>().Tier());
    SetButtonsInteractability();
    ShowBuildingType();
}

void BuildingEditView::ShowBuildingType() {
    if (!viewData) return;
    const UniqueId type = ConstsFilter::ExtractBuildingSpriteId(
        viewData->buildingEntity->Require<CardModule>().GetExtendedId());
    if (spriteLibraryInstance->IsLibraryAvailable())
        buildingTypeIcon->SetSprite(spriteLibraryInstance->GetLibraryElement(type));
    if (!colorLibraryInstance->IsLibraryAvailable()) return;
    for (const auto& frame : framesToTint) frame->SetColor(colorLibraryInstance->GetLibraryElement(type));
}

void BuildingEditView::NoteFeature(const GameEntity& feature) {
    // Erased first and added back only while locked, so a feature reported twice stands in the
    // list once. One that was never reported counts as unlocked.
    std::erase(lockedFeatures, feature.ContentId());
    if (!feature.Require<UnlockabilityModule>().Satisfied()) lockedFeatures.push_back(feature.ContentId());
    SetButtonsInteractability();
}

void BuildingEditView::SetButtonsInteractability() {
    // Features can be reported before there is a building. They stay in lockedFeatures, and Load
    // calls this again once the data is set.
    if (!viewData) return;
    const auto isUnlocked = [this](const UniqueId& feature) {
        return std::ranges::none_of(lockedFeatures,
                                    [&](const UniqueId& id) { return feature.Match(id).MatchExactly(); });
    };
    // A building picked up on the map can use all five buttons if their features are unlocked. A
    // new one has no place to go back to and nothing to remove, so it keeps only cancel, confirm
    // and rotate.
    const bool stood = !viewData->isNewBuilding;
    backButton->SetInteractable(isUnlocked(ConstsFilter::BuildingPlacementBackFeature) && stood &&
                                viewData->enterBuildingPlacementSource != BuildUxViewSource::BuildMenu);
    removeButton->SetInteractable(isUnlocked(ConstsFilter::BuildingPlacementRemoveFeature) && stood);
    cancelButton->SetInteractable(isUnlocked(ConstsFilter::BuildingPlacementCancelFeature));
    confirmButton->SetInteractable(isUnlocked(ConstsFilter::BuildingPlacementConfirmFeature));
    rotateButton->SetInteractable(isUnlocked(ConstsFilter::BuildingPlacementRotateFeature));
}

void BuildingEditView::OnConfirmClicked() {
    // Sound and building are read at the click and captured by value, so the callback doesn't
    // depend on what is still in hand when the attempt succeeds. A failed attempt is heard through
    // BuildingPlacementBuildingFailed instead.
    Broadcast(BuildingPlacementPlaceAttempt{
        .attemptSucceeded = [sound = SoundForSize(&AudioEventPerSize::placement),
                             building = BuildingInHand()] {
            if (!sound.empty()) AudioService::Post(sound, building);
        }});
}

void BuildingEditView::OnRotateClicked() {
    Broadcast(BuildingPlacementRotate{});
    PostForSize(&AudioEventPerSize::rotate);
}

void BuildingEditView::OnRemoveClicked() {
    // Makes placing the card again free: ShowPrice reads this mark through WasPaidFor. It must be
    // set before the save below, or the save would miss it.
    viewData->buildingEntity->Require<CardModule>().SetAsPaidFor();
    // First, since the city saves at once: a kill would leave a card that costs its price again.
    Broadcast(MandatorySaveMessage{});
    Broadcast(BuildingPlacementExit{.exitPlacementSource = ExitPlacementSource::Remove,
                                    .buildingAffected = viewData->buildingEntity});
    AudioService::Post(remove);
}

void BuildingEditView::OnCancelClicked() {
    // Source and shortcut data are copied before the exit, so nothing after it has to read
    // viewData.
    const BuildUxViewSource source = viewData->enterBuildingPlacementSource;
    NeedShortcutViewEnter shortcut;
    shortcut.Set(viewData->needShortcutData);
    shortcut.needShortcutEnterSource = NeedShortcutEnterSource::FromPlacement;
    // Posted before the exit, because it needs the building in hand. A card from the build menu
    // goes back without this sound.
    if (source != BuildUxViewSource::BuildMenu) PostForSize(&AudioEventPerSize::placement);
    Broadcast(Synchronous(BuildingPlacementExit{.exitPlacementSource = ExitPlacementSource::Cancel,
                                                .buildingAffected = viewData->buildingEntity,
                                                .returnToMenu = source != BuildUxViewSource::Shortcut}));
    // Only a placement that began at a shortcut leads back there, which is also why the exit above
    // doesn't return to the menu in that case. The exit is synchronous, so it is done before the
    // shortcut view is asked for.
    if (source != BuildUxViewSource::Shortcut) return;
    Broadcast(NeedShortcutViewSwitchIn{});
    Broadcast(std::move(shortcut));
}

void BuildingEditView::OnBackClicked() {
    // Holds the entity and its scene object across the exit. Both must exist, which is why the
    // back button is off for a new building.
    BuildingSelectionEnter select{.buildingEntity = viewData->buildingEntity,
                                  .buildingSceneObject = viewData->buildingObject};
    PostForSize(&AudioEventPerSize::placement);
    Broadcast(Synchronous(BuildingPlacementExit{.exitPlacementSource = ExitPlacementSource::Cancel,
                                                .buildingAffected = viewData->buildingEntity}));
    // Comes after the exit, when the building is at its old place again, so that the camera is
    // sent there and not to where it was dragged.
    ShowWhereItStands(*select.buildingSceneObject->Get<WorldBuildingInstance>());
    ScheduleUiInputPause::Schedule(UiInputPauseDuration::HalfSecond);  // a second tap mustn't close its tag
    Broadcast(std::move(select));
}

// The building may have been carried far from there.
void BuildingEditView::ShowWhereItStands(const WorldBuildingInstance& building) {
    const Ref<Camera> camera = Camera::Main();
    if (!camera) return;
    const Vector3 place = building.FootprintCenterWorld();
    const Vector3 seen = camera->WorldToScreen(place);
    // On a screen of 1000 by 2000 the clear part runs from 150 to 850 across and from 300 to 1700
    // upwards. A building whose centre lies in it leaves the camera alone.
    const Vector2 screen = Application::Current().Get<Display>().Size();
    const Rect clearPart(screen * 0.15f, screen * 0.7f);  // at the edge, bars would hide it
    // A point behind the camera can also project into the screen area, so its depth has to be
    // positive, too.
    if (seen.z > 0 && clearPart.Contains(Vector2(seen))) return;
    using Options = FocusOnTargetSetupOptions;
    Send(FocusCameraOnTarget{.targetLocation = place,
                             .options = Options::ReleaseControlWhenDone | Options::KeepZoom});
}

void BuildingEditView::OnAndroidBackButtonPressed(bool isTutorialRunning) {
    if (isTutorialRunning) return UIMessageUtils::SendCloseAppRequest();
    // Asks the buttons and not the features, so the key can do no more than a tap could. Back is
    // preferred to cancel, and with both off nothing happens.
    if (backButton->IsInteractable())
        OnBackClicked();
    else if (cancelButton->IsInteractable())
        OnCancelClicked();
}

void BuildingEditView::OnSwitchBuildings(const BuildingPlacementSwitchBuildings& change) {
    if (!viewData || !change.buildingInstance) return;
    // Updates the existing view data and doesn't replace it, so the subscription made in
    // TransitionIn stays valid.
    viewData->Update({.buildingEntity = change.buildingInstance->Entity(),
                      .buildingSceneObject = &change.buildingInstance->Object(),
                      .enterBuildingPlacementSource = BuildUxViewSource::BuildMenu});
    Load();
}

std::string BuildingEditView::SoundForSize(std::string AudioEventPerSize::* sound) const {
    const Vector2Int cells = viewData->buildingEntity->Require<FootprintModule>().GetFootprintSize();
    // Searched from the end, so perSize must be sorted by rising size. With entries of 0, 2 and 4,
    // a footprint of 3 by 2 has a longer side of 3: 4 is not below 3, but 2 is, so the second
    // entry is taken. A side of exactly 2 would get the first.
    for (auto entry = perSize.rbegin(); entry != perSize.rend(); ++entry) {
        if (entry->size < std::max(cells.x, cells.y)) return (*entry).*sound;
    }
    // No entry is small enough. Callers take the empty name as silence.
    return {};
}

void BuildingEditView::PostForSize(std::string AudioEventPerSize::* sound) const {
    if (const std::string event = SoundForSize(sound); !event.empty())
        AudioService::Post(event, BuildingInHand());
}

Ref<SceneObject> BuildingEditView::BuildingInHand() const {
    // Null while the service hasn't been found or nothing is being placed.
    const Ref<WorldBuildingInstance> building = placement ? placement->BuildingWorld() : nullptr;
    return building ? &building->Object() : nullptr;
}

void BuildingEditView::Describe(Description& view) {
    using Self = BuildingEditView;
    // Named here are the references and settings that the code above reads but never assigns.
    // Running state such as viewData, lockedFeatures and lotOfRentGain is left out.
    view.Add<&Self::confirmButton, &Self::rotateButton, &Self::removeButton, &Self::cancelButton,
             &Self::backButton, &Self::levelBanner, &Self::levelBannerColor, &Self::levelUpgradeColor,
             &Self::levelUpgradeFx, &Self::framesToTint, &Self::cardNameText, &Self::levelText,
             &Self::starGroup, &Self::rentGain, &Self::rentGainText, &Self::priceIcon, &Self::priceText,
             &Self::priceColor, &Self::lackColor, &Self::buildingTypeIcon, &Self::canvasGroup,
             &Self::tweenDuration, &Self::tweenEasingType, &Self::moveAudioCooldown, &Self::remove,
             &Self::open, &Self::close, &Self::impossible, &Self::buildingPlacementMove, &Self::perSize>();
}

}  // namespace Velmora
