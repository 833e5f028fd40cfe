/*
 * Routes messages to the providers in two ways. Gameplay messages go through Offer, which stops at
 * the first provider that consumes one; notices of loading, the city response and the arrows reach
 * every provider. Loading runs from the gameplay notice to the request for saved records, then to
 * their hand-out, and the main city is requested on the way. The card inventory is asked for at
 * the finalize notice and kept for others to read.
 */
#include "world/gameplay/gameplay_service.h"

#include "messages/building_placement.h"
#include "messages/building_selection.h"
#include "messages/cards.h"
#include "messages/ceremonies.h"
#include "messages/need_shortcut.h"
#include "messages/properties.h"
#include "messages/world.h"

namespace Velmora {

template <class TMessage>
void GameplayService::TellAll(void (GameplayServiceProvider::*hook)(const TMessage&),
                              const TMessage& message) {
    // No provider can stop the message here, unlike in Offer.
    for (GameplayServiceProvider& provider : GetAllProviders()) (provider.*hook)(message);
}

template <class TMessage>
void GameplayService::Relay(void (GameplayServiceProvider::*hook)(const TMessage&)) {
    // The hook is a pointer to a virtual method, so the call reaches each provider's own override.
    On<TMessage>([this, hook](const TMessage& message) { TellAll(hook, message); });
}

void GameplayService::SetupCommunicatorCallback() {
    // A message type missing from these two lists doesn't reach ReceiveGameplayMessage through
    // this service, so a new one has to be added here.
    OnAny<BuildingPlacementEnter, BuildingPlacementPlaceAttempt, BuildingPlacementRotate,
          BuildingPlacementSwitchBuildings, BuildingPlacementExit, BuildingSelectionEnter,
          BuildingSelectionExit, BuildingTouchHoldVisual, NeedShortcutViewEnter, NeedShortcutViewExit,
          PropertyWorldCardSelection, PropertyGridSelectionEnter, PropertyGridSelectionExit,
          OpenCityLevelUpView>(&GameplayService::Offer);
    OnAny<EnableBuildingInteractions, DisableBuildingInteractions, EnablePropertyInteractions,
          DisablePropertyInteractions, EnableBuildingSwitch, DisableBuildingSwitch,
          EnableEnterBuildingPlacement, DisableEnterBuildingPlacement, RestrictBuildingMovement,
          DisableBuildingMovementRestriction, RestoreBuildingSelectionExit,
          DisableTemporaryBuildingSelectionExit, EnableInputMessage, TutorialSkipped>(
        &GameplayService::Offer);
    On<ShowPlacementArrows>([this] { ShowArrows(true); });
    On<HidePlacementArrows>([this] { ShowArrows(false); });

    On(&GameplayService::OnGameplayNotice);
    OnLoadResponse(&GameplayService::OnRecordsLoaded);
    On<GameLoadingFinalizeNotice>([this](const GameLoadingFinalizeNotice& notice) {
        // Requested before the providers' finalize hooks run. The inventory is set only by the
        // handler of CityInventoryResponse below, so a hook shouldn't count on finding it.
        Send(ActiveCityInventoryRequest{});
        TellAll(&GameplayServiceProvider::ReceiveFinalizeNotice, notice);
    });
    Relay(&GameplayServiceProvider::ReceiveLoadingFinished);
    Relay(&GameplayServiceProvider::ReceiveChangeContextNotice);
    Relay(&GameplayServiceProvider::OnWorldCityResponse);
    On<CityInventoryResponse>(
        [this](const CityInventoryResponse& response) { cardInventory = response.cityInventory; });
    SaveOnMandatorySave();
}

void GameplayService::OnRegister(GameplayServiceProvider& provider) {
    // Providers share the host's communicator, so what they send on it is heard by the handlers
    // registered above.
    provider.SetCommunicator(Communicator());
}

void GameplayService::Offer(const GameplayMessage& message) {
    for (GameplayServiceProvider& provider : GetAllProviders()) {
        // Order matters: a provider that returns true hides the message from those after it.
        if (provider.ReceiveGameplayMessage(message)) return;
    }
}

void GameplayService::OnGameplayNotice(const GameLoadingGameplayNotice& notice) {
    // With no request for records under way, no response will come to trigger the city request in
    // OnRecordsLoaded, so it is sent here. Otherwise it waits for that response.
    if (!SendRequestForLoading()) Send(MainWorldCityRequest{});
    TellAll(&GameplayServiceProvider::ReceiveGameplayNotice, notice);
}

void GameplayService::OnRecordsLoaded(const LoadDataResponse& response) {
    Send(MainWorldCityRequest{});
    for (const auto& record : response.Records()) {
        // Each record goes to all providers, and each picks out what it knows. The returned bool
        // is ignored, so claiming a record doesn't keep it from the others.
        for (GameplayServiceProvider& provider : GetAllProviders()) provider.ReceiveLoadedData(*record);
    }
}

void GameplayService::ShowArrows(bool show) {
    // The hook takes a plain bool and not a message, which is why TellAll doesn't serve here.
    for (GameplayServiceProvider& provider : GetAllProviders()) provider.ShowPlacementArrows(show);
}

}  // namespace Velmora
