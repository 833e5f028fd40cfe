/*
 * Turns the shop's data into button states and promotion skins. Ask stores the data and the
 * exchange rates, and the other member functions read them, so both answers must be in before
 * those are used. The two Show methods take the same course: find the rewards, check the purchase,
 * build a state and attach a skin that receives this state once its element exists. When something
 * is missing they return false before anything is attached to the parent.
 */
#include "features/shop/views/shop_offers.h"

#include "engine/ui/ui_rect.h"
#include "features/shop/service/shop_service.h"
#include "features/shop/service/shop_utils.h"
#include "messages/city.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/card_packs/card_pack_module.h"
#include "simulation/modules/info/info_module.h"
#include "simulation/modules/rewards/reward_module.h"
#include "simulation/modules/shop/promotion_modules.h"
#include "ui/views/pending_answers.h"

namespace Velmora {
namespace {

const std::vector<std::string> ShopInfoOddsNameKeys = {
    "SHOP_ODDS_STARS_1", "SHOP_ODDS_STARS_2", "SHOP_ODDS_STARS_3", "SHOP_ODDS_STARS_4", "SHOP_ODDS_STARS_5"};
constexpr const char* ShopInfoOddsPercentKey = "SHOP_ODDS_PERCENT";

// Gives a null pointer when no entity has the id, and the callers take that as a missing reward.
GameEntityPtr Find(const std::vector<GameEntityPtr>& entities, const UniqueId& id) {
    const auto found = std::ranges::find(entities, id, &GameEntity::ContentId);
    return found != entities.end() ? *found : nullptr;
}

// Returns false whatever happens, so a Show method can log the error and fail in a single return
// statement.
bool LacksRewards(const UniqueId& promotion) {
    DebugTools::LogError("Could not find correct rewards for {0}", promotion);
    return false;
}

// Attaches a skin instance to the parent but leaves its id unset. The caller sets the id last,
// when the callback and any special look are in place.
template <class TInstance, class TState>
TInstance& AddSkin(UiRect& parent, TState state, ShopOffers::OnShown onShown) {
    auto& instance = parent.Object().Add<TInstance>();
    instance.SetElementParent(&parent);
    // State and callback are captured by value because the element comes some frames later, when
    // the caller's locals are gone. Init runs before onShown, so whoever fits or reveals the
    // element finds it filled.
    instance.onAssigned.Add(&parent, [state, onShown](TInstance& assigned) {
        assigned.Element()->Init(state);
        if (onShown) onShown(*assigned.Element()->Object().GetRect());
    });
    return instance;
}

}  // namespace

const StoreProduct* RequireProduct(const IRealMoneyProduct& offer) {
    const StoreProduct* product = offer.TryGetRealMoneyProduct();
    if (!product) DebugTools::LogError("No store product was found for {0}", offer.GetUniqueId());
    return product;
}

// Both callbacks write into this object, so it must outlive the answers. They fill different
// fields of the rates, so either may come first.
void ShopOffers::Ask(PendingAnswers& answers) {
    answers.Ask(GetAllCityMetricsRequest{}, [this](const GetAllCityMetricsResponse& metrics) {
        rates.citiesRentPerHour = ShopService::GetCitiesHourlyCurrenciesProduction(metrics.cityMetricsData);
    });
    answers.Ask(ShopServiceDataRequest{}, [this](const ShopServiceDataResponse& response) {
        // Must come before the next line, because Data() reads through this pointer.
        data = Keep(response);
        rates.exchangeModules = Data().shopSoftCurrencyExchangeItemModules;
    });
}

std::shared_ptr<ShopTimedPromo> ShopOffers::FindPromo(const UniqueId& id) const {
    if (data->timedPromoItemLookup.contains(id)) return data->timedPromoItemLookup.at(id);
    DebugTools::LogError("Could not find corresponding ShopTimedPromo for {0}", id);
    return nullptr;
}

ShopInfoButtonState ShopOffers::Info(const Module& offer) const {
    const auto& info = offer.Owner().Require<InfoModule>();
    // The offer's owner needs both an info module and a pack module, even where the odds turn out
    // to be empty.
    const auto& packs = offer.Owner().Require<IPackedContentCardPackModule>().packedContentCardPackModules;
    return {.titleKey = info.Name(),
            .descriptionKey = info.Description(),
            .shopInfoOdds = ShopUtils::GetShopInfoOdds(packs, data->inventoryAvailableCards,
                                                       ShopInfoOddsNameKeys, ShopInfoOddsPercentKey)};
}

ShopDefaultBundleInfoButtonState ShopOffers::BundleInfo(const Module& offer, const ShopContent& content,
                                                        std::uint64_t cardCount) const {
    ShopDefaultBundleInfoButtonState bundle{Info(offer), content, rates.exchangeModules,
                                            rates.citiesRentPerHour, cardCount};
    const auto& packs = offer.Owner().Require<IPackedContentCardPackModule>().packedContentCardPackModules;
    // Pairs each entry that is a card pack with its module and passes over the rest, such as
    // currencies. The order of the contents is kept, so the first pair, whose picture the bundle
    // popup shows, is the first pack in the contents.
    for (const auto& entry : content) {
        if (packs.contains(entry->CardUniqueIdT()))
            bundle.packedContentCardPackModules.emplace_back(entry, packs.at(entry->CardUniqueIdT()));
    }
    return bundle;
}

template <class TModule>
std::optional<ShopPromoPurchaseButtonState> ShopOffers::Purchase(const TModule& module,
                                                                 OnTryPurchase onTry) const {
    const auto promo = FindPromo(module.GetUniqueId());
    // Either lack gives an empty result, and both have been logged by the function that found
    // them.
    if (!promo || !RequireProduct(module)) return std::nullopt;
    return ShopPromoPurchaseButtonState{
        .originalPrice = module.LocalizedOriginalPriceString(),
        .price = module.LocalizedPriceString(),
        .purchased = promo->purchased,
        .request = {.itemId = module.GetUniqueId(),
                    .packedContent = module.Owner().template Require<RewardModule>().GetPackedContent(),
                    .shopTimedPromo = promo},
        .onTryPurchase = std::move(onTry)};
}

bool ShopOffers::ShowTimedPromo(const ShopTimedPromoItemModule& module, UiRect& parent,
                                OnTryPurchase onTryPurchase, OnShown onShown) const {
    const auto rewards = module.TryGetRewards(rates);
    // Missing rewards leave both the building and the pack null, so the one check below covers all
    // three cases. The two are looked up in separate lists.
    const GameEntityPtr building =
        rewards ? Find(data->timedPromoBuildingCards, rewards->buildingCard) : nullptr;
    const GameEntityPtr pack = rewards ? Find(data->allCardPacks, rewards->cardPack) : nullptr;
    if (!building || !pack) return LacksRewards(module.GetUniqueId());
    const auto purchase = Purchase(module, std::move(onTryPurchase));
    if (!purchase) return false;

    const ShopOneByOneTimedPromoState state{
        .timer = purchase->request.shopTimedPromo->timer,
        .offerBannerTextKey = OfferBannerPromoKey,
        .promoTagPercentOff = module.PercentOff(),
        .cardPack = pack,
        .currencies = rewards->currencies,
        .purchase = *purchase,
        .info = {BundleInfo(module, purchase->request.packedContent,
                            pack->Require<CardPackModule>().GetBaseCardCount()),
                 building}};
    auto& skin = AddSkin<TimedPromoInstance>(parent, state, std::move(onShown));
    const auto looks = ShopTimedPromoBlueprintFactory::Instance();
    // The special look is optional. It has to be handed over before the id is set, and without one
    // the skin keeps its default.
    if (const auto* look = looks->GetBlueprintDataById(module.GetUniqueId()))
        skin.SetVisualSceneObjectData(*look);
    skin.SetUniqueId(module.GetUniqueId());
    return true;
}

bool ShopOffers::ShowCascadeTier(const ShopCascadePromoItemModule& module, UiRect& parent,
                                 OnTryPurchase onTryPurchase, OnShown onShown) const {
    const auto rewards = module.TryGetRewards(rates);
    if (!rewards) return LacksRewards(module.GetUniqueId());
    const auto purchase = Purchase(module, std::move(onTryPurchase));
    if (!purchase) return false;

    ShopCascadePromoState state{.decoPackCardCount = rewards->decoPackCardCount,
                                .packCardCount = rewards->packCardCount,
                                .currencies = rewards->currencies,
                                .promoTagPercentOff = module.PercentOff(),
                                .purchase = *purchase,
                                .info = Info(module)};
    // A tier shows its name and odds without a description; the info popup hides that text when
    // the key is empty.
    state.info.descriptionKey.clear();
    for (const UniqueId& id : rewards->buildingCards) {
        state.buildingCards.push_back(Find(data->timedPromoBuildingCards, id));
        // One unknown building rejects the whole tier. The half-filled state is simply dropped, as
        // no skin has been added yet.
        if (!state.buildingCards.back()) return LacksRewards(module.GetUniqueId());
    }
    AddSkin<CascadePromoElementInstance>(parent, state, std::move(onShown)).SetUniqueId(module.GetUniqueId());
    return true;
}

}  // namespace Velmora
