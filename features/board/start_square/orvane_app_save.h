#pragma once

#include <optional>
#include <string>

#include "data/save/protocol_app_save.h"
#include "features/board/start_square/orvane_messages.h"
#include "schema/save/orvane/orvane_save.h"

namespace Velmora {

// Where the player stands in the week.
struct OrvaneProgress {
    int dayIndex = 0;
    bool dayHasReset = false;      // a reward can be claimed
    std::optional<DateTime> date;  // of the last new day or claim, by the player's clock
    OrderedMap<std::string, OrvaneReward> generatedRewards;  // "Day1" to "Day7"
};

class OrvaneAppSave : public ProtocolAppSave<OrvaneSave> {
public:
    void AddToSave(const OrvaneProgress& progress);
    OrvaneProgress Load() const;

    void Upgrade(std::uint32_t previous, std::uint32_t next) override;
};

}  // namespace Velmora
