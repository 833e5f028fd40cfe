/*
 * Hands out the ceremony priority rows as they were joined; sorting by them is left to the caller.
 */
#pragma once

#include "schema/database/ceremony_queue_priority_data.h"
#include "simulation/entities/game_settings_module.h"

namespace Velmora {

// In which order waiting ceremonies are played.
class CeremonyQueueModule final : public GameSettingsModule<CeremonyQueueModule> {
public:
    void Join(ICompositeIdentifier& identifier) override { identifier.Join(priorities); }

    // The method shares its name with the row type, hence the Velmora:: in front.
    const TableRows<Velmora::CeremonyQueuePriorityData>& CeremonyQueuePriorityData() const {
        return priorities;
    }

private:
    TableRows<Velmora::CeremonyQueuePriorityData> priorities;
};

}  // namespace Velmora
