#pragma once

#include "engine/routine/routine.h"
#include "features/auction/screen/auction_house_state_component.h"

namespace Velmora {

// The curtains open, and the auctioneer presents the lot.
class AuctionHouseWelcomeStateComponent : public AuctionHouseStateComponent {
public:
    void ShowComponent() override;

    static void Describe(Description& welcome);

private:
    void Clean() override { sequence.Kill(); }
    Routine MrFendrakeRoutine();

    Ref<SceneObject> leftCurtains, rightCurtains;  // closed at x = 0
    std::string introductionLocString = "AUCTIONHOUSE_WELCOME_ROOM",
                upgradeLocString = "AUCTIONHOUSE_WELCOME_UPGRADE";  // for a lot that the player owns
    float openCurtainSpeed = 0.5f, leftCurtainDestinationX = 0, rightCurtainDestinationX = 0;
    float mrFendrakeEntranceTime = 1, mrFendrakeChatTime = 4;
    std::string cardReveal;
    Sequence sequence;
};

}  // namespace Velmora
