// Every feature that waits for a time, while the device's clock runs ahead and is put right.

#include <gtest/gtest.h>

#include "engine/device/rewarded_ads.h"
#include "features/board/decks/card_draw_service_provider.h"
#include "features/board/start_square/orvane_service_provider.h"
#include "features/board/wheel/stillyard_service_provider.h"
#include "features/citizens/problems/city_problem_service.h"
#include "features/citizens/problems/city_problem_service_provider.h"
#include "features/shop/service/shop_service.h"
#include "messages/board_status.h"
#include "messages/video_ads.h"
#include "simulation/buffs/buff_service.h"
#include "simulation/city/simulation_city.h"
#include "simulation/city/simulation_property.h"
#include "simulation/city/simulation_world_service.h"
#include "simulation/modules/shop/daily_rotation_module.h"
#include "simulation/modules/shop/promotion_modules.h"
#include "simulation/player/testing/economy_game.h"

namespace Velmora {
namespace {

// Also names the video that pays for the gems: with "Ad_" in front it is the id in the test's
// second row.
const UniqueId FreeGems("ShopFreeTimedItem_FreeDiamonds");

// A game in which the features with a waiting time can all be used, with helpers that move the
// device's clock, take what is free and collect rent.
class ClockGame : public EconomyGame {
public:
    // The added card's boost lasts 7200 seconds, which is the period of 2 hours in the row "rent
    // boost". The local ads are chosen in prepare because that runs again at each restart.
    ClockGame()
        : EconomyGame({.tables = "chanceCard Card_Chance_Boost: {from: 0, of: AC, boosts: RentProduction, "
                                 "cards: Property, by: 0.5, seconds: 7200}\n",
                       .tableEdits = {{"  from: 0\n  until: 1000", "  from: 50\n  until: 1000"}},
                       .prepare = [](Application&) { RewardedAds::Use<LocalRewardedAds>(); }}) {
        Play("- own: AC_Property_Brown_Terrain01\n- own: AC_Property_Utility_Electricity");
    }

    template <class T>
    T& Find() {
        // The object must exist. Look it up again after a restart instead of keeping the
        // reference, since the world is then a new one.
        return *GetWorld().FindFirst<T>();
    }
    ShopProgress& Shop() { return Find<ShopServiceProvider>().Progress(); }

    // While the player is away, or between two starts.
    void SetDeviceClock(double hoursLater, bool restarts) {
        // Restart takes seconds, and a negative number puts the clock back between the two runs.
        if (restarts) return Restart(hoursLater * 3600);
        // The clock moves before the short absence, so that the game returns from its pause to the
        // changed time.
        Time().utcTicks += TimeSpan::FromHours(hoursLater).Ticks();
        Away(1);
        Wait(1);
        WaitUntilPlayable();
    }

    // Takes whatever is free today.
    void TakeAll() {
        // They open the start square and promotions.
        Play("- unlock level: 3\n- complete: [AC_Mission_S01_C01_E02_M03, AC_Mission_S01_C02_E01_M05]");
        EXPECT_FALSE(Shop().timedPromoItemLookup.empty());
        auto& square = Find<OrvaneServiceProvider>();
        EXPECT_TRUE(square.HasAvailableReward());
        square.ClaimCurrentReward(square.CurrentReward().singleReward, {});
        Find<StillyardServiceProvider>().AvailableCards();
        Ask(ShopServiceDataRequest{});
        Ask(ShopFreePackTimerRequestMessage{.itemId = FreeGems});
        EXPECT_TRUE(Ask(ShopTryClaimAdRequestMessage{{}, {.packId = FreeGems}}).success);
        EXPECT_TRUE(Ask(DrawChanceRewardRequest{}).result);
        // Notes just the time of a claim, without taking a pack, as that is all the wait depends
        // on.
        Proxy()->NoteFreePackClaim(TimeService::UtcNowTime());
        Wait(1);
    }

