#pragma once

#include "store/bridges/reward_bridge.h"
#include "store/database/store_records.h"
#include "store/shop/rewards_content.h"

namespace Velmora {

class GameStoreItemContentOverrider;

// Works out what the content lines of one item give, with all draws made. It changes nothing in the game.
class StoreGrant {
public:
    StoreGrant(std::string itemName, const std::vector<StoreCardData>& cards,
               const PlayerDataSnapshot& snapshot, const GameStoreItemContentOverrider* overrider)
        : itemName(std::move(itemName)), cards(cards), snapshot(snapshot), overrider(overrider) {}

    // Throws for a malformed weight, and for tables that would draw without end.
    void ProcessReward(const GameStoreContentStaticData& line, int depth = 0);

    PackedReward packedReward;               // for the game
    RewardsContent rewardsContent;           // for the ceremony
    OrderedSet<std::string> usedMissionIds;  // of the overrides that took effect

private:
    void AddCard(const std::string& id, std::uint64_t copies);
    void DrawCards(const GameStoreContentStaticData& line, std::uint64_t count);
    bool TryDrawFrom(const CardSet& set, const std::string& text);
    void DrawContents(const GameStoreContentStaticData& line, std::uint64_t count, int depth);
    int Spend(std::uint64_t steps);

    const std::string itemName;
    const std::vector<StoreCardData>& cards;
    const PlayerDataSnapshot& snapshot;
    const GameStoreItemContentOverrider* overrider;
    std::vector<StoreCardData> cardsGiven;  // by card sets, which avoid repeating them
    std::uint64_t stepsLeft = 5000;         // draws and copies
};

}  // namespace Velmora
