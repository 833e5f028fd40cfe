#include "screens/states/ux_state_manager.h"

#include "engine/base/enum.h"
#include "engine/scene/world.h"
#include "messages/ceremonies.h"
#include "messages/feature_views.h"
#include "messages/player.h"
#include "messages/view_data.h"
#include "screens/ceremonies/ceremony_queue_service.h"
#include "screens/states/selection_view_data.h"

namespace Velmora {

namespace {

using Ux = UxStateTrigger;
using Ui = UiStateTrigger;

constexpr double LongestCeremonyExit = 2;  // seconds from leaving its screen to its end

}  // namespace

// --- where each message leads: {context, state within it, view data} ---

template <class... Messages>
void UxStateManager::Route(const Switch& target) {
    OnAny<Messages...>([this, target] { SwitchToState(target); });
}

template <class Message, class Make>
void UxStateManager::RouteWith(Make makeSwitch) {
    On<Message>([this, makeSwitch](const Message& message) { SwitchToState(makeSwitch(message)); });
}

void UxStateManager::SetupCommunicatorCallback() {
    ListenToCityScreens();
    ListenToCeremonies();
    ListenToFeatures();
    ListenToLoading();
    Route<BuildingPlacementExit, PropertyGridSelectionExit, NeedShortcutViewExit, FeatureLockedViewExit,
          CloseMissionView, WorldMapViewExit, VideoViewExit, NarrativeOutroCeremonyViewExit,
          CityLevelUpViewExit, ExitFeatureUnlockCeremonyView, TimedPromoCeremonyViewExit,
          CascadePromoCeremonyViewExit, AuctionHouseViewExit, CloseOrvaneView, CloseStillyardView,
          ChanceDrummetViewExit, ClosePlayerProfileView, CloseLeaderboardView, ClosePeepThoughtDialogue,
          CloseCityProblemDirect, MinigameUxStateExit>({Ux::Overview, Ui::MainHud});

    On<GetCurrentUxStateRequest>(
        [this](const auto& request) { Reply(request, {.currentUxState = CurrentUxState()}); });
    On<GetUxStateProxyRequest>([this](const auto& request) { Reply(request, {.proxy = this}); });
}

void UxStateManager::ListenToCityScreens() {
    Route<MainHudViewEnter>({{}, Ui::MainHud});
    Route<BuildMenuViewEnter, BuildingPlacementExitToMenu>({Ux::Overview, Ui::BuildMenu});
    Route<PropertyInventoryViewEnter>({{}, Ui::PropertyInventory});
    RouteWith<BigCardViewEnter>([](const auto& enter) {
        return Switch{{}, Ui::BigCard, BigCardViewData{enter.gameEntity, enter.bigCardEnterSource}};
    });
    RouteWith<FeatureLockedViewEnter>(
        [](const auto& enter) { return Switch{{}, Ui::FeatureLocked, enter.featureEntity}; });

    RouteWith<BuildingSelectionEnter>(
        [](const auto& enter) { return Switch{Ux::Build, Ui::BuildingSelection, enter}; });
    On<BuildingSelectionExit>([this](const auto& exit) {
        if (!exit.jumpingToBuildingPlacement) SwitchToOverviewMainHudState();
    });
    RouteWith<BuildingPlacementEnter>(
        [](const auto& enter) { return Switch{Ux::Build, Ui::BuildingPlacement, enter}; });
    RouteWith<NeedShortcutViewEnter>([](const auto& enter) {
        return Switch{Ux::Build, Ui::NeedShortcut,
                      NeedShortcutViewData{enter.buildingEntity, enter.buildingSceneObject,
                                           enter.needAffected, enter.needShortcutEnterSource}};
    });
    RouteWith<PropertyGridSelectionEnter>([](const auto& enter) {
        const auto plot = std::make_shared<PropertySelectionViewData>();
        plot->Update(enter);
        return Switch{Ux::Property, plot->isUtilityOrRailroad ? Ui::UtilitySelection : Ui::PropertySelection,
                      plot};
    });

    Route<OpenMissionView>({Ux::Mission, Ui::Missions});
    Route<OpenNarrativeIntroView>({Ux::Mission, Ui::NarrativeIntro});

    RouteWith<WorldMapViewEnter>([](const auto& enter) {
        return Switch{Ux::WorldMap, Ui::WorldMap,
                      WorldMapHudViewData{enter.isLoadingScene, enter.cityToPointAt}};
    });
    Route<GoToAchievementsView>(
        {Ux::WorldMap, Ui::WorldMap, WorldMapHudViewData{.reopenPreviousAchievementsTab = true}});
    RouteWith<OpenWorldMapLandmarkViewEnter>(
        [](const auto& enter) { return Switch{{}, Ui::WorldMapLandmark, enter.worldMapLandmarkData}; });
    Route<OpenWorldMapLandmarkViewExit>({{}, Ui::WorldMap, WorldMapHudViewData{}});
    RouteWith<VideoViewEnter>([](const auto& enter) { return Switch{Ux::Video, Ui::Video, enter}; });

    RouteWith<OpenSettingsView>([](const auto& open) {
        const auto context = open.uxStateTrigger == Ux::Settings ? std::optional(Ux::Settings) : std::nullopt;
        return Switch{context, Ui::Settings, SettingsViewData{open.uxStateTrigger}};
    });
    RouteWith<CloseSettingsView>([](const auto& close) {
        return close.uxStateTrigger == Ux::Settings ? Switch{Ux::Overview, Ui::MainHud}
                                                    : Switch{{}, Ui::Default};
    });
}

void UxStateManager::ListenToCeremonies() {
    On<OpenCityLevelUpView>(
        [this](const CityLevelUpViewData& level) { OpenCeremony({{}, Ui::CityLevelUp, level}); });
    On<OpenPropertyUnlockCeremonyView>([this] { OpenCeremony({Ux::Overview, Ui::PropertyUnlockCeremony}); });
    On<OpenFeatureUnlockCeremonyView>([this] { OpenCeremony({{}, Ui::FeatureUnlock}); });
    On<OpenNarrativeOutroCeremonyView>([this] { OpenCeremony({{}, Ui::NarrativeOutroCeremony}); });
    On<OpenOrvaneView>([this] { OpenCeremony({Ux::Orvane, Ui::Orvane}); });
    On<OpenPlayerProfileView>([this] { OpenCeremony({Ux::PlayerProfile, Ui::PlayerProfile}); });
    On<TimedPromoCeremonyViewEnter>([this] { OpenCeremony({{}, Ui::TimedPromoCeremony}); });
    On<CascadePromoCeremonyViewEnter>([this] { OpenCeremony({{}, Ui::CascadePromoCeremony}); });
    On<CutsceneViewEnter>([this] { OpenCeremony({{}, Ui::Cutscene}); });
    Route<CutsceneViewExit>({{}, Ui::MainHud});
}

void UxStateManager::ListenToFeatures() {
    Route<AuctionHouseViewEnter>({Ux::AuctionHouse, Ui::AuctionHouseCardSelection});
    Route<OpenStillyardView>({Ux::Stillyard, Ui::Stillyard});
    Route<ChanceDrummetViewEnter>({Ux::ChanceDrummet, Ui::ChanceDrummet});
    Route<OpenLeaderboardView>({Ux::Leaderboard, Ui::Leaderboard});
    RouteWith<OpenPeepThoughtDialogue>([](const auto& open) {
        return Switch{Ux::PeepThoughtDialog, Ui::PeepThoughtDialog,
                      PeepThoughtDialogueViewData{open.data, open.isSatisfied, open.objectiveIcon}};
    });
    On<OpenCityProblemDirect>([this](const auto& open) {
        const Switch target{Ux::CityProblem, Ui::CityProblem, open};
        open.isComplete ? OpenCeremony(target) : SwitchToState(target);  // a solved one is celebrated
    });

    On<MinigameUxStateEnter>([this] {
        // Its scene comes in any case, so no panel of the city may stay.
        isMinigameWaiting = current && EndSelection();
        if (!isMinigameWaiting) SwitchToState({Ux::Minigame});
    });
    RouteWith<ShowMinigameRewardsHudDirectMessage>(
        [](const auto& show) { return Switch{{}, Ui::MinigameRewardHud, show}; });
    Route<HideMinigameRewardsHudDirectMessage>({{}, Ui::MinigameRewardsHidden});
    Route<ForceCloseShopFromMinigameDirectMessage>({{}, Ui::MinigameBackFromShop});
}

void UxStateManager::OnGameStoreOpen() {
    // The way back leads to the HUD, which has no buttons for a building in the hand.
    if (current && current->CurrentUiStateId() == UiStateId::BuildingPlacementUiState) EndSelection();
    SwitchToState({Ux::Shop, Ui::Shop});
}

void UxStateManager::OnGameStoreClose(const std::string& visitedFrom,
                                      std::shared_ptr<GameEntity> selectedBuilding,
                                      Ref<SceneObject> buildingObject) {
    if (selectedBuilding && buildingObject) {
        SwitchToState({Ux::Build, Ui::BuildingSelection,
                       BuildingSelectionEnter{.buildingEntity = selectedBuilding,
                                              .buildingSceneObject = buildingObject}});
    } else if (visitedFrom == "MissionView") {
        SwitchToState({Ux::Mission, Ui::Missions});
    } else if (visitedFrom == "Minigame") {
        SwitchToState({Ux::Minigame, Ui::MinigameBackFromShop});
    } else if (visitedFrom == "AuctionHouse") {
        SwitchToState({Ux::AuctionHouse, Ui::AuctionHouseBiddingRoom});
    } else {
        SwitchToOverviewMainHudState();
        // The player may have come from a panel, by way of a building's card.
        Broadcast(Synchronous(BuildingSelectionExit{}));
        Broadcast(Synchronous(PropertyGridSelectionExit{}));
    }
}

// --- switching ---

std::string UxStateManager::CurrentUxState() const {
    return current ? EnumName(current->Id()) : "";
}

bool UxStateManager::CanSelectBuilding() {
    const Ref<UxStateManager> states = Application::Current().GetWorld().FindFirst<UxStateManager>();
    if (!states || !states->current || !CeremonyQueueServiceProvider::IsIdle()) return false;
    const UxStateId context = states->current->Id();
    if (context == UxStateId::BuildUxState)
        return states->current->CurrentUiStateId() != UiStateId::BuildingPlacementUiState;
    return context == UxStateId::OverviewUxState;
}

void UxStateManager::SwitchToOverviewMainHudState() {
    SwitchToState({Ux::Overview, Ui::MainHud});
}

void UxStateManager::SwitchToState(Switch target) {
    if (!current) return;
    switches.push_back(std::move(target));
    if (switches.size() > 1) return;
    const AtScopeEnd done([this] { switches.clear(); });
    for (; !switches.empty(); switches.pop_front()) {
        const Switch& next = switches.front();
        const auto transition = std::ranges::find_if(UxTransitions(), [&](const UxTransition& way) {
            return way.from == current->Id() && way.trigger == next.context;
        });
        if (transition != UxTransitions().end()) ChangeContext(transition->to);
        if (next.state) current->Trigger(*next.state, next.data);
    }
}

// A ceremony blocks all touches until its view has come, so its message mustn't be lost for want of a transition.
void UxStateManager::OpenCeremony(Switch target) {
    const bool isLoading = !current || current->Id() == UxStateId::DefaultUxState;
    // A selection may end only when the message at hand is done: the ceremony opens in the next frame.
    if (isLoading || !switches.empty() || EndSelection()) {
        waitingCeremony = std::move(target);
        return;
    }
    SwitchToState({target.context});
    if (!current->HasTransition(*target.state)) {
        ChangeContext(UxStateId::OverviewUxState);
        SwitchToOverviewMainHudState();
    }
    SwitchToState(target);
    openedCeremony = {std::move(target), CeremonyQueueServiceProvider::Playing(),
                      current->CurrentUiStateId()};
}

// A panel that is pushed aside doesn't say so, and the city and the top bar would wait for that for ever.
bool UxStateManager::EndSelection() {
    if (current->Id() == UxStateId::PropertyUxState)
        Broadcast(Synchronous(PropertyGridSelectionExit{}));
    else if (current->Id() != UxStateId::BuildUxState)
        return false;
    else if (current->CurrentUiStateId() == UiStateId::BuildingPlacementUiState)
        Broadcast(Synchronous(BuildingPlacementExit{}));
    else
        Broadcast(Synchronous(BuildingSelectionExit{}));
    return true;
}

// A screen that was on its way, such as a building's panel that waits for the camera, may push a ceremony's view
// aside before that has taken its ceremony over. Nobody would end the ceremony then.
void UxStateManager::WatchOpenedCeremony() {
    const std::shared_ptr<ICeremony> playing = CeremonyQueueServiceProvider::Playing();
    if (!playing || playing != openedCeremony->ceremony.lock()) return openedCeremony.reset();
    if (current->CurrentUiStateId() == openedCeremony->state) return;
    openedCeremony->secondsElsewhere += Application::Current().GetClock().DeltaTime();
    if (openedCeremony->secondsElsewhere > LongestCeremonyExit)
        OpenCeremony(std::exchange(openedCeremony, std::nullopt)->target);
}

void UxStateManager::OnUpdate() {
    if (std::exchange(isMinigameWaiting, false)) SwitchToState({Ux::Minigame});
    if (waitingCeremony) OpenCeremony(*std::exchange(waitingCeremony, std::nullopt));
    if (openedCeremony) WatchOpenedCeremony();
}

void UxStateManager::ChangeContext(UxStateId id) {
    if (current) current->End();
    current = &contexts.try_emplace(id, id).first->second;
    current->Begin();
}

}  // namespace Velmora
