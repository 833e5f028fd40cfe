#pragma once

#include <array>
#include <optional>

#include "messages/currency.h"

namespace Velmora {

struct WalletSave;

// An amount of every kind of money. The held amount is what the owner has, saves and can spend. A part of it
// may be hidden: a reward is owned at once, but its counter rises only when the animation arrives.
//
// What the wallet refuses throws ArgumentError and changes nothing.
class Wallet : public IReadOnlyWallet {
public:
    Wallet() = default;
    Wallet(std::initializer_list<Currency> startingAmounts);

    std::uint64_t GetCurrencyAmount(CurrencyType::Enum type) const override;  // held less hidden, or 0
    std::uint64_t GetRealCurrencyAmount(CurrencyType::Enum type) const { return Of(type).held; }
    const IReadOnlyWallet& AsReadOnlyWallet() const { return *this; }

    // What is too much for a wallet is lost.
    void ReceiveCurrency(std::uint64_t amount, CurrencyType::Enum type);
    void ReceiveCurrency(const Currency& currency) { ReceiveCurrency(currency.amount, currency.type); }
    Currency WithdrawCurrency(std::uint64_t amount, CurrencyType::Enum type);
    Currency WithdrawCurrency(const Currency& currency) {
        return WithdrawCurrency(currency.amount, currency.type);
    }
    Currency WithdrawCurrency(CurrencyType::Enum type) { return WithdrawCurrency(Of(type).held, type); }
    void SetCurrency(std::uint64_t amount, CurrencyType::Enum type);

    void HideCurrency(std::uint64_t amount, CurrencyType::Enum type);
    void RevealCurrency(std::uint64_t amount, CurrencyType::Enum type);
    void RevealCurrency(CurrencyType::Enum type) { Of(type).hidden = 0; }

    void Execute(const Transaction& transaction);
    void Clean();  // holds nothing any more; what is hidden stays

    // Only a withdrawal can be too much here. Hiding and revealing are judged when they are executed.
    static bool IsTransactionPossible(const Wallet& wallet, const Transaction& transaction);

private:
    struct Amounts {
        std::uint64_t held = 0;
        std::uint64_t hidden = 0;
    };
    const Amounts& Of(CurrencyType::Enum type) const;
    Amounts& Of(CurrencyType::Enum type) { return const_cast<Amounts&>(std::as_const(*this).Of(type)); }

    std::array<Amounts, CurrencyType::Max + 1> currencies{};
};

// Between a wallet and the field of a record that keeps it.
namespace WalletExtensions {

void AddContent(WalletSave& save, CurrencyType::Enum type, std::uint64_t amount);
void TransferTo(const std::optional<WalletSave>& save, Wallet& wallet);  // adds to what the wallet holds
void TransferFrom(std::optional<WalletSave>& save, const Wallet& wallet);

}  // namespace WalletExtensions

std::string ToString(const Currency& currency);  // "100.Sc"

}  // namespace Velmora
