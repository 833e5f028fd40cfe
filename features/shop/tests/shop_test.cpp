/*
 * Plays the shop from the player's side: scripts tap through the real views, direct requests read
 * what the simulation holds, and spies count the messages that come out. Time is part of most
 * scenarios, so the tests wait, restart or travel and then compare timers, offers and balances
 * with what they noted before. Where a service has to misbehave or answer late, a test installs
 * its own backend in the prepare step, or changes the local store while the game runs. Each test
 * builds its own game, and the steps within one depend on the state that the earlier steps left.
 */
#include <gmock/gmock.h>

#include "engine/device/device_notifications.h"
#include "engine/device/rewarded_ads.h"
#include "engine/testing/expect_log.h"
#include "engine/ui/scroll_view.h"
#include "features/shop/tests/shop_game.h"
#include "features/shop/widgets/shop_elements.h"
#include "features/shop/widgets/shop_tabs.h"
#include "features/shop/widgets/timed_widgets.h"
#include "messages/card_packs.h"
#include "messages/content_access.h"
#include "messages/dialogs.h"
#include "messages/input_blocking.h"
#include "messages/local_notifications.h"
#include "messages/navigation.h"
#include "messages/tutorials.h"
#include "simulation/modules/access/unlockability_module.h"
#include "simulation/modules/shop/promotion_modules.h"

