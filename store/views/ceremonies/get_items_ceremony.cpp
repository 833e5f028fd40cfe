/*
 * Plays the opening of a card pack as a chain of timelines whose signals call back into the
 * controller. Opening the view makes the items to reveal and queues the capsule's assets; the
 * capsule drops once the cards are built and those assets have loaded. Taps then lead through the
 * phases: open, reveal one by one, line up, fly home. A skip jumps to the line-up and makes by
 * hand the calls that the signals would have made. No field stores the phase: the handlers ask
 * which timeline is playing. Closing reports to the view data, whose callbacks run once however
 * the view ends.
 */
#include "store/views/ceremonies/get_items_ceremony.h"

#include "core/actions/game_action_message.h"
#include "core/log/debug_tools.h"
#include "core/messaging/message_service.h"
#include "engine/animation/animator.h"
#include "engine/animation/director.h"
#include "engine/animation/movement.h"
#include "engine/assets/field_kinds.h"
#include "engine/assets/template.h"
#include "engine/effects/particle_system.h"
#include "engine/ui/control.h"
#include "engine/ui/image.h"
#include "services/audio/audio_service.h"
#include "store/bridges/communication_bridge.h"
#include "store/core/game_store.h"
#include "store/views/hud/cards_home_widget.h"
#include "store/views/widgets/currency_counters.h"
#include "store/views/widgets/rewards.h"
#include "ui/text/localized_text.h"

