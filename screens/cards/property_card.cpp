#include "screens/cards/property_card.h"

#include "core/actions/game_action_message.h"
#include "core/ids/consts_filter.h"
#include "core/log/debug_tools.h"
#include "core/messaging/message_service.h"
#include "core/util/math_utils.h"
#include "engine/base/enum.h"
#include "messages/camera.h"
#include "messages/locations.h"
#include "messages/navigation.h"
#include "messages/player_action.h"
#include "messages/properties.h"
#include "messages/world.h"
#include "screens/cards/card_ui.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/access/unlockability_module.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/modules/property/property_module.h"
#include "world/city/world_property.h"

namespace Velmora {

void PropertyCard::OnInitialize() {
    GameMenuCard::OnInitialize();
    cardUI->SetCardVisualMode(CardUI::VisualMode::Property);
    propertyModule = &cardEntity->Require<PropertyModule>();
    propertyInstance = nullptr;
    if (!std::exchange(isSubscribed, true)) {
        On(&PropertyCard::OnPropertyFound);
        On(&PropertyCard::OnLocationFound);
    }
    Send(GetWorldPropertyInstanceRequest{.propertyEntity = cardEntity});
}

void PropertyCard::ConfigureCard() {
    RefreshCardVisualState();
    const bool isToken = cardUI->VisualState() == CardVisualState::UpgradeToken;
    if (cardUI->VisualState() == CardVisualState::FindMe) cardUI->SetPropertyFindItIcon();
    cardUI->SetCardId(cardEntity->ContentId());
    LoadCardName();
    LoadCardLevel();
    LoadFigures(isToken);
    const UniqueId colorGroup(EnumName(propertyModule->RetrieveNeighbourhoodType()));
    cardUI->SetBannerColorByUniqueId(colorGroup);
    cardUI->SetBackgroundColorRampByUniqueId(colorGroup);
    if (isToken) {
        cardUI->ShowUpgradeToken();
        cardUI->HidePropertyCardImage();
        cardUI->HideVisualInstance();
    } else {
        LoadVisual();
        cardUI->ShowPropertyCardImage();
        cardUI->Stats().ShowBackground();
    }
    cardUI->HideTierStars();
    cardUI->HideCardIcon();
    HideNewBanner();
    if (GetCardContext() == CardContext::Inventory && cardModule->Purchased())
        cardUI->ShowBuildingLocator();
    else
        cardUI->HideBuildingLocator();
}

CardVisualState PropertyCard::EvaluateUnlockVisualState(CardVisualState proposed) {
    if (!unlockabilityModule->Satisfied()) return GameMenuCard::EvaluateUnlockVisualState(proposed);
    return cardModule->Purchased() || cardModule->CopiesCount() != 0 ? proposed : CardVisualState::FindMe;
}

void PropertyCard::LoadVisual() {
    const UniqueId& id = cardModule->GetUniqueId();
    cardUI->SetCardVisual(id.Is(Tags::Railroad) ? UniqueId(RAILROAD_DEFAULT_ID) : id);
}

void PropertyCard::LoadFigures(bool showsGain) {
    CardStatComponent& stats = cardUI->Stats();
    const int level = cardModule->Level();
    const int nextLevel = std::min(level + 1, cardModule->MaxLevel());  // the tables end there
    stats.HideRentBonusUpgrade();
    if (propertyModule->IsRentBonusGenerator()) {
        const float bonus = propertyModule->GetGeneratedRentBonus(level);
        if (showsGain)
            stats.ShowRentBonusUpgrade(
                MathUtils::Round(propertyModule->GetGeneratedRentBonus(nextLevel) - bonus, 2));
        else
            stats.SetRentBonusAmount(bonus);
    } else {
        const float hours = propertyModule->GetRentProductionTimeSpan(level);
        if (showsGain)
            stats.ShowProductionTimeDifferenceComponent(
                (propertyModule->GetRentProductionTimeSpan(nextLevel) - hours) * 60);
        else
            stats.ShowProductionTimeComponent(hours * 60);
    }
}

void PropertyCard::OnPropertyFound(const GetWorldPropertyInstanceResponse& response) {
    // The answer may be for what the card showed before.
    const auto& lot = response.propertyInstance;
    if (!cardEntity || !lot || lot->GetUniqueId() != cardEntity->ContentId()) return;
    propertyInstance = lot;
    cardUI->SetLocatorOnClick([this] { OnLocatorClicked(); });
}

void PropertyCard::OnLocatorClicked() {
    Send(GetUniqueIdLocationRequest{.uniqueId =
                                        UniqueId(cardEntity->ContentId()).AddTag(Tags::WorldLocation)});
    AnalyticsFirstInteraction::SendEventIfFirstOccurence(PlayerAction::PropertyLocatorUsed);
}

void PropertyCard::OnLocationFound(const GetUniqueIdLocationResponse& response) {
    if (response.uniqueIdLocationList.empty()) {
        return DebugTools::LogError("No UniqueIdLocation Transforms found for UniqueID {0}",
                                    response.uniqueId.RawValue());
    }
    if (!propertyInstance) return;
    // The card is back in its pool long before the camera arrives.
    const auto select = [lot = propertyInstance] {
        if (!lot) return;
        MessageCommunicator& communicator = Bus();
        communicator.Broadcast(
            PropertyGridSelectionEnter{.targetEntity = lot->Entity(), .targetObject = &lot->Object()});
        GameActionMessage::Broadcast<Tags::Open>(communicator, {ConstsFilter::PropertyPanelMenu});
    };
    Send(FocusCameraOnTarget{.target = response.uniqueIdLocationList.front(),
                             .zoomValue = CameraFocusZoom::MediumZoom,
                             .callback = select,
                             .options = FocusOnTargetSetupOptions::UseOverridenSpeed |
                                        FocusOnTargetSetupOptions::ReleaseControlWhenDone});
    Bus().Send(MainHudViewEnter{});
}

}  // namespace Velmora
