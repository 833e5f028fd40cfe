// The part of the UxStateManager that follows the loading process.

#include "core/loading/loading_messages.h"
#include "core/synchronization/synchronization_messages.h"
#include "messages/backend.h"
#include "messages/ceremonies.h"
#include "messages/game_session.h"
#include "messages/rewards.h"
#include "messages/view_data.h"
#include "screens/states/ux_state_manager.h"
#include "ui/libraries/loading_screen_library.h"
#include "ui/views/view_manager.h"

namespace Velmora {

namespace {

// Persistent views that hold things of one city.
constexpr ViewId CityViews[] = {View::BuildMenuView, View::PropertyInventoryView, View::AuctionHouseView,
                                View::TopBarView,    View::ChanceDrummetView,     View::NeedShortcutView,
                                View::CityHudView};

ViewManager& Views() {
    return ViewManager::Instance();
}

Ref<LoadingScreenLibraryInstance> AddLibrary(SceneObject& object, std::string_view id) {
    auto& library = object.Add<LoadingScreenLibraryInstance>();
    library.SetUniqueId(UniqueId(id));
    return &library;
}

ViewId LoadingViewOf(const Ref<LoadingScreenLibraryInstance>& library, const UniqueId& id) {
    const ViewId view =
        !id.IsEmpty() && library && library->IsLibraryAvailable() ? library->GetLibraryElement(id) : NoView;
    return Views().GetViewLayerId(view) == Layer::Loading ? view : View::LoadingView;
}

}  // namespace

void UxStateManager::ListenToLoading() {
    On(&UxStateManager::OnGameSessionOpen);
    On<GameLoadingFinalizeNotice>(&UxStateManager::OnFinalizeNotice);
    On<GameLoadingSaveNotice>(&UxStateManager::OnSaveNotice);
    On<ChangeGameSession>([this](const ChangeGameSession& change) {
        lastSessionId = std::exchange(newSessionId, UniqueId(change.newSessionId)).RawValue();
    });
    On<GameLoadingNeedChangeContext>([this] { loadingState = LoadingState::None; });
    On<GameLoadingChangeContextNotice>([this] {
        // From here on no context holds a view of the city that is left.
        if (current) ChangeContext(UxStateId::DefaultUxState);
        // A reward that wasn't claimed yet is offered again in the next city.
        if (IsCeremonyShown()) arriving.push_back(shownCeremony);
        shownCeremony = {};
        postponed.clear();
        for (const ViewId id : CityViews) {
            if (Views().HasInstance(id)) Views().RemoveView(id, {}, true);
        }
    });
    // A restart that had to wait for another load finds that load's screens: so once more when it begins.
    OnAny<GameLoadingNeedRestart, GameLoadingReloadAllScenesNotice>(&UxStateManager::ClearForRestart);
    On<GameLoadingRestartNotice>([] { Views().RemoveAllDialogs(true); });

    On<GameLoadingNeedLoadMinigame>([this](const auto& load) {
        ShowMinigameLoadingView(
            load.minigameID, {.lastSessionId = lastSessionId, .removalDelay = load.loadingViewRemovalDelay});
    });
    On<GameLoadingNeedUnloadMinigame>([this](const auto& unload) {
        const UniqueId& outcome = unload.minigameID;
        ShowMinigameLoadingView(UniqueId::Remove(UniqueId::Create<Tags::Win, Tags::Loss>(), outcome),
                                {.lastSessionId = outcome.RawValue(),
                                 .removalDelay = unload.loadingViewRemovalDelay,
                                 .isMinigameWon = outcome.Is(Tags::Win)});
    });

    On<PreloadCardPackOpeningCeremony>([this](const auto& preload) {
        // A restart has removed the view, but not yet the scene that came with it.
        if (loadingState == LoadingState::Restarting) return;
        if (Views().IsViewAdded(View::CardPackOpeningPreloadView)) return;  // its scene shows these packs too
        if (current && current->Screen() && !IsCeremonyShown() && SharesLayerWithPacks(*current->Screen()))
            SwitchToOverviewMainHudState();
        Send(PauseSynchronization{.pausedBy = "UxStateManager"});
        Views().AddView(View::CardPackOpeningPreloadView, preload.numPacksToOpen);
    });
    On<CloseCardPackOpeningPreload>([] { Views().RemoveView(View::CardPackOpeningPreloadView); });
    On<OpenBackendLoadingView>([] { Views().AddView(View::BackendLoadingView); });
    On<CloseBackendLoadingView>([] { Views().RemoveView(View::BackendLoadingView, {}, true); });
}

void UxStateManager::OnGameSessionOpen(const GameSessionOpen& session) {
    newSessionId = session.sessionContext;
    lastSessionId = newSessionId.RawValue();
    const bool isCity = newSessionId.Is(Tags::CityName);
    loadingState = isCity ? LoadingState::City : LoadingState::Hub;
    // Lots tell it of themselves only once, when they appear, which is before the HUD opens.
    if (isCity && !Views().IsViewAdded(View::DooberView)) Views().AddView(View::DooberView, DooberViewData{});
}

void UxStateManager::OnFinalizeNotice() {
    if (!current) {
        cityLoadingScreens = AddLibrary(Object(), LoadingScreenLibraryConsts::City);
        minigameLoadingScreens = AddLibrary(Object(), LoadingScreenLibraryConsts::Minigame);
        ChangeContext(UxStateId::DefaultUxState);
        TaskLoadingMessage::SendStatusUpdate<UxStateManager>(LoadingTrackingStatus::Finished);
    }
    if (!Views().IsViewAdded(View::Tutorial)) Views().AddView(View::Tutorial);
    if (loadingState == LoadingState::Restarting) loadingState = LoadingState::City;
    if (loadingState == LoadingState::City) SwitchToOverviewMainHudState();
}

void UxStateManager::OnSaveNotice() {
    if (loadingState == LoadingState::Minigame) return;
    Broadcast(OpenLoadingScreenWindow{.loadedFrom = lastSessionId,
                                      .viewID = LoadingViewOf(cityLoadingScreens, newSessionId)});
}

void UxStateManager::ClearForRestart() {
    shownCeremony = {};
    arriving.clear();
    postponed.clear();
    // The states go first: when they end they bring back what they had hidden.
    if (current) ChangeContext(UxStateId::DefaultUxState);
    Views().RemoveAllViews({Layer::Loading}, true);
    Views().RemoveAllDialogs(true);
    loadingState = LoadingState::Restarting;
    newSessionId = {};
}

void UxStateManager::ShowMinigameLoadingView(const UniqueId& minigame, LoadingViewData data) {
    loadingState = LoadingState::Minigame;
    Views().AddView(LoadingViewOf(minigameLoadingScreens, minigame),
                    std::make_shared<LoadingViewData>(std::move(data)));
}

}  // namespace Velmora
