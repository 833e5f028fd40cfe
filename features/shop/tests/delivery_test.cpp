/*
 * Plays purchases and gift deliveries through a whole game, interrupts many of them with a kill, a
 * restart or a journey, and checks that the goods arrive once and completely. The helpers pay in
 * the local store, step the game while asking for saves, and wait for loading notices. Gifts come
 * from a map of texts that belongs to the test, so the test sees an empty map once the game has
 * deleted them. Where rounds share one game, each compares with amounts measured before it.
 */
#include <gmock/gmock.h>

#include <cstdlib>
#include <numeric>

#include "core/loading/gameplay_utils.h"
#include "data/save/save_transaction.h"
#include "engine/testing/expect_log.h"
#include "features/shop/tests/shop_game.h"
#include "messages/card_packs.h"
#include "simulation/modules/access/unlockability_module.h"

namespace Velmora {
namespace {

// Holds the player's gifts outside of the game, as a server would.
struct GiftBackend : LocalBackendClient {
    explicit GiftBackend(BackendTexts& objects) : objects(objects) {}

    // Returns the whole map, whatever name is asked for.
    void GetObjects(const std::string&, OnSuccess<BackendTexts> success, OnFailure) override {
        Answer([this, success] { success(objects); });
    }
    // Erases from the test's map at once and calls neither callback.
    void DeleteObjects(const std::string&, const std::vector<std::string>& names, OnSuccess<Done>,
                       OnFailure) override {
        for (const std::string& name : names) objects.erase(name);
    }