namespace Velmora {
namespace {

using Status = ShopTimedItemStatus;

ShopFreePackTimerResponseMessage FreeItem(ShopGame& game, const std::string& name) {
    return game.Ask(ShopFreePackTimerRequestMessage{.itemId = UniqueId("ShopFreeTimedItem_" + name)});
}

// Hours until the device reminds the player of the free pack; -1 when it won't.
double HoursToReminder() {
    // The cast holds only while LocalNotifications is the current service; its list of scheduled
    // notices is what makes the reminder visible to a test.
    const auto& scheduled = static_cast<LocalNotifications&>(DeviceNotifications::Current()).scheduled;
    const auto reminder = scheduled.find(NotificationId::FREE_PACK_AVAILABLE);
    if (reminder == scheduled.end()) return -1;
    return (reminder->second.deliveryTime - TimeService::CurrentTime()).TotalHours();
}

// Reads only the first daily rotation, and at(0) throws if there is none. Entries without a
// shopLayout are left out, so the result can be shorter than Items().
std::vector<UniqueId> CardsOfTheDay(ShopGame& game) {
    std::vector<UniqueId> cards;
    for (const auto& item : game.Offers().shopData->shopDailyRotationItemModules.at(0)->Items()) {
        if (item.shopLayout) cards.push_back(item.cardId);
    }
    return cards;
}

TEST(Shop, SellsAPackOnlyToThoseWhoCanPay) {
    // The edit replaces text in the table and lifts the price to 500, so 499 gems are one short.
    // The script then gives a single gem, which makes the exact price, and the purchase leaves 0.
    ShopGame game({.tableEdits = {{"ShopItem_SmallPack: {price: 20", "ShopItem_SmallPack: {price: 500"}}});
    const Spy<CardPackOpeningCeremonyTriggerMessage> packs;
    game.Play("- unlock: Feature_GameStore\n- finish ceremonies:");
    game.SetGems(499);
    game.OpenShop(ShopTabType::Cards);
    game.Play(R"(
- tap: ShopItem_SmallPack/Buy
- wait for: { text: Not enough gems, in: NotEnoughCurrencyPopup }
- tap: { text: Not now }
- wait until gone: NotEnoughCurrencyPopup
- give: { gems: 1 }
- tap: ShopItem_SmallPack/Buy
- tap: ConfirmationPopupView/Panel/Buttons/Yes
- { expect: ceremony, is: CardPackOpening }
- finish ceremonies:
- tap: ShopView/Panel/Close)");
    EXPECT_EQ(game.Gems(), 0);
    EXPECT_EQ(packs.Count(), 1);

    // Of two orders in one frame, the wallet can pay for one.
    game.SetGems(700);
    // With 700 gems the first order leaves 700 - 500 = 200, which is too little for the second.
    // One more pack takes the count from 1 to 2, and the refused order must take nothing.
    const ShopTryPurchaseGameCurrencyMessage order{.itemId = UniqueId("ShopItem_SmallPack"),
                                                   .packedContent = game.ContentOf("ShopItem_SmallPack"),
                                                   .price = 500,
                                                   .currencyType = ShopCurrencyType::HardCurrency};
    game.Send(order);
    game.Send(order);
    game.Wait(1);
    EXPECT_EQ(game.Gems(), 200);
    EXPECT_EQ(packs.Count(), 2);
}

TEST(Shop, GivesAFreePackAndAnotherForAVideo) {
    // The second pack depends on a video, so the local ads have to be in place before the game
    // starts.
    ShopGame game({.prepare = [](Application&) { RewardedAds::Use<LocalRewardedAds>(); }});
    const Spy<CardPackOpeningCeremonyTriggerMessage> packs;
    game.OpenShop(ShopTabType::Market);
    game.Wait(0.2);
    // While the pack can still be claimed there is nothing to remind the player of.
    EXPECT_EQ(HoursToReminder(), -1);
    game.Play(R"(
- tap: ShopFreeTimedItem_FreePack/Claim
- { expect: ceremony, is: CardPackOpening }
- finish ceremonies:
- wait for: { text: One More Pack })");
    // The first claim doesn't start the cooldown yet; it leads to the offer of a video. Only after
    // the video's pack does another tap answer that it isn't ready.
    EXPECT_EQ(FreeItem(game, "FreePack").status, Status::VideoAdAvailable);
    game.Play(R"(
- tap: VideoAdConfirmationPopupView/Panel/Buttons/Yes
- { expect: ceremony, is: CardPackOpening }
- finish ceremonies:
- tap: ShopFreeTimedItem_FreePack/Claim
- wait for: { text: Not ready yet })");
    EXPECT_EQ(packs.Count(), 2);
    // The tolerance of 0.05 hours is three minutes, room for the time that the script itself
    // takes.
    EXPECT_NEAR(HoursToReminder(), 4, 0.05);

    // The hour away counts towards the cooldown: of 4 hours 3 remain, which is 10,800 seconds,
    // give or take 120. The reminder has to agree with the timer after the restart.
    game.KillAndRestart(3600);
    EXPECT_EQ(FreeItem(game, "FreePack").status, Status::OnCooldown);
    EXPECT_NEAR(FreeItem(game, "FreePack").timer->TimeRemaining().TotalSeconds(), 3 * 3600, 120);
    EXPECT_NEAR(HoursToReminder(), 3, 0.05);

    // Each city has its own pack, and all share the gems.
    FreeItem(game, "FreeDiamonds");
    game.Offers();
    // Claimed before the journey, so the cooldown that London reports for the gems can only have
    // come from the city left behind.
    EXPECT_TRUE(
        game.Ask(ShopTryClaimAdRequestMessage{{}, {.packId = UniqueId("ShopFreeTimedItem_FreeDiamonds")}})
            .success);
    game.Travel("London");
    EXPECT_EQ(FreeItem(game, "FreePack").status, Status::Available);
    EXPECT_EQ(FreeItem(game, "FreeDiamonds").status, Status::OnCooldown);

    // The popup's message claims nothing once the offer of the video has run out.
    game.Offers();
    // London's pack is Available and not VideoAdAvailable, so the message finds no video offer to
    // redeem. The status and the count of 2 must both stay as they were.
    game.Send(ShopTryClaimFreePackMessage{{}, {.packId = UniqueId("ShopFreeTimedItem_FreePack")}});
    game.Wait(1);
    EXPECT_EQ(FreeItem(game, "FreePack").status, Status::Available);
    EXPECT_EQ(packs.Count(), 2);
}

TEST(Shop, KeepsTheCardsOfTheDayUntilMidnight) {
    ShopGame game;
    for (const auto& [id, card] : game.Ask(ActiveCityInventoryRequest{}).cityInventory->AllCards()) {
        if (card->Type() != GameEntityTypes::Property) game.Send(ForceUnlock{.gameEntityId = id});
    }
    game.Step(2);
    // Computed anew at each call, because every restart and wait below moves the clock that it
    // measures from.
    const auto toMidnight = [] {
        return static_cast<double>(ShopDailyRotationItemModule::NextUTCMidnight() -
                                   TimeService::UtcNowEpochSeconds());
    };
    // Begins one minute after a midnight, so the hour away that follows, 3,660 seconds into the
    // day at the least, still falls on the same day.
    game.Restart(toMidnight() + 60);
    const std::vector<UniqueId> today = CardsOfTheDay(game);
    EXPECT_EQ(today.size(), 3);
    game.Wait(0.5);
    game.KillAndRestart(3600);
    EXPECT_EQ(CardsOfTheDay(game), today);
    // Eight seconds before midnight the cards must still be the same. The wait that follows
    // crosses the boundary by one second while the game is running, not during a restart.
    game.Restart(toMidnight() - 8);
    EXPECT_EQ(CardsOfTheDay(game), today);
    game.Wait(toMidnight() + 1);
    game.WaitUntilPlayable();
    EXPECT_NE(CardsOfTheDay(game), today);
}

TEST(Shop, OpensEachCascadeThatWasUnlockedMeanwhileOnItsOwn) {
    ShopGame game(
        {.tableEdits = {{"cascadePromo ShopCascadePromoItem_Summer_StepC:",
                         "cascadePromo ShopCascadePromoItem_Winter_StepC:"}},
         .prepare = [](Application&) {
             struct WithWinter : LocalBackendClient {
                 void GetStoreItems(const std::string&, const std::string&,
                                    OnSuccess<std::vector<std::string>> success, OnFailure) override {
                     // The answer comes three seconds late, with the steps of the two cascades
                     // interleaved and an id at the end that must lead to no button.
                     AnswerAfter(3, [success] {
                         success({"shopcascadepromoitem_summer_stepa", "shopcascadepromoitem_winter_stepc",
                                  "shopcascadepromoitem_summer_stepb", "nothing_of_ours"});
                     });
                 }
             };
             BackendClient::Use<WithWinter>();
         }});
    const Spy<EnableCascadePromoUI> buttons;
    game.Play("- complete: AC_Mission_S01_C02_E02_M03");
    // The cascades don't appear among the shop's ordinary items; they are seen only through the
    // messages for their buttons.
    EXPECT_THAT(game.Offers().shopData->shopItemModules, testing::IsEmpty());
    // A later message for the same cascade overwrites the earlier one, so the last state counts.
    // The map sorts its keys, which is why ElementsAre can name summer before winter.
    std::map<std::string, std::size_t> tiers;
    for (const auto& button : buttons.Messages())
        tiers[button->cascadeBundleId.RawValue()] = button->shopCascadePromoItemModules.size();
    EXPECT_THAT(tiers, testing::ElementsAre(testing::Pair("ShopCascadePromoItem_Summer", 2),
                                            testing::Pair("ShopCascadePromoItem_Winter", 1)));
}

TEST(Shop, DeliversAPromotionThatIsBoughtInAnotherCity) {
    ShopGame game;
    game.Offers();
    // The promotion is unlocked before the journey and bought while London is the active city. Its
    // building is looked up only after the return to AC, where it must have a copy and no longer
    // be locked.
    game.Play("- complete: AC_Mission_S01_C02_E01_M05\n- finish ceremonies:");
    game.Travel("London");
    game.Play(R"(
- finish ceremonies:
- tap: PromoButton/Tile
- tap: Purchase/Buy
- wait until gone: TimedPromoCeremonyView
- finish ceremonies:)");
    game.Travel("AC");
    EXPECT_GE(game.Card(UniqueId("AC_House_s3_Captain")).CopiesCount(), 1);
    EXPECT_TRUE(game.Entity(UniqueId("AC_House_s3_Captain"))->Require<UnlockabilityModule>().Satisfied());
}

TEST(Shop, AnnouncesEachPromotionInAMomentOfItsOwn) {
    ShopGame game;
    // Both promotions are unlocked within moments of each other, yet they must be announced apart.
    // The first shows after 95 seconds and a menu that is opened and closed. Before the second
    // come four absences of 290 seconds, 1,160 in all, and then the same wait and the same menu
    // again.
    game.Play(R"(
- unlock level: 5
- complete: AC_Mission_S01_C02_E01_M05
- finish ceremonies:
- wait: 1
- complete: AC_Mission_S01_C02_E02_M03
- finish ceremonies:
- wait: 95
- tap: { id: PropertyCardMenuButton }
- wait: 1
- back:
- wait for: { text: "Newcomer's Luck" }
- wait: 1
- tap: TimedPromoCeremonyView/Panel/Close
- finish ceremonies:
- repeat: 4
  steps: [ away: 290, wait: 1 ]
- wait: 95
- tap: { id: PropertyCardMenuButton }
- wait: 1
- back:
- wait for: { text: Summer Nights })");
}

TEST(Shop, DisturbsNobodyForABuildingThatTheyHave) {
    ShopGame game;
    // Much the same path as the one that brings up an announcement in the test above, but with the
    // building already owned. Waiting for PromoButton shows that the promotion itself is running,
    // so a missing announcement can't be put down to a missing offer.
    game.Play(R"(
- unlock level: 3
- complete: AC_Mission_S01_C02_E01_M05
- give: { AC_House_s3_Captain: 1 }
- finish ceremonies:
- wait for: PromoButton
- wait: 95
- tap: { id: PropertyCardMenuButton }
- wait: 1
- back:
- wait: 6)");
    EXPECT_FALSE(ViewManager::Instance().IsViewActive(View::TimedPromoCeremonyView));
}

TEST(Shop, KnowsTheBuildingsOfOtherCities) {
    ShopGame game;
    game.Play(
        "- complete: AC_Mission_S01_C02_E01_M05\n- give: { AC_House_s3_Captain: 1 }\n- finish ceremonies:");
    // London comes first, so the card is asked for from abroad before it is asked for at home.
    for (const std::string city : {"London", "AC"}) {
        game.Travel(city);
        const auto cards = game.Offers().timedPromoBuildingCards;
        const auto captain =
            std::ranges::find(cards, UniqueId("AC_House_s3_Captain"), &GameEntity::ContentId);
        // An assertion and not an expectation, because the next line dereferences the iterator.
        ASSERT_NE(captain, cards.end());
        EXPECT_TRUE((*captain)->Require<CardModule>().Purchased()) << city;
    }
}

TEST(Shop, LetsATutorialLeadToTheFreePackAndKeepsDisabledTabsShut) {
    ShopGame game;
    ViewManager::Instance().AddView(
        View::ShopView,
        ShopScreenViewData{.origin = ShopOrigin::Minigame, .tabsToDisable = {ShopTabType::Cards}});
    game.StepUntil([] { return ViewManager::Instance().IsViewActive(View::ShopView); });
    // The answer promises that the pages are built, so the page is looked up at once, without
    // another step in between.
    game.Ask(WaitShopInitializeRequest{});
    const auto page = game.GetWorld().FindFirst<ShopOneByOneFreePack>();
    ASSERT_TRUE(page) << "the answer came before the pages";
    // The list is found from the free pack upwards, so the lock is checked on the very scroller
    // that holds what a tutorial would point to.
    const auto list = page->Object().GetAbove<ScrollView>();
    game.Ask(LockScrollersRequest{});
    EXPECT_FALSE(list->IsActiveAndEnabled());
    game.Ask(UnlockScrollersRequest{});
    EXPECT_TRUE(list->IsActiveAndEnabled());

    // Coins follow the rent of a city, which a mini-game doesn't have.
    game.Play(R"(
        - tap: { text: Coins, in: Panel/Tabs }
        - wait for: ShopFreeTimedItem_FreeCurrency)");
    const SceneObject& view = game.GetWorld().FindFirst<ShopView>()->Object();
    EXPECT_THAT(view.GetAllBelow<ShopCurrencyElement>(), testing::IsEmpty());
    // Only Cards was disabled, so one of the four buttons refuses taps. It stays in the row
    // instead of being taken out.
    std::vector<bool> canBeTapped;
    for (const auto& tab : view.GetAllBelow<ShopTabButton>())
        canBeTapped.push_back(tab->Object().GetAllBelow<Button>().at(0)->IsInteractable());
    EXPECT_THAT(canBeTapped, testing::ElementsAre(true, true, true, false));
}

TEST(Shop, SaysWhatIsWrongAndGoesOn) {
    ShopGame game;
    // Checks a refusal and then that the shop has recovered from it: no loading view is left over,
    // and an ordinary purchase of 100 gems goes through. Each call therefore adds 100 gems to the
    // balance.
    const auto isRefused = [&](const std::string& item, const std::string& text) {
        game.BuyForRealMoney(item);
        // The braces are doubled because Format would read single ones as placeholders. Twelve
        // seconds leave room for the store that never answers, where the message comes only after
        // the shop has given up.
        game.Play(Format("- {{ wait for: {{ text: \"{0}\" }}, within: 12 }}\n- wait: 0.5", text));
        EXPECT_FALSE(ViewManager::Instance().IsViewActive(View::BackendLoadingView));
        const std::uint64_t gems = game.Gems();
        // Puts the store back in order for the purchase that follows, and for the next call as
        // well; a caller that wants a fault has to set it anew each time.
        ShopGame::Store().isSilent = false;
        ShopGame::Store().failure.reset();
        game.BuyForRealMoney("ShopItem_GemsA");
        game.Wait(1);
        EXPECT_EQ(game.Gems(), gems + 100) << text;
    };
    isRefused("ShopItem_Unheard", "This offer isn't available");
    ShopGame::Store().failure = PurchaseFailureReason::PaymentDeclined;
    isRefused("ShopItem_GemsB", "The payment was declined");
    ExpectLog("Failed to purchase shopitem_gemsb: PurchasingUnavailable");
    ShopGame::Store().isSilent = true;
    isRefused("ShopItem_GemsB", "The store doesn't answer");

    // One that goes through after the player was told otherwise is delivered all the same.
    ExpectLog("Failed to purchase shopitem_gemsc: PurchasingUnavailable");
    // Twelve seconds are longer than the shop waits, so the order is first logged as failed and
    // goes through afterwards. The sum is three recoveries of 100 gems each and the late 600,
    // which makes 900.
    ShopGame::Store().delay = 12;
    game.BuyForRealMoney("ShopItem_GemsC");
    game.Wait(13);
    EXPECT_EQ(game.Gems(), 300 + 600);
}

TEST(Shop, GivesUpOnASilentBackendAndOpensWhenItAnswersAgain) {
    struct Sleepy : LocalBackendClient {
        void GetStoreItems(const std::string& catalog, const std::string& store,
                           OnSuccess<std::vector<std::string>> success, OnFailure failure) override {
            // The exchange returns the old value, so the first call sees false and answers neither
            // success nor failure. It also sets the flag, and later calls are passed on to the
            // local backend.
            if (std::exchange(isAwake, true))
                LocalBackendClient::GetStoreItems(catalog, store, success, failure);
        }
        bool isAwake = false;
    };
    ShopGame game({.prepare = [](Application&) { BackendClient::Use<Sleepy>(); }});
    game.OpenShop(ShopTabType::RealCurrency);
    // Giving up means more than a message: the shop has to close and the loading view must not
    // stay behind.
    game.Play(
        "- wait for: BackendLoadingView\n- wait for: NotificationDialogView\n- wait until gone: ShopView\n"
        "- wait until gone: BackendLoadingView");

    // Coins that follow the rent don't depend on it.
    const std::uint64_t coins = game.Coins();
    // Given while the backend still hasn't answered; the amount must come from the game's own
    // data.
    EXPECT_THAT(game.Give({{UniqueId("ShopSoftCurrencyExchangeItem_Satchel"), 1}}), testing::IsEmpty());
    EXPECT_GE(game.Coins(), coins + 1400);

    game.Wait(25);
    // This second opening is what asks the backend again, and a completed purchase shows that the
    // earlier silence left nothing stuck.
    game.OpenShop(ShopTabType::RealCurrency);
    game.Play("- tap: ShopItem_GemsA/Buy\n- { expect: gems, is: 100 }");
}

TEST(NotEnoughCurrencyPopup, AnswersOnceHoweverItEnds) {
    ShopGame game;
    game.Play("- unlock: Feature_GameStore\n- finish ceremonies:");
    const Spy<OpenShopView> opened;
    std::vector<bool> answers;
    const auto ask = [&] {
        game.Send(NotEnoughCurrencyPopupRequest{
            .currencyType = CurrencyType::SoftCurrency,
            .missing = 3'068'114,
            .visitedFrom = "BuildMenu",
            .onPopupActionExecuted = [&](bool isAccepted) { answers.push_back(isAccepted); }});
        game.Play(
            "- wait for: { text: Not enough coins, in: NotEnoughCurrencyPopup }\n"
            "- wait for: { text: \"3,068,114\", in: NotEnoughCurrencyPopup }\n- wait: 0.5");
    };
    ask();
    game.Play("- back:\n- wait until gone: NotEnoughCurrencyPopup");
    ask();
    // Closes the popup from outside, without a tap on either of its buttons. The caller must still
    // hear its false, or it would wait for an answer forever.
    ViewManager::Instance().RemoveAllDialogs(true);
    game.Wait(0.5);
    ask();
    game.Play("- tap: { text: Get more }\n- wait until gone: NotEnoughCurrencyPopup");
    EXPECT_THAT(answers, testing::ElementsAre(false, false, true));
    // Of the three rounds only the accepted one may open the store, and it has to carry over the
    // tab and the place that the request named.
    ASSERT_EQ(opened.Count(), 1);
    EXPECT_EQ(opened.Last().tab, GameStoreTabTypeEnum::SoftCurrency);
    EXPECT_EQ(opened.Last().visitedFrom, "BuildMenu");
}

TEST(GetMoreCurrencyRewardPopup, BlocksTouchesOnlyWhileTheRewardFlies) {
    struct Blocker : Tracked, IInputBlockerProxy {
        void Block() override { isBlocking = true; }
        void Unblock() override { isBlocking = false; }
        bool isBlocking = false;
    };
    ShopGame game;
    Blocker blocker;
    Spy<UpdateCurrencyHud> refreshes;
    int accepted = 0;
    // Zero seconds taps the button while the reward is still flying, and three seconds tap it
    // after the landing. Touches are still blocked in the first case and already free in the
    // second.
    for (const double secondsUntilOk : {0.0, 3.0}) {
        refreshes.Clear();
        game.Send(GetMoreCurrencyRewardPopupRequest{.inputBlocker = &blocker,
                                                    .currencyType = CurrencyType::HardCurrency,
                                                    .onAcceptCallback = [&] { ++accepted; }});
        game.StepUntil([&] { return blocker.isBlocking; });
        game.Wait(secondsUntilOk);
        EXPECT_EQ(blocker.isBlocking, secondsUntilOk == 0);
        game.Play("- tap: { text: Thanks! }\n- wait until gone: GetMoreCurrencyRewardPopupView");
        EXPECT_FALSE(blocker.isBlocking);
        // Landing and tapping both end the flight, but only the first of them may refresh the
        // display. The spy is cleared each round, so the count is 1 on either path.
        EXPECT_EQ(refreshes.Count(), 1);
    }
    EXPECT_EQ(accepted, 2);
}

}  // namespace
}  // namespace Velmora
