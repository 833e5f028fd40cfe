#pragma once

#include "messages/navigation.h"
#include "store/bridges/player_data_bridge.h"
#include "store/bridges/views_bridge.h"
#include "store/bridges/wallet_bridge.h"
#include "store/shop/endless_shop_handler.h"

namespace Velmora {

// What each of the three shops is opened with: how things stood at that moment.
struct ShopViewData : BaseViewData {
    std::shared_ptr<const GameStoreConfigStaticData> config;
    std::shared_ptr<PlayerShopData> playerShopData;
    PlayerDataSnapshot playerDataSnapshot;
    DateTime serverTime;
    std::optional<OpenShopView> openShopView;  // the game's request, if there was one
};

struct GameStoreOffersViewData : ShopViewData {
    enum class Sections { SpecialOffers, Diamonds, Cash };

    std::vector<std::shared_ptr<const GameStoreStaticData>> items;
    Sections startingSection = Sections::SpecialOffers;
};

struct GameStoreCardShopViewData : ShopViewData {
    CityType cityType = CityType::None;
    std::vector<std::shared_ptr<const GameStoreCardPackStaticData>> items;
    WalletSnapshot currentWallet;
};

struct GameStoreEndlessShopViewData : ShopViewData {
    std::vector<EndlessShopHandler::TabPtr> tabs;
    std::vector<std::shared_ptr<const GameStoreEndlessItemStaticData>> items;
    OrderedMap<int, EndlessShopHandler::TabInfo> endlessCurrentItemPerTab;
};

}  // namespace Velmora
