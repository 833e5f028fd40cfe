/*
 * Runs the auction screen as a state machine: callbacks of the behaviour handler move it from
 * Loading through Lobby, Welcome and Bidding to Reward, and SetState switches the objects that
 * belong to each phase. The first opening asks for four dependencies and hands them to the handler
 * and the states once they are answered; later openings reuse them and start a new auction
 * directly. Synchronization and tooltips are held back while the screen is open and released in
 * TransitionOut. The rank of a won card is remembered, so that closing can tell whether the
 * purchase went through.
 */
#include "features/auction/screen/auction_house_view.h"

#include "core/actions/game_action_message.h"
#include "core/ids/consts_filter.h"
#include "core/log/debug_tools.h"
#include "core/synchronization/synchronization_messages.h"
#include "engine/base/enum.h"
#include "engine/ui/control.h"
#include "messages/buffs.h"
#include "messages/cards.h"
#include "messages/ceremonies.h"
#include "messages/dialogs.h"
#include "messages/navigation.h"
#include "messages/player.h"
#include "messages/tooltips.h"
#include "messages/tutorial_control.h"
#include "messages/tutorials.h"
#include "screens/ceremonies/unlock_ceremonies.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/access/unlockability_module.h"
#include "simulation/modules/cards/card_module.h"
#include "ui/back_button/ui_message_utils.h"
#include "ui/frames/view_frame.h"
#include "ui/transitions/transition_library.h"

