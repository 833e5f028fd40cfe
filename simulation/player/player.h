/*
 * Holds the player's state in memory and shows it to the rest of the game, mostly through getters
 * that can't change it. PlayerAppSave and PlayerService are friends: the record copies the private
 * fields directly, and the service changes them without setters. PlayerService adds to the running
 * totals through TotalsOf before it calls ExecuteTransaction, so the two steps belong together.
 * When the context changes, the wallet is cleaned before another record is loaded.
 */
#pragma once

#include "core/services/service_provider.h"
#include "core/time/time_elapsed_counter.h"
#include "messages/player.h"
#include "simulation/player/play_time.h"
#include "simulation/player/wallet.h"

namespace Velmora {

class PlayerAppSave;

// What has gone through the wallet of one kind of money.
struct CurrencyTotals {
    // Grows when collected rewards come from the shop or from a gift; such money isn't counted as
    // earned.
    std::uint64_t purchased = 0;
    // Takes deposits made by transaction requests as well as rewards collected from other sources.
    std::uint64_t earned = 0;
    std::uint64_t spent = 0;
};

// The one player: profile, wallet and counters. Only PlayerService changes them.
class Player : public ServiceProvider, public IPlayerProxy, public ITimeElapsed {
public:
    static constexpr int MIN_LEVEL = 1;

    Player(std::string id, std::string name, std::string picture);

    const std::string& PlayerId() const override { return playerId; }
    const std::string& Name() const override { return name; }
    const std::string& Picture() const override { return picture; }
    int Level() const override { return level; }
    // A read-only view of the live wallet, not a copy, so a holder sees later transactions.
    const IReadOnlyWallet& WalletLocked() const override { return wallet; }
    const std::vector<std::shared_ptr<const PlayerLevelDataModule>>& PlayerLevelDataModulesLocked()
        const override {
        return playerLevelDataModules;
    }
    int EngagementScore() const override { return 0; }
    int TotalPlayTime() const override { return playTime.Seconds(); }
    // The same figure as TotalPlayTime. PlayerService hands the player itself to analytics as a
    // time reference.
    int SecondsElapsed() const override { return playTime.Seconds(); }
    int SessionCount() const override { return sessionCount; }
    int DayCount() const override { return dayCount; }
    std::uint64_t TotalHardCurrencyPurchased() const override { return hardTotals.purchased; }
    DateTime LastTimeFreePackClaimed() const override { return lastFreePackClaimDateTime; }
    int FreePacksClaimed() const override { return freePacksClaimed; }
    void NoteFreePackClaim(DateTime time) override {
        lastFreePackClaimDateTime = time;
        ++freePacksClaimed;
        MarkAsNeedsSaving();
    }
    // This collection and the two below are handed out for writing. Nothing here notices such a
    // write, whereas NoteFreePackClaim marks the player for saving itself.
    OrderedMap<UniqueId, ChanceDrummetDrawn>& NextChanceDrummetDrawPerCity() override { return nextDraws; }
    OrderedSet<std::string>& CinematicsSeen() override { return cinematicsSeen; }
    OrderedMap<int, DateTime>& InterstitialTimeStamps() override { return interstitialTimeStamps; }

    // Changes the wallet and tells missions of it. Throws what the wallet refuses.
    void ExecuteTransaction(MessageCommunicator& communicator, const Transaction& transaction);
    CurrencyTotals* TotalsOf(CurrencyType::Enum type);  // nullptr for all but coins and gems
    void AddPlayerLevelDataModule(std::shared_ptr<const PlayerLevelDataModule> module);

    int Priority() const override { return 0; }
    void Clean() override { wallet.Clean(); }  // the record that is loaded next adds to the wallet
    void RetrieveSaveData(AppSaveList& saves) override;
    void RetrieveLoadableData(AppSaveList& saves) override;
    void LoadData(const PlayerAppSave& save);
    void OnClockChanged();

private:
    friend class PlayerAppSave;
    friend class PlayerService;
    void OnIdentificationRequested(ServiceIdentificationAction action) override;
    void UpdateDayCount();

    // Starts as the id the session knew and is replaced when the backend answers.
    std::string playerId;
    std::string name;
    std::string picture;
    int level = MIN_LEVEL;
    std::vector<std::shared_ptr<const PlayerLevelDataModule>> playerLevelDataModules;

    Wallet wallet;
    CurrencyTotals hardTotals;
    CurrencyTotals softTotals;

    // PlayerAppSave writes the total into the record but doesn't read it back from there.
    PlayTime playTime;
    int sessionCount = 0;
    int dayCount = 0;
    DateTime lastDayServerDateTimeSaved;  // UTC
    int auctionBidsWon = 0;

    // Kept here for features.
    bool newMissionNotificationSeen = false;
    DateTime lastFreePackClaimDateTime;
    int freePacksClaimed = 0;
    OrderedMap<UniqueId, ChanceDrummetDrawn> nextDraws;
    OrderedSet<std::string> cinematicsSeen;
    OrderedMap<int, DateTime> interstitialTimeStamps;
};

}  // namespace Velmora
