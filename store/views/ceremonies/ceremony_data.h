#pragma once

#include <functional>
#include <utility>

#include "store/bridges/views_bridge.h"
#include "store/bridges/wallet_bridge.h"
#include "store/database/store_records.h"
#include "store/shop/rewards_content.h"

namespace Velmora {

class Animator;
class SceneObject;

// A ceremony only shows: its rewards are in the wallet and the inventory already.
struct StoreCeremonyViewData : BaseViewData {
    void SetRewards(const RewardsPtr& granted) {
        rewards = std::dynamic_pointer_cast<const RewardsContent>(granted);
    }
    // Each callback runs once, in this order, however the ceremony ends.
    void ReportRewardsReceived() {
        if (onRewardsReceived) std::exchange(onRewardsReceived, {})();
    }
    void ReportClosed() {
        ReportRewardsReceived();
        if (onCloseCallback) std::exchange(onCloseCallback, {})();
    }
    std::uint64_t AmountBeforeBuy(StoreCurrencyType type) const {
        return walletBeforeBuy.contains(type) ? walletBeforeBuy.at(type) : 0;
    }

    std::shared_ptr<const RewardsContent> rewards;
    WalletSnapshot walletBeforeBuy;
    std::function<void()> onRewardsReceived;  // they have reached their counters
    std::function<void()> onCloseCallback;
};

struct GameStoreSimpleRewardsCeremonyViewData : StoreCeremonyViewData {};

struct GameStoreGetItemsCeremonyViewData : StoreCeremonyViewData {
    std::shared_ptr<const GameStoreCardPackStaticData> cardPackData;
    // Both are empty for a pack without a dispenser.
    Ref<Animator> dispenserAnimator;
    Ref<SceneObject> dispenserOpeningTransform;
};

}  // namespace Velmora
