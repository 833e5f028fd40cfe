#pragma once

#include "store/views/widgets/decorations.h"
#include "store/views/widgets/item_widget.h"

namespace Velmora {

class CustomUIJSONLoader;
class GameStoreTimer;
class PlayerShopData;

// An entry of the offers' list.
class GameStoreOfferItem : public StoreItemWidget {
public:
    using Offer = std::shared_ptr<const GameStoreStaticData>;

    // False when the offer is sold out or over: then the widget is hidden, and onReady isn't called. Otherwise
    // that follows once all art has arrived. The player's data may be missing.
    virtual bool Init(Offer offer, PlayerShopData* playerShopData, bool buildCustomLayout,
                      DateTime serverTime, std::function<void()> onReady = {}) = 0;

    const Offer& GameStoreItemData() const { return gameStoreItemData; }

    static void Describe(Description& item);

protected:
    const StoreItemRow& Row() const override { return *gameStoreItemData; }
    void SetOffer(Offer offer);
    void ShowGround();  // container and rays
    void WaitForAssets(std::function<void()> onReady);

    Ref<Image> background;
    RaysHelper rays;
    Ref<LocalizedText> costLabel;
    Ref<UniqueIdentificationComponent> buyButtonUiUniqueID;

private:
    Ref<SceneObject> loadingSprite;
    Offer gameStoreItemData;
};

// An offer with a time window or a limit, which leaves the list when either ends.
class LimitedOfferItem : public GameStoreOfferItem {
public:
    using RemoveWidth = std::function<void(float width)>;
    void SetRefreshParentLayoutCallback(RemoveWidth callback) { refreshParentLayout = std::move(callback); }

    static void Describe(Description& item);

protected:
    bool CheckAvailability(PlayerShopData* playerShopData, DateTime serverTime);  // and shows or hides it
    void Refresh();
    virtual void ShowStock(bool isNew, int purchasesLeft) {}

    void ShowBonusTag(SceneObject& parent);
    void ShowReward(const std::string& asset, SceneObject& parent, StoreCurrencyType type,
                    std::uint64_t amount);
    void ShowCustomLayout(bool isWanted);

private:
    Ref<GameStoreTimer> timer;
    Ref<CustomUIJSONLoader> customUI;
    RemoveWidth refreshParentLayout;
};

}  // namespace Velmora
