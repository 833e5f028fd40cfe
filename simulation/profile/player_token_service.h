#pragma once

#include "core/services/service_communicator_behaviour.h"
#include "messages/entities.h"
#include "messages/player.h"

namespace Velmora {

class PlayerTokenService;

// The playing pieces, by category and variant. Whether one is unlocked is up to its conditions.
class PlayerTokenServiceProvider : public ProviderFor<PlayerTokenService, PlayerTokenServiceProvider> {
public:
    int Priority() const override { return 0; }

    void CompileData(const std::vector<GameEntityPtr>& tokensAndCategories);
    std::shared_ptr<const PlayerTokenTable> Table() const { return table; }
    int UnlockedTokensCount() const;

private:
    const std::shared_ptr<PlayerTokenTable> table = std::make_shared<PlayerTokenTable>();
};

// Hands out the collection of playing pieces, and tells analytics how many are unlocked.
class PlayerTokenService
    : public ServiceCommunicatorBehaviour<PlayerTokenService, PlayerTokenServiceProvider> {
    void SetupCommunicatorCallback() override;
    void OnAwake() override;
    void SendTokenUnlockedCountUpdateMessage();
};

}  // namespace Velmora
