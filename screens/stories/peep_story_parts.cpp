/*
 * Moves citizens in and out of their slots, pops up the bubbles and fills in the episode's title.
 * A slot hands an id to its instance and walks the citizen in when the instance reports
 * onAssigned. If somebody already stands there, they walk out first while the newcomer waits in
 * pendingCharacter. The narrative component passes the end of its timelines on as intro and outro
 * events, which the cutscene listens to.
 */
#include "screens/stories/peep_story_parts.h"

#include "core/text/upper_case.h"
#include "engine/animation/director.h"
#include "engine/animation/object_tweens.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/control.h"
#include "engine/ui/image.h"
#include "ui/visuals/ui_visual_instance.h"

namespace Velmora {

void PeepStoryCharacterDetails::Describe(Description& details) {
    using Self = PeepStoryCharacterDetails;
    details.Add<&Self::inactiveCharacterScalePercentage, &Self::inactiveCharacterColor>();
}

void PeepStoryCharacterSlot::Describe(Description& slot) {
    using Self = PeepStoryCharacterSlot;
    slot.Add<&Self::tweenRevealTime, &Self::tweenAmountInX>();
}

void PeepStoryCharacterSlot::OnCreated() {
    instance = Object().Get<PeepThoughtCharacterInstance>();
    instance->onAssigned.Add(this, [this](UiVisualInstance&) {
        // The new citizen is put off the screen before Enter, so that they walk in instead of
        // appearing in place.
        instance->MoveCharacterOffScreen(tweenAmountInX);
        Enter();
    });
}

// If A stands here and B is shown, B waits while A leaves. If C is shown before A is gone, C
// replaces B, and B never appears.
void PeepStoryCharacterSlot::ShowCharacter(const PeepStoryCharacter& character) {
    if (IsCharacterSlotEmpty()) return Assign(character);
    // While one is leaving, a newer character only takes the place of the one that waits.
    if (std::exchange(pendingCharacter, character)) return;
    // An entrance still under way is brought to its end first, so that two tweens don't move the
    // same citizen.
    walking.Complete();
    walking = instance->CreateExitTween(tweenAmountInX, tweenRevealTime).SetOwner(this).OnComplete([this] {
        // There is a value here because the exit only starts after one was stored. Emptying it
        // lets the next ShowCharacter start a new exit instead of being taken for a replacement.
        Assign(*std::exchange(pendingCharacter, std::nullopt));
    });
}

void PeepStoryCharacterSlot::Assign(const PeepStoryCharacter& character) {
    // Must be worked out before currentCharacter is replaced on the next line.
    const bool isBack = isCharacterAssigned && character.characterId == currentCharacter->characterId;
    currentCharacter = character;
    if (isBack) return Enter();  // the same id would load nothing
    // The slot counts as empty until onAssigned comes. This stands before SetUniqueId so that it
    // can't undo the true that Enter sets.
    isCharacterAssigned = false;
    instance->SetUniqueId(character.characterId);
}

void PeepStoryCharacterSlot::Enter() {
    isCharacterAssigned = true;
    walking = instance->CreateEntranceTween(tweenAmountInX, tweenRevealTime);
    // SetLook does nothing but remember the flag while the slot is empty, so the look is applied
    // here, after isCharacterAssigned is set.
    SetLook(isActiveCharacter);
}

void PeepStoryCharacterSlot::SetLook(bool isActive) {
    isActiveCharacter = isActive;
    if (IsCharacterSlotEmpty()) return;
    // The defaults are factor 1 and white, so the same two calls also restore the full look. The
    // factor is applied to the original scale, so dimming twice with 0.9 gives 0.9 and not 0.81.
    const PeepStoryCharacterDetails look =
        isActive ? PeepStoryCharacterDetails{} : currentCharacter->characterDetails;
    instance->ApplyCharacterColor(look.inactiveCharacterColor);
    instance->ApplyCharacterScale(instance->GetOriginalScale() * look.inactiveCharacterScalePercentage);
}

void PeepStoryDialogueBubble::Describe(Description& bubble) {
    using Self = PeepStoryDialogueBubble;
    bubble.Add<&Self::tapToContinueImage, &Self::skipButton, &Self::dialogueText,
               &Self::peepCharacterNameText>();
    bubble.AddOperation<&Self::ShowTapToContinue, &Self::HideTapToContinue>();
}

void PeepStoryDialogueBubble::OnCreated() {
    skipButton->clicked.Add(this, [this] { onSkip(); });
}

void PeepStoryDialogueBubble::OnEnabled() {
    // Starts from the smaller size at each enabling; OutBack overshoots a little before it settles
    // at 1.
    GetTransform().SetLocalScale(Vector3(0.85f));
    ScaleTo(Object(), Vector3(1), 0.2f).SetEase(Ease::OutBack);
}

void PeepStoryDialogueBubble::HideSkip() {
    skipButton->Object().SetActive(false);
}

void PeepStoryDialogueBubble::ShowTapToContinue() {
    tapToContinueImage->SetEnabled(true);
}

void PeepStoryDialogueBubble::HideTapToContinue() {
    tapToContinueImage->SetEnabled(false);
}

void PeepStoryNarrativeMissionComponent::Describe(Description& component) {
    using Self = PeepStoryNarrativeMissionComponent;
    component.AddOptional<&Self::introOutroComponent>();
    // The outro's title is optional and this one is not, hence the single null test in
    // InitializeNarrative.
    component.Add<&Self::introEpisodeNumber>();
    component.AddOptional<&Self::outroEpisodeNumber, &Self::introTimeline, &Self::outroTimeline>();
}

void PeepStoryNarrativeMissionComponent::OnCreated() {
    if (introOutroComponent) introOutroComponent->SetActive(false);
    Watch(introTimeline, onIntroTimelineStopped);
    Watch(outroTimeline, onOutroTimelineStopped);
}

// The handler keeps a reference to the event, so pass only events that live as long as this
// component, as its two members do.
void PeepStoryNarrativeMissionComponent::Watch(const Ref<Director>& timeline, Event<>& stopped) {
    if (!timeline) return;
    timeline->stopped.Add(this, [this, timeline, &stopped] {
        timeline->Object().SetActive(false);
        if (introOutroComponent) introOutroComponent->SetActive(false);
        stopped();
    });
}

void PeepStoryNarrativeMissionComponent::InitializeNarrative(const INarrativeMissionProxy& proxy) {
    // An owner id of city_a gives the key CITY_A_NAME.
    const std::string key = ToUpperAscii(proxy.NarrativeOwnerUniqueId().RawValue()) + "_NAME";
    introEpisodeNumber->LocalizeKey(key);
    if (outroEpisodeNumber) outroEpisodeNumber->LocalizeKey(key);
}

}  // namespace Velmora
