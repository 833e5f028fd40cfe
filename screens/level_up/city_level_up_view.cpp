/*
 * Stages the ceremony for a new city level. The view first gathers the entities behind the level's
 * rewards and the player proxy, then plays itself in. If the level opened something, cards present
 * it and their continue button collects; otherwise the player presses the panel's own button. Both
 * ways end in the panel's Collect, which reveals the hidden amounts, some at once and some when
 * their coins land. Once nothing is hidden, the panel calls back into the view, which fades out
 * and announces its exit once.
 */
#include "screens/level_up/city_level_up_view.h"

#include <algorithm>

#include "core/messaging/message_service.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/control.h"
#include "engine/ui/label.h"
#include "engine/ui/stage_image.h"
#include "messages/currency.h"
#include "messages/entities.h"
#include "messages/input_blocking.h"
#include "messages/player.h"
#include "screens/ceremonies/city_level_up_ceremony.h"
#include "screens/ceremonies/presentation.h"
#include "screens/level_up/city_level_up_cards_showcase.h"
#include "screens/rewards/reward_flight.h"
#include "services/audio/audio_service.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/rewards/reward_module.h"
#include "ui/frames/view_frame.h"

namespace Velmora {

namespace {

// A level without a reward module yields an empty list, so callers can loop over it or sum it
// without a null check.
std::vector<Reward> RewardsOf(const CityLevelUpViewData& level) {
    return level.rewardModule ? level.rewardModule->Rewards() : std::vector<Reward>();
}

}  // namespace

void CityLevelUpShowRewardsComponent::Describe(Description& panel) {
    using Self = CityLevelUpShowRewardsComponent;
    panel.Add<&Self::previousCityLevel, &Self::newCityLevel, &Self::rewards,
              &Self::softCurrencyFlyingPropTarget, &Self::hardCurrencyFlyingPropTarget,
              &Self::collectButton>();
}

void CityLevelUpShowRewardsComponent::Initialize(const CityLevelUpViewData& level,
                                                 std::function<void()> onClose) {
    // For city level 5 the panel shows 4 and 5.
    previousCityLevel->SetText(std::to_string(level.cityLevel - 1));
    newCityLevel->SetText(std::to_string(level.cityLevel));
    rewards->Initialize(RewardsOf(level));
    // One total for each reward type. An entry stays here until Reveal takes it out, and an empty
    // map is the signal to close.
    hidden = SumRewards(RewardsOf(level));
    // Card packs leave the map at once, so no Reveal transaction is ever sent for them.
    hidden.erase(RewardType::CardPack);
    onCloseShowRewardsComponent = std::move(onClose);
    collectButton->clicked.Add(this, &CityLevelUpShowRewardsComponent::Collect);
}

void CityLevelUpShowRewardsComponent::OnAndroidBackButtonPressed() {
    Presentation::ClickIfUsable(collectButton);
}

void CityLevelUpShowRewardsComponent::HideButton() {
    collectButton->Object().SetActive(false);
}

// With 100 soft currency and 20 experience hidden, the experience is revealed at once and the
// callback waits until the coins land. With soft and hard currency both in flight, the later
// arrival calls it.
void CityLevelUpShowRewardsComponent::Collect() {
    // This comes first, so that a second press can't start the same flights again while their
    // amounts are still hidden.
    HideButton();
    for (const RewardKind& kind : RewardKinds) {
        // There are counters of these two.
        if (kind.type != RewardType::SoftCurrency && kind.type != RewardType::HardCurrency) Reveal(kind.type);
    }
    // Without a flight no arrival would ever call the callback, so it is called here.
    if (hidden.empty()) return onCloseShowRewardsComponent();
    Fly(RewardType::SoftCurrency, *softCurrencyFlyingPropTarget);
    Fly(RewardType::HardCurrency, *hardCurrencyFlyingPropTarget);
}

// A type the level doesn't give, or one that is already revealed, has no entry and starts no
// flight.
void CityLevelUpShowRewardsComponent::Fly(RewardType type, const UiRect& counter) {
    if (!hidden.contains(type)) return;
    // It runs after Fly has returned, so it holds the type by value. Reveal must come before the
    // test, because it is what empties the map.
    const auto onArrived = [this, type] {
        AudioService::Post("Evt_Coin");
        Reveal(type);
        if (hidden.empty()) onCloseShowRewardsComponent();
    };
    FlyReward(*this, *rewards->GetAnimationAnchors().at(type), counter, {.onArrived = onArrived});
}

// Extracting the entry makes a second call for the same type do nothing, so no amount is revealed
// twice, whether Collect, an arrival or RevealAll gets there first.
void CityLevelUpShowRewardsComponent::Reveal(RewardType type) {
    const auto money = hidden.extract(type);
    if (!money) return;
    MessageCommunicator& communicator = Bus();
    communicator.Send(Synchronous(TransactionRequest{
        .transaction = {TransactionTypes::Reveal, money.mapped(), RewardKindOf(type).currency}}));
    // The counters animate on this message, so it follows the transaction that changes what they
    // show.
    communicator.Broadcast(UpdateDisplayedCurrency{});
}

// Each Reveal removes the entry it is given, which ends the loop. The type is passed by value and
// so outlives its entry.
void CityLevelUpShowRewardsComponent::RevealAll() {
    while (!hidden.empty()) Reveal(hidden.begin()->first);
}

// --- the view ---

void CityLevelUpView::Describe(Description& view) {
    using Self = CityLevelUpView;
    view.Add<&Self::showRewardsComponent, &Self::cardsShowcaseComponent, &Self::ceremonyCurrencyWidget,
             &Self::mrFendrake, &Self::tempCityLevelWidget, &Self::tempCityLevelValue,
             &Self::openAudioEvent>();
    // The fade-out can report its end through this operation as well as through the state
    // behaviour below.
    view.AddOperation<&Self::OnFadeOutComplete>();
}

void CityLevelUpView::SetupCommunicatorCallback() {
    On<UpdateDisplayedCurrency>([this] { ceremonyCurrencyWidget->AnimateCurrencies(); });
}

void CityLevelUpView::TransitionIn() {
    // Fetching the ceremony also lets touches through.
    link.Initialize<CityLevelUpCeremony>(Object(), [this](const auto&) { link.UnregisterCallback(); });
    CeremonyInputBlockerProxy::DeactivateBlocker();
    // The old level stands in the temporary widget until the answers are in and Start hides it.
    tempCityLevelValue->SetText(std::to_string(viewData.cityLevel - 1));
    showRewardsComponent->Initialize(viewData, [this] { Leave(); });
    AudioService::Post(openAudioEvent);

    std::vector<UniqueId> ids;
    for (const Reward& reward : RewardsOf(viewData)) ids.push_back(reward.id);
    answers.Ask(RequestEntities(ids), [this](const GameEntityByIdResponse& response) {
        for (const GameEntityPtr& entity : response.content) {
            const bool wasOpen = std::ranges::count(viewData.openBefore, entity->ContentId()) > 0;
            // Only what the level itself opened counts as news. If all entities were open before
            // or can't be shown as cards, the list stays empty and the collect button remains.
            if (!wasOpen && CityLevelUpCardsShowcaseComponent::CanShow(*entity)) news.push_back(entity);
        }
    });
    answers.Ask(PlayerProxyRequest{}, [this](const auto& response) {
        ceremonyCurrencyWidget->SetPlayerProxy(response.playerProxy);
    });
    // Start decides by whether there is news, so it must not run before the entities have arrived.
    answers.WhenAllAnswered([this] { Start(); });
}

void CityLevelUpView::Start() {
    tempCityLevelWidget->SetActive(false);
    Object().Get<ViewFrame>()->PlayIn();
    Object().Get<Animator>()->SetTrigger("TransitionIn");
    mrFendrake->Object().SetActive(true);
    mrFendrake->Stage()->GetBelow<Animator>()->SetTrigger("Presentation");
    if (news.empty()) return;
    // The showcase's continue button will call Collect, so the panel's button must not offer it
    // earlier.
    showRewardsComponent->HideButton();
    StartRoutine(*this, PresentNews());
}

// The showcase takes the press while it is open, otherwise the panel does. Before Start the
// temporary widget is still active and the press is dropped.
void CityLevelUpView::OnAndroidBackButtonPressed(bool) {
    if (cardsShowcaseComponent->IsActiveAndEnabled())
        cardsShowcaseComponent->OnAndroidBackButtonPressed();
    else if (!tempCityLevelWidget->IsActiveSelf())
        showRewardsComponent->OnAndroidBackButtonPressed();
}

Routine CityLevelUpView::PresentNews() {
    constexpr double MedalSeconds = 1.6;
    co_await Seconds(MedalSeconds);
    Object().Get<Animator>()->SetTrigger("PresentNews");
    cardsShowcaseComponent->Object().SetActive(true);
    // The money stays hidden while the cards are shown; continuing is what sends it flying.
    cardsShowcaseComponent->Initialize(news, [this] { showRewardsComponent->Collect(); });
    cardsShowcaseComponent->PlayCardShowcaseSequence();
}

// The counters get a moment to count up.
void CityLevelUpView::Leave() {
    // This only starts the animation. The exit is announced by OnFadeOutComplete, when the
    // animation reports its end.
    Object().Get<Animator>()->SetTrigger("TransitionOut");
}

void CityLevelUpView::OnFadeOutComplete() {
    // Both reports of the fade-out may arrive; the flag lets the first through and drops the rest.
    if (!std::exchange(hasExited, true)) Broadcast(CityLevelUpViewExit{.cityLevel = viewData.cityLevel});
}

// Another screen may have taken its place before the player collected.
void CityLevelUpView::DestroyView() {
    // Amounts not yet collected or still in flight are revealed here, or the counters would go on
    // leaving them out.
    showRewardsComponent->RevealAll();
    cardsShowcaseComponent->RecycleCards();
    link.CompleteAndUnregisterCeremony();
}

void CityLevelUpStateMachineBehaviour::OnStateExited(Animator& animator) {
    if (const auto view = animator.Object().Get<CityLevelUpView>()) view->OnFadeOutComplete();
}

}  // namespace Velmora
