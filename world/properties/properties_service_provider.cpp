/*
 * Keeps the sorted entities and the world plots of a city and answers which one to select. Next,
 * previous and first walk the sorted entities, while the closest ones are found by ranking the
 * world plots by urgency, level and distance from the ground point at the screen center. The two
 * lists are set separately during loading, and both are emptied on a soft restart.
 */
#include <algorithm>
#include <ranges>

#include "core/log/debug_tools.h"
#include "engine/rendering/camera.h"
#include "engine/scene/field_kinds.h"
#include "engine/space/space.h"
#include "messages/currency.h"
#include "messages/properties.h"
#include "simulation/city/simulation_city.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/cards/card_module.h"
#include "world/city/world_city.h"
#include "world/city/world_neighbourhood.h"
#include "world/city/world_property.h"
#include "world/properties/properties_comparer.h"
#include "world/properties/properties_service.h"

namespace Velmora {

namespace {

using Kind = PropertiesComparer::PropertyTypeOrder;

constexpr float FarthestGround = 250;

// Returns the match that follows current, or the first match when current is last, null or
// filtered out. With matches A, B and C, B gives C and C wraps around to A. A lone match returns
// itself, and no match gives null.
GameEntityPtr FindAfter(const auto& properties, const GameEntityPtr& current, const UniqueId& include,
                        const UniqueId& exclude) {
    GameEntityPtr first;
    bool isPastCurrent = false;
    for (const GameEntityPtr& property : properties) {
        const UniqueId& id = property->ContentId();
        // An empty exclude filter shuts nothing out, so it is tested before matching.
        if (!include.Match(id).MatchPartially() || (!exclude.IsEmpty() && exclude.Match(id).MatchPartially()))
            continue;
        if (isPastCurrent) return property;
        if (!first) first = property;
        isPastCurrent = current && id == current->ContentId();
    }
    return first;
}

// Without a camera or a hit this logs an error and returns the point of the empty hit, so
// GetClosest still ranks the plots against it.
Vector3 PointAtScreenCenter() {
    RaycastHit hit;
    if (const Ref<Camera> camera = Camera::Main()) {
        const CameraView view = camera->View();
        hit = Application::Current().Get<Space>().Raycast(view.ScreenRay(view.PixelRect().Center()),
                                                          FarthestGround);
    }
    if (!hit) DebugTools::LogError("No viable collider at the center of the screen");
    return hit.point;
}

// The declaration order is the ranking: GetClosest compares these values and the lowest wins.
enum class Urgency { Problem, Normal, NotOwned };

// Services and stations that are out of order come first, those that are still to be bought last, by their city level.
std::optional<Urgency> UrgencyOf(const WorldProperty& plot, bool isUtility) {
    const Kind kind = PropertiesComparer::GetPropertyTypeOrder(plot.GetUniqueId());
    if (!isUtility) return kind == Kind::Color ? std::optional(Urgency::Normal) : std::nullopt;
    const Ref<SimulationCity> city = plot.Neighbourhood()->City()->LayerBelow();
    // Checked before the kind, so a plot in trouble counts here even if it is not of the Utility
    // kind. Without a simulated city this check is skipped.
    if (city && city->IsProblematic(plot.GetUniqueId())) return Urgency::Problem;
    if (kind != Kind::Utility) return std::nullopt;
    return plot.IsPropertyOwned() ? Urgency::Normal : Urgency::NotOwned;
}

}  // namespace

void PropertiesServiceProvider::Describe(Description& provider) {
    using Self = PropertiesServiceProvider;
    provider.Add<&Self::zoom, &Self::mustAlignWithTarget, &Self::yawDegrees>();
}

void PropertiesServiceProvider::OnSoftRestart() {
    properties.clear();
    worldProperties.clear();
}

void PropertiesServiceProvider::SetPropertyEntities(std::vector<Entity> entities) {
    properties = std::move(entities);
    // Sorted once on arrival; the walks below rely on this order.
    PropertiesComparer::Sort(properties);
}

GameEntityPtr PropertiesServiceProvider::GetNextProperty(const Entity& current, const UniqueId& include,
                                                         const UniqueId& exclude) const {
    return FindAfter(properties, current, include, exclude);
}

GameEntityPtr PropertiesServiceProvider::GetPreviousProperty(const Entity& current, const UniqueId& include,
                                                             const UniqueId& exclude) const {
    // Previous is the next match in reverse order, so the first one wraps around to the last.
    return FindAfter(std::views::reverse(properties), current, include, exclude);
}

GameEntityPtr PropertiesServiceProvider::GetFirst(bool isUtility) const {
    for (const Entity& property : properties) {
        // Everything that is not a Utility counts as a property here, railroads included. If the
        // wanted kind is missing, the first entity in the list is returned instead.
        if ((PropertiesComparer::GetPropertyTypeOrder(property->ContentId()) == Kind::Utility) == isUtility)
            return property;
    }
    return properties.empty() ? nullptr : properties.front();
}

GameEntityPtr PropertiesServiceProvider::GetClosest(bool isUtility) const {
    const Vector3 point = PointAtScreenCenter();
    Ref<WorldProperty> best;
    std::tuple<Urgency, int, float> bestRank;
    for (const Ref<WorldProperty>& plot : worldProperties) {
        const std::optional<Urgency> urgency = UrgencyOf(*plot, isUtility);
        if (!urgency) continue;
        // The level counts only among plots not owned; the others share level 0, so that distance
        // decides.
        const int level =
            urgency == Urgency::NotOwned ? PropertiesComparer::GetPropertyUnlockLevel(*plot->Entity()) : 0;
        // Compared from left to right: an unowned plot of level 3 at distance 90 beats one of
        // level 5 at distance 10.
        const std::tuple rank(*urgency, level, glm::distance(plot->BoundsCenter(), point));
        // The test of best is needed because bestRank starts as Problem, 0, 0, which no plot could
        // undercut. On a tie the earlier plot stays.
        if (best && rank >= bestRank) continue;
        best = plot;
        bestRank = rank;
    }
    return best ? best->Entity() : nullptr;
}

void PropertiesServiceProvider::UpdatePropertiesPurchasedStatus() const {
    for (const Entity& property : properties) {
        const CardModule& card = property->Require<CardModule>();
        if (card.Purchased() || card.CopiesCount() < 1) continue;
        if (card.PurchasePrice().amount > 0) continue;  // nobody pays without having asked for it
        // This only sends a request for each plot, at a price of one card; the entity is not
        // changed here.
        Bus().Send(TryToUnlockPropertyFromWorld{.cardEntity = property, .cardAmountPrice = 1});
    }
}

}  // namespace Velmora
