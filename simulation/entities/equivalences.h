#pragma once

#include <string_view>
#include <vector>

#include "core/ids/unique_id.h"
#include "schema/database/building_type.h"
#include "schema/database/currency_type.h"
#include "schema/database/rarity_type.h"

namespace Velmora {

// The model names things by ids and tags, tables and saves by enumerations. What has no counterpart becomes
// Nothing, or the empty id.

namespace CurrencyEquivalence {

std::vector<CurrencyType::Enum> Currencies();
UniqueId ConvertToUniqueId(CurrencyType::Enum type);
CurrencyType::Enum ConvertToCurrencyType(const UniqueId& id);  // the very id, not one that only has its tags
std::string_view ToShortString(CurrencyType::Enum type);       // "Sc"

}  // namespace CurrencyEquivalence

namespace RarityEquivalence {

RarityType::Enum ConvertToRarityType(Tag tag);
RarityType::Enum ConvertToEnum(int stars);

}  // namespace RarityEquivalence

namespace BuildingEquivalence {

BuildingType::Enum ConvertToBuildingType(Tag tag);

}  // namespace BuildingEquivalence

}  // namespace Velmora
