/*
 * Copies the player's state into the saved record and back, field by field, through friend access
 * to Player. The two directions aren't mirror images: the play time is written but not read, and
 * loading treats each collection in its own way, replacing the cinematics but merging the two
 * maps. Times are written in three forms, so each has to be read with the counterpart of the call
 * that stored it.
 */
#include "simulation/player/player_app_save.h"

#include "data/save/utc_time.h"
#include "schema/save/clock_face.h"
#include "simulation/player/player.h"

namespace Velmora {

// The two maps in the record are added to, not replaced, so a record that already held entries for
// other cities or offers would keep them.
void PlayerAppSave::AddToSave(const Player& player) {
    data.playerId = player.playerId;
    data.name = player.name;
    data.picture = player.picture;
    data.playerLevel = player.level;

    WalletExtensions::TransferFrom(data.wallet, player.wallet);
    data.totalHardCurrencyPurchased = player.hardTotals.purchased;
    data.totalHardCurrencyEarned = player.hardTotals.earned;
    data.totalHardCurrencySpent = player.hardTotals.spent;
    data.totalSoftCurrencyPurchased = player.softTotals.purchased;
    data.totalSoftCurrencyEarned = player.softTotals.earned;
    data.totalSoftCurrencySpent = player.softTotals.spent;

    data.totalPlayTime = player.TotalPlayTime();
    data.sessionCount = player.sessionCount;
    data.dayCount = player.dayCount;
    data.lastDayServerTimestamp = ClockFaceOf(player.lastDayServerDateTimeSaved);
    data.auctionBidsWon = player.auctionBidsWon;

    data.newMissionNotificationSeen = player.newMissionNotificationSeen;
    data.lastTimestampFreePackClaimed = StoreUtc(player.lastFreePackClaimDateTime);
    // LoadTo hands this offset to ReadUtc together with the free pack time, so both have to come
    // from the same save.
    data.utcOffset = CurrentUtcOffset();
    data.freePacksClaimed = player.freePacksClaimed;
    for (const auto& [city, drawn] : player.nextDraws) {
        ChanceDrummetData& decks = data.nextChanceDrummetCardDrawPerCityWithBonus[SaveUniqueId(city)];
        decks.nextDrawTimestamp = Timestamp::FromDateTime(drawn.dateTime);
        decks.isChanceCardClaimed = drawn.isChanceCardDrawn;
        decks.isDrummetCardClaimed = drawn.isDrummetCardDrawn;
        // Without a waiting reward the two fields below keep their defaults. Anything added to the
        // loop after this line would be skipped for such cities.
        if (drawn.unclaimedRewardId.IsEmpty()) continue;
        decks.unclaimedRewardId = SaveUniqueId(drawn.unclaimedRewardId);
        decks.unclaimedRewardValue = drawn.unclaimedRewardValue;
    }
    data.cinematicsSeen.assign(player.cinematicsSeen.begin(), player.cinematicsSeen.end());
    for (const auto& [offer, time] : player.interstitialTimeStamps) {
        data.interstitialTimeStamps[offer] = Timestamp::FromDateTime(time);
    }
}

// The player's id isn't read: it is the backend's.
void PlayerAppSave::LoadTo(Player& player) const {
    player.name = data.name;
    player.picture = data.picture;
    player.level = data.playerLevel;

    // Since this adds to what the wallet holds, Clean has to run before a second load: 50 coins
    // left over and 50 in the record would make 100.
    WalletExtensions::TransferTo(data.wallet, player.wallet);
    // The order has to match CurrencyTotals: purchased, earned, spent. All three have the same
    // type, so a swap would compile unnoticed.
    player.hardTotals = {data.totalHardCurrencyPurchased, data.totalHardCurrencyEarned,
                         data.totalHardCurrencySpent};
    player.softTotals = {data.totalSoftCurrencyPurchased, data.totalSoftCurrencyEarned,
                         data.totalSoftCurrencySpent};

    player.sessionCount = data.sessionCount;
    player.dayCount = data.dayCount;
    player.lastDayServerDateTimeSaved =
        ToDateTime(data.lastDayServerTimestamp, player.lastDayServerDateTimeSaved);
    player.auctionBidsWon = data.auctionBidsWon;

    player.newMissionNotificationSeen = data.newMissionNotificationSeen;
    player.lastFreePackClaimDateTime =
        ReadUtc(data.lastTimestampFreePackClaimed, data.utcOffset, DateTime::Min());
    player.freePacksClaimed = data.freePacksClaimed;
    for (const auto& [city, decks] : data.nextChanceDrummetCardDrawPerCityWithBonus) {
        // Makes an entry for a city that is new to the player and reuses the one that is there.
        // Cities missing from the record keep what they have in memory.
        ChanceDrummetDrawn& drawn = player.nextDraws[RetrieveUniqueId(city)];
        drawn.dateTime = ToDateTime(decks.nextDrawTimestamp, drawn.dateTime);
        drawn.isChanceCardDrawn = decks.isChanceCardClaimed;
        drawn.isDrummetCardDrawn = decks.isDrummetCardClaimed;
        // Assigned without a test, so a city saved without a reward also overwrites the reward its
        // entry held.
        drawn.unclaimedRewardId = RetrieveUniqueId(decks.unclaimedRewardId);
        drawn.unclaimedRewardValue = decks.unclaimedRewardValue;
    }
    // Replaced rather than merged: a cinematic that is in memory but not in the record is dropped.
    player.cinematicsSeen.clear();
    for (const std::string& cinematic : data.cinematicsSeen) player.cinematicsSeen.insert(cinematic);
    for (const auto& [offer, time] : data.interstitialTimeStamps) {
        // An offer already in memory keeps its time. If offer 3 is in both places, the record's
        // time for it is ignored.
        player.interstitialTimeStamps.try_emplace(offer, ToDateTime(time, DateTime::Min()));
    }
}

}  // namespace Velmora
