/*
 * Runs the screen of the week's rewards as a small state machine. It asks for the reward provider
 * and the player by message and stays in Initialization until both have answered, then plays the
 * intro in Transition. The end of the intro leads to ReadyToClaim or, without a reward, to
 * WaitingForNextDay with its countdown. A claim, made here or in the popup for the doubled reward,
 * ends in ShowReward, which flies a currency to its counter and then closes the view. A reset
 * while waiting starts the round again with the proxies already held.
 */
#include "features/board/start_square/screen/orvane_view.h"

#include "core/actions/game_action_message.h"
#include "core/ids/consts_filter.h"
#include "core/time/time_service.h"
#include "engine/assets/field_kinds.h"
#include "engine/ui/control.h"
#include "engine/ui/field_kinds.h"
#include "features/board/start_square/orvane_reward_handler.h"
#include "features/board/start_square/screen/orvane_ad_double_rewards_popup.h"
#include "features/board/start_square/screen/orvane_intro_animation.h"
#include "messages/board_status.h"
#include "messages/dialogs.h"
#include "messages/player.h"
#include "screens/ceremonies/feature_ceremonies.h"
#include "services/audio/audio_service.h"
#include "services/localization/localization_service.h"
#include "simulation/entities/equivalences.h"
#include "ui/text/localized_text.h"
#include "ui/text/time_formatter.h"

