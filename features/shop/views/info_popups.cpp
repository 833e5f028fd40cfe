/*
 * Fills in the popups that explain a shop offer: title, description and odds, and for bundles also
 * currencies, card count, first pack and guaranteed rarity. A view's SetViewData starts with the
 * shared Init, and the two bundle views go on to InitPackedContents before they add what is their
 * own. Describe follows the same chain, with a derived class calling its base first. ShopGuarantee
 * works out the promise of the packs from their data rows, apart from any widget.
 */
#include "features/shop/views/info_popups.h"

#include "engine/assets/field_kinds.h"
#include "engine/assets/template.h"
#include "engine/ui/control.h"
#include "features/shop/service/shop_utils.h"
#include "schema/database/card_random_selection/category_guarantee_data.h"
#include "schema/database/rarity_based_data.h"
#include "screens/cards/build_menu_card.h"
#include "screens/cards/widgets/star_group.h"
#include "services/localization/localization_service.h"
#include "simulation/modules/card_packs/card_pack_module.h"
#include "simulation/modules/shop/shop_offer_module.h"
#include "ui/text/localized_text.h"
#include "ui/visuals/ui_visual_instance.h"

namespace Velmora {

void ShopInfoOddsWidget::Describe(Description& row) {
    using Self = ShopInfoOddsWidget;
    row.Add<&Self::nameText, &Self::oddsText>();
}

void ShopInfoOddsWidget::Init(const ShopInfoOdds& odds) {
    nameText->LocalizeKeyWithParameters(odds.nameKey, odds.nameLocArgs);
    // The key is set on its own because this way of localizing takes nothing but the arguments.
    oddsText->key = odds.oddsKey;
    oddsText->LocalizeWithNoNumberFormatting(odds.oddsLocArgs);
}

// Keeps the best rarity so far and sums the cards promised at it. From {3, 1}, Add(4, 2) first
// resets to {4, 0} and then, as the rarities now match, counts up to {4, 2}. A later Add(3, 5)
// changes nothing.
void ShopGuarantee::Add(int guaranteedRarity, int guaranteedCount) {
    if (guaranteedRarity > rarity) *this = {.rarity = guaranteedRarity};
    if (guaranteedRarity == rarity) count += guaranteedCount;
}

ShopGuarantee ShopGuarantee::Of(const ShopDefaultBundleInfoPopupViewData& bundle) {
    ShopGuarantee best;
    for (const auto& [entry, pack] : bundle.packedContentCardPackModules) {
        for (const auto& row : pack->GetCategoryGuaranteeData()) best.Add(row->rarity, row->count);
        for (const auto& row : pack->GetRarityBasedData()) {
            // Here guaranteedRarity is added as the number of cards. A row below 1 is skipped,
            // because it could raise the rarity and leave the count at 0.
            if (row->guaranteedRarity >= 1) best.Add(row->rarity, row->guaranteedRarity);
        }
    }
    return best;
}

void BaseShopInfoPopup::Describe(Description& popup) {
    using Self = BaseShopInfoPopup;
    popup.Add<&Self::titleText, &Self::descriptionText, &Self::closeButton, &Self::oddsSection,
              &Self::shopInfoOddsAnchor, &Self::shopInfoOddsWidgetBlueprint>();
}

void BaseShopInfoPopup::OnCreated() {
    closeButton->clicked.Add(this, &BaseView::Close);
}

void BaseShopInfoPopup::Init(const ShopInfoPopupViewData& data) {
    titleText->LocalizeKeyWithParameters(data.titleKey, data.titleLocArgs);
    // The key is tested first, so an empty one isn't looked up. A key whose text comes out empty
    // hides the description as well.
    const bool hasDescription =
        !data.descriptionKey.empty() &&
        !LocalizationService::GetDynamicValue(data.descriptionKey, data.descriptionLocArgs).empty();
    descriptionText->Object().SetActive(hasDescription);
    if (hasDescription)
        descriptionText->LocalizeKeyWithParameters(data.descriptionKey, data.descriptionLocArgs);
    oddsSection->SetActive(!data.shopInfoOdds.empty());
    // Rows are added and none are removed, so Init expects a popup whose anchor has no rows yet.
    for (const auto& odds : data.shopInfoOdds)
        shopInfoOddsWidgetBlueprint->Instantiate(&*shopInfoOddsAnchor).Get<ShopInfoOddsWidget>()->Init(*odds);
}

void BaseShopBundleInfoPopup::Describe(Description& popup) {
    using Self = BaseShopBundleInfoPopup;
    // The base's fields are private to it, so leaving out this call would leave the title, the
    // close button and the odds undescribed.
    BaseShopInfoPopup::Describe(popup);
    popup.Add<&Self::rewardHardCurrencyText, &Self::rewardSoftCurrencyText, &Self::rewardCardPackText,
              &Self::rewardCardPack>();
}

void BaseShopBundleInfoPopup::InitPackedContents(const ShopDefaultBundleInfoPopupViewData& data) {
    // The rates are put together from the data itself, so the popup can convert the contents
    // without asking the shop again.
    const ShopCurrencies money =
        ShopExchangeRates{data.shopSoftCurrencyExchangeItemModules, data.citiesRentPerHour}.CurrenciesIn(
            data.packedContent);
    rewardHardCurrencyText->Localize({std::to_string(money.hard)});
    rewardSoftCurrencyText->Localize({std::to_string(money.soft)});
    rewardCardPackText->Localize({std::to_string(data.cardPacksCardCount)});
    // The picture shows the first pack of the bundle. Without the check, front() on an empty list
    // would be undefined behaviour.
    if (!data.packedContentCardPackModules.empty())
        rewardCardPack->SetUniqueId(
            UniqueId(data.packedContentCardPackModules.front().first->CardUniqueIdT()));
}

void ShopDefaultBundleInfoPopupView::Describe(Description& popup) {
    using Self = ShopDefaultBundleInfoPopupView;
    BaseShopBundleInfoPopup::Describe(popup);
    popup.Add<&Self::garanteedInfoSection, &Self::starGroup, &Self::garanteedQuantityText,
              &Self::garanteedCardText, &Self::garanteedText>();
}

void ShopDefaultBundleInfoPopupView::SetViewData(const ShopDefaultBundleInfoPopupViewData& data) {
    Init(data);
    InitPackedContents(data);
    const ShopGuarantee guarantee = ShopGuarantee::Of(data);
    starGroup->ShowTier(guarantee.rarity);
    garanteedQuantityText->Localize({std::to_string(guarantee.count)});
    garanteedCardText->LocalizeKey(guarantee.count >= 2 ? "SHOP_PROMOITEM_DEFAULT_CARDMULTIPLE"
                                                        : "SHOP_PROMOITEM_DEFAULT_CARDSINGLE");
    garanteedText->LocalizeKey(guarantee.count >= 2 ? "SHOP_PROMOITEM_DEFAULT_GUARANTEEDMULTIPLE"
                                                    : "SHOP_PROMOITEM_DEFAULT_GUARANTEEDSINGLE");
    // A count of 0 has picked the single-card texts above, but they stay unseen because the whole
    // section is hidden. A count of 1 shows them, and from 2 on the plural ones appear.
    garanteedInfoSection->SetActive(guarantee.count >= 1);
}

void ShopSingleBundleInfoPopupView::Describe(Description& popup) {
    BaseShopBundleInfoPopup::Describe(popup);
    popup.Add<&ShopSingleBundleInfoPopupView::buildMenuCard>();
}

void ShopSingleBundleInfoPopupView::SetViewData(const ShopSingleBundleInfoPopupViewData& data) {
    Init(data);
    // The single bundle's data also passes as default bundle data, so both shared steps serve it
    // unchanged; a building card takes the place of the guarantee.
    InitPackedContents(data);
    buildMenuCard->Initialize(data.buildingCardEntity, CardContext::Shop);
}

}  // namespace Velmora
