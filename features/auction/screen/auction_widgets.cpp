/*
 * Implements the widgets that the phases of the auction screen show: speech bubble, wallet,
 * paddles, prices and cards. The wallet display deducts the player's pending bid, while the checks
 * for enough money use the full balance. The hand controller finds a paddle by participant id and
 * passes bids and the crown on to it. The bid press remembers which price the player can have
 * noticed when the finger came down, so that a tap on an outdated price can be refused.
 */
#include "features/auction/screen/auction_widgets.h"

#include "core/ids/consts_filter.h"
#include "core/log/debug_tools.h"
#include "engine/animation/movement.h"
#include "engine/animation/object_tweens.h"
#include "engine/app/application.h"
#include "engine/ui/control.h"
#include "engine/ui/ui_rect.h"
#include "features/auction/auction.h"
#include "messages/locations.h"
#include "messages/player.h"
#include "screens/cards/property_card.h"
#include "screens/currency/get_more_currency_widget.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/auction/auction_price_modules.h"
#include "simulation/modules/cards/card_module.h"
#include "ui/visuals/ui_visual_instance.h"

namespace Velmora {
namespace {

double GameTime() {
    return Application::Current().GetClock().Time();
}

void Bounce(SceneObject& object) {
    // Starts from a fixed 0.7 rather than from the present scale, so repeated bounces do not
    // shrink the object step by step. OutBack overshoots 1 slightly before it settles.
    object.GetTransform().SetLocalScale(Vector3(0.7f));
    ScaleTo(object, Vector3(1), 0.25f).SetEase(Ease::OutBack);
}

}  // namespace

// --- speech bubble ---

void AuctionHouseSpeechBubble::Describe(Description& bubble) {
    using Self = AuctionHouseSpeechBubble;
    bubble.Add<&Self::speechBubble, &Self::speechLabel, &Self::verticalPadding, &Self::minimumWindowHeight,
               &Self::maximumWindowHeight>();
}

void AuctionHouseSpeechBubble::Show() {
    speechBubble->Object().SetActive(true);
    Bounce(speechBubble->Object());
}

void AuctionHouseSpeechBubble::Hide() {
    speechBubble->Object().SetActive(false);
}

void AuctionHouseSpeechBubble::SetSpeechText(const std::string& key, LocalizedText::FormatItems items) {
    // The text goes in first, because the height is measured from it below.
    speechLabel->LocalizeKeyWithParameters(key, std::move(items));
    // The padding is added after clamping, so the limits apply to the text alone. With the default
    // sizes, a text of 100 gives 164 + 20 = 184, one of 200 gives 220, and one of 400 gives 350 +
    // 20 = 370.
    speechBubble->SetHeight(std::clamp(speechLabel->HeightFor(speechLabel->GetRect().Width()),
                                       minimumWindowHeight, maximumWindowHeight) +
                            verticalPadding);
}

// --- wallet ---

void AuctionHouseResourceHudWidget::UpdateTotalBid(std::uint64_t newBid) {
    // Stored before the tween starts, since Committed reports this value as the part of the coins
    // to hold back.
    totalBid = newBid;
    TweenCurrency(CurrencyType::SoftCurrency);
}

// The wallet is asked, not the counter, which may still be on its way.
bool AuctionHouseResourceHudWidget::HasEnoughSoftCurrency(std::uint64_t amount) const {
    // The pending bid is not subtracted, because a new bid replaces it. With 1000 coins and a bid
    // of 400, a raise to 900 is still affordable. Without a player the answer is no.
    return playerProxy && playerProxy->WalletLocked().GetCurrencyAmount(CurrencyType::SoftCurrency) >= amount;
}

bool AuctionHouseResourceHudWidget::HasEnoughHardCurrency(std::uint64_t amount) const {
    return playerProxy && playerProxy->WalletLocked().GetCurrencyAmount(CurrencyType::HardCurrency) >= amount;
}

void AuctionHouseResourceHudWidget::SetGetMoreInteractable(bool interactable) {
    GetMoreSoftCurrencyWidget()->GetButton()->SetInteractable(interactable);
    GetMoreHardCurrencyWidget()->GetButton()->SetInteractable(interactable);
}

// --- hands ---

void BiddingHandWidget::Describe(Description& hand) {
    using Self = BiddingHandWidget;
    hand.Add<&Self::youTag, &Self::highBidCrown, &Self::bidComponent, &Self::paddle, &Self::visualInstance,
             &Self::bidAmountText, &Self::raiseHandAmount, &Self::raiseHandSpeed, &Self::lowerHandSpeed,
             &Self::pauseInAirTime>();
    // Not each hand has a figure, so SetParticipantIcon tests for it.
    hand.AddOptional<&Self::figure>();
}

void BiddingHandWidget::ShowYouTag() {
    youTag->SetActive(true);
    // Makes the paddle findable by this id for as long as the tag is shown; HideYouTag takes the
    // registration back.
    RegisterUniqueIdLocationMessage::Send(ConstsFilter::AuctionHousePlayerPaddle, paddle);
}

void BiddingHandWidget::HideYouTag() {
    // OnDisabled brings the rivals' hands here too. Without this test they would unregister the id
    // that belongs to the player's paddle.
    if (!youTag || !youTag->IsActiveSelf()) return;
    UnregisterUniqueIdLocationMessage::Send(ConstsFilter::AuctionHousePlayerPaddle, paddle);
    youTag->SetActive(false);
}

void BiddingHandWidget::SetParticipantIcon(const UniqueId& id) {
    visualInstance->SetUniqueId(id);
    if (figure) figure->SetUniqueId(id);
}

void BiddingHandWidget::SetBidAmount(std::uint64_t amount) {
    bidAmountText->SetNumber(static_cast<std::int64_t>(amount));
}

void BiddingHandWidget::HideBidComponents() {
    HideBidComponent();
    HideHighBidCrown();
}

void BiddingHandWidget::AnimateHand() {
    // Finishing the old sequence brings the paddle back to rest and runs its OnComplete, so a
    // quick second bid does not start from half way up.
    sequence.Complete();
    sequence =
        GetTweens()
            .NewSequence(this)
            .Append(MoveLocallyTo(*paddle, Axis::Y, raiseHandAmount, raiseHandSpeed).SetEase(Ease::OutBack))
            .AppendInterval(pauseInAirTime)
            .Append(MoveLocallyTo(*paddle, Axis::Y, 0, lowerHandSpeed))
            .OnComplete([this] { HideBidComponent(); });
}

void AuctionHouseBiddingHandController::Describe(Description& controller) {
    controller.Add<&AuctionHouseBiddingHandController::biddingHands>();
}

void AuctionHouseBiddingHandController::InitializeBiddingHands(
    const IPlayerProxy& player, const std::vector<AuctionParticipant>& participants) {
    // Ids from the last auction must not lead to hands that now belong to others.
    biddingHandsByParticipantId.clear();
    for (std::size_t i = 0; i < biddingHands.size(); ++i) {
        BiddingHandWidget& hand = *biddingHands[i];
        // With five hands and three participants, the last two hands are switched off and get no
        // id. Participants beyond the number of hands get none either, and FindHand reports them.
        hand.Object().SetActive(i < participants.size());
        if (i >= participants.size()) continue;
        hand.HideBidComponents();
        // The player's picture comes from the proxy, not from the participant entry; this is why
        // the player has to be first in the list.
        hand.SetParticipantIcon(UniqueId(i == 0 ? player.Picture() : participants[i].picture));
        biddingHandsByParticipantId[participants[i].id] = &hand;
    }
    // A room from before the first login knows the player by another id.
    biddingHandsByParticipantId[player.PlayerId()] = biddingHands.at(0);
    biddingHands[0]->ShowYouTag();
}

Ref<BiddingHandWidget> AuctionHouseBiddingHandController::FindHand(const std::string& participantId,
                                                                   std::string_view asker) const {
    // An unknown id is reported to analytics and yields null, so callers leave out the animation
    // or the crown instead of failing.
    if (biddingHandsByParticipantId.contains(participantId))
        return biddingHandsByParticipantId.at(participantId);
    DebugTools::SendGameErrorAnalytics(
        ErrorCode::BiddingHandERROR,
        Format("[{0}] - Participant with ID {1} does not have a bidding hand", asker, participantId));
    return nullptr;
}

void AuctionHouseBiddingHandController::UpdateBid(const std::string& participantId, std::uint64_t amount) {
    const Ref<BiddingHandWidget> hand = FindHand(participantId, "UpdateBid");
    if (!hand) return;
    hand->SetBidAmount(amount);
    hand->AnimateHand();
    // Has to follow AnimateHand: completing the previous sequence there hides the bid amount, and
    // would hide this one if it were shown earlier.
    hand->ShowBidAmount();
}

void AuctionHouseBiddingHandController::UpdateHighestBidder(const std::string& participantId) {
    // Clears the crowns first, so at most one hand wears it. For an unknown id no hand does.
    HideHighBidCrowns();
    if (const auto hand = FindHand(participantId, "UpdateHighestBidder")) hand->ShowHighBidCrown();
}

void AuctionHouseBiddingHandController::HideHighBidCrowns() {
    for (const auto& hand : biddingHands) hand->HideHighBidCrown();
}

// --- prices ---

void AuctionHouseHighBidComponent::Describe(Description& highBid) {
    using Self = AuctionHouseHighBidComponent;
    highBid.Add<&Self::highBidParticipantIcon, &Self::txtHighBid, &Self::playersMark>();
}

void AuctionHouseHighBidComponent::SetHighBid(const UniqueId& picture, std::uint64_t amount, bool isPlayers) {
    playersMark->SetActive(isPlayers);
    highBidParticipantIcon->SetUniqueId(picture);
    txtHighBid->SetNumber(static_cast<std::int64_t>(amount));
    Bounce(txtHighBid->Object());
}

void AuctionHouseMarketPriceComponent::Describe(Description& market) {
    market.Add<&AuctionHouseMarketPriceComponent::txtMarketPrice>();
}

void AuctionHouseBidPress::Open(std::uint64_t firstPrice) {
    price = firstPrice;
    // Makes the first price count as noticed from the start: even at game time 0 the difference is
    // 0.4, which is not below SecondsToNotice.
    raisedAt = -SecondsToNotice;
}

void AuctionHouseBidPress::Raise(std::uint64_t newPrice) {
    price = newPrice;
    // Starts the span in which a press is taken as meant for the former price.
    raisedAt = GameTime();
    Bounce(Object());
}

void AuctionHouseBidPress::OnPress(PointerEvent&) {
    // Remembers 0 if the raise is too fresh to have been noticed. After a raise to 500 at second
    // 10, a press at 10.2 stores 0 and one at 10.5 stores 500.
    pressedPrice = GameTime() - raisedAt < SecondsToNotice ? 0 : price;
}

bool AuctionHouseBidPress::RefusesTap() {
    // Taking the value out means that each press is judged once. A tap without a recorded press is
    // let through.
    const std::optional<std::uint64_t> seen = std::exchange(pressedPrice, std::nullopt);
    // Pressed at 500 and raised to 600 before the tap, 500 is below 600 and the tap is refused. A
    // stored 0 is refused at any price above 0. The caller must drop the tap when this returns
    // true.
    if (!seen || *seen >= price) return false;
    Bounce(Object());
    return true;
}

// --- cards ---

void AuctionHouseBiddingSlot::Describe(Description& slot) {
    slot.Add<&AuctionHouseBiddingSlot::propertyCard>();
}

void AuctionHouseBiddingSlot::InitializeCard(const std::shared_ptr<GameEntity>& entity) {
    propertyCard->Initialize(entity, CardContext::AuctionHouseDefault);
}

void AuctionHouseRewardSlot::Describe(Description& slot) {
    using Self = AuctionHouseRewardSlot;
    // Describe is static, so the inherited card has to be included by this explicit call.
    AuctionHouseBiddingSlot::Describe(slot);
    slot.Add<&Self::banner, &Self::txtWinState, &Self::winLocString, &Self::loseLocString, &Self::winColor,
             &Self::loseColor>();
}

void AuctionHouseRewardSlot::ShowLotItself() {
    // InitializeCard sets the default context again, so this has to come after it.
    propertyCard->ChangeContext(CardContext::AuctionHousePropertyFirstPurchase);
}

void AuctionHouseRewardSlot::ShowWhatWasSold(const GameEntity& entity, const Auction& auction) {
    // The price rises with each level and each spare card that the player had. What has been reached by now is no
    // upgrade any more.
    const auto& card = entity.Require<CardModule>();
    // Level and spare cards add up: level 3 with 2 copies asks for the price at 5.
    const Currency reached =
        entity.Require<AuctionPriceModule>().CalculateContentPrice(1, card.Level() + card.CopiesCount());
    // If the lot started at 400 and the price reached by now is 400 or more, the card itself is
    // shown; if it is 300, the upgrade view stays. The entity must be part of this auction, or
    // at() throws.
    if (auction.minContentCosts.at(entity.ContentId()) <= reached.amount) ShowLotItself();
}

void AuctionHouseRewardSlot::ShowBanner(const std::string& key, const Color& color) {
    banner->Object().SetActive(true);
    banner->SetColor(color);
    txtWinState->LocalizeKey(key);
}

void AuctionHouseRewardSlot::HideBanner() {
    banner->Object().SetActive(false);
}

}  // namespace Velmora
