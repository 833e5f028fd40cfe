/*
 * Answers whether a shop condition holds at a given time or value, and how long an offer still
 * runs. The item-level lookups scan the requirement list for the first entry of a kind, and the
 * remaining time then comes from that entry.
 */
#include "store/database/shop_item.h"

namespace Velmora {
namespace {

// The list order decides which of several matches wins. Entries are called through their pointer,
// so the list must hold no nulls.
ShopRequirementPtr FirstThat(bool (IShopRequirement::*test)() const, const ShopRequirements& requirements) {
    const auto found = std::ranges::find_if(requirements, test);
    return found == requirements.end() ? nullptr : *found;
}

}  // namespace

// Both ends are exclusive: a window from 9:00 to 10:00 fails at exactly 9:00 and at exactly 10:00.
bool IShopRequirement::ValidateTimeRequirement(DateTime now) const {
    return IsTimeRequirement() && GetStartTime() < now && now < GetEndTime();
}

bool IShopRequirement::ValidateDurationRequirement(DateTime now) const {
    return IsDurationRequirement() && now < GetEndTime();
}

// With low 5 and high 0, a value of 7 passes; with both 0, only 0 does.
bool IShopRequirement::ValidateValueRequirement(float value) const {
    const float low = GetLowValue();
    const float high = GetHighValue();
    return value >= low && (high < low || value <= high);
}

TimeSpan IShopRequirement::GetRemainingTime(DateTime now) const {
    if (!ValidateTimeRequirement(now) && !ValidateDurationRequirement(now)) return {};
    return std::max(TimeSpan(), GetEndTime() - now);
}

void IShopRequirement::SetParentReference(int shopId, int itemId) {
    parentShopID = shopId;
    parentItemID = itemId;
}

ShopRequirementPtr IHasShopRequirements::TryGetTimeRequirement() const {
    return FirstThat(&IShopRequirement::IsTimeRequirement, GetShopRequirements());
}

ShopRequirementPtr IHasShopRequirements::TryGetDurationRequirement() const {
    return FirstThat(&IShopRequirement::IsDurationRequirement, GetShopRequirements());
}

// Only a requirement with a duration limits the time. Once it has run out the result is zero, not
// the maximum.
TimeSpan IHasShopRequirements::GetRemainingTime(DateTime now) const {
    const ShopRequirementPtr window = TryGetDurationRequirement();
    return window ? window->GetRemainingTime(now) : TimeSpan::Max();
}

}  // namespace Velmora
