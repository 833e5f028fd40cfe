#pragma once

#include "engine/base/date_time.h"

namespace Velmora {

struct StillyardCitySave : StillyardCitySaveFields {
    using StillyardCitySaveFields::StillyardCitySaveFields;

    void SetDefaults();
    // Older cards of the day are given up; the city gets new ones.
    void Upgrade(std::uint32_t from, DateTime now);
};

}  // namespace Velmora
