#pragma once

#include "engine/base/ordered_map.h"
#include "store/bridges/bridge.h"
#include "store/database/store_enums.h"

namespace Velmora {

using WalletSnapshot = OrderedMap<StoreCurrencyType, std::uint64_t>;

// Real money is no currency of the wallet: it throws.
class WalletBridgeConnector : public BridgeConnector {
public:
    virtual std::uint64_t GetCurrencyAmount(StoreCurrencyType type) const = 0;
    virtual void WithDrawCurrency(std::uint64_t amount, StoreCurrencyType type,
                                  std::function<void(bool wasTaken)> done) = 0;
    virtual void DepositCurrency(std::uint64_t amount, StoreCurrencyType type) = 0;
};

class WalletBridge : public Bridge<WalletBridge, WalletBridgeConnector> {
public:
    std::uint64_t GetCurrencyAmount(StoreCurrencyType type) const;
    WalletSnapshot GetWalletSnapshot() const;  // the four tokens, coins and gems
    void WithDrawCurrency(std::uint64_t amount, StoreCurrencyType type,
                          std::function<void(bool wasTaken)> done);
    void DepositCurrency(std::uint64_t amount, StoreCurrencyType type);  // gives a price back

    Event<> onCurrencyBalanceUpdated;
    Event<> onGachaCurrencyTransaction;
};

}  // namespace Velmora
