#pragma once

#include <memory>
#include <vector>

#include "core/services/service_communicator_behaviour.h"
#include "core/update/update_messages.h"
#include "messages/buffs.h"
#include "simulation/buffs/buff_service_provider.h"

namespace Velmora {

// Starts the buffs of Chance cards, ends them when their time is over, and hands out the IBuffController that
// applies them.
class BuffService : public ServiceCommunicatorBehaviour<BuffService, BuffServiceProvider>, public IUpdatable {
public:
    BuffService();

    BuffServiceProvider* ProviderOf(BuffType::Enum type) const;
    std::vector<BuffInstance> GetAllActiveBuffs() const;  // also those that have just ended
    void RemoveAllBuffs();
    const UniqueId& CurrentContext() const { return currentContext; }

    void OnRegularUpdate() override;

protected:
    void SetupCommunicatorCallback() override;
    void OnRegister(BuffServiceProvider& provider) override;

private:
    class BuffController;

    void SetCityToProviders(const UniqueId& city);
    void OnRecordsLoaded(const LoadDataResponse& response);
    void OnChanceCard(const SetupBuffFromChanceCard& message);

    const std::shared_ptr<BuffController> controller;
    UniqueId currentContext;
    bool isCityReady = false;
};

}  // namespace Velmora
