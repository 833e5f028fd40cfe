/*
 * Runs the two steps before the summary of a pack: the wrapped pack that bursts, then its cards
 * one at a time. The first step ties taps and animator states to the burst and tints the model.
 * The second works through a queue and takes each card through Covered, Shown and Leaving, driven
 * by taps as well as by the ends of animations. It also plays the character of the first step, so
 * the pack has to stay active until the cards are through.
 */
#include "screens/card_packs/opening_steps.h"

#include "engine/animation/movement.h"
#include "engine/animation/object_tweens.h"
#include "engine/app/application.h"
#include "engine/assets/field_kinds.h"
#include "engine/assets/template.h"
#include "engine/rendering/mesh_renderer.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/control.h"
#include "engine/ui/stage_image.h"
#include "screens/card_packs/pack_character.h"
#include "screens/card_packs/revealable_rewards.h"
#include "screens/ceremonies/presentation.h"
#include "services/audio/audio_service.h"
#include "ui/text/localized_text.h"
#include "ui/visuals/ui_visual_instance.h"

namespace Velmora {

namespace {
constexpr float FlightSeconds = 0.45f;
constexpr double SecondsToSeeACard = 0.4;  // however hastily the player taps

double Now() {
    return Application::Current().GetClock().Time();
}

}  // namespace

void CardPackOpeningUnwrapStep::Describe(Description& step) {
    using Self = CardPackOpeningUnwrapStep;
    step.Add<&Self::pack, &Self::packPicture, &Self::tapArea, &Self::hint, &Self::burstPlace,
             &Self::burstEffect>();
}

// Looked up afresh at each call, since the stage and its character are there only while the pack
// is shown. Run and ShowNextCard use the result unchecked and so need an active pack.
Ref<CardPackOpeningCharacterAnimator> CardPackOpeningUnwrapStep::Character() const {
    return pack->Stage() ? pack->Stage()->GetBelow<CardPackOpeningCharacterAnimator>() : nullptr;
}

void CardPackOpeningUnwrapStep::Run() {
    // Comes first because Character() further down finds nothing before the pack is active.
    pack->Object().SetActive(true);
    hint->SetActive(true);
    tapArea->Object().SetActive(true);
    tapArea->clicked.Add(this, [this] { Character()->BurstNow(); });
    Character()->Object().Get<Animator>()->stateEntered.Add(this, [this](int state) {
        // Hint and effect follow the state and not the tap, so they also come when the pack bursts
        // without being hurried.
        if (state != AnimatorHash("Burst")) return;
        hint->SetActive(false);
        burstEffect->Instantiate(&*burstPlace);
    });
    // Listens before the id is set, so that a picture assigned during that call isn't missed.
    packPicture->onAssigned.Add(this, &CardPackOpeningUnwrapStep::TakeColor);
    packPicture->SetUniqueId(packId);
    TakeColor(*packPicture);  // the same pack again isn't assigned anew
}

void CardPackOpeningUnwrapStep::TakeColor(UiVisualInstance& picture) {
    const Ref<Image> wrapper = picture.VisualData() ? picture.VisualData()->GetBelow<Image>() : nullptr;
    // Without a picture or a stage the model keeps its colour; a later assignment calls this
    // again.
    if (!wrapper || !pack->Stage()) return;
    for (const Ref<MeshRenderer>& part : pack->Stage()->GetAllBelow<MeshRenderer>()) {
        // The seal keeps its own colour, all other parts take that of the wrapper.
        if (part->Name() != "Seal") part->color = wrapper->GetColor();
    }
}

// Ends the tapping but leaves the pack and the listener for its colour in place, since the next
// step still needs the character. Only ResetStep takes those away.
void CardPackOpeningUnwrapStep::Clean() {
    hint->SetActive(false);
    tapArea->clicked.RemoveAll(this);
    tapArea->Object().SetActive(false);
}

void CardPackOpeningUnwrapStep::ResetStep() {
    Clean();
    packPicture->onAssigned.RemoveAll(this);
    pack->Object().SetActive(false);
}

// --- the new cards ---

void CardPackOpeningCardsLeft::Describe(Description& counter) {
    counter.Add<&CardPackOpeningCardsLeft::txtNumCardsLeft>();
}

void CardPackOpeningCardsLeft::UpdateNumCardsLeft(std::uint64_t count) {
    txtNumCardsLeft->Localize({std::to_string(count)});
}

void CardPackOpeningNewCardsStep::Describe(Description& step) {
    using Self = CardPackOpeningNewCardsStep;
    step.Add<&Self::unwrap, &Self::buildingCard, &Self::propertyCard, &Self::cardsLeft, &Self::tapArea,
             &Self::heading, &Self::tapHint, &Self::startPosition, &Self::cardScale, &Self::revealSound>();
}

void CardPackOpeningNewCardsStep::Initialize(const std::vector<CardPackRewardData>& rewards,
                                             std::function<void()> complete) {
    onComplete = std::move(complete);
    // Cards can be left over if the previous run was skipped, as Clean doesn't empty the queue.
    cards.clear();
    for (const CardPackRewardData& entry : rewards) {
        if (entry.entity) Add(entry);
    }
    // Money and packs only come with the summary.
    numCardsLeft = cards.size() + std::ranges::count(rewards, nullptr, &CardPackRewardData::entity);
}

// Only further copies are merged with each other. The first copy of a new building isn't an
// upgrade token and stays a card by itself, so two more copies give one extra card with an amount
// of 2.
void CardPackOpeningNewCardsStep::Add(const CardPackRewardData& entry) {
    const auto copies = std::ranges::find_if(cards, [&](const CardPackRewardData& card) {
        return card.isUpgradeToken && entry.isUpgradeToken && card.id == entry.id;
    });
    if (copies == cards.end())
        cards.push_back(entry);
    else
        copies->amountReceived += entry.amountReceived;
}

void CardPackOpeningNewCardsStep::Run() {
    tapArea->Object().SetActive(true);
    tapArea->clicked.Add(this, &CardPackOpeningNewCardsStep::Hurry);
    ShowNextCard();
}

// Called by Run for the first card and by the end of each card's way off screen for the next,
// until the queue is empty and onComplete is called. With no cards at all, that happens within
// Run.
void CardPackOpeningNewCardsStep::ShowNextCard() {
    if (card) card->Object().SetActive(false);
    tapHint->SetActive(false);
    if (cards.empty()) return Presentation::Call(onComplete);
    // Copied, as pop_front destroys the element.
    const CardPackRewardData entry = cards.front();
    cards.pop_front();

    heading->SetActive(!entry.isUpgradeToken);
    // Counts down within the test, so the text set next leaves out the card now coming out. It
    // can't pass below zero, because the count starts at no less than the size of the queue.
    cardsLeft->Object().SetActive(--numCardsLeft > 0);
    cardsLeft->UpdateNumCardsLeft(numCardsLeft);
    unwrap->Character()->PlayShootCardAnim();

    // Two components serve all cards in turn, so everything a card changes has to be set again
    // here, its place, scale and angle included.
    card = entry.category == CardPackOpeningCategoryTypes::Property ? propertyCard : buildingCard;
    cardPhase = CardPhase::Covered;
    SceneObject& object = card->Object();
    object.SetActive(true);
    card->Initialize(entry);
    card->revealAnimationFinished = [this] {
        card->PlayCardEffects();
        OnRevealed();
    };
    card->cardOffscreenFinished = [this] { ShowNextCard(); };

    object.GetTransform().SetLocalPosition({startPosition, 0});
    object.GetTransform().SetLocalScale(Vector3(0.4f));
    object.GetTransform().SetLocalAngles({0, 0, -35});
    // All four movements are joined and last 0.45 seconds together; the reveal starts after them.
    // InBack first moves the card slightly the other way, and OutBack lets it grow a little past
    // cardScale.
    flight = GetTweens()
                 .NewSequence(this)
                 .Append(MoveLocallyTo(object, Axis::X, 0, FlightSeconds))
                 .Join(MoveLocallyTo(object, Axis::Y, -30, FlightSeconds).SetEase(Ease::InBack))
                 .Join(ScaleTo(object, Vector3(cardScale), FlightSeconds).SetEase(Ease::OutBack))
                 .Join(TurnLocallyTo(object, NoRotation, FlightSeconds))
                 .AppendCallback([this] { card->PlayRevealAnimation(); });
}

// Reached from the end of the reveal or from a tap that cuts it short. The time noted here is what
// Hurry measures against.
void CardPackOpeningNewCardsStep::OnRevealed() {
    cardPhase = CardPhase::Shown;
    revealTime = Now();
    AudioService::Post(revealSound);
    unwrap->Character()->PlayCardReaction();
    tapHint->SetActive(true);
}

void CardPackOpeningNewCardsStep::SendCardOff() {
    // Set before the animation starts, so that further taps do nothing while the card leaves.
    cardPhase = CardPhase::Leaving;
    tapHint->SetActive(false);
    card->PlayCardMoveOffScreen();
}

void CardPackOpeningNewCardsStep::Hurry() {
    if (cardPhase == CardPhase::Shown && Now() - revealTime >= SecondsToSeeACard) return SendCardOff();
    if (cardPhase != CardPhase::Covered) return;
    // The flight is finished first, so that the card is at its final place and size when it is
    // revealed.
    flight.Complete();
    card->SkipRevealAnimation();
    OnRevealed();
}

// Also serves as Skip and ResetStep, so it has to bear being called more than once. It doesn't
// call onComplete; whoever skips the step has to go on from there.
void CardPackOpeningNewCardsStep::Clean() {
    // Otherwise the callback at the end of the flight could start the reveal of a card that is
    // already hidden.
    flight.Kill();
    tapArea->clicked.RemoveAll(this);
    for (SceneObject* part : {&tapArea->Object(), &buildingCard->Object(), &propertyCard->Object(),
                              &cardsLeft->Object(), &*heading, &*tapHint})
        part->SetActive(false);
    // The character is gone if the pack has been hidden before, hence the test.
    if (const auto character = unwrap->Character()) character->SetExitCeremonyTrigger();
}

}  // namespace Velmora
