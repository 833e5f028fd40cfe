#pragma once

#include "store/bridges/bridge.h"
#include "store/database/store_enums.h"

namespace Velmora {

class IInventory;

// One building card, owned or not.
struct StoreCardData {
    std::string uniqueId;
    CityType cityType = CityType::None;
    int rarity = 0;  // stars
    bool isUnlocked = false;
    int cardCount = 0;  // copies that the player has, or has used; 0 for a new card
    int maxLevel = 0;
};

using OnCardData = std::function<void(const std::vector<StoreCardData>&)>;
using OnInventories = std::function<void(const std::vector<std::shared_ptr<const IInventory>>&)>;

class CardInventoryBridgeConnector : public BridgeConnector {
public:
    virtual void RequestAllCardDataForCity(bool isSynchronous, CityType city, OnCardData done) = 0;
    virtual void RequestInventoryProxy(CityType city, OnInventories done) = 0;
};

// The city may be AllCities. The game doesn't answer while the player is in the hub.
class CardInventoryBridge : public Bridge<CardInventoryBridge, CardInventoryBridgeConnector> {
public:
    void RequestAllCardDataForCity(CityType city, OnCardData done);  // without properties
    void RequestAllCardDataForCitySynchronous(CityType city, OnCardData done);
    void RequestInventoryProxy(CityType city, OnInventories done);
};

}  // namespace Velmora
