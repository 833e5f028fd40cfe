/*
 * Runs the screen where the player picks a deck, sees the drawn card and comes back to the decks.
 * TransitionIn asks for the availability, and its answer switches choosing on; until then deck
 * taps and CloseView do nothing. Depending on the deck's offer, a tap becomes a draw request, a
 * video followed by one, or a notice of the wait. The draw's answer opens the matching reward
 * card, and the claim message from that card resets the screen and asks for the availability
 * again.
 */
#include "features/board/decks/screen/chance_drummet_view.h"

#include "core/time/time_service.h"
#include "engine/animation/animator.h"
#include "engine/animation/director.h"
#include "engine/assets/field_kinds.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/control.h"
#include "engine/ui/field_kinds.h"
#include "engine/ui/stage_image.h"
#include "features/board/decks/screen/reward_card.h"
#include "messages/board_status.h"
#include "messages/dialogs.h"
#include "messages/navigation.h"
#include "messages/player.h"
#include "services/localization/localization_service.h"
#include "ui/back_button/ui_message_utils.h"
#include "ui/text/localized_text.h"
#include "ui/text/time_formatter.h"

namespace Velmora {

namespace {

using Offer = ChanceDrummetCard::Offer;

// Tickets are tested first and keep the description of their own card, since CurrencyOf answers
// SoftCurrency for whatever is neither money nor a pack.
std::string DrummetEffectKey(const DrawResult& result) {
    if (DrummetRewardCard::IsTicket(result.reward)) return result.descriptionKey;
    const auto type = DrummetRewardCard::CurrencyOf(result.reward);
    if (type == CurrencyType::Nothing) return "DRUMMET_CARDS_EFFECT";
    return type == CurrencyType::HardCurrency ? "DRUMMET_DIAMOND_EFFECT" : "DRUMMET_CASH_EFFECT";
}

std::string TimeText(std::int64_t seconds) {
    return TimeFormatter::GetTimerToTextCompact(TimeSpan::FromSeconds(static_cast<double>(seconds)));
}

}  // namespace

void ChanceDrummetCard::Describe(Description& card) {
    using Self = ChanceDrummetCard;
    card.Add<&Self::button, &Self::watchAnAdButton, &Self::canvasGroup, &Self::image, &Self::vfx,
             &Self::descriptionText, &Self::freeSign, &Self::greyscaleAlpha>();
}

void ChanceDrummetCard::Show(Offer offer) {
    const bool isAvailable = offer != Offer::Drawn;
    vfx->SetActive(isAvailable);
    descriptionText->SetActive(isAvailable);
    image->SetGrey(!isAvailable);
    canvasGroup->SetOpacity(isAvailable ? 1 : greyscaleAlpha);
    freeSign->SetActive(offer == Offer::Free);
    watchAnAdButton->Object().SetActive(offer == Offer::ForVideo);
}

void ChanceDrummetView::Describe(Description& view) {
    using Self = ChanceDrummetView;
    view.Add<&Self::closeButton, &Self::chanceCard, &Self::drummetCard, &Self::chanceRewardCard,
             &Self::drummetRewardCard, &Self::drawTimer, &Self::introTimeline, &Self::characterModel,
             &Self::chooseCardTrigger, &Self::resetTrigger, &Self::locReadyKey, &Self::locWaitingKey,
             &Self::locDrawUnavailableKey, &Self::backgroundMusic, &Self::ceremonyStart,
             &Self::cardUnavailable, &Self::chanceCardClick, &Self::drummetCardClick>();
}

void ChanceDrummetView::SetupCommunicatorCallback() {
    On<PlayerProxyResponse>([this](const PlayerProxyResponse& response) {
        drummetRewardCard->InitializeHud(response.playerProxy);
    });
    On<DrawAvailabilityResponse>([this](const DrawAvailabilityResponse& response) {
        drawAvailabilityTimestamp = response.nextDrawTimestamp;
        isChanceCardDrawn = response.isChanceCardDrawn;
        isDrummetCardDrawn = response.isDrummetCardDrawn;
        // This is the one place that turns choosing on, both after InitView and after a draw that
        // gave no card.
        SetChoosing(true);
    });
    On<DrawChanceRewardResponse>([this](const auto& response) { OnDrawn(Deck::Chance, response); });
    On<DrawDrummetRewardResponse>([this](const auto& response) { OnDrawn(Deck::Drummet, response); });
    On<ChanceDrummetRewardClaimed>([this](const ChanceDrummetRewardClaimed& claimed) {
        // The second half of a double tap doesn't mean the deck that appears there, and its video.
        if (claimed.isShowCutShort) tapCooldown.ReactivateCooldown();
        // Reset hides the claimed card and restores the character before InitView replays the
        // intro and asks for the new state of the decks.
        Reset();
        InitView();
    });
}

void ChanceDrummetView::OnCreated() {
    closeButton->clicked.Add(this, &ChanceDrummetView::CloseView);
    for (const auto& [card, deck] :
         {std::pair(chanceCard, Deck::Chance), std::pair(drummetCard, Deck::Drummet)}) {
        // Both buttons of a card share one handler: the deck's offer at the moment of the tap
        // decides what happens, not the button that was hit.
        for (Button* button : {&card->DeckButton(), &card->WatchAnAdButton()})
            button->clicked.Add(this, [this, deck] { OnDeckClick(deck); });
    }
    adsHandler.emplace("ChanceDrummetView");
}

void ChanceDrummetView::TransitionIn() {
    musicEvent = AudioService::Post(backgroundMusic);
    AudioService::Post(ceremonyStart);
    // The answer hands the Drummet card the player whose balance a money claim reads.
    Send(PlayerProxyRequest{});
    InitView();
}

void ChanceDrummetView::TransitionOut(ViewActionComplete onOutComplete) {
    // The exchange leaves an empty reference behind, so OnDestroyed doesn't stop the same event a
    // second time.
    AudioService::Stop(std::exchange(musicEvent, {}));
    Send(ClaimDrummetReward{});  // in case another screen has taken over during a reveal
    Reset();
    BaseCommunicatorView::TransitionOut(std::move(onOutComplete));
}

void ChanceDrummetView::OnDestroyed() {
    AudioService::Stop(musicEvent);
    adsHandler.reset();
}

void ChanceDrummetView::InitView() {
    // Switched off before the request goes out: in the other order, an answer that came during
    // Send would be undone.
    SetChoosing(false);
    Send(DrawAvailabilityRequest{});
    introTimeline->SetTime(0);
    introTimeline->Play(Director::AtEnd::Hold);
    introTimeline->Evaluate();
}

void ChanceDrummetView::Reset() {
    chanceRewardCard->Reset();
    drummetRewardCard->Reset();
    // Undoes the mirroring that OnDrawn applies for a Chance card.
    characterModel->GetTransform().SetLocalScale(Vector3(1));
    TriggerCharacter(resetTrigger);
}

void ChanceDrummetView::SetChoosing(bool value) {
    isChoosing = value;
    closeButton->Object().SetActive(value);
}

void ChanceDrummetView::TriggerCharacter(const std::string& trigger) const {
    if (const auto& stage = characterModel->Stage()) stage->GetBelow<Animator>()->SetTrigger(trigger);
}

std::int64_t ChanceDrummetView::Now() {
    return TimeService::UtcNowEpochSeconds();
}

// Once the time has come both decks are free, whatever their drawn flags say. With a timestamp of
// 1000, at 999 one second is left and a deck is Drawn or ForVideo by its flag; at 1000 the
// difference is 0 and it is Free.
Offer ChanceDrummetView::OfferOf(Deck deck) const {
    if (SecondsToFreeDraw() < 1) return Offer::Free;
    return (deck == Deck::Chance ? isChanceCardDrawn : isDrummetCardDrawn) ? Offer::Drawn : Offer::ForVideo;
}

void ChanceDrummetView::OnUpdate() {
    // During a draw and a reveal the decks and the timer keep their last look.
    if (!isChoosing) return;
    chanceCard->Show(OfferOf(Deck::Chance));
    drummetCard->Show(OfferOf(Deck::Drummet));
    if (SecondsToFreeDraw() < 1)
        drawTimer->LocalizeKey(locReadyKey);
    else
        drawTimer->LocalizeKeyWithParameters(locWaitingKey, {TimeText(SecondsToFreeDraw())});
}

void ChanceDrummetView::OnDeckClick(Deck deck) {
    // A refused tap returns before the cooldown is restarted, so tapping on doesn't prolong the
    // wait.
    if (!isChoosing || !IsOpen() || !tapCooldown.IsActionAllowed()) return;
    tapCooldown.ReactivateCooldown();
    switch (OfferOf(deck)) {
        case Offer::Free:
            return SendDrawRequest(deck);
        case Offer::ForVideo:
            return adsHandler->SendPlayVideoAdRequest(UniqueId::Create<Tags::Ad, Tags::ChanceDrummet>(),
                                                      [this, deck](bool isWatched) {
                                                          // The screen may have closed while the video ran, so
                                                          // it is checked again here. A video that wasn't
                                                          // watched draws nothing, and choosing is still on
                                                          // for another try.
                                                          if (isWatched && IsOpen()) SendDrawRequest(deck);
                                                      });
        case Offer::Drawn:
            AudioService::Post(cardUnavailable);
            return Send(DirectNotification{.requestMessage = LocalizationService::GetDynamicValue(
                                               locDrawUnavailableKey, {TimeText(SecondsToFreeDraw())})});
    }
}

void ChanceDrummetView::SendDrawRequest(Deck deck) {
    SetChoosing(false);
    // Worked out when the request leaves, not when the deck was tapped. If 20 seconds were left
    // and the video took 30, the difference is now -10 and the draw goes out as a free one. The
    // value is kept for the reward card, which reports it with the claim.
    isBonusDraw = SecondsToFreeDraw() > 0;
    const auto send = [this](auto request, const std::string& sound) {
        request.isBonusClaim = isBonusDraw;
        Send(std::move(request));
        AudioService::Post(sound);
    };
    deck == Deck::Chance ? send(DrawChanceRewardRequest{}, chanceCardClick)
                         : send(DrawDrummetRewardRequest{}, drummetCardClick);
}

void ChanceDrummetView::OnDrawn(Deck deck, const DrawRewardResponse& response) {
    // No card came, so no reward card will open and no claim will follow. Asking for the
    // availability again is what gives the player back the choice.
    if (!response.result) {
        AudioService::Post(cardUnavailable);
        return Send(DrawAvailabilityRequest{});
    }
    const DrawResult& result = *response.result;
    TriggerCharacter(chooseCardTrigger);
    if (deck == Deck::Chance) {
        chanceRewardCard->ChooseCard(result, result.descriptionKey, isBonusDraw);
        characterModel->GetTransform().SetLocalScale({-1, 1, 1});  // to face the card
    } else {
        drummetRewardCard->ChooseCard(result, DrummetEffectKey(result), isBonusDraw);
        drummetRewardCard->SetReward(result.reward);
    }
}

void ChanceDrummetView::CloseView() {
    // While a draw or a reveal is under way the request to close is ignored, also when it comes
    // from the back button.
    if (isChoosing) Send(ChanceDrummetViewExit{});
}

// A running tutorial takes the press first, then whichever reward card is shown. Only with neither
// does it close the screen.
void ChanceDrummetView::OnAndroidBackButtonPressed(bool isTutorialRunning) {
    if (isTutorialRunning) return UIMessageUtils::SendCloseAppRequest();
    if (chanceRewardCard->IsShown()) return chanceRewardCard->OnAndroidBackButton();
    if (drummetRewardCard->IsShown()) return drummetRewardCard->OnAndroidBackButton();
    CloseView();
}

}  // namespace Velmora
