/*
 * Defines the base of the screen's phases and the bundle of references they work with. The view
 * fills the bundle, copies it into each state through InitializeComponent, and from then on calls
 * ShowComponent on the state it activates. Leaving a state runs Clean through OnDisabled.
 */
#pragma once

#include "features/auction/screen/auction_character_controller.h"
#include "features/auction/screen/auction_house_behaviour_handler.h"
#include "features/auction/screen/auction_widgets.h"
#include "messages/currency.h"
#include "ui/layout/panels.h"

namespace Velmora {

class IBuffController;
class UnlockabilityModule;

// What the view shares with its states.
struct AuctionHouseComponents {
    std::shared_ptr<IPlayerProxy> player;
    std::shared_ptr<const IAuctionHouseTimeTracker> timeTracker;
    // Stays null when the feature's entity or module is not found, so test it before use.
    std::shared_ptr<const UnlockabilityModule> gameStoreUnlockabilityModule;
    std::shared_ptr<const IBuffController> buffController;
    Ref<AuctionHouseBehaviourHandler> handler;
    Ref<AuctionCharacterController> characterController;
    Ref<CanvasGroupPanel> topHudPanel;
    Ref<AuctionHouseSpeechBubble> speechBubble;
    Ref<AuctionHouseResourceHudWidget> resourceHudWidget;
    Ref<AuctionHouseRewardSlot> rewardSlot;
    std::function<void()> closeView;
};

// One phase of the screen. Only the present one is active.
class AuctionHouseStateComponent : public Component, protected AuctionHouseComponents {
public:
    void InitializeComponent(const AuctionHouseComponents& components) {
        // Copies the whole bundle before RegisterDelegates, which may then use its members. Later
        // changes to the view's bundle do not arrive here.
        static_cast<AuctionHouseComponents&>(*this) = components;
        RegisterDelegates();
    }
    // The first Loading phase is shown before InitializeComponent, so that state cannot count on
    // the bundle here.
    virtual void ShowComponent() = 0;
    virtual void OnMessage(const BroadcastMessage&) {}
    virtual void OnAndroidBackButton() {}

    void OnDisabled() override { Clean(); }

protected:
    virtual void RegisterDelegates() {}  // once
    virtual void Clean() {}
    std::uint64_t Coins() const;
    bool IsStoreUnlocked() const;
    // Offers the store, or shows the toast while it is locked.
    void TellOfLack(const Currency& price, const std::string& toastKey,
                    std::function<void(bool)> onAnswer = {}) const;
};

}  // namespace Velmora
