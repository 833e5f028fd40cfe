#pragma once

#include <optional>

#include "engine/base/date_time.h"
#include "engine/scene/component.h"

namespace Velmora {

class GameStore;
class GameStoreTimer;

// Shows a button of the HUD while its shop has something to offer. It stands on another object than the button,
// since it has to go on listening while that is hidden.
class StoreButtonController : public Component {
public:
    void RefreshButton();

    void OnStart() override;
    static void Describe(Description& controller);

protected:
    struct Status {
        bool hasNews = false;
        TimeSpan remainingTime = TimeSpan::Max();
    };
    virtual std::optional<Status> GetStatus(GameStore& store) const = 0;  // none hides the button

private:
    Ref<SceneObject> button, notificationIcon;
    Ref<GameStoreTimer> timer;
};

// News is a pack that is free, or whose ticket the player has.
class CardPackStoreButtonController : public StoreButtonController {
    std::optional<Status> GetStatus(GameStore& store) const override;
};

// News is money that is free or for a video, or an unseen special offer.
class CurrencyStoreButtonController : public StoreButtonController {
    std::optional<Status> GetStatus(GameStore& store) const override;
};

class EndlessOffersButtonController : public StoreButtonController {
    std::optional<Status> GetStatus(GameStore& store) const override;
};

class SpecialOffersButtonController : public StoreButtonController {
    std::optional<Status> GetStatus(GameStore& store) const override;
};

}  // namespace Velmora
