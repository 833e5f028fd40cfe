#pragma once

#include "store/views/offers/offer_item.h"

namespace Velmora {

class Material;
class Template;

// A small pack of coins or gems: paid, free or for a video. A free one turns into its video once it is claimed,
// and back when the cooldown is over.
class GameStoreCurrencyItem : public GameStoreOfferItem {
public:
    bool Init(Offer offer, PlayerShopData* playerShopData, bool buildCustomLayout, DateTime serverTime,
              std::function<void()> onReady = {}) override;

    static void Describe(Description& item);

private:
    void Buy() override;
    void ShowFeatureArt();
    void GreyFeatureArt();
    void ShowTitle();
    void ShowValue(TimeSpan cooldown);
    void RefreshItem();

    std::string disabledBGSprite;
    Ref<SceneObject> productInfoGroup, freeInfoGroup, watchAdInfoGroup, waitAdInfoGroup;
    Ref<SceneObject> featureVisualsTransform;
    Ref<LocalizedText> titleLabel, valueLabel, freeValueLabel, adFreeValueLabel, freeClaimedLabel;
    std::string cashValueMaterial, cashTitleMaterial, diamondValueMaterial,
        diamondTitleMaterial;  // text styles
    std::shared_ptr<Material> cooldownAssetMaterial;
    Ref<UniqueIdentificationComponent> freeButtonUiUniqueID, adButtonUiUniqueID;
    Ref<GameStoreTimer> waitTimer;
    Ref<SceneObject> notificationIcon;

    bool isAd = false, isFree = false, isInCooldown = false;
    bool hasRequestedFeatureArt = false;
    Ref<SceneObject> loadedFeatureContentObject;
};

// A tall pack of one or two currencies.
class GameStoreCurrencySpecialItem : public LimitedOfferItem {
public:
    bool Init(Offer offer, PlayerShopData* playerShopData, bool buildCustomLayout, DateTime serverTime,
              std::function<void()> onReady = {}) override;

    static void Describe(Description& item);

private:
    void Buy() override;
    void ShowRewards();

    Ref<SceneObject> featureVisualsTransform, singleCurrencyTransform, doubleCurrencyTransform;
    AssetReference<Template> singleAsset, doubleAsset;
};

}  // namespace Velmora
