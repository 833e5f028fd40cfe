#pragma once

#include "engine/maths/random.h"
#include "features/auction/auction.h"
#include "schema/database/auction/room_ai_behaviour.h"

namespace Velmora {

class Room;

struct BotStatus {
    std::string id;
    std::uint64_t walletSize = 0;  // the highest bid that it makes
};

// Bids for the computer bidders of a room: in bursts, each followed by a silence long enough to win in.
class AiDirector {
public:
    AiDirector(std::uint64_t roomStart, Random random, RoomAiBehaviour behaviour, std::vector<BotStatus> bots)
        : behaviour(std::move(behaviour)),
          botStatuses(std::move(bots)),
          random(std::move(random)),
          nextActionTimestamp(roomStart + 1) {}

    void GenerateBotStatus(const std::vector<AuctionContent>& contents);  // draws the wallets
    void Update(Room& room, std::uint64_t now);                           // makes one bid at most

    const RoomAiBehaviour& Behaviour() const { return behaviour; }
    const std::vector<BotStatus>& BotStatuses() const { return botStatuses; }
    Random& GetRandom() { return random; }
    double Draw(double from, double below) { return random.NextDouble() * (below - from) + from; }

private:
    std::optional<AuctionAction> TryGenerateNextAction(const Room& room, std::uint64_t now);
    std::uint64_t GetNextActionOffset();

    RoomAiBehaviour behaviour;
    std::vector<BotStatus> botStatuses;
    Random random;
    int actionCountBeforeQuietTime = 0;
    std::uint64_t nextActionTimestamp;
};

}  // namespace Velmora
