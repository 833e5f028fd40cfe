#pragma once

#include <deque>

#include "core/messaging/communicator_behaviour.h"
#include "screens/states/ux_state.h"

namespace Velmora {

class ICeremony;
class LoadingScreenLibraryInstance;
struct GameSessionOpen;
struct LoadingViewData;

// Decides which screens of the city game are shown: it turns messages into the triggers of ux_tables.h. It also
// opens the loading screens of travels and mini-games. There is one, in the scene InitGame.
class UxStateManager : public CommunicatorBehaviour, public IUxStateProxy {
public:
    // Before the services: at a restart it clears the screen, and then they open the loading view.
    static constexpr UpdateOrder Order = UpdateOrder::ScreenStates;

    std::string CurrentUxState() const override;
    void OnGameStoreOpen() override;
    void OnGameStoreClose(const std::string& visitedFrom, std::shared_ptr<GameEntity> selectedBuilding,
                          Ref<SceneObject> buildingObject) override;
    const UxState* CurrentContext() const { return current; }  // none until the first load is finalized
    // For who selects a building when the camera has arrived: the player may have gone elsewhere meanwhile.
    static bool CanSelectBuilding();

    void OnUpdate() override;

private:
    enum class LoadingState { None, City, Hub, Restarting, Minigame };
    struct Switch {
        std::optional<UxStateTrigger> context;  // taken first
        std::optional<UiStateTrigger> state;
        ViewData data;
    };
    struct OpenedCeremony {
        Switch target;
        std::weak_ptr<ICeremony> ceremony;
        UiStateId state;
        double secondsElsewhere = 0;
    };

    void SetupCommunicatorCallback() override;
    void ListenToCityScreens();
    void ListenToCeremonies();
    void ListenToFeatures();
    void ListenToLoading();
    template <class... Messages>
    void Route(const Switch& target);
    template <class Message, class Make>
    void RouteWith(Make makeSwitch);

    void SwitchToState(Switch target);
    void SwitchToOverviewMainHudState();
    bool EndSelection();  // whether there was one
    void OpenCeremony(Switch target);
    void WatchOpenedCeremony();
    void ChangeContext(UxStateId id);

    void OnGameSessionOpen(const GameSessionOpen& session);
    void OnFinalizeNotice();
    void OnSaveNotice();
    void ClearForRestart();
    void ShowMinigameLoadingView(const UniqueId& minigame, LoadingViewData data);

    std::map<UxStateId, UxState> contexts;
    UxState* current = nullptr;
    std::deque<Switch> switches;  // the first one is under way; views may ask for more from their hooks
    std::optional<Switch> waitingCeremony;
    bool isMinigameWaiting = false;  // for a selection to end
    std::optional<OpenedCeremony> openedCeremony;

    Ref<LoadingScreenLibraryInstance> cityLoadingScreens, minigameLoadingScreens;
    LoadingState loadingState = LoadingState::None;
    UniqueId newSessionId;
    std::string lastSessionId;
};

}  // namespace Velmora
