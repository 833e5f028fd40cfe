/*
 * Reveals a localized line letter by letter, keeps it for a while and hides it. SetText puts the
 * whole text into the label and resets the count, and OnUpdate then shows at most one more letter
 * per call. Closing disables the component until the next SetText enables it again.
 */
#include "ui/text/subtitle.h"

#include "core/log/debug_tools.h"
#include "engine/ui/field_kinds.h"

namespace Velmora {

namespace {

double Now() {
    return Application::Current().GetClock().UnscaledTime();
}

}  // namespace

void Subtitle::SetSettings(bool isTyped, float letterDelay, float delayAtEnd) {
    typingMode = isTyped;
    inBetweenLetterDelay = letterDelay;
    endDelay = delayAtEnd;
}

void Subtitle::SetText(const std::string& key) {
    dialog->SetText("");
    SetEnabled(true);
    displayedCharacters = 0;
    mainGroup->SetOpacity(1);
    if (key.empty()) return DebugTools::LogError("The text you want to use as subtitle is null or empty");
    dialog->LocalizeKey(key);
    characterLimit = dialog->LetterCount();
    if (!typingMode) {
        // All letters count as shown at once, so the end delay starts now.
        displayedCharacters = characterLimit;
        lastCharacterTime = Now();
    }
    dialog->SetVisibleLetters(displayedCharacters);
    // Shows the first letter without waiting for the next update, provided the last letter of the
    // previous line is longer ago than the delay.
    OnUpdate();
}

void Subtitle::OnUpdate() {
    if (displayedCharacters >= characterLimit) {
        if (Now() > lastCharacterTime + endDelay) CloseSubtitle();
    } else if (Now() > lastCharacterTime + inBetweenLetterDelay) {
        dialog->SetVisibleLetters(++displayedCharacters);
        lastCharacterTime = Now();
    }
}

void Subtitle::CloseSubtitle() {
    mainGroup->SetOpacity(0);
    SetEnabled(false);
}

void Subtitle::Describe(Description& subtitle) {
    using Self = Subtitle;
    subtitle.Add<&Self::mainGroup, &Self::dialog, &Self::typingMode, &Self::inBetweenLetterDelay,
                 &Self::endDelay>();
}

}  // namespace Velmora
