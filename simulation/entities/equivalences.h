#pragma once

#include <array>
#include <cstdint>
#include <string_view>

#include "core/ids/unique_id.h"
#include "schema/database/building_type.h"
#include "schema/database/currency_type.h"
#include "schema/database/rarity_type.h"

namespace Velmora {

// The model names things by ids and tags, tables and saves by enumerations. What has no counterpart becomes
// Nothing, or the empty id.

namespace CurrencyEquivalence {

inline constexpr std::array<CurrencyType::Enum, 8> Currencies = {
    CurrencyType::SoftCurrency,    CurrencyType::HardCurrency,      CurrencyType::Experience,
    CurrencyType::AuctionTicket,   CurrencyType::BronzeGachaTicket, CurrencyType::SilverGachaTicket,
    CurrencyType::GoldGachaTicket, CurrencyType::PremiumGachaTicket};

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

enum class RewardType : std::int32_t {
    None,
    SoftCurrency,
    HardCurrency,
    CardPack,
    Experience,
    BronzeTicket,
    SilverTicket,
    GoldTicket,
    PremiumTicket,
    Token
};

constexpr bool IsGachaCoin(RewardType type) {
    return type >= RewardType::BronzeTicket && type <= RewardType::PremiumTicket;
}

}  // namespace Velmora
