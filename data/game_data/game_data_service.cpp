#include "data/game_data/game_data_service.h"

namespace Velmora {

void GameDataService::SetupCommunicatorCallback() {
    OnAny<GameLoadingFirstTimeLoadingNotice, GameLoadingPrerequisiteNotice, GameLoadingGameplayNotice,
          GameLoadingFinalizeNotice>([this](const auto& notice) { OnGameLoadingNotice(*notice); });
    On(&GameDataService::OnGameLoadingChangeContextNotice);
    On(&GameDataService::OnLoadData);
    On(&GameDataService::OnGameDataRequest);

    On<GameDataLoaded>([this](const auto& notice) {
        ForEachValidProvider([&](GameDataServiceProvider& provider) { provider.OnGameDataLoaded(*notice); });
    });
    On<ChangeGameSession>([this](const auto& change) {
        ForEachValidProvider(
            [&](GameDataServiceProvider& provider) { provider.OnChangeGameSession(*change); });
    });
    On<SessionDebugAvailable>([this](const auto& session) {
        ForEachValidProvider(
            [&](GameDataServiceProvider& provider) { provider.OnSessionDebugAvailable(*session); });
    });
}

void GameDataService::OnUpdate() {
    for (const Type* provider : std::exchange(pendingFinishProviders, {})) {
        SendStatusMessage(*provider, LoadingTrackingStatus::Finished);
    }
    Base::OnUpdate();
    ForEachValidProvider([this](GameDataServiceProvider& provider) {
        if (std::exchange(provider.dataSavePending, false)) BuildAndSendSaves(&provider);
    });
    ForEachValidProvider([this](GameDataServiceProvider& provider) {
        if (std::exchange(provider.dataLoadRequestPending, false)) Load(provider);
    });
}

void GameDataService::OnGameLoadingNotice(const GameLoadingNotice& notice) {
    ForEachValidProvider([&](GameDataServiceProvider& provider) {
        if (provider.HasRequestForNotice(notice)) Load(provider);
    });
}

void GameDataService::Load(GameDataServiceProvider& provider) {
    // Without a request there would never be an answer that ends the task.
    if (SendRequestForLoading(&provider)) {
        SendStatusMessage(provider.ClassType().GetType(), LoadingTrackingStatus::StartedLoading);
    }
}

void GameDataService::OnLoadData(const std::shared_ptr<LoadDataResponse>& response) {
    ForEachValidProvider([&](GameDataServiceProvider& provider) {
        for (const auto& save : response->Request()->appSaves) {
            if (provider.LoadData(*save)) pendingFinishProviders.insert(&provider.ClassType().GetType());
        }
    });
    TaskLoadingMessage::SendStatusUpdate<GameDataService, LoadDataRequest>(LoadingTrackingStatus::Finished);
}

void GameDataService::SendStatusMessage(const Type& provider, LoadingTrackingStatus status) {
    TaskLoadingMessage::SendStatusUpdate<GameDataService>(provider, status);
}

void GameDataService::OnGameLoadingChangeContextNotice(
    const std::shared_ptr<GameLoadingChangeContextNotice>&) {
    ForEachValidProvider([](GameDataServiceProvider& provider) { provider.Clean(); });
    Broadcast(Create<GameSessionClose>());
}

void GameDataService::OnGameDataRequest(const std::shared_ptr<GameDataRequestMessage>& request) {
    std::shared_ptr<GameDataResponseMessage> response;
    ForEachValidProvider([&](GameDataServiceProvider& provider) {
        if (!response) response = provider.CreateGameDataResponse(*request);
    });
    if (response) Send(response);
}

}  // namespace Velmora
