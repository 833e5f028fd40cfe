/*
 * Translates between the ids and tags of the model and the enumerations of tables and saves.
 * Currencies go through the RewardKinds table, so a new row there needs no change here, while
 * rarities and buildings are matched tag by tag.
 */
#include "simulation/entities/equivalences.h"

#include "core/ids/tag_bank.h"
#include "simulation/entities/reward_kind.h"

namespace Velmora {

std::vector<CurrencyType::Enum> CurrencyEquivalence::Currencies() {
    std::vector<CurrencyType::Enum> currencies;
    for (const RewardKind& kind : RewardKinds) {
        if (kind.currency != CurrencyType::Nothing) currencies.push_back(kind.currency);
    }
    return currencies;
}

UniqueId CurrencyEquivalence::ConvertToUniqueId(CurrencyType::Enum type) {
    return UniqueId(RewardKindOf(type).id);
}

CurrencyType::Enum CurrencyEquivalence::ConvertToCurrencyType(const UniqueId& id) {
    const RewardKind& kind = RewardKindOf(id);
    // RewardKindOf also accepts an id that merely has the tags of a kind, so the full id is
    // compared again. A longer id that matches a currency by its tags therefore gives Nothing.
    return kind.id == id.RawValue() ? kind.currency : CurrencyType::Nothing;
}

std::string_view CurrencyEquivalence::ToShortString(CurrencyType::Enum type) {
    return RewardKindOf(type).shortCode;
}

RarityType::Enum RarityEquivalence::ConvertToRarityType(Tag tag) {
    for (int stars = 1; stars <= 5; ++stars) {
        if (tag == GetRarityType(stars)) return ConvertToEnum(stars);
    }
    return RarityType::Nothing;
}

RarityType::Enum RarityEquivalence::ConvertToEnum(int stars) {
    // The cast relies on the enumerators having the values of their star counts. The range is
    // checked first, so 5 is cast, while 0 and 6 become Nothing.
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
