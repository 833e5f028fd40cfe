/*
 * Reveals a drawn card, takes the player's claim and reports its end to the view. ChooseCard fills
 * the card and starts its timeline; the claim click starts a countdown, and either its end or a
 * later tap leads to RewardClaimed. The Drummet card adds the grant of the reward and its display:
 * tickets and packs end the claim at once, while money flies to the counter of the HUD widget and
 * is added there on landing. Reset must bring back the hidden state before the next card,
 * whichever way the claim ended.
 */
#include "features/board/decks/screen/reward_card.h"

#include "core/analytics/analytics_message.h"
#include "engine/animation/director.h"
#include "engine/assets/field_kinds.h"
#include "engine/assets/template.h"
#include "engine/ui/control.h"
#include "engine/ui/field_kinds.h"
#include "features/board/decks/screen/chance_drummet_hud_widget.h"
#include "features/board/decks/screen/chance_drummet_icon.h"
#include "messages/analytics_events.h"
#include "messages/player.h"
#include "services/audio/audio_service.h"
#include "simulation/entities/reward_kind.h"
#include "ui/flights/flying_prop_visual.h"
#include "ui/text/localized_text.h"
#include "ui/views/base_view.h"

namespace Velmora {

void RewardCard::Describe(Description& card) {
    using Self = RewardCard;
    card.Add<&Self::flavorText, &Self::effectText, &Self::iconInstance, &Self::claimButton,
             &Self::cardTimeline, &Self::claimRewardTimer, &Self::claimButtonClicked>();
}

void RewardCard::OnCreated() {
    // OnClaimRewardClick is virtual, so on a Drummet card this click runs the override, which
    // calls the base version first.
    claimButton->clicked.Add(this, &RewardCard::OnClaimRewardClick);
}

void RewardCard::ChooseCard(const DrawResult& result, const std::string& effectKey, bool isBonus) {
    cdrCardId = result.cardId.RawValue();
    isBonusClaim = isBonus;
    cardTimeline->Object().SetActive(true);
    cardTimeline->SetTime(0);
    cardTimeline->Play(Director::AtEnd::Hold);
    cardTimeline->Evaluate();
    flavorText->LocalizeKey(result.flavourKey);
    effectText->LocalizeKeyWithParameters(effectKey, {std::to_string(result.reward.value)});
    iconInstance->SetUniqueId(UniqueId(result.imageId));
}

bool RewardCard::IsShown() const {
    return cardTimeline->Object().IsActiveSelf();
}

void RewardCard::Reset() {
    cardTimeline->Stop();
    cardTimeline->Object().SetActive(false);
    claimButton->Object().SetActive(true);
    // Drops a running countdown, so that a card which has been put away can't report a claim
    // later.
    finalizeClaimRewardTimer.reset();
}

// Stands for a click on the claim button, but only once the reveal has played to its end and while
// the button is still there, that is, before the claim.
void RewardCard::OnAndroidBackButton() {
    if (cardTimeline->Time() >= cardTimeline->Length() && claimButton->Object().IsActive())
        claimButton->Click();
}

void RewardCard::OnClaimRewardClick() {
    AudioService::Post(claimButtonClicked);
    claimButton->Object().SetActive(false);
    // From here on, a value in the timer also means that a claim is under way.
    finalizeClaimRewardTimer = claimRewardTimer;
}

void RewardCard::OnUpdate() {
    if (finalizeClaimRewardTimer &&
        (*finalizeClaimRewardTimer -= Application::Current().GetClock().DeltaTime()) <= 0)
        RewardClaimed();
}

void RewardCard::OnClick(PointerEvent&) {
    constexpr double DoubleTapSeconds = 0.4;  // on "Claim"
    // The timer counts down, so with a claimRewardTimer of 4 a tap works only below 3.6, more than
    // 0.4 seconds after the claim. The second tap of a double tap on the button is thus ignored.
    if (finalizeClaimRewardTimer && *finalizeClaimRewardTimer < claimRewardTimer - DoubleTapSeconds)
        RewardClaimed(true);
}

void RewardCard::RewardClaimed(bool isShowCutShort) {
    // Cleared first, so that neither the next update nor another tap reports the same claim again.
    finalizeClaimRewardTimer.reset();
    AnalyticsMessage::Send(std::make_shared<AnalyticsChanceDrummetClaimed>(cdrCardId, isBonusClaim));
    Bus().Send(ChanceDrummetRewardClaimed{.isShowCutShort = isShowCutShort});
}

// --- Drummet ---

void DrummetCardRewardContainer::Describe(Description& container) {
    using Self = DrummetCardRewardContainer;
    container.Add<&Self::flyingPropVisualBlueprint, &Self::flyingMaxDuration, &Self::rewardIcon,
                  &Self::rewardText>();
}

void DrummetCardRewardContainer::DisplayReward(std::uint64_t amount) {
    rewardIcon->SetActive(true);
    rewardText->Localize({std::to_string(amount)});
}

void DrummetCardRewardContainer::HideReward() {
    rewardIcon->SetActive(false);
}

SceneObject& DrummetCardRewardContainer::InstantiateFlyingVfx(const UiRect& destination,
                                                              std::uint64_t amount) {
    SceneObject& sky = Object().GetAbove<BaseView>()->Object();
    const auto placeOf = [&](const Component& component) {
        // The visual becomes a child of the view's object, so both ends of the flight are
        // converted from world positions into that object's space.
        return Vector2(sky.GetTransform().PointToLocal(component.GetTransform().Position()));
    };
    FlyingPropVisual& prop = *flyingPropVisualBlueprint->Instantiate(&sky).Get<FlyingPropVisual>();
    prop.SetOriginPosition(placeOf(*this));
    prop.MoveToOrigin();
    prop.SetDestination(placeOf(destination));
    prop.SetMaximumDuration(flyingMaxDuration);
    FlyingPropVisualExtensions::Localize(prop, std::to_string(amount));
    return prop.Object();
}

void DrummetRewardCard::Describe(Description& card) {
    using Self = DrummetRewardCard;
    RewardCard::Describe(card);
    card.Add<&Self::hudWidget, &Self::softCurrencyReward, &Self::hardCurrencyReward, &Self::cardPackReward,
             &Self::characterModel>();
}

bool DrummetRewardCard::IsTicket(const Reward& reward) {
    return IsGachaCoin(RewardKindOf(reward.id).type);
}

CurrencyType::Enum DrummetRewardCard::CurrencyOf(const Reward& reward) {
    const RewardKind& kind = RewardKindOf(reward.id);
    // Whatever is neither money nor a pack falls back to soft currency, which is why callers ask
    // IsTicket before they rely on this.
    return kind.IsMoney() || kind.type == RewardType::CardPack ? kind.currency : CurrencyType::SoftCurrency;
}

DrummetCardRewardContainer& DrummetRewardCard::Container() const {
    const auto type = CurrencyOf(generatedReward);
    if (type == CurrencyType::Nothing) return *cardPackReward;
    return type == CurrencyType::HardCurrency ? *hardCurrencyReward : *softCurrencyReward;
}

void DrummetRewardCard::SetReward(const Reward& reward) {
    generatedReward = reward;
    // A ticket has no container of its own to show.
    if (!IsTicket(reward)) Container().DisplayReward(reward.value);
}

void DrummetRewardCard::OnClaimRewardClick() {
    RewardCard::OnClaimRewardClick();
    MessageCommunicator& bus = Bus();
    bus.Send(ClaimDrummetReward{});
    // The base method has just started the countdown; RewardClaimed clears it, so a ticket's claim
    // ends without a wait.
    if (IsTicket(generatedReward)) return RewardClaimed();

    const auto type = CurrencyOf(generatedReward);
    if (type == CurrencyType::Nothing) {
        // Stays hidden until Reset shows the character again.
        characterModel->SetActive(false);
        bus.Send(PreloadCardPackOpeningCeremony{.numPacksToOpen = static_cast<int>(generatedReward.value)});
        return RewardClaimed();
    }
    const UiRect& counter = hudWidget->Show(type, player->WalletLocked().GetCurrencyAmount(type));
    visualFlyingCurrency = &Container().InstantiateFlyingVfx(counter, generatedReward.value);
    Container().HideReward();
    // Tells OnUpdate that a flight is awaited, as an empty visualFlyingCurrency alone could also
    // mean that none was started.
    claimingCurrencyReward = true;
}

void DrummetRewardCard::OnUpdate() {
    // The reference turns empty when the visual destroys itself on landing. Until then the
    // exchange isn't evaluated and the flag survives; afterwards it clears the flag, so the amount
    // is added once. This comes before the base update, which may end the claim and so lead to a
    // Reset.
    if (!visualFlyingCurrency && std::exchange(claimingCurrencyReward, false))
        hudWidget->AddCurrency(generatedReward.value);
    RewardCard::OnUpdate();
}

void DrummetRewardCard::Reset() {
    RewardCard::Reset();
    hudWidget->Hide();
    for (const auto& container : {softCurrencyReward, hardCurrencyReward, cardPackReward})
        container->HideReward();
    // A tap can end the claim while the money is still in the air.
    if (visualFlyingCurrency) visualFlyingCurrency->Destroy();
    characterModel->SetActive(true);
    // Left set, it would make the next update take the destroyed visual for a landing and add the
    // amount after the claim is over.
    claimingCurrencyReward = false;
}

}  // namespace Velmora
