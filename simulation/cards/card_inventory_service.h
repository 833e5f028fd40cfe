#pragma once

#include <deque>
#include <functional>

#include "core/services/service_communicator_behaviour.h"
#include "engine/base/ordered_set.h"
#include "messages/rewards.h"
#include "simulation/cards/inventory.h"

namespace Velmora {

class IBuffController;
struct GameEntityByIdResponse;
struct Transaction;

// Owns the inventories of all cities: fills them from the save, answers for them, takes in cards that were
// won, and carries out purchases and upgrades (card_inventory_purchases.cpp).
class CardInventoryService : public ServiceCommunicatorBehaviour<CardInventoryService, Inventory> {
public:
    static bool ServiceIsReady();
    // Of the buildings that were paid for and don't stand in the city.
    static std::uint64_t GetRemovedBuildingWealthByCityId(const UniqueId& cityId);

    const UniqueId& ActiveInventoryId() const { return activeInventoryId; }
    Inventory* FindInventory(const UniqueId& cityId) const;
    // In the inventory of its city, else in the active one.
    GameEntityPtr FindCard(const UniqueId& cardId) const;
    bool IsFilled() const { return isFillingAllowed && cardDatasAwaitingEntities.empty(); }

private:
    // Card states that are to become entities in one inventory.
    struct CardDataSetup {
        UniqueId cityId;
        std::vector<CardData> cardDatas;
    };
    struct GameEntityFillCityInventoryRequest;
    struct IntakeRequest;

    void SetupCommunicatorCallback() override;
    void OnRegister(Inventory& inventory) override;
    void OnUnregister(Inventory& inventory) override;
    Inventory* InventoryOfCard(const UniqueId& cardId) const;

    // Filling.
    void OnLoadDataResponse(const LoadDataResponse& response);
    void Fill(CardDataSetup cards);
    void SendFillRequest(const std::shared_ptr<const CardDataSetup>& setup);
    void OnGameEntityFillCityInventory(const GameEntityByIdResponse& response);
    void ClearInventory();
    // At once, or as soon as all saved cards have their entities.
    void WhenFilled(std::function<void()> action);
    void ServeWaiting();

    // Questions.
    template <class TRequest>
    void OnRequestInventory(const TRequest& request, const UniqueId& cityId);
    void OnEntityInInventoryRequest(const EntityInInventoryRequest& request);
    void CreateMissingCards(const EntityInInventoryRequest& request);
    void SendCards(const EntityInInventoryRequest& request);
    template <class TReport>
    void OnReceiveReport(const TReport& question);
    void OnAskNewBuildCardFound();

    // Cards that were won: a reward, or a gift that nobody waits for.
    void TakeIn(std::vector<Reward> cards, std::shared_ptr<const CollectCardRewardRequest> reward);
    void OnGameEntityProcessReward(const GameEntityByIdResponse& response);
    void AddCardToInventory(const GameEntityPtr& entity, int amount, Inventory& inventory);

    // Purchases and upgrades.
    void SetupPurchaseCallbacks();
    void InitiatePropertyPurchasing(const PurchasePropertyRequest& request);
    void InitiateUpgrade(const UpgradeRequest& request);
    void OnAuctionPropertyPurchaseUpgrade(const AuctionPropertyPurchaseUpgrade& won);
    void OnMarkUnlockedPropertiesAsPurchased();
    GameEntityPtr HeldCardFor(const GameEntityPtr& entity) const;
    void Purchase(const GameEntityPtr& entity, const IPlayerProxy& player, int copies,
                  std::function<void()> onPurchased);
    void ExecutePurchase(const GameEntity& entity);
    void ExecuteUpgrade(const GameEntityPtr& entity);
    void UpgradeCard(const GameEntityPtr& entity, int copies);
    void Pay(const UniqueId& card, std::vector<Transaction> withdrawals, std::function<void()> onPaid);

    OrderedMap<UniqueId, std::shared_ptr<Inventory>> inventories;
    UniqueId activeInventoryId;
    std::shared_ptr<const IBuffController> buffController;

    bool isFillingAllowed = false;  // entities are built only once the player's progress is loaded
    OrderedSet<std::shared_ptr<const CardDataSetup>> cardDatasAwaitingEntities;
    std::deque<std::function<void()>> waiting;  // questions and won cards, until the inventories are filled

    OrderedSet<UniqueId> cardsBeingPaid;
};

}  // namespace Velmora
