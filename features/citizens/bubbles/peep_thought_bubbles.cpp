/*
 * Shows the wishes of the city's people as bubbles and follows each from its appearance through
 * being satisfied to its removal. Messages name a wish by its key, and Find looks for that key in
 * the list of live bubbles. The icons come from one sprite library for each type of thought, and
 * messages are held back until all of them have arrived. A bubble that is removed leaves the list
 * at once but stays under visualParent while it fades out.
 */
#include "features/citizens/bubbles/peep_thought_bubbles.h"

#include "core/ids/field_kinds.h"
#include "core/log/debug_tools.h"
#include "core/messaging/message_service.h"
#include "engine/animation/object_tweens.h"
#include "engine/assets/field_kinds.h"
#include "engine/assets/template.h"
#include "engine/base/log.h"
#include "engine/ui/image.h"
#include "messages/player_action.h"
#include "services/audio/audio_service.h"
#include "ui/libraries/sprite_library.h"

namespace Velmora {

namespace {

void Warn(const std::string& text) {
    WriteLog(LogSeverity::Warning, "[PeepThoughtView] - " + text);
}

}  // namespace

void PeepThoughtBubbleVisual::Init(const std::shared_ptr<BasePeepThoughtData>& data,
                                   const SpriteLibraryInstance& spriteLibrary) {
    // The icon is kept in open as well, so the dialogue gets the same sprite as the bubble shows.
    open = {.data = data, .objectiveIcon = spriteLibrary.GetLibraryElement(data->iconId)};
    peepThoughtImage->SetSprite(open.objectiveIcon);
    customersSign->SetActive(data->key.kind == PeepThoughtKind::BusinessNeeds);
    BaseBubbleVisual::Init(data->position);
}

void PeepThoughtBubbleVisual::MarkAsSatisfied() {
    // The flag is set and tested in one step, so a repeated message doesn't punch the scale again.
    // As it sits in open, a dialogue opened by a later tap learns of it too.
    if (std::exchange(open.isSatisfied, true)) return;
    for (const auto& part : satisfiedLook) part->SetActive(true);
    PunchScale(Object(), Vector3(0.3f), 0.5f, 4);
}

void PeepThoughtBubbleVisual::OnClick() {
    Bus().Send(OpenPeepThoughtDialogue(open));
    AudioService::Post(clickSound);
    AnalyticsFirstInteraction::SendEventIfFirstOccurence(PlayerAction::PeepThoughtBubbleTapped);
}

void PeepThoughtBubbleVisual::Describe(Description& bubble) {
    using Self = PeepThoughtBubbleVisual;
    BaseBubbleVisual::Describe(bubble);
    bubble.Add<&Self::peepThoughtImage, &Self::customersSign, &Self::satisfiedLook>();
}

void PeepThoughts::OnCreated() {
    for (const PeepThoughtSpriteLibrary& entry : peepThoughtLibraries) {
        SpriteLibraryInstanceExtensions::LoadNewSpriteLibrary(
            *this, entry.libraryId, [this, type = entry.peepThoughtType](SpriteLibraryInstance& library) {
                spriteLibraryDict[type] = &library;
            });
    }
}

void PeepThoughts::BeforeUpdate() {
    // Each library that arrives fills one key, so with three entries messages start at the third.
    // The entries need different types: two with the same type would share a key, and the sizes
    // would never match.
    if (spriteLibraryDict.size() == peepThoughtLibraries.size()) AbstractDooberHandler::BeforeUpdate();
}

void PeepThoughts::SetupCommunicatorCallback() {
    On(&PeepThoughts::Show);
    On(&PeepThoughts::Satisfy);
    On(&PeepThoughts::Remove);
}

Ref<PeepThoughtBubbleVisual> PeepThoughts::Find(const PeepThoughtKey& key) const {
    const auto found =
        std::ranges::find_if(bubbles, [&](const auto& bubble) { return bubble->Key() == key; });
    return found == bubbles.end() ? nullptr : *found;
}

void PeepThoughts::Show(const ShowPeepThoughtBubble& show) {
    const BasePeepThoughtData& data = *show.data;
    if (Find(data.key))
        return Warn(Format("{0}Peep thought bubble already exists for {1}",
                           data.key.kind == PeepThoughtKind::PropertyUpgrade ? "Property Upgrade " : "",
                           data.key.property));
    // Tested before the bubble is made, so a type without a library leaves no half-built object
    // behind.
    if (!spriteLibraryDict.contains(data.type))
        return DebugTools::LogError("[PeepThoughtView] - No sprite library exists for type {0}", data.type);
    const auto bubble =
        peepThoughtBubbleVisualBlueprint->Instantiate(&*visualParent).Get<PeepThoughtBubbleVisual>();
    bubble->Init(show.data, *spriteLibraryDict.at(data.type));
    bubbles.push_back(bubble);
}

void PeepThoughts::Satisfy(const SatisfyPeepThought& satisfy) {
    const PeepThoughtKey& key = satisfy.key;
    if (const auto bubble = Find(key)) return bubble->MarkAsSatisfied();
    // Serves only to choose the warning. If the wish is for building B and the lot has a bubble
    // for building C alone, the text names lot and building; if the lot has none of this kind, it
    // names just the lot.
    const auto isOnSameLot = [&](const auto& bubble) {
        return bubble->Key().kind == key.kind && bubble->Key().property == key.property;
    };
    if (key.kind == PeepThoughtKind::PropertyUpgrade)
        Warn(Format("No Property Upgrade peep thought bubbles exist on {0}", key.property));
    else if (key.kind == PeepThoughtKind::BusinessNeeds)
        Warn(Format("Peep thought bubble does not exist for {0}", key.property));
    else if (std::ranges::any_of(bubbles, isOnSameLot))
        Warn(Format("Peep thought bubble does not exist for {0},{1}", key.property, key.building));
    else
        Warn(Format("No peep thought bubbles exist on {0}", key.property));
}

void PeepThoughts::Remove(const RemovePeepThoughtBubble& remove) {
    const auto bubble = Find(remove.key);
    if (!bubble) return;
    // Leaves the list before the fade, so Find no longer returns it and a new bubble with the same
    // key can appear meanwhile.
    std::erase(bubbles, bubble);
    // The object outlives this call by the length of the fade and must not open its dialogue in
    // that time.
    bubble->SetUninteractable();
    bubble->FadeOutDestroyTween();
}

void PeepThoughts::DestroyAllDoobers() {
    bubbles.clear();
    // Goes through the children and not the list, to catch bubbles that are still fading out.
    // Whatever else is put under visualParent is destroyed with them.
    for (const auto& child : visualParent->Children()) child->Destroy();
}

void PeepThoughts::PeepThoughtSpriteLibrary::Describe(Description& library) {
    using Self = PeepThoughtSpriteLibrary;
    library.Add<&Self::peepThoughtType, &Self::libraryId>();
}

void PeepThoughts::Describe(Description& handler) {
    using Self = PeepThoughts;
    handler.Add<&Self::peepThoughtLibraries, &Self::peepThoughtBubbleVisualBlueprint, &Self::visualParent>();
}

}  // namespace Velmora
