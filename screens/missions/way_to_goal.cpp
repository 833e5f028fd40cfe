/*
 * Turns a mission objective into a function that leads the player to where it can be met.
 * WayToGoal tries the world map, a dedicated screen, a place in the city and the card menus, in
 * that order, and the first helper that returns something wins; null means "not mine, try the
 * next". Working out a way sends nothing: the messages go out only when the returned function is
 * called, from values it captured earlier. WayToNeed is a separate entry for objectives about the
 * needs of homes and leads straight to a building.
 */
#include "screens/missions/way_to_goal.h"

#include "core/ids/consts_filter.h"
#include "core/messaging/message_service.h"
#include "engine/app/application.h"
#include "engine/routine/routine.h"
#include "engine/scene/world.h"
#include "messages/auction_time.h"
#include "messages/camera.h"
#include "messages/city_problems.h"
#include "messages/navigation.h"
#include "messages/tutorial_control.h"
#include "screens/ceremonies/feature_ceremonies.h"
#include "screens/states/ux_state_manager.h"
#include "simulation/city/simulation_building.h"
#include "simulation/city/simulation_property.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/modules/cards/upgrade_module.h"
#include "simulation/modules/missions/mission_objective.h"
#include "ui/locations/unique_id_location_registry.h"
#include "ui/views/view_manager.h"
#include "world/city/world_building_instance.h"
#include "world/city/world_city.h"
#include "world/city/world_property.h"

