/*
 * Lists the enabled packs of one city, one widget for each master, and keeps those widgets over
 * refreshes. Opening the view and RefreshList both end in ShowPacks, which creates or refills
 * widgets, puts them in order and sends away those whose pack is gone. The items call back into
 * the view to refresh it, and to block its close button during a transaction.
 */
#include "store/views/card_shop/card_shop_view.h"

#include <set>

#include "core/log/debug_tools.h"
#include "engine/assets/field_kinds.h"
#include "engine/assets/template.h"
#include "engine/ui/control.h"
#include "store/core/game_store.h"
#include "store/views/card_shop/card_pack_item.h"
#include "ui/text/localized_text.h"

namespace Velmora {

void GameStoreCardShopViewController::Describe(Description& view) {
    using Self = GameStoreCardShopViewController;
    ShopViewController::Describe(view);
    view.Add<&Self::cardPackItemBlueprint, &Self::listParent, &Self::titleLabel,
             &Self::atlanticCityTitleLocalizationKey, &Self::londonTitleLocalizationKey,
             &Self::parisTitleLocalizationKey>();
}

void GameStoreCardShopViewController::OnViewInitialize() {
    GameStoreCardShopViewData& data = RequireViewData();
    BeginVisit(data.openShopView);
    if (ShopModule* shop = GameStore::RunningShop()) shop->visitedFrom = DEFAULT_VISITED_FROM;
    titleLabel->LocalizeKey(TitleKey(data.cityType));
    ShowPacks(data, true);
    ReportReady(TAB_NAME);
}

std::string GameStoreCardShopViewController::TitleKey(CityType city) const {
    if (city == CityType::AtlanticCity) return atlanticCityTitleLocalizationKey;
    if (city == CityType::London) return londonTitleLocalizationKey;
    return city == CityType::Paris ? parisTitleLocalizationKey : INVALID_CITY;
}

void GameStoreCardShopViewController::ShowPacks(GameStoreCardShopViewData& data, bool isOpening) {
    const PlayerShopData::Collector changes(*data.playerShopData);
    const GameStoreCardPackItem::Callbacks callbacks{.onTransactionStart = [this] { DisableClose(); },
                                                     .onCeremonyStart = [this] { RefreshList(); },
                                                     .onTransactionDone = [this] { EnableClose(); }};
    // The order also decides which of several packs with one master gets the widget when the view
    // opens: the first.
    SortByOrder(data.items);
    int place = 0;
    std::set<int> shown;
    for (const auto& pack : data.items) {
        if (!pack->enabled || pack->city != data.cityType) continue;
        // A pack 12 with master 7 is kept under 7, and with master 0 under its own 12.
        const int key = pack->masterItemId != 0 ? pack->masterItemId : pack->uid;
        Ref<GameStoreCardPackItem>& item = itemMap[key];
        // While opening, a filled entry means a second pack of the same master. On a refresh it is
        // simply the widget from before, which takes the new pack.
        if (item && isOpening) {
            DebugTools::LogError(
                "GameStoreCardShopViewController:OnViewInitialize(): Trying to init {0} buy another item "
                "with masterID {1} had already been initialized. It should only be 1 from the available "
                "list. Check requirements.",
                pack->uid, key);
            continue;
        }
        if (!item)
            item = cardPackItemBlueprint->Instantiate(listParent.TryGet()).Get<GameStoreCardPackItem>();
        item->Init(pack, data, callbacks);
        // Widgets that have left are still children of the list, so shown packs are moved to the
        // front. The cap keeps the index valid: with 3 children it is at most 2.
        item->Object().SetSiblingIndex(std::min(place++, listParent->ChildCount() - 1));
        data.playerShopData->SetHasSeen(SHOPID_CARDPACK, *pack);
        shown.insert(key);
    }
    // Each entry holds a widget by now, as the loop above fills an empty one before going on.
    for (const auto& [key, item] : itemMap) {
        if (!shown.contains(key)) item->Leave();
    }
}

void GameStoreCardShopViewController::RefreshList() {
    if (!GameStore::RunningShop()) return;
    GameStore::Instance()->GetCardPackStoreData(
        WhileAlive(this, [this](std::shared_ptr<GameStoreCardShopViewData> fresh) {
            SetViewData(fresh);
            ShowPacks(*fresh, false);
        }));
}

void GameStoreCardShopViewController::DisableClose() {
    closeButton->SetInteractable(false);
}

void GameStoreCardShopViewController::EnableClose() {
    closeButton->SetInteractable(true);
}

}  // namespace Velmora
