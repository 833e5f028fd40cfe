#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "core/ids/unique_id.h"
#include "schema/database/currency_type.h"

namespace Velmora {

// Templates name these.
enum class RewardType : std::int32_t {
    None,
    SoftCurrency,
    HardCurrency,
    CardPack,
    Experience,
    BronzeTicket,
    SilverTicket,
    GoldTicket,
    PremiumTicket,
    Token
};

constexpr bool IsGachaCoin(RewardType type) {
    return type >= RewardType::BronzeTicket && type <= RewardType::PremiumTicket;
}

// All that the game knows of one kind of money or reward. Wallets, prices, reward panels and counters read it
// here, so that a new kind of money is one line more: docs/content.md, "Add a currency".
struct RewardKind {
    RewardType type = RewardType::None;                   // None for what no panel shows
    CurrencyType::Enum currency = CurrencyType::Nothing;  // Nothing for what is no money
    std::string_view id;                                  // what its ids match
    std::string_view picture;
    std::string_view shortCode;  // of money: "100.Sc"

    static const RewardKind None;

    std::string LargePicture() const { return "Large/" + std::string(picture); }
    // Whether a wallet keeps it. The game has no experience to keep.
    constexpr bool IsMoney() const {
        return currency != CurrencyType::Nothing && currency != CurrencyType::Experience;
    }
    // Whether it flies to a counter of its own. Tickets go into their machine.
    constexpr bool HasCounter() const { return IsMoney() && type != RewardType::None && !IsGachaCoin(type); }
};

inline constexpr RewardKind RewardKind::None;

inline constexpr RewardKind RewardKinds[] = {
    {RewardType::SoftCurrency, CurrencyType::SoftCurrency, "Resource_Soft_Currency", "Coin", "Sc"},
    {RewardType::HardCurrency, CurrencyType::HardCurrency, "Resource_Hard_Currency", "Diamond", "Hc"},
    {RewardType::Experience, CurrencyType::Experience, "Resource_Experience", "Experience", "Xp"},
    {RewardType::None, CurrencyType::AuctionTicket, "Resource_Auction_Ticket", "Ticket", "At"},
    {RewardType::BronzeTicket, CurrencyType::BronzeGachaTicket, "Resource_BronzeGachaTicket_Currency",
     "BronzeTicket", "BGT"},
    {RewardType::SilverTicket, CurrencyType::SilverGachaTicket, "Resource_SilverGachaTicket_Currency",
     "SilverTicket", "SGT"},
    {RewardType::GoldTicket, CurrencyType::GoldGachaTicket, "Resource_GoldGachaTicket_Currency", "GoldTicket",
     "GGT"},
    {RewardType::PremiumTicket, CurrencyType::PremiumGachaTicket, "Resource_PremiumGachaTicket_Currency",
     "PremiumTicket", "PGT"},
    {RewardType::CardPack, CurrencyType::Nothing, "Pack", "Pack"},
    {RewardType::Token, CurrencyType::Nothing, "PlayerToken", "GoldQuillhound"},
};

// None for cards, and for what is no reward.
const RewardKind& RewardKindOf(const UniqueId& id);
const RewardKind& RewardKindOf(CurrencyType::Enum currency);
const RewardKind& RewardKindOf(RewardType type);

}  // namespace Velmora
