/*
 * Mirrors the city of the world layer as neighbourhoods and lots, paired with their counterparts
 * by id. When created, the parts collect their content and the city stays disabled; Init then
 * links the layers, marks the lots dirty and enables updates. From then on a changed lot is queued
 * by MarkDirty and refreshed in the next OnUpdate. Selection and the search for room go straight
 * to the lots without that queue.
 */
#include "world/visual_city/visual_city.h"

#include "core/ids/field_kinds.h"
#include "core/ids/urban_setup_helpers.h"
#include "simulation/entities/game_entity.h"
#include "world/city/world_city.h"
#include "world/city/world_neighbourhood.h"
#include "world/city/world_property.h"
#include "world/placement/free_spot.h"
#include "world/visual_city/visual_grid.h"
#include "world/visual_city/visual_property.h"
#include "world/visual_city/visual_world_service.h"

namespace Velmora {

namespace {

// An unknown id gives an empty reference, which callers have to check.
template <class T>
Ref<T> FindIn(const OrderedMap<UniqueId, Ref<T>>& parts, const UniqueId& id) {
    const auto found = parts.find(id);
    return found == parts.end() ? nullptr : found->second;
}

}  // namespace

// --- neighbourhood ---

void VisualNeighbourhood::SetUniqueId(const UniqueId&) {
    throw StateError("The id of a neighbourhood comes with its scene");
}

Ref<INeighbourhood> VisualNeighbourhood::InLayerBelow() const {
    return layerWorld;
}

Ref<VisualProperty> VisualNeighbourhood::FindProperty(const UniqueId& id) const {
    return FindIn(properties, id);
}

void VisualNeighbourhood::OnCreated() {
    UrbanSetupHelpers::InitContent(*this, city, properties);
    // InitContent has to run first: it fills in both the city and the lots that are handed over
    // here.
    city->AddProperties(properties);
}

void VisualNeighbourhood::Init(WorldNeighbourhood& neighbourhood) {
    layerWorld = &neighbourhood;
    for (const auto& [id, lot] : properties) {
        // A lot without a plot of the same id is not initialised, so it may have no layer below
        // it.
        if (const Ref<WorldProperty> plot = neighbourhood.FindProperty(id)) lot->Init(*plot);
    }
    isInitialized = true;
}

void VisualNeighbourhood::DirtyAll(VisualCity& owner) const {
    for (const auto& [id, lot] : properties) owner.MarkDirty(*lot);
}

void VisualNeighbourhood::Describe(Description& neighbourhood) {
    neighbourhood.Add<&VisualNeighbourhood::uniqueId>();
}

// --- city ---

void VisualCity::SetUniqueId(const UniqueId&) {
    throw StateError("The id of a city comes with its scene");
}

Ref<ICity> VisualCity::InLayerBelow() const {
    return layerWorld;
}

void VisualCity::OnIdentificationRequested(ServiceIdentificationAction action) {
    VisualWorldService::ReceiveIdentificationFor(*this, action);
}

Ref<VisualNeighbourhood> VisualCity::FindNeighbourhood(const UniqueId& id) const {
    return FindIn(neighbourhoods, id);
}

Ref<VisualProperty> VisualCity::FindProperty(const UniqueId& id) const {
    return FindIn(properties, id);
}

void VisualCity::AddProperties(const OrderedMap<UniqueId, Ref<VisualProperty>>& added) {
    // If an id is already known, the lot that came first stays.
    for (const auto& [id, lot] : added) properties.try_emplace(id, lot);
}

void VisualCity::OnCreated() {
    UrbanSetupHelpers::InitContent(*this, neighbourhoods);
    // Keeps OnUpdate from running until Init has linked the world's city.
    SetEnabled(false);
}

void VisualCity::Init(WorldCity& city) {
    layerWorld = &city;
    for (const auto& [id, neighbourhood] : neighbourhoods) {
        if (const Ref<WorldNeighbourhood> below = city.FindNeighbourhood(id)) neighbourhood->Init(*below);
        // Done even if the neighbourhood has no counterpart, so its lots are refreshed in the
        // first update as well.
        neighbourhood->DirtyAll(*this);
    }
    SetEnabled(true);
}

void VisualCity::MarkDirty(VisualProperty& lot) {
    // A lot marked several times between two updates is refreshed once.
    if (std::ranges::find(dirtyProperties, Ref(&lot)) == dirtyProperties.end())
        dirtyProperties.emplace_back(&lot);
}

void VisualCity::OnUpdate() {
    // The list is taken out before the loop. A lot marked during a refresh lands in the new list
    // and waits for the next update, and the loop's own list does not change under it. Lots
    // destroyed in the meantime are skipped.
    for (const Ref<VisualProperty>& lot : std::exchange(dirtyProperties, {})) {
        if (lot) lot->RefreshStatus();
    }
}

void VisualCity::EnterPropertySelection(const GameEntity& selected) {
    using enum PropertySelectionState;
    // The lot whose id matches the selected entity is told that it is the chosen one, the others
    // that a selection is going on. If no id matches, all get the latter.
    for (const auto& [id, lot] : properties)
        lot->EnterPropertySelection(id == selected.ContentId() ? EnterSelectedPropertySelection
                                                               : EnterPropertySelection);
}

void VisualCity::ExitPropertySelection() {
    for (const auto& [id, lot] : properties)
        lot->EnterPropertySelection(PropertySelectionState::ExitPropertySelection);
}

// Shows on which lots the card would fit: where there is no room the overlay colour becomes fully
// transparent, while the main colour stays. Calling it with null gives the lots their own colours
// back.
void VisualCity::ShowRoomFor(const GameEntity* card) {
    for (const auto& [id, lot] : properties) {
        if (!lot->LayerBelow() || !lot->RequiresVisualGrid()) continue;
        // A copy, so clearing the alpha does not alter the colours of the lot itself.
        VisualColorSetup colors = lot->PropertyColors();
        if (card && !HasRoomFor(*lot->LayerBelow(), *card))
            colors.overlayColor = colors.overlayColor.WithAlpha(0);
        lot->GetVisualGrid()->ApplyColors(colors);
    }
}

void VisualCity::OnSoftRestart() {
    neighbourhoods.clear();
    properties.clear();
    dirtyProperties.clear();
}

void VisualCity::Describe(Description& city) {
    using Self = VisualCity;
    city.Add<&Self::uniqueId, &Self::propertyReactionWaveSpeed>();
}

}  // namespace Velmora
