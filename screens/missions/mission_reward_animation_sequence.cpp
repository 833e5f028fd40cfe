/*
 * Animates a mission's rewards from their panel to a bar of counters and reports when the show is
 * over. Initialize and InitializeRewards have to run before StartRewardCeremony, which notes the
 * reward types in underWay and sends each but the card pack on its flight. A landing passes the
 * amount to the counter and strikes the type off; the last one, or the end of the card pack's
 * highlight, calls ceremonyComplete. The wallet is only read for the starting amounts, so the
 * counters change the display alone.
 */
#include "screens/missions/mission_reward_animation_sequence.h"

#include "engine/animation/animator.h"
#include "engine/animation/movement.h"
#include "engine/animation/object_tweens.h"
#include "engine/assets/field_kinds.h"
#include "engine/assets/template.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/image.h"
#include "engine/ui/sprites.h"
#include "engine/ui/ui_rect.h"
#include "screens/currency/currency_hud_widget.h"
#include "services/audio/audio_service.h"
#include "ui/flights/flying_prop_visual.h"
#include "ui/text/localized_text.h"

namespace Velmora {

namespace {

constexpr const char* ANIMATOR_START_CEREMONY_TRIGGER = "StartCeremony";

}  // namespace

void MissionCompleteTopBar::Describe(Description& bar) {
    using Self = MissionCompleteTopBar;
    bar.Add<&Self::purses, &Self::furtherPurse, &Self::canvasGroup, &Self::fadingInSpeed>();
    bar.AddOperation<&Self::FadeIn>();
}

// Can run again for a new wallet: purses made earlier are found and reused, and Connect replaces
// their listeners.
void MissionCompleteTopBar::Initialize(const IReadOnlyWallet& wallet) {
    for (const RewardKind& kind : RewardKinds) {
        if (!kind.HasCounter()) continue;
        CurrencyPurse* purse = Find(kind.currency);
        if (!purse) {
            purse = furtherPurse->Instantiate(&Object()).Get<CurrencyPurse>().TryGet();
            // Find looks purses up by this field, so it must be set for landings to reach the new
            // purse.
            purse->currency = kind.currency;
            purses.emplace_back(purse);
        }
        purse->icon->SetSprite(FindSprite(kind.picture));
        Connect(*purse, wallet.GetCurrencyAmount(kind.currency));
    }
}

CurrencyPurse* MissionCompleteTopBar::Find(CurrencyType::Enum currency) const {
    const auto purse = std::ranges::find(purses, currency, [](const auto& each) { return each->currency; });
    return purse != purses.end() ? purse->TryGet() : nullptr;
}

// The counter holds only what was gained and the text adds the start: from 120 with 30 gained it
// runs from 120 to 150.
void MissionCompleteTopBar::Connect(CurrencyPurse& purse, std::uint64_t start) {
    const auto show = [&purse, start](std::uint64_t gained) {
        purse.text->Localize({std::to_string(start + gained)});
    };
    // The old listener goes before the reset, or it could write the old start once more; show(0)
    // then writes the new one, since the reset came before the new listener.
    purse.counter.onValueUpdated.RemoveAll(this);
    purse.counter.SetNumber(0);
    purse.counter.onValueUpdated.Add(this, show);
    show(0);
}

void MissionCompleteTopBar::UpdateCurrency(RewardType type, std::uint64_t gained) {
    if (CurrencyPurse* purse = Find(RewardKindOf(type).currency)) purse->counter.TweenNumber(gained);
}

UiRect& MissionCompleteTopBar::GetDestination(RewardType type) const {
    const CurrencyPurse* purse = Find(RewardKindOf(type).currency);
    // A currency without a purse flies to the first one, so at least one purse must exist.
    return *(purse ? *purse : *purses.front()).icon->Object().GetRect();
}

void MissionCompleteTopBar::FadeIn() {
    canvasGroup->SetOpacity(0);
    // The duration is the inverse of the speed, which must be above zero: a speed of 2 fades in
    // over half a second.
    GetTweens().To(canvasGroup, &CanvasGroup::Opacity, &CanvasGroup::SetOpacity, 1.0f, 1 / fadingInSpeed);
}

void MissionRewardAnimationSequence::Describe(Description& sequence) {
    using Self = MissionRewardAnimationSequence;
    sequence
        .Add<&Self::flyinObjectMaxDuration, &Self::waitForHighlightDuration, &Self::cardPackHiglightDuration,
             &Self::endindScale, &Self::currencyWoosh, &Self::moneyCollect, &Self::cardPackCollect>();
    sequence.AddOptional<&Self::disableUIAnimator>();
    sequence.Add<&Self::missionCompleteTopHud, &Self::cardPackHighlight, &Self::dummyCapsule,
                 &Self::dummyCapsuleRedDot>();
}

void MissionRewardAnimationSequence::Initialize(const IReadOnlyWallet& wallet) {
    missionCompleteTopHud->Initialize(wallet);
    for (const auto& extra : {cardPackHighlight, dummyCapsule, dummyCapsuleRedDot}) extra->SetActive(false);
}

void MissionRewardAnimationSequence::InitializeRewards(RewardTotals totals,
                                                       RewardComponent::Anchors anchors) {
    rewards = std::move(totals);
    rewardsSceneObjects = std::move(anchors);
}

void MissionRewardAnimationSequence::DisableAnimator() {
    if (disableUIAnimator) disableUIAnimator->SetEnabled(false);
}

// A pack never lands: with one among the rewards its highlight ends the sequence.
void MissionRewardAnimationSequence::StartRewardCeremony() {
    isPlaying = true;
    if (disableUIAnimator) disableUIAnimator->SetTrigger(ANIMATOR_START_CEREMONY_TRIGGER);
    underWay.clear();
    // Filled before the first flight starts, so that an early landing can't empty the set and
    // finish too soon.
    for (const auto& [type, amount] : rewards) underWay.insert(type);
    if (underWay.empty()) return Finish();
    for (const auto& [type, amount] : rewards) {
        if (type != RewardType::CardPack) Fly(type);
    }
    if (!rewards.contains(RewardType::CardPack)) return;
    // CardPack stays in underWay, so landings can't end the show. With the default durations the
    // highlight ends it after 0.5 + 1.2 = 1.7 seconds.
    GetTweens()
        .NewSequence(this)
        .AppendInterval(waitForHighlightDuration)
        .AppendCallback([this] {
            cardPackHighlight->SetActive(true);
            PunchScale(*cardPackHighlight, Vector3(0.25f), 0.4f);
            AudioService::Post(cardPackCollect);
        })
        .AppendInterval(cardPackHiglightDuration)
        .OnComplete([this] { Finish(); });
}

void MissionRewardAnimationSequence::Fly(RewardType type) {
    // Gacha coins fly to the capsule instead of a purse; it pops up only if it isn't there yet.
    if (IsGachaCoin(type) && !dummyCapsule->IsActiveSelf()) {
        dummyCapsule->SetActive(true);
        PunchScale(*dummyCapsule, Vector3(0.25f), 0.25f);
    }
    SceneObject& anchor = *rewardsSceneObjects.at(type);
    anchor.SetParent(&Object());  // which fills the canvas, as a flight needs
    anchor.SetActive(true);
    FlyingPropVisual& prop = *anchor.Get<FlyingPropVisual>();
    prop.autoDestroy = false;
    prop.SetRewardType(type);
    // Read after the change of parent, because the position is relative to the parent.
    prop.SetOriginPosition(anchor.GetRect()->AnchoredPosition());
    prop.SetDestination(IsGachaCoin(type) ? *dummyCapsule->GetRect()
                                          : missionCompleteTopHud->GetDestination(type));
    prop.SetMaximumDuration(flyinObjectMaxDuration);
    prop.SetScaleChange(endindScale);
    prop.onDestinationReachedRewardCallback.Add(this, &MissionRewardAnimationSequence::OnLanded);
    // A flight that runs out of time reports nothing.
    GetTweens().DelayedCall(this, flyinObjectMaxDuration, [this, type] { OnLanded(type); });
    AudioService::Post(currencyWoosh);
}

void MissionRewardAnimationSequence::OnLanded(RewardType type) {
    // A flight can report both through its callback and through the timer; only the first report
    // finds the type and counts.
    if (underWay.erase(type) == 0) return;
    AudioService::Post(IsGachaCoin(type) ? cardPackCollect : moneyCollect);
    if (IsGachaCoin(type)) dummyCapsuleRedDot->SetActive(true);
    missionCompleteTopHud->UpdateCurrency(type, rewards.at(type));
    if (underWay.empty()) Finish();
}

void MissionRewardAnimationSequence::Finish() {
    // The flag falls before the callback, so a callback that starts the sequence again keeps it
    // raised.
    if (std::exchange(isPlaying, false) && ceremonyComplete) ceremonyComplete();
}

}  // namespace Velmora
