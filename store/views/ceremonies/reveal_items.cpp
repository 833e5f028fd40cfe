/*
 * Makes the items that the ceremony reveals and gives them their animations and flights.
 * CeremonyCards asks for the player's inventories, sorts the won cards for display and builds a
 * hidden item for each that has a blueprint, then tells its caller, who must wait for that before
 * reading the items. The items themselves just play named animator states, at once or after a
 * delay. Movement is separate: a RewardTweenPattern adds it to a sequence of the caller, who has
 * to start both together.
 */
#include "store/views/ceremonies/reveal_items.h"

#include "core/log/debug_tools.h"
#include "engine/animation/animator.h"
#include "engine/animation/curve_text.h"
#include "engine/animation/movement.h"
#include "engine/animation/object_tweens.h"
#include "engine/assets/field_kinds.h"
#include "engine/assets/template.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/layout.h"
#include "engine/ui/ui_rect.h"
#include "screens/card_packs/final_rewards.h"
#include "store/bridges/player_data_bridge.h"
#include "store/shop/rewards_content.h"
#include "store/views/hud/cards_home_widget.h"
#include "store/views/widgets/rewards.h"

namespace Velmora {

namespace {

// Returns the waiting call, so that it can be killed, or an empty tween if the state was played at
// once. The state's name is kept as a bare pointer until then, so it has to outlive the delay; the
// callers here pass literals.
Tween PlayAfter(Animator& animator, const char* state, float delay) {
    if (delay > 0)
        return GetTweens().DelayedCall(&animator, delay, [&animator, state] { animator.Play(state); });
    animator.Play(state);
    return {};
}

// A further copy of a card has an entry of its own.
std::vector<CardPackRewardData> SortForDisplay(const std::vector<StoreCardData>& cards,
                                               const CardPackOpeningRewards::Inventories& inventories) {
    std::vector<Reward> rewards;
    OrderedMap<UniqueId, int> previousAmounts;
    // Each copy becomes a reward of amount 1. The previous amount belongs to the card, not the
    // copy: try_emplace keeps the one from the first copy and ignores the rest.
    for (const StoreCardData& card : cards) {
        rewards.push_back({UniqueId(card.uniqueId), 1});
        previousAmounts.try_emplace(rewards.back().id, card.cardCount);
    }
    CardPackOpeningRewards sorted;
    sorted.InitializeRewards(rewards, inventories, previousAmounts);
    return sorted.GetCardPackRewardDataList();
}

Ref<GameStoreCardPackOpeningRevealedItem> MakeCard(const Template& blueprint, SceneObject& parent,
                                                   const CardPackRewardData& entry) {
    const auto item = blueprint.Instantiate(&parent).Get<GameStoreCardPackOpeningRevealedItem>();
    // An entry without an entity is logged, but its item is still returned and counts as a card.
    if (entry.entity) {
        item->rewardCard->Show();
        item->rewardCard->Initialize(entry);
    } else {
        DebugTools::LogError(
            "Could not find proper CardPackRewardData to initialize the card item visual element {0}.",
            entry.id);
    }
    // Hidden until the reveal or the line-up activates it.
    item->Object().SetActive(false);
    return item;
}

}  // namespace

// --- one item ---

void GameStoreCardPackOpeningRevealedItem::Describe(Description& item) {
    using Self = GameStoreCardPackOpeningRevealedItem;
    item.Add<&Self::rewardType, &Self::timelineTrackBinding, &Self::animator>();
    // Money has a value and a card has a card, so neither can be demanded of every item.
    item.AddOptional<&Self::rewardValue, &Self::rewardCard>();
}

// Moves the card out of the reveal and into the row. It has to be activated again, as the caller
// has just hidden all items.
void GameStoreCardPackOpeningRevealedItem::SetupFinalReveal(SceneObject& lineup) {
    Object().SetParent(&lineup, false);
    Object().SetActive(true);
    animator->Play("RevealFinal");
}

void GameStoreCardPackOpeningRevealedItem::PlayCardFlightAnimation(float delay) {
    PlayAfter(*animator, "CardFlyAway", delay);
}

void GameStoreCardPackOpeningRevealedItem::PlayCardSimpleReveal() {
    animator->Play("AppearBounce");
}

void GameStoreCardPackOpeningRevealedItem::PlayCardSimpleBounceAnimation() {
    animator->Play("FlyAwayBounce");
}

void GameStoreCardPackFinalRevealCurrencyItem::Describe(Description& item) {
    using Self = GameStoreCardPackFinalRevealCurrencyItem;
    item.Add<&Self::animator, &Self::canvasGroup, &Self::rewardValue>();
}

void GameStoreCardPackFinalRevealCurrencyItem::Initialize() {
    canvasGroup->SetOpacity(0);
    Object().SetActive(false);
}

void GameStoreCardPackFinalRevealCurrencyItem::PlayFlyIn(float delay) {
    Object().SetActive(true);
    // Kept so that CompleteFlyIn can stop a start that is still waiting.
    flyInDelay = PlayAfter(*animator, "FlyIn", delay);
}

void GameStoreCardPackFinalRevealCurrencyItem::CompleteFlyIn() {
    // Without this, a delayed "FlyIn" would start later and replay over the finished state.
    flyInDelay.Kill();
    animator->Play("FlyInDone");
}

void GameStoreCardPackFinalRevealCurrencyItem::PlayFlyAway() {
    animator->Play("FlyAway");
}

// --- flights ---

void RewardTweenPattern::Describe(Description& pattern) {
    using Self = RewardTweenPattern;
    pattern.Add<&Self::currencyType, &Self::targetTransform, &Self::duration, &Self::moveXCurve,
                &Self::moveYCurve>();
}

void RewardTweenPattern::InsertInto(const Sequence& sequence, float delay, SceneObject& object) const {
    // The target's position is read once, here; a target that moves afterwards isn't followed.
    const Vector3 target = targetTransform->GetTransform().Position();
    // Each axis has its own curve, so the path can bend. Both run side by side for the same
    // duration.
    sequence.Insert(delay, MoveTo(object, Axis::X, target.x, duration).SetEase(moveXCurve))
        .Join(MoveTo(object, Axis::Y, target.y, duration).SetEase(moveYCurve));
}

// --- the cards ---

void CeremonyCards::Describe(Description& cards) {
    using Self = CeremonyCards;
    cards.Add<&Self::popupProvider, &Self::blueprints>();
}

// Calls done once: at once without cards, else after the reply or when the wait runs out,
// whichever comes first. After a timeout the items stay empty and the ceremony goes on without
// cards.
void CeremonyCards::Build(const RewardsContent& rewards, SceneObject& parent, std::function<void()> done) {
    constexpr float LongestWait = 3;
    const std::vector<StoreCardData>& cards = rewards.rewardedCards;
    if (cards.empty()) return done();

    const Tween timeout = GetTweens().DelayedCall(&parent, LongestWait, [done] {
        DEV_LOG_WARNING("Nobody has told which cards the player has; those that were won aren't shown");
        done();
    });
    // Of all cities: a pack may give cards of another one.
    CardInventoryBridge::Instance().RequestInventoryProxy(
        CityType::AllCities, [=, this, &parent](const auto& inventories) {
            // The tween doubles as the flag for a late reply, which would otherwise add items and
            // call done a second time. The cards are a copy, as the capture copies what the
            // reference names.
            if (!timeout.IsPlaying()) return;  // it has run out, or ended with the parent
            timeout.Kill();
            // Only cards of the current city count for the popup: of five won, with two from
            // elsewhere, it is told 3.
            const CityType here = PlayerDataBridge::LatestPlayerDataSnapshot().currentCity;
            popupProvider->UpdateCardQuantity(
                static_cast<int>(std::ranges::count(cards, here, &StoreCardData::cityType)));
            for (const CardPackRewardData& entry : SortForDisplay(cards, inventories)) {
                // The blueprint depends on the rarity, which is read from the won card. Copies
                // share an id, so the first match serves them all.
                const auto card = std::ranges::find_if(
                    cards, [&](const auto& won) { return UniqueId(won.uniqueId) == entry.id; });
                // Rarity 1 uses blueprint 0. A card outside the range is logged and left out, so
                // it isn't counted either.
                if (card->rarity >= 1 && card->rarity <= std::ssize(blueprints))
                    items.push_back(MakeCard(*blueprints[card->rarity - 1], parent, entry));
                else
                    DebugTools::LogError("No card visual is defined for rarity {0}.", card->rarity);
            }
            done();
        });
}

void CeremonyCards::ShowIncrementCardTotal() const {
    popupProvider->ShowIncrementCardTotal();
}

// Shrinks a row that is too wide and never enlarges one: a width of 2120 gives a scale of 0.5, a
// width of 800 gives 1.
void FitRowOnScreen(SceneObject& row) {
    constexpr float WidestRow = 1060;
    // The cards have only just been put in the row, so it must be laid out before its width is
    // read.
    LayoutNow();
    row.GetTransform().SetLocalScale(Vector3(WidestRow / std::max(WidestRow, row.GetRect()->Width())));
}

}  // namespace Velmora
