#pragma once

#include "core/ids/unique_id.h"
#include "messages/currency.h"
#include "store/database/store_enums.h"

namespace Velmora {

struct RewardData;

// Between the store's enumerations and the game's.

CurrencyType::Enum GetLegacyCurrencyType(StoreCurrencyType type);  // Nothing for real money
UniqueId GetLegacyUniqueId(const RewardData& reward);              // throws for what is no currency or card
UniqueId CityTypeToUniqueId(CityType city);
CityType UniqueIdToCityType(const UniqueId& id);  // None for any other place

}  // namespace Velmora
