/*
 * Builds a CardLook, the plain value that describes how an entity's card is drawn, from the
 * entity's modules and the place where the card is shown. LookOf is the way in: it fills name and
 * level, then hands the look to LookAtBuilding if the entity has a BuildingModule, or else to
 * LookAtProperty. Both choose the visual state before the parts that depend on it, such as the
 * figure and the token's texts, so that order has to stay. Nothing is remembered between calls:
 * when the modules change, the look must be built again.
 */
#include "screens/cards/card_look.h"

#include "core/ids/consts_filter.h"
#include "core/text/upper_case.h"
#include "core/util/math_utils.h"
#include "engine/base/enum.h"
#include "screens/cards/property_card.h"
#include "services/localization/localization_service.h"
#include "simulation/conditions/condition_set.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/access/unlockability_module.h"
#include "simulation/modules/building/building_module.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/modules/cards/upgrade_module.h"
#include "simulation/modules/info/info_module.h"
#include "simulation/modules/needs/production_modules.h"
#include "simulation/modules/property/property_module.h"

namespace Velmora {
namespace {

using enum CardVisualState;

// --- buildings ---

CardVisualState EvaluateUnlockVisualState(const GameEntity& entity) {
    // The order of these tests counts. Unmet conditions give Locked even if copies are owned, and
    // the question of an upgrade arises only for an unlocked, purchased card.
    if (!entity.Require<UnlockabilityModule>().Satisfied()) return Locked;
    if (!entity.Require<CardModule>().Purchased()) return FindMe;
    return CanBeUpgraded(entity) ? Upgrade : Purchased;
}

CardVisualState EvaluateUpgradeToken(const CardModule& card, CardVisualState proposed) {
    // One copy doesn't make a token: a purchased card with a count of 1 keeps the proposed state,
    // with 2 it becomes UpgradeToken. A card that isn't purchased keeps the proposed state
    // whatever its count.
    return card.Purchased() && card.CopiesCount() >= 2 ? UpgradeToken : proposed;
}

CardVisualState ChooseBuildingVisualState(const GameEntity& entity, CardContext context, bool isPlaced) {
    const auto& card = entity.Require<CardModule>();
    const CardVisualState unlocked = EvaluateUnlockVisualState(entity);
    // Upgrade is folded into Purchased for places where the card shouldn't glow or show a gain.
    // Locked and FindMe pass through unchanged.
    const CardVisualState plain = unlocked == Upgrade ? Purchased : unlocked;
    switch (context) {
        case CardContext::Inventory:
        case CardContext::CityLevelReward:
        case CardContext::CardPackOpeningCeremony:
            return plain;
        case CardContext::AuctionHouseDefault:
            // The token wins over Upgrade here: a purchased card with 3 copies shows as a token
            // even when they suffice for the next level.
            return EvaluateUpgradeToken(card, unlocked);
        case CardContext::AuctionHousePropertyFirstPurchase:
            return unlocked;
        case CardContext::CardPackOpeningCeremonyUpgrade:
            return EvaluateUpgradeToken(card, plain);
        case CardContext::CityLevelUpCeremony:
            // Unmet conditions are ignored here, so a building that would be Locked elsewhere
            // shows as FindMe.
            return card.Purchased() ? Purchased : FindMe;
        case CardContext::LockedLandmark:
            return LockedLandmark;
        case CardContext::StillyardWinnable:
            // A building not yet owned is shown as it will look once won. A placed one is a
            // further copy, hence a token, and this goes before Locked. LookAtBuilding has to ask
            // for FindMe again, because it is lost here.
            return unlocked == FindMe ? Purchased : isPlaced ? UpgradeToken : plain;
        case CardContext::StillyardWon:
            return isPlaced ? UpgradeToken : Purchased;
        default:
            // Shop, BigCard and CardUpgradeCeremony end up here, so even a locked building has its
            // normal look there.
            return Purchased;
    }
}

// --- their figures, or what the next level adds to them ---

CardFigure EvaluateWealth(const GameEntity& entity, bool isGain) {
    const auto& building = entity.Require<BuildingModule>();
    const std::uint64_t wealth = building.GetWealth();
    // The gain is a difference: 100 now and 120 with the argument 1 give "20". The subtraction is
    // unsigned, so it relies on the second value not being the smaller one.
    return {.kind = CardFigure::Kind::Wealth,
            .titleKey = CardFigure::TitleOf(CardFigure::Kind::Wealth),
            .amount = std::to_string(isGain ? building.GetWealth(1) - wealth : wealth),
            .isGain = isGain};
}

// Without any needs met, as the building's large card tells it too.
CardFigure EvaluateRent(const GameEntity& entity, bool isGain) {
    const auto& profit = entity.Require<ResidentialProfitModule>();
    const int level = entity.Require<CardModule>().Level();
    const int rent = profit.GetMinProductionForLevel(level);
    // With 40 at this level and 55 at the next, the gain reads "15". The level isn't capped as in
    // FigureOfProperty, because a building's gain is asked for only in the Upgrade state, which
    // needs CanBeUpgraded.
    return {.kind = CardFigure::Kind::Rent,
            .titleKey = CardFigure::TitleOf(CardFigure::Kind::Rent, isGain),
            .amount = std::to_string(isGain ? profit.GetMinProductionForLevel(level + 1) - rent : rent),
            .isGain = isGain};
}

// The gain is the whole boost of the next level.
CardFigure EvaluateBoost(const GameEntity& entity, bool isGain) {
    const ProductionBoostData& boost = entity.Require<ProductionBoostModule>().Data();
    const int level = entity.Require<CardModule>().Level() + (isGain ? 1 : 0);
    return {.kind = CardFigure::Kind::Boost,
            .titleKey = CardFigure::TitleOf(CardFigure::Kind::Boost, isGain),
            .amount = std::to_string(ValueForLevel(boost, level)),
            .isGain = isGain};
}

CardFigure EvaluateNeeds(const GameEntity& entity, bool isGain) {
    const bool isHome = entity.Type() == GameEntityTypes::Residential;
    using enum CardFigure::Kind;
    // The level stays the current one even for a gain, unlike in EvaluateBoost. Homes have a title
    // of their own for plain needs, which CardSwitches::SwapWealthForNeed uses too.
    CardFigure figure{.kind = Needs,
                      .titleKey = isHome && !isGain ? "CARDSTAT_NEEDS" : CardFigure::TitleOf(Needs, isGain),
                      .isGain = isGain,
                      .level = entity.Require<CardModule>().Level()};
    // Several modules can depend on needs, so their lists are joined one after the other.
    // Duplicates aren't merged.
    for (const INeedDependent* module : entity.GetAllModulesFromAny<INeedDependent>())
        std::ranges::copy(module->GetNeedDependencies(), std::back_inserter(figure.needs));
    return figure;
}

CardFigure FigureOfBuilding(const GameEntity& entity, bool isGain, CardFigure::Kind figureOfHome) {
    // The choice of figureOfHome matters for residences alone. A residence asked for anything but
    // Needs or Rent falls back to its wealth.
    if (entity.Type() == GameEntityTypes::Decoration) return EvaluateBoost(entity, isGain);
    if (entity.Type() != GameEntityTypes::Residential || figureOfHome == CardFigure::Kind::Needs)
        return EvaluateNeeds(entity, isGain);
    return figureOfHome == CardFigure::Kind::Rent ? EvaluateRent(entity, isGain)
                                                  : EvaluateWealth(entity, isGain);
}

// The build menu offers an upgrade only once the copies for a whole level are there.
void LookAtCopies(CardLook& look, const GameEntity& entity, int furtherCopies) {
    const auto& card = entity.Require<CardModule>();
    const auto& upgrade = entity.Require<UpgradeModule>();
    // The top level is tested first, since further copies can't help there. If neither branch
    // applies, copiesKey stays empty, which CardLook::BringsUpgrade() reads as yes.
    if (upgrade.IsMaxLevel(card, card.Level())) {
        look.copiesKey = "BIGCARD_HIGHEST_LEVEL";
    } else if (!CanBeUpgraded(entity, furtherCopies)) {
        // With a minimum of 1, 2 copies and 1 further one leave 2 to spare. No copies at all would
        // give -1, which is shown as 0.
        const int spare = card.CopiesCount() + furtherCopies - upgrade.MinimalUpgradeCount();
        look.copiesKey = "CARD_TOKEN_COPIES";
        look.copies = {std::to_string(std::max(spare, 0)), std::to_string(upgrade.GetCardCost(card))};
    }
}

void LookAtBuilding(CardLook& look, const GameEntity& entity, CardContext context,
                    CardFigure::Kind figureOfHome) {
    const auto& card = entity.Require<CardModule>();
    const bool isPlaced = entity.Require<BuildingModule>().BuildingInstanceCount() > 0;
    const bool isWon = context == CardContext::StillyardWon;
    const bool isWinnable = context == CardContext::StillyardWinnable;
    look.state = ChooseBuildingVisualState(entity, context, isPlaced);
    // A placed building that can be upgraded gets the Upgrade medal even where its state was
    // folded to Purchased, as in the inventory. LookOf takes this back for tokens.
    look.medal = isPlaced && CanBeUpgraded(entity) ? Upgrade : look.state;
    look.picture = card.GetUniqueId();
    look.icon = ConstsFilter::ExtractBuildingSpriteId(card.GetExtendedId());
    // Both are derived from the icon's id, so the icon must be set first.
    look.id = look.colors = ConstsFilter::ExtractBuildingId(look.icon);
    look.stars = entity.Require<InfoModule>().Tier();
    look.figure = FigureOfBuilding(entity, look.state == Upgrade, figureOfHome);
    // A won card is grey whatever its state, and the other two places keep their colours even for
    // Locked or FindMe. Elsewhere no entry is made, so CardLook::IsGrey() goes by the state.
    if (isWon || isWinnable || context == CardContext::CityLevelUpCeremony)
        look.forced[CardFeature::Greyscale] = isWon;
    // In the winnable case the unlock state is worked out afresh, because look.state already shows
    // an unowned building as Purchased.
    look.isNew = isWinnable ? EvaluateUnlockVisualState(entity) == FindMe  // not yet owned
                            : !isWon && context != CardContext::Shop && card.IsNew() &&
                                  !card.HasBeenInteractedWith() && !look.IsToken();
    look.showsLevel = !isWon;
    // A card that can still be won counts as one further copy, so the token tells what winning it
    // would bring.
    if (look.IsToken()) LookAtCopies(look, entity, isWinnable ? 1 : 0);
    const bool leadsThere = context == CardContext::Inventory || context == CardContext::CityLevelReward ||
                            context == CardContext::BigCard;
    look.showsLocator = leadsThere && isPlaced && card.CopiesCount() > 0;
}

// --- properties ---

CardVisualState ChoosePropertyVisualState(const GameEntity& entity, CardContext context) {
    const auto& card = entity.Require<CardModule>();
    const bool isHeld = card.Purchased() || card.CopiesCount() >= 1;
    // With a requirement of 1 or more, isHeld already covers this. It makes a difference for a
    // requirement of 0, where a property without any copy still shows as Purchased instead of
    // FindMe.
    const bool isForSale = card.CopiesCount() >= card.CardPurchaseRequirement();
    switch (context) {
        case CardContext::Inventory:
        case CardContext::CityLevelReward:
            if (!entity.Require<UnlockabilityModule>().Satisfied()) return Locked;
            return isHeld || isForSale ? Purchased : FindMe;
        case CardContext::AuctionHouseDefault:
            return isHeld ? UpgradeToken : Purchased;
        case CardContext::Shop:
            // The copy on offer is counted in, so the token appears if buying this one would make
            // the upgrade possible.
            return CanBeUpgraded(entity, 1) ? UpgradeToken : Purchased;
        default:
            return Purchased;
    }
}

CardFigure FigureOfProperty(const GameEntity& entity, bool isGain) {
    using enum CardFigure::Kind;
    const auto& card = entity.Require<CardModule>();
    const auto& property = entity.Require<PropertyModule>();
    // At the top level this equals the current level, so the gains below come out as 0.
    const int next = std::min(card.Level() + 1, card.MaxLevel());  // the tables end there
    if (property.IsRentBonusGenerator()) {
        const float bonus = property.GetGeneratedRentBonus(card.Level());
        // Rounding keeps float remainders out of the text: 0.25 less 0.2 becomes 0.05 and is shown
        // as 5.
        const float gain = MathUtils::Round(property.GetGeneratedRentBonus(next) - bonus, 2);
        return {.kind = RentBonus,
                .titleKey = isGain ? "" : CardFigure::TitleOf(RentBonus),
                .amount = Format("{0}", (isGain ? gain : bonus) * 100),
                .isGain = isGain};
    }
    const float minutes = property.GetMinutesOfRent(card.Level());
    return {.kind = FillTime,
            .titleKey = CardFigure::TitleOf(FillTime, isGain),
            .minutes = isGain ? property.GetMinutesOfRent(next) - minutes : minutes,
            .isGain = isGain};
}

void LookAtProperty(CardLook& look, const GameEntity& entity, CardContext context) {
    const auto& card = entity.Require<CardModule>();
    const auto& property = entity.Require<PropertyModule>();
    const UniqueId& id = card.GetUniqueId();
    look.body = property.IsRentBonusGenerator() ? CardLook::Body::Service : CardLook::Body::Lot;
    look.state = ChoosePropertyVisualState(entity, context);
    look.id = id;
    // Stations share one picture, while look.id stays their own, because the city's arms are found
    // by it.
    look.picture = id.Is(Tags::Railroad) ? UniqueId(PropertyCard::RAILROAD_DEFAULT_ID) : id;
    look.colors = UniqueId(EnumName(property.RetrieveNeighbourhoodType()));
    // Properties show their gain on a token, since ChoosePropertyVisualState has no Upgrade state
    // to give.
    look.figure = FigureOfProperty(entity, look.IsToken());
    look.showsLocator = context == CardContext::Inventory && card.Purchased();
}

// Told before a city level that is missing too: whoever reached that level would still stand before a padlock.
const Condition* MissingMission(const UnlockabilityModule& unlockability) {
    const ConditionSet* const set = unlockability.Satisfied() ? nullptr : unlockability.GetConditionSet();
    if (!set) return nullptr;
    for (const auto& condition : set->Conditions()) {
        // The first unmet mission in the set's order wins. The pointer leads into the condition
        // set, so use it only while that exists.
        if (!condition->IsSatisfied() && condition->TargetGoal().Is(Tags::Mission)) return condition.get();
    }
    return nullptr;
}

}  // namespace

CardLockReason CardLockReason::Of(const UnlockabilityModule& unlockability) {
    CardLockReason reason;
    if (const Condition* const mission = MissingMission(unlockability)) {
        reason.key = mission->description;
        reason.mission = mission->TargetGoal();
        return reason;
    }
    UniqueId goal;
    unlockability.TryGetFirstUnsatisfiedConditionDescription(reason.key);
    // The level is filled in only if the first unmet condition aims at a city level. Otherwise it
    // stays 0, and Items() has nothing to put into the text.
    if (unlockability.TryGetFirstUnsatisfiedConditionGoal(goal) && goal.Is(Tags::CityLevel))
        reason.cityLevel =
            static_cast<int>(unlockability.GetTargetValue<Tags::Reach>(ConstsFilter::CityLevel));
    return reason;
}

std::vector<std::string> CardLockReason::Items() const {
    // The mission goes before the level. A raw value of "first_trip" is looked up as
    // "FIRST_TRIP_NAME".
    if (!mission.IsEmpty())
        return {LocalizationService::GetDynamicValue(ToUpperAscii(mission.RawValue()) + "_NAME")};
    if (cityLevel < 1) return {};
    return {std::to_string(cityLevel)};
}

std::string CardFigure::TitleOf(Kind kind, bool isGain) {
    // Wealth, MaxRent and RentBonus have the same title with and without a gain. A new kind needs
    // its own case, as no return follows the switch.
    switch (kind) {
        case Kind::None:
            return "";
        case Kind::Rent:
            return isGain ? "BIGCARD_RENT_INCREASE" : "CARDSTAT_RENT";
        case Kind::MaxRent:
            return "CARDSTAT_RENTCAP";
        case Kind::Wealth:
            return "TOGGLE_FILTER_WEALTH";
        case Kind::Needs:
            return isGain ? "BIGCARD_NEEDS" : "CARDSTAT_SUPPLIES";
        case Kind::Boost:
            return isGain ? "BIGCARD_BOOSTS" : "CARDSTAT_BOOST";
        case Kind::RentBonus:
            return "RAILROAD_STAT_RENTBONUS_SHORT";
        case Kind::FillTime:
            return isGain ? "CARDSTAT_FULL_LATER" : "PROPERTYPANEL_TITLE_PRODUCTION_TIME";
    }
}

bool CardLook::Has(CardFeature feature, bool isUsual) const {
    const auto found = forced.find(feature);
    // A missing entry and a forced false differ: the former leaves the choice to isUsual, the
    // latter overrules it.
    return found == forced.end() ? isUsual : found->second;
}

CardLook LookOf(const GameEntity& entity, CardContext context, CardFigure::Kind figureOfHome) {
    CardLook look;
    look.nameKey = entity.Require<InfoModule>().Name();
    look.level = entity.Require<CardModule>().Level();
    if (entity.GetModule<BuildingModule>())
        LookAtBuilding(look, entity, context, figureOfHome);
    else
        LookAtProperty(look, entity, context);

    // This undoes the Upgrade medal of a placed building and gives a property token its medal.
    // Other properties keep the default Purchased medal, even when Locked.
    if (look.IsToken()) look.medal = look.state;
    if (look.state == Locked) look.lockReason = CardLockReason::Of(entity.Require<UnlockabilityModule>());
    return look;
}

}  // namespace Velmora
