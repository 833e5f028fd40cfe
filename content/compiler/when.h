#pragma once

#include "content/compiler/kinds.h"

namespace Velmora::Authoring {

// Conditions and objectives are written as the player's action that they wait for, in the field "when":
// "Reach CityLevel 4 in AC", "Collect Property 100 x3". This puts it into the fields of the row.
// An objective may have several targets, separated by commas: "UpgradeToLevel House 1, 2" wants one house of
// level 2.
void ExpandWhen(Row& row);

}  // namespace Velmora::Authoring
