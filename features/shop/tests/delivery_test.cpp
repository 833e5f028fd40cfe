#include <gmock/gmock.h>

#include <cstdlib>
#include <numeric>

#include "engine/testing/expect_log.h"
#include "features/shop/tests/shop_game.h"
#include "messages/card_packs.h"

namespace Velmora {
namespace {

// Holds the player's gifts outside of the game, as a server would.
struct GiftBackend : LocalBackendClient {
    explicit GiftBackend(BackendTexts& objects) : objects(objects) {}

    void GetObjects(const std::string&, OnSuccess<BackendTexts> success, OnFailure) override {
        Answer([this, success] { success(objects); });
    }
    void DeleteObjects(const std::string&, const std::vector<std::string>& names, OnSuccess<Done>,
                       OnFailure) override {
        for (const std::string& name : names) objects.erase(name);
    }

    BackendTexts& objects;
};

PlayedGameSetup WithGifts(BackendTexts& objects) {
    return {.prepare = [&objects](Application&) { BackendClient::Use<GiftBackend>(objects); }};
}

// Counted from the payment, or from the arrival of the gifts, to well after the save.
std::vector<int> KillFrames() {
    if (!std::getenv("VELMORA_LONG_TESTS")) return {0, 4, 16};
    std::vector<int> frames(40);
    std::iota(frames.begin(), frames.end(), 0);
    return frames;
}

// Loading cuts copies off that no level needs, so they mustn't pile up from round to round.
void KeepOneCopyOfEachCard(ShopGame& game) {
    for (const auto& [id, entity] : game.Ask(ActiveCityInventoryRequest{}).cityInventory->AllCards()) {
        auto& card = entity->Require<CardModule>();
        card.SetCopiesCount(std::min(card.CopiesCount(), 1));
    }
    game.Broadcast(MandatorySaveMessage{});
    game.Wait(0.3);
}

// Somebody asks for a save every few frames, so that half a delivery would be caught.
void StepSaving(ShopGame& game, int frames) {
    for (int frame = 0; frame < frames; ++frame) {
        if (frame % 3 == 0) game.Broadcast(MandatorySaveMessage{});
        game.Step();
    }
}

TEST(ShopDelivery, APurchaseIsThereExactlyOnceAfterAKill) {
    ShopGame game;
    for (const int frames : KillFrames()) {
        SCOPED_TRACE(frames);
        KeepOneCopyOfEachCard(game);
        const std::uint64_t gems = game.Gems(), coins = game.Coins();
        const int copies = game.CardCopies();
        bool isPaid = false;
        const EventToken listening =
            ShopGame::Store().purchased.Add([&](const StoreProduct&) { isPaid = true; });
        game.BuyForRealMoney("ShopItem_StreetBundle");
        game.StepUntil([&] { return isPaid; });
        ShopGame::Store().purchased.Remove(listening);
        StepSaving(game, frames);

        game.KillAndRestart();
        game.Wait(1.5);
        game.Play("- finish ceremonies:");
        EXPECT_EQ(game.Gems(), gems + 50);
        EXPECT_EQ(game.Coins(), coins + 2000);
        EXPECT_GT(game.CardCopies(), copies);
    }
}

TEST(ShopDelivery, APurchaseThatWasSavedButNotConfirmedIsNotDeliveredAgain) {
    struct Forgetful : LocalPurchases {
        void ConfirmPendingPurchase(const std::string&) override {}
    };
    bool isFirstRun = true;
    ShopGame game({.prepare = [&](Application&) {
        if (std::exchange(isFirstRun, false)) Purchases::Use<Forgetful>();
    }});
    game.BuyForRealMoney("ShopItem_GemsA");
    game.Wait(1);
    game.KillAndRestart();
    game.Wait(2);
    EXPECT_EQ(game.Gems(), 100);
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
        objects["Gifts"] = Format(R"({{"gifts": [
            {{"uniqueId": "Resource_Hard_Currency", "amount": 7, "giftId": "gems{0}"}},
            {{"uniqueId": "AC_Business_s3_Diner", "amount": 1, "giftId": "card{0}"}},
            {{"uniqueId": "ShopCascadePromoItem_Summer_StepA", "amount": 1, "giftId": "promo{0}"}}]}})",
                                  frames);
        game.Restart();
        game.StepUntil([&] { return game.Gems() > gems; });
        StepSaving(game, frames);

        game.KillAndRestart();
        game.StepUntil([&] { return objects.empty(); });
        game.Play("- finish ceremonies:");
        EXPECT_EQ(game.Gems(), gems + 7 + 20);
        EXPECT_GE(game.Card(diner).CopiesCount(), diners + 1);
    }
}

TEST(Gifts, AreDeliveredByKindAndOnlyOnce) {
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
    EXPECT_EQ(
        std::ranges::count_if(rewards.Messages(), [](const auto& each) { return each->source.IsEmpty(); }),
        3);
    EXPECT_FALSE(ceremonies.Heard());

    const int copies = game.CardCopies();
    objects["Gifts"] = gifts;
    game.KillAndRestart();
    game.StepUntil([&] { return objects.empty(); });
    EXPECT_EQ(game.Coins(), coins + 50);
    EXPECT_EQ(game.CardCopies(), copies);
}

TEST(Gifts, ThatCannotBeReadStayAtTheBackend) {
    ExpectLog("The gifts can't be read");
    BackendTexts objects{{"Gifts", R"({"gifts": [{"amount": "many"})"}};
    ShopGame game(WithGifts(objects));
    game.Play("- wait for: { text: A gift couldn't be opened }");
    game.BuyForRealMoney("ShopItem_GemsA");
    game.Wait(3);
    EXPECT_EQ(game.Gems(), 100);
    EXPECT_TRUE(objects.contains("Gifts"));
}

}  // namespace
}  // namespace Velmora
