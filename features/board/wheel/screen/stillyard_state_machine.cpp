/*
 * Runs the wheel's screen as a set of small states, each of which tells the canvas what to show
 * and the carousel how to move. The constructor wires them into a loop: spin, claim, brake,
 * present, claim the reward, collect, and spin again. Some states move on by themselves when the
 * carousel reports that it is done, while others wait for a trigger from outside, such as the one
 * the canvas sends when a reward has landed. A reset leads back through the building of the cards.
 */
#include "features/board/wheel/screen/stillyard_state_machine.h"

#include "features/board/wheel/screen/carousel_controller.h"
#include "features/board/wheel/screen/stillyard_canvas.h"

namespace Velmora {

namespace {

using enum StillyardCanvasElement;

// Hidden together when a spin is claimed and again at the presentation, which can also be reached
// straight from InitState.
constexpr StillyardCanvasElement Controls = SpinClaimButtons | Close | CurrencyWidget | InfoButton;

float FrameTime() {
    return static_cast<float>(Application::Current().GetClock().DeltaTime());
}

// Gives the states short ways to the canvas, its carousel and its controller. Controller()
// dereferences the canvas's pointer, so a state that uses it may be entered only once a controller
// is set. The canvas is held by reference and has to outlive the states.
class StillyardState : public FiniteState<StillyardTrigger> {
public:
    explicit StillyardState(StillyardCanvas& view) : view(view) {}

protected:
    void Show(StillyardCanvasElement elements, bool isShown = true) {
        view.SetElementStatus(elements, isShown);
    }
    void Hide(StillyardCanvasElement elements) { Show(elements, false); }
    CarouselController& Carousel() const { return view.Carousel(); }
    IStillyardController& Controller() const { return *view.Controller(); }

    StillyardCanvas& view;
};

class DummyState : public StillyardState {
    using StillyardState::StillyardState;
    void Begin() override { Hide(EnabledAll | SpinClaimButtons); }
};

class InitState : public StillyardState {
    using StillyardState::StillyardState;
    void Execute() override {
        // Tried again on each Execute until InitCards reports success, so the cards may take
        // several frames to be ready.
        if (view.InitCards()) view.InitDone();
    }
};

class ResetState : public StillyardState {
    using StillyardState::StillyardState;
    void Begin() override {
        Hide(EnabledAll | SpinClaimButtons);
        view.ResetCarousel();
        Controller().RequestReset();
    }
    // Moves on from Execute rather than Begin, so the old ring is cleared and the new set
    // requested before InitState begins.
    void Execute() override { Trigger(StillyardTrigger::Init); }
};

// Prepares the ring for a new round and passes on at its first Execute. It is entered after the
// cards are built and after a collected reward, so it also hides what the last round left on show.
class StartSpinningState : public StillyardState {
    using StillyardState::StillyardState;
    void Begin() override {
        Show(CardLayout | CofferRoot);
        Show(WindVfx | SparkVfx, Controller().HasCardsToClaim());
        Hide(CardPresentation | ClaimPaidVfx | ClaimAdVfx);
        Carousel().InitSpin();
    }
    void Execute() override { Trigger(StillyardTrigger::Next); }
};

class SpinningState : public StillyardState {
    using StillyardState::StillyardState;
    void Begin() override {
        view.MakeClaimAvailable();
        const bool hasCards = Controller().HasCardsToClaim();
        Show(ClaimPaidGo | Close | CurrencyWidget);
        Show(ClaimPaid | InfoButton, hasCards);
        // The video is offered only while cards are left and the free claim has been used.
        Show(ClaimAd | ClaimAdGo, hasCards && !Controller().HasFreeClaimAvailable());
    }
    // With no cards left the ring is given a time of 0, and so stands still.
    void Execute() override { Carousel().SpinAtSpeed(Controller().HasCardsToClaim() ? FrameTime() : 0); }
};

// Waits for the payment or for the video, during which the ring crawls.
template <StillyardCanvas::ClaimAction action>
class ClaimSpinState : public StillyardState {
    using StillyardState::StillyardState;
    void Begin() override {
        // The gain is kept from before the claim; CountGainOfPayout or ConsumeClaimGain spends it
        // later.
        view.CacheClaimGain();
        view.Claim(action);
        Hide(Controls);
    }
    void Execute() override {
        // Only the wait for a video is slowed: a frame of 0.02 seconds counts as 0.002. A paid
        // spin gets the whole frame time.
        Carousel().SpinAtSpeed(FrameTime() / (action == StillyardCanvas::ClaimAction::Ad ? 10 : 1));
    }
    // Success, failure and reset all leave through here, so the cost is refreshed whichever way
    // the claim went.
    void End() override { view.RefreshClaimCost(); }
};
class ClaimPaidState : public ClaimSpinState<StillyardCanvas::ClaimAction::Paid> {
    using ClaimSpinState::ClaimSpinState;
};
class ClaimAdState : public ClaimSpinState<StillyardCanvas::ClaimAction::Ad> {
    using ClaimSpinState::ClaimSpinState;
};

// Stops the ring in two stages: it brakes near the won card, then centres it. Centring starts on
// the Execute after the one in which braking ended.
class CardSelectionState : public StillyardState {
    using StillyardState::StillyardState;
    void Begin() override {
        // The same state object serves every spin, so the flag left false by the last one has to
        // be set again.
        isBraking = true;
        Carousel().InitBrakes(view.WonIndex());
    }
    void Execute() override {
        if (!isBraking) {
            if (Carousel().CenterReward(FrameTime())) Trigger(StillyardTrigger::Next);
        } else if (Carousel().SpinBrake(FrameTime())) {
            isBraking = false;
            Carousel().InitCenterReward(view.WonIndex());
            Hide(WindVfx | SparkVfx);
        }
    }

