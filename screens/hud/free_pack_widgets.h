#pragma once

#include <vector>

#include "core/messaging/communicator_behaviour.h"
#include "core/time/countdown_timer.h"
#include "core/update/update_messages.h"
#include "engine/base/date_time.h"
#include "messages/shop_timers.h"

namespace Velmora {

class Button;
class IPlayerProxy;
class LocalizedText;

// On the shop's button: whether its free pack can be claimed, or how long that takes.
class FreePackStatusComponent : public CommunicatorBehaviour, public IUpdatable {
public:
    void SendShopFreePackTimerRequest() { Send(ShopFreePackTimerRequestMessage{.itemId = freePackUniqueId}); }

    void OnCreated() override;
    void OnEnabled() override { Send(RequestShopFreePackStatus{.freePackUniqueId = freePackUniqueId}); }
    void OnRegularUpdate() override;
    static void Describe(Description& status);

private:
    void SetupCommunicatorCallback() override;
    void SetStatus(ShopTimedItemStatus status, std::shared_ptr<const CountdownTimer> newTimer);

    UniqueId freePackUniqueId;
    Ref<SceneObject> countdown, claimComponent, notificationComponent;
    Ref<LocalizedText> countdownTimer;
    std::string timerHoursMinutesKey, timerMinutesSecondsKey;

    std::shared_ptr<const CountdownTimer> timer;
    CountdownTimer storePackRest;
    ShopTimedItemStatus currentStatus = ShopTimedItemStatus::OnCooldown;
};

// A box that gives one of the city's free card packs, in turn, whenever its cooldown has passed.
class FreePackButton : public CommunicatorBehaviour, public IUpdatable {
public:
    void OnCreated() override;
    void OnRegularUpdate() override;
    static void Describe(Description& box);

private:
    void SetupCommunicatorCallback() override;
    TimeSpan TimeSinceClaim() const;
    bool IsReady() const { return TimeSinceClaim().TotalSeconds() > freePackCooldownInSeconds; }
    void ShowBox(const Ref<SceneObject>& look);
    void OnTap();

    std::string freePackIcon = "Evt_Reveal", freePackIconUnavailable = "Evt_Refuse";  // sounds
    std::string timeRemainingKey, packNotReadyKey, freePackKey;
    int freePackCooldownInSeconds = 0;
    int boxCloseDelay = 0;  // seconds that it stays wide open
    Ref<Button> button;
    Ref<LocalizedText> timerLabel;
    Ref<SceneObject> boxImage, freePackOpened, freePackOpenWide;

    std::vector<UniqueId> cardPackIds;
    std::shared_ptr<IPlayerProxy> player;
};

}  // namespace Velmora
