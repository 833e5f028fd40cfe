#pragma once

#include "engine/base/date_time.h"

namespace Velmora {

struct OrvaneSave : OrvaneSaveFields {
    using OrvaneSaveFields::OrvaneSaveFields;

    void SetDay(DateTime today);  // of the player's clock
    void Upgrade(std::uint32_t from, DateTime today);
};

}  // namespace Velmora