    bool isBraking = true;
};

class CardPresentationState : public StillyardState {
    using StillyardState::StillyardState;
    void Begin() override {
        Show(CardLayout | CardLayoutOverlay | CardPresentation);
        // ExplainTax also sets the button's text and the tax note, so it has to be called even if
        // its result were not needed. The effects are for buildings and the Tax Payout, not for
        // taxes that fill the coffer.
        Show(CardPresentationVfxParent | CardPresentationVfx, !view.ExplainTax());
        Hide(Controls);
        view.CountGainOfPayout();
        Carousel().InitPresentReward(view.WonIndex(), Controller().CityLevel());
    }
    void Execute() override {
        if (Carousel().PresentReward(FrameTime())) Trigger(StillyardTrigger::Next);
    }
};

// Has no Execute: it waits until the ClaimReward trigger comes.
class RewardReadyToClaim : public StillyardState {
    using StillyardState::StillyardState;
    void Begin() override { Show(ClaimReward | CofferRoot); }
};

class ClaimRewardState : public StillyardState {
    using StillyardState::StillyardState;
    void Begin() override { view.Claim(StillyardCanvas::ClaimAction::Reward); }
    // Runs after a refused claim too, before the machine returns to RewardReadyToClaim.
    void End() override {
        view.RefreshClaimCost();
        view.RefreshCardStatus();
        view.RefreshCardCounter();
        Hide(CardPresentationVfxParent);
    }
};

class CollectingReward : public StillyardState {
    using StillyardState::StillyardState;
    void Begin() override {
        Hide(ClaimReward);
        Show(Close);  // it is the player's already, and need not be watched
        // Starts the chain of flights that ends in ProgressToNextState, which sends the Next or
        // Reset that leaves this state.
        view.ConsumeClaimGain();
    }
    // The reward is cleared on leaving, since the flights still read it from the carousel while
    // this state lasts.
    void End() override {
        Hide(CardLayoutOverlay);
        view.ClearReward();
    }
};

}  // namespace

// Adds each state once and then lists the ways between them. A state that sends a trigger needs
// its way listed here.
StillyardStateMachine::StillyardStateMachine(StillyardCanvas& view) {
    auto& dummy = Add<DummyState>(view);
    auto& init = Add<InitState>(view);
    auto& reset = Add<ResetState>(view);
    auto& startSpinning = Add<StartSpinningState>(view);
    auto& spinning = Add<SpinningState>(view);
    auto& selection = Add<CardSelectionState>(view);
    auto& presentation = Add<CardPresentationState>(view);
    auto& ready = Add<RewardReadyToClaim>(view);
    auto& claimReward = Add<ClaimRewardState>(view);
    auto& collecting = Add<CollectingReward>(view);

    using Cue = StillyardTrigger;
    dummy.On(Cue::Init).To(init);
    init.On(Cue::ToSpinning).To(startSpinning);
    // Goes straight to the presentation, with no spin before it.
    init.On(Cue::ToReward).To(presentation);
    startSpinning.On(Cue::Next).To(spinning);
    spinning.On(Cue::Reset).To(reset);
    reset.On(Cue::Init).To(init);
    // Both kinds of spin share these exits: a failed one returns to the turning ring, a successful
    // one goes on to braking.
    const auto addSpin = [&](Cue press, State& claim) {
        spinning.On(press).To(claim);
        claim.On(Cue::OperationFailure).To(spinning);
        claim.On(Cue::OperationSuccess).To(selection);
        claim.On(Cue::Reset).To(reset);  // the spin has won a card of the next day's set
    };
    addSpin(Cue::ClaimPaid, Add<ClaimPaidState>(view));
    addSpin(Cue::ClaimAd, Add<ClaimAdState>(view));
    selection.On(Cue::Next).To(presentation);
    presentation.On(Cue::Next).To(ready);
    ready.On(Cue::ClaimReward).To(claimReward);
    // A failed claim leaves the card on show, ready to be claimed again.
    claimReward.On(Cue::OperationFailure).To(ready);
    claimReward.On(Cue::OperationSuccess).To(collecting);
    collecting.On(Cue::Next).To(startSpinning);
    collecting.On(Cue::Reset).To(reset);
}

}  // namespace Velmora
