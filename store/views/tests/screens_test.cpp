/*
 * Drives the store's screens from end to end in a simulated game. Each test has a StoreGame of its
 * own, plays written steps such as taps, drags and waits, and then compares balances, open views
 * and the places of widgets. The fixture gives the game a Veteran as the source of the player's
 * data before the store is told to update. Tests replace table rows, change the rent or move the
 * clock to bring about one case. Several tap at coordinates, so that the tap goes to whatever lies
 * on top there at that moment.
 */
#include <gtest/gtest.h>

#include "core/actions/game_action_message.h"
#include "core/testing/spy.h"
#include "engine/animation/director.h"
#include "engine/assets/template.h"
#include "engine/device/rewarded_ads.h"
#include "engine/rendering/display.h"
#include "engine/testing/expect_log.h"
#include "engine/ui/control.h"
#include "engine/ui/pointer_events.h"
#include "engine/ui/sprites.h"
#include "engine/ui/ui_rect.h"
#include "messages/backend.h"
#include "messages/local_notifications.h"
#include "messages/player.h"
#include "store/bridges/communication_bridge.h"
#include "store/connectors/interstitials/interstitial_service.h"
#include "store/core/tests/store_game.h"
#include "store/views/card_shop/gacha_info_view.h"
#include "store/views/ceremonies/get_items_ceremony.h"
#include "store/views/widgets/currency_counters.h"
#include "ui/text/localized_text.h"
#include "ui/views/base_view.h"

namespace Velmora {
namespace {

constexpr const char* Yes = "- tap: MinorConfirmationPopupView/Panel/Buttons/Yes";

// A new player for whom the store has everything open.
struct StoreScreens : testing::Test {
    // The order matters: the bridge needs its connector before it is asked for a snapshot, and the
    // store update comes last so that it meets this player's data. The wait gives the shop time to
    // follow.
    StoreScreens() {
        PlayerDataBridge::Instance().SetConnector(&veteran);
        PlayerDataBridge::Instance().GetPlayerDataSnapshot([](const auto&) {});
        game.Store().SignalStoreUpdate();
        game.Wait(1);
    }

    static bool IsOpen(ViewId view) { return ViewManager::Instance().IsViewActive(view); }
    // The view has to be open and the path has to exist, since both results are dereferenced at
    // once. The default path is the view's own object.
    static SceneObject& In(ViewId view, const std::string& path = ".") {
        return *ViewManager::Instance().GetView(view)->Object().Find(path);
    }
    void WaitFor(ViewId view, bool isOpen = true) {
        game.StepUntil([&] { return IsOpen(view) == isOpen; });
    }

    // For a tap there while something else may lie over it.
    Vector2 MiddleOfButton(const std::string& path) {
        // Compares the end of the path, so a short name such as Gems_Free/Free/Buy is enough. The
        // button must exist when this is called; afterwards the point can be tapped whatever
        // covers it.
        const auto buttons = game.GetWorld().FindAll<Button>();
        const auto button = std::ranges::find_if(
            buttons, [&](const auto& each) { return each->Object().Path().ends_with(path); });
        return (*button)->Object().GetRect()->ScreenArea().Center();
    }

