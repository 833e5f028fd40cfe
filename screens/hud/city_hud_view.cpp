/*
 * Runs the city's HUD: which feature tiles show, what a tap does and when taps are held back.
 * OnCreated asks for the blocker, the ceremony queue, the shop connection and the feature states,
 * and the callbacks store the replies, so code that uses them must cope with their absence.
 * Changes of unlock state go to the tiles and then to ShowBoard. Buttons given to Wire pass a
 * cooldown and AcceptsTaps before they act, while uiBlockedTimer makes OnUpdate keep the blocker
 * alive.
 */
#include "screens/hud/city_hud_view.h"

#include "core/actions/game_action_message.h"
#include "core/analytics/analytics_message.h"
#include "core/loading/loading_messages.h"
#include "engine/animation/animator.h"
#include "engine/app/application.h"
#include "engine/input/input.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/control.h"
#include "engine/ui/ui_rect.h"
#include "messages/ceremonies.h"
#include "messages/city_problems.h"
#include "messages/content_access.h"
#include "messages/dialogs.h"
#include "messages/input_blocking.h"
#include "messages/navigation.h"
#include "messages/properties.h"
#include "messages/shop_timers.h"
#include "messages/tooltips.h"
#include "screens/hud/burger_menu_button.h"
#include "screens/hud/feature_tile.h"
#include "screens/hud/promo_buttons.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/access/unlockability_module.h"
#include "ui/back_button/ui_message_utils.h"

namespace Velmora {

void CityHudView::Describe(Description& view) {
    using Self = CityHudView;
    view.Add<&Self::burgerMenuButton, &Self::timedPromoButtonCarousel, &Self::timedPromoUIAnchor,
             &Self::tileRows, &Self::otherParts>();
    view.AddOperation<&Self::OpenBuildMenu, &Self::OpenShop, &Self::SelectLot, &Self::SelectUtility,
                      &Self::OpenMissions, &Self::OpenWorldMap>();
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
        ShowBoard();
    });
    // Each message flips the mode, which decides whether SelectLot and SelectUtility ask for the
    // closest or the first one.
    On<TogglePropertySelectionMode>(
        [this] { proximitySelectionModeActivated = !proximitySelectionModeActivated; });
    On(&CityHudView::OnGameAction);
    // The tile of the city's services follows its feature alone.
    OnAny<ShowCityProblemHudButtonDirect, HideCityProblemHudButtonDirect>([] {});
    On<StartCityProblem>([this] { uiBlockedTimer = CITYPROBLEM_COOLDOWN; });
    On<GameLoadingUnloadMinigameFinishedNotice>([this] {
        uiBlockedTimer = INITIAL_COOLDOWN;
        ComeBack();
    });
    On<CardPackOpeningFadesOut>(&CityHudView::ComeBack);
    SetupPromotionCallbacks();
    narrativeMissionButtonHandler.SetCommunicator(Communicator());
}

void CityHudView::OnCreated() {
    std::vector<UniqueId> features;
    // Inactive tiles are collected too, since SetFeatureUnlocked looks in this list for tiles to
    // unlock later.
    tiles = Object().GetAllBelow<FeatureTile>(Include::Inactive);
    for (const Ref<FeatureTile>& tile : tiles) {
        // Tiles without a feature are left out of the request, so no reply changes their state.
        if (!tile->Feature().IsEmpty()) features.push_back(tile->Feature());
        if (tile->LeadsSomewhere()) Wire(*tile->Object().Get<Button>(), [tile] { tile->Press(); });
    }
    Send(RequestEntities<CityHUDFeatureUnlock>(std::move(features), TagMatchResultType::MatchExact));
    Send(GetGameplayBlockerRequest{});
    Send(GetCeremonyQueueRequest{});
    Send(RequestShopBackendConnectionMessage{});
}

// At first the buttons rest, since a second tap may still be meant for what has just closed. They fade in meanwhile:
// what can be seen can be used.
void CityHudView::ComeBack() {
    multiActionCooldown.ReactivateCooldown();
    CanvasGroup& group = *Object().Get<CanvasGroup>();
    group.SetOpacity(0);
    // A fade still running would go on setting the same opacity as the new one.
    fadingIn.Kill();
    // With InQuad the opacity is the square of the time passed: after INITIAL_COOLDOWN it is (1 /
    // 1.4)², about 0.51, and it is full at 1.4 times that span.
    fadingIn = GetTweens()
                   .To(&group, &CanvasGroup::Opacity, &CanvasGroup::SetOpacity, 1.0f, INITIAL_COOLDOWN * 1.4f)
                   .SetEase(Ease::InQuad)
                   .SetUnscaled();
}

void CityHudView::TransitionIn() {
    ComeBack();
    Send(RequestIsPromoUIDisabled{});
    Send(ShopEpochTimerPromoRequest{});
    // The city can be seen before the HUD has arrived, and a tap on it mustn't be cut off.
    const bool isTouched = std::ranges::any_of(Application::Current().Get<Input>().Touches(), &Touch::IsDown);
    if (blocker && !isTouched) blocker->KeepAlive();
}

void CityHudView::TransitionOut(ViewActionComplete onOutComplete) {
    // A HUD on its way out must not go on keeping the blocker alive from OnUpdate.
    uiBlockedTimer = 0;
    BaseView::TransitionOut(std::move(onOutComplete));
}

void CityHudView::OnDisabled() {
    Broadcast(CloseBurgerMenu{});
}

