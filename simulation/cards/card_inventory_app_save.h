#pragma once

#include "data/save/protocol_app_save.h"
#include "schema/save/card_inventory/inventory_save.h"
#include "simulation/cards/card_data.h"

namespace Velmora {

class CardModule;

// The cards that the player has in one city.
class CardInventoryAppSave : public OwnedAppSave<InventorySave> {
public:
    using OwnedAppSave::OwnedAppSave;

    // Unless the player has nothing of it. A loaded level that the tables don't have today stays as it was.
    void AddToSave(const CardModule& card, int loadedLevel);
    void AddToSave(const CardData& card);
    void LoadTo(std::vector<CardData>& cardDatas) const;
};

}  // namespace Velmora
