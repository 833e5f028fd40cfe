#pragma once

#include <optional>

#include "engine/base/ordered_set.h"
#include "engine/base/ref.h"

namespace Velmora {

class PlayerShopData;

// After a mission of the story, the next card pack gives fixed cards in place of one of its lines, once. Which
// missions are completed and which are used up is part of the player's shop record.
class GameStoreItemContentOverrider : public Tracked {
public:
    void InitMissions();  // listens for completed missions
    void LoadDataFromPlayerSave(std::shared_ptr<PlayerShopData> record);
    void RefreshMissions();  // asks for those that were completed while the store wasn't running

    struct Override {
        std::string missionId;  // to be claimed once the cards have arrived
        std::vector<std::string> cardIds;
    };
    // Of several that apply, the last in the table.
    std::optional<Override> TryOverrideContent(const std::string& cardPackName,
                                               const std::string& contentName) const;
    void Claim(const OrderedSet<std::string>& missionIds);

private:
    bool IsCompleted(const std::string& missionId) const;
    void AddCompleted(const std::vector<std::string>& missionIds);

    std::shared_ptr<PlayerShopData> playerShopData;
    OrderedSet<std::string> completedMissionIds;
    OrderedSet<std::string> claimedMissionIds;
};

}  // namespace Velmora
