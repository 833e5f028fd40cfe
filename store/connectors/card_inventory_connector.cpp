/*
 * Answers the store's questions about the player's cards by asking the game's inventories and
 * turning the result into the store's own card records. Both requests send the city as a unique id
 * and get the same type of answer; one flattens it into a single list, the other passes the
 * inventories on as they came. The factory at the end hands the connector out as a core item.
 */
#include "core/ids/unique_id.h"
#include "messages/cards.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/access/unlockability_module.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/modules/info/info_module.h"
#include "store/bridges/card_inventory_bridge.h"
#include "store/connectors/bridge_service.h"
#include "store/connectors/conversions.h"

namespace Velmora {
namespace {

class CardInventoryBridgeServiceProvider;
using CardInventoryBridgeService = BridgeServiceOf<CardInventoryBridgeServiceProvider>;
using VelmoraCardInventoryBridgeConnector =
    ProviderConnector<CardInventoryBridge, CardInventoryBridgeServiceProvider>;

class CardInventoryBridgeServiceProvider
    : public ProviderFor<CardInventoryBridgeService, CardInventoryBridgeServiceProvider,
                         BridgeProviderBehaviour>,
      public CardInventoryBridgeConnector {
public:
    // The callback is copied into the handler, so it outlives this call when the answer comes
    // later. Cards of all inventories in one answer land in one list, and an answer without
    // inventories still calls done, with an empty list.
    void RequestAllCardDataForCity(bool isSynchronous, CityType city, OnCardData done) override {
        Ask(CityInventoryRequest{.cityId = CityTypeToUniqueId(city)}, isSynchronous,
            [done](const CityInventoryResponse& response) {
                std::vector<StoreCardData> cards;
                for (const auto& inventory : response.citiesInventory) AddCards(*inventory, cards);
                done(cards);
            });
    }

    void RequestInventoryProxy(CityType city, OnInventories done) override {
        Ask(CityInventoryRequest{.cityId = CityTypeToUniqueId(city)}, false,
            [done](const CityInventoryResponse& response) { done(response.citiesInventory); });
    }

private:
    void SetupCommunicatorCallback() override { ExpectAnswers<CityInventoryResponse>(); }

    // The card count is level plus spare copies, plus one if the card was paid for, minus one:
    // level 3 with 4 copies gives 7 when paid for, else 6.
    static void AddCards(const IInventory& inventory, std::vector<StoreCardData>& cards) {
        const CityType city = UniqueIdToCityType(inventory.CityId());
        for (const auto& [id, entity] : inventory.AllCards()) {
            // Properties share the collection with cards, and must be passed over before the
            // modules below are required.
            if (id.Is(Tags::Property)) continue;
            const auto& card = entity->Require<CardModule>();
            cards.push_back({.uniqueId = id.RawValue(),
                             .cityType = city,
                             .rarity = entity->Require<InfoModule>().Tier(),
                             .isUnlocked = entity->Require<UnlockabilityModule>().Satisfied(),
                             .cardCount = card.Level() + card.CopiesCount() + (card.WasPaidFor() ? 1 : 0) - 1,
                             .maxLevel = card.MaxLevel()});
        }
    }
};

}  // namespace

std::unique_ptr<ICoreItem> MakeCardInventoryBridgeConnector() {
    return std::make_unique<VelmoraCardInventoryBridgeConnector>();
}

}  // namespace Velmora
