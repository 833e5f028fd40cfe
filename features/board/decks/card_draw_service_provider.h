#pragma once

#include <functional>

#include "core/services/provider_communicator_behaviour.h"
#include "features/board/decks/deck_messages.h"
#include "messages/city.h"
#include "simulation/entities/game_entity.h"

namespace Velmora {

class IInventory;
struct GameEntityByIdResponse;

// One deck. A draw removes the cards that don't fit the player, and picks one of the rest by weight.
class CardDrawServiceProvider : public ProviderCommunicatorBehaviour {
public:
    using Callback = std::function<void(const std::optional<DrawResult>&)>;

    virtual UniqueId DeckId() const = 0;
    void RequestCardEntities();
    // One at a time. It takes a few frames and always calls back.
    void Draw(const UniqueId& city, Callback callback);

    int Priority() const override { return 0; }

protected:
    void SetupCommunicatorCallback() override;
    virtual void InitialStrippingFinished() { DrawACard(); }
    virtual Reward GenerateReward(const GameEntityPtr& card) = 0;
    void DrawACard();
    int LevelFor(const GameEntity& card) const;  // cards of all cities go by the highest level

    std::vector<GameEntityPtr> temporaryPool;

private:
    void OnIdentificationRequested(ServiceIdentificationAction action) override;
    void OnMetrics(const GetAllCityMetricsResponse& response);
    bool FitsCity(const GameEntity& card) const;

    std::vector<GameEntityPtr> cardEntities;
    UniqueId currentCity;
    Callback resultCallback;
    GetAllCityMetricsResponse metrics;
};

// Its cards start a buff, and may require a property or a feature.
class ChanceCardDrawServiceProvider final : public CardDrawServiceProvider {
public:
    UniqueId DeckId() const override;

private:
    void SetupCommunicatorCallback() override;
    void InitialStrippingFinished() override;
    Reward GenerateReward(const GameEntityPtr& card) override;
    bool OwnsProperty(const UniqueId& required) const;
    void OnFeatures(const GameEntityByIdResponse& response);

    std::shared_ptr<const IInventory> currentInventory;
};

// Its cards give money or packs.
class DrummetCardDrawServiceProvider final : public CardDrawServiceProvider {
public:
    UniqueId DeckId() const override;

private:
    Reward GenerateReward(const GameEntityPtr& card) override;
};

}  // namespace Velmora
