/*
 * Plays a timed reward ceremony: labels and amounts are filled in first, then one routine slides
 * the surroundings in, opens the prize, sends the rewards to their counters and closes the
 * leaderboard. Initialize does the filling and starts the routine, and Play paces the steps by
 * waiting for the duration set for each. ShowRewards leaves two things behind for later steps:
 * which items are active, which Bestow reads, and numberOfPacks, which decides at the end whether
 * a pack opening is asked for.
 */
#include "features/events/screen/multiple_reward_ceremony_panel.h"

#include "engine/animation/movement.h"
#include "engine/ui/field_kinds.h"
#include "messages/currency.h"
#include "messages/navigation.h"
#include "messages/player.h"
#include "screens/ceremonies/presentation.h"
#include "screens/currency/currency_widget.h"
#include "screens/rewards/reward_component.h"
#include "screens/rewards/reward_flight.h"
#include "ui/widgets/small_widgets.h"

namespace Velmora {

namespace {

constexpr const char* PrizeKeys[] = {"VURUVODIR_PRIZE_GOLD", "VURUVODIR_PRIZE_SILVER",
                                     "VURUVODIR_PRIZE_BRONZE", "VURUVODIR_PRIZE_POUCH"};
constexpr const char* RankKeys[] = {"LEADERBOARD_RANKING_ST", "LEADERBOARD_RANKING_ND",
                                    "LEADERBOARD_RANKING_RD", "LEADERBOARD_RANKING_TH"};

// The goal is worked out from where the object stands at the call, so a caller that wants to shift
// it first must do so before.
void Slide(SceneObject& object, const Vector2& by, float seconds) {
    UiRect* rect = object.GetRect();
    GetTweens().To(rect, &UiRect::AnchoredPosition, &UiRect::SetAnchoredPosition,
                   rect->AnchoredPosition() + by, seconds);
}

// The object needs a CanvasGroup, since the component is dereferenced at once.
void Fade(SceneObject& object, float opacity, float seconds) {
    Presentation::Fade(*object.Get<CanvasGroup>(), opacity, seconds);
}

}  // namespace

void MultipleRewardCeremonyPanel::Widget::Describe(Description& widget) {
    using Self = Widget;
    widget.Add<&Self::type, &Self::item>();
    widget.AddOptional<&Self::destination>();
}

void MultipleRewardCeremonyPanel::Describe(Description& panel) {
    using Self = MultipleRewardCeremonyPanel;
    panel.Add<&Self::currencyWidget, &Self::widgets, &Self::vaultSprites, &Self::pouchSprite,
              &Self::centralVaultImage, &Self::rewardTierText, &Self::playerPositionText,
              &Self::dummyAirportButton, &Self::dummyGatchaButton, &Self::confetti, &Self::rewardsReveal,
              &Self::rewardsOpen, &Self::ceremonyStartDelay, &Self::peripheralElementsSlidingDuration,
              &Self::rewardsRevealDuration, &Self::bestowRewardsDuration>();
}

void MultipleRewardCeremonyPanel::Initialize(int rank, const std::vector<Reward>& rewards,
                                             std::shared_ptr<IPlayerProxy> player,
                                             AudioEventReference backgroundMusic) {
    // Has to run before the routine gets to its end, where Play reads the number of packs.
    ShowRewards(rewards, std::move(player));
    ShowRank(rank);
    StartRoutine(*this, Play(backgroundMusic));
}

void MultipleRewardCeremonyPanel::ShowRewards(const std::vector<Reward>& rewards,
                                              std::shared_ptr<IPlayerProxy> player) {
    RewardTotals totals;
    // Rewards of one type are added up: 100 and 50 of soft currency show as a single 150.
    for (const Reward& reward : rewards) totals[RewardKindOf(reward.id).type] += reward.value;
    for (const Widget& widget : widgets) {
        // Items of a type that wasn't won are left as the scene has them. Bestow goes by the
        // active flag, so they must start out inactive.
        if (!totals.contains(widget.type)) continue;
        widget.item->Object().SetActive(true);
        widget.item->rewardText->Localize({std::to_string(totals[widget.type])});
        if (widget.destination) widget.destination->Object().SetActive(true);
    }
    numberOfPacks = static_cast<int>(totals[RewardType::CardPack]);

    // Not below nothing, should the rewards still be on their way.
    const auto before = [&](CurrencyType::Enum currency, RewardType type) {
        const std::uint64_t held = player->WalletLocked().GetCurrencyAmount(currency);
        // Held 500 with 200 won gives 300. Held 100 with 200 won gives 0, where a plain unsigned
        // subtraction would wrap round to a huge number.
        return held - std::min(held, totals[type]);
    };
    currencyWidget->SetPlayerProxy(player);
    currencyWidget->SetCurrencyValues(before(CurrencyType::SoftCurrency, RewardType::SoftCurrency),
                                      before(CurrencyType::HardCurrency, RewardType::HardCurrency));
}

void MultipleRewardCeremonyPanel::ShowRank(int rank) {
    // Ranks 1 to 3 become 0 to 2, everything from 4 up becomes 3, and 0 or less counts as first.
    const std::size_t prize = std::clamp(rank, 1, 4) - 1;
    rewardTierText->LocalizeKey(PrizeKeys[prize]);
    // With three vault sprites, rank 4 gives index 3 and so the pouch. A shorter list falls back
    // earlier instead of being read past its end.
    centralVaultImage->SetSprite(prize < vaultSprites.size() ? vaultSprites[prize] : pouchSprite);
    // The key comes from the clamped index, but the number shown is the real rank: rank 7 uses the
    // fourth key with "7".
    playerPositionText->LocalizeKeyWithParameters(RankKeys[prize], {std::to_string(rank)});
}

Routine MultipleRewardCeremonyPanel::Play(AudioEventReference backgroundMusic) {
    co_await Seconds(ceremonyStartDelay);
    SlideIn();
    co_await Seconds(peripheralElementsSlidingDuration);
    Reveal();
    co_await Seconds(rewardsRevealDuration);
    Bestow();
    co_await Seconds(bestowRewardsDuration);

    AudioService::Stop(backgroundMusic);
    MessageCommunicator& communicator = Bus();
    communicator.Broadcast(CloseLeaderboardView{});
    if (numberOfPacks > 0)
        communicator.Send(Synchronous(PreloadCardPackOpeningCeremony{.numPacksToOpen = numberOfPacks}));
}

void MultipleRewardCeremonyPanel::SlideIn() {
    AudioService::Post(rewardsReveal);
    const auto enter = [this](SceneObject& object, const Vector2& from) {
        // On a panel 1000 wide, {-1, 0} puts the button 150 to the left. The jump comes before
        // Slide, which then brings it back by the same 150 to where the scene had it.
        const Vector2 away = from * Object().GetRect()->Size() * WIDGET_SLIDE_DISTANCE;
        object.GetRect()->SetAnchoredPosition(object.GetRect()->AnchoredPosition() + away);
        Slide(object, -away, peripheralElementsSlidingDuration);
        Fade(object, 1, peripheralElementsSlidingDuration);
    };
    enter(*dummyAirportButton, {-1, 0});
    enter(*dummyGatchaButton, {1, 0});
    enter(currencyWidget->Object(), {0, 1});
}

void MultipleRewardCeremonyPanel::Reveal() {
    AudioService::Post(rewardsOpen);
    const Vector2 screen = Object().GetRect()->Size();
    Slide(centralVaultImage->Object(), {screen.x * VAULT_SLIDE_DISTANCE, 0}, rewardsRevealDuration);
    // With the default reveal of one second, the vault has faded out when half the time of its
    // slide is over.
    Fade(centralVaultImage->Object(), 0, 0.5f);
    rewardTierText->Object().SetActive(false);
    confetti->SetActive(true);

    for (const Widget& widget : widgets) {
        SceneObject& object = widget.item->Object();
        Fade(object, 1, rewardsRevealDuration);
        if (widget.type == RewardType::Token) {  // to its place in the row
            const Vector2 way{-screen.x * REWARD_HORIZONTAL_SLIDE_DISTANCE, 0};
            // Subtracting a leftward way is a jump to the right: at a width of 1000 the token
            // starts 250 right of its place and slides back onto it.
            object.GetRect()->SetAnchoredPosition(object.GetRect()->AnchoredPosition() - way);
            Slide(object, way, rewardsRevealDuration);
        }
        // Packs aren't shifted beforehand, so unlike tokens they end a quarter of the screen's
        // height away from where they stood.
        if (widget.type == RewardType::CardPack)
            Slide(object, {0, -screen.y * REWARD_VERTICAL_SLIDE_DISTANCE}, rewardsRevealDuration);
    }
}

void MultipleRewardCeremonyPanel::Bestow() {
    for (const Widget& widget : widgets) {
        if (!widget.destination || !widget.item->Object().IsActiveSelf()) continue;
        FlyReward(*this, widget.item->rewardIcon->Object(), *widget.destination,
                  {.endingScale = 0.5f, .onArrived = [] { AudioService::Post("Evt_Coin"); }});
    }
    // The counters were set to the amounts before the win in ShowRewards, which leaves a
    // difference to show here.
    currencyWidget->AnimateCurrencies();
}

}  // namespace Velmora
