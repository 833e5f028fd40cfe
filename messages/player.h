#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "core/ids/unique_id.h"
#include "core/messaging/message.h"
#include "engine/base/date_time.h"
#include "engine/base/ordered_map.h"
#include "engine/base/ordered_set.h"

namespace Velmora {

class GameEntity;
class IReadOnlyWallet;  // messages/currency.h
class PlayerLevelDataModule;

// Where the two decks of a city stand.
struct ChanceDrummetDrawn {
    DateTime dateTime = DateTime::FromUnixSeconds(0);  // of the next free draw
    bool isChanceCardDrawn = false;
    bool isDrummetCardDrawn = false;
    // What a Drummet card gives, from its draw until its claim.
    UniqueId unclaimedRewardId;
    std::uint64_t unclaimedRewardValue = 0;
};

// The player, for everybody but the player service. What is changed here is saved with the player's record.
class IPlayerProxy {
public:
    virtual ~IPlayerProxy() = default;

    virtual const std::string& PlayerId() const = 0;
    virtual const std::string& Name() const = 0;
    virtual const std::string& Picture() const = 0;  // the id of a player token
    virtual int Level() const = 0;
    virtual const IReadOnlyWallet& WalletLocked() const = 0;
    // Lowest level first.
    virtual const std::vector<std::shared_ptr<const PlayerLevelDataModule>>& PlayerLevelDataModulesLocked()
        const = 0;

    virtual int EngagementScore() const = 0;
    virtual int TotalPlayTime() const = 0;  // seconds
    virtual int SessionCount() const = 0;
    virtual int DayCount() const = 0;
    virtual std::uint64_t TotalHardCurrencyPurchased() const = 0;

    virtual DateTime LastTimeFreePackClaimed() const = 0;
    virtual int FreePacksClaimed() const = 0;
    virtual void NoteFreePackClaim(DateTime time) = 0;
    virtual OrderedMap<UniqueId, ChanceDrummetDrawn>& NextChanceDrummetDrawPerCity() = 0;
    virtual OrderedSet<std::string>& CinematicsSeen() = 0;
    virtual OrderedMap<int, DateTime>& InterstitialTimeStamps() = 0;
};

// Answered as soon as there is a player. The wallet is filled during the gameplay step of loading.
struct PlayerProxyResponse : ResponseMessage {
    std::shared_ptr<IPlayerProxy> playerProxy;
};
struct PlayerProxyRequest : RequestMessageFor<PlayerProxyResponse> {};

// --- session ---

// Follows every GameSessionOpen.
struct PlayerSessionOpen : BroadcastMessage {
    std::string playerId;
    std::string name;
    std::string picture;
    UniqueId context;  // "AC"
};
struct PlayerSessionDataUpdatedBroadcast : BroadcastMessage {
    std::string playerId;
    std::string name;
    std::string picture;
};
struct PlayerSessionCount : BroadcastMessage {  // nobody sends it yet
    int count = 0;
};

// --- profile ---

struct PlayerSettingsConfirmed : BroadcastMessage {
    std::string name;
    std::string token;
    bool isTutorialSelection = false;
};
struct PlayerProfileEditMessage : DirectMessage {};  // the player has to choose another name
struct OpenPlayerProfileView : BroadcastMessage {};

struct PlayerLevelUp : BroadcastMessage {
    int newLevel = 0;
    std::uint64_t softCurrency = 0;
};
struct AuctionWon : DirectMessage {};

// --- names that others get to read ---

struct PurityTestResponse : ResponseMessage {
    bool isProfanityFree = false;
};
struct PurityTestRequest : RequestMessageFor<PurityTestResponse> {
    std::string textToTest;
};

// The text itself, or "Unknown" when it isn't clean.
struct PurifiedTranslationResponse : ResponseMessage {
    std::string purifiedText;
};
struct PurifiedTranslationRequest : RequestMessageFor<PurifiedTranslationResponse> {
    std::string textToPurify;
};
struct PurifiedTranslationsResponse : ResponseMessage {
    std::vector<std::string> purifiedTexts;
};
struct PurifiedTranslationsRequest : RequestMessageFor<PurifiedTranslationsResponse> {
    std::vector<std::string> textsToPurify;
};

// --- playing pieces ---

// The variants of each piece, by its id without the variant.
using PlayerTokenVariants = OrderedMap<UniqueId, std::vector<std::shared_ptr<GameEntity>>>;
// The pieces of each category.
using PlayerTokenTable = OrderedMap<std::shared_ptr<GameEntity>, PlayerTokenVariants>;

struct PlayerTokenDataResponse : ResponseMessage {
    std::shared_ptr<const PlayerTokenTable> playerTokenData;  // the live table; empty until it is built
};
struct PlayerTokenDataRequest : RequestMessageFor<PlayerTokenDataResponse> {};

}  // namespace Velmora