namespace Velmora {

namespace {

using Self = GameStoreGetItemsCeremonyViewController;

// Picks the entry for a rarity counted from 1 and clamps what lies outside the list: with three
// entries, rarity 2 gives index 1, and rarity 5 gives index 2. The list needs at least one entry,
// as its size is the upper bound of the clamp.
template <class T>
const T& ForRarity(const std::vector<T>& values, int rarity) {
    return values.at(std::clamp<std::size_t>(rarity, 1, values.size()) - 1);
}

template <Tag Verb>
void BroadcastAction() {
    GameActionMessage::Broadcast<Verb>(Bus(), {UniqueId::Create<Tags::GSGetItemsCeremony>()});
}

// The back button asks this, so that it does no more than a finger could do on the same button.
bool CanBePressed(const Button& button) {
    return button.IsActiveAndEnabled() && button.IsInteractable();
}

}  // namespace

void Self::Describe(Description& view) {
    view.Add<&Self::capsulePanelTimeline, &Self::capsuleDropTimeline, &Self::capsuleIdleTimeline,
             &Self::capsuleOpenTimeline, &Self::cardOpeningBackgroundTimeline, &Self::revealNextItemTimeline,
             &Self::finalRevealTimeline, &Self::closingTimeline, &Self::tapToContinuePulseTimeline,
             &Self::capsuleTransform, &Self::capsuleGlow, &Self::capsuleDarkPanel, &Self::capsuleGlowImage,
             &Self::capsuleGlow3To4StarSpriteReference, &Self::capsuleGlow5StarSpriteReference,
             &Self::diamondExplosionPFX, &Self::cashExplosionPFX, &Self::sparkleExplosionPFX,
             &Self::confettiExplosionPFX, &Self::diamondParticleCount, &Self::cashParticleCount,
             &Self::confettiParticleCount, &Self::sparkleExplosionParticleCount,
             &Self::revealedElementsParent, &Self::finalRevealCardsParent, &Self::diamondBlueprints,
             &Self::cashBlueprints, &Self::cards, &Self::cashFinalRevealItem, &Self::diamondsFinalRevealItem,
             &Self::capsuleMovePattern, &Self::cardFlyPattern, &Self::cashFlyInPattern,
             &Self::diamondsFlyInPattern, &Self::cashFlyAwayPattern, &Self::diamondsFlyAwayPattern,
             &Self::cardsLeftCounter, &Self::cardsLeftLabel, &Self::tapToContinueArea, &Self::skipAllButton,
             &Self::cardsHomeWidget, &Self::currencyWidgets>();
}

// Ties signals to the steps of the ceremony by timeline and name, so a signal renamed on one side
// alone no longer reaches its step. The capsule's idle loop starts from the drop timeline, which
// is why a tap has to stop both.
std::vector<AwaitedSignal> Self::AwaitedSignals() {
    return {
        {capsuleDropTimeline, "StartCapsuleFly", [this] { StartCapsuleFly(); }},
        {capsuleDropTimeline, "StartCapsuleIdle", [this] { capsuleIdleTimeline->Play(); }},
        {capsuleOpenTimeline, "ShowCardOpeningBackground", [this] { cardOpeningBackgroundTimeline->Play(); }},
        {capsuleOpenTimeline, "StartRevealContent", [this] { StartRevealContent(); }},
        {finalRevealTimeline, "PrepareFinalCardLineup", [this] { PrepareFinalCardLineup(); }},
        {finalRevealTimeline, "FlyInFinalCurrencyRewards", [this] { FlyInFinalCurrencyRewards(false); }},
        {closingTimeline, "FlyCardsToWidget", [this] { FlyCardsToWidget(); }},
        {closingTimeline, "FlyCurrenciesToWidgets", [this] { FlyCurrenciesToWidgets(); }},
        {closingTimeline, "CloseCeremonyView", [this] { CloseCeremonyView(); }},
    };
}

// --- opening and closing ---

void Self::OnViewInitialize() {
    // The order matters below. Money goes into revealItems before the cards, and the capsule's
    // assets are queued before cards.Build, because a pack without cards calls OnCardsBuilt at
    // once, and that starts the loading.
    const GameStoreGetItemsCeremonyViewData& data = RequireViewData();
    CommunicationBridge::Instance().SendGameStoreGachaRewardSummary(false);
    tapToContinueArea->clicked.Add(this, &Self::OnTapToContinuePressed);
    skipAllButton->clicked.Add(this, &Self::OnSkipAllPressed);
    // The wallet holds the rewards already, so the counters start from the amounts before the
    // purchase.
    for (const auto& counter : currencyWidgets)
        counter->Init(data.AmountBeforeBuy(counter->GetCurrencyType()));

    hasDiamondsReward = AddMoney(StoreCurrencyType::Hard, diamondBlueprints, *diamondsFinalRevealItem,
                                 *diamondExplosionPFX, diamondParticleCount);
    hasCashReward = AddMoney(StoreCurrencyType::Soft, cashBlueprints, *cashFinalRevealItem, *cashExplosionPFX,
                             cashParticleCount);
    // One amount alone stands in the middle.
    diamondsFlyInPattern.targetTransform->SetActive(hasDiamondsReward);
    cashFlyInPattern.targetTransform->SetActive(hasCashReward);

    // A rarity of 0 turns confetti and sparkles off. It has to be tested here, as ForRarity would
    // raise it to 1 and take the first entry.
    const int rarity = Rewards().highestCardRarity;
    for (const auto& confetti : confettiExplosionPFX)
        confetti->maxCount = rarity > 0 ? ForRarity(confettiParticleCount, rarity) : 0;
    sparkleExplosionPFX->maxCount = rarity > 0 ? ForRarity(sparkleExplosionParticleCount, rarity) : 0;

    LoadCapsule();
    cards.Build(Rewards(), *revealedElementsParent, [this] { OnCardsBuilt(); });
    if (data.dispenserAnimator) data.dispenserAnimator->Play("TurnHandle");
    capsulePanelTimeline->Play();
}

void Self::LoadCapsule() {
    const GameStoreGetItemsCeremonyViewData& data = RequireViewData();
    // An empty id is logged and the opening goes on; OnCardsBuilt decides what to do when no
    // capsule has arrived.
    if (data.cardPackData->capsuleAssetID.empty())
        DebugTools::LogError("Capsule Asset ID is empty. Cannot start card opening sequence.");
    assets.Push(InstanceScope::Load(
        data.cardPackData->capsuleAssetID, *capsuleTransform, [this](SceneObject& capsule) {
            spawnedCapsule = &capsule;
            capsule.SetActive(false);
            // The capsule exists only from here on, so the timelines can't have it bound
            // beforehand. Tracks are found by name: one that moves the capsule must have "Capsule"
            // in its name, or it stays without a target.
            for (const auto& director : {capsuleDropTimeline, capsuleIdleTimeline, capsuleOpenTimeline}) {
                for (int track = 0; track < director->TrackCount(); ++track) {
                    if (director->TrackName(track).find("Capsule") != std::string::npos)
                        director->Bind(track, &capsule);
                }
            }
        }));

    // Rarities 3 and 4 share a sprite and 5 has its own; below 3 the glow image is switched off.
    if (const int rarity = Rewards().highestCardRarity; rarity >= THREE_STARS) {
        assets.Push(AddressedAssetsHelper::LoadSprite(
            rarity >= FIVE_STARS ? capsuleGlow5StarSpriteReference : capsuleGlow3To4StarSpriteReference,
            *capsuleGlowImage));
    } else {
        capsuleGlowImage->SetEnabled(false);
    }
    // With a dispenser the capsule starts at its opening; otherwise it keeps the place it has in
    // the view.
    if (const auto& opening = data.dispenserOpeningTransform)
        capsuleTransform->GetTransform().SetPosition(opening->GetTransform().Position());
}

// Prepares both appearances of a currency: the item revealed on its own and the one in the final
// line-up. Returns false if the pack gave none, with the final item hidden and the explosion at
// zero particles. The order of the calls is the order of the reveal. A blueprint used here must
// carry a rewardValue, though the revealed item lists it as optional.
bool Self::AddMoney(StoreCurrencyType type, const Blueprints& blueprints,
                    GameStoreCardPackFinalRevealCurrencyItem& finalItem, ParticleSystem& explosion,
                    const std::vector<int>& particleCounts) {
    finalItem.Initialize();
    explosion.maxCount = 0;
    if (!Rewards().rewardedCurrencies.contains(type)) return false;

    const auto& rarities = Rewards().rewardedCurrencyRarities;
    // A currency without a rarity of its own counts as rarity 1.
    const int rarity = rarities.contains(type) ? rarities.at(type) : 1;
    SceneObject& object = ForRarity(blueprints, rarity)->Instantiate(revealedElementsParent.TryGet());
    object.SetActive(false);
    revealItems.push_back(object.Get<GameStoreCardPackOpeningRevealedItem>());
    revealItems.back()->rewardValue->SetValue(Rewards().AmountOf(type));
    finalItem.rewardValue->SetValue(Rewards().AmountOf(type));
    explosion.maxCount = ForRarity(particleCounts, rarity);
    return true;
}

// Runs when the cards are there, or when waiting for them was given up and the list is empty. The
// handler is added before Start, so that a load that completes at once isn't missed.
void Self::OnCardsBuilt() {
    revealItems.insert(revealItems.end(), cards.Items().begin(), cards.Items().end());
    cardsLeftCount = static_cast<int>(cards.Items().size());
    cardsLeftLabel->Localize({std::to_string(cardsLeftCount)});
    assets.completed.Add(this, [this] {
        tapToContinuePulseTimeline->Play();
        // Without a capsule the player still gets to see what was won.
        spawnedCapsule ? capsuleDropTimeline->Play() : OnSkipAllPressed();
    });
    assets.Start();
}

void Self::OnTransitionIn() {
    BroadcastAction<Tags::Open>();
}

void Self::CloseCeremonyView() {
    CommunicationBridge::Instance().SendGameStoreGachaRewardSummary(false);
    // Reports before the view goes. If a tap has jumped past the flight of the currencies,
    // ReportClosed also makes up for the report of received rewards. OnDestroyView calls it again,
    // which does nothing, as the callbacks were emptied when they ran.
    RequireViewData().ReportClosed();
    CloseView();
}

void Self::OnDestroyView() {
    if (!GameStore::RunningShop()) return;  // the game is unloading, and the shop with it
    BroadcastAction<Tags::Close>();
    // Covers a view that is destroyed without CloseCeremonyView, so that whoever waits for the
    // ceremony still hears of its end.
    if (GetViewData()) GetViewData()->ReportClosed();
}

// --- the player ---

void Self::OnAndroidBackButtonPressed() {
    if (CanBePressed(*skipAllButton))
        OnSkipAllPressed();
    else if (CanBePressed(*tapToContinueArea))
        OnTapToContinuePressed();
    else
        CloseCeremonyView();
}

void Self::OnTapToContinuePressed() {
    const double now = Application::Current().GetClock().Time();
    // The first tap passes, as there is no earlier time to compare with. A dropped tap doesn't
    // restart the wait: after a tap at 1.00, one at 1.15 is ignored, but one at 1.21 counts.
    if (lastTapTime && now - *lastTapTime < CONTINUE_TAP_COOLDOWN) return;
    lastTapTime = now;

    // At most one branch runs. While the capsule opens and nothing is revealed yet, none applies
    // and the tap has no effect.
    if (closingTimeline->IsPlaying()) {
        closingTimeline->SetTime(FADE_OUT_FRAMETIME);
    } else if (capsuleDropTimeline->IsPlaying()) {
        // The drop timeline still counts as playing while the capsule idles, so this branch serves
        // a tap in mid-fall and one on the waiting capsule.
        capsuleDropTimeline->Stop();
        capsuleIdleTimeline->Stop();
        capsuleOpenTimeline->Play();
    } else if (finalRevealTimeline->IsPlaying()) {
        finalRevealTimeline->Stop();
        closingTimeline->Play();
    } else if (revealNextItemTimeline->IsPlaying()) {
        const bool isDiamond = currentItem->rewardType == GameStoreCardPackRewardType::Diamond;
        const double revealed =
            isDiamond ? REVEAL_DIAMOND_ITEM_FRAMETIME : REVEAL_CASH_OR_CARD_ITEM_FRAMETIME;
        // The first tap finishes the reveal, the next one moves on. Coins tapped at 0.5 jump to
        // 1.4333333; tapped again after that, they make way for the next item. Diamonds are done
        // at 0.8.
        revealNextItemTimeline->Time() < revealed ? revealNextItemTimeline->SetTime(revealed)
                                                  : RevealNextItem();
    }
}

void Self::OnSkipAllPressed() {
    // A second skip would line up the cards and start the flights again.
    if (finalRevealTimeline->IsPlaying() || closingTimeline->IsPlaying()) return;
    for (const auto& director :
         {capsulePanelTimeline, capsuleDropTimeline, capsuleIdleTimeline, capsuleOpenTimeline})
        director->Stop();
    // The capsule may never have loaded, as this is also the way out for that case.
    for (const auto& object : {capsuleDarkPanel, capsuleGlow, spawnedCapsule}) {
        if (object) object->SetActive(false);
    }
    // The line-up stands before this background, which a skip may reach before its signal has
    // come.
    cardOpeningBackgroundTimeline->SkipToEnd();
    // The jump passes the timeline's signals without telling them.
    PrepareFinalCardLineup();
    FlyInFinalCurrencyRewards(true);
    finalRevealTimeline->Play();
    finalRevealTimeline->SetTime(FINAL_REVEAL_EXPEDITED_RESULT_FRAMETIME);
}

// --- the phases ---

void Self::StartCapsuleFly() {
    capsuleMovePattern.InsertInto(GetTweens().NewSequence(this), 0, *capsuleTransform);
}

void Self::StartRevealContent() {
    // A pack of money alone shows no counter.
    cardsLeftCounter->SetActive(cardsLeftCount > 0);
    RevealNextItem();
}

// Moves one item on, with a single timeline for all: the previous item is bound to the tracks that
// take it away, the current one to those that bring it in. When no item is left, the final reveal
// starts instead.
void Self::RevealNextItem() {
    Director& director = *revealNextItemTimeline;
    const auto bind = [&](RevealTimelineTrack track, const Ref<GameStoreCardPackOpeningRevealedItem>& item) {
        director.Bind(static_cast<int>(track), item ? &item->Object() : nullptr);
    };
    if (nextItem == revealItems.size()) return finalRevealTimeline->Play();

    const auto previousItem = std::exchange(currentItem, revealItems[nextItem++]);
    // Items can name different tracks. Without this, the previous item would stay on its own track
    // when the next one uses another.
    if (previousItem) bind(previousItem->timelineTrackBinding, nullptr);
    bind(RevealTimelineTrack::ActivateDisappearing, previousItem);
    bind(RevealTimelineTrack::DisappearItem, previousItem);
    bind(RevealTimelineTrack::ActivateRevealing, currentItem);
    bind(currentItem->timelineTrackBinding, currentItem);
    // The timeline may still hold its last frame, so it is stopped and started afresh for the new
    // bindings.
    director.Stop();
    director.Play();

    // Counts a card when it leaves. With three cards the label reads 3, 2 and 1 while they are
    // shown, and never reaches 0, as the last one goes to the line-up.
    if (previousItem && previousItem->rewardType == GameStoreCardPackRewardType::Card)
        cardsLeftLabel->Localize({std::to_string(--cardsLeftCount)});
}

void Self::PrepareFinalCardLineup() {
    revealNextItemTimeline->Stop();
    AudioService::Post("Evt_Chime");
    // Everything is hidden first, and then the cards alone come back, now in the row. Money stays
    // hidden here, since separate items stand for it at the end. The row is fitted last, when its
    // width is known.
    for (const auto& item : revealItems) item->Object().SetActive(false);
    for (const auto& card : cards.Items()) card->SetupFinalReveal(*finalRevealCardsParent);
    FitRowOnScreen(*finalRevealCardsParent);
}

// Sends the amounts to their places in the line-up. When expedited, the same flights are set up
// and completed at once, so both ways end in the same state.
void Self::FlyInFinalCurrencyRewards(bool isExpedited) {
    const Sequence flight = GetTweens().NewSequence(this);
    const auto flyIn = [&](auto& item, const RewardTweenPattern& pattern, float delay) {
        item->PlayFlyIn(delay);
        pattern.InsertInto(flight, delay, item->Object());
        if (isExpedited) item->CompleteFlyIn();
    };
    if (hasCashReward) flyIn(cashFinalRevealItem, cashFlyInPattern, 0);
    if (hasDiamondsReward) flyIn(diamondsFinalRevealItem, diamondsFlyInPattern, FlightStagger);
    if (isExpedited) flight.Complete();
    CommunicationBridge::Instance().SendGameStoreGachaRewardSummary(true);
}

void Self::FlyCardsToWidget() {
    if (cards.Items().empty()) return;
    AudioService::Post("Evt_Whoosh");
    cardsHomeWidget->PlayAppearAnimation();
    const Sequence flight = GetTweens().NewSequence(this);
    float delay = 0;
    for (const auto& card : cards.Items()) {
        // The card's own animation starts at the delay, and its movement 0.3 later, when it has
        // been scaled. The first card moves at 0.3, the second at 0.334.
        cardFlyPattern.InsertInto(flight, CARD_PREFLIGHT_SCALE_DURATION + delay, card->Object());
        card->PlayCardFlightAnimation(delay);
        delay += FlightStagger;
    }
    // This is the moment the first card lands; the others are still on their way.
    flight.InsertCallback(CARD_PREFLIGHT_SCALE_DURATION + cardFlyPattern.duration, [this] {
        cardsHomeWidget->PlayBounceAnimation();
        cards.ShowIncrementCardTotal();
    });
}

void Self::FlyCurrenciesToWidgets() {
    const Sequence flight = GetTweens().NewSequence(this);
    const auto flyAway = [&](auto& item, const RewardTweenPattern& pattern) {
        pattern.InsertInto(flight, CURRENCIES_PRE_FLY_AWAY_SCALE_DURATION, item->Object());
        item->PlayFlyAway();
    };
    if (hasCashReward) flyAway(cashFinalRevealItem, cashFlyAwayPattern);
    if (hasDiamondsReward) flyAway(diamondsFinalRevealItem, diamondsFlyAwayPattern);
    // Only the sound depends on money. The report is made in either case, as others may wait for
    // it.
    flight.OnComplete([this] {
        if (hasCashReward || hasDiamondsReward) AudioService::Post("Evt_Coin");
        RequireViewData().ReportRewardsReceived();
    });
}

}  // namespace Velmora
