#pragma once

#include <vector>

#include "schema/rows/lookup.h"

// Tables hold what depends on the level of a card as lists: the first entry belongs to level 1.
namespace Velmora {

template <class Value>
bool HasLevel(const std::vector<Value>& values, int level) {
    return level >= 1 && level <= std::ssize(values);
}

// For lists in which 0 stands for the value of the level below: needs, rents and bonuses of buildings.
template <class Value>
Value LastSetAtLevel(const std::vector<Value>& values, int level) {
    for (std::ptrdiff_t i = std::min<std::ptrdiff_t>(level, std::ssize(values)) - 1; i >= 0; --i) {
        if (values[i] != Value()) return values[i];
    }
    return Value();
}

}  // namespace Velmora
