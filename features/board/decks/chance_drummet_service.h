#pragma once

#include "core/services/service_communicator_behaviour.h"
#include "features/board/decks/card_draw_service_provider.h"
#include "messages/player.h"

namespace Velmora {

// The two decks of each city: one free card a period, and one of the other deck for a video. Their state is part of the player's record.
class ChanceDrummetService final
    : public ServiceCommunicatorBehaviour<ChanceDrummetService, CardDrawServiceProvider> {
public:
    ChanceDrummetDrawn StateOfCity() const;  // of the open one
    OrderedMap<UniqueId, ChanceDrummetDrawn> NextDrawPerCityDateTime() const;
    void ResetDrawTime(const UniqueId& city);

private:
    void SetupCommunicatorCallback() override;
    void OnSessionOpen(const UniqueId& context);
    void OnSettings(const GameEntityByIdResponse& response);
    void LimitWait();
    DateTime NextDrawFromNow() const;

    template <class TRequest>
    void OnDrawRequest(const TRequest& request, const UniqueId& deck);
    CardDrawServiceProvider* ProviderOf(const UniqueId& deck) const;
    void Commit(const UniqueId& city, const UniqueId& deck, bool isBonus, const DrawResult& result);
    void GrantUnclaimedReward();

    UniqueId currentContext;
    GameEntityPtr settings;
    std::shared_ptr<IPlayerProxy> playerProxy;
    bool isDrawing = false;
};

}  // namespace Velmora
