#pragma once

#include "core/ids/unique_id.h"
#include "engine/base/flags.h"

namespace Velmora {

enum class CardStateFlag : std::int32_t { Nothing = 0, Purchased = 1, New = 2, Interacted = 4 };
template <>
inline constexpr bool isFlags<CardStateFlag> = true;

// The state of a card before it has an entity. An id without a name stands for all cards with its tags.
struct CardData {
    explicit CardData(const UniqueId& id) : uniqueId(id) {}

    UniqueId uniqueId;
    int level = 1;
    int copiesCount = 0;
    CardStateFlag cardState = CardStateFlag::Nothing;
    bool wasPaidFor = false;
};

}  // namespace Velmora
