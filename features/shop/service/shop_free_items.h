/*
 * Holds the queues and flags by which free items are claimed, topped up with a video ad and
 * rested: message handlers fill them, and Update works them off once the shop is playing.
 */
#pragma once

#include <deque>

#include "core/messaging/communicator_behaviour.h"
#include "features/shop/service/shop_timed_item_controller.h"
#include "messages/shop.h"
#include "services/audio/audio_service.h"

namespace Velmora {

class GameEntity;
class ShopServiceProvider;
struct GetVideoAdStatusResponse;
struct PlayVideoAdResponse;

// The free pack, gems and coins. An item is Available, then perhaps VideoAdAvailable for a second helping, then
// OnCooldown until its countdown ends.
class ShopFreeItems : public MessageOwner {
public:
    explicit ShopFreeItems(ShopServiceProvider& shop);
    void Update();

    std::shared_ptr<ShopFreeTimedItemModule> FindModule(const UniqueId& id) const;
    void DispatchAllFreePackStatusBroadcast();
    void ExpectCeremony() { isAnyCeremonyActive = true; }  // the bonus video is offered after it

    std::string OwnerName() const override { return "ShopFreeItems"; }

private:
    ShopTimedItemController& Items() const;
    void UpdateFreePackTimers();
    void BroadcastStatus(const UniqueId& id);
    void SetStatus(const UniqueId& id, ShopTimedItemStatus status);

    void OnClaim(const ShopTryClaimFreePackMessage& claim);
    void Grant(const ShopFreeTimedItemModule& module, ShopTimedItemData& item);
    void OnBonusAdStatus(const GetVideoAdStatusResponse& response);
    void OnAdClaim(const ShopTryClaimAdRequestMessage& claim);
    void PlayAd(const UniqueId& id, const ShopTimedItemData& item);
    void OnAdEnded(const PlayVideoAdResponse& response);
    void OnFeatureUnlocked(const GameEntity& entity);

    // Held by reference, so the shop has to outlive this object.
    ShopServiceProvider& shop;
    std::vector<std::shared_ptr<const ShopFreePackTimerRequestMessage>> timerRequests;
    std::vector<UniqueId> statusRequests;
    // Packs whose bonus video is ready, offered one at a time in the order of their answers.
    std::deque<UniqueId> videoAdConfirmations;
    // Null unless OnAdClaim started the running ad; OnAdEnded replies to it.
    std::shared_ptr<const ShopTryClaimAdRequestMessage> adClaim;
    AudioEventReference adSound;
    // Unscaled seconds since the last refresh of the countdowns.
    double freePackTimerUpdate = 0;
    bool isAdPlaying = false;
    bool isAnyCeremonyActive = false;
    // Once true, it stays so for the life of this object.
    bool isWatchAdForFreePackAvailable = false;
};

}  // namespace Velmora
