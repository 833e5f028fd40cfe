/*
 * Checks that a kill right after a save leaves either both sides of a trade or neither: gems
 * against a wheel reward, the day's claim against its goods, a won card against its copies.
 * KillAfterFirstSave makes the change, waits for a save and restarts, and the test then compares
 * the two sides. The rounds differ in how many frames pass before the save is asked for, so that
 * it can fall at different points of the change.
 */
#include "core/save/save_messages.h"
#include "data/save/save_service.h"
#include "features/board/start_square/orvane_service_provider.h"
#include "features/board/tests/board_game.h"
#include "features/board/wheel/card_set.h"
#include "features/board/wheel/stillyard_service_provider.h"

namespace Velmora {

namespace {

// Ends with the first save that has anything of the change. The regular save may fall on any frame of it.
void KillAfterFirstSave(PlayedGame& game, int frames, const std::function<void()>& change) {
    // Read before the change, so that a regular save during the steps below counts as the first
    // one too.
    const std::int64_t before = SaveService::Instance()->StoredTimestamp();
    change();
    game.Step(frames);
    game.Broadcast(MandatorySaveMessage{});
    game.StepUntil([&] { return SaveService::Instance()->StoredTimestamp() != before; });
    game.KillAndRestart();
}

// Sums the copies of the whole collection, because the cards that a pack will give are not known
// beforehand.
int AllCopies(BoardGame& game) {
    int copies = 0;
    const auto cards = game.Ask(EntityInInventoryRequest{
        .uniqueIds = {UniqueId("AC")}, .idMatchRequirement = TagMatchResultType::MatchFull});
    for (const GameEntityPtr& card : cards.content) copies += card->Require<CardModule>().CopiesCount();
    return copies;
}

TEST(BoardKills, LeavePriceAndGoodsOrNeither) {
    BoardGame game;
    // Looked up at each use: the restart inside the loop replaces the game's objects, and a kept
    // reference would point to the old ones.
    const auto wheel = [&]() -> StillyardServiceProvider& { return game.Find<StillyardServiceProvider>(); };
    const auto square = [&]() -> OrvaneServiceProvider& { return game.Find<OrvaneServiceProvider>(); };
    // One round in a normal run, and frames 0 to 13 when the environment variable is set.
    for (int frames = 0; frames < (std::getenv("VELMORA_LONG_TESTS") ? 14 : 1); ++frames) {
        SCOPED_TRACE(Format("saved after frame {0}", frames));
        game.Play("- give: { gems: 50 }");
        // Uses up the free spin and its reward, so that the next spin has to be paid in gems.
        wheel().CityProvider()->ResetCardSet();
        wheel().TryPaidClaiming({});  // the free spin
        wheel().ClaimReward({});
        game.Wait(2);
        const std::uint64_t gems = game.Money(CurrencyType::HardCurrency);
        KillAfterFirstSave(game, frames, [&] { wheel().TryPaidClaiming({}); });
        game.Wait(1);
        // Compares two truths: gems were spent exactly when a reward is waiting. Neither having
        // happened passes as well.
        EXPECT_EQ(game.Money(CurrencyType::HardCurrency) < gems, wheel().HasRewardToClaim());

        square().ClockHandler().ResetDay();
        game.Wait(2);
        const Reward reward = square().CurrentReward().singleReward;
        const auto type = CurrencyOfDailyReward(reward.id);
        const auto held = [&] {
            // A pack shows up as more card copies, a currency as more money.
            return IsCardPack(reward.id) ? static_cast<std::uint64_t>(AllCopies(game)) : game.Money(type);
        };
        const std::uint64_t before = held();
        KillAfterFirstSave(game, frames, [&] { square().ClaimCurrentReward(reward, {}); });
        // A pack's opening has to be finished before its cards are counted.
        game.Play("- finish ceremonies:");
        EXPECT_EQ(held() > before, !square().HasAvailableReward()) << reward.id.RawValue();

        // Taxes go into the coffer. Copies that a card has no more use for are dropped when the game loads.
        const auto hasCopyToClaim = [&] {
            if (!wheel().HasRewardToClaim()) return false;
            const GameEntityPtr won = wheel().AvailableCards().at(wheel().RewardIndex());
            return !won->ContentId().Is(Tags::StillyardType) && CanCardBeSelected(*won);
        };
        // Spins up to four more times until the waiting reward is a card that can still take
        // copies, claiming unsuitable ones on the way.
        for (int spins = 0; spins < 4 && !hasCopyToClaim(); ++spins) {
            if (wheel().HasRewardToClaim()) wheel().ClaimReward({});
            game.Play("- give: { gems: 500 }");
            wheel().TryPaidClaiming({});
            game.Wait(1);
        }
        // Stops the test here if there is none, since the next line needs a waiting reward to read
        // its card.
        ASSERT_TRUE(hasCopyToClaim());
        const UniqueId card = wheel().AvailableCards().at(wheel().RewardIndex())->ContentId();
        const int copies = game.Copies(card);
        KillAfterFirstSave(game, frames, [&] { wheel().ClaimReward({}); });
        game.Wait(1);
        // The copies grew exactly when the reward is no longer waiting.
        EXPECT_EQ(game.Copies(card) > copies, !wheel().HasRewardToClaim()) << card.RawValue();
    }
}

}  // namespace

}  // namespace Velmora
