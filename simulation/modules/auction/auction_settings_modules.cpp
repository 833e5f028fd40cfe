/*
 * Picks the rows of the auction settings that apply to a player's level and engagement score. The
 * two parameter searches share one helper that ranks rows by priority, and each passes in its own
 * range test. Caps and brackets have no priority, so there the order of the table decides.
 */
#include "simulation/modules/auction/auction_settings_modules.h"

namespace Velmora {

namespace {

// The first of equals; rows with a negative priority are never chosen.
template <class Row, class Fits>
TableRow<Row> HighestPriority(const TableRows<Row>& rows, Fits fits) {
    TableRow<Row> best;
    for (const auto& row : rows) {
        // While nothing is chosen the bar is -1, so a priority of 0 can still win. If rows with
        // the priorities 2, 5 and 5 all fit, the second one is returned.
        if (row->priority > (best ? best->priority : -1) && fits(*row)) best = row;
    }
    return best;
}

}  // namespace

void AuctionSettingsModule::Join(ICompositeIdentifier& identifier) {
    identifier.Join(timerSettings);
    identifier.Join(caps);
    identifier.Join(ticketSpending);
}

std::uint32_t AuctionSettingsModule::TicketCapByLevel(int level) const {
    std::uint32_t cap = 0;
    for (const auto& row : caps) {
        // The loop ends at the first row above the level, so the rows must be in ascending order
        // of level. With rows for the levels 1, 5 and 10, level 7 gets the cap of 5 and level 0
        // gets 0.
        if (std::int64_t{row->level} > level) break;
        cap = row->cap;
    }
    return cap;
}

void RoomContentParameterModule::Join(ICompositeIdentifier& identifier) {
    identifier.Join(roomContentParameterData);
    identifier.Join(cityLevelBrackets);
}

TableRow<RoomContentParameterData> RoomContentParameterModule::TryFindParameter(int level,
                                                                                float engagementScore) const {
    return HighestPriority(roomContentParameterData, [&](const auto& row) {
        return row.levelRangeMin <= level && level <= row.levelRangeMax &&
               row.engagementScoreMin <= engagementScore && engagementScore <= row.engagementScoreMax;
    });
}

int RoomContentParameterModule::GetCityLevelBracketIndex(int cityLevel) const {
    const int count = static_cast<int>(cityLevelBrackets.size());
    for (int index = 0; index < count; ++index) {
        const AuctionCityLevelRanges& bracket = *cityLevelBrackets[index];
        if (bracket.minLevel <= cityLevel && cityLevel <= bracket.maxLevel) return index;
    }
    // Without any brackets this is -1, for which AuctionWeightsModule::GetWeightByBracket returns
    // 0.
    return count - 1;
}

TableRow<RoomProviderMatchingParameterData> RoomProviderMatchingParameterModule::TryFindParameter(
    int level, float engagementScore) const {
    return HighestPriority(parameters, [&](const auto& row) {
        // Adjoining ranges can share a bound: of 0 to 10 and 10 to 20, only the first holds level
        // 10.
        return row.levelRangeMin < level && level <= row.levelRangeMax &&
               row.engagementScoreMin < engagementScore && engagementScore <= row.engagementScoreMax;
    });
}

}  // namespace Velmora
