#pragma once

#include <deque>

#include "core/messaging/communicator_behaviour.h"
#include "messages/gameplay.h"
#include "screens/states/ux_state.h"

namespace Velmora {

class ICeremony;
class LoadingScreenLibraryInstance;
struct GameSessionOpen;
struct LoadingViewData;
class WorldBuildingInstance;

// Decides which screens of the city game are shown: it turns messages into the triggers of ux_tables.h. It also
// opens the loading screens of travels and mini-games. There is one, in the scene InitGame.
//
// While a ceremony is on the screen only its own view leads away from there. Other screens wait until the queue of
// ceremonies is empty.
class UxStateManager : public CommunicatorBehaviour, public IUxStateProxy {
public:
    // Before the services: at a restart it clears the screen, and then they open the loading view.
    static constexpr UpdateOrder Order = UpdateOrder::ScreenStates;

    static Ref<UxStateManager> ExistingInstance();

    std::string CurrentUxState() const override;
    void OnGameStoreOpen() override;
    void OnGameStoreClose(ShopOrigin origin, std::shared_ptr<GameEntity> selectedBuilding,
                          Ref<SceneObject> buildingObject) override;
    const UxState* CurrentContext() const { return current; }  // none until the first load is finalized
    static bool IsInCity();  // at the HUD, with nothing over it but a toast or a tutorial's hints
    static bool IsInLesson();
    // For when the camera has arrived at it: the player may have gone elsewhere meanwhile, or the building be gone.
    static void TrySelectBuilding(const Ref<WorldBuildingInstance>& building,
                                  BuildUxViewSource source = BuildUxViewSource::Map);
    // The build menu, a building's card or panel, one in the hand, the shop, the settings: a level-up waits until the
    // player has done there.
    static bool IsPlayerBusy();

    void OnCreated() override;
    void OnUpdate() override;

private:
    static bool CanSelectBuilding();

    enum class LoadingState { None, City, Hub, Restarting, Minigame };
    struct Switch {
        std::optional<UxStateTrigger> context;  // taken first
        std::optional<UiStateTrigger> state;
        ViewData data;
        std::shared_ptr<const FeatureScreen> screen;  // that Feature stands for
        bool comesFromAnyScreen = false;              // by way of the HUD, where there is no transition
        std::vector<const Type*> waysOut;             // of a ceremony: the messages of its own view
        std::shared_ptr<ICeremony> ceremony;          // none when a tutorial opens its screen
        const Type* message = nullptr;                // that asked for it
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
    template <class Message, class... WaysOut>
    void RouteCeremony(Switch target);

    void SwitchToState(Switch target);
    void SwitchToOverviewMainHudState();
    void Take(const Switch& next);
    void TakeFromAnyScreen(Switch next);
    void Go(const Switch& next);
    const UxTransition* FindTransition(const Switch& next) const;
    bool IsCeremonyShown() const;
    static bool SharesLayerWithPacks(const FeatureScreen& screen);
    bool EndSelection();  // whether there was one
    void ChangeContext(UxStateId id, const std::shared_ptr<const FeatureScreen>& screen = nullptr);

    void OnGameSessionOpen(const GameSessionOpen& session);
    void OnFinalizeNotice();
    void OnSaveNotice();
    void ClearForRestart();
    void ShowMinigameLoadingView(const UniqueId& minigame, LoadingViewData data);

    std::map<std::string, UxState> contexts;  // by their names
    UxState* current = nullptr;
    std::deque<Switch> switches;    // the first one is under way; views may ask for more from their hooks
    std::vector<Switch> arriving;   // from any screen, once the game has loaded and the selection has ended
    std::vector<Switch> postponed;  // until the ceremonies are over
    Switch shownCeremony;

    Ref<LoadingScreenLibraryInstance> cityLoadingScreens, minigameLoadingScreens;
    LoadingState loadingState = LoadingState::None;
    UniqueId newSessionId;
    std::string lastSessionId;
};

}  // namespace Velmora
