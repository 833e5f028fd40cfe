/*
 * Keeps a held and a hidden amount for each currency type and changes them one transaction at a
 * time. Receiving, withdrawing and setting all end in SetCurrency, which tells the listeners;
 * hiding and revealing change only what is shown and tell nobody. Checks come before writes, so a
 * refused call leaves the amounts as they were. The functions in WalletExtensions carry the held
 * amounts to and from a save.
 */
#include "simulation/player/wallet.h"

#include <algorithm>
#include <limits>

#include "engine/base/enum.h"
#include "engine/base/format.h"
#include "schema/save/player/wallet_data.h"
#include "simulation/entities/equivalences.h"

namespace Velmora {

Wallet::Wallet(std::initializer_list<Currency> startingAmounts) {
    for (const Currency& currency : startingAmounts) Of(currency.type).held = currency.amount;
}

// Types can arrive as cast numbers, so the range is checked before the array is indexed. Both ends
// are valid, which is why the array has Max + 1 places.
const Wallet::Amounts& Wallet::Of(CurrencyType::Enum type) const {
    if (type < CurrencyType::Nothing || type > CurrencyType::Max) {
        throw KeyError("currency type not found " + EnumName(type));
    }
    return currencies[type];
}

std::uint64_t Wallet::GetCurrencyAmount(CurrencyType::Enum type) const {
    // Hidden money can be spent, so more may be hidden than is left.
    const auto [held, hidden] = Of(type);
    return held > hidden ? held - hidden : 0;
}

void Wallet::ReceiveCurrency(std::uint64_t amount, CurrencyType::Enum type) {
    const std::uint64_t held = Of(type).held;
    // Adds only what still fits: with 100 held, at most the maximum less 100. The sum can't wrap
    // round to a small balance.
    SetCurrency(held + std::min(amount, std::numeric_limits<std::uint64_t>::max() - held), type);
}

Currency Wallet::WithdrawCurrency(std::uint64_t amount, CurrencyType::Enum type) {
    // Held money counts here, hidden or not: with 100 held and 40 hidden, 90 can go. The check
    // also keeps the unsigned subtraction from wrapping.
    const std::uint64_t held = Of(type).held;
    if (held < amount) {
        throw ArgumentError(
            Format("You are trying to withdraw more money '{0}' than the Wallet held '{1}'", amount, held));
    }
    SetCurrency(held - amount, type);
    return {type, amount};
}

void Wallet::SetCurrency(std::uint64_t amount, CurrencyType::Enum type) {
    Of(type).held = amount;
    balanceUpdated();
}

void Wallet::HideCurrency(std::uint64_t amount, CurrencyType::Enum type) {
    const std::uint64_t visible = GetCurrencyAmount(type);
    if (visible < amount) {
        throw ArgumentError(
            Format("You are trying to hide more money '{0}' than the Wallet held '{1}'", amount, visible));
    }
    Of(type).hidden += amount;
}

void Wallet::RevealCurrency(std::uint64_t amount, CurrencyType::Enum type) {
    std::uint64_t& hidden = Of(type).hidden;
    if (hidden < amount) {
        throw ArgumentError(
            Format("You are trying to reveal more money '{0}' than the Wallet hides '{1}'", amount, hidden));
    }
    hidden -= amount;
}

// A refusal leaves as an exception, and nothing here undoes transactions executed before it.
void Wallet::Execute(const Transaction& transaction) {
    const auto [kind, type, amount] = transaction;
    switch (kind) {
        case TransactionTypes::None:
            break;
        case TransactionTypes::Withdrawal:
            WithdrawCurrency(amount, type);
            break;
        case TransactionTypes::Deposit:
            ReceiveCurrency(amount, type);
            break;
        case TransactionTypes::Hide:
            HideCurrency(amount, type);
            break;
        case TransactionTypes::Reveal:
            RevealCurrency(amount, type);
            break;
        case TransactionTypes::Set:
            SetCurrency(amount, type);
            break;
    }
}

// Goes round SetCurrency, so no listener is called. With 40 still hidden, 50 received afterwards
// show as 10.
void Wallet::Clean() {
    for (Amounts& amounts : currencies) amounts.held = 0;
}

// Uses the same held amount as WithdrawCurrency, but judges one transaction against the wallet as
// it is now, not after others in a list.
bool Wallet::IsTransactionPossible(const Wallet& wallet, const Transaction& transaction) {
    return transaction.transactionType != TransactionTypes::Withdrawal ||
           wallet.GetRealCurrencyAmount(transaction.typeOfCurrency) >= transaction.amount;
}

namespace WalletExtensions {

void AddContent(WalletSave& save, CurrencyType::Enum type, std::uint64_t amount) {
    WalletCurrencySave& entry = save.walletContent.emplace_back();
    entry.type = type;
    entry.amount = amount;
}

void TransferTo(const std::optional<WalletSave>& save, Wallet& wallet) {
    if (!save) return;
    for (const WalletCurrencySave& entry : save->walletContent) {
        Guard("reading a wallet", [&] { wallet.ReceiveCurrency(entry.amount, entry.type); });
    }
}

// Entries are appended to those already in the record: 100 coins written twice would load as 200.
// Zero amounts and type Max aren't written.
void TransferFrom(std::optional<WalletSave>& save, const Wallet& wallet) {
    if (!save) save.emplace();
    for (int number = CurrencyType::Nothing; number < CurrencyType::Max; ++number) {
        const auto type = static_cast<CurrencyType::Enum>(number);
        if (const std::uint64_t held = wallet.GetRealCurrencyAmount(type)) AddContent(*save, type, held);
    }
}

}  // namespace WalletExtensions

std::string ToString(const Currency& currency) {
    return Format("{0}.{1}", currency.amount, CurrencyEquivalence::ToShortString(currency.type));
}

}  // namespace Velmora
