/*
 * Turns messages into changes of screen. The Listen methods describe where a message leads as a
 * Switch, with a context, a trigger for the state within it and view data, and SwitchToState
 * queues it for Take. Take passes it to Go or TakeFromAnyScreen, or keeps it in postponed while a
 * ceremony is shown. Go changes the context first and then triggers the state. What can't be taken
 * yet waits in arriving or postponed until OnUpdate sends it through the queue again. The static
 * methods tell other code what the present screen allows.
 */
#include "screens/states/ux_state_manager.h"

#include "engine/base/enum.h"
#include "engine/scene/world.h"
#include "messages/building_selection.h"
#include "messages/ceremonies.h"
#include "messages/feature_views.h"
#include "messages/player.h"
#include "messages/tutorial_proxy.h"
#include "messages/view_data.h"
#include "screens/ceremonies/ceremony_queue_service.h"
#include "screens/states/feature_screens.h"
#include "screens/states/selection_view_data.h"
#include "ui/views/view_manager.h"
#include "world/city/world_building_instance.h"

namespace Velmora {

namespace {

using Ux = UxStateTrigger;
using Ui = UiStateTrigger;

// Kept in the application rather than in a global variable, so each application has its own; the
// manager created last is the one that is found.
struct CurrentUxStateManager {
    Ref<UxStateManager> instance;
};

}  // namespace

Ref<UxStateManager> UxStateManager::ExistingInstance() {
    return Application::Current().Get<CurrentUxStateManager>().instance;
}

void UxStateManager::OnCreated() {
    Application::Current().Get<CurrentUxStateManager>().instance = this;
}

// --- where each message leads: {context, state within it, view data} ---

template <class... Messages>
void UxStateManager::Route(const Switch& target) {
    OnAny<Messages...>([this, target](const auto& message) {
        // A copy for each message, as the target is used again. The type is noted because Take
        // compares it with the ways out of a ceremony.
        Switch next = target;
        next.message = &message.GetType();
        SwitchToState(std::move(next));
    });
}

template <class Message, class Make>
void UxStateManager::RouteWith(Make makeSwitch) {
    // The message's type isn't filled in here. A message that has to count as a way out of a
    // ceremony goes through Route or sets the type itself.
    On<Message>([this, makeSwitch](const Message& message) { SwitchToState(makeSwitch(message)); });
}

template <class Message, class... WaysOut>
void UxStateManager::RouteCeremony(Switch target) {
    target.comesFromAnyScreen = true;
    // The types of the messages that end the ceremony. A target with such a list is treated as a
    // ceremony in TakeFromAnyScreen, one without it isn't.
    target.waysOut = {&TypeOf<WaysOut>()...};
    Route<Message>(target);
}

void UxStateManager::SetupCommunicatorCallback() {
    ListenToCityScreens();
    ListenToCeremonies();
    ListenToFeatures();
    ListenToLoading();
    Route<BuildingPlacementExit, PropertyGridSelectionExit, NeedShortcutViewExit, FeatureLockedViewExit,
          CloseMissionView, WorldMapViewExit, VideoViewExit, NarrativeOutroCeremonyViewExit,
          CityLevelUpViewExit, ExitFeatureUnlockCeremonyView, TimedPromoCeremonyViewExit,
          CascadePromoCeremonyViewExit, AuctionHouseViewExit, ClosePeepThoughtDialogue, MinigameUxStateExit>(
        {Ux::Overview, Ui::MainHud});
    // Sets the message type by hand, since this is also the way out for a problem that is being
    // celebrated.
    On<CloseCityProblemDirect>([this](const auto& close) {
        // It may have opened over the panel of its utility.
        if (current && current->Id() == UxStateId::PropertyUxState) EndSelection();
        SwitchToState({.context = Ux::Overview, .state = Ui::MainHud, .message = &close.GetType()});
    });

    On<GetCurrentUxStateRequest>(
        [this](const auto& request) { Reply(request, {.currentUxState = CurrentUxState()}); });
    On<GetUxStateProxyRequest>([this](const auto& request) { Reply(request, {.proxy = this}); });
}

void UxStateManager::ListenToCityScreens() {
    // Without a context the switch stays in the present one and does something just if the present
    // state has a transition for the trigger.
    Route<MainHudViewEnter>({{}, Ui::MainHud});
    Route<BuildMenuViewEnter, BuildingPlacementExitToMenu>({Ux::Overview, Ui::BuildMenu});
    RouteWith<PropertyInventoryViewEnter>(
        [](const auto& enter) { return Switch{{}, Ui::PropertyInventory, enter}; });
    RouteWith<BigCardViewEnter>([](const auto& enter) {
        return Switch{
            {}, Ui::BigCard, BigCardViewData{enter.gameEntity, enter.bigCardEnterSource, enter.lot}};
    });
    RouteWith<FeatureLockedViewEnter>(
        [](const auto& enter) { return Switch{{}, Ui::FeatureLocked, enter.featureEntity}; });

    RouteWith<BuildingSelectionEnter>(
        [](const auto& enter) { return Switch{Ux::Build, Ui::BuildingSelection, enter}; });
    On<BuildingSelectionExit>([this](const auto& exit) {
        // When the panel closes because placing begins, the placement message makes the switch,
        // and a way to the HUD would get in between.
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
        // Has to come before the Switch is built, which picks the panel by the flag that this
        // fills in.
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
        // The settings have a context of their own only for the trigger Settings. For others, such
        // as WorldMap, they open within the present context, so that what lies below can stay.
        const auto context = open.uxStateTrigger == Ux::Settings ? std::optional(Ux::Settings) : std::nullopt;
        return Switch{context, Ui::Settings, SettingsViewData{open.uxStateTrigger}};
    });
    RouteWith<CloseSettingsView>([](const auto& close) {
        // In the second case the Default trigger leads back within the context from which the
        // settings were opened.
        return close.uxStateTrigger == Ux::Settings ? Switch{Ux::Overview, Ui::MainHud}
                                                    : Switch{{}, Ui::Default};
    });
}

void UxStateManager::ListenToCeremonies() {
    RouteWith<OpenCityLevelUpView>([](const CityLevelUpViewData& level) {
        return Switch{.state = Ui::CityLevelUp,
                      .data = level,
                      .comesFromAnyScreen = true,
                      .waysOut = {&TypeOf<CityLevelUpViewExit>()}};
    });
    // This ceremony has no exit message of its own: the call for the HUD ends it.
    RouteCeremony<OpenPropertyUnlockCeremonyView, MainHudViewEnter>(
        {Ux::Overview, Ui::PropertyUnlockCeremony});
    // Two ways out: its own exit, or the player going on to the achievements.
    RouteCeremony<OpenFeatureUnlockCeremonyView, ExitFeatureUnlockCeremonyView, GoToAchievementsView>(
        {{}, Ui::FeatureUnlock});
    RouteCeremony<OpenNarrativeOutroCeremonyView, NarrativeOutroCeremonyViewExit>(
        {{}, Ui::NarrativeOutroCeremony});
    RouteCeremony<TimedPromoCeremonyViewEnter, TimedPromoCeremonyViewExit>({{}, Ui::TimedPromoCeremony});
    RouteCeremony<CascadePromoCeremonyViewEnter, CascadePromoCeremonyViewExit>(
        {{}, Ui::CascadePromoCeremony});
    RouteCeremony<CutsceneViewEnter, CutsceneViewExit>({{}, Ui::Cutscene});
    Route<CutsceneViewExit>({{}, Ui::MainHud});
}

void UxStateManager::ListenToFeatures() {
    for (const auto& screen : FeatureScreens::All()) {
        screen->listen(Communicator(), [this, screen](const Message& message, const ViewData& data) {
            const Type* const type = &message.GetType();
            // The closing message leads to the HUD and carries its type, so that Take can
            // recognise the end of a feature that is a ceremony.
            if (type == screen->closingMessage)
                return SwitchToState({.context = Ux::Overview, .state = Ui::MainHud, .message = type});
            Switch target{.context = Ux::Feature, .state = Ui::Feature, .data = data, .screen = screen};
            target.comesFromAnyScreen = screen->isCeremony;
            // An ordinary feature gets no ways out and is therefore not remembered as a shown
            // ceremony.
            if (screen->isCeremony) target.waysOut = {screen->closingMessage};
            SwitchToState(std::move(target));
        });
    }
    Route<AuctionHouseViewEnter>({Ux::AuctionHouse, Ui::AuctionHouseCardSelection});
    RouteWith<OpenPeepThoughtDialogue>([](const auto& open) {
        return Switch{Ux::PeepThoughtDialog, Ui::PeepThoughtDialog,
                      PeepThoughtDialogueViewData{open.data, open.isSatisfied, open.objectiveIcon}};
    });
    RouteWith<OpenCityProblemDirect>([](const auto& open) {
        Switch target{Ux::CityProblem, Ui::CityProblem, open};
        if (open.isComplete) {  // it is celebrated
            // Just a completed problem may interrupt other screens; an open one needs a transition
            // from the present context.
            target.comesFromAnyScreen = true;
            target.waysOut = {&TypeOf<CloseCityProblemDirect>()};
        }
        return target;
    });

    // Its scene comes in any case, so no panel of the city may stay.
    Route<MinigameUxStateEnter>({.context = Ux::Minigame, .comesFromAnyScreen = true});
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

void UxStateManager::OnGameStoreClose(ShopOrigin origin, std::shared_ptr<GameEntity> selectedBuilding,
                                      Ref<SceneObject> buildingObject) {
    // A building that was chosen in the store comes before the origin: its panel opens wherever
    // the store was entered from. Both the entity and its object are needed.
    if (selectedBuilding && buildingObject) {
        SwitchToState({Ux::Build, Ui::BuildingSelection,
                       BuildingSelectionEnter{.buildingEntity = selectedBuilding,
                                              .buildingSceneObject = buildingObject}});
    } else if (origin == ShopOrigin::Missions) {
        SwitchToState({Ux::Mission, Ui::Missions});
    } else if (origin == ShopOrigin::Minigame) {
        // The trigger reopens the reward HUD and also makes the context tell the minigame that the
        // player is back.
        SwitchToState({Ux::Minigame, Ui::MinigameBackFromShop});
    } else if (origin == ShopOrigin::AuctionHouse) {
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
    return current ? current->Name() : "";
}

bool UxStateManager::IsInCity() {
    const Ref<UxStateManager> states = ExistingInstance();
    if (!states || !states->current || states->current->CurrentUiStateId() != UiStateId::MainHudUiState)
        return false;
    // A ceremony can be active while the HUD is still the current state, so the state alone
    // doesn't settle it.
    if (CeremonyQueueServiceProvider::IsActiveCeremony()) return false;
    const ViewManager& views = ViewManager::Instance();
    return std::ranges::all_of(views.ActiveViews(), [&](ViewId id) {
        const int layer = views.GetViewLayerId(id);
        // Views from layer 0 up to and including GameplayBlocker leave the city in view. One on a
        // higher or a negative layer means that the player isn't in the city, except for the three
        // named here.
        return (layer >= 0 && layer <= Layer::GameplayBlocker) || id == View::CeremonyBlockerView ||
               id == View::Tutorial || id == View::NotificationDialogView;
    });
}

bool UxStateManager::IsInLesson() {
    const Ref<ITutorialProxy> tutorials = Application::Current().GetWorld().FindFirst<ITutorialProxy>();
    return tutorials && tutorials->IsTutorialOccurring();
}

bool UxStateManager::CanSelectBuilding() {
    const Ref<UxStateManager> states = ExistingInstance();
    if (!states || !states->current || !CeremonyQueueServiceProvider::IsIdle()) return false;
    const UxStateId context = states->current->Id();
    // With a building's panel open, another building may be selected, but not while one is being
    // placed. Outside this context just the overview allows it.
    if (context == UxStateId::BuildUxState)
        return states->current->CurrentUiStateId() != UiStateId::BuildingPlacementUiState;
    return context == UxStateId::OverviewUxState;
}

void UxStateManager::TrySelectBuilding(const Ref<WorldBuildingInstance>& building, BuildUxViewSource source) {
    if (!building || !CanSelectBuilding()) return;
    // The screen isn't changed here; the manager hears this broadcast like other listeners and
    // switches by its route.
    Bus().Broadcast(BuildingSelectionEnter{.buildingEntity = building->Entity(),
                                           .buildingSceneObject = &building->Object(),
                                           .enterBuildingPlacementSource = source});
}

bool UxStateManager::IsPlayerBusy() {
    const Ref<UxStateManager> states = ExistingInstance();
    // Before the first context nothing can keep the player busy.
    if (!states || !states->current) return false;
    switch (states->current->CurrentUiStateId()) {
        case UiStateId::BuildMenuUiState:
        case UiStateId::BigCardUiState:
        case UiStateId::PropertyInventoryState:
        case UiStateId::BuildingSelectionUiState:
        case UiStateId::BuildingPlacementUiState:
        case UiStateId::NeedShortcutUiState:
        case UiStateId::SettingsUiState:  // their button is there in the menu too
        case UiStateId::ShopUiState:
            return true;
        default:
            return false;
    }
}

void UxStateManager::SwitchToOverviewMainHudState() {
    SwitchToState({Ux::Overview, Ui::MainHud});
}

void UxStateManager::SwitchToState(Switch target) {
    // Taking a switch can broadcast messages that lead back here. If A is being taken and causes
    // B, B makes the size 2 and returns at once; the loop below takes it when A is done.
    switches.push_back(std::move(target));
    if (switches.size() > 1) return;
    // If a switch throws, the queue must not stay filled, or each later call would see a size
    // above 1 and return without switching.
    const AtScopeEnd done([this] { switches.clear(); });
    // The front is removed after Take, so that the queue isn't empty while a switch is under way.
    for (; !switches.empty(); switches.pop_front()) Take(switches.front());
}

void UxStateManager::Take(const Switch& next) {
    // Comes before the check for a shown ceremony, so that the message which ends it is itself
    // carried out and not postponed.
    if (std::ranges::count(shownCeremony.waysOut, next.message) > 0) shownCeremony = {};
    // A feature that isn't a ceremony waits while the card pack view holds the same layer, whether
    // that view is open or still waiting.
    if (next.screen && !next.comesFromAnyScreen && SharesLayerWithPacks(*next.screen) &&
        ViewManager::Instance().IsViewAdded(View::CardPackOpeningPreloadView))
        return postponed.push_back(next);
    // During a ceremony, screens to be opened are collected for later. A call for the HUD empties
    // that list instead: if a mission was postponed and its closing message follows, the mission
    // doesn't open afterwards.
    if (!IsCeremonyShown())
        next.comesFromAnyScreen ? TakeFromAnyScreen(next) : Go(next);
    else if (next.state == Ui::MainHud)
        postponed.clear();  // the screen that it would close hasn't opened
    else
        postponed.push_back(next);
}

// Either would push the other aside, and then nothing would lead on.
bool UxStateManager::SharesLayerWithPacks(const FeatureScreen& screen) {
    const ViewManager& views = ViewManager::Instance();
    return views.GetViewLayerId(ViewIdOf(screen.view)) ==
           views.GetViewLayerId(View::CardPackOpeningPreloadView);
}

void UxStateManager::TakeFromAnyScreen(Switch next) {
    if (!next.waysOut.empty()) {
        const std::shared_ptr<ICeremony> playing = CeremonyQueueServiceProvider::Playing();
        if (next.ceremony && next.ceremony != playing) return;  // it ended while this was waiting
        // Remembers which ceremony this screen belongs to. The first time there is nothing to
        // compare; after a wait in arriving, a different one playing means that the screen comes
        // too late and is dropped.
        next.ceremony = playing;
    }
    // A selection may end only when the message at hand is done.
    const bool isLoading = !current || current->Id() == UxStateId::DefaultUxState;
    // The order matters: without a context, EndSelection must not be called. When it has ended a
    // selection, the way to the HUD is still in the queue, so the new screen waits for OnUpdate
    // and comes after it.
    if (isLoading || EndSelection()) return arriving.push_back(std::move(next));
    // With neither a way to the context nor a transition within the present one, Go would do
    // nothing. The overview's HUD serves as a stop from which the screen can be reached.
    if (!FindTransition(next) && !(next.state && current->HasTransition(*next.state))) {
        ChangeContext(UxStateId::OverviewUxState);
        Go({Ux::Overview, Ui::MainHud});
    }
    Go(next);
    // Noted after the screen has been switched, and just for ceremonies. From here on Take holds
    // other screens back.
    if (!next.waysOut.empty()) shownCeremony = std::move(next);
}

void UxStateManager::Go(const Switch& next) {
    if (!current) return;
    // The context changes first, so that the trigger below reaches the new one and starts from its
    // default state.
    if (const UxTransition* const way = FindTransition(next)) ChangeContext(way->to, next.screen);
    // Outside features both are null and match. If there was no way to a feature's context, they
    // differ, and its trigger doesn't reach the context that stayed.
    if (next.state && next.screen == current->Screen()) current->Trigger(*next.state, next.data);
}

const UxTransition* UxStateManager::FindTransition(const Switch& next) const {
    const auto way = std::ranges::find_if(UxTransitions(), [&](const UxTransition& each) {
        // An empty context equals no trigger, so a switch without one finds no way and stays where
        // it is. Callers make sure that there is a current context.
        return each.from == current->Id() && each.trigger == next.context;
    });
    return way == UxTransitions().end() ? nullptr : &*way;
}

bool UxStateManager::IsCeremonyShown() const {
    // Compares the ceremony itself, so the hold ends when the queue moves on to another one or to
    // none, even if no way out was reported.
    return shownCeremony.ceremony && shownCeremony.ceremony == CeremonyQueueServiceProvider::Active();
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

void UxStateManager::OnUpdate() {
    // The list is emptied before its switches are taken. One that has to wait again lands in the
    // new list and gets its turn at the next update, not in this loop.
    for (const Switch& next : std::exchange(arriving, {})) SwitchToState(next);
    if (postponed.empty() || !CeremonyQueueServiceProvider::IsIdle()) return;
    // Taken in the order in which they came. If one of them must wait for a card pack, it goes
    // back into the emptied list.
    for (const Switch& next : std::exchange(postponed, {})) SwitchToState(next);
}

void UxStateManager::ChangeContext(UxStateId id, const std::shared_ptr<const FeatureScreen>& screen) {
    if (current) current->End();
    // A context is made the first time it is needed and found again later, with the view data of
    // its states. Features are told apart by the name of their state, because they share one
    // context id.
    current = &contexts.try_emplace(screen ? screen->state : EnumName(id), id, screen).first->second;
    // Runs after the old context has ended, so views that both of them use are removed and then
    // added anew.
    current->Begin();
}

}  // namespace Velmora
