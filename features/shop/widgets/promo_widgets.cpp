/*
 * Fills the widgets of timed and cascade promotions from state objects that are prepared
 * elsewhere. Each Describe registers a type's fields, and Init passes the state on to the texts
 * and nested widgets. Both kinds of promotion show their buildings with
 * ShopTimedPromoBuildingCard, though a timed one may use a build menu card instead. Fields
 * registered with AddOptional can be absent, so the Init methods test them for null before use.
 * The blueprint factory finds the template data for a timed promotion by its id.
 */
#include "features/shop/widgets/promo_widgets.h"

#include "engine/assets/assets.h"
#include "engine/assets/field_kinds.h"
#include "engine/assets/template.h"
#include "engine/ui/ui_rect.h"
#include "features/shop/widgets/timed_widgets.h"
#include "screens/cards/build_menu_card.h"
#include "screens/cards/widgets/star_group.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/card_packs/card_pack_module.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/modules/info/info_module.h"
#include "simulation/modules/needs/production_modules.h"
#include "ui/text/localized_text.h"
#include "ui/visuals/ui_visual_instance.h"

namespace Velmora {

void ShopTimedPromoBuildingCard::Describe(Description& building) {
    using Self = ShopTimedPromoBuildingCard;
    building.Add<&Self::cardVisualInstance, &Self::starGroup>();
    building.AddOptional<&Self::buildingNameText, &Self::buildingCardRentPerHour, &Self::ownedMark>();
}

void ShopTimedPromoBuildingCard::Init(const GameEntity& card) {
    const auto& info = card.Require<InfoModule>();
    cardVisualInstance->SetUniqueId(card.ContentId());
    starGroup->ShowTier(info.Tier());
    if (buildingNameText) buildingNameText->LocalizeKey(info.Name());
    if (ownedMark) ownedMark->SetActive(card.Require<CardModule>().Purchased());
    // Nothing but the rent follows, so a card without that text is finished here.
    if (!buildingCardRentPerHour) return;
    const auto* profit = card.GetModule<ResidentialProfitModule>();
    // Hides the rent for a building without a ResidentialProfitModule. Otherwise the figure is the
    // minimum production at the card's current level.
    buildingCardRentPerHour->Object().SetActive(profit != nullptr);
    if (profit) {
        buildingCardRentPerHour->Localize(
            {std::to_string(profit->GetMinProductionForLevel(card.Require<CardModule>().Level()))});
    }
}

// --- a timed promotion ---

void ShopTimedPromoBonusRewards::Describe(Description& rewards) {
    using Self = ShopTimedPromoBonusRewards;
    rewards.Add<&Self::cardPackStarGroup, &Self::cardPackVisualInstance, &Self::softCurrencyText,
                &Self::hardCurrencyText>();
    rewards.AddOptional<&Self::cardCountText>();
}

// The pack must have an InfoModule for its tier. Its CardPackModule is required just when the
// layout has a text for the card count.
void ShopTimedPromoBonusRewards::Init(const GameEntity& cardPack, const ShopCurrencies& currencies) {
    cardPackStarGroup->ShowTier(cardPack.Require<InfoModule>().Tier());
    cardPackVisualInstance->SetUniqueId(cardPack.ContentId());
    softCurrencyText->Localize({std::to_string(currencies.soft)});
    hardCurrencyText->Localize({std::to_string(currencies.hard)});
    if (cardCountText)
        cardCountText->Localize({std::to_string(cardPack.Require<CardPackModule>().GetBaseCardCount())});
}

void ShopTimedPromoWidget::Describe(Description& promo) {
    using Self = ShopTimedPromoWidget;
    promo.Add<&Self::titleText, &Self::descriptionText, &Self::soldText, &Self::shopTimedPromoBuildingCard>();
    promo.AddOptional<&Self::buildMenuCard>();
    promo.Add<&Self::shopTimedPromoBonusRewards, &Self::shopOfferTimerBanner, &Self::shopTimedPromoTag,
              &Self::shopPromoPurchaseButton>();
    promo.AddOptional<&Self::infoButton>();
}

void ShopTimedPromoWidget::Init(const ShopOneByOneTimedPromoState& state) {
    titleText->LocalizeKey(state.info.titleKey);
    descriptionText->LocalizeKey(state.info.descriptionKey);
    // The two cards are alternatives. When the layout has a build menu card,
    // shopTimedPromoBuildingCard is registered but not filled.
    if (buildMenuCard) {
        buildMenuCard->Initialize(state.info.buildingCardEntity, CardContext::Shop);
    } else {
        shopTimedPromoBuildingCard->Init(*state.info.buildingCardEntity);
    }
    ShowWhatIsSold(state);
    shopTimedPromoBonusRewards->Init(*state.cardPack, state.currencies);
    shopOfferTimerBanner->Init(state.offerBannerTextKey);
    shopOfferTimerBanner->UpdateTimer(state.timer);
    shopTimedPromoTag->Init(state.promoTagPercentOff);
    shopPromoPurchaseButton->Init(state.purchase);
    if (infoButton) infoButton->Init(state.info);
}

// Who has the building gets copies for its upgrades.
void ShopTimedPromoWidget::ShowWhatIsSold(const ShopOneByOneTimedPromoState& state) {
    const auto& card = state.info.buildingCardEntity->Require<CardModule>();
    if (!card.Purchased()) return soldText->LocalizeKey("SHOP_PROMO_ALSO");
    // Adds up the quantities of the entries for this very building. With entries of 3 and 2 for it
    // and 5 for another card, copies is 5 and the plural key is used. Exactly 1 takes the singular
    // key, and 0 takes the plural.
    std::uint64_t copies = 0;
    for (const auto& entry : state.purchase.request.packedContent) {
        if (card.GetUniqueId().Is(entry->CardUniqueIdT())) copies += entry->quantity;
    }
    soldText->LocalizeKeyWithParameters(copies == 1 ? "SHOP_PROMO_ALSO_COPY" : "SHOP_PROMO_ALSO_COPIES",
                                        {std::to_string(copies)});
}

void ShopTimedPromoBlueprintKeyValues::Describe(Description& entry) {
    // The name is given explicitly because the data calls this field "id" while the member is
    // called key.
    entry.Add("id", &ShopTimedPromoBlueprintKeyValues::key);
    entry.Add<&ShopTimedPromoBlueprintKeyValues::value>();
}

void ShopTimedPromoBlueprintFactory::Describe(Description& factory) {
    factory.Add<&ShopTimedPromoBlueprintFactory::blueprints>();
}

std::shared_ptr<const ShopTimedPromoBlueprintFactory> ShopTimedPromoBlueprintFactory::Instance() {
    return Application::Current().Get<Assets>().Get<ShopTimedPromoBlueprintFactory>(
        "ShopTimedPromoBlueprintFactory");
}

// Returns null when no key fits. The result points into the factory's own list, so the factory
// must be kept alive while it is used.
const VisualSceneObjectData* ShopTimedPromoBlueprintFactory::GetBlueprintDataById(
    const UniqueId& promotion) const {
    const VisualSceneObjectData* found = nullptr;
    for (const auto& [key, value] : blueprints) {
        // Keys are stored without the prefix: the key "Harbour" fits the promotion
        // "ShopTimedPromoItem_Harbour". The loop runs on after a match, so of two equal keys the
        // later one wins.
        if ("ShopTimedPromoItem_" + key == promotion.RawValue()) found = &value;
    }
    return found;
}

// --- a cascade ---

void ShopCascadePromoBlaster::Describe(Description& blaster) {
    blaster.Add<&ShopCascadePromoBlaster::blasterAmountText>();
}

void ShopCascadePromoBlaster::Init(std::uint64_t cardAmount) {
    // An amount of zero hides the whole element, not just its number.
    Object().SetActive(cardAmount != 0);
    blasterAmountText->Localize({std::to_string(cardAmount)});
}

void ShopCascadePromoElement::Describe(Description& tier) {
    using Self = ShopCascadePromoElement;
    tier.Add<&Self::nameText, &Self::softCurrencyText, &Self::hardCurrencyText, &Self::buildingCardGroups,
             &Self::shopCascadePromoBlaster, &Self::shopCascadePromoBlasterDeco, &Self::shopTimedPromoTag,
             &Self::shopInfoButton, &Self::shopPromoPurchaseButton>();
}

// The group at index i is the layout for i + 1 buildings. With two buildings, group 1 is shown,
// the others are hidden, and its first two cards are filled.
void ShopCascadePromoElement::Init(const ShopCascadePromoState& state) {
    const std::size_t count = state.buildingCards.size();
    for (std::size_t i = 0; i < buildingCardGroups.size(); ++i)
        buildingCardGroups[i]->SetActive(i + 1 == count);
    // Zero has to be caught here, since count - 1 would wrap around to a huge index. With an
    // unsupported count no group is shown, but the name, prices and button below are still filled.
    if (count == 0 || count > buildingCardGroups.size()) {
        DebugTools::LogError("Unsupported number of ShopOneByThreeCascadePromoBuildingCardStates");
    } else {
        // Inactive cards are included, so a card that is switched off in the layout still takes
        // its place in the order. The group needs at least count cards, or at throws.
        const auto cards =
            buildingCardGroups[count - 1]->GetAllBelow<ShopTimedPromoBuildingCard>(Include::Inactive);
        for (std::size_t i = 0; i < count; ++i) cards.at(i)->Init(*state.buildingCards[i]);
    }
    nameText->LocalizeKey(state.info.titleKey);
    shopCascadePromoBlaster->Init(state.packCardCount);
    shopCascadePromoBlasterDeco->Init(state.decoPackCardCount);
    softCurrencyText->Localize({std::to_string(state.currencies.soft)});
    hardCurrencyText->Localize({std::to_string(state.currencies.hard)});
    shopTimedPromoTag->Init(state.promoTagPercentOff);
    shopInfoButton->Init(state.info);
    shopPromoPurchaseButton->Init(state.purchase);
}

void CascadePromoPage::Describe(Description& page) {
    using Self = CascadePromoPage;
    // None of these is registered as optional, unlike some fields of the timed promotion.
    page.Add<&Self::titleText, &Self::timerBanner, &Self::elementParents>();
}

}  // namespace Velmora
