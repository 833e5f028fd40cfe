#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/date_time.h"

namespace Velmora {

// What the shop module knows of the things that it sells. The rows of the store's tables implement it.

// One reward line of an item.
class IShopContent {
public:
    virtual ~IShopContent() = default;
    virtual int GetUniqueIDNumber() const = 0;
    virtual const std::string& GetUniqueIDString() const = 0;
    virtual std::uint64_t GetCount() const = 0;

    int countMultiplier = 1;
};

// One condition for an item to be offered.
class IShopRequirement {
public:
    virtual ~IShopRequirement() = default;
    virtual int GetUniqueIDNumber() const = 0;
    virtual const std::string& GetUniqueIDString() const = 0;
    virtual bool IsTimeRequirement() const = 0;
    virtual bool IsDurationRequirement() const = 0;
    virtual DateTime GetStartTime() const = 0;
    virtual DateTime GetEndTime() const = 0;
    virtual TimeSpan GetDuration() const = 0;
    virtual float GetLowValue() const = 0;
    virtual float GetHighValue() const = 0;

    bool ValidateTimeRequirement(DateTime now) const;
    bool ValidateDurationRequirement(DateTime now) const;
    bool ValidateValueRequirement(float value) const;  // a high value below the low one sets no upper bound
    TimeSpan GetRemainingTime(DateTime now) const;

    // The item whose purchase window a duration is counted from.
    void SetParentReference(int shopId, int itemId);
    int ParentShopID() const { return parentShopID; }
    int ParentItemID() const { return parentItemID; }

private:
    int parentShopID = 0;
    int parentItemID = 0;
};

using ShopContents = std::vector<std::shared_ptr<const IShopContent>>;
using ShopRequirementPtr = std::shared_ptr<const IShopRequirement>;
using ShopRequirements = std::vector<ShopRequirementPtr>;

// Something that is offered only while its requirements hold.
class IHasShopRequirements {
public:
    virtual ~IHasShopRequirements() = default;
    virtual const ShopRequirements& GetShopRequirements() const = 0;

    // The first of its kind, or nullptr.
    ShopRequirementPtr TryGetTimeRequirement() const;
    ShopRequirementPtr TryGetDurationRequirement() const;
    TimeSpan GetRemainingTime(DateTime now) const;  // the longest there is without a limit
};

class IShopItem : public IHasShopRequirements {
public:
    virtual int GetUniqueIDNumber() const = 0;
    virtual const std::string& GetUniqueIDString() const = 0;
    virtual int GetMasterItemId() const = 0;  // above 0: the item shares that item's purchase record
    virtual bool IsEnabled() const = 0;
    virtual int GetCost() const = 0;
    virtual int GetMaxBuyCount() const = 0;  // in one purchase window; 0 or less is no limit
    virtual int GetCurrencyTypeID() const = 0;
    virtual ShopContents GetItemContent() const = 0;
    virtual bool IsRecurring() const = 0;  // the window starts anew when its duration has passed
    virtual const std::string& GetAdPlacementID() const = 0;

    bool NeedsAd() const { return !GetAdPlacementID().empty(); }
};

using ShopItemPtr = std::shared_ptr<const IShopItem>;
using ShopItems = std::vector<ShopItemPtr>;

// An item that gives a bonus after some purchases.
class IShopPity {
public:
    virtual ~IShopPity() = default;
    virtual ShopContents GetPityContent() const = 0;
    virtual int GetPityCount() const = 0;
};

// The items or content lines of a list as the rows that they are: RowsAs<GameStoreStaticData>(items).
template <class Row, class Base>
std::vector<std::shared_ptr<const Row>> RowsAs(const std::vector<std::shared_ptr<const Base>>& list) {
    std::vector<std::shared_ptr<const Row>> rows;
    for (const auto& entry : list) {
        if (auto row = std::dynamic_pointer_cast<const Row>(entry)) rows.push_back(std::move(row));
    }
    return rows;
}

}  // namespace Velmora
