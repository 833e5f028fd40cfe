#pragma once

#include <array>
#include <cstdint>

#include "schema/database/currency_type.h"
#include "simulation/city/level.h"
#include "simulation/entities/module.h"

namespace Velmora {

class ILevelInfo;
class IReadOnlyWallet;
struct Currency;
struct PackedContent;

// What the cost of an upgrade depends on.
class ICardLeveling : public ILevel {
public:
    virtual int CopiesCount() const = 0;
    virtual int MaxLevel() const = 0;
};

// What the player has of a building or a property, and what it costs to buy.
class CardModule final : public Module, public ICardLeveling {
public:
    static constexpr int MIN_LEVEL = 1;
    using Amounts = std::array<std::uint64_t, CurrencyType::Max + 1>;  // by CurrencyType

    void Join(ICompositeIdentifier& identifier) override;
    ModuleInitResult Initialize(const CompositeContent& content) override;
    void Start() override;

    const UniqueId& GetUniqueId() const { return uniqueId; }
    // With the tags of its rarity and of a landmark: what missions, buffs and reports match against.
    const UniqueId& GetExtendedId() const { return extendedId; }

    int CardPurchaseRequirement() const { return cardPurchaseRequirement; }  // copies of itself
    const Amounts& ResourcePurchaseRequirements() const { return resourcePurchaseRequirements; }
    Currency PurchasePrice() const;  // the one kind of money among them; no coins when it is free
    bool MeetsResourceRequirement(const IReadOnlyWallet& playerWallet) const;

    int Level() const override { return level; }
    int CopiesCount() const override { return copiesCount; }
    int MaxLevel() const override;
    bool HasReachedMaxLevel() const { return level >= MaxLevel(); }
    int GetLevelCountUntilMaxLevel() const { return MaxLevel() - level; }

    bool Purchased() const { return purchased; }
    bool IsNew() const { return isNew; }
    bool HasBeenInteractedWith() const { return hasBeenInteractedWith; }
    bool WasPaidFor() const { return wasPaidFor; }

    // Clamps the level to the highest, and the copies to what can still be of use. The others don't check.
    void SetLevelAndCopiesCount(int newLevel, int copies);
    void SetLevel(int newLevel) { level = newLevel; }
    void SetCopiesCount(int count) { copiesCount = count; }
    void IncreaseCardAmount(int amountToAdd);
    void DecreaseCardAmount(int amountToRemove) { copiesCount -= amountToRemove; }

    void SetPurchasedStatus(bool status) { purchased = status; }
    void SetNewStatus(bool status) { isNew = status; }
    void SetPaidForStatus(bool status) { wasPaidFor = status; }
    void Interact() { hasBeenInteractedWith = true; }
    void SetNotNew();
    void SetAsPaidFor() { wasPaidFor = true; }

private:
    TableRows<PackedContent> purchaseRequirements;
    Amounts resourcePurchaseRequirements{};
    int cardPurchaseRequirement = 0;
    UniqueId uniqueId;
    UniqueId extendedId;
    const ILevelInfo* levelInfo = nullptr;

    int level = MIN_LEVEL;
    int copiesCount = 0;
    bool purchased = false;
    bool isNew = false;
    bool hasBeenInteractedWith = false;
    bool wasPaidFor = false;
};

}  // namespace Velmora
