#include "screens/hud/city_hud_view.h"

#include "core/actions/game_action_message.h"
#include "core/analytics/analytics_message.h"
#include "core/ids/consts_filter.h"
#include "core/loading/loading_messages.h"
#include "engine/animation/animator.h"
#include "engine/app/application.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/control.h"
#include "engine/ui/ui_rect.h"
#include "messages/city_problems.h"
#include "messages/content_access.h"
#include "messages/dialogs.h"
#include "messages/input_blocking.h"
#include "messages/navigation.h"
#include "messages/properties.h"
#include "messages/shop_timers.h"
#include "messages/tooltips.h"
#include "screens/ceremonies/feature_ceremonies.h"
#include "screens/hud/burger_menu_button.h"
#include "screens/hud/promo_buttons.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/access/unlockability_module.h"
#include "ui/back_button/ui_message_utils.h"

namespace Velmora {

void CityHudView::Describe(Description& view) {
    using Self = CityHudView;
    view.Add<&Self::buildMenuButton, &Self::propertiesButton, &Self::cityProblemsButton,
             &Self::storyMissionsButton, &Self::airportButton, &Self::storeButton, &Self::leaderboardButton,
             &Self::chanceDrummetButton, &Self::stillyardButton, &Self::orvaneButton, &Self::airportFeature,
             &Self::auctionHouseFeature>();
    view.AddOptional<&Self::venturesFeature>();
    view.Add<&Self::cityProblemsFeature, &Self::burgerMenuFeature, &Self::chanceDrummetFeature,
             &Self::stillyardFeature, &Self::orvaneFeature, &Self::leaderboardFeature>();
    view.AddOptional<&Self::gameStoreFeature>();
    view.Add<&Self::burgerMenuButton, &Self::timedPromoButtonCarousel, &Self::timedPromoUIAnchor>();
}

void CityHudView::SetupCommunicatorCallback() {
    On<GetGameplayBlockerResponse>(
        [this](const GetGameplayBlockerResponse& response) { blocker = response.blocker; });
    On<GetCeremonyQueueResponse>(
        [this](const GetCeremonyQueueResponse& response) { ceremonyQueue = response.ceremonyQueue; });
    On<DispatchShopBackendConnectionMessage>(
        [this](const DispatchShopBackendConnectionMessage& shop) { isShopConnected = shop.isShopConnected; });
    On(&CityHudView::OnFeatureStates);
    On<UnlockabilitySatisfied>([this](const UnlockabilitySatisfied& message) {
        SetFeatureUnlocked(*message.gameEntity, true);
        ShowUnlockedFeatures();
    });
    On<TogglePropertySelectionMode>(
        [this] { proximitySelectionModeActivated = !proximitySelectionModeActivated; });
    On(&CityHudView::OnGameAction);
    OnAny<ShowCityProblemHudButtonDirect, HideCityProblemHudButtonDirect>([] {});
    On<StartCityProblem>([this] { uiBlockedTimer = CITYPROBLEM_COOLDOWN; });
    On<GameLoadingUnloadMinigameFinishedNotice>([this] {
        uiBlockedTimer = INITIAL_COOLDOWN;
        multiActionCooldown.ReactivateCooldown();
    });
    SetupPromotionCallbacks();
    narrativeMissionButtonHandler.SetCommunicator(Communicator());
}

void CityHudView::OnCreated() {
    unlockables = {{ConstsFilter::AirportFeature, airportFeature},
                   {ConstsFilter::AuctionHouseFeature, auctionHouseFeature},
                   {ConstsFilter::VenturesFeature, venturesFeature},
                   {ConstsFilter::ServicesFeature, cityProblemsFeature},
                   {ConstsFilter::ChanceDrummetFeature, chanceDrummetFeature, true},
                   {ConstsFilter::StillyardFeature, stillyardFeature, true},
                   {ConstsFilter::OrvaneFeature, orvaneFeature, true},
                   {ConstsFilter::VuruvodirFeature, leaderboardFeature}};
    if (gameStoreFeature) gameStoreFeature->SetActive(false);
    WireButtons();

    std::vector<UniqueId> features;
    for (const Unlockable& unlockable : unlockables) features.push_back(unlockable.feature);
    Send(RequestEntities<CityHUDFeatureUnlock>(std::move(features), TagMatchResultType::MatchExact));
    Send(GetGameplayBlockerRequest{});
    Send(GetCeremonyQueueRequest{});
    Send(RequestShopBackendConnectionMessage{});
}

void CityHudView::TransitionIn() {
    multiActionCooldown.ReactivateCooldown();
    Send(RequestIsPromoUIDisabled{});
    Send(ShopEpochTimerPromoRequest{});
    if (blocker) blocker->KeepAlive();
}

void CityHudView::TransitionOut(ViewActionComplete onOutComplete) {
    uiBlockedTimer = 0;
    BaseView::TransitionOut(std::move(onOutComplete));
}

void CityHudView::OnDisabled() {
    Broadcast(CloseBurgerMenu{});
}

void CityHudView::OnUpdate() {
    if (uiBlockedTimer <= 0) return;
    uiBlockedTimer -= Application::Current().GetClock().DeltaTime();
    if (blocker) blocker->KeepAlive();
}

void CityHudView::OnAndroidBackButtonPressed(bool) {
    if (AcceptsTaps()) UIMessageUtils::SendCloseAppRequest();
}

bool CityHudView::AcceptsTaps() const {
    return ceremonyQueue && !ceremonyQueue->IsOccupied();
}

void CityHudView::OnGameAction(const GameActionMessage& action) {
    if (action.Tags().empty()) return;
    for (const Tag ofTheCity : {Tags::GameCamera, Tags::Property, Tags::WorldDoober}) {
        if (UniqueId::Match(ofTheCity, action.Tags().back()).MatchExactly())
            return Broadcast(CloseBurgerMenu{});
    }
}

void CityHudView::OnFeatureStates(const CityHUDFeatureUnlock& response) {
    for (const auto& feature : response.content)
        SetFeatureUnlocked(*feature, feature->Require<UnlockabilityModule>().Satisfied());
    ShowUnlockedFeatures();
}

void CityHudView::SetFeatureUnlocked(const GameEntity& feature, bool isUnlocked) {
    const auto entry = std::ranges::find_if(unlockables, [&](const Unlockable& unlockable) {
        return unlockable.feature.Match(feature.ContentId()).MatchExactly();
    });
    if (entry != unlockables.end()) entry->isUnlocked = isUnlocked;
}

void CityHudView::ShowUnlockedFeatures() {
    bool needsBurgerMenu = false, hasBurgerMenuChanged = false;
    for (const auto& [feature, root, isInBurgerMenu, isUnlocked] : unlockables) {
        if (!root) continue;
        needsBurgerMenu |= isInBurgerMenu && isUnlocked;
        hasBurgerMenuChanged |= isInBurgerMenu && root->IsActiveSelf() != isUnlocked;
        root->SetActive(isUnlocked);
    }
    if (hasBurgerMenuChanged && burgerMenuFeature->IsActive()) burgerMenuButton->UpdateAllNotifications();
    burgerMenuFeature->SetActive(needsBurgerMenu);
}

void CityHudView::WireButtons() {
    const auto foldingMenu = [this](auto action) {
        return [this, action] {
            action();
            Broadcast(CloseBurgerMenu{});
        };
    };
    Wire(*buildMenuButton, [this] { OpenBuildMenu(); }, PlayerAction::BuildMenuHudButtonPressed);
    Wire(*stillyardButton, foldingMenu([this] { Broadcast(OpenStillyardView{}); }),
         PlayerAction::StillyardHudButtonPressed);
    Wire(*orvaneButton,
         foldingMenu([this] { Send(EnqueueCeremony{.ceremony = std::make_shared<OrvaneCeremony>()}); }));
    Wire(*storeButton, [this] {
        if (!CheckShopConnection()) return;
        Broadcast(OpenShopView{.tab = GameStoreTabTypeEnum::CardPack, .visitedFrom = "BottomHud"});
        Broadcast(CloseBurgerMenu{});
    });
    const auto selectLot = [this] {
        proximitySelectionModeActivated ? Send(SelectClosestProperty{}) : Send(SelectFirstProperty{});
    };
    Wire(*propertiesButton, foldingMenu(selectLot), PlayerAction::PropertiesHudButtonPressed);
    const auto selectUtility = [this] {
        proximitySelectionModeActivated ? Send(SelectClosestUtility{}) : Send(SelectFirstUtility{});
    };
    Wire(*cityProblemsButton, foldingMenu(selectUtility), PlayerAction::CityProblemsHudButtonPressed);
    const auto openMissions = [this] {
        ScheduleUiInputPause::Schedule();
        narrativeMissionButtonHandler.DispatchNarrativePeepStoryRequest();
    };
    Wire(*storyMissionsButton, foldingMenu(openMissions), PlayerAction::MissionMenuHudButtonPressed);
    Wire(*chanceDrummetButton, foldingMenu([this] { Send(ChanceDrummetViewEnter{}); }),
         PlayerAction::ChanceAndDrummetHudButtonPressed);
    Wire(*airportButton, foldingMenu([this] { Send(WorldMapViewEnter{.isLoadingScene = true}); }),
         PlayerAction::AirportHudButtonPressed);
    Wire(
        *leaderboardButton, [this] { Broadcast(OpenLeaderboardView{}); },
        PlayerAction::LeaderboardHudButtonPressed);
}

void CityHudView::Wire(Button& button, std::function<void()> action, PlayerAction firstInteraction) {
    SceneObject& object = button.Object();
    multiActionCooldown.AddAction(object, [this, &object, action = std::move(action), firstInteraction] {
        if (!AcceptsTaps()) return;
        if (const auto animator = object.Get<Animator>()) animator->SetTrigger(BUTTON_CLICK_TRIGGER);
        action();
        if (firstInteraction != PlayerAction::None)
            AnalyticsFirstInteraction::SendEventIfFirstOccurence(firstInteraction);
    });
    button.clicked.Add(this, [this, &object] { multiActionCooldown.ExecuteIfAllowed(object); });
}

void CityHudView::OpenBuildMenu() {
    Send(BuildMenuViewEnter{});
    Broadcast(CloseBurgerMenu{});
}

bool CityHudView::CheckShopConnection() {
    if (isShopConnected) return true;
    DirectNotification::SendDefault(SHOP_CONNECTION_ERROR);
    AnalyticsMessage::Send(std::make_shared<AnalyticsShopConnectionFailure>(""));
    return false;
}

}  // namespace Velmora
