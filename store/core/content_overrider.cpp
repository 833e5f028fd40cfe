/*
 * Decides when a card pack line is replaced by fixed cards, from two sets of mission ids:
 * completed and claimed. Completed ids come from the game's event, from a query and from the
 * player's record, and all but the record's own pass through AddCompleted. TryOverrideContent only
 * reads the sets; the override is used up when Claim is called with its mission id. Both sets are
 * written back to the record when they grow.
 */
#include "store/core/content_overrider.h"

#include "store/bridges/communication_bridge.h"
#include "store/database/game_store_database.h"
#include "store/shop/player_shop_data.h"

namespace Velmora {
namespace {

constexpr const char* COMPLETED_MISSION_DATA_KEY = "CardpackCompletedMissionIds";
constexpr const char* CLAIMED_MISSION_DATA_KEY = "CardpackClaimedMissionIds";

// Returns whether any of them was new.
template <class Ids>
bool AddAll(OrderedSet<std::string>& set, const Ids& ids) {
    // Comparing sizes is enough because a set ignores duplicates: adding {b, c} to {a, b} grows it
    // from 2 to 3 and returns true, adding {b} returns false.
    const std::size_t before = set.size();
    for (const std::string& id : ids) set.insert(id);
    return set.size() > before;
}

}  // namespace

void GameStoreItemContentOverrider::InitMissions() {
    CommunicationBridge::Instance().onMissionComplete.Add(
        this, [this](const std::string& id) { AddCompleted({id}); });
}

void GameStoreItemContentOverrider::LoadDataFromPlayerSave(std::shared_ptr<PlayerShopData> record) {
    playerShopData = std::move(record);
    claimedMissionIds = playerShopData->GetAdditionalStringSet(SHOPID_CARDPACK, CLAIMED_MISSION_DATA_KEY);
    // The saved set takes the place of the one in memory, and what was heard until now is put
    // aside. Adding it again afterwards saves the record only if it holds something that the
    // record lacked.
    const auto heard = std::exchange(completedMissionIds, playerShopData->GetAdditionalStringSet(
                                                              SHOPID_CARDPACK, COMPLETED_MISSION_DATA_KEY));
    AddCompleted({heard.begin(), heard.end()});  // before the record had arrived
}

void GameStoreItemContentOverrider::RefreshMissions() {
    // The answer may come after this object is gone, hence the Ref that is checked before use.
    CommunicationBridge::Instance().GetAllNarrativeMissionsCompleted(
        [self = Ref(this)](const std::vector<UniqueId>& missions) {
            std::vector<std::string> ids;
            for (const UniqueId& mission : missions) ids.push_back(mission.RawValue());
            if (self) self->AddCompleted(ids);
        });
}

void GameStoreItemContentOverrider::AddCompleted(const std::vector<std::string>& missionIds) {
    // AddAll stands first so that the set grows even without a record. Such ids stay in memory
    // until LoadDataFromPlayerSave merges them.
    if (AddAll(completedMissionIds, missionIds) && playerShopData)
        playerShopData->SaveAdditionalStringSet(SHOPID_CARDPACK, COMPLETED_MISSION_DATA_KEY,
                                                completedMissionIds);
}

void GameStoreItemContentOverrider::Claim(const OrderedSet<std::string>& missionIds) {
    if (AddAll(claimedMissionIds, missionIds) && playerShopData)
        playerShopData->SaveAdditionalStringSet(SHOPID_CARDPACK, CLAIMED_MISSION_DATA_KEY, claimedMissionIds);
}

bool GameStoreItemContentOverrider::IsCompleted(const std::string& missionId) const {
    const UniqueId mission(missionId);
    // Compares as UniqueId and not as text, which is why it walks the set instead of looking the
    // string up.
    return std::ranges::any_of(completedMissionIds, [&](const std::string& completed) {
        return UniqueId(completed).Match(mission).MatchExactly();
    });
}

auto GameStoreItemContentOverrider::TryOverrideContent(const std::string& cardPackName,
                                                       const std::string& contentName) const
    -> std::optional<Override> {
    const auto rows = GameStoreDatabase::Current().GetAllItemContentOverrideData();
    // Walks backwards and returns at the first hit. If rows 2 and 5 both apply, 5 is given; once
    // its mission is claimed, row 2 gets its turn, unless it names the same mission, as a claim
    // uses up every row of that mission.
    for (auto last = rows.rbegin(); last != rows.rend(); ++last) {
        const GameStoreContentOverrideStaticData& row = **last;
        if (row.contentName == contentName && std::ranges::count(row.cardPackNames, cardPackName) > 0 &&
            !claimedMissionIds.contains(row.completedMissionId) && IsCompleted(row.completedMissionId))
            return Override{row.completedMissionId, row.items};
    }
    return std::nullopt;
}

}  // namespace Velmora
