/*
 * Drives the loading and saving of player data for its providers and passes session messages on to
 * them. A load starts with a loading notice or a provider's pending flag, and is reported as
 * started once a request was sent. Loaded records are offered to the providers, and those that
 * accept one are reported as finished in the next frame.
 */
#include "data/game_data/game_data_service.h"

namespace Velmora {

void GameDataService::SetupCommunicatorCallback() {
    OnAny<GameLoadingFirstTimeLoadingNotice, GameLoadingPrerequisiteNotice, GameLoadingGameplayNotice,
          GameLoadingFinalizeNotice>(&GameDataService::OnGameLoadingNotice);
    On(&GameDataService::OnGameLoadingChangeContextNotice);
    OnLoadResponse(&GameDataService::OnLoadData);
    On(&GameDataService::OnGameDataRequest);

    On<GameDataLoaded>([this](const auto& notice) {
        for (auto& provider : GetAllValidProviders()) provider.OnGameDataLoaded(notice);
    });
    On<ChangeGameSession>([this](const auto& change) {
        for (auto& provider : GetAllValidProviders()) provider.OnChangeGameSession(change);
    });
    On<SessionDebugAvailable>([this](const auto& session) {
        for (auto& provider : GetAllValidProviders()) provider.OnSessionDebugAvailable(session);
    });
}

void GameDataService::BeforeUpdate() {
    // The set is emptied before anything is sent, so a provider added meanwhile is kept for the
    // next frame.
    for (const Type* provider : std::exchange(pendingFinishProviders, {})) {
        SendStatusMessage(*provider, LoadingTrackingStatus::Finished);
    }
    Base::BeforeUpdate();
}

void GameDataService::OnUpdate() {
    // All saves go out before the first load. Each flag is cleared before its work begins, so one
    // set again during that work isn't lost.
    for (auto& provider : GetAllValidProviders())
        if (std::exchange(provider.dataSavePending, false)) BuildAndSendSaves(&provider);
    for (auto& provider : GetAllValidProviders())
        if (std::exchange(provider.dataLoadRequestPending, false)) Load(provider);
}

void GameDataService::OnGameLoadingNotice(const GameLoadingNotice& notice) {
    for (auto& provider : GetAllValidProviders())
        if (provider.HasRequestForNotice(notice)) Load(provider);
}

void GameDataService::Load(GameDataServiceProvider& provider) {
    // Without a request there would never be an answer that ends the task.
    if (SendRequestForLoading(&provider)) {
        SendStatusMessage(provider.ClassType().GetType(), LoadingTrackingStatus::StartedLoading);
    }
}

void GameDataService::OnLoadData(const LoadDataResponse& response) {
    for (auto& provider : GetAllValidProviders()) {
        for (const auto& save : response.Records()) {
            // Several records may belong to one provider, but the set has it reported only once.
            if (provider.LoadData(*save)) pendingFinishProviders.insert(&provider.ClassType().GetType());
        }
    }
}

void GameDataService::SendStatusMessage(const Type& provider, LoadingTrackingStatus status) {
    TaskLoadingMessage::SendStatusUpdate<GameDataService>(provider, status);
}

void GameDataService::OnGameLoadingChangeContextNotice(const GameLoadingChangeContextNotice&) {
    // Providers are cleaned first, so whoever hears GameSessionClose no longer finds the old data
    // in them.
    for (auto& provider : GetAllValidProviders()) provider.Clean();
    Broadcast(GameSessionClose{});
}

void GameDataService::OnGameDataRequest(const GameDataRequestMessage& request) {
    // The first provider with a response ends the search; if none has one, nothing is sent.
    for (auto& provider : GetAllValidProviders())
        if (const auto response = provider.CreateGameDataResponse(request)) return Send(response);
}

}  // namespace Velmora
