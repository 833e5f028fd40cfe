/*
 * Checks hidden money, saving and the upper limit on wallets alone, without a running game.
 */
#include "simulation/player/wallet.h"

#include <gtest/gtest.h>

#include "schema/save/player/wallet_data.h"

namespace Velmora {
namespace {

constexpr auto Soft = CurrencyType::SoftCurrency;

TEST(Wallet, HiddenMoneyIsOwnedAndSavedButNotShown) {
    Wallet wallet{{Soft, 100}, {CurrencyType::Max, 7}};
    int updates = 0;
    wallet.balanceUpdated.Add([&] { ++updates; });
    wallet.HideCurrency(40, Soft);
    EXPECT_EQ(wallet.GetCurrencyAmount(Soft), 60);
    // Hiding is measured against the 60 on show, revealing against the 40 hidden and withdrawing
    // against the 100 held.
    EXPECT_THROW(wallet.HideCurrency(61, Soft), ArgumentError);
    EXPECT_THROW(wallet.RevealCurrency(41, Soft), ArgumentError);
    EXPECT_THROW(wallet.WithdrawCurrency(101, Soft), ArgumentError);
    EXPECT_EQ(updates, 0);

    std::optional<WalletSave> save;
    WalletExtensions::TransferFrom(save, wallet);
    // The money of type Max stays out of the save, so one entry is left.
    EXPECT_EQ(save->walletContent.size(), 1);
    // Loading adds the full 100 held to these 10; that 40 of them were hidden isn't saved.
    Wallet loaded{{Soft, 10}};
    WalletExtensions::TransferTo(save, loaded);
    EXPECT_EQ(loaded.GetCurrencyAmount(Soft), 110);

    wallet.WithdrawCurrency(90, Soft);
    EXPECT_EQ(wallet.GetCurrencyAmount(Soft), 0) << "more is hidden than is left";
    wallet.RevealCurrency(40, Soft);
    EXPECT_EQ(wallet.GetCurrencyAmount(Soft), 10);
    EXPECT_EQ(updates, 1);
}

TEST(Wallet, AGiftOfTooMuchTakesNothingAway) {
    Wallet wallet{{Soft, 100}};
    // The first gift fills the 100 up to the limit, and the second finds no room.
    for (int i = 0; i < 2; ++i) wallet.ReceiveCurrency(std::numeric_limits<std::uint64_t>::max(), Soft);
    EXPECT_EQ(wallet.GetCurrencyAmount(Soft), std::numeric_limits<std::uint64_t>::max());
}

}  // namespace
}  // namespace Velmora