    std::uint64_t Rent() {
        std::uint64_t sum = 0;
        const SimulationCity& city = *SimulationWorldService::Instance()->GetFirstValidProvider();
        for (const auto& [id, property] : city.Properties()) sum += property->RentCurrentlyCollectable();
        return sum;
    }
    void CollectRent() {
        const SimulationCity& city = *SimulationWorldService::Instance()->GetFirstValidProvider();
        for (const auto& [id, property] : city.Properties()) property->CollectMoney();
        // Lets the collected money arrive before a caller changes the clock.
        Wait(1);
    }
};

template <class Items, class Read>
double Longest(const Items& items, Read hours) {
    // Starts at 0, so an empty list, or one in which every time has passed, counts as no wait.
    double longest = 0;
    for (const auto& item : items) longest = std::max(longest, hours(item));
    return longest;
}

// Takes everything while the clock is ahead, then puts it back. A feature that kept the wrong day
// as its mark would now wait for thousands of hours, so each wait is held against its own longest
// period.
TEST(Clocks, NothingWaitsForTheDayThatAWrongClockHasShown) {
    ClockGame game;
    const struct {
        const char* name;
        double period;  // hours
        std::function<double()> hoursLeft;
    } waits[] = {
        {"free gems", 24,
         [&] {
             return game.Ask(ShopFreePackTimerRequestMessage{.itemId = FreeGems})
                 .timer->TimeRemaining()
                 .TotalHours();
         }},
        {"their video", 24,
         [&] {
             const auto ad =
                 game.Ask(GetVideoAdStatusRequest{.videoAdId = UniqueId("Ad_" + FreeGems.RawValue())});
             // Without a timer the video can be watched at once, which counts as no wait.
             return ad.cooldownTimer ? ad.cooldownTimer->TimeRemaining().TotalHours() : 0;
         }},
        {"cards of the day", 24,
         [&] {
             return Longest(game.Ask(ShopServiceDataRequest{}).dailyRotationTimers,
                            [](const auto& day) { return day.second->timer->TimeRemaining().TotalHours(); });
         }},
        {"promotions", 72,
         [&] {
             return Longest(game.Shop().timedPromoItemLookup, [](const auto& promo) {
                 return promo.second->timer->TimeRemaining().TotalHours();
             });
         }},
        {"deck", 4,
         [&] {
             // Both are in seconds, and the division by 3600.0 keeps the fraction: 5400 seconds
             // are 1.5 hours.
             return (game.Ask(DrawAvailabilityRequest{}).nextDrawTimestamp -
                     TimeService::UtcNowEpochSeconds()) /
                    3600.0;
         }},
        {"free pack", 4,
         [&] {
             // An hour after the claim this gives 3. A claim noted 24,000 hours in the future
             // would give 24,004, far beyond the period.
             return 4 - (TimeService::UtcNowTime() - game.Proxy()->LastTimeFreePackClaimed()).TotalHours();
         }},
        {"rent boost", 2,
         [&] {
             return Longest(BuffService::Instance()->GetAllActiveBuffs(), [](const BuffInstance& buff) {
                 return (buff.endTime - TimeService::UtcNowTime()).TotalHours();
             });
         }},
        {"wheel", 24,
         [&] { return game.Find<StillyardServiceProvider>().TimeLeftUntilReset().TotalHours(); }},
        {"city problems", 2,
         [&] {
             auto& city = CityProblemService::Instance()->Provider().GetCityData(UniqueId("AC"));
             return Longest(city.slots, [](const SlotData& slot) {
                 // A slot with a problem in it isn't waiting for one, whatever its timer says.
                 return slot.problem ? 0 : slot.cooldownTimer.TimeRemaining().TotalHours();
             });
         }},
    };

    // 24,000 hours are 1000 days. The last case goes back only 5 of its 48 hours, so the clock
    // stays ahead and the step back is shorter than most of the periods.
    const struct {
        double hoursForward, hoursBack;
        bool restarts;
    } corrections[] = {{24'000, 24'000, true}, {24'000, 24'000, false}, {48, 5, false}};
    // One game goes through all corrections, so each begins with the timers and claims that the
    // one before has left.
    for (const auto& [hoursForward, hoursBack, restarts] : corrections) {
        SCOPED_TRACE(Format("{0} hours back, restarts: {1}", hoursBack, restarts));
        game.SetDeviceClock(hoursForward, restarts);
        game.TakeAll();
        // Collected while the clock is still ahead, so that rent found after the correction would
        // have been produced a second time.
        game.CollectRent();
        game.SetDeviceClock(-hoursBack, restarts);

        // Not 0, as a little may come in during the seconds that the game has run since.
        EXPECT_LT(game.Rent(), 5u) << "it is paid once";
        for (const auto& [name, period, hoursLeft] : waits) {
            // The allowance of 0.01 hours is 36 seconds.
            EXPECT_GE(hoursLeft(), -0.01) << name;
            EXPECT_LE(hoursLeft(), period + 0.01) << name;
        }
        // Rent has to grow again within the hour, and not only when the wrong day is reached.
        game.Away(3600);
        EXPECT_GT(game.Rent(), 5u);

        const int days = game.Proxy()->DayCount();
        // 47 hours pass at least one midnight, whatever the time of day, and are longer than the
        // daily wait of 24 hours.
        game.Restart(47 * 3600);
        EXPECT_GT(game.Proxy()->DayCount(), days);
        EXPECT_TRUE(game.Find<OrvaneServiceProvider>().HasAvailableReward());
        EXPECT_TRUE(game.Find<StillyardServiceProvider>().HasFreeClaimAvailable());
    }
}

TEST(Clocks, AnotherTimeZoneBringsNoFreePackAndNoWait) {
    // Gives the machine its own time zone back even when a step throws. Declared before the game,
    // it does so after the game is gone.
    const struct MachinesZone {
        ~MachinesZone() { SetLocalTimeZone({}); }
    } afterwards;
    ClockGame game;
    game.Play("- unlock: Feature_Ventures");
    game.Proxy()->NoteFreePackClaim(TimeService::UtcNowTime());
    // Makes the claim an hour old. The rest of the test moves the clock by 0 hours, so only the
    // zone changes.
    game.SetDeviceClock(1, true);
    // From 9 to -9 local time jumps back by 18 hours, far more than the pack's wait of 4, so a
    // wait reckoned in local time would show.
    for (const double zone : {9.0, -9.0, 0.0}) {
        SCOPED_TRACE(zone);
        SetLocalTimeZone([=](DateTime) { return TimeSpan::FromHours(zone); });
        for (const bool restarts : {false, true}) {
            // No hours pass, but the pause or the restart lets the game take in the new zone.
            game.SetDeviceClock(0, restarts);
            const TimeSpan passed = TimeService::UtcNowTime() - game.Proxy()->LastTimeFreePackClaimed();
            // The difference stays at the one hour since the claim. The allowance of 0.1 hours, 6
            // minutes, covers what the test itself takes.
            EXPECT_NEAR(passed.TotalHours(), 1, 0.1);
            // Of the 4 hours a little more than one has passed, so just under 3 are left, which
            // shows as 2h and some minutes.
            game.Play("- wait for: { text: 2h, in: Events/FreePack }");
        }
    }
}

}  // namespace
}  // namespace Velmora
