/*
 * Connects the store to the player's wallet. Initialize asks for the player proxy, and the
 * provider reports itself initialized only when that has arrived. From then on balances are read
 * directly from the proxy, while withdrawals and deposits travel as transaction messages. Changes
 * of balance and finished gacha transactions are passed on to WalletBridge's events.
 */
#include "messages/player.h"
#include "store/bridges/wallet_bridge.h"
#include "store/connectors/bridge_service.h"
#include "store/connectors/conversions.h"

namespace Velmora {
namespace {

class WalletBridgeServiceProvider;
using WalletBridgeService = BridgeServiceOf<WalletBridgeServiceProvider>;
using VelmoraWalletBridgeConnector = ProviderConnector<WalletBridge, WalletBridgeServiceProvider>;

class WalletBridgeServiceProvider
    : public ProviderFor<WalletBridgeService, WalletBridgeServiceProvider, BridgeProviderBehaviour>,
      public WalletBridgeConnector {
public:
    void Initialize() override { Send(PlayerProxyRequest{}); }

    // Needs the proxy, so it may be called only after onProviderInitialized.
    std::uint64_t GetCurrencyAmount(StoreCurrencyType type) const override {
        return playerProxy->WalletLocked().GetCurrencyAmount(InWallet(type));
    }

    void WithDrawCurrency(std::uint64_t amount, StoreCurrencyType type,
                          std::function<void(bool)> done) override {
        // Any status other than Succeeded reaches the caller as false, without a reason.
        Ask(TransactionRequest{.transaction = {TransactionTypes::Withdrawal, amount, InWallet(type)}}, true,
            [done](const auto& response) { done(response.status == TransactionStatus::Succeeded); });
    }

    void DepositCurrency(std::uint64_t amount, StoreCurrencyType type) override {
        // Nobody is told how a deposit ended; its effect shows through the balance event.
        Send(Synchronous(
            TransactionRequest{.transaction = {TransactionTypes::Deposit, amount, InWallet(type)}}));
    }

private:
    static CurrencyType::Enum InWallet(StoreCurrencyType type) {
        const CurrencyType::Enum currency = GetLegacyCurrencyType(type);
        // Stops a currency without a counterpart in the wallet before a balance is read or a
        // transaction is sent.
        if (currency == CurrencyType::Nothing)
            throw ArgumentError(Format("The wallet has no currency {0}", EnumName(type)));
        return currency;
    }

    void SetupCommunicatorCallback() override {
        On(&WalletBridgeServiceProvider::OnPlayerProxy);
        On<GachaCurrencyTransactionDone>([] { WalletBridge::Instance().onGachaCurrencyTransaction(); });
        ExpectAnswers<TransactionResponse>();
    }

    void OnPlayerProxy(const PlayerProxyResponse& response) {
        // Only the first proxy counts. Taking a second one would subscribe to the balance again
        // and report the provider as initialized twice.
        if (playerProxy) return;
        playerProxy = response.playerProxy;
        playerProxy->WalletLocked().balanceUpdated.Add(
            this, [] { WalletBridge::Instance().onCurrencyBalanceUpdated(); });
        onProviderInitialized();
    }

    std::shared_ptr<IPlayerProxy> playerProxy;
};

}  // namespace

std::unique_ptr<ICoreItem> MakeWalletBridgeConnector() {
    return std::make_unique<VelmoraWalletBridgeConnector>();
}

}  // namespace Velmora