void CityHudView::Measure() {
    // Returning before the list is cleared keeps the areas measured last, instead of reporting an
    // empty screen at the start of a fade.
    if (Object().Get<CanvasGroup>()->Opacity() == 0) return;  // they are about to come back
    covered.clear();
    const auto add = [&](const SceneObject& part) {
        // A part that is inactive, or that has no opacity where it stands, covers nothing.
        if (part.IsActive() && CanvasGroup::OpacityAt(part) > 0)
            covered.push_back(part.GetRect()->ScreenArea());
    };
    // The children are measured one by one rather than the row as a whole, so the gaps between
    // them don't count as covered.
    for (const Ref<SceneObject>& row : tileRows) {
        for (int i = 0; i < row->ChildCount(); ++i) add(row->Child(i));
    }
    for (const Ref<SceneObject>& part : otherParts) add(*part);
}

void CityHudView::OnUpdate() {
    Measure();
    if (uiBlockedTimer <= 0) return;
    uiBlockedTimer -= Application::Current().GetClock().DeltaTime();
    // Also reached in the frame in which the timer runs out: with 0.02 left and a step of 0.03 it
    // falls to -0.01, the blocker is kept alive once more, and the next frame returns above.
    if (blocker) blocker->KeepAlive();
}

void CityHudView::OnAndroidBackButtonPressed(bool) {
    if (AcceptsTaps()) UIMessageUtils::SendCloseAppRequest();
}

// Until the ceremony queue has been received no tap is accepted, and neither is the back button.
bool CityHudView::AcceptsTaps() const {
    return ceremonyQueue && !ceremonyQueue->IsOccupied();
}

void CityHudView::OnGameAction(const GameActionMessage& action) {
    // Reading the last tag below needs at least one.
    if (action.Tags().empty()) return;
    // Just the last tag is compared; an action that ends in one of these three folds the menu.
    for (const Tag ofTheCity : {Tags::GameCamera, Tags::Property, Tags::WorldDoober}) {
        if (UniqueId::Match(ofTheCity, action.Tags().back()).MatchExactly())
            return Broadcast(CloseBurgerMenu{});
    }
}

void CityHudView::OnFeatureStates(const CityHUDFeatureUnlock& response) {
    for (const auto& feature : response.content)
        SetFeatureUnlocked(*feature, feature->Require<UnlockabilityModule>().Satisfied());
    ShowBoard();
}

// Goes through all tiles without stopping at a match, as several may carry the same feature.
void CityHudView::SetFeatureUnlocked(const GameEntity& feature, bool isUnlocked) {
    for (const Ref<FeatureTile>& tile : tiles) {
        if (tile->Feature().Match(feature.ContentId()).MatchExactly()) tile->SetUnlocked(isUnlocked);
    }
}

// It folds the tiles below it into one, which is there as soon as one of them is.
void CityHudView::ShowBoard() {
    SceneObject& board = burgerMenuButton->Object();
    const bool isNeeded = std::ranges::any_of(tiles, [](const Ref<FeatureTile>& tile) {
        // Asks for the tile's own flag, not whether it is active in the scene: below a hidden
        // board no tile is, so the board could never come back. GetAbove leaves out tiles that
        // aren't in the menu.
        return tile->Object().IsActiveSelf() && tile->Object().GetAbove<BurgerMenuButton>();
    });
    // A board already on needs its count refreshed after a change of tiles; one that is switched
    // on below refreshes itself in OnEnabled.
    if (board.IsActive()) burgerMenuButton->UpdateAllNotifications();
    board.SetActive(isNeeded);
}

// --- what a tap does ---

void CityHudView::Wire(Button& button, std::function<void()> action) {
    SceneObject& object = button.Object();
    multiActionCooldown.AddAction(object, [this, &object, action = std::move(action)] {
        // Checked when the tap is carried out, since a ceremony may have begun since the button
        // was wired.
        if (!AcceptsTaps()) return;
        // The animator is optional; a button without one still acts.
        if (const auto animator = object.Get<Animator>()) animator->SetTrigger(BUTTON_CLICK_TRIGGER);
        action();
        // A second tap mustn't close what slides in.
        ScheduleUiInputPause::Schedule(UiInputPauseDuration::HalfSecond);
        Broadcast(CloseBurgerMenu{});
    });
    button.clicked.Add(this, [this, &object] { multiActionCooldown.ExecuteIfAllowed(object); });
}

void CityHudView::OpenBuildMenu() {
    Send(BuildMenuViewEnter{});
}

void CityHudView::OpenShop() {
    if (CheckShopConnection())
        Broadcast(OpenShopView{.tab = GameStoreTabTypeEnum::CardPack, .visitedFrom = "BottomHud"});
}

void CityHudView::SelectLot() {
    proximitySelectionModeActivated ? Send(SelectClosestProperty{}) : Send(SelectFirstProperty{});
}

void CityHudView::SelectUtility() {
    proximitySelectionModeActivated ? Send(SelectClosestUtility{}) : Send(SelectFirstUtility{});
}

void CityHudView::OpenMissions() {
    ScheduleUiInputPause::Schedule();
    narrativeMissionButtonHandler.DispatchNarrativePeepStoryRequest();
}

void CityHudView::OpenWorldMap() {
    Send(WorldMapViewEnter{.isLoadingScene = true});
}

// Answers from the last connection message received. A failure shows a notification and sends an
// analytics event, so callers simply do nothing on false, and it should be called for a tap rather
// than polled.
bool CityHudView::CheckShopConnection() {
    if (isShopConnected) return true;
    DirectNotification::SendDefault(SHOP_CONNECTION_ERROR);
    AnalyticsMessage::Send(std::make_shared<AnalyticsShopConnectionFailure>(""));
    return false;
}

}  // namespace Velmora