    StoreGame game;
    Veteran veteran;
};

TEST_F(StoreScreens, TheTablesNameOnlyArtAndTextsThatExist) {
    Assets& assets = game.GetApplication().Get<Assets>();
    LocalizedText& label = game.GetWorld().Create("Label").Add<LocalizedText>();
    using Names = std::initializer_list<std::string>;
    const auto check = [&](Names sprites, Names templates, Names keys) {
        for (const std::string& name : sprites) FindSprite(name);  // logs an error for what is missing
        for (const std::string& name : templates) {
            if (!name.empty()) assets.Get<Template>(name);
        }
        for (const std::string& key : keys) {
            label.LocalizeKey(key);
            // A label that still reads as its key is taken for a missing text.
            EXPECT_NE(label.Text(), key);
        }
    };
    const GameStoreDatabase& tables = GameStoreDatabase::Current();
    for (const auto& offer : RowsAs<GameStoreStaticData>(tables.GetAllOffersItems())) {
        check({offer->containerAssetID}, {offer->featureContentAssetID, offer->midgroundAssetID}, {});
        if (offer->style != GameStoreItemStyle::CurrencyPack) check({}, {}, {offer->text1LocalizationID});
    }
    for (const auto& pack : RowsAs<GameStoreCardPackStaticData>(tables.GetAllCardPackItems())) {
        EXPECT_FALSE(pack->capsuleAssetID.empty()) << pack->name;
        check({pack->containerAssetID, pack->popupContainerAssetID},
              {pack->dispenserAssetID, pack->capsuleAssetID, pack->starRatingAssetID},
              {pack->text1LocalizationID, pack->popupText1LocalizationID});
    }
    for (const auto& item : RowsAs<GameStoreEndlessItemStaticData>(tables.GetAllEndlessItems()))
        check({item->containerAssetID}, {}, {});
    for (const auto& tab : tables.GetAllEndlessTabConfig()) {
        check({tab->containerAssetID}, {tab->featureContentAssetID, tab->midgroundAssetID},
              {tab->headerLocalizationID, tab->tabTitleLocalizationID, tab->tabDescriptionLocalizationID});
    }
}

// One list is followed through its life: built, dragged, rolled by the wheel, one card sold, one
// card expired. After each loss its width is worked out anew from the cards and columns that
// should be left.
TEST_F(StoreScreens, OffersLeaveTheListWhenTheyAreSoldOutOrOverAndTheTabsFollowADragAndTheWheel) {
    // Brief has the higher number but the lower order, so it must come first. Once can be bought
    // one time and Brief lasts eight hours, so the two leave the list for different reasons.
    std::string rows = R"(
        "1": {"Uid": 1, "Name": "Once", "Enabled": true, "Order": [1, 2], "ItemType": 2, "Style": 2, "MaxBuyCount": 1,
              "ItemContent": ["Hard"]},
        "2": {"Uid": 2, "Name": "Brief", "Enabled": true, "Order": [1, 1], "ItemType": 2, "Style": 2,
              "ItemContent": ["Hard"], "Requirements": ["Hours8"]})";
    // Numbers 10 to 14 are five packs of gems in order group 2, 15 to 21 seven packs of coins in
    // group 3. They make two blocks, since a change of group closes a block.
    for (int uid = 10; uid < 22; ++uid) {
        const bool isGems = uid < 15;
        rows += Format(
            R"(, "{0}": {{"Uid": {0}, "Name": "Pack{0}", "Enabled": true, "Order": [{1}, {0}], "ItemType": {2},
                       "Cost": 9, "CurrencyType": 2, "ItemContent": ["Hard"]}})",
            uid, isGems ? 2 : 3, isGems ? 1 : 0);
    }
    game.ReplaceTable("GameStoreData", rows);
    game.Play("- tap: { id: GSSpecialOffersButton }\n- wait for: Once/Buy\n- wait: 0.5");
    SceneObject& list = In(View::GameStoreOffersView, "Panel/Body/Shelf/Clip/Viewport/Content");
    const auto isOn = [](const std::string& tab) {
        return In(View::GameStoreOffersView, "Panel/Tabs/" + tab).Get<ToggleButton>()->IsOn();
    };
    // A special card takes 400 and a spacing of 16. Five packs fill three columns, 3 * 208 - 12 =
    // 612, and seven fill four, 4 * 208 - 12 = 820.
    constexpr float Special = 400 + 16, ThreeColumns = 3 * 208 - 12, FourColumns = 4 * 208 - 12;
    EXPECT_EQ(list.Child(0).Name(), "Brief");
    // 832 + 612 + 16 + 820 = 2280: a spacing follows each entry but the last.
    EXPECT_EQ(list.GetRect()->Width(), 2 * Special + ThreeColumns + 16 + FourColumns);

    // No tab is touched. The gems begin at 2 * 416 = 832, and the drag has to bring them close
    // enough for OnUpdate to light their tab.
    game.Play("- { drag: Once, by: [-600, 0], rest: 0.3 }\n- wait: 0.3");
    EXPECT_TRUE(isOn("Diamonds"));
    const auto showSpecialOffers = [&] {
        game.Play("- tap: { id: GSSpecialOffersTab }\n- wait for: Once/Buy\n- wait: 1");
    };
    showSpecialOffers();
    // The wheel starts no drag, so the tab can follow only because OnUpdate also asks whether the
    // list is rolling.
    game.GetApplication().Get<Display>().input(
        WindowEvent{.kind = WindowEvent::Kind::Wheel, .position = {640, 300}, .wheel = {0, -4}});
    game.Wait(1);
    EXPECT_TRUE(isOn("Diamonds"));
    showSpecialOffers();
    const UiRect& buy = *list.Find("Once/Buy")->GetRect();
    const Vector2 finger = buy.ScreenArea().Center();
    // Asks which object a touch at this point would reach, and so tells a resting list from one
    // that takes taps.
    const auto isOnACard = [&] {
        const auto top = game.GetApplication().Get<PointerEvents>().TopHitAt(finger).object;
        return top && top->Path().find("/Content/") != std::string::npos;
    };
    EXPECT_TRUE(isOnACard());
    game.Play("- tap: Once/Buy");
    WaitFor(View::GameStoreSimpleRewardsCeremonyView);
    WaitFor(View::GameStoreSimpleRewardsCeremonyView, false);
    EXPECT_FALSE(isOnACard()) << "the next card is there now, and would be bought by mistake";
    // Long enough for the rest after a purchase to end, after which the same point reaches a card
    // again.
    game.Wait(1.6);
    EXPECT_TRUE(isOnACard());
    EXPECT_EQ(list.GetRect()->Width(), Special + ThreeColumns + 16 + FourColumns);
    EXPECT_TRUE(isOn("SpecialOffers"));

    // Three seconds beyond the eight hours of Brief. With no special offer left the list shrinks
    // to 612 + 16 + 820 = 1448, and the tab itself is hidden.
    game.Time().Advance(8 * 3600 + 3);
    game.Wait(2);
    EXPECT_EQ(list.GetRect()->Width(), ThreeColumns + 16 + FourColumns);
    EXPECT_FALSE(In(View::GameStoreOffersView, "Panel/Tabs/SpecialOffers").IsActive());
    EXPECT_TRUE(isOn("Diamonds"));
}

