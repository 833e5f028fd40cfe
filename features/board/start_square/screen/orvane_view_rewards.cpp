/*
 * Draws the week as a row of day cards with an arrow that runs to the day in question. The strip's
 * Initialize turns the provider's next index into a status for each day and hands every card its
 * reward; the card then shows or hides its parts to match. It also works out where the arrow
 * belongs, so it has to run before AnimateArrow. ShowReward fills in the reward alone, which lets
 * SetDoubleRewards change the picture and amount of today's card without touching its status.
 */
#include "features/board/start_square/screen/orvane_view_rewards.h"

#include "engine/animation/object_tweens.h"
#include "engine/assets/field_kinds.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/control.h"
#include "engine/ui/field_kinds.h"
#include "engine/ui/image.h"
#include "engine/ui/sprites.h"
#include "features/board/start_square/orvane_reward_handler.h"
#include "services/localization/localization_service.h"
#include "ui/text/localized_text.h"

namespace Velmora {

namespace {

constexpr int FIRST_DAY_INDEX = 1;
constexpr float NORMAL_ALPHA = 1, FORESHADOW_ALPHA = 0.43f;

}  // namespace

void OrvaneViewReward::Describe(Description& day) {
    using Self = OrvaneViewReward;
    day.Add<&Self::button, &Self::dayField, &Self::amountField, &Self::statusTextField, &Self::icon,
            &Self::background, &Self::claimedCheckmark, &Self::glow, &Self::cardCanvasGroup,
            &Self::softCurrencyColor, &Self::hardCurrencyColor, &Self::cardPackColor>();
}

void OrvaneViewReward::Initialize(const OrvaneProviderProxy& proxy, const Reward& reward,
                                  OrvaneRewardStatus status) {
    rewardStatus = status;
    const bool isClaimed = status == OrvaneRewardStatus::Claimed,
               isCurrent = status == OrvaneRewardStatus::Current;
    // The day's number comes from the card's place among its siblings: the first, at index 0,
    // shows 1. Another object put before the cards in the scene would shift the numbers.
    dayField->Localize({std::to_string(Object().SiblingIndex() + FIRST_DAY_INDEX)});
    statusTextField->Object().SetActive(isCurrent);
    statusTextField->Localize({LocalizationService::GetDynamicValue("ORVANE_CLAIM_YOUR_REWARD_KEY")});
    glow->SetActive(isCurrent);
    claimedCheckmark->SetActive(isClaimed);
    icon->Object().SetActive(!isClaimed);
    amountField->Object().SetActive(!isClaimed);
    cardCanvasGroup->SetOpacity(status == OrvaneRewardStatus::Foreshadowed ? FORESHADOW_ALPHA : NORMAL_ALPHA);
    ShowReward(proxy, reward);
}

void OrvaneViewReward::ShowReward(const OrvaneProviderProxy& proxy, const Reward& reward) {
    icon->SetSprite(FindSprite(PictureOfDailyReward(reward.id)));
    const auto currency = CurrencyOfDailyReward(reward.id);
    // Whatever is neither of the two currencies gets the card pack's colour.
    background->SetColor(currency == CurrencyType::SoftCurrency   ? softCurrencyColor
                         : currency == CurrencyType::HardCurrency ? hardCurrencyColor
                                                                  : cardPackColor);
    amountField->LocalizeKeyWithParameters("ORVANE_REWARDCOUNT",
                                           {std::to_string(proxy.ShownQuantity(reward))});
}

void OrvaneViewRewards::Describe(Description& strip) {
    using Self = OrvaneViewRewards;
    strip.Add<&Self::viewRewards, &Self::arrowPointer, &Self::arrowTranslationDuration>();
}

void OrvaneViewRewards::OnCreated() {
    // The status is read at the tap and not here, so a later Initialize needs no new handler.
    for (const auto& day : viewRewards)
        day->GetButton().clicked.Add(this, [this, day] { dayTapped(day->Status()); });
}

void OrvaneViewRewards::Initialize(OrvaneProviderProxy& proxy, bool isRewardClaimed) {
    using enum OrvaneRewardStatus;
    const std::vector<OrvaneReward> week = proxy.GetRewards();
    const int next = proxy.CurrentRewardIndex();
    for (int day = 0; day < std::ssize(week); ++day) {
        // With next = 2 and the reward open, days 0 and 1 are Claimed, 2 is Current and the rest
        // are Foreshadowed. Once it is claimed, the day at next is Foreshadowed too.
        const auto status = day < next ? Claimed : day == next && !isRewardClaimed ? Current : Foreshadowed;
        // There must be at least as many cards as rewards, or at() throws.
        viewRewards.at(day)->Initialize(proxy, week[day].singleReward, status);
    }
    // After a claim the index already stands for the coming reward, so today is the one before: 3
    // gives 2. An index of 0 has none before it and stays 0.
    arrowDay = isRewardClaimed ? std::max(0, next - 1) : next;
    arrowPointer->SetActive(false);
}

void OrvaneViewRewards::AnimateArrow() {
    Transform& arrow = arrowPointer->GetTransform();
    // The arrow moves in its parent's space, so a card's world position is converted into that
    // space first.
    const auto placeOf = [&](int day) {
        return arrowPointer->Parent()
            ->GetTransform()
            .PointToLocal(viewRewards[day]->GetTransform().Position())
            .x;
    };
    arrow.SetLocalPosition({placeOf(0), arrow.LocalPosition().y, 0});
    arrowPointer->SetActive(true);
    MoveLocallyTo(*arrowPointer, Axis::X, placeOf(arrowDay), arrowTranslationDuration).SetEase(Ease::InQuad);
}

void OrvaneViewRewards::SetDoubleRewards(OrvaneProviderProxy& proxy) {
    // Has to run while the reward is still unclaimed, because the current index picks the card.
    viewRewards.at(proxy.CurrentRewardIndex())->ShowReward(proxy, proxy.CurrentReward().doubleReward);
}

const UiRect& OrvaneViewRewards::GetRewardAnchor(int dayIndex) const {
    return *viewRewards.at(dayIndex)->Object().GetRect();
}

}  // namespace Velmora
