#include "simulation/modules/cards/card_module.h"

#include <algorithm>
#include <climits>

#include "core/ids/consts_filter.h"
#include "core/ids/tag_bank.h"
#include "messages/currency.h"
#include "schema/database/packed_content.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/info/card_interfaces.h"
#include "simulation/modules/info/info_module.h"

namespace Velmora {
namespace {

CurrencyType::Enum CurrencyNamedBy(const UniqueId& id) {
    if (ConstsFilter::ResourceAuctionTicket.Is(id)) return CurrencyType::AuctionTicket;
    if (ConstsFilter::ResourceExperience.Is(id)) return CurrencyType::Experience;
    if (ConstsFilter::ResourceHardCurrency.Is(id)) return CurrencyType::HardCurrency;
    if (ConstsFilter::ResourceSoftCurrency.Is(id)) return CurrencyType::SoftCurrency;
    return CurrencyType::Nothing;
}

}  // namespace

void CardModule::Join(ICompositeIdentifier& identifier) {
    identifier.Join(purchaseRequirements);
}

ModuleInitResult CardModule::Initialize(const CompositeContent& content) {
    uniqueId = content.GetUniqueId();
    if (purchaseRequirements.empty()) return ModuleInitResult::Failure("The card has no price");
    for (const auto& row : purchaseRequirements) {
        if (uniqueId.Is(row->CardUniqueIdT())) {
            cardPurchaseRequirement += static_cast<int>(row->quantity);
        } else if (const auto type = CurrencyNamedBy(row->CardUniqueIdT()); type != CurrencyType::Nothing) {
            resourcePurchaseRequirements[type] += row->quantity;
        }
    }
    return true;
}

void CardModule::Start() {
    levelInfo = Owner().GetModule<ILevelInfo>();
    extendedId = uniqueId;
    const auto* info = Owner().GetModule<InfoModule>();
    if (info && info->Tier() > 0) extendedId.AddTag(GetRarityType(info->Tier()));
    for (const auto* extender : Owner().GetAllModulesFromAny<ITagsExtender>()) {
        extendedId.AddTags(extender->AdditionalTags());
    }
}

int CardModule::MaxLevel() const {
    return levelInfo ? levelInfo->MaxLevel() : MIN_LEVEL;
}

bool CardModule::MeetsResourceRequirement(const IReadOnlyWallet& playerWallet) const {
    for (std::size_t type = 0; type < resourcePurchaseRequirements.size(); ++type) {
        const std::uint64_t visible = playerWallet.GetCurrencyAmount(static_cast<CurrencyType::Enum>(type));
        if (visible < resourcePurchaseRequirements[type]) return false;
    }
    return true;
}

void CardModule::SetLevelAndCopiesCount(int newLevel, int copies) {
    const int highest = std::max(MaxLevel(), MIN_LEVEL);
    level = std::clamp(newLevel, MIN_LEVEL, highest);
    copiesCount = std::clamp(copies, 0, highest);
}

void CardModule::IncreaseCardAmount(int amountToAdd) {
    copiesCount = static_cast<int>(std::min<std::int64_t>(std::int64_t{copiesCount} + amountToAdd, INT_MAX));
}

void CardModule::SetNotNew() {
    isNew = false;
    Interact();
}

}  // namespace Velmora
