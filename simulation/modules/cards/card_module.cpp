/*
 * Keeps the level and copies of a card and works out its price and its tags. Initialize splits the
 * joined rows into copies of the card itself and sums of money, which the price methods then read.
 * Start looks up the owner's other modules, so the extended id and the highest level are complete
 * only after it has run.
 */
#include "simulation/modules/cards/card_module.h"

#include <algorithm>
#include <climits>

#include "core/ids/tag_bank.h"
#include "messages/currency.h"
#include "schema/database/packed_content.h"
#include "simulation/entities/game_entity.h"
#include "simulation/entities/reward_kind.h"
#include "simulation/modules/cards/upgrade_module.h"
#include "simulation/modules/info/card_interfaces.h"
#include "simulation/modules/info/info_module.h"

namespace Velmora {
void CardModule::Join(ICompositeIdentifier& identifier) {
    identifier.Join(purchaseRequirements);
}

ModuleInitResult CardModule::Initialize(const CompositeContent& content) {
    uniqueId = content.GetUniqueId();
    if (purchaseRequirements.empty()) return ModuleInitResult::Failure("The card has no price");
    for (const auto& row : purchaseRequirements) {
        // A row with the card's own id asks for copies. Rows that are neither this nor money add
        // nothing to the price.
        if (uniqueId.Is(row->CardUniqueIdT())) {
            cardPurchaseRequirement += static_cast<int>(row->quantity);
        } else if (const RewardKind& kind = RewardKindOf(row->CardUniqueIdT()); kind.IsMoney()) {
            resourcePurchaseRequirements[kind.currency] += row->quantity;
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

Currency CardModule::PurchasePrice() const {
    for (const RewardKind& kind : RewardKinds) {
        const std::uint64_t amount = resourcePurchaseRequirements[kind.currency];
        if (amount > 0) return {kind.currency, amount};
    }
    return {CurrencyType::SoftCurrency};
}

bool CardModule::MeetsResourceRequirement(const IReadOnlyWallet& playerWallet) const {
    for (std::size_t type = 0; type < resourcePurchaseRequirements.size(); ++type) {
        const std::uint64_t visible = playerWallet.GetCurrencyAmount(static_cast<CurrencyType::Enum>(type));
        if (visible < resourcePurchaseRequirements[type]) return false;
    }
    return true;
}

void CardModule::SetLevelAndCopiesCount(int newLevel, int copies) {
    // std::clamp needs an upper bound that isn't below the lower one, even if the highest level
    // comes back as 0.
    const int highest = std::max(MaxLevel(), MIN_LEVEL);
    // The level is set before the copies because GetUsefulCopies reads it through *this and counts
    // the upgrades from there.
    level = std::clamp(newLevel, MIN_LEVEL, highest);
    const auto* upgrade = Owner().GetModule<UpgradeModule>();
    copiesCount = std::clamp(copies, 0, std::max(highest, upgrade ? upgrade->GetUsefulCopies(*this) : 0));
}

void CardModule::IncreaseCardAmount(int amountToAdd) {
    // Added in 64 bits, since the sum of two ints could overflow before the limit applies: INT_MAX
    // - 2 copies plus 5 stop at INT_MAX.
    copiesCount = static_cast<int>(std::min<std::int64_t>(std::int64_t{copiesCount} + amountToAdd, INT_MAX));
}

void CardModule::SetNotNew() {
    isNew = false;
    Interact();
}

}  // namespace Velmora
