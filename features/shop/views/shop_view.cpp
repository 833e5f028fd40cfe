/*
 * Opens the shop hidden behind a loading view and shows it once its data has come. OnCreated makes
 * the tabs and starts loading three sprite libraries, TransitionIn sends the requests, and
 * OnUpdate waits for both before FinalizeInitialization builds the pages, or closes the shop when
 * patience runs out. After that, messages drive the view: they update timers, notification marks
 * and ad banners through the lookups that ShopPages fills, and hide the view during ceremonies.
 * The open tab is kept in viewData.tab, and isInitialized decides whether the view may be seen at
 * all.
 */
#include "features/shop/views/shop_view.h"

#include "core/analytics/analytics_message.h"
#include "core/synchronization/synchronization_messages.h"
#include "engine/assets/field_kinds.h"
#include "engine/assets/template.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/ui_rect.h"
#include "features/shop/service/shop_utils.h"
#include "features/shop/widgets/shop_tabs.h"
#include "features/shop/widgets/timed_widgets.h"
#include "messages/analytics_events.h"
#include "messages/backend.h"
#include "messages/ceremonies.h"
#include "messages/currency.h"
#include "messages/dialogs.h"
#include "messages/input_blocking.h"
#include "messages/navigation.h"
#include "messages/player.h"
#include "messages/player_action.h"
#include "messages/rewards.h"
#include "messages/tutorials.h"
#include "services/audio/audio_service.h"
#include "simulation/modules/shop/promotion_modules.h"
#include "ui/back_button/ui_message_utils.h"
#include "ui/frames/view_frame.h"
#include "ui/libraries/sprite_library.h"
#include "ui/text/localized_text.h"

