#pragma once

#include "store/core/store_view_data.h"
#include "store/shop/rewards_content.h"
#include "store/views/widgets/item_widget.h"

namespace Velmora {

class Animator;
class GameStorePityBar;
class GameStoreTimer;

// The machine that a pack's capsules come out of.
class GameStoreCardPackDispenser : public Component {
public:
    void Initialize(const GameStoreCardPackStaticData& pack);
    static void Describe(Description& dispenser);

    Ref<Animator> animator;
    Ref<SceneObject> openingTransform;

private:
    Ref<SceneObject> starRatingTransform;
    Ref<LocalizedText> guaranteedLabel;  // shown and hidden with the plate that it stands on
    AddressedAssetCollection assets;
};

// One pack of the card shop. Packs with one master take turns in the same widget, and share its art.
class GameStoreCardPackItem : public StoreItemWidget {
public:
    using Pack = std::shared_ptr<const GameStoreCardPackStaticData>;
    struct Callbacks {
        std::function<void()> onTransactionStart;
        std::function<void()> onCeremonyStart;    // also whenever else the list may have changed
        std::function<void()> onTransactionDone;  // after a failure, or after the ceremony
    };

    void Init(Pack pack, const GameStoreCardShopViewData& shop, Callbacks shopCallbacks);
    // Out of the shop, unless a purchase is still celebrated.
    void Leave();
    void OnInfoPressed();
    bool IsHarmless() const override;

    void OnCreated() override;
    static void Describe(Description& item);

private:
    const StoreItemRow& Row() const override { return *data; }
    void Buy() override;
    void ShowArt();
    void ShowPrice(TimeSpan cooldown, DateTime serverTime);
    void OnBought(int pityCount, RewardsPtr rewards, WalletSnapshot wallet);
    void ClaimPityReward();
    void OnFailed();

    Ref<Image> background, raysImage, raysBlur;
    Ref<SceneObject> raysObject, dispenserTransform, purchaseButton, notificationIcon;
    Ref<GameStorePityBar> pityBar;
    Ref<GameStoreTimer> adCooldownTimer, freeCooldownTimer, timer;
    Ref<LocalizedText> titleLabel, costLabel;
    Ref<UniqueIdentificationComponent> buyButtonUiUniqueID, infoButtonUiUniqueID;

    Pack data;
    Callbacks callbacks;
    Ref<GameStoreCardPackDispenser> cardPackDispenser;
    bool hasRequestedDispenser = false;
    bool inCooldown = false;
};

}  // namespace Velmora