namespace Velmora {
namespace {

using enum AuctionHouseView::AuctionHouseState;

// Rises with the purchase and with each upgrade.
int RankOf(const GameEntity& property) {
    const auto& card = property.Require<CardModule>();
    // An unpurchased card counts as 0 whatever its level says, so buying it at level 1 takes the
    // rank from 0 to 1, and an upgrade from level 3 takes it from 3 to 4.
    return card.Purchased() ? card.Level() : 0;
}

}  // namespace

void AuctionHouseView::AuctionHouseStateElement::Describe(Description& element) {
    using Self = AuctionHouseStateElement;
    element.Add<&Self::state, &Self::stateComponent>();
}

void AuctionHouseView::Describe(Description& view) {
    using Self = AuctionHouseView;
    view.Add<&Self::auctionHouseStateElements, &Self::biddingBackgroundShadow, &Self::vfxCardFlash,
             &Self::auctionHouseBiddingSlot, &Self::loadingCloseButton, &Self::auctionHouseResourceHudWidget,
             &Self::speechBubble, &Self::auctionHouseRewardSlot, &Self::characterController,
             &Self::backgroundMusic, &Self::returnToCitySounds>();
}

void AuctionHouseView::SetupCommunicatorCallback() {
    // The state is looked up for each message, so the text reaches whichever phase is current at
    // that moment.
    OnAny<OverrideSpeechBubble, ReleaseSpeechBubble>(
        [this](const auto& message) { CurrentComponent().OnMessage(message); });
    On<WaitAuctionHouseInitializeRequest>([this](const WaitAuctionHouseInitializeRequest& request) {
        // The request may come before or after loading. It is kept either way, and AnswerTutorial
        // replies at once if the screen is already past Loading.
        waitAuctionHouseInitializeRequest = Keep(request);
        AnswerTutorial();
    });
    On<GetCeremonyQueueResponse>([this](const GetCeremonyQueueResponse& response) {
        auctionHouseResourceHudWidget->SetCeremonyQueue(response.ceremonyQueue);
    });
}

void AuctionHouseView::OnCreated() {
    auto& handler = Object().Add<AuctionHouseBehaviourHandler>();
    // The player, time tracker, buff controller and store module stay null here;
    // AskForDependencies fills them in.
    components = {.handler = &handler,
                  .characterController = characterController,
                  .topHudPanel = auctionHouseResourceHudWidget->Object().Get<CanvasGroupPanel>(),
                  .speechBubble = speechBubble,
                  .resourceHudWidget = auctionHouseResourceHudWidget,
                  .rewardSlot = auctionHouseRewardSlot,
                  .closeView = [this] { CloseView(); }};
    handler.onAuctionsReceived.Add(this, [this] { SetState(Lobby); });
    handler.onAuctionsExpired.Add(this, &AuctionHouseView::StartNewAuction);
    handler.onAuctionSelected.Add(this, &AuctionHouseView::OnAuctionSelected);
    // The ceremonies paused here are resumed by CloseView and by TransitionOut, whichever way the
    // screen is left.
    handler.onAuctionStarted.Add(this, [this] {
        SetState(Bidding);
        Send(PauseCeremonyProcess{});
    });
    handler.onAuctionFinished.Add(this, &AuctionHouseView::OnAuctionFinished);
    loadingCloseButton->clicked.Add(this, &AuctionHouseView::CloseView);
    transitions = Object().Get<TransitionCommunicationComponent>();
    // On the layer, where they outlast this view on the way out.
    transitions->Initialize(Object().Parent(), [this] { Appear(); });
    Send(GetCeremonyQueueRequest{});
}

// --- opening ---

void AuctionHouseView::TransitionIn() {
    // Left over from the last closing, a true value would make CloseView return at once.
    isClosing = false;
    Send(DisableTooltipsMessage{});
    // TransitionOut resumes under the same type name, so the two must stay in step.
    Send(PauseSynchronization{.pausedBy = TypeNameOf(*this)});
    musicEvent = AudioService::Post(backgroundMusic);
    if (transitions->IsLibraryAvailable()) Appear();  // otherwise a frame later, with the library
    // On a later opening the states already hold their components. Asking again would run their
    // RegisterDelegates a second time.
    if (isAuctionInitialized) return FinalizeOpening();
    SetState(Loading);
    AskForDependencies();
}

void AuctionHouseView::Appear() {
    // The library may become available after the view has been closed again.
    if (!IsOpen()) return;
    Object().Get<ViewFrame>()->PlayIn();
    transitions->PlayTransitionIn();
}

void AuctionHouseView::AskForDependencies() {
    dependencies.Ask(PlayerProxyRequest{},
                     [this](const auto& answer) { components.player = answer.playerProxy; });
    dependencies.Ask(AuctionTimeManagerRequest{},
                     [this](const auto& answer) { components.timeTracker = answer.timeTracker; });
    dependencies.Ask(BuffControllerRequest{},
                     [this](const auto& answer) { components.buffController = answer.buffController; });
    dependencies.Ask(RequestEntities({ConstsFilter::GameStoreFeature}, TagMatchResultType::MatchExact),
                     [this](const auto& answer) { OnGameStoreFeature(answer); });
    // Nothing uses the answers before this point. The handler is initialized ahead of the states,
    // which receive a bundle that is filled except perhaps for the store module.
    dependencies.WhenAllAnswered([this] {
        isAuctionInitialized = true;
        components.handler->Initialize(components.player, components.timeTracker);
        for (const auto& element : auctionHouseStateElements)
            element.stateComponent->InitializeComponent(components);
        FinalizeOpening();
    });
}

// Without it the auction goes on as if the store were locked.
void AuctionHouseView::OnGameStoreFeature(const GameEntityByIdResponse& response) {
    if (response.content.empty())
        return DebugTools::LogError("Could not retrieve {0} entity", ConstsFilter::GameStoreFeature);
    const GameEntityPtr& entity = response.content.front();
    const auto* module = entity->GetModule<UnlockabilityModule>();
    if (!module)
        return DebugTools::LogError("Could not find {0} module on entity {1}", "UnlockabilityModule",
                                    entity->ContentId());
    // Shares ownership of the entity while pointing at its module, so the module lives as long as
    // this pointer is held.
    components.gameStoreUnlockabilityModule = {entity, module};
}

void AuctionHouseView::FinalizeOpening() {
    // Switched off again when the auction finishes, or in TransitionOut if the player leaves
    // earlier.
    Send(EnableAuctionTimeManagerPause{});
    if (components.gameStoreUnlockabilityModule && components.gameStoreUnlockabilityModule->Satisfied())
        auctionHouseResourceHudWidget->SetGetMoreCurrencyButtonsAvailable();
    StartNewAuction();
}

void AuctionHouseView::StartNewAuction() {
    // Leaving in the middle of the bidding skips OnAuctionFinished, so an old bid could still be
    // deducted from the coins shown.
    auctionHouseResourceHudWidget->UpdateTotalBid(0);
    auctionHouseResourceHudWidget->EnableGetMoreCurrencyButtons();
    // Loading comes before the availability check, whose result moves the screen on to Lobby. Set
    // afterwards, it could cover a Lobby that was already reached.
    SetState(Loading);
    components.handler->CleanBehaviourHandler();
    components.handler->CheckAuctionAvailability();
}

// --- states ---

AuctionHouseStateComponent& AuctionHouseView::CurrentComponent() const {
    const auto found =
        std::ranges::find(auctionHouseStateElements, currentState, &AuctionHouseStateElement::state);
    if (found == auctionHouseStateElements.end())
        throw StateError("No component for the state " + EnumName(currentState));
    return *found->stateComponent;
}

void AuctionHouseView::SetState(AuctionHouseState state) {
    // Set first, because CurrentComponent and AnswerTutorial below read it.
    currentState = state;
    // The new state is switched off as well, so entering the same one twice restarts it. This
    // happens on the first opening, where TransitionIn and StartNewAuction both set Loading.
    for (const auto& element : auctionHouseStateElements) element.stateComponent->Object().SetActive(false);
    auctionHouseBiddingSlot->Object().SetActive(state == Welcome || state == Bidding);
    auctionHouseRewardSlot->Object().SetActive(state == Reward);
    // Relies on the order of the enum: true for Welcome, Bidding and Reward, false for Loading and
    // Lobby.
    biddingBackgroundShadow->SetActive(state >= Welcome);
    vfxCardFlash->SetActive(state == Reward);
    // These outlive a single phase. SetState hides them for Loading but does not bring them back;
    // that is left to others.
    if (state == Loading) {
        characterController->Object().SetActive(false);
        components.topHudPanel->SetVisible(false);
        speechBubble->Hide();
    }
    CurrentComponent().Object().SetActive(true);
    CurrentComponent().ShowComponent();
    GameActionMessage::Broadcast<Tags::EnterAuctionState>(Communicator(), {UniqueId(EnumName(state))});
    AnswerTutorial();
}

void AuctionHouseView::AnswerTutorial() {
    // The exchange empties the member before replying, so a request is answered once, although
    // this runs on each change of state.
    if (currentState != Loading && waitAuctionHouseInitializeRequest)
        Reply(*std::exchange(waitAuctionHouseInitializeRequest, nullptr));
}

void AuctionHouseView::OnAuctionSelected() {
    SetState(Welcome);
    auctionHouseBiddingSlot->InitializeCard(components.handler->ActiveAuctionEntity());
    // Already now, since a lot that the player has won would look like its next upgrade.
    auctionHouseRewardSlot->InitializeCard(components.handler->ActiveAuctionEntity());
    // Whoever has a spare card of it wins the lot all the same.
    if (RankOf(*components.handler->ActiveAuctionEntity()) == 0) auctionHouseRewardSlot->ShowLotItself();
}

void AuctionHouseView::OnAuctionFinished() {
    // TransitionOut sends this again, so the receiver gets it twice after a finished auction.
    Send(DisableAuctionTimeManagerPause{});
    characterController->PlayAuctionFinished();
    SetState(Reward);
    // The bid is no longer pending. Left in place, it would go on being deducted from the coins
    // shown after the purchase.
    auctionHouseResourceHudWidget->UpdateTotalBid(0);
    auctionHouseResourceHudWidget->DisableGetMoreCurrencyButtons();
    Send(CloseMinorConfirmationPopupRequest{});
    Send(CloseGetMoreCurrencyRewardPopupRequest{});

    const GameEntityPtr won = components.handler->TryGetPlayerMerchandiseWon();
    // Without a win, rankBeforeWin stays empty and the tutorial is not paused.
    if (!won) return;
    // Taken before the purchase is sent, because CloseView compares it with the rank after it.
    rankBeforeWin = RankOf(*won);
    Send(PauseTutorialProcess{});
    Send(AuctionPropertyPurchaseUpgrade{.property = won->ContentId(), .playerProxy = components.player});
}

// --- closing ---

void AuctionHouseView::CloseView() {
    // The close button and the states' closeView both lead here; only the first call gets through
    // until the next TransitionIn.
    if (std::exchange(isClosing, true)) return;
    // Asked before the handler is cleaned below.
    const GameEntityPtr won = components.handler->TryGetPlayerMerchandiseWon();
    // Short of coins for the purchase or the upgrade, the player keeps the card and there is nothing to celebrate.
    if (won && rankBeforeWin && RankOf(*won) > *rankBeforeWin)
        PropertyUnlockCeremony::SendPropertyUnlock(won, true);
    else
        Send(AuctionHouseViewExit{});
    components.handler->CleanBehaviourHandler();
    Send(ResumeCeremonyProcess{});
}

// The store and ceremonies take the screen away without CloseView.
void AuctionHouseView::TransitionOut(ViewActionComplete onOutComplete) {
    // Keeps a late CloseView from sending an exit or a ceremony for a screen that is already
    // leaving.
    isClosing = true;
    // If the view goes while still loading, isAuctionInitialized is false and the next
    // TransitionIn asks for everything again.
    dependencies.Clear();
    // After CloseView this is the second cleaning in a row, so CleanBehaviourHandler has to
    // tolerate repeated calls.
    components.handler->CleanBehaviourHandler();
    AudioService::Stop(musicEvent);
    AudioService::Post(returnToCitySounds);
    // Has a value only if OnAuctionFinished paused the tutorial for a win. Emptying it also keeps
    // the old rank out of the next visit.
    if (std::exchange(rankBeforeWin, std::nullopt)) Send(ResumeTutorialProcess{});
    Send(DisableAuctionTimeManagerPause{});
    Send(ResumeSynchronization{.resumedBy = TypeNameOf(*this)});
    Send(ResumeCeremonyProcess{});
    Send(EnableTooltipsMessage{});
    transitions->PlayTransitionOut();
    BaseCommunicatorView::TransitionOut(std::move(onOutComplete));
}

void AuctionHouseView::OnAndroidBackButtonPressed(bool isTutorialRunning) {
    // During a tutorial the button offers to close the app instead of leaving the auction halfway.
    if (isTutorialRunning) return UIMessageUtils::SendCloseAppRequest();
    // Loading has no step to go back to, so it closes directly; the other phases decide for
    // themselves.
    currentState == Loading ? CloseView() : CurrentComponent().OnAndroidBackButton();
}

}  // namespace Velmora