namespace Velmora {

namespace {

using enum OrvaneStateType;

constexpr const char* REMAINING_LOCALIZATION_KEY = "ORVANE_MESSAGE_REMAINING";
constexpr const char* CLAIMED_LOCALIZATION_KEY = "ORVANE_MESSAGE_CLAIMED";

}  // namespace

void OrvaneView::Describe(Description& view) {
    using Self = OrvaneView;
    view.Add<&Self::viewRewards, &Self::claimRewardPopup, &Self::introAnimation, &Self::screenTapButton,
             &Self::closeButton, &Self::header, &Self::remainingTimeDisplay, &Self::remainingTimeText,
             &Self::currencyWidgets, &Self::rewardAnimationPanel, &Self::rewardAnimationSettings,
             &Self::buttonPress1, &Self::rewardArrived>();
}

void OrvaneView::SetupCommunicatorCallback() {
    // The two answers may come in either order. Both call TryBegin, which does nothing until the
    // second one is there.
    On<OrvaneProviderProxyResponse>([this](const OrvaneProviderProxyResponse& response) {
        proxy = response.provider;
        TryBegin();
    });
    On<PlayerProxyResponse>([this](const PlayerProxyResponse& response) {
        playerProxy = response.playerProxy;
        TryBegin();
    });
    On<OrvaneRemainingTimeResponse>([this](const OrvaneRemainingTimeResponse& response) {
        // The span is turned into a fixed moment, so the countdown follows the clock without
        // asking again. It must be set before the display is shown, because OnUpdate reads it
        // whenever the display is active.
        nextDay = TimeService::UtcNowTime() + response.remainingTime;
        remainingTimeDisplay->SetActive(state == WaitingForNextDay);
    });
    // A reward that is on offer stays the same over midnight, and so does a video watched for it.
    On<OrvaneReset>([this] {
        if (isLeaving || state != WaitingForNextDay) return;
        // TryBegin refuses to start from another state, so the view has to go back to
        // Initialization first.
        SwitchState(Initialization);
        TryBegin();
    });
}

void OrvaneView::OnCreated() {
    screenTapButton->clicked.Add(this, &OrvaneView::OnScreenTap);
    closeButton->clicked.Add(this, &OrvaneView::CloseView);
    viewRewards->dayTapped.Add(this, &OrvaneView::OnDayTap);
    claimRewardPopup->onRewardClaimed.Add(this, &OrvaneView::ShowReward);
    // The popup reports the watched video before the claim, so today's card can already show the
    // doubled reward.
    claimRewardPopup->onAdWatched.Add(this, [this] { viewRewards->SetDoubleRewards(*proxy); });
    rewardAnimationPanel->InitializeAnimation(rewardAnimationSettings);
    SwitchState(Initialization);
}

void OrvaneView::TransitionIn() {
    ceremonyCommunicationComponent.Initialize<OrvaneCeremony>(Object(), [](OrvaneCeremony&) {});
    Send(OrvaneProviderProxyRequest{});
    Send(PlayerProxyRequest{});
}

void OrvaneView::SwitchState(OrvaneStateType next) {
    // The state is stored first because the lines below derive from it what is visible.
    state = next;
    viewRewards->Object().SetActive(state != Initialization);
    currencyWidgets->SetActive(state != Initialization);
    screenTapButton->Object().SetActive(state == Transition || state == ReadyToClaim);
    header->SetActive(state == ReadyToClaim);
    closeButton->Object().SetActive(state == WaitingForNextDay);
    // The countdown stays hidden until the remaining time arrives. Hiding comes before the
    // request, so that an answer given at once is not hidden again.
    remainingTimeDisplay->SetActive(false);
    if (state == WaitingForNextDay) Send(OrvaneRemainingTimeRequest{});
}

void OrvaneView::TryBegin() {
    // Also keeps a repeated answer from starting the intro a second time, since the state has left
    // Initialization by then.
    if (!proxy || !playerProxy || state != Initialization) return;
    SwitchState(Transition);
    for (const auto type : {CurrencyType::SoftCurrency, CurrencyType::HardCurrency})
        rewardAnimationPanel->InitializeCurrency(CurrencyEquivalence::ConvertToUniqueId(type),
                                                 playerProxy->WalletLocked().GetCurrencyAmount(type));
    rewardIndex = proxy->CurrentRewardIndex();
    viewRewards->Initialize(*proxy, !proxy->HasAvailableReward());
    introAnimation->Play([this] {
        if (!proxy) return;
        viewRewards->Initialize(*proxy, !proxy->HasAvailableReward());  // midnight may have passed
        viewRewards->AnimateArrow();
        SwitchState(proxy->HasAvailableReward() ? ReadyToClaim : WaitingForNextDay);
    });
}

std::string OrvaneView::RemainingTimeText() const {
    // If the next day began 5 seconds ago and no reset has come yet, this shows zero and not a
    // negative time.
    return TimeFormatter::GetTimerToTextCompact(std::max(TimeSpan(), *nextDay - TimeService::UtcNowTime()));
}

void OrvaneView::OnUpdate() {
    if (remainingTimeDisplay->IsActiveSelf())
        remainingTimeText->LocalizeKeyWithParameters(REMAINING_LOCALIZATION_KEY, {RemainingTimeText()});
}

void OrvaneView::OnScreenTap() {
    // During the intro a tap claims nothing. Skip runs the intro's callback, which picks the next
    // state.
    if (state == Transition) return introAnimation->Skip();
    // Hidden before the claim, so that a second tap or the back button cannot claim again.
    screenTapButton->Object().SetActive(false);
    header->SetActive(false);
    AudioService::Post(buttonPress1);
    if (proxy->AreDoubleRewardsAvailable()) return claimRewardPopup->Show(*proxy);
    const Reward reward = proxy->CurrentReward().singleReward;
    proxy->ClaimCurrentReward(reward, [&] { ShowReward(reward); });
}

void OrvaneView::OnDayTap(OrvaneRewardStatus status) {
    // The countdown's text is what an unclaimed day answers with, so taps count just while it is
    // shown.
    if (isLeaving || !remainingTimeDisplay->IsActiveSelf()) return;
    if (status == OrvaneRewardStatus::Claimed)
        return DirectNotification::SendDefault(CLAIMED_LOCALIZATION_KEY);
    Send(DirectNotification{.requestMessage = remainingTimeText->Text()});
}

void OrvaneView::ShowReward(const Reward& reward) {
    GameActionMessage::Broadcast<Tags::Collect>(Communicator(), {ConstsFilter::OrvaneReward});
    const auto type = CurrencyOfDailyReward(reward.id);
    // Other rewards, such as card packs, have no counter here to fly to, so the view closes at
    // once.
    if (type != CurrencyType::SoftCurrency && type != CurrencyType::HardCurrency) return CloseView();

    isLeaving = true;
    const UniqueId counter = CurrencyEquivalence::ConvertToUniqueId(type);
    rewardAnimationPanel->ExecuteAnimation(
        viewRewards->GetRewardAnchor(rewardIndex), counter, reward.value, [this, counter, type] {
            // Sets the counter to what the wallet really holds once the flight has landed.
            rewardAnimationPanel->InitializeCurrency(counter,
                                                     playerProxy->WalletLocked().GetCurrencyAmount(type));
            AudioService::Post(rewardArrived);
            CloseView();
        });
}

void OrvaneView::CloseView() {
    // Set before the closing starts, so that a midnight reset does not replay the intro on a view
    // that is going away.
    isLeaving = true;
    ceremonyCommunicationComponent.CompleteAndUnregisterCeremony();
    if (IsOpen()) Close();
}

void OrvaneView::OnAndroidBackButtonPressed(bool) {
    // Back stands for the tap that claims, as long as that tap has not been made. While the
    // countdown runs it closes the view, and during the intro it does nothing.
    if (state == ReadyToClaim && screenTapButton->Object().IsActive()) OnScreenTap();
    if (state == WaitingForNextDay) CloseView();
}

}  // namespace Velmora
