#pragma once

#include "core/services/service_provider.h"
#include "messages/cards.h"
#include "simulation/cards/card_data.h"
#include "simulation/entities/game_entity.h"

namespace Velmora {

class CardInventoryAppSave;

class Inventory : public ServiceProvider, public IInventory {
public:
    // The card datas say which cards belong here: usually the city's buildings and its properties.
    Inventory(const UniqueId& cityId, std::vector<CardData> cardDatas);

    const UniqueId& CityId() const override { return cityId; }
    const OrderedMap<UniqueId, GameEntityPtr>& AllCards() const override { return allCards; }
    const OrderedMap<GameEntityTypes, Cards>& CardPerTypes() const override { return cardPerTypes; }
    GameEntityPtr Find(const UniqueId& id) const;
    Cards FindAll(const UniqueId& filter, TagMatchResult requirement = TagMatchResultType::MatchFull) const;

    // Returns the entity that the inventory holds: one that was there already gains the other's copies.
    // Throws for what isn't a card.
    GameEntityPtr AddCard(const GameEntityPtr& cardEntity);
    // Gives new entities their state and adds them: that of the card data with their id, else of a filter.
    void Fill(const std::vector<CardData>& states, const Cards& entities);
    bool TryDecreaseCardAmount(const UniqueId& id, int copiesRemoved);

    // Those of the constructor, followed by the saved ones.
    const std::vector<CardData>& CardDatas() const { return cardDatas; }
    void LoadData(const CardInventoryAppSave& save);
    void ClearGameEntityValues();  // as before loading

    int Priority() const override { return 0; }
    void RetrieveSaveData(AppSaveList& saves) override;
    void RetrieveLoadableData(AppSaveList& saves) override;

private:
    void OnIdentificationRequested(ServiceIdentificationAction action) override;
    void OnSoftRestart() override { ClearGameEntityValues(); }
    void AddCardInstance(const GameEntityPtr& entity, const CardData& state);

    const UniqueId cityId;
    const std::vector<CardData> originalCardDatas;
    std::vector<CardData> cardDatas;
    OrderedMap<UniqueId, GameEntityPtr> allCards;
    OrderedMap<GameEntityTypes, Cards> cardPerTypes;
};

}  // namespace Velmora