TEST_F(StoreScreens, GemsAreSpentAfterAYesAndBuyWhatTheLabelSays) {
    game.Play(R"(
- give: { gems: 100 }
- tap: { id: GSCurrencyStoreButton }
- tap: { id: GSSoftCurrencyTab }
- wait for: { text: "1,108", in: Coins_Purse }
)");
    const std::uint64_t gems = game.Gems(), coins = game.Coins();
    // The label was drawn with the old rent. A reward worked out anew at the purchase would differ
    // from the 1,108 shown.
    veteran.rentPerHour = 500'000;  // a lot was finished meanwhile, or a boost has ended
    PlayerDataBridge::Instance().GetPlayerDataSnapshot({});
    game.Play("- tap: Coins_Purse/Paid/Buy\n- tap: MinorConfirmationPopupView/Panel/Buttons/No\n- wait: 1");
    EXPECT_EQ(game.Gems(), gems);

    // Once for each item of a visit is enough.
    const std::string wait = "- wait until gone: GameStoreSimpleRewardsCeremonyView";
    // The first purchase needs a Yes, the second of the same item goes through without a question.
    // Together they cost 30 gems and bring 2 * 1,108 = 2,216 coins.
    game.Play(Format("- tap: Coins_Purse/Paid/Buy\n{0}\n- wait for: GameStoreSimpleRewardsCeremonyView\n{1}",
                     Yes, wait));
    game.Play("- tap: Coins_Purse/Paid/Buy\n- wait for: GameStoreSimpleRewardsCeremonyView\n" + wait);
    EXPECT_EQ(game.Gems(), gems - 30);
    EXPECT_EQ(game.Coins(), coins + 2'216);

    // The game may have closed the shop before the answer.
    game.Play(
        "- tap: Coins_Sack/Paid/Buy\n- wait for: { text: Buy “Sack” for, in: MinorConfirmationPopupView }");
    // The question stays open over a shop that is gone. A late Yes must be refused with a message,
    // and the gems stay at 30 below the start.
    CommunicationBridge::Instance().onCloseGameStoreCommand({});
    game.Play(Format("- wait: 1\n{0}\n- wait for: {{ text: This offer is over }}", Yes));
    EXPECT_EQ(game.Gems(), gems - 30);
}

// Who wants to go on taps on, and by then something else to buy may lie there.
TEST_F(StoreScreens, TapsThatWereMeantForACelebrationBuyNothing) {
    game.Play("- give: { gems: 500, coins: 50000 }");
    const auto isCelebrated = [] {
        return ViewManager::Instance().IsViewAdded(View::GameStoreSimpleRewardsCeremonyView) ||
               ViewManager::Instance().IsViewAdded(View::GameStoreGetItemsCeremonyView);
    };
    const struct {
        std::string way, button;
    } shops[] = {{"- tap: { id: GSEndlessStoreButton }\n- tap: Tabs/Boardwalk", "Slot1/Boardwalk_1/Face/Buy"},
                 {"- tap: { id: StoreButton }", "AC_Pack_StoreBronzeGems/Buy"},
                 {"- tap: { id: GSCurrencyStoreButton }", "Gems_Free/Free/Buy"}};
    for (const auto& [way, button] : shops) {
        SCOPED_TRACE(button);
        game.Play(Format("{0}\n- wait for: {1}\n- wait: 1", way, button));
        const auto buttons = game.GetWorld().FindAll<Button>();
        const auto wanted = std::ranges::find_if(
            buttons, [&](const auto& each) { return each->Object().Path().ends_with(button); });
        const UiRect& rect = *(*wanted)->Object().GetRect();
        const Vector2 finger =
            rect.LocalToScreen(rect.LocalRect().position + rect.Size() / 2.0f, rect.EventCamera());
        const std::string tap = Format("- tap: [{0}, {1}]", finger.x, finger.y);
        game.Play(tap);
        if (std::string(button) == "AC_Pack_StoreBronzeGems/Buy") game.Play(Yes);
        game.StepUntil(isCelebrated);
        // Goes on tapping the same point until the celebration is over; the bound of 100 keeps one
        // that never ends from hanging the test.
        for (int taps = 0; isCelebrated() && taps < 100; ++taps) game.Play(tap);
        const std::uint64_t gems = game.Gems();
        // Two more taps come right after the end, when the next thing for sale may already lie
        // there. Neither may start a celebration or cost a gem.
        game.Play(Format("{0}\n{0}", tap));
        game.Wait(1);
        EXPECT_FALSE(isCelebrated());
        EXPECT_EQ(game.Gems(), gems);
        game.Play("- back:\n- { expect: in city, is: true }\n- wait: 1");
    }
}

// The second gift is tapped at a point measured beforehand, at once after the celebration. Waiting
// for its button to be free would hide a pause in which the gift can't be taken.
TEST_F(StoreScreens, GiftsCanBeTakenOneRightAfterTheOther) {
    game.Play(R"(
        - tap: { id: GSCurrencyStoreButton }
        - wait for: Coins_Free/Free/Buy
        - wait: 1)");
    const Vector2 finger = MiddleOfButton("Coins_Free/Free/Buy");
    game.Play(Format(R"(
        - tap: Gems_Free/Free/Buy
        - wait for: GameStoreSimpleRewardsCeremonyView
        - wait until gone: GameStoreSimpleRewardsCeremonyView
        - note: coins
        - tap: [{0}, {1}]
        - {{ expect: coins, rose by at least: 1 }})",
                     finger.x, finger.y));
}

TEST_F(StoreScreens, AVideoCanBeWatchedRightAfterAnotherGift) {
    game.Play(R"(
        - tap: { id: GSCurrencyStoreButton }
        - tap: Gems_Free/Free/Buy
        - wait for: GameStoreSimpleRewardsCeremonyView
        - wait until gone: GameStoreSimpleRewardsCeremonyView
        - wait: 1)");
    // Measured only after the first gift, because the video appears once the free gems have been
    // taken.
    const Vector2 finger = MiddleOfButton("Gems_Video/Video/Buy");
    game.Play(Format(R"(
        - tap: Coins_Free/Free/Buy
        - wait for: GameStoreSimpleRewardsCeremonyView
        - wait until gone: GameStoreSimpleRewardsCeremonyView
        - note: gems
        - tap: [{0}, {1}]
        - {{ expect: gems, rose by at least: 1 }})",
                     finger.x, finger.y));
}

// Two tickets pay for two capsules. The second tap comes a tenth of a second after the ceremony,
// at a point measured before it, and has to open the next ceremony.
TEST_F(StoreScreens, ATicketBuysTheNextCapsuleAtOnce) {
    game.Play(R"(
        - give: { Resource_BronzeGachaTicket_Currency: 2 }
        - tap: { id: StoreButton }
        - wait for: AC_Pack_StoreBronze/Buy
        - wait: 1)");
    const Vector2 finger = MiddleOfButton("AC_Pack_StoreBronze/Buy");
    game.Play(Format(R"(
        - tap: AC_Pack_StoreBronze/Buy
        - tap: GameStoreGetItemsCeremonyView/Skip
        - tap: {{ id: GSCloseGachaCeremony }}
        - wait until gone: GameStoreGetItemsCeremonyView
        - wait: 0.1
        - tap: [{0}, {1}]
        - wait for: GameStoreGetItemsCeremonyView)",
                     finger.x, finger.y));
}

// The store has to open with the offer that ends first in view, and the endless shop with the tab
// that ends first chosen.
TEST_F(StoreScreens, WhatTheHudCountsDownToIsSeenAtOnce) {
    std::string offers;
    for (int uid = 1; uid <= 6; ++uid) {
        // The fifth offer lasts eight hours, the others a week. With cards of 400 and a spacing of
        // 16 it would lie from 4 * 416 = 1664 to 2064, far to the right of the start.
        offers += Format(
            R"({2}"{0}": {{"Uid": {0}, "Name": "Offer{0}", "Enabled": true, "Order": [1, {0}], "ItemType": 2,
                       "Style": 2, "ItemContent": ["Hard"], "Requirements": ["{1}"]}})",
            uid, uid == 5 ? "Hours8" : "Week", uid > 1 ? ", " : "");
    }
    game.ReplaceTable("GameStoreData", offers);
    game.ReplaceTable("GameStoreEndlessTabData", R"(
        "1": {"Uid": 1, "Name": "Long", "Enabled": true, "StartingEndlessItemID": 100, "Requirements": ["Week"]},
        "2": {"Uid": 2, "Name": "Short", "Enabled": true, "StartingEndlessItemID": 200, "Requirements": ["Day"]})");

    game.Play("- tap: { id: GSSpecialOffersButton }\n- wait for: Offer5/Buy\n- wait: 0.5");
    const UiRect& window = *In(View::GameStoreOffersView, "Panel/Body/Shelf/Clip/Viewport").GetRect();
    const UiRect& offer =
        *In(View::GameStoreOffersView, "Panel/Body/Shelf/Clip/Viewport/Content/Offer5").GetRect();
    // Both edges have to lie within the viewport. The right one gets a little room for rounding,
    // as the list is moved just until the two edges meet.
    EXPECT_GE(offer.WorldCorners()[0].x, window.WorldCorners()[0].x);
    EXPECT_LE(offer.WorldCorners()[2].x, window.WorldCorners()[2].x + 0.01);

    game.Play("- back:\n- tap: { id: GSEndlessStoreButton }\n- wait for: Tabs/Short\n- wait: 0.5");
    EXPECT_TRUE(In(View::GameStoreEndlessShopView, "Panel/Body/Tabs/Short").Get<ToggleButton>()->IsOn());
}

