/*
 * Declares the view that owns the auction screen's current phase and the components it shares with
 * its states. Outside code can read both, but phases change only through the private SetState.
 * Dependencies are gathered once and survive closing, while the flags for closing and for a win
 * belong to a single visit.
 */
#pragma once

#include "features/auction/screen/auction_house_state_component.h"
#include "services/audio/audio_service.h"
#include "ui/views/base_view.h"

namespace Velmora {

class TransitionCommunicationComponent;
struct WaitAuctionHouseInitializeRequest;

// The auction screen: the lobby, then one auction, then back to the city.
class AuctionHouseView : public BaseCommunicatorView {
public:
    // The order matters: SetState compares with Welcome to decide on the background shadow, so a
    // new phase must be placed accordingly.
    enum class AuctionHouseState { Loading, Lobby, Welcome, Bidding, Reward };

    AuctionHouseState CurrentState() const { return currentState; }
    // Until the first loading is done, the player and the other requested members are null.
    const AuctionHouseComponents& Components() const { return components; }

    void OnCreated() override;
    void TransitionIn() override;
    void TransitionOut(ViewActionComplete onOutComplete) override;
    void OnAndroidBackButtonPressed(bool isTutorialRunning) override;
    static void Describe(Description& view);

private:
    struct AuctionHouseStateElement {
        AuctionHouseState state = AuctionHouseState::Loading;
        Ref<AuctionHouseStateComponent> stateComponent;
        static void Describe(Description& element);
    };

    void SetupCommunicatorCallback() override;
    void Appear();
    void AskForDependencies();
    void OnGameStoreFeature(const GameEntityByIdResponse& response);
    void FinalizeOpening();
    void StartNewAuction();
    void SetState(AuctionHouseState state);
    AuctionHouseStateComponent& CurrentComponent() const;
    void AnswerTutorial();
    void OnAuctionSelected();
    void OnAuctionFinished();
    void CloseView();

    // Needs an entry for each state that is entered, or CurrentComponent throws.
    std::vector<AuctionHouseStateElement> auctionHouseStateElements;
    Ref<SceneObject> biddingBackgroundShadow, vfxCardFlash;
    Ref<AuctionHouseBiddingSlot> auctionHouseBiddingSlot;
    Ref<Button> loadingCloseButton;
    Ref<AuctionHouseResourceHudWidget> auctionHouseResourceHudWidget;
    Ref<AuctionHouseSpeechBubble> speechBubble;
    Ref<AuctionHouseRewardSlot> auctionHouseRewardSlot;
    Ref<AuctionCharacterController> characterController;
    Ref<TransitionCommunicationComponent> transitions;
    std::string backgroundMusic, returnToCitySounds;

    AuctionHouseComponents components;
    PendingAnswers dependencies{*this};
    AuctionHouseState currentState = AuctionHouseState::Loading;
    // Set once the answers are in and not reset by closing, so the states are initialized a single
    // time.
    bool isAuctionInitialized = false;
    bool isClosing = false;
    // Filled on a win and emptied in TransitionOut; an empty value means there is no purchase to
    // check.
    std::optional<int> rankBeforeWin;  // of the won card, to tell whether it was bought or upgraded since
    AudioEventReference musicEvent;
    // Null when nobody is waiting for the screen to leave Loading.
    std::shared_ptr<const WaitAuctionHouseInitializeRequest> waitAuctionHouseInitializeRequest;
};

}  // namespace Velmora
