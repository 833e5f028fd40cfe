#pragma once

// For files whose Describe functions have members of the store's enumerations.
#include "store/database/json.h"
#include "store/database/store_enums.h"
#include "store/database/table_text.h"

namespace Velmora {

// Takes any number, so that tables which were written for a later version still load.
template <class Enum>
struct OpenEnumKind : JsonEnumKind<Enum> {
    static void Read(Enum& value, const TextNode& text, FieldContext& context) {
        if (const auto number = TableText::ReadInt(text.Word()))
            value = static_cast<Enum>(*number);
        else
            JsonEnumKind<Enum>::Read(value, text, context);
    }
};

template <>
struct FieldKind<CityType> : JsonEnumKind<CityType> {};
template <>
struct FieldKind<StoreCurrencyType> : JsonEnumKind<StoreCurrencyType> {};
template <>
struct FieldKind<StoreRewardType> : OpenEnumKind<StoreRewardType> {};
template <>
struct FieldKind<CooldownMode> : OpenEnumKind<CooldownMode> {};
template <>
struct FieldKind<FXRaysType> : JsonEnumKind<FXRaysType> {};
template <>
struct FieldKind<GameStoreItemStyle> : JsonEnumKind<GameStoreItemStyle> {};
template <>
struct FieldKind<GameStoreItemTypeEnum> : JsonEnumKind<GameStoreItemTypeEnum> {};
template <>
struct FieldKind<ScaleType> : OpenEnumKind<ScaleType> {};
template <>
struct FieldKind<RequirementType> : OpenEnumKind<RequirementType> {};

}  // namespace Velmora
