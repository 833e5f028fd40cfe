#pragma once

#include "engine/scene/component.h"

namespace Velmora {

class GameEntity;

// Tells the player why a card can't be used.
class CardLockedDirectNotificationHelper : public Component {
public:
    // False, and silent, for a card that is unlocked and owned.
    bool TryShowCardLockedReasonDirectNotification(const GameEntity& card) const;
    static void Describe(Description& helper);

private:
    std::string buildingLockedKey = "CARD_LOCKED";
    std::string buildingFindMeTitleKey = "CARD_NOT_FOUND", buildingFindMeKey = "CARD_NOT_FOUND_HINT";
    std::string cannotDropCard = "Evt_Refuse";
};

}  // namespace Velmora
