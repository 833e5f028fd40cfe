#pragma once

#include "data/save/protocol_app_save.h"
#include "schema/save/city_levels/city_level_save.h"

namespace Velmora {

// The level of one city. Its wealth isn't saved: it follows from what stands there.
using CityLevelAppSave = OwnedAppSave<CityLevelSave>;

}  // namespace Velmora
