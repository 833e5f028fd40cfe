/*
 * Reads and moves the player's money through the connector. Without one, amounts are 0, a
 * withdrawal is refused at once and a deposit does nothing.
 */
#include "store/bridges/wallet_bridge.h"

#include "core/util/safe_invoke.h"

namespace Velmora {

std::uint64_t WalletBridge::GetCurrencyAmount(StoreCurrencyType type) const {
    return bridgeConnector ? bridgeConnector->GetCurrencyAmount(type) : 0;
}

WalletSnapshot WalletBridge::GetWalletSnapshot() const {
    using enum StoreCurrencyType;
    WalletSnapshot snapshot;
    // Real is left out because the connector throws for it.
    for (const StoreCurrencyType type : {BronzeToken, SilverToken, GoldToken, PremiumToken, Soft, Hard})
        snapshot[type] = GetCurrencyAmount(type);
    return snapshot;
}

void WalletBridge::WithDrawCurrency(std::uint64_t amount, StoreCurrencyType type,
                                    std::function<void(bool)> done) {
    if (!bridgeConnector) return SafeInvoke(done, false);
    // The wrapper gives the connector a callback that it can call even when done is empty.
    bridgeConnector->WithDrawCurrency(amount, type, [done](bool wasTaken) { SafeInvoke(done, wasTaken); });
}

void WalletBridge::DepositCurrency(std::uint64_t amount, StoreCurrencyType type) {
    if (bridgeConnector) bridgeConnector->DepositCurrency(amount, type);
}

}  // namespace Velmora