TEST_F(StoreScreens, APurchaseThatFailsLeavesItsWidgetAndTheCountersAtWork) {
    game.Play("- tap: { id: GSCurrencyStoreButton }\n- wait for: Gems_Free/Free/Buy\n- wait: 0.5");
    const auto& counter = *In(View::GameStoreOffersView, "Veil/Counters/Gems").Get<GameStoreCurrencyWidget>();
    const std::uint64_t gems = game.Gems();

    // Two fingers on two offers: the second press is ignored, not left waiting for an answer.
    const auto press = [&](const std::string& item) {
        // Clicks the button itself, without a pointer, so that two offers are pressed with no time
        // between them.
        for (const auto& button : game.GetWorld().FindAll<Button>()) {
            if (button->Name() == "Buy" && button->Object().Path().find(item) != std::string::npos)
                button->Click();
        }
    };
    press("Gems_Free/Free");
    press("Coins_Free/Free");
    game.Play("- wait for: Gems_Video\n- wait until gone: GameStoreSimpleRewardsCeremonyView");
    // The ignored press has left nothing in the player's record, and the next step shows that the
    // same gift can still be taken.
    EXPECT_EQ(game.RecordOf(SHOPID_OFFERS, 11).currentFreePurchaseWindowCount, 0);
    game.Play(
        "- tap: Coins_Free/Free/Buy\n- wait for: Coins_Video\n- wait until gone: "
        "GameStoreSimpleRewardsCeremonyView");

    auto& ads = dynamic_cast<LocalRewardedAds&>(RewardedAds::Current());
    // Without a video the purchase fails. The counter must still show gems that arrive afterwards:
    // 40 given here and 5 from the free gift make 45.
    ads.isAvailable = false;
    game.Play("- tap: Gems_Video/Video/Buy\n- wait: 1\n- give: { gems: 40 }\n- wait: 3");
    EXPECT_FALSE(game.IsLoadingViewUp());
    EXPECT_EQ(counter.CurrentValue(), gems + 45);
    ads.isAvailable = true;
    game.Play("- note: gems\n- tap: Gems_Video/Video/Buy\n- { expect: gems, rose by: 3 }");
}

// Refuses the way to the gems twice and takes it the third time. In the currency store, an offer
// that costs too many gems then moves the open list to its gems tab. Closing that store leads back
// to the capsules that sent the player there, but to the city if it was opened from the city.
TEST_F(StoreScreens, WhoLacksGemsForACapsuleOrAnOfferIsLedToThemAndBack) {
    game.Play(R"(
- unlock: Feature_GameStore
- finish ceremonies:
- wait: 1
- tap: { id: StoreButton }
- tap: AC_Pack_StoreGoldGems/Buy
- tap: NotEnoughCurrencyPopup/Panel/Buttons/No
- { drag: AC_Pack_StoreGoldGems, by: [-700, 0], rest: 0.3 }
- tap: AC_Pack_StorePremiumGems/Buy
- tap: NotEnoughCurrencyPopup/Panel/Buttons/No
- { drag: AC_Pack_StorePremiumGems, by: [700, 0], rest: 0.3 }
- tap: AC_Pack_StoreGoldGems/Buy
- tap: NotEnoughCurrencyPopup/Panel/Buttons/Yes
- wait for: Gems_Free/Free/Buy
- { expect: open GameStoreCardShopView, is: false }
- tap: { id: GSSpecialOffersTab }
- tap: Offer_Starter/Buy
- tap: NotEnoughCurrencyPopup/Panel/Buttons/Yes
- { expect: Panel/Tabs/Diamonds:ToggleButton.isOn, is: true }
- tap: Gems_Free/Free/Buy
- wait for: GameStoreSimpleRewardsCeremonyView
- wait until gone: GameStoreSimpleRewardsCeremonyView
- tap: { id: GSCloseSpecialOffersCurrencyStore }
- wait for: AC_Pack_StoreGoldGems/Buy
- { expect: in city, is: false, within: 0 }
- tap: { id: GSCloseGachaStore }
- { expect: in city, is: true }
- tap: { id: GSCurrencyStoreButton }
- tap: { id: GSCloseSpecialOffersCurrencyStore }
- { expect: in city, is: true }
)");
}

// The deal for 8,000 coins is asked about after a gift of 10,000, and goes through at once when
// 90,000 more are there. The No in between must leave the coins untouched.
TEST_F(StoreScreens, ALargePartOfTheCoinsIsSpentOnlyAfterAQuestion) {
    game.Play(R"(
- give: { coins: 10000 }
- tap: { id: GSCurrencyStoreButton }
- tap: Panel/Tabs/Diamonds
- note: coins
- tap: Gems_DailyDeal/Buy
- wait for: { text: "8,000", in: MinorConfirmationPopupView }
- tap: MinorConfirmationPopupView/Panel/Buttons/No
- wait: 1
- { expect: coins, rose by: 0, within: 0 }
- give: { coins: 90000 }
- wait: 1
- note: gems
- tap: Gems_DailyDeal/Buy
- { expect: gems, rose by: 10 }
)");
}

TEST_F(StoreScreens, WhoLacksTicketsIsToldSo) {
    game.ReplaceTable("GameStoreCardPackData",
                      R"("103": {"Uid": 103, "Name": "AC_Pack_StoreBronze", "Enabled": true,
        "City": 2, "Order": [1, 1], "Cost": 1, "CurrencyType": 5, "ItemContent": ["Soft_S"]})");
    game.Play(R"(
- tap: { id: StoreButton }
- tap: AC_Pack_StoreBronze/Buy
- wait for: { text: You need more tickets }
)");
}

