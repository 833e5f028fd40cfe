/*
 * Wraps the auction tables in modules that answer typed questions about timers, ticket costs,
 * rooms and computer bidders. Join binds the rows and has to come before the queries, because the
 * getters dereference them. Settings that exist once are single rows, while those that depend on
 * the player are lists searched by level, and for the room parameters also by engagement score.
 */
#pragma once

#include <cstdint>

#include "schema/database/auction/auction_city_level_ranges.h"
#include "schema/database/auction/auction_settings/auction_ticket_cap.h"
#include "schema/database/auction/auction_settings/auction_ticket_spending.h"
#include "schema/database/auction/auction_settings/auction_timer_settings.h"
#include "schema/database/auction/room_ai_behaviour.h"
#include "schema/database/auction/room_content_parameter_data.h"
#include "schema/database/auction/room_provider_matching_parameter_data.h"
#include "schema/database/picture_data.h"
#include "simulation/entities/module.h"

namespace Velmora {

// Timers, ticket costs and ticket caps of the auctions. Timers and costs are the same for all
// levels; only the cap depends on one.
class AuctionSettingsModule final : public Module {
public:
    void Join(ICompositeIdentifier& identifier) override;
    // Initialisation fails without a cap row. A result of 0 from TicketCapByLevel therefore comes
    // from a row or from a level below the first one, not from an empty table.
    ModuleInitResult Initialize(const CompositeContent&) override { return !caps.empty(); }

    std::uint64_t CardRefillTimer() const { return timerSettings->cardRefillTimer; }
    std::uint32_t AuctionDuration() const { return timerSettings->auctionDuration; }
    std::uint32_t BidCost() const { return ticketSpending->bidCost; }
    std::uint32_t BuyoutCost() const { return ticketSpending->buyoutCost; }
    std::uint32_t TicketCapByLevel(int level) const;

private:
    TableRow<AuctionTimerSettings> timerSettings;
    // Must be in ascending order of level for TicketCapByLevel.
    TableRows<AuctionTicketCap> caps;
    TableRow<AuctionTicketSpending> ticketSpending;
};

// What the rooms offer a player.
class RoomContentParameterModule final : public Module {
public:
    void Join(ICompositeIdentifier& identifier) override;

    // Counts all rows, including those with a negative priority, which TryFindParameter never
    // returns.
    int ParametersCount() const { return static_cast<int>(roomContentParameterData.size()); }
    // The fitting row of the highest priority, or nullptr. Ranges include both bounds.
    TableRow<RoomContentParameterData> TryFindParameter(int level, float engagementScore) const;
    int GetCityLevelBracketIndex(int cityLevel) const;  // the last one when none holds the level

private:
    // The order decides between fitting rows of equal priority: the earlier one wins.
    TableRows<RoomContentParameterData> roomContentParameterData;
    // The order matters, as the bracket index is a position in this list. Where brackets overlap
    // the first match wins, and the last bracket also takes the levels that none of them holds.
    TableRows<AuctionCityLevelRanges> cityLevelBrackets;
};

// Which provider runs a player's rooms.
class RoomProviderMatchingParameterModule final : public Module {
public:
    void Join(ICompositeIdentifier& identifier) override { identifier.Join(parameters); }

    // As above, but ranges exclude their lower bound.
    TableRow<RoomProviderMatchingParameterData> TryFindParameter(int level, float engagementScore) const;

private:
    TableRows<RoomProviderMatchingParameterData> parameters;
};

// Hands out one behaviour row as a whole and leaves the choice of fields to the caller.
class RoomAiBehaviourModule final : public Module {
public:
    void Join(ICompositeIdentifier& identifier) override { identifier.Join(roomAiBehaviour); }

    // The method has the same name as the type of the row, so within the class the type needs
    // Velmora:: in front; the bare name would find the method.
    const Velmora::RoomAiBehaviour& RoomAiBehaviour() const { return *roomAiBehaviour; }

private:
    TableRow<Velmora::RoomAiBehaviour> roomAiBehaviour;
};

// The faces of the computer bidders.
class AuctionBotModule final : public Module {
public:
    void Join(ICompositeIdentifier& identifier) override { identifier.Join(pictureData); }

    // The reference is to the module's own list, so it must not outlive the module.
    const TableRows<Velmora::PictureData>& PictureData() const { return pictureData; }

private:
    TableRows<Velmora::PictureData> pictureData;
};

}  // namespace Velmora