namespace Velmora {
namespace {

void ReportVisit(ShopTabType::Enum tab, const std::string& origin) {
    AnalyticsMessage::Send(std::make_shared<AnalyticsStorePageVisited>(std::string(EnumName(tab)), origin));
}

}  // namespace

void ShopView::Describe(Description& view) {
    using Self = ShopView;
    view.Add<&Self::tabRoot, &Self::tabButtonRoot, &Self::closeButton, &Self::softCurrencyText,
             &Self::hardCurrencyText, &Self::softCurrencyGroup, &Self::hardCurrencyGroup,
             &Self::containerGroup, &Self::shopTabBlueprint, &Self::shopTabButtonBlueprint, &Self::blueprints,
             &Self::marketTabButtonKey, &Self::realCurrencyTabButtonKey, &Self::softCurrencyTabButtonKey,
             &Self::cardsTabButtonKey, &Self::currencyLoop>();
}

// A message can name an offer that has no widget here, so the ids are looked up with contains
// before at, which would throw.
void ShopView::SetupCommunicatorCallback() {
    On<ShopFreePackTimerResponseMessage>(
        [this](const auto& item) { UpdateFreeTimers(item.itemId, item.timer, item.status); });
    On<ShopTimedItemStatusBroadcast>([this](const auto& item) {
        UpdateFreeTimers(item.timedItemUniqueId, item.timer, item.timedItemStatus);
    });
    // Merges instead of replacing: an id that the broadcast leaves out keeps its last status.
    On<ShopAllFreeItemStatusBroadcast>([this](const ShopAllFreeItemStatusBroadcast& all) {
        for (const auto& [id, status] : all.freeItemStatuses) freeItemStatuses[id] = status;
        UpdateNotifications();
    });
    On<ShopPromoItemEpochTimerResponseMessage>([this](const auto& special) {
        if (pages.promoTimerElements.contains(special.itemId))
            pages.promoTimerElements.at(special.itemId)->UpdateTimer(special.timer);
    });
    On(&ShopView::OnAdClaimEnded);
    // A response that carries no promotion, or one that was not purchased, leaves the shop open.
    On<ShopTryTimedPromoPurchaseRealCurrencyResponse>([this](const auto& response) {
        if (response.shopTimedPromo && response.shopTimedPromo->purchased) CloseShop();
    });
    On<RefreshDailyRotationCardsMessage>([this] { pages.RefreshDailyRotationCards(); });
    On<ActiveCeremonyStarted>([this] { StepAside(true); });
    On<AllCeremoniesCompleted>([this] {
        StepAside(false);
        RequestAllTimedElementsStatus();
    });
    ListenToTutorial();
}

void ShopView::ListenToTutorial() {
    // A tutorial may ask before the pages exist. Its request is then kept, and
    // FinalizeInitialization replies to it.
    On<WaitShopInitializeRequest>([this](const WaitShopInitializeRequest& request) {
        if (isInitialized) return Reply(request);
        waitShopInitializeRequest = Keep(request);
    });
    On<LockScrollersRequest>([this](const LockScrollersRequest& request) {
        if (pages.freePackShopTabPage)
            pages.shopTabs.at(viewData.tab)
                ->LockScrollListOnFreeCardPackPage(*pages.freePackShopTabPage, request);
    });
    On<UnlockScrollersRequest>([this](const UnlockScrollersRequest& request) {
        pages.shopTabs.at(viewData.tab)->UnlockScrollListOnFreeCardPackPage(request);
    });
}

// --- opening ---

void ShopView::OnCreated() {
    closeButton->clicked.Add(this, &ShopView::CloseShop);
    // isInitialized is still false, so the view stays transparent and lets touches through until
    // loading has finished.
    StepAside(true);
    InitTabs();
    LoadSpriteLibraries();
}

// Fills shopTabs and shopTabButtons with the same four keys. ToggleTabs relies on this when it
// walks the buttons and looks up the tab of each with at.
void ShopView::InitTabs() {
    const std::pair<ShopTabType::Enum, std::string> TABS[] = {
        {ShopTabType::Market, marketTabButtonKey},
        {ShopTabType::RealCurrency, realCurrencyTabButtonKey},
        {ShopTabType::SoftCurrency, softCurrencyTabButtonKey},
        {ShopTabType::Cards, cardsTabButtonKey}};
    for (const auto& [tab, key] : TABS) {
        pages.shopTabs[tab] = shopTabBlueprint->Instantiate(&*tabRoot).Get<ShopTab>();
        shopTabButtons[tab] = shopTabButtonBlueprint->Instantiate(&*tabButtonRoot).Get<ShopTabButton>();
        // A tap is reported with "ShopView" as its origin, while TransitionIn reports the opening
        // visit with visitedFrom.
        shopTabButtons[tab]->Init(tab, key, [this](ShopTabType::Enum tapped) {
            ToggleTabs(tapped);
            ReportVisit(tapped, "ShopView");
        });
    }
}

// library refers to a member of pages and not to a local, so the callback may run after this
// method has returned. These loads are not part of answers, which is why OnUpdate checks the three
// refs itself.
void ShopView::LoadSpriteLibraries() {
    const auto load = [this](std::string_view id, Ref<SpriteLibraryInstance>& library) {
        SpriteLibraryInstanceExtensions::LoadNewSpriteLibrary(
            *this, UniqueId(id), [&library](SpriteLibraryInstance& loaded) { library = &loaded; });
    };
    load(SpriteLibraryConsts::ShopCurrency, pages.currencySpriteLibrary);
    load(SpriteLibraryConsts::ShopItems, pages.itemSpriteLibrary);
    load(SpriteLibraryConsts::ShopHeaders, pages.headerSpriteLibrary);
}

void ShopView::TransitionIn() {
    isLoading = true;
    Broadcast(OpenBackendLoadingView{});
    pages.offers.Ask(answers);
    answers.Ask(PlayerProxyRequest{}, [this](const auto& answer) { pages.player = answer.playerProxy; });
    answers.Ask(GetInputBlockerProxyRequest{},
                [this](const auto& answer) { pages.inputBlocker = answer.proxy; });
    answers.Ask(RequestEntities({UniqueId::Create<Tags::ShopPageHeader>()}, TagMatchResultType::MatchPartial),
                [this](const GameEntityByIdResponse& headers) { pages.shopPageHeaders = headers.content; });
    // This just sets a flag, because the sprite libraries may still be loading when the last
    // answer comes. OnUpdate decides when to go on.
    answers.WhenAllAnswered([this] { hasAnswers = true; });
    // Sent at the start of loading, so a visit that ends in a timeout is reported too.
    ReportVisit(viewData.tab, viewData.visitedFrom);
    AnalyticsFirstInteraction::SendEventIfFirstOccurence(PlayerAction::StoreOpened);
}

void ShopView::OnUpdate() {
    if (!isLoading) return;
    // Tested before the time limit, so data that arrives in the last frame still opens the shop.
    if (hasAnswers && pages.currencySpriteLibrary && pages.itemSpriteLibrary && pages.headerSpriteLibrary)
        return FinalizeInitialization();
    // Unscaled time keeps running when the game's time scale is slowed or stopped, so the wait
    // still comes to an end.
    secondsLoading += Application::Current().GetClock().UnscaledDeltaTime();
    if (secondsLoading < ShopOffers::Patience) return;
    DirectNotification::SendDefault(ShopUtils::NotConnectedKey);
    CloseShop();
}

// Reached on success, on closing and on destruction. The exchange makes repeated calls harmless:
// the first finds isLoading true and takes down the loading view, later ones find it false.
void ShopView::EndLoading() {
    answers.Clear();
    if (std::exchange(isLoading, false)) Broadcast(CloseBackendLoadingView{});
}

// The order matters. StepAside would keep the view hidden if isInitialized were not set first,
// InitCounters needs the player from the answers, and Build has to fill the tabs before ToggleTabs
// lays one out.
void ShopView::FinalizeInitialization() {
    EndLoading();
    isInitialized = true;
    StepAside(false);
    Object().Get<ViewFrame>()->PlayIn();
    InitCounters();
    pages.Build({.blueprints = &blueprints,
                 .communicator = &Communicator(),
                 .softCurrencyGroup = softCurrencyGroup,
                 .hardCurrencyGroup = hardCurrencyGroup,
                 .hasMainCity = viewData.origin != ShopOrigin::Minigame,
                 .tabsToDisable = viewData.tabsToDisable});
    ToggleTabs(viewData.tab);
    for (const ShopTabType::Enum tab : viewData.tabsToDisable) shopTabButtons.at(tab)->DisableButton();
    // The exchange clears the slot, and the pointer it returns keeps the request alive until Reply
    // is done. This comes last, so a waiting tutorial finds the start tab filled.
    if (waitShopInitializeRequest) Reply(*std::exchange(waitShopInitializeRequest, nullptr));
}

// The number on screen trails the wallet: a balance change starts a tween to the new amount, and
// the tween's steps come back through onValueUpdated to set the text.
void ShopView::InitCounters() {
    const IReadOnlyWallet& wallet = pages.player->WalletLocked();
    const auto follow = [&](Counter& counter, const Ref<LocalizedText>& text, CurrencyType::Enum currency) {
        text->SetNumber(wallet.GetCurrencyAmount(currency));
        counter.amount.InitializeNumber(wallet.GetCurrencyAmount(currency));
        // Added after the starting number is set, so opening the shop does not sound like a gain.
        counter.amount.onValueUpdated.Add(this, [this, &counter, text](std::uint64_t amount) {
            const std::string before = text->Text();
            text->SetNumber(amount);
            // The sound follows what can be seen: a step that leaves the text unchanged is silent,
            // and so is one that falls within the cooldown.
            if (text->Text() == before || !counter.sound.IsActionAllowed()) return;
            counter.sound.ReactivateCooldown();
            AudioService::Post(currencyLoop);
        });
        // The amount is read when the balance changes, not captured here. counter and wallet are
        // held by reference, so both must outlive the subscription.
        wallet.balanceUpdated.Add(this, [&counter, &wallet, currency] {
            counter.amount.TweenNumber(wallet.GetCurrencyAmount(currency));
        });
    };
    follow(softCurrency, softCurrencyText, CurrencyType::SoftCurrency);
    follow(hardCurrency, hardCurrencyText, CurrencyType::HardCurrency);
    wallet.balanceUpdated.Add(this, [this] { Broadcast(UpdateDisplayedCurrency{}); });
}

// --- while it is open ---

void ShopView::ToggleTabs(ShopTabType::Enum tab) {
    // Stored because the tutorial's scroller requests act on the tab that is open.
    viewData.tab = tab;
    for (const auto& [each, button] : shopTabButtons) {
        // The button of a disabled tab is left alone, but its content is still hidden. With Market
        // disabled and Cards tapped, Cards is shown, Market's content goes inactive and Market's
        // button is not touched.
        if (!std::ranges::count(viewData.tabsToDisable, each)) button->SetSelection(tab);
        pages.shopTabs.at(each)->Object().SetActive(each == tab);
    }
    pages.shopTabs.at(tab)->JustifyContent();
    Send(ShopForceUpdateRequestMessage{});
}

void ShopView::OnAdClaimEnded(const ShopTryClaimAdResponseMessage& claim) {
    // Unblocks before looking at the result, so a failed claim does not leave the input blocked.
    if (pages.inputBlocker) pages.inputBlocker->Unblock();
    if (claim.success && pages.adBanners.contains(claim.packId))
        pages.adBanners.at(claim.packId)->StartRewardTween();
}

void ShopView::UpdateFreeTimers(const UniqueId& id, std::shared_ptr<const CountdownTimer> timer,
                                ShopTimedItemStatus status) {
    if (pages.freeItems.contains(id)) pages.freeItems.at(id)->UpdateTimer(std::move(timer), status);
    // Remembered even without a widget for the id, since UpdateNotifications works from this map.
    freeItemStatuses[id] = status;
    UpdateNotifications();
}

// Marks a tab when at least one free item on it is not on cooldown. If Market holds one item on
// cooldown and one that is not, Market is marked. An id without an entry in freeItemTabs marks
// nothing.
void ShopView::UpdateNotifications() {
    for (const auto& [tab, button] : shopTabButtons) {
        button->UpdateNotification(std::ranges::any_of(freeItemStatuses, [&](const auto& item) {
            return item.second != ShopTimedItemStatus::OnCooldown &&
                   pages.freeItemTabs.contains(item.first) && pages.freeItemTabs.at(item.first) == tab;
        }));
    }
}

// Walks freeItems, so nothing is sent while that map is empty.
void ShopView::RequestAllTimedElementsStatus() {
    for (const auto& [id, widget] : pages.freeItems) Send(RequestShopFreePackStatus{.freePackUniqueId = id});
}

// No state of the interface knows of this view, so none hides it while a pack is opened below it.
void ShopView::StepAside(bool isHidden) {
    // Both conditions are needed: ceremonies that complete during loading call StepAside(false),
    // which must not reveal an unfinished shop.
    const bool isShown = isInitialized && !isHidden;
    containerGroup->SetOpacity(isShown ? 1 : 0);
    containerGroup->blocksTouches = isShown;
}

// --- closing ---

void ShopView::OnAndroidBackButtonPressed(bool isTutorialRunning) {
    if (isTutorialRunning) return UIMessageUtils::SendCloseAppRequest();
    // blocksTouches doubles as the sign that the view is shown, so the back button does nothing
    // during loading or a ceremony.
    if (containerGroup->blocksTouches) closeButton->Click();
}

void ShopView::CloseShop() {
    // Several paths lead here, such as a tap and a purchase response. The check keeps a late one
    // from sending CloseShopView for a view that is no longer open.
    if (!IsOpen()) return;
    EndLoading();
    Send(CloseShopView{.selectedBuilding = viewData.selectedBuilding,
                       .selectedBuildingSceneObject = viewData.selectedBuildingSceneObject,
                       .origin = viewData.origin,
                       .visitedFrom = viewData.visitedFrom});
    Close();
}

void ShopView::DestroyView() {
    // Needed for a view that is destroyed without CloseShop, as its loading view would otherwise
    // stay up.
    EndLoading();
    Send(ResumeSynchronization{.resumedBy = "ShopView"});
}

}  // namespace Velmora
