#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "core/ids/unique_id.h"
#include "core/messaging/message.h"
#include "engine/base/ordered_map.h"
#include "engine/base/ref.h"

namespace Velmora {

class GameEntity;
class IPlayerProxy;
class SceneObject;
enum class GameEntityTypes : std::int32_t;

enum class CardUpgradeStatus : std::int32_t {
    Upgradable,
    InsufficientFunds,
    InsufficientCards,
    BuildingNotPlaced,
    PropertyNotPurchased,
    UpgradeNotAvailable
};

// Every card of one city, owned or not. A card's state is in its CardModule.
class IInventory {
public:
    using Cards = std::vector<std::shared_ptr<GameEntity>>;
    virtual ~IInventory() = default;

    virtual const UniqueId& CityId() const = 0;
    virtual const OrderedMap<UniqueId, std::shared_ptr<GameEntity>>& AllCards() const = 0;
    // Business, Residential, Decoration, Utility, Railroad, Deed and Property are always there.
    virtual const OrderedMap<GameEntityTypes, Cards>& CardPerTypes() const = 0;
};

// --- questions. The inventories are empty until the finalize step of loading has filled them ---

struct CityInventoryResponse : ResponseMessage {
    std::shared_ptr<const IInventory> cityInventory;  // none for AllCities and for an unknown city
    std::vector<std::shared_ptr<const IInventory>> citiesInventory;
};
// Neither is answered while the player is in the hub, the first one also not before a session is open.
struct ActiveCityInventoryRequest : RequestMessageFor<CityInventoryResponse> {};
struct CityInventoryRequest : RequestMessageFor<CityInventoryResponse> {
    UniqueId cityId;  // or AllCities
};

// The player's own cards, by id or by tags. An id without a city means the active one.
struct EntityInInventoryResponse : ResponseMessage {
    std::vector<std::shared_ptr<GameEntity>> content;
};
struct EntityInInventoryRequest : RequestMessageFor<EntityInInventoryResponse> {
    std::vector<UniqueId> uniqueIds;
    TagMatchResult idMatchRequirement = TagMatchResultType::Equal;
    bool allowCreatingIfNotFound = false;  // such a request also waits for the inventories to be filled
};

// --- changes ---

struct ActivateInventory : DirectMessage {
    UniqueId cityId;
};
struct ActiveInventoryUpdated : BroadcastMessage {};

struct GiftCardsToInventory : DirectMessage {
    std::vector<UniqueId> cards;  // one copy of each
};

// Answered only when the property was bought.
struct PurchasePropertyResponse : ResponseMessage {
    std::shared_ptr<GameEntity> propertyEntity;
};
struct PurchasePropertyRequest : RequestMessageFor<PurchasePropertyResponse> {
    std::shared_ptr<GameEntity> cardEntity;
    std::shared_ptr<IPlayerProxy> playerProxy;
    int cardAmount = 0;  // copies to give up: the card's CardPurchaseRequirement
};

// One level up for coins and copies. Ask the card's UpgradeModule for its status first.
struct UpgradeRequest : BroadcastMessage {
    std::shared_ptr<GameEntity> cardEntity;
    Ref<SceneObject> buildingInstanceObject;  // may be empty
};
struct UpgradeCompleted : BroadcastMessage {
    std::shared_ptr<GameEntity> cardEntity;
};

// A property that was won is bought or upgraded, if the player can pay.
struct AuctionPropertyPurchaseUpgrade : DirectMessage {
    UniqueId property;
    std::shared_ptr<IPlayerProxy> playerProxy;
};

// The unlocked properties of the active city become the player's for nothing, each with a ceremony.
struct MarkUnlockedPropertiesAsPurchasedMessage : DirectMessage {};
struct PropertyPurchaseCeremonyTriggerMessage : DirectMessage {
    std::shared_ptr<GameEntity> property;
};

// --- badges: one question, the same number to each of three receivers ---

struct AllNewBuildingCardSeenPopupEventMessage : DirectMessage {};  // nobody listens
struct AskForNewBuildCardFound : DirectMessage {};
struct NewBuildCardFound : BroadcastMessage {
    int cardsFound = 0;
};
struct NewStillyardCardFound : BroadcastMessage {
    int cardCount = 0;
};
struct NewCPOCardFound : BroadcastMessage {
    int cardCount = 0;
};

}  // namespace Velmora