    // A reference, so that what is left of the gifts survives a kill and the restarted game finds
    // it again.
    BackendTexts& objects;
};

PlayedGameSetup WithGifts(BackendTexts& objects) {
    // The map is captured by reference and must outlive the game, which is why the tests declare
    // it first.
    return {.prepare = [&objects](Application&) { BackendClient::Use<GiftBackend>(objects); }};
}

// Counted from the payment, or from the arrival of the gifts, to well after the save.
std::vector<int> KillFrames() {
    // Three moments by default; with the variable set, each frame from 0 to 39.
    if (!std::getenv("VELMORA_LONG_TESTS")) return {0, 4, 16};
    std::vector<int> frames(40);
    std::iota(frames.begin(), frames.end(), 0);
    return frames;
}

// Loading cuts copies off that no level needs, so they mustn't pile up from round to round.
void KeepOneCopyOfEachCard(ShopGame& game) {
    for (const auto& [id, entity] : game.Ask(ActiveCityInventoryRequest{}).cityInventory->AllCards()) {
        auto& card = entity->Require<CardModule>();
        // Only lowers counts: a card with no copies stays at none.
        card.SetCopiesCount(std::min(card.CopiesCount(), 1));
    }
    // Saved here, so that a kill later in the round goes back to the lowered counts and not to
    // older ones.
    game.Broadcast(MandatorySaveMessage{});
    game.Wait(0.3);
}

// Somebody asks for a save every few frames, so that half a delivery would be caught.
void StepSaving(ShopGame& game, int frames) {
    for (int frame = 0; frame < frames; ++frame) {
        // Begins with frame 0, so 4 frames bring two requests, at 0 and 3, and 0 frames bring
        // none.
        if (frame % 3 == 0) game.Broadcast(MandatorySaveMessage{});
        game.Step();
    }
}

// Returns as soon as the store reports the payment, without waiting for the delivery, so that the
// caller can choose the frame of the kill.
void PayFor(ShopGame& game, const std::string& item) {
    bool isPaid = false;
    // Listens before buying, or a payment reported at once would be missed.
    const EventToken listening = ShopGame::Store().purchased.Add([&](const StoreProduct&) { isPaid = true; });
    game.BuyForRealMoney(item);
    game.StepUntil([&] { return isPaid; });
    // The listener refers to a local variable, so it must be gone before this returns.
    ShopGame::Store().purchased.Remove(listening);
}

// The store's dialog opens, something happens, and then the player pays.
void PayAfter(ShopGame& game, const std::function<void()>& meanwhile) {
    ShopGame::Store().showsSheet = true;
    game.BuyForRealMoney("ShopItem_StreetBundle");
    // Only with the dialog open does the rest happen between order and payment.
    game.StepUntil([] { return ShopGame::Store().IsAskingPlayer(); });
    meanwhile();
    ShopGame::Store().EndSheet(true);
}

void SoftRestart() {
    GameplayUtils::SendSoftRestart("Test", "Test");
}

template <class TNotice>
void StepUntilHeard(ShopGame& game) {
    // The spy is new, so only a notice sent after this call counts. Start the loading first, but
    // don't step past the notice.
    const Spy<TNotice> notice;
    game.StepUntil([&] { return notice.Heard(); }, 30);
}

TEST(ShopDelivery, APurchaseIsThereExactlyOnceAfterAKill) {
    ShopGame game;
    for (const int frames : KillFrames()) {
        SCOPED_TRACE(frames);
        KeepOneCopyOfEachCard(game);
        // Measured anew in each round, as the game carries on with what the earlier rounds
        // delivered.
        const std::uint64_t gems = game.Gems(), coins = game.Coins();
        const int copies = game.CardCopies();
        PayFor(game, "ShopItem_StreetBundle");
        StepSaving(game, frames);

        game.KillAndRestart();
        game.Wait(1.5);
        game.Play("- finish ceremonies:");
        // Exact amounts catch both failures: no delivery would leave the gems as they were, and a
        // second one would add 100.
        EXPECT_EQ(game.Gems(), gems + 50);
        EXPECT_EQ(game.Coins(), coins + 20000);
        EXPECT_GT(game.CardCopies(), copies);
    }
}

TEST(ShopDelivery, IsNotCutInTwoByARestartOrAJourney) {
    ShopGame game;
    std::uint64_t gems = game.Gems();
    const auto expectOneMoreBundle = [&](const std::string& when) {
        game.WaitUntilPlayable();
        game.Wait(1.5);
        game.Play("- finish ceremonies:");
        EXPECT_EQ(game.Gems(), gems + 50) << when;
        // The next case counts from here, so one bundle too many is blamed on the case that caused
        // it.
        gems = game.Gems();
    };

    // Another delivery, a slow one, is under way as well.
    const Spy<GameLoadingSaveNotice> lastSave;
    // The open transaction holds up the restart: after half a second its last save must not have
    // begun. The commit below lets it go on, and by then the purchase has to be part of what is
    // saved.
    game.Send(Synchronous(BeginSaveTransaction{}));
    PayAfter(game, [] {});
    SoftRestart();
    game.Wait(0.5);
    EXPECT_FALSE(lastSave.Heard());
    game.Send(CommitSaveTransactionRequest{});
    StepUntilHeard<GameLoadingFinishedNotice>(game);
    expectOneMoreBundle("paid right before a restart");

    for (const int frames : std::getenv("VELMORA_LONG_TESTS") ? KillFrames() : std::vector{2}) {
        PayAfter(game, [&] {
            SoftRestart();
            // The payment arrives this many frames after the restart was asked for, while the game
            // is being taken down or loaded.
            game.Step(frames);
        });
        StepUntilHeard<GameLoadingFinishedNotice>(game);
        expectOneMoreBundle(Format("paid {0} frames into a restart", frames));
    }

    // The store tells of these at once, and again when it is started.
    PayAfter(game, [&] {
        SoftRestart();
        StepUntilHeard<GameLoadingFirstTimeLoadingNotice>(game);
    });
    expectOneMoreBundle("paid before the offers are known");
    PayAfter(game, [&] {
        SoftRestart();
        StepUntilHeard<GameLoadingFinalizeNotice>(game);
    });
    expectOneMoreBundle("paid at the end of loading");

    PayAfter(game, [] {});
    // No frame is stepped between the payment and the journey, so the delivery has no head start.
    game.Travel("London");
    expectOneMoreBundle("paid right before a journey");
}

TEST(ShopDelivery, APurchaseThatWasSavedButNotConfirmedIsNotDeliveredAgain) {
    struct Forgetful : LocalPurchases {
        void ConfirmPendingPurchase(const std::string&) override {}
    };
    bool isFirstRun = true;
    // Only the first run gets the store that swallows confirmations. After the kill the usual one
    // is in place, which still holds the purchase as unconfirmed and tells of it again.
    ShopGame game({.prepare = [&](Application&) {
        if (std::exchange(isFirstRun, false)) Purchases::Use<Forgetful>();
    }});
    game.BuyForRealMoney("ShopItem_GemsA");
    game.Wait(1);
    game.KillAndRestart();
    game.Wait(2);
    // A second delivery would make it 200.
    EXPECT_EQ(game.Gems(), 100);
    // The forgetful store records nothing, so this entry shows that the later run confirmed the
    // purchase although it had nothing left to deliver.
    EXPECT_THAT(ShopGame::Store().calls, testing::Contains("ConfirmPendingPurchase shopitem_gemsa"));
}

TEST(ShopDelivery, GiftsAreThereExactlyOnceAfterAKill) {
    BackendTexts objects;
    ShopGame game(WithGifts(objects));
    const UniqueId diner("AC_Business_s3_Diner");
    for (const int frames : KillFrames()) {
        SCOPED_TRACE(frames);
        KeepOneCopyOfEachCard(game);
        const std::uint64_t gems = game.Gems();
        const int diners = game.Card(diner).CopiesCount();
        // The frame count makes the gift ids new in each round; ids that were used before would be
        // taken as delivered. The doubled braces stand for single ones in Format.
        objects["Gifts"] = Format(R"({{"gifts": [
            {{"uniqueId": "Resource_Hard_Currency", "amount": 7, "giftId": "gems{0}"}},
            {{"uniqueId": "AC_Business_s3_Diner", "amount": 1, "giftId": "card{0}"}},
            {{"uniqueId": "ShopCascadePromoItem_Summer_StepA", "amount": 1, "giftId": "promo{0}"}}]}})",
                                  frames);
        game.Restart();
        // The risen gems mark the arrival of the gifts, and the frames up to the kill are counted
        // from there.
        game.StepUntil([&] { return game.Gems() > gems; });
        StepSaving(game, frames);

        game.KillAndRestart();
        game.StepUntil([&] { return objects.empty(); });
        game.Play("- finish ceremonies:");
        // 7 are the gift of gems itself, and the other 20 come with the promotion.
        EXPECT_EQ(game.Gems(), gems + 7 + 20);
        EXPECT_GE(game.Card(diner).CopiesCount(), diners + 1);
    }
}

