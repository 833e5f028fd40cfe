#include "screens/cards/build_menu_card.h"

#include "core/actions/game_action_message.h"
#include "core/ids/consts_filter.h"
#include "core/messaging/message_service.h"
#include "engine/animation/object_tweens.h"
#include "engine/ui/field_kinds.h"
#include "messages/building_selection.h"
#include "messages/camera.h"
#include "messages/navigation.h"
#include "messages/player_action.h"
#include "messages/world.h"
#include "screens/cards/card_ui.h"
#include "screens/states/ux_state_manager.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/access/unlockability_module.h"
#include "simulation/modules/building/building_module.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/modules/cards/upgrade_module.h"
#include "simulation/modules/info/info_module.h"
#include "simulation/modules/needs/need_module.h"
#include "simulation/modules/needs/production_modules.h"
#include "ui/views/view_manager.h"
#include "world/city/world_building_instance.h"

namespace Velmora {

void BuildMenuCard::OnInitialize() {
    GameMenuCard::OnInitialize();
    Appear();
    cardUI->SetCardVisualMode(CardUI::VisualMode::Building);
    buildingModule = &cardEntity->Require<BuildingModule>();
    buildingInstance = nullptr;
    if (!std::exchange(isSubscribed, true)) On(&BuildMenuCard::OnBuildingFound);
    if (IsPlaced()) Send(GetWorldBuildingInstanceRequest{.buildingEntity = cardEntity});
}

void BuildMenuCard::OnBuildingFound(const GetWorldBuildingInstanceResponse& response) {
    // The answer may be for what the card showed before.
    const auto& building = response.buildingInstance;
    if (!cardEntity || !building || building->GetUniqueId() != cardEntity->ContentId()) return;
    buildingInstance = building;
    cardUI->SetLocatorOnClick([this] { OnLocatorClicked(); });
}

void BuildMenuCard::Appear() {
    if (!scaler) return;
    scalingTween.Kill();
    scaler->Object().SetActive(true);
    if (GetCardContext() != CardContext::Inventory) return;
    scaler->GetTransform().SetLocalScale({1, 0, 1});
    scalingTween = ScaleTo(scaler->Object(), {1, 1, 1}, SCALE_UP_DURATION)
                       .SetEase(Ease::OutBack)
                       .OnKill([scaler = scaler] {
                           if (scaler) scaler->GetTransform().SetLocalScale({1, 1, 1});
                       });
}

void BuildMenuCard::OnDisabled() {
    RemoveHighlight();
    scalingTween.Kill();
}

void BuildMenuCard::ShowHighlight(bool isShown) {
    if (highlightGo) highlightGo->SetActive(isShown);
}

void BuildMenuCard::ConfigureCard() {
    cardUI->SetCardVisual(cardModule->GetUniqueId());
    RefreshCardVisualState();
    LoadCardType();
    LoadCardName();
    LoadCardLevel();
    cardUI->ShowTierStars(infoModule->Tier());
    EvaluateStats();
    cardUI->HidePropertyCardImage();
    if (CanShowNewBanner())
        ShowNewBanner();
    else
        HideNewBanner();
    if (offersLocator && IsPlaced() && cardModule->CopiesCount() > 0)
        cardUI->ShowBuildingLocator();
    else
        cardUI->HideBuildingLocator();
}

CardVisualState BuildMenuCard::ChooseCardVisualState() {
    using enum CardVisualState;
    const CardVisualState unlocked = EvaluateUnlockVisualState(Purchased);
    const CardVisualState plain = unlocked == Upgrade ? Purchased : unlocked;
    ChooseFeatures(unlocked);
    switch (GetCardContext()) {
        case CardContext::Inventory:
        case CardContext::CityLevelReward:
        case CardContext::CardPackOpeningCeremony:
            return plain;
        case CardContext::AuctionHouseDefault:
            return EvaluateUpgradeToken(unlocked);
        case CardContext::AuctionHousePropertyFirstPurchase:
            return unlocked;
        case CardContext::CardPackOpeningCeremonyUpgrade:
            return EvaluateUpgradeToken(plain);
        case CardContext::CityLevelUpCeremony:
            return cardModule->Purchased() ? Purchased : FindMe;
        case CardContext::LockedLandmark:
            return LockedLandmark;
        case CardContext::StillyardWinnable:
            return unlocked == FindMe ? Purchased : IsPlaced() ? UpgradeToken : plain;
        case CardContext::StillyardWon:
            return IsPlaced() ? UpgradeToken : Purchased;
        default:
            return Purchased;
    }
}

void BuildMenuCard::ChooseFeatures(CardVisualState unlocked) {
    using enum OptionToggle;
    const CardContext context = GetCardContext();
    const bool isListed = context == CardContext::Inventory || context == CardContext::CityLevelReward;
    const bool isWinnable = context == CardContext::StillyardWinnable;
    const bool isWon = context == CardContext::StillyardWon;

    offersLocator = isListed || context == CardContext::BigCard;
    marksUpgrade = isListed || isWinnable;
    const bool isNews = context == CardContext::CityLevelUpCeremony;
    cardUI->SetForceGreyscaleFeature(isWon ? ON : isWinnable || isNews ? OFF : Auto);
    cardUI->SetForceNewBanner(isWinnable && unlocked == CardVisualState::FindMe ? ON : Auto);
    cardUI->SetShowCardLevelFeature(isWon ? OFF : Auto);
    cardUI->SetShowCardLevelUpgradeFeature(isWon ? OFF : Auto);
}

CardVisualState BuildMenuCard::EvaluateUnlockVisualState(CardVisualState proposed) {
    if (!unlockabilityModule->Satisfied()) return GameMenuCard::EvaluateUnlockVisualState(proposed);
    if (!cardModule->Purchased()) return CardVisualState::FindMe;
    return IsUpgradeable() ? CardVisualState::Upgrade : proposed;
}

void BuildMenuCard::LoadCardType() {
    const UniqueId spriteId = ConstsFilter::ExtractBuildingSpriteId(cardModule->GetExtendedId());
    const UniqueId type = ConstsFilter::ExtractBuildingId(spriteId);
    if (!cardUI->SetCardId(type)) return;
    if (cardUI->VisualState() == CardVisualState::UpgradeToken) cardUI->ShowUpgradeToken();
    cardUI->SetBackgroundColorRampByUniqueId(type);
    cardUI->ShowCardIcon();
    cardUI->SetCardIconByType(spriteId);
}

void BuildMenuCard::LoadCardLevel() {
    GameMenuCard::LoadCardLevel();
    const bool awaitsUpgrade = IsUpgradeable() && IsPlaced();
    if (marksUpgrade && awaitsUpgrade && cardUI->VisualState() == CardVisualState::Purchased)
        cardUI->SetCardStatusBackground(CardVisualState::Upgrade);
    cardUI->SetCardLevelBanner(awaitsUpgrade ? CardVisualState::Upgrade : cardUI->VisualState());
}

void BuildMenuCard::EvaluateStats() {
    if (cardUI->VisualState() == CardVisualState::UpgradeToken) return;
    if (cardEntity->Type() == GameEntityTypes::Business) EvaluateNeeds();
    if (cardEntity->Type() == GameEntityTypes::Residential) EvaluateWealth();
    if (cardEntity->Type() == GameEntityTypes::Decoration) EvaluateBoost();
}

void BuildMenuCard::EvaluateNeeds() {
    std::vector<NeedDependency> needs;
    for (const INeedDependent* module : cardEntity->GetAllModulesFromAny<INeedDependent>())
        std::ranges::copy(module->GetNeedDependencies(), std::back_inserter(needs));
    if (ShowsUpgradeDetails())
        cardUI->Stats().SetNeedsUpgrade(needs, cardModule->Level());
    else
        cardUI->Stats().SetNeeds(needs, cardModule->Level());
}

void BuildMenuCard::EvaluateWealth() {
    CardStatComponent& stats = cardUI->Stats();
    const std::uint64_t wealth = buildingModule->GetWealth();
    stats.HideWealthUpgrade();
    if (ShowsUpgradeDetails())
        stats.ShowWealthUpgrade(buildingModule->GetWealth(1) - wealth);
    else
        stats.ShowWealth(wealth);
}

void BuildMenuCard::EvaluateBoost() {
    const ProductionBoostData& boost = cardEntity->Require<ProductionBoostModule>().Data();
    cardUI->Stats().SetBoostAmount(ValueForLevel(boost, cardModule->Level()));
    if (ShowsUpgradeDetails())
        cardUI->Stats().ShowBoostUpgrade(ValueForLevel(boost, cardModule->Level() + 1));
    else
        cardUI->Stats().HideBoostUpgrade();
}

void BuildMenuCard::SwapResidentialWealthForNeed() {
    cardUI->Stats().SwapWealthForNeed();
    EvaluateNeeds();
}

void BuildMenuCard::SwapResidentialNeedForWealth() {
    EvaluateWealth();
    cardUI->Stats().SwapNeedForWealth();
}

bool BuildMenuCard::IsPlaced() const {
    return buildingModule->BuildingInstanceCount() > 0;
}

bool BuildMenuCard::IsUpgradeable() const {
    return cardEntity->Require<UpgradeModule>().HasEnoughCardsToUpgrade(*cardModule);
}

bool BuildMenuCard::ShowsUpgradeDetails() const {
    return cardUI->VisualState() == CardVisualState::Upgrade && IsUpgradeable();
}

void BuildMenuCard::OnCardClicked() {
    GameActionMessage::Broadcast<Tags::Tap>(Bus(), {locationId});
}

void BuildMenuCard::OnLocatorClicked() {
    if (!buildingInstance) return;
    const ViewManager& views = ViewManager::Instance();
    const BuildUxViewSource source = views.IsViewActive(View::BuildMenuView) ? BuildUxViewSource::BuildMenu
                                     : views.IsViewActive(View::NeedShortcutView)
                                         ? BuildUxViewSource::Shortcut
                                         : BuildUxViewSource::Map;
    // The card is back in its pool long before the camera arrives.
    const auto select = [building = buildingInstance, source] {
        if (!building || !UxStateManager::CanSelectBuilding()) return;
        Bus().Broadcast(BuildingSelectionEnter{.buildingEntity = building->Entity(),
                                               .buildingSceneObject = &building->Object(),
                                               .enterBuildingPlacementSource = source});
    };
    MessageCommunicator& communicator = Bus();
    communicator.Send(FocusCameraOnTarget{.target = &buildingInstance->Object(),
                                          .zoomValue = CameraFocusZoom::MAX,
                                          .callback = select,
                                          .options = FocusOnTargetSetupOptions::UseOverridenSpeed |
                                                     FocusOnTargetSetupOptions::ReleaseControlWhenDone});
    communicator.Send(MainHudViewEnter{});
    // Or a flight that is cut short would leave the city without a HUD.
    if (source != BuildUxViewSource::BuildMenu) communicator.Broadcast(BuildingSelectionExit{});
    AnalyticsFirstInteraction::SendEventIfFirstOccurence(PlayerAction::BuildingLocatorUsed);
}

void BuildMenuCard::Describe(Description& card) {
    using Self = BuildMenuCard;
    card.AddOptional<&Self::highlightGo, &Self::scaler>();
}

}  // namespace Velmora
