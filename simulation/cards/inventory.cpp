/*
 * Keeps one city's cards, with held entities both in a map by id and in a list by type. Filling
 * matches card records to entities, writes their state and stores them through AddCard, which
 * merges copies when the id is already held. A reload has to clear, then load, then fill: saving
 * recognises the loaded records by their place behind the constructor's, and clearing restores
 * that starting point.
 */
#include "simulation/cards/inventory.h"

#include <ranges>

#include "core/ids/unique_id.h"
#include "engine/base/guard.h"
#include "engine/base/ordered_set.h"
#include "simulation/cards/card_inventory_app_save.h"
#include "simulation/cards/card_inventory_service.h"
#include "simulation/modules/building/building_module.h"
#include "simulation/modules/cards/card_module.h"

namespace Velmora {
namespace {

CardModule& CardOf(const GameEntity& entity) {
    auto* card = entity.GetModule<CardModule>();
    if (!card)
        throw ArgumentError(Format("This {0} entity doesn't possess a CardModule", entity.ContentId()));
    return *card;
}

// A building that gains copies counts as purchased at once, while a property is only marked new
// and keeps its purchased status as it was.
void AddCopies(const GameEntity& held, int copies) {
    CardModule& card = CardOf(held);
    card.IncreaseCardAmount(copies);
    if (held.ContentId().Is(Tags::Building)) {
        card.SetPurchasedStatus(true);
        card.SetNewStatus(true);
    } else if (held.ContentId().Is(Tags::Property)) {
        card.SetNewStatus(true);
    }
    // This has to follow the lines above, because it takes the new status back from a landmark
    // that already stands.
    const auto* building = held.GetModule<BuildingModule>();
    const bool isPlaced = building && building->BuildingInstanceCount() > 0;
    if (isPlaced && card.GetExtendedId().Is(Tags::Landmark)) card.SetNotNew();
}

}  // namespace

// originalCardDatas copies the parameter before cardDatas moves from it. Members are initialised
// in the order of their declaration in the header, so swapping the two there would leave the
// original list empty.
Inventory::Inventory(const UniqueId& cityId, std::vector<CardData> cardDatas)
    : cityId(cityId), originalCardDatas(cardDatas), cardDatas(std::move(cardDatas)) {
    using enum GameEntityTypes;
    // The lists exist from the start because AddCard takes a missing key as an unsupported type.
    for (const auto type : {Business, Residential, Decoration, Utility, Railroad, Deed, Property}) {
        cardPerTypes.try_emplace(type);
    }
}

void Inventory::OnIdentificationRequested(ServiceIdentificationAction action) {
    CardInventoryService::ReceiveIdentificationFor(*this, action);
}

GameEntityPtr Inventory::Find(const UniqueId& id) const {
    const auto found = allCards.find(id);
    return found == allCards.end() ? nullptr : found->second;
}

IInventory::Cards Inventory::FindAll(const UniqueId& filter, TagMatchResult requirement) const {
    Cards found;
    for (const auto& [id, entity] : allCards) {
        if (filter.Match(id) <= requirement) found.push_back(entity);
    }
    return found;
}

GameEntityPtr Inventory::AddCard(const GameEntityPtr& cardEntity) {
    const CardModule& card = CardOf(*cardEntity);
    if (GameEntityPtr held = Find(cardEntity->ContentId())) {
        AddCopies(*held, card.CopiesCount());
        return held;
    }
    // Checked before either container changes, so a throw leaves the map and the lists in
    // agreement.
    if (!cardPerTypes.contains(cardEntity->Type())) {
        throw ArgumentError(
            Format("The GameEntityTypes {0} is not supported by the inventory", cardEntity->Type()));
    }
    cardPerTypes.at(cardEntity->Type()).push_back(cardEntity);
    allCards.try_emplace(cardEntity->ContentId(), cardEntity);
    return cardEntity;
}

// Records with a full name go first and filters second. As AddCardInstance skips ids already held,
// a card's own record beats a filter that also covers it, and the first of several matching
// records wins.
void Inventory::Fill(const std::vector<CardData>& states, const Cards& entities) {
    for (const CardData& state : states) {
        if (state.uniqueId.Type() != UniqueIdType::Name) continue;
        const auto named = std::ranges::find(entities, state.uniqueId, &GameEntity::ContentId);
        if (named != entities.end()) AddCardInstance(*named, state);
    }
    for (const CardData& state : states) {
        if (state.uniqueId.Type() != UniqueIdType::Filter) continue;
        for (const GameEntityPtr& entity : entities) {
            if (entity->ContentId().Is(state.uniqueId)) AddCardInstance(entity, state);
        }
    }
}

void Inventory::AddCardInstance(const GameEntityPtr& entity, const CardData& state) {
    if (allCards.contains(entity->ContentId())) return;
    Guard("filling an inventory", [&] {  // one broken card must not cost the player the others
        CardModule& card = CardOf(*entity);
        // If this leaves 12 of 50 saved copies on a card saved above its MaxLevel, the step below
        // adds the other 38.
        card.SetLevelAndCopiesCount(state.level, state.copiesCount);
        // The levels that the tables lack today will want the copies that seem too many.
        if (state.level > card.MaxLevel() && state.copiesCount > card.CopiesCount())
            card.IncreaseCardAmount(state.copiesCount - card.CopiesCount());
        card.SetPurchasedStatus(HasEither(state.cardState, CardStateFlag::Purchased));
        card.SetNewStatus(HasEither(state.cardState, CardStateFlag::New));
        card.SetPaidForStatus(state.wasPaidFor);
        if (HasEither(state.cardState, CardStateFlag::Interacted)) card.Interact();
        // Comes last, so a card whose state could not be set is not stored.
        AddCard(entity);
    });
}

// All or nothing: with 2 copies held, asking for 3 returns false and changes nothing. Negative
// amounts are refused too, while 0 succeeds for a held card.
bool Inventory::TryDecreaseCardAmount(const UniqueId& id, int copiesRemoved) {
    const GameEntityPtr entity = Find(id);
    if (!entity || copiesRemoved < 0 || CardOf(*entity).CopiesCount() < copiesRemoved) return false;
    CardOf(*entity).DecreaseCardAmount(copiesRemoved);
    return true;
}

void Inventory::LoadData(const CardInventoryAppSave& save) {
    save.LoadTo(cardDatas);
}

void Inventory::ClearGameEntityValues() {
    for (const auto& [id, entity] : allCards) {
        if (auto* building = entity->GetModule<BuildingModule>()) building->ClearInstanceCount();
    }
    allCards.clear();
    // Empties the lists but keeps their keys, which AddCard needs.
    for (auto& [type, cards] : cardPerTypes) cards.clear();
    cardDatas = originalCardDatas;
}

void Inventory::RetrieveSaveData(AppSaveList& saves) {
    if (allCards.empty()) return;  // not filled: an empty record would wipe the city's cards
    const auto save = NewSave<CardInventoryAppSave>(cityId);
    // Cards and levels that the tables don't have today may come back with the next ones.
    const auto loaded = cardDatas | std::views::drop(originalCardDatas.size());
    for (const auto& [id, entity] : allCards) {
        // Passes the saved level along with the card, or 0 without a record, so a level above
        // today's maximum can survive the save.
        const auto state = std::ranges::find(loaded, id, &CardData::uniqueId);
        save->AddToSave(CardOf(*entity), state == loaded.end() ? 0 : state->level);
    }
    // Named records without a held card are written back as they came; the set lets a repeated id
    // through once.
    OrderedSet<UniqueId> unknown;
    for (const CardData& saved : loaded) {
        if (saved.uniqueId.Type() != UniqueIdType::Name || allCards.contains(saved.uniqueId)) continue;
        if (unknown.insert(saved.uniqueId).second) save->AddToSave(saved);
    }
    saves.push_back(save);
}

void Inventory::RetrieveLoadableData(AppSaveList& saves) {
    saves.push_back(NewSave<CardInventoryAppSave>(cityId));
}

}  // namespace Velmora
