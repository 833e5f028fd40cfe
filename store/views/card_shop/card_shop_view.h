/*
 * Declares the view that lists a city's card packs. It is filled once on opening and again by
 * RefreshList, which the items trigger through their callbacks. The map of widgets outlives each
 * refresh, so a pack keeps its widget and the art loaded into it.
 */
#pragma once

#include <map>

#include "store/core/store_view_data.h"
#include "store/views/frame/shop_view_controller.h"

namespace Velmora {

class GameStoreCardPackItem;
class LocalizedText;
class Template;

// The packs of the city that the player is in.
class GameStoreCardShopViewController
    : public ViewControllerOf<GameStoreCardShopViewData, ShopViewController> {
public:
    static constexpr const char* TAB_NAME = "Capsule";
    static constexpr const char* INVALID_CITY = "Invalid_CityType_None";

    void OnViewInitialize() override;
    void DisableClose();
    void EnableClose();
    void RefreshList();

    static void Describe(Description& view);

private:
    std::string TitleKey(CityType city) const;
    // Sorts data.items in place. isOpening makes a second pack with the same master an error
    // instead of an update.
    void ShowPacks(GameStoreCardShopViewData& data, bool isOpening);

    std::shared_ptr<Template> cardPackItemBlueprint;
    Ref<SceneObject> listParent;
    Ref<LocalizedText> titleLabel;
    std::string atlanticCityTitleLocalizationKey, londonTitleLocalizationKey, parisTitleLocalizationKey;

    std::map<int, Ref<GameStoreCardPackItem>> itemMap;  // by the pack's master, or by itself
};

}  // namespace Velmora
