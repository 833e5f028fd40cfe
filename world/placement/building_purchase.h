#pragma once

#include <deque>
#include <functional>
#include <memory>

#include "core/messaging/message_owner.h"

namespace Velmora {

class GameEntity;
struct TransactionResponse;

// Pays for a card when its building is put down for the first time.
class BuildingPurchase : public MessageOwner {
public:
    static constexpr float FLYING_WEALTH_DURATION = 5;

    // The card counts as paid for only once the wallet has agreed.
    void Charge(std::shared_ptr<GameEntity> card, bool showsWealth);
    void Update() { ProcessMessages(); }

    std::string OwnerName() const override { return "BuildingPurchase"; }

    std::function<void(const GameEntity& card)> onRefused;

private:
    struct Pending {
        std::shared_ptr<GameEntity> card;
        bool showsWealth;
    };

    void OnTransactionResponse(const TransactionResponse& response);

    std::deque<Pending> pending;
};

}  // namespace Velmora
