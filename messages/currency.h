#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/messaging/message.h"
#include "engine/base/event.h"
#include "schema/database/currency_type.h"

namespace Velmora {

// An amount of one kind of money. Its text, "100.Sc", comes with simulation/player/wallet.h.
struct Currency {
    Currency() = default;
    Currency(CurrencyType::Enum type, std::uint64_t amount = 0) : type(type), amount(amount) {}

    CurrencyType::Enum type = CurrencyType::Nothing;
    std::uint64_t amount = 0;

    bool operator==(const Currency&) const = default;
};

// A side without a type takes the other's. Different kinds of money add up to one without a type.
Currency operator+(const Currency& left, const Currency& right);

// A cost before and after discounts.
struct Price {
    std::uint64_t initialCost = 0;
    std::uint64_t finalCost = 0;

    bool operator==(const Price&) const = default;
};

// The player's money, for those who show it or ask whether it is enough.
class IReadOnlyWallet {
public:
    virtual ~IReadOnlyWallet() = default;
    // What the player sees: without rewards that are still flying to their counter.
    virtual std::uint64_t GetCurrencyAmount(CurrencyType::Enum type) const = 0;
    std::uint64_t MissingFor(const Currency& price) const {
        const std::uint64_t held = GetCurrencyAmount(price.type);
        return price.amount > held ? price.amount - held : 0;
    }

    mutable Event<> balanceUpdated;  // a held amount has changed; hiding and revealing don't count
};

enum class TransactionTypes { None, Withdrawal, Deposit, Hide, Reveal, Set };
enum class TransactionStatus { Failed, Succeeded };

struct Transaction {
    Transaction() = default;
    Transaction(TransactionTypes transactionType, std::uint64_t amount, CurrencyType::Enum typeOfCurrency)
        : transactionType(transactionType), typeOfCurrency(typeOfCurrency), amount(amount) {}
    Transaction(TransactionTypes transactionType, const Currency& currency)
        : Transaction(transactionType, currency.amount, currency.type) {}

    std::string ToString() const;
    bool operator==(const Transaction&) const = default;

    TransactionTypes transactionType = TransactionTypes::None;
    CurrencyType::Enum typeOfCurrency = CurrencyType::Nothing;
    std::uint64_t amount = 0;
};

// The only way to change the player's wallet. Always answered; hand goods over only after Succeeded.
//
//   Send(TransactionRequest{.transaction = {TransactionTypes::Withdrawal, 50, CurrencyType::HardCurrency}});
struct TransactionResponse : ResponseMessage {
    TransactionStatus status = TransactionStatus::Failed;
};
struct TransactionRequest : RequestMessageFor<TransactionResponse> {
    Transaction transaction;
};

// All of them or none.
struct TransactionMultipleRequest : RequestMessageFor<TransactionResponse> {
    using Family = TransactionMultipleRequest;
    std::vector<Transaction> transactions;

    std::string Info() const;  // for logs
};

// Counters are to show the wallet's amounts again.
struct UpdateDisplayedCurrency : BroadcastMessage {};

// A single transaction has changed the tickets of the game store.
struct GachaCurrencyTransactionDone : DirectMessage {};

}  // namespace Velmora
