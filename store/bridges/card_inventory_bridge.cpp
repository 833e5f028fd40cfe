/*
 * Passes questions about building cards on to the connector; the two requests for card data differ
 * only in the flag for a synchronous answer. Without a connector done is dropped uncalled, so
 * callers must cope with silence.
 */
#include "store/bridges/card_inventory_bridge.h"

namespace Velmora {

void CardInventoryBridge::RequestAllCardDataForCity(CityType city, OnCardData done) {
    if (bridgeConnector) bridgeConnector->RequestAllCardDataForCity(false, city, std::move(done));
}

void CardInventoryBridge::RequestAllCardDataForCitySynchronous(CityType city, OnCardData done) {
    if (bridgeConnector) bridgeConnector->RequestAllCardDataForCity(true, city, std::move(done));
}

void CardInventoryBridge::RequestInventoryProxy(CityType city, OnInventories done) {
    if (bridgeConnector) bridgeConnector->RequestInventoryProxy(city, std::move(done));
}

}  // namespace Velmora
