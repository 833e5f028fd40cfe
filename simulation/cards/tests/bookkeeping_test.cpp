/*
 * Plays random rewards, purchases, upgrades, withdrawals, packs and reloads against the game while
 * keeping a separate account of coins and cards. Each action changes both sides, and after each
 * step the two must agree. An account entry starts from the game's own figures at first touch, so
 * it has to be opened before the action that it is meant to predict.
 */
#include <gtest/gtest.h>

#include "engine/maths/random.h"
#include "messages/card_packs.h"
#include "simulation/modules/cards/upgrade_module.h"
#include "simulation/player/testing/economy_game.h"

namespace Velmora {
namespace {

constexpr int LotCount = 40;
constexpr std::uint64_t LotPrice = 700;  // and one copy
constexpr int TopLevel = 10;

UniqueId LotId(int number) {
    return UniqueId(Format("AC_Property_Brown_Ledger{0}", number));
}

// The 700 coins must agree with LotPrice, and the two steps of 500 with the 500 times level that
// Upgrade reckons with.
std::string Tables() {
    std::string text;
    for (int i = 0; i < LotCount; ++i) {
        text +=
            "lot " + LotId(i).RawValue() +
            ": {opens: Reach CityLevel 9 in AC, price: {$id: 1, $coins: 700}, upgrade: !steps [500, 500]}\n";
    }
    return text;
}

// A player who taps at random, and an accountant who writes down what should come of it.
class Bookkeeping : public testing::Test {
protected:
    struct Entry {
        int level = 1;
        int copies = 0;
        bool purchased = false;
    };

    UniqueId AnyLot() { return LotId(random.Range(0, LotCount)); }
    int Taps() { return random.Range(0, 3) == 0 ? 2 : 1; }
    // Reads the game only when the id is new; later calls return the booked figures, so a wrong
    // result in the game can't slip into the books.
    Entry& EntryOf(const UniqueId& id) {
        const CardModule& card = game.Card(id);
        return cards.try_emplace(id, card.Level(), card.CopiesCount(), card.Purchased()).first->second;
    }

    void GetReward() {
        const UniqueId lot = AnyLot();
        const int amount = random.Range(0, 2500);
        // Booked before Give: an entry opened afterwards would already contain the new copy and
        // count it twice.
        ++EntryOf(lot).copies;
        coins += amount;
        EXPECT_TRUE(
            game.Give({{ConstsFilter::ResourceSoftCurrency, std::uint64_t(amount)}, {lot, 1}}).empty());
    }
    void OpenPack() {
        // A pack may hold buildings not yet booked, so entries for the city's buildings are opened
        // first. The lookup with at() below throws for a card outside them.
        for (const auto& [id, entity] : game.Ask(ActiveCityInventoryRequest{}).cityInventory->AllCards()) {
            if (id.Is(Tags::Building)) EntryOf(id);
        }
        const Spy<CardPackOpeningCeremonyTriggerMessage> opened;
        EXPECT_TRUE(game.Give({{UniqueId("AC_Pack_Random_VS3"), 1}}).empty());
        ASSERT_EQ(opened.Count(), 1);
        for (const Reward& reward : opened.Last().rewardsToDisplay) {
            cards.at(reward.id).copies += static_cast<int>(reward.value);
            cards.at(reward.id).purchased = true;
        }
    }
    void Withdraw() {
        const std::uint64_t amount = random.Range(0, 3000);
        const auto response = game.Ask(TransactionRequest{
            .transaction = {TransactionTypes::Withdrawal, amount, CurrencyType::SoftCurrency}});
        EXPECT_EQ(response.status == TransactionStatus::Succeeded, amount <= coins);
        if (amount <= coins) coins -= amount;
    }
    void Buy() {
        const UniqueId lot = AnyLot();
        Entry& entry = EntryOf(lot);
        // Decided from the books before sending. Two taps on an affordable lot must still bring
        // one response, and an impossible purchase none.
        const bool isPossible = !entry.purchased && entry.copies >= 1 && coins >= LotPrice;
        Spy<PurchasePropertyResponse> bought;
        const auto request = game.PurchaseOf(lot);
        for (int tap = Taps(); tap > 0; --tap) bought.Send(request);
        game.Step(4);
        EXPECT_EQ(bought.Count(), isPossible);
        if (!isPossible) return;
        coins -= LotPrice;
        entry = {entry.level, entry.copies - 1, true};
    }
    void Upgrade() {
        const UniqueId lot = AnyLot();
        Entry& entry = EntryOf(lot);
        if (!entry.purchased || entry.copies == 0) return;  // the screens offer no upgrade then
        for (int tap = Taps(); tap > 0; --tap) {
            game.Broadcast(UpgradeRequest{.cardEntity = game.Entity(lot)});
            // Uses the level before the upgrade: two taps at level 1 with 1500 coins cost 500 and
            // 1000, and end at level 3.
            const std::uint64_t price = 500 * entry.level;
            if (entry.level == TopLevel || coins < price) continue;
            coins -= price;
            // The clamp also trims a surplus: 14 copies become 10, not 13. The lower bound keeps a
            // second tap from booking a negative count.
            entry = {entry.level + 1, std::clamp(entry.copies - 1, 0, TopLevel), true};
        }
        game.Step(4);
    }
    void Reload(int how) {
        if (how == 0) game.Restart(random.Range(0, 9000));
        if (how == 1) game.Travel("AC");
        if (how == 2) {
            game.Wait(3);
            game.KillAndRestart();
        }
        for (auto& [id, entry] : cards) {
            const auto& upgrade = game.Entity(id)->Require<UpgradeModule>();
            // Reloading trims surplus copies. With 13 booked and 8 useful ones the book drops to
            // 10; with 12 useful ones it drops to 12.
            entry.copies = std::min(entry.copies, std::max(TopLevel, upgrade.GetUsefulCopies(game.Card(id))));
        }
    }

    void CompareBooks() {
        ASSERT_EQ(game.Coins(), coins);
        for (const auto& [id, entry] : cards) {
            const CardModule& card = game.Card(id);
            ASSERT_EQ(std::tuple(card.Level(), card.CopiesCount(), card.Purchased()),
                      std::tuple(entry.level, entry.copies, entry.purchased))
                << id.RawValue();
        }
    }

    // Must be declared before coins, whose initial value is read from the game.
    EconomyGame game{{.tables = Tables()}};
    // The fixed seed repeats the same choices on each run.
    Random random{14};
    std::uint64_t coins = game.Coins();
    OrderedMap<UniqueId, Entry> cards;
};

TEST_F(Bookkeeping, TheBooksBalance) {
    const int steps = std::getenv("VELMORA_LONG_TESTS") ? 6000 : 300;
    for (int step = 1; step <= steps && !HasFailure(); ++step) {
        SCOPED_TRACE(step);
        const int choice = random.Range(0, 20);
        // Every hundredth step reloads: step 100 travels, step 200 kills the game and step 300
        // restarts it, so even the short run covers the three ways.
        if (step % 100 == 0)
            Reload(step / 100 % 3);
        else if (choice < 6)
            GetReward();
        else if (choice < 11)
            Buy();
        else if (choice < 17)
            Upgrade();
        else if (choice < 19)
            Withdraw();
        else
            OpenPack();
        CompareBooks();
    }
    // Guards against a run that balances because little happened: at least four booked cards must
    // have passed level 1.
    EXPECT_GT(std::ranges::count_if(cards, [](const auto& card) { return card.second.level > 1; }), 3);
}

}  // namespace
}  // namespace Velmora