TEST_F(StoreScreens, TheOddsLeaveOutWhatNoDrawCanGiveYet) {
    // Opens the view for the silver capsule, gathers the odds line by line, tries a tap on the
    // price and closes the view again. The result ends where 70.00 begins; without it the whole
    // text is returned.
    const auto shown = [&] {
        const auto info = std::make_shared<GameStoreGachaInfoViewData>();
        info->item = GameStoreDatabase::Current().TryGetCardPackItemDataByName("AC_Pack_StoreSilver");
        info->serverTime = game.Shop().GetServerTime();
        ViewsBridge::Instance().ShowView(ViewEnum::GameStoreGachaInfo, info);
        WaitFor(View::GameStoreGachaInfoView);
        std::string odds;
        for (const auto& line :
             In(View::GameStoreGachaInfoView).GetAllBelow<GameStoreGachaInfoViewOddsLine>()) {
            const auto label = line->Object().Find("Odds");
            odds += label->Get<Label>()->Text() + " ";
        }
        game.Wait(0.3);
        const Vector2 price = MiddleOfButton("GameStoreGachaInfoView/Panel/Body/Buy");
        // So soon after the opening, a short tap on the price must leave the view as it is.
        game.Play(Format("- {{ tap: [{0}, {1}], hold: 0.05 }}\n- wait: 0.5", price.x, price.y));
        EXPECT_TRUE(IsOpen(View::GameStoreGachaInfoView)) << "nobody has read the price yet";
        game.Play("- tap: { id: GSCloseGachaInfoView }");
        WaitFor(View::GameStoreGachaInfoView, false);
        return odds.substr(0, odds.find("70.00"));  // where the odds of the coins begin
    };
    EXPECT_EQ(shown(), "100.00% ");
    game.Play("- unlock: AC_House_s2_Townhouse");
    EXPECT_EQ(shown(), "46.67% 53.33% ");
}

TEST_F(StoreScreens, ACapsuleLeavesTheShopWhenItsTimeIsUp) {
    constexpr double Week = 7 * 24 * 3600;  // the first day of the calendar was a Monday
    const double now = TimeSpan(game.Shop().GetServerTime().Ticks()).TotalSeconds();
    // Moves the clock to a minute before the next Monday. On a Wednesday at noon 216,000 seconds
    // of the week have gone, and 604,800 - 216,000 - 60 = 388,740 are skipped.
    game.Time().Advance(Week - std::fmod(now, Week) - 60);
    game.Play("- tap: { id: StoreButton }\n- wait for: AC_Pack_StoreDaily");
    const SceneObject& capsule =
        In(View::GameStoreCardShopView, "Panel/Body/Shelf/Viewport/Content/AC_Pack_StoreWeekend");
    EXPECT_TRUE(capsule.IsActive());
    // Ends five seconds past midnight with the shop open all the time, so the shop has to remove
    // the capsule by itself.
    game.Wait(65);
    EXPECT_FALSE(capsule.IsActive());
}

// A shop that merely stays open must not write to the player's data. The revision is taken after a
// wait, since opening the shop may itself change something, such as what counts as seen.
TEST_F(StoreScreens, AnOpenCardShopChangesNothingByItself) {
    EXPECT_EQ(game.Buy(SHOPID_CARDPACK, StoreGame::DailyPack), "Bought");
    game.Play(
        "- finish ceremonies:\n- tap: { id: StoreButton }\n- wait for: AC_Pack_StoreDailyVideo/Buy\n- wait: "
        "1");
    const int revision = game.Shop().GetPlayerShopData()->dataRevision;
    game.Wait(10);
    EXPECT_EQ(game.Shop().GetPlayerShopData()->dataRevision, revision);
}

TEST(StoreTiles, StillCountDownToTheFreePackAfterARestart) {
    // Lowers the wealth that the next city level needs, so that a single tap on a lot is enough to
    // reach it.
    StoreGame game({.tableEdits = {{"AC_CityLevel_Step01:\n  untilWealth: 1000",
                                    "AC_CityLevel_Step01:\n  untilWealth: 100"}}});
    game.Play(R"(
- tap: { cell: [5, 0], lot: AC_Property_Brown_Terrain01 }
- { expect: city level, is: 2 }
- finish ceremonies:
- wait for: { text: Free, in: Tiles/Shop }
)");
    EXPECT_EQ(game.Buy(SHOPID_CARDPACK, game.DailyPack), "Bought");
    game.Play("- finish ceremonies:\n- wait for: { text: 23h 59m, in: Tiles/Shop }");
    // An hour passes while the game is closed, and the countdown must go on from the saved time:
    // 23h 59m becomes 22h 59m.
    game.Restart(3600);
    game.Play("- wait for: { text: 22h 59m, in: Tiles/Shop }");

    // The store spoke long ago when a HUD that took its time asks.
    game.Wait(3);
    // Created only after the wait, so it can't have heard earlier messages; what it hears is the
    // answer to the question below. About 23 hours are left, give or take six minutes.
    Spy<StoreFreePackResting> answers;
    game.Broadcast(AskForStoreFreePack{});
    game.StepUntil([&] { return answers.Heard(); });
    EXPECT_NEAR(answers.Last().timeRemaining.TotalHours(), 23, 0.1);
}

// After the free gems, the button beside the gems offers a video worth 3. Once that is taken too,
// the button has to be invisible.
TEST_F(StoreScreens, TheTopBarOffersTheVideoThatFollowsTheFreeGems) {
    EXPECT_EQ(game.Buy(SHOPID_OFFERS, game.FreeGems), "Bought");
    game.Play(R"(
- { expect: Wallet/Gems/GetMore:CanvasGroup.opacity, is: 1 }
- { expect: Wallet/Coins/GetMore:CanvasGroup.opacity, is: 1 }  # for a video of their own
- note: gems
- tap: Wallet/Gems/GetMore
- tap: MinorConfirmationPopupView/Panel/Buttons/Yes
- { expect: gems, rose by: 3 }
- { expect: Wallet/Gems/GetMore:CanvasGroup.opacity, is: 0 }
)");
}

