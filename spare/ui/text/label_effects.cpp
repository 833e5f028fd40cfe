/*
 * Reveals a label's letters over time and opens links tapped in it. The letter total is taken in
 * StartAnimation, so a text set later needs a new start; resuming doesn't count again.
 */
#include "spare/ui/text/label_effects.h"

#include "engine/app/application.h"
#include "engine/device/device.h"

namespace Velmora {

void TextRevealAnimationComponent::StartAnimation() {
    totalCharacters = Object().Get<Label>()->LetterCount();
    isRunning = true;
}

void TextRevealAnimationComponent::ResetAnimation() {
    isRunning = false;
    visibleCharacters = 0;
    elapsed = 0;
    Object().Get<Label>()->SetVisibleLetters(0);
}

void TextRevealAnimationComponent::OnUpdate() {
    if (!isRunning) return;
    elapsed += Application::Current().GetClock().DeltaTime();
    if (IsTimeToRevealNextCharacter()) {
        // The time left over is dropped, so a long frame shows one letter.
        elapsed = 0;
        Object().Get<Label>()->SetVisibleLetters(++visibleCharacters);
    }
    if (visibleCharacters < totalCharacters) return;
    // An empty text may have counted to 1; this brings it back to 0, so IsAnimationFinished finds
    // both equal.
    visibleCharacters = totalCharacters;
    isRunning = false;
}

void TextRevealAnimationComponent::Describe(Description& reveal) {
    reveal.Add<&TextRevealAnimationComponent::intervalCharacterRevealTime>();
}

void HyperlinkOpener::OnCreated() {
    Object().Get<Label>()->SetTouchTarget(true);
}

void HyperlinkOpener::OnClick(PointerEvent& event) {
    // Texts may come from the backend; the device opens nothing but web pages.
    if (const auto link = Object().Get<Label>()->LinkAt(event.position, event.pressCamera))
        Application::Current().Get<Device>().OpenAddress(*link);
}

}  // namespace Velmora
