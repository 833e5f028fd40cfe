/*
 * Lets a stored entry be drawn at random by its weight.
 */
#pragma once

#include "core/util/random_choice.h"

namespace Velmora {

struct WeigthedSelectionEntry final : WeigthedSelectionEntryFields, IWeightedElement {
    float Weight() const override { return weight; }
};

}  // namespace Velmora