TEST_F(StoreScreens, AVideoPaysWhatItsQuestionSaid) {
    const auto rewardAt = [&](float rentPerHour) {
        // Changes only the source, without a new snapshot, so a higher number in the question
        // shows that it asks for the rent itself.
        veteran.rentPerHour = rentPerHour;
        game.Play("- tap: Wallet/Coins/GetMore\n- wait for: MinorConfirmationPopupView/Panel/Buttons/Yes");
        std::string question;
        for (const auto& text :
             In(View::MinorConfirmationPopupView).GetAllBelow<LocalizedText>(Include::Inactive)) {
            if (text->Text().starts_with("Watch a video")) question = text->Text();
        }
        // Keeps the digits alone, so 1,108 becomes 1108; the question may therefore hold only one
        // number. The leading 0 keeps stoull from throwing when there is no digit.
        std::erase_if(question, [](char c) { return c < '0' || c > '9'; });
        return std::stoull("0" + question);
    };
    const std::uint64_t poor = rewardAt(30'000);
    game.Play("- tap: MinorConfirmationPopupView/Panel/Buttons/No\n- wait: 1");
    const std::uint64_t promised = rewardAt(90'000), coins = game.Coins();
    EXPECT_GT(promised, poor) << "the question knows the rent of this moment";

    // The rent rises while the question is open. The player must get the amount that was promised,
    // not one worked out when the reward is paid.
    veteran.rentPerHour = 500'000;
    PlayerDataBridge::Instance().GetPlayerDataSnapshot([](const auto&) {});
    game.Play("- tap: MinorConfirmationPopupView/Panel/Buttons/Yes");
    game.StepUntil([&] { return game.Coins() > coins; }, 30);
    EXPECT_EQ(game.Coins() - coins, promised);
}

TEST_F(StoreScreens, TheShopsTileSaysWhenTheFreePackComesBack) {
    game.Play("- wait for: { text: Free, in: Tiles/Shop }");
    EXPECT_EQ(game.Buy(SHOPID_CARDPACK, game.DailyPack), "Bought");
    game.Play("- finish ceremonies:\n- wait for: { text: 23h 59m, in: Tiles/Shop }");
}

// "A Helping Hand" is for those who have next to no coins.
TEST_F(StoreScreens, AnOfferWhoseTimeHasPassedSaysSoAndGoes) {
    // The offer is on the list while the player is poor. The 1,000 coins end its condition before
    // the tap, so the shop must refuse, take no gems and remove the card.
    game.Play(R"(
- give: { gems: 20 }
- tap: { id: GSCurrencyStoreButton }
- tap: { id: GSSpecialOffersTab }
- wait for: Offer_HelpingHand/Buy
- wait: 1
- { repeat: 6, steps: [{ drag: [900, 360], by: [-500, 0], rest: 0.3 }], until: Offer_HelpingHand/Buy }
- give: { coins: 1000 }
- note: gems
- tap: Offer_HelpingHand/Buy
- wait for: { text: This offer is over }
- wait until gone: Offer_HelpingHand
- { expect: gems, rose by: 0 }
)");
}

// While it is in the hand, celebrations wait.
TEST_F(StoreScreens, ABuildingInTheHandGoesBackWhenTheStoreOpens) {
    game.Play(R"(
- own: AC_Property_Brown_Terrain01
- finish ceremonies:
- { press: { building: AC_House_s1_Cottage }, hold: 0.4 }
- { expect: building in hand, is: AC_House_s1_Cottage }
- lift:
)");
    // The store is opened by a message while the building is still held. The pack given next can
    // be celebrated only if the opening made the player let go.
    game.Broadcast(OpenShopView{.tab = GameStoreTabTypeEnum::CardPack});
    WaitFor(View::GameStoreCardShopView);
    game.Play(R"(
- give: { AC_Pack_Random_VS1: 1 }
- { expect: ceremony, is: CardPackOpening }
- finish ceremonies:
- tap: { id: GSCloseGachaStore }
- { expect: in city, is: true }
- { expect: building in hand, is: none }
)");
}

TEST_F(StoreScreens, ACapsuleEndsHoweverItIsTreated) {
    const ViewId ceremony = View::GameStoreGetItemsCeremonyView;
    EXPECT_EQ(game.Buy(SHOPID_CARDPACK, game.DailyPack), "Bought");
    game.Play("- give: { Resource_BronzeGachaTicket_Currency: 9 }\n- tap: { id: StoreButton }");
    int bought = 0;
    const auto buy = [&] {
        game.Play("- tap: AC_Pack_StoreBronze/Buy");
        WaitFor(ceremony);
    };
    // Each purchase adds one to the count on the bronze capsule, so the fourth call expects 4. The
    // 7 gems show whether the counters were released: a second later none may still be moving.
    const auto expectEnd = [&] {
        WaitFor(ceremony, false);
        game.Play(Format("- {{ expect: AC_Pack_StoreBronze/Pity/Count/Current:LocalizedText.text, is: {0} }}",
                         ++bought));
        game.Wait(1);
        EXPECT_TRUE(In(View::GameStoreCardShopView, "Panel/Close").Get<Button>()->IsInteractable());
        game.Play("- give: { gems: 7 }\n- wait: 1");
        for (const auto& counter : In(View::GameStoreCardShopView).GetAllBelow<GameStoreCurrencyWidget>())
            EXPECT_FALSE(counter->IsUpdating()) << counter->Name();
    };

    // A tap hurries a reveal, and one right after it doesn't count.
    buy();
    game.Play("- tap: { id: GSCloseGachaCeremony }");
    const Director& reveal = *In(ceremony, "Timelines/Reveal").Get<Director>();
    // The first tap, past 0.5 seconds, hurries the reveal to beyond 1.43. The second, 0.1 seconds
    // later, must change nothing; the third, about 0.25 after the first, counts and sets the time
    // back to 0.
    game.StepUntil([&] { return reveal.Time() > 0.5; });
    auto& controller = *In(ceremony).Get<GameStoreGetItemsCeremonyViewController>();
    controller.OnTapToContinuePressed();
    game.Wait(0.1);
    controller.OnTapToContinuePressed();
    EXPECT_GT(reveal.Time(), 1.43);
    game.Wait(0.15);
    controller.OnTapToContinuePressed();
    EXPECT_EQ(reveal.Time(), 0);
    game.Play("- back:\n- wait: 0.3");
    EXPECT_EQ(In(ceremony, "Lineup").ChildCount(), 3);
    game.Play("- back:");
    expectEnd();

    // Whoever has seen it all needn't watch it fly home, and can leave at once.
    buy();
    game.Play(R"(
- tap: { id: GSCloseGachaCeremony }
- wait: 0.3
- back:
- wait: 0.3
- back:
- wait: 0.5
- { tap: GameStoreGetItemsCeremonyView/Continue, hold: 0.05 }
- wait: 0.3
)");
    EXPECT_FALSE(IsOpen(ceremony));
    EXPECT_TRUE(In(View::GameStoreCardShopView, "Panel/Close").Get<Button>()->IsInteractable());
    expectEnd();

    // Left before there is anything to press.
    buy();
    game.Play("- wait: 0.3\n- back:");
    expectEnd();

    // The back key leaves no shop whose capsule is still on its way.
    auto& ads = dynamic_cast<LocalRewardedAds&>(RewardedAds::Current());
    // The video closes before it pays, which leaves a gap. A back key in it must not shut the
    // shop, as the ceremony is still to come.
    ads.closesBeforeReward = true;
    bool hasClosed = false;
    ads.closed.Add([&] { hasClosed = true; });
    game.Play("- tap: AC_Pack_StoreDailyVideo/Buy");
    game.StepUntil([&] { return hasClosed; });
    game.Play("- back:");
    WaitFor(ceremony);
    game.Play("- wait: 0.3\n- back:");
    WaitFor(ceremony, false);
    game.Wait(1);
    EXPECT_TRUE(IsOpen(View::GameStoreCardShopView));

    // Nothing but money, and no capsule to put it in.
    game.ReplaceTable("GameStoreCardPackData",
                      R"("103": {"Uid": 103, "Name": "AC_Pack_StoreBronze", "Enabled": true,
        "City": 2, "Order": [1, 1], "Cost": 1, "CurrencyType": 5, "ItemContent": ["Soft_S"], "PityCount": 5,
        "PityContent": ["Hard"]})");
    game.Play("- back:\n- wait: 1\n- tap: { id: StoreButton }");
    // Announced before the purchase that causes it. This is the fourth bronze capsule, so the
    // count reaches 4, still below the 5 in the new row.
    ExpectLog("Capsule Asset ID is empty");
    buy();
    game.Play("- tap: { id: GSCloseGachaCeremony }");
    expectEnd();
}

// Two ways in which a ceremony could be left hanging: the player travels away, or the inventory
// gives no answer about the cards.
TEST_F(StoreScreens, AJourneyEndsACeremonyAndASilentInventoryDoesNotHoldOneUp) {
    game.Play("- tap: { id: GSCurrencyStoreButton }\n- tap: Gems_Free/Free/Buy");
    WaitFor(View::GameStoreSimpleRewardsCeremonyView);
    game.Travel("London");
    game.Play("- { expect: in city, is: true }");
    EXPECT_FALSE(IsOpen(View::GameStoreOffersView) || IsOpen(View::GameStoreSimpleRewardsCeremonyView));

    const auto ceremony = std::make_shared<GameStoreSimpleRewardsCeremonyViewData>();
    auto rewards = std::make_shared<RewardsContent>();
    rewards->AddCard({.uniqueId = "AC_House_s1_Cottage", .rarity = 1});
    std::string heard;
    ceremony->rewards = rewards;
    ceremony->onRewardsReceived = [&] { heard += "received "; };
    ceremony->onCloseCallback = [&] { heard += "closed"; };
    SilentInventory silent;
    CardInventoryBridge::Instance().SetConnector(&silent);
    ViewsBridge::Instance().ShowView(ViewEnum::GameStoreSimpleRewardsCeremony, ceremony);
    WaitFor(View::GameStoreSimpleRewardsCeremonyView, false);
    game.Step(3);
    // The callbacks write into one string, so this also proves that each ran once and in this
    // order.
    EXPECT_EQ(heard, "received closed");
}

TEST_F(StoreScreens, AnotherTabInTheMiddleOfAShiftShowsOnlyItsOwnOffers) {
    game.Play(R"(
- give: { gems: 10 }
- tap: { id: GSEndlessStoreButton }
- tap: Tabs/Boardwalk
- tap: Slot1/Boardwalk_1/Face/Buy
)");
    // Writes each item as its first letter, its last digit and a ! if it can be bought, so
    // Boardwalk_2, ready in the first slot, begins the text with B2!. The names need numbers of
    // one digit.
    const auto row = [] {
        std::string names;
        for (const char slot : std::string("123456")) {
            const std::string path = std::string("Panel/Body/Viewport/Row/Slot") + slot;
            for (const auto& item : In(View::GameStoreEndlessShopView, path).Children()) {
                const bool isOpen = item->Find("Face/Buy")->Get<Button>()->IsInteractable();
                names += item->Name().substr(0, 1) + item->Name().back() + (isOpen ? "! " : " ");
            }
        }
        return names;
    };
    const auto choose = [](const std::string& tab) {
        In(View::GameStoreEndlessShopView, "Panel/Body/Tabs/" + tab).Get<ToggleButton>()->SetOn(true);
    };
    WaitFor(View::GameStoreSimpleRewardsCeremonyView);
    WaitFor(View::GameStoreSimpleRewardsCeremonyView, false);
    // Three steps after the celebration the row is still shifting, and the other tab is chosen
    // right then.
    game.Step(3);
    choose("Collectors");
    game.Wait(2);
    EXPECT_EQ(row(), "C1! C2 C3 C4 C5 C6 ");
    choose("Boardwalk");
    // The first item was bought, so the chain begins at the second and ends at the seventh, one
    // for each of six slots.
    EXPECT_EQ(row(), "B2! B3 B4 B5 B6 B7 ");

    // One finger buys while another changes the tab: only the chain that was paid for moves on.
    In(View::GameStoreEndlessShopView, "Panel/Body/Viewport/Row/Slot1/Boardwalk_2/Face/Buy")
        .Get<Button>()
        ->Click();
    WaitFor(View::MinorConfirmationPopupView);
    game.Wait(0.5);
    // The tab changes right after the Yes and before the reward. The other chain must stay at C1,
    // while the one paid for moves from B2 to B3.
    In(View::MinorConfirmationPopupView, "Panel/Buttons/Yes").Get<Button>()->Click();
    choose("Collectors");
    WaitFor(View::GameStoreSimpleRewardsCeremonyView);
    WaitFor(View::GameStoreSimpleRewardsCeremonyView, false);
    game.Wait(2);
    EXPECT_EQ(row(), "C1! C2 C3 C4 C5 C6 ");
    choose("Boardwalk");
    EXPECT_EQ(row(), "B3! B4 B5 B6 B7 B8 ");
}

TEST_F(StoreScreens, InterstitialsComeByPriorityAFewAtATimeAndRestAfterwards) {
    InterstitialServiceProvider& provider = InterstitialService::Instance()->Provider();
    provider.maxConsecutiveInterstitialCount = 2;
    provider.secondsOfCalm = 5;
    // Closes each interstitial with the back key and notes its name, until none follows. The
    // result is empty when none was open at all.
    const auto namesShown = [&] {
        std::string names;
        while (IsOpen(View::InterstitialsCeremonyView)) {
            names += In(View::InterstitialsCeremonyView, "Panel/Body/Holder").Child(0).Name() + " ";
            game.Play("- wait: 0.5\n- back:\n- wait: 0.5");
        }
        return names;
    };
    const auto comeBackFrom = [&](const std::string& button, const std::string& then = "- wait: 4") {
        game.Play("- tap: { id: " + button + " }\n- wait: 1\n- back:\n" + then);
        return namesShown();
    };
    // Leads through moments at which nothing may appear, each checked by an empty result, and
    // returns what the last return to the city shows. One level-up at the start serves them all.
    const auto shownAtALevel = [&] {
        game.Broadcast(PlayerLevelUp{});
        EXPECT_EQ(comeBackFrom("PropertyCardMenuButton"), "") << "the level itself isn't a quiet moment";
        game.Wait(5);
        EXPECT_EQ(namesShown(), "") << "nor is one in which the player is busy in the city";
        GameActionMessage::Broadcast<Tags::ObjectiveComplete>(Bus(),
                                                              {UniqueId("AC_Mission_S01_C01_E01_M03")});
        EXPECT_EQ(comeBackFrom("PropertyCardMenuButton"), "") << "nor the end of a mission";
        game.Wait(5);
        EXPECT_EQ(comeBackFrom("BuildingSelectionButton"), "") << "whoever builds goes on building";
        EXPECT_EQ(
            comeBackFrom("PropertyCardMenuButton",
                         "- wait: 1\n- tap: { cell: [5, 0], lot: AC_Property_Brown_Terrain01 }\n- wait: 4"),
            "")
            << "whoever touches the city has begun something";
        return comeBackFrom("PropertyCardMenuButton");
    };
    // Out of the way: one for the days around one New Year, and the welcomes of the other cities.
    for (const int uid : {28, 30, 31}) {
        game.Shop().GetPlayerShopData()->RecordPurchase(SHOPID_OFFERS,
                                                        *game.Shop().TryGetShopItem(SHOPID_OFFERS, uid), 1,
                                                        game.Shop().GetServerTime(), false);
    }

    game.Broadcast(PlayerLevelUp{});
    game.Wait(6);
    game.Play("- tap: { id: GSSpecialOffersButton }\n- wait: 1\n- back:\n- wait: 4");
    EXPECT_EQ(namesShown(), "") << "whoever leaves the market has just seen them";

    // At most two in a row, by priority, so the third offer has to wait for another time.
    EXPECT_EQ(shownAtALevel(), "Offer_Collector Offer_Villa ");
    EXPECT_EQ(shownAtALevel(), "") << "one meeting a day is enough";
    // After 13 hours the two shown before still rest and only the third comes; after 26 hours the
    // two are back.
    game.Time().Advance(13 * 3600);
    EXPECT_EQ(shownAtALevel(), "Offer_Tycoon ");
    game.Time().Advance(13 * 3600);
    EXPECT_EQ(shownAtALevel(), "Offer_Collector Offer_Villa ");

    // Who can't pay is told so, and sees the next offer. That one leaves when it ends.
    provider.QueueInterstitial(1);
    provider.QueueInterstitial(2);
    provider.TriggerQueuedInterstitials();
    // The lack of gems ends the turn of the first offer, and the second takes its place. The jump
    // of 72 hours then ends that one while it is shown.
    game.Play(R"(
        - tap: Offer_Collector/Buy
        - wait for: { text: Not enough gems }
        - wait for: Offer_Villa/Buy
    )");
    game.Time().Advance(72 * 3600);
    game.Play("- { expect: ceremony, is: none }\n- { expect: in city, is: true }");

    // One whose offer has ended while it waited is passed over, and holds up nothing.
    provider.QueueInterstitial(2);
    provider.TriggerQueuedInterstitials();
    game.Play("- wait: 1\n- { expect: ceremony, is: none }\n- { expect: in city, is: true }");
}

TEST_F(StoreScreens, AnOfferThatShowsItselfPaysWhatItSays) {
    InterstitialServiceProvider& provider = InterstitialService::Instance()->Provider();
    game.Play("- give: { gems: 500 }");
    provider.QueueInterstitial(2);
    provider.TriggerQueuedInterstitials();
    WaitFor(View::InterstitialsCeremonyView);
    game.Wait(0.3);
    // Tapped so soon after the offer appeared, the button must not open its question.
    const Vector2 finger = MiddleOfButton("Offer_Villa/Buy");
    game.Play(Format("- {{ tap: [{0}, {1}], hold: 0.05 }}\n- wait: 0.5", finger.x, finger.y));
    EXPECT_FALSE(IsOpen(View::MinorConfirmationPopupView)) << "that tap was meant for the city";
    std::uint64_t promised = 0;
    // Noted before the rent changes, so that the payment can be compared with what the card
    // showed.
    for (const auto& line : RowsAs<GameStoreContentStaticData>(
             GameStoreDatabase::Current().TryGetOffersItemData(24)->GetItemContent())) {
        if (line->rewardType == StoreRewardType::SoftCurrency) promised = line->GetCount();
    }
    const std::uint64_t coins = game.Coins();
    veteran.rentPerHour = 500'000;
    PlayerDataBridge::Instance().GetPlayerDataSnapshot({});
    game.Play(Format("- tap: Offer_Villa/Buy\n{0}\n- finish ceremonies:", Yes));
    // Without this check a row that pays no coins would compare 0 with 0 and pass.
    EXPECT_GT(promised, 0u);
    EXPECT_EQ(game.Coins() - coins, promised);
}

TEST(Interstitials, StayAwayUntilTheBackendSwitchesThemOn) {
    StoreGame game({.prepare = [](Application&) {
        BackendClient::Use<LocalBackendClient>().titleData["LoadingMetadata"] =
            R"({"androidMinVersion": "1.0", "maxConsecutiveInterstitialCount": 1,
                "killSwitches": [{"feature": "Interstitials", "active": false}]})";
    }});
    Veteran veteran;
    PlayerDataBridge::Instance().SetConnector(&veteran);
    PlayerDataBridge::Instance().GetPlayerDataSnapshot([](const auto&) {});

    // First with the feature off, then after a message that turns it on, in the same game. The
    // same attempt must show nothing in the first round and an interstitial in the second.
    for (const bool isOn : {false, true}) {
        if (isOn) game.Broadcast(KillSwitchStatusesBroadcast{.killSwitches = {{"Interstitials", true}}});
        game.Step(3);
        game.Broadcast(PlayerLevelUp{});
        game.Step(3);
        InterstitialServiceProvider& provider = InterstitialService::Instance()->Provider();
        if (provider.playerProxy) provider.TryTriggerInterstitial();
        game.Wait(1.5);
        EXPECT_EQ(ViewManager::Instance().IsViewActive(View::InterstitialsCeremonyView), isOn);
    }
}

}  // namespace
}  // namespace Velmora
