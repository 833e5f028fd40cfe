/*
 * Decides whether the player meets the conditions of a shop offer at a given moment, and when its
 * sale starts and ends. ValidateRequirements passes the store's requirements to Holds, which
 * checks a duration first and then one condition chosen by type, against the calendar, the player
 * snapshot, the wallet or the purchase record. That record belongs to the running shop, and the
 * helpers have their own fallbacks for when there is none. GetStartTime and GetEndTime take the
 * start of a duration from the same record.
 */
#include "store/shop/requirements.h"

#include "core/time/time_service.h"
#include "store/bridges/player_data_bridge.h"
#include "store/bridges/wallet_bridge.h"
#include "store/database/game_store_database.h"
#include "store/shop/calendar_windows.h"
#include "store/shop/shop_module.h"

namespace Velmora {
namespace {

using Requirement = GameStoreRequirementsStaticData;

// Null while no shop runs or its record has yet to load. A result also proves that
// ShopModule::Running() is not null, which the callers rely on for their item lookups.
const PlayerShopData* RunningRecord() {
    const ShopModule* shop = ShopModule::Running();
    return shop ? shop->GetPlayerShopData().get() : nullptr;
}

// When the purchase window of an item began, or 0. That of an endless tab is its first item's. Nothing without such an item.
std::optional<std::int64_t> StartOf(int shopId, int itemId, DateTime now) {
    const PlayerShopData* record = RunningRecord();
    if (!record) return std::nullopt;
    // In the endless shop the id passed in is that of a tab, and the window is kept under the
    // tab's starting item, so the id is swapped before the lookup.
    if (shopId == SHOPID_ENDLESS) {
        const auto tab = GameStoreDatabase::Current().TryGetEndlessTabData(itemId);
        if (!tab) return std::nullopt;
        itemId = tab->startingEndlessItemID;
    }
    const ShopItemPtr item = ShopModule::Running()->TryGetShopItem(shopId, itemId);
    if (!item) return std::nullopt;
    return record->GetPlayerShopItemData(shopId, *item, now).startedTimestamp;
}

// A duration runs from there.
DateTime WindowStart(int shopId, int itemId, DateTime now) {
    const std::optional<std::int64_t> started = StartOf(shopId, itemId, now);
    // Without a record or an item, an endless tab counts from the start of today and anything else
    // from now. A window that has not begun (0) counts from now too, so its start moves with the
    // clock.
    if (!started) return shopId == SHOPID_ENDLESS ? now.Date() : now;
    return *started == 0 ? now : PlayerShopData::ConvertTimestampDateTime(*started);
}

// The two numbers of the requirement are item ids here. Those of 0 or less are skipped, so the
// answer is true when none is named. With 12 and 0 and expected true, item 12 alone has to pass
// the test. Without a record nothing counts as bought or claimed.
bool NamedItemsAre(bool expected, bool (PlayerShopData::*test)(int, int) const,
                   const Requirement& requirement, int shopId, DateTime now) {
    const PlayerShopData* record = RunningRecord();
    const auto holds = [&](int uid) {
        if (!record || !(record->*test)(shopId, uid)) return false;
        const ShopItemPtr item = ShopModule::Running()->TryGetShopItem(shopId, uid);
        // A purchase stops counting once the window of its item is over. An item that the shop
        // can't find has no window to check, so its purchase goes on counting.
        return !item || !record->IsWindowOver(shopId, *item, now);
    };
    for (const float number : {requirement.numberLow, requirement.numberHigh}) {
        // Clamped in double, because INT_MAX has no exact float and converting a float beyond the
        // range of int is undefined.
        if (number > 0 && holds(static_cast<int>(std::min<double>(number, INT_MAX))) != expected)
            return false;
    }
    return true;
}

// Offers that cost more as the rent grows share a record. The one with which its window began keeps its price until that
// is over.
std::optional<bool> IsPromised(const Requirement& requirement, DateTime now) {
    const PlayerShopData* record = RunningRecord();
    if (!record) return std::nullopt;
    const int shopId = requirement.ParentShopID(), itemId = requirement.ParentItemID();
    const ShopItemPtr item = ShopModule::Running()->TryGetShopItem(shopId, itemId);
    // Without an owner of the window the result is empty, and the caller judges by the current
    // rent. With one, the other offers that share the record fail whatever the rent is.
    const std::optional<int> promised = item ? record->ItemOfWindow(shopId, *item, now) : std::nullopt;
    return promised ? std::optional(*promised == itemId) : std::nullopt;
}

bool Holds(const Requirement& requirement, int shopId, DateTime now) {
    // Checked ahead of the type, so that a requirement of type DurationOnly can simply fall
    // through to the default case, which is true.
    if (requirement.IsDurationRequirement() && !requirement.ValidateDurationRequirement(now)) return false;

    const PlayerDataSnapshot& player = PlayerDataBridge::LatestPlayerDataSnapshot();
    const auto rent = [&](float value) {
        return player.ready && requirement.ValidateValueRequirement(value);
    };
    const auto level = [&](CityType city, float atLeast = 0) {
        // A city without a level fails the condition, even when atLeast would have been enough.
        return player.cityLevels.contains(city) &&
               requirement.ValidateValueRequirement(
                   std::max(atLeast, static_cast<float>(player.cityLevels.at(city))));
    };
    const auto has = [&](StoreCurrencyType currency) {
        const std::uint64_t amount = WalletBridge::Instance().GetCurrencyAmount(currency);
        return requirement.ValidateValueRequirement(static_cast<float>(amount));
    };
    const auto bought = [&](bool expected) {
        return NamedItemsAre(expected, &PlayerShopData::HasBought, requirement, shopId, now);
    };
    const auto claimed = [&](bool expected) {
        return NamedItemsAre(expected, &PlayerShopData::HasClaimedFree, requirement, shopId, now);
    };

    switch (requirement.requirementType) {
        case RequirementType::DateTime:
        case RequirementType::RecurringDayOfWeek:
        case RequirementType::RecurringDayOfMonth:
            return CalendarWindows::IsOpen(requirement, now);
        case RequirementType::CurrentCityLevel:
            return level(player.currentCity);
        case RequirementType::ACLevel: {
            // What has been on offer stays, though newcomers may have to wait longer for it now.
            const bool hasBegun = StartOf(requirement.ParentShopID(), requirement.ParentItemID(), now) > 0;
            // With numberLow 8, a player at level 5 is tested as level 8 once the window has
            // begun, and as level 5 before that.
            return level(CityType::AtlanticCity, hasBegun ? requirement.numberLow : 0);
        }
        case RequirementType::ParisLevel:
            return level(CityType::Paris);
        case RequirementType::LondonLevel:
            return level(CityType::London);
        case RequirementType::RentPerHourTotal:
            return IsPromised(requirement, now).value_or(rent(player.rentPerHourTotal));
        case RequirementType::RentPerHourCurrentCity:
            return rent(player.rentPerHourCurrentCity);
        case RequirementType::HasXSoftCurrency:
            return has(StoreCurrencyType::Soft);
        case RequirementType::HasXHardCurrency:
            return has(StoreCurrencyType::Hard);
        case RequirementType::HasXBronzeToken:
            return has(StoreCurrencyType::BronzeToken);
        case RequirementType::HasXSilverToken:
            return has(StoreCurrencyType::SilverToken);
        case RequirementType::HasXGoldToken:
            return has(StoreCurrencyType::GoldToken);
        case RequirementType::HasXPremiumToken:
            return has(StoreCurrencyType::PremiumToken);
        case RequirementType::ItemPurchased:
            return bought(true);
        case RequirementType::ItemNotPurchased:
            return bought(false);
        case RequirementType::FreeItemClaimed:
            return claimed(true);
        case RequirementType::FreeItemNotClaimed:
            return claimed(false);
        default:
            return true;
    }
}

}  // namespace

bool ValidateRequirements(const ShopRequirements& requirements, int shopId, DateTime now) {
    // An empty list passes, and so does an entry that is not of the store's own requirement class.
    return std::ranges::all_of(requirements, [&](const ShopRequirementPtr& each) {
        const auto* requirement = dynamic_cast<const Requirement*>(each.get());
        return !requirement || Holds(*requirement, shopId, now);
    });
}

bool GameStoreRequirementsStaticData::IsTimeRequirement() const {
    return requirementType == RequirementType::DateTime ||
           requirementType == RequirementType::RecurringDayOfWeek ||
           requirementType == RequirementType::RecurringDayOfMonth;
}

TimeSpan GameStoreRequirementsStaticData::GetDuration() const {
    // Rounded to whole milliseconds: 1.5 hours give 5,400,000.
    return TimeSpan::FromMilliseconds(std::round(hourDuration * 3'600'000.0));
}

DateTime GameStoreRequirementsStaticData::GetStartTime() const {
    const DateTime now = TimeService::UtcNowTime();
    if (IsTimeRequirement()) return CalendarWindows::StartTime(*this, now);
    // A requirement with neither calendar nor duration has no beginning of its own and gets the
    // earliest date.
    return IsDurationRequirement() ? WindowStart(ParentShopID(), ParentItemID(), now) : DateTime::Min();
}

DateTime GameStoreRequirementsStaticData::GetEndTime() const {
    return CalendarWindows::EndOf(GetStartTime(), GetDuration());
}

}  // namespace Velmora
