/*
 * Connects the mini-game provider to the message bus and to the application's focus and pause.
 * When the game has finished loading, it requests level data, games and configurations and hands
 * the answers to the provider. A play request is held here until the saved record has loaded; then
 * the provider runs the visit, while scene notices and popup messages keep reaching it through
 * these handlers. Load and unload notices that arrive outside a visit request no scene.
 */
#include "features/minigames/host/minigame_service.h"

#include "core/ids/consts_filter.h"
#include "features/minigames/host/minigame_data_service.h"
#include "messages/content_access.h"
#include "messages/dialogs.h"
#include "messages/scenes.h"
#include "ui/views/view_manager.h"

namespace Velmora {

namespace {

// Empty subtypes give each content request its own response type, so the handlers can tell games
// from configurations, and both from the plain response that answers RequestFeatures.
struct GameEntityMinigames : GameEntityByIdResponse {};
struct GameEntityMinigameConfigurations : GameEntityByIdResponse {};

}  // namespace

MinigameServiceProvider& MinigameService::Provider() const {
    auto* provider = GetFirstValidProvider();
    if (!provider) throw StateError("MinigameService has no provider");
    return *provider;
}

void MinigameService::SetupCommunicatorCallback() {
    On<GameLoadingFinishedNotice>(&MinigameService::RequestContent);
    On<GetMinigameLevelDataResponse>(
        [this](const auto& levels) { Provider().SetLevelData(levels.minigameLevelData); });
    On<GameEntityMinigames>([this](const auto& games) { Provider().SetMinigames(games.content); });
    On<GameEntityMinigameConfigurations>(
        [this](const auto& rows) { Provider().SetConfigurations(rows.content); });
    On<GameEntityByIdResponse>([this](const auto& features) {
        for (const GameEntityPtr& feature : features.content) Provider().NoteFeature(*feature);
    });
    On<UnlockabilitySatisfied>(
        [this](const auto& unlocked) { Provider().NoteFeature(*unlocked.gameEntity); });

    On(&MinigameService::OnPlayMinigame);
    OnLoadResponse(&MinigameService::OnRecordLoaded);
    On<GameLoadingLoadMinigameNotice>([this] {
        if (Provider().IsVisiting()) Send(LoadSceneRequest{.scene = Provider().SceneId()});
    });
    On<LoadSceneResponse>([this](const LoadSceneResponse& response) {
        if (!response.sceneReference) Provider().OnSceneMissing();
    });
    On<GameLoadingLoadMinigameFinishedNotice>([this] { Provider().OnSceneLoaded(); });
    On<OnReturnFromShopDirectMessage>([this] { Provider().OfferExtraTimeAgain(); });
    On<NotEnoughCurrencyPopupClosedDirect>([this] {
        // The store shows that popup too, and the offer has to wait until the store closes.
        if (!ViewManager::Instance().IsViewActive(View::GameStoreOffersView))
            Provider().OfferExtraTimeAgain();
    });
    On<FinishMinigameDirectMessage>([this] { Provider().FinishMinigame(); });
    On<GameLoadingUnloadMinigameNotice>([this] {
        if (Provider().IsVisiting()) Send(UnloadSceneRequest{.scene = Provider().SceneId()});
    });
    On<UnloadSceneResponse>([] {});
    // Until this notice the state stays Leaving, so OnPlayMinigame turns new requests down while
    // the scene is still being unloaded.
    On<GameLoadingUnloadMinigameFinishedNotice>([this] { Provider().EndVisit(); });
    On<GameLoadingChangeContextNotice>(&MinigameService::DropVisit);
}

void MinigameService::RequestContent() {
    Send(GetMinigameLevelDataRequest{});
    Send(RequestEntities<GameEntityMinigames>({UniqueId::Create<Tags::Minigame>()},
                                              TagMatchResultType::MatchPartial));
    Send(RequestEntities<GameEntityMinigameConfigurations>({UniqueId::Create<Tags::MinigameConfig>()},
                                                           TagMatchResultType::MatchPartial));
}

void MinigameService::RequestFeatures() {
    Send(RequestEntities({ConstsFilter::GameStoreFeature, ConstsFilter::WatchAdMinigame},
                         TagMatchResultType::MatchExact));
}

void MinigameService::OnPlayMinigame(const PlayMinigameDirectMessage& request) {
    // The pending request covers the time before the provider's state leaves None. Of two requests
    // sent back to back, the second is dropped.
    if (pendingMinigameRequest || Provider().IsVisiting()) return;
    pendingMinigameRequest = Keep(request);
    // RetrieveLoadableData builds the record to load from this id, so it has to be set before
    // SendRequestForLoading.
    Provider().SetCurrentMinigameId(request.minigameID);
    RequestFeatures();
    SendRequestForLoading(&Provider());
}

void MinigameService::OnRecordLoaded(const LoadDataResponse& response) {
    // Taking the request out first means that a load response without a waiting request starts
    // nothing.
    if (const auto request = std::exchange(pendingMinigameRequest, nullptr))
        Provider().PlayMinigame(*request, response.GetAll<MinigameAppSave>().at(0));
}

void MinigameService::DropVisit() {
    pendingMinigameRequest = nullptr;
    // Provider() would throw if no provider is left, and a restart or a change of context must get
    // through without one.
    if (auto* provider = GetFirstValidProvider()) provider->EndVisit();
}

void MinigameService::OnRestartNotice(const GameLoadingRestartNotice& notice) {
    DropVisit();
    ServiceCommunicatorBehaviour::OnRestartNotice(notice);
}

// Otherwise the switcher of applications would show the board while the clock stands still.
void MinigameService::FollowApplication() {
    Application& application = Application::Current();
    const double now = application.GetClock().RealTime();
    if (application.IsPaused() || !application.HasFocus()) {
        // Losing focus and being paused can come as two calls. The first time is kept, so the
        // second doesn't shorten the absence.
        if (!timeBeforeAppBackground) timeBeforeAppBackground = now;
    } else if (const auto left = std::exchange(timeBeforeAppBackground, std::nullopt)) {
        // An absence of 0.9 seconds is forgiven, one of 1 second loses. The exchange above has
        // cleared the time, so a second call on return does nothing.
        if (now - *left >= APP_BACKGROUND_DELAY && GetFirstValidProvider()) Provider().ForceLoss();
    }
}

}  // namespace Velmora