TEST(Gifts, AreDeliveredByKindAndOnlyOnce) {
    // Covers an amount written as text, an id that occurs twice, and an item that doesn't exist.
    // Of the two gifts called "a" only the first counts, so the coins grow by 50 and not by 1050.
    const std::string gifts = R"({"gifts": [
        {"uniqueId": "Resource_Soft_Currency", "amount": "50", "giftId": "a"},
        {"uniqueId": "Resource_Soft_Currency", "amount": 1000, "giftId": "a"},
        {"uniqueId": "AC_Pack_Random_VS1", "amount": 3, "giftId": "b"},
        {"uniqueId": "Pony", "amount": 1, "giftId": "c"},
        {"uniqueId": "AC_House_s3_Villa", "amount": 2, "giftId": "d"}]})";
    BackendTexts objects{{"Gifts", gifts}};
    ShopGame game(WithGifts(objects));
    const Spy<RewardProcessedMessage> rewards;
    const Spy<CardPackOpeningCeremonyTriggerMessage> ceremonies;
    const std::uint64_t coins = game.Coins();
    game.StepUntil([&] { return objects.empty(); });
    EXPECT_EQ(game.Coins(), coins + 50);
    EXPECT_GE(game.Card(UniqueId("AC_House_s3_Villa")).CopiesCount(), 2);
    // One for each of the three packs in gift "b".
    EXPECT_EQ(
        std::ranges::count_if(rewards.Messages(), [](const auto& each) { return each->source.IsEmpty(); }),
        3);
    EXPECT_FALSE(ceremonies.Heard());

    const int copies = game.CardCopies();
    // The same ids once more: they must vanish from the backend without adding anything, even
    // though the game was killed in between.
    objects["Gifts"] = gifts;
    game.KillAndRestart();
    game.StepUntil([&] { return objects.empty(); });
    EXPECT_EQ(game.Coins(), coins + 50);
    EXPECT_EQ(game.CardCopies(), copies);
}

TEST(Gifts, ForAnotherCityAreWholeAfterARestartInTheirMiddle) {
    BackendTexts objects{{"Gifts", R"({"gifts": [
        {"uniqueId": "Resource_Hard_Currency", "amount": 7, "giftId": "a"},
        {"uniqueId": "AC_Pack_Random_VS1", "amount": 20, "giftId": "b"},
        {"uniqueId": "London_Decoration_s1_Lamppost", "amount": 1, "giftId": "c"}]})"}};
    PlayedGameSetup setup = WithGifts(objects);
    // Puts the card behind a city level, so that it isn't open from the start and the last check
    // can tell that the gift opened it.
    setup.tableEdits = {{"s1_Lamppost: {", "s1_Lamppost: {opens: Reach CityLevel 9 in London, "}};
    ShopGame game(setup);
    const Spy<RewardProcessedMessage> packs;
    // The gems are the first gift, so the restart comes when the delivery has begun, with twenty
    // packs and a card of another city behind them.
    game.StepUntil([&] { return game.Gems() > 0; });
    SoftRestart();
    StepUntilHeard<GameLoadingFinishedNotice>(game);
    game.StepUntil([&] { return objects.empty(); });
    EXPECT_EQ(game.Gems(), 7);
    EXPECT_EQ(
        std::ranges::count_if(packs.Messages(), [](const auto& each) { return each->source.IsEmpty(); }), 20);

    // The card belongs to London, so its copies and its lock are looked at there.
    game.Travel("London");
    const UniqueId lamppost("London_Decoration_s1_Lamppost");
    EXPECT_GE(game.Card(lamppost).CopiesCount(), 1);
    EXPECT_TRUE(game.Entity(lamppost)->Require<UnlockabilityModule>().Satisfied());
}

TEST(Gifts, ThatCannotBeReadStayAtTheBackend) {
    // Announced before the game exists, as the gifts are read while it starts.
    ExpectLog("The gifts can't be read");
    // The text is broken twice over: the amount is no number, and the brackets aren't closed.
    BackendTexts objects{{"Gifts", R"({"gifts": [{"amount": "many"})"}};
    ShopGame game(WithGifts(objects));
    game.Play("- wait for: { text: A gift couldn't be opened }");
    // Unreadable gifts mustn't block the shop: a purchase after the message still brings its 100
    // gems, and the text stays in the map.
    game.BuyForRealMoney("ShopItem_GemsA");
    game.Wait(3);
    EXPECT_EQ(game.Gems(), 100);
    EXPECT_TRUE(objects.contains("Gifts"));
}

}  // namespace
}  // namespace Velmora
