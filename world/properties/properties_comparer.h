#pragma once

#include <memory>
#include <vector>

#include "core/ids/unique_id.h"

namespace Velmora {

class GameEntity;

// The order in which a city's plots are listed: by kind, then by the city level that unlocks them.
class PropertiesComparer {
public:
    enum class PropertyTypeOrder { Color, Utility, Railroad };

    static int Compare(const GameEntity& first, const GameEntity& second);
    static void Sort(std::vector<std::shared_ptr<GameEntity>>& properties);  // equal ones keep their order

    static PropertyTypeOrder GetPropertyTypeOrder(const UniqueId& id);
    static int GetPropertyUnlockLevel(const GameEntity& property);  // -1: from the start
};

}  // namespace Velmora
