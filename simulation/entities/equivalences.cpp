#include "simulation/entities/equivalences.h"

#include "core/ids/consts_filter.h"
#include "core/ids/tag_bank.h"

namespace Velmora {

namespace {

struct CurrencyNames {
    CurrencyType::Enum type;
    const UniqueId* id;
    std::string_view shortCode;
};

constexpr CurrencyNames currencyNames[] = {
    {CurrencyType::SoftCurrency, &ConstsFilter::ResourceSoftCurrency, "Sc"},
    {CurrencyType::HardCurrency, &ConstsFilter::ResourceHardCurrency, "Hc"},
    {CurrencyType::Experience, &ConstsFilter::ResourceExperience, "Xp"},
    {CurrencyType::AuctionTicket, &ConstsFilter::ResourceAuctionTicket, "At"},
    {CurrencyType::BronzeGachaTicket, &ConstsFilter::ResourceBronzeGachaTicketCurrency, "BGT"},
    {CurrencyType::SilverGachaTicket, &ConstsFilter::ResourceSilverGachaTicketCurrency, "SGT"},
    {CurrencyType::GoldGachaTicket, &ConstsFilter::ResourceGoldGachaTicketCurrency, "GGT"},
    {CurrencyType::PremiumGachaTicket, &ConstsFilter::ResourcePremiumGachaTicketCurrency, "PGT"},
};

}  // namespace

UniqueId CurrencyEquivalence::ConvertToUniqueId(CurrencyType::Enum type) {
    for (const CurrencyNames& names : currencyNames) {
        if (names.type == type) return *names.id;
    }
    return {};
}

CurrencyType::Enum CurrencyEquivalence::ConvertToCurrencyType(const UniqueId& id) {
    for (const CurrencyNames& names : currencyNames) {
        if (*names.id == id) return names.type;
    }
    return CurrencyType::Nothing;
}

std::string_view CurrencyEquivalence::ToShortString(CurrencyType::Enum type) {
    for (const CurrencyNames& names : currencyNames) {
        if (names.type == type) return names.shortCode;
    }
    return {};
}

RarityType::Enum RarityEquivalence::ConvertToRarityType(Tag tag) {
    for (int stars = 1; stars <= 5; ++stars) {
        if (tag == GetRarityType(stars)) return ConvertToEnum(stars);
    }
    return RarityType::Nothing;
}

RarityType::Enum RarityEquivalence::ConvertToEnum(int stars) {
    return stars >= 1 && stars <= 5 ? static_cast<RarityType::Enum>(stars) : RarityType::Nothing;
}

BuildingType::Enum BuildingEquivalence::ConvertToBuildingType(Tag tag) {
    if (tag == Tags::Residential || tag == Tags::House || tag == Tags::Hotel)
        return BuildingType::Residential;
    if (tag == Tags::Business) return BuildingType::Business;
    if (tag == Tags::Decoration) return BuildingType::Decoration;
    return BuildingType::Nothing;
}

}  // namespace Velmora