namespace Velmora {

namespace {

using Way = std::function<void()>;

// Counted in frames, so the real time varies: about two seconds at 60 frames a second.
constexpr int LongestWaitForMenu = 120;  // frames

template <class... Verbs>
bool IsAny(const UniqueId& verb, Verbs... verbs) {
    return (verb.Is(verbs) || ...);
}

// --- elsewhere ---

Way ToWorldMap(const UniqueId& city) {
    // The city is empty if a TravelToCity goal names none; the map then opens with no city to
    // point at.
    return [city] { Bus().Send(WorldMapViewEnter{.isLoadingScene = true, .cityToPointAt = city}); };
}

// Covers goals that have a screen of their own, wherever the player is. The verb is checked first,
// so winning an auction leads to the auction house whatever the goal is.
Way ToScreenOf(const UniqueId& verb, const UniqueId& goal) {
    if (verb.Is(Tags::WinAuction)) {
        return [] {
            Bus().Send(RenewSoldOutAuctions{});
            Bus().Send(AuctionHouseViewEnter{});
        };
    }
    if (goal.Is(Tags::ChanceDrummet)) return [] { Bus().Send(ChanceDrummetViewEnter{}); };
    if (goal.Is(Tags::OrvaneReward))
        return [] { Bus().Send(EnqueueCeremony{.ceremony = std::make_shared<OrvaneCeremony>()}); };
    if (goal.Is(Tags::Stillyard)) return [] { Bus().Broadcast(OpenStillyardView{}); };
    // Lots are excluded here because ToLotOf finds them in the city; anything else to be acquired
    // or owned is sought in card packs.
    if (goal.Is(Tags::Pack) || (IsAny(verb, Tags::Acquire, Tags::Own) && !goal.Is(Tags::Property)))
        return [] {
            Bus().Broadcast(
                OpenShopView{.tab = GameStoreTabTypeEnum::CardPack, .visitedFrom = "MissionView"});
        };
    return nullptr;
}

// --- in the city ---

// Of a lot or a building.
Way ToPlaceOf(const UniqueId& id) {
    const auto registry = Application::Current().GetWorld().FindFirst<UniqueIdLocationRegistry>();
    if (!registry) return nullptr;
    // Places are registered under the id with the WorldLocation tag added, so a lookup by the bare
    // id would not match them.
    const auto place = registry->Registry().find(UniqueId(id).AddTag(Tags::WorldLocation));
    if (place == registry->Registry().end() || place->second.empty() || !place->second.front())
        return nullptr;
    return [target = place->second.front()] {
        Bus().Send(FocusCameraOnTarget{.target = target,
                                       .zoomValue = CameraFocusZoom::BaseZoom,
                                       .options = FocusOnTargetSetupOptions::ReleaseControlWhenDone});
    };
}

// The one that is worth most, if any is worth something.
template <class Worth>
UniqueId BestLot(const WorldCity& city, Worth worthOf) {
    // Starting at 0 with a strict comparison means a worth of 0 never wins and a tie keeps the lot
    // met first: worths of 0, 2, 2 and 1 pick the second lot. A lot without a simulation layer
    // counts as 0.
    double highest = 0;
    UniqueId best;
    for (const auto& [id, lot] : city.GetPropertiesDictionary()) {
        const double worth = lot->LayerBelow() ? worthOf(*lot->LayerBelow()) : 0;
        if (worth <= highest) continue;
        highest = worth;
        best = id;
    }
    return best;
}

template <class Worth>
Way ToBestLot(const WorldCity& city, Worth worthOf) {
    const UniqueId best = BestLot(city, worthOf);
    // An empty id means that no lot was worth anything, which callers see as null and take as a
    // cue to try something else.
    return best.IsEmpty() ? nullptr : ToPlaceOf(best);
}

// One that can be bought, or else one that tells what it waits for.
Way ToLotForSale(const WorldCity& city, const UniqueId& colour) {
    // Ranks lots by 2 for one that can be unlocked now, 1 for any other that isn't owned, and 0
    // for owned lots or another colour, which BestLot never picks.
    return ToBestLot(city, [&](const SimulationProperty& lot) {
        if (lot.IsPropertyOwned() || !lot.GetUniqueId().Is(colour)) return 0;
        return lot.LockState() == PropertyLockState::Unlockable ? 2 : 1;
    });
}

// Problems befall utilities: who has none yet buys one, and that one needs help at once.
Way ToProblem(const WorldCity& city) {
    const auto utility = UniqueId::Create<Tags::Utility>();
    const bool hasUtility = std::ranges::any_of(city.GetPropertiesDictionary(), [&](const auto& entry) {
        const auto lot = entry.second->LayerBelow();
        return lot && lot->IsPropertyOwned() && lot->GetUniqueId().Is(utility);
    });
    // If no utility is owned and none is for sale either, this falls through to the problem
    // itself.
    if (const Way way = hasUtility ? nullptr : ToLotForSale(city, utility)) return way;
    return [] { Bus().Send(FocusCameraOnActiveCityProblemDirect{}); };
}

// The base of 1 or 2 keeps an owned lot eligible even with nothing to collect, and puts one that
// generates rent ahead when the amounts are equal. With 50 to collect, a generating lot is worth
// 52 and another 51.
double RentOn(const SimulationProperty& lot) {
    if (!lot.IsPropertyOwned()) return 0;
    return (lot.GeneratesRent() ? 2 : 1) + static_cast<double>(lot.RentCurrentlyCollectable());
}

// With its panel, which has a button for that.
Way ToBuildingToMove(const WorldCity& city) {
    const Ref<WorldProperty> lot = city.FindProperty(BestLot(city, RentOn));
    // Covers both a city with no owned lot and a best lot that stands empty; ToLotOf then falls
    // back to the lot itself.
    if (!lot || lot->Buildings().empty()) return nullptr;
    return [building = lot->Buildings().front()] {
        // Checked again here, as the building may have gone between working out the way and
        // following it.
        if (!building) return;
        Bus().Send(
            FocusCameraOnTarget{.target = &building->Object(),
                                .zoomValue = CameraFocusZoom::BaseZoom,
                                .callback = [building] { UxStateManager::TrySelectBuilding(building); },
                                .options = FocusOnTargetSetupOptions::ReleaseControlWhenDone});
    };
}

// Goes from the most exact target to the vaguest. A goal registered as a place is shown directly;
// one that only describes a kind of lot leads to one for sale. Move and Remove prefer a building
// and reach the rent check below only when there is none.
Way ToLotOf(const WorldCity& city, const UniqueId& verb, const UniqueId& goal) {
    if (goal.Is(Tags::Property)) {
        if (Way way = ToPlaceOf(goal)) return way;
        if (IsAny(verb, Tags::Reach, Tags::Acquire, Tags::Own)) return ToLotForSale(city, goal);
    }
    if (verb.Is(Tags::OwnColor)) return ToLotForSale(city, goal);
    if (verb.Is(Tags::CompleteMinigame)) return ToProblem(city);
    if (IsAny(verb, Tags::Move, Tags::Remove)) {
        if (Way way = ToBuildingToMove(city)) return way;
    }
    // Saving up soft currency has no place of its own, so it leads to the lot with the most rent
    // to collect.
    const bool saves = verb.Is(Tags::Reach) && goal.Is(ConstsFilter::ResourceSoftCurrency);
    if (saves || IsAny(verb, Tags::Collect, Tags::FullRent, Tags::Move, Tags::Remove))
        return ToBestLot(city, RentOn);
    return nullptr;
}

// --- cards ---

// The missions are gone before the menu is there.
Routine ShowInBuildMenu(RepositionCardAsFirst request) {
    // The request is taken by value because the routine goes on after its caller has returned. It
    // polls once a frame and gives up silently after 120, so a menu that never opens gets no late
    // request.
    const auto isOpen = [] { return ViewManager::Instance().IsViewActive(View::BuildMenuView); };
    for (int frames = 0; !isOpen(); ++frames) {
        if (frames == LongestWaitForMenu) co_return;
        co_await NextFrame();
    }
    Bus().Send(request);
}

bool IsRent(const UniqueId& goal) {
    return goal.Is(Tags::HourlyCurrencyProduction);
}

// A city grows by whatever is built.
UniqueId CardFor(const UniqueId& verb, const UniqueId& goal) {
    // The order matters: the verbs about needs are settled first, as homes are supplied by
    // businesses, whatever their goal says. Only a goal that is itself a building keeps its exact
    // id; the others widen to a general kind.
    if (IsAny(verb, Tags::SupplyNeeds, Tags::NeedExchange)) return ConstsFilter::Business;
    if (goal.Is(ConstsFilter::Population) || IsRent(goal)) return ConstsFilter::House;
    return goal.Is(Tags::Building) ? goal : ConstsFilter::Building;
}

// The first that can be upgraded now, or else any of that kind.
UniqueId CardToUpgrade(const WorldCity& city, const UniqueId& kind) {
    // Searches the buildings standing in the city. A hit returns that building's own id, while a
    // miss returns the kind unchanged, so the menu still has something to show.
    const auto found =
        std::ranges::find_if(city.Buildings(), [&](const Ref<WorldBuildingInstance>& building) {
            const GameEntity& card = *building->Entity();
            return card.ContentId().Is(kind) && CanBeUpgraded(card);
        });
    return found == city.Buildings().end() ? kind : (*found)->GetUniqueId();
}

// Of the homes whose needs are to be met, if that is the goal.
UniqueId KindOfHome(const MissionObjective& objective) {
    // The two verbs keep the kind of home in different fields. For any other verb the result is
    // empty, which LotsOfHomes and ToCardsFor read as "not about homes".
    if (objective.TargetVerb().Is(Tags::NeedExchange)) return objective.TargetContext();
    return objective.TargetVerb().Is(Tags::SupplyNeeds) ? objective.TargetGoal() : UniqueId();
}

// How much a home lacks of what the goal asks for; nothing if it is of another kind or has no room for that much.
double Lacking(const MissionObjective& objective, const SimulationBuilding& home) {
    // Takes the largest gap among the needs the goal names. With 10 needed, a need at 4 of at most
    // 12 lacks 6, while one that holds at most 8 is skipped, since it could never reach 10. A need
    // already met gives 0, not a negative number.
    const UniqueId kind = KindOfHome(objective);
    if (!kind.IsEmpty() && !home.Card().GetExtendedId().Is(kind)) return 0;
    const double needed = objective.TargetVerb().Is(Tags::SupplyNeeds)
                              ? EntryOrDefault(objective.TargetValues(), 1)
                              : objective.TargetValue();
    double most = 0;
    for (const SimulationNeed& need : home.Needs()) {
        if (need.NeedTotalMaxValue() >= needed &&
            std::ranges::count(objective.TargetGoals(), need.GetUniqueId()) > 0)
            most = std::max(most, needed - need.NeedCurrentValue());
    }
    return most;
}

// A home is supplied on its own lot: first that of the one which lacks most.
std::vector<UniqueId> LotsOfHomes(const WorldCity& city, const MissionObjective& objective) {
    // A lot counts by its neediest home, not by the sum of its homes.
    const auto lackingOn = [&](const UniqueId& id) {
        double most = 0;
        const Ref<SimulationProperty> lot = city.FindProperty(id)->LayerBelow();
        if (!lot) return most;
        for (const auto& building : lot->Buildings()) most = std::max(most, Lacking(objective, *building));
        return most;
    };
    std::vector<UniqueId> lots;
    if (KindOfHome(objective).IsEmpty()) return lots;
    for (const auto& [id, lot] : city.GetPropertiesDictionary()) {
        if (lackingOn(id) > 0) lots.push_back(id);
    }
    // Sorted from most to least lacking, with ties left in the city's order: lots lacking 3, 0, 7
    // and 3 give the third, the first and the fourth, and the second was never added.
    std::ranges::stable_sort(lots, std::greater(), lackingOn);
    return lots;
}

Way ToCardsFor(const WorldCity& city, const MissionObjective& objective) {
    const UniqueId verb = objective.TargetVerb(), goal = objective.TargetGoal();
    // WayToGoal gets here only if ToLotOf found no place registered for this lot.
    if (IsAny(verb, Tags::Upgrade, Tags::UpgradeToLevel) && goal.Is(Tags::Property))
        return [goal] { Bus().Send(PropertyInventoryViewEnter{.property = goal}); };
    if (!IsAny(verb, Tags::IsPlaced, Tags::Place, Tags::Upgrade, Tags::UpgradeToLevel, Tags::SupplyNeeds,
               Tags::NeedExchange, Tags::Reach, Tags::Gain, Tags::Spend))
        return nullptr;
    // The whole request is put together now, so the menu shows the lots and needs as they were
    // when the way was worked out.
    RepositionCardAsFirst request{
        .cardId = CardFor(verb, goal), .showsRent = IsRent(goal), .lots = LotsOfHomes(city, objective)};
    // Narrows the kind from CardFor to one building that can be upgraded, if there is one.
    if (IsAny(verb, Tags::Upgrade, Tags::UpgradeToLevel))
        request.cardId = CardToUpgrade(city, request.cardId);
    // While some home still lacks something, the card stays the Business from CardFor and the lots
    // tell where to place it.
    if (const UniqueId home = KindOfHome(objective); !home.IsEmpty()) {
        if (request.lots.empty()) request.cardId = home;  // nobody lacks anything: it comes before the shop
        request.needs.assign(objective.TargetGoals().begin(), objective.TargetGoals().end());
    }
    return [request] {
        Bus().Send(BuildMenuViewEnter{});
        // Started after the menu was asked to open and hosted by the ViewManager, so the wait
        // doesn't depend on the view the player came from.
        StartRoutine(ViewManager::Instance(), ShowInBuildMenu(request));
    };
}

}  // namespace

// Null if there is no city in the world or no helper knows a way, so check the result before
// calling it.
std::function<void()> WayToGoal(const MissionObjective& objective) {
    const UniqueId verb = objective.TargetVerb(), goal = objective.TargetGoal();
    const Ref<WorldCity> city = Application::Current().GetWorld().FindFirst<WorldCity>();
    if (!city) return nullptr;
    const UniqueId cityOfGoal = ConstsFilter::ExtractId(ConstsFilter::Cities, goal);
    // A goal in another city can't be reached from here, so this comes before every local search.
    // A goal that names no city is treated as belonging to the current one.
    if (verb.Is(Tags::TravelToCity) || (!cityOfGoal.IsEmpty() && cityOfGoal != city->GetUniqueId()))
        return ToWorldMap(cityOfGoal);
    if (Way way = ToScreenOf(verb, goal)) return way;
    if (Way way = ToLotOf(*city, verb, goal)) return way;
    return ToCardsFor(*city, objective);
}

// Prefers a home that still lacks what is asked, then one that has such a need at all, then any
// building that consumes. Null for verbs that aren't about needs.
std::function<void()> WayToNeed(const MissionObjective& objective) {
    const Ref<WorldCity> city = Application::Current().GetWorld().FindFirst<WorldCity>();
    if (!city || !IsAny(objective.TargetVerb(), Tags::SupplyNeeds, Tags::NeedExchange)) return nullptr;
    Way toSupplied, toAnother;
    for (const auto& [id, lot] : city->GetPropertiesDictionary()) {
        for (const auto& building : lot->Buildings()) {
            const Ref<SimulationBuilding> simulated = building ? building->LayerBelow() : nullptr;
            if (!simulated || simulated->BuildingNeedUsage() != NeedUsage::Consume) continue;
            // Null if the building has no registered place. Both fallbacks then stay open for the
            // next building instead of being used up.
            const Way way = ToPlaceOf(building->GetUniqueId());
            // Ends the search at the first home that lacks anything, not the neediest one, unlike
            // the order in LotsOfHomes.
            if (way && Lacking(objective, *simulated) > 0) return way;
            for (const SimulationNeed& need : simulated->Needs()) {
                // Looks only at the need and not at the kind of home, so this fallback can also be
                // a home of another kind or one that is fully supplied.
                if (!toSupplied && std::ranges::count(objective.TargetGoals(), need.GetUniqueId()) > 0)
                    toSupplied = way;
            }
            if (!toAnother) toAnother = way;
        }
    }
    return toSupplied ? toSupplied : toAnother;
}

}  // namespace Velmora
