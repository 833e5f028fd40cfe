/*
 * Turns a key and its items into the text of a label and marks failures by colour. The Localize
 * variants all end in Show, while OnCreated handles an authored key by itself. The flag
 * performAutoLocalization links the two: whatever is shown first clears it, so that creation
 * doesn't replace that text.
 */
#include "ui/text/localized_text.h"

#include "core/log/debug_tools.h"
#include "engine/ui/field_kinds.h"
#include "services/localization/localization_service.h"

namespace Velmora {

void LocalizedText::OnCreated() {
    // The flag is used up even when the key is empty, so this happens once at most.
    if (!std::exchange(performAutoLocalization, false) || key.empty()) return;
    std::string value;
    const bool isFound = LocalizationService::TryGetStaticValue(key, value);
    SetText(isFound ? value : key);
    ShowError(!isFound);
}

void LocalizedText::LocalizeKeyWithParameters(const std::string& newKey, FormatItems items) {
    key = newKey;
    Localize(std::move(items));
}

void LocalizedText::LocalizeKeyWithNoNumberFormatting(const std::string& newKey) {
    key = newKey;
    LocalizeWithNoNumberFormatting();
}

void LocalizedText::Show(FormatItems items, bool formatsNumbers) {
    if (IsDestroyed()) {
        return DebugTools::LogError("The object of the text '{0}' was destroyed before it could be localized",
                                    key);
    }
    SetText(NumberLocalization::ApplyNumberFormatting(key, formatsNumbers, showAllDecimalNumbers,
                                                      numberFormatType, items));
    // A text equal to its key counts as not found.
    ShowError(Text() == key);
    // An object can be localized before it is created, for instance while inactive; OnCreated must
    // then leave the text alone.
    performAutoLocalization = false;
}

void LocalizedText::SetNumber(std::int64_t number) {
    // The key stays as it was, so a later Localize shows its text again.
    SetText(NumberLocalization::FormatNumberInString(numberFormatType, showAllDecimalNumbers,
                                                     std::to_string(number)));
    ShowError(false);
    performAutoLocalization = false;
}

void LocalizedText::ShowError(bool isError) {
    // Read before the colour changes. If the error colour is showing, this yields the stored
    // colour, so two failures in a row don't lose it; otherwise it picks up a colour that was set
    // in the meantime.
    originalColor = OriginalColor();
    SetColor(isError ? ERROR_COLOR : originalColor);
}

std::string LocalizedText::CompactNumber(double number, bool roundUp) {
    return NumberLocalization::CompactNumber(number, roundUp);
}

const std::shared_ptr<const LabelStyle>& LocalizedText::OriginalMaterial() {
    // Captured on the first call, so a style set directly before that counts as the original.
    if (!originalMaterial) originalMaterial = Style();
    return originalMaterial;
}

void LocalizedText::SetMaterial(std::shared_ptr<const LabelStyle> fontMaterial) {
    // Asked for even when a new style is given, because SetStyle would replace the one to
    // remember.
    const auto& original = OriginalMaterial();
    SetStyle(fontMaterial ? std::move(fontMaterial) : original);
}

void LocalizedText::Describe(Description& text) {
    using Self = LocalizedText;
    Label::Describe(text);
    text.Add<&Self::key, &Self::performAutoLocalization, &Self::numberFormatType,
             &Self::showAllDecimalNumbers>();
}

void FlyingPropVisualExtensions::Localize(const Component& prop, const std::string& item) {
    // Includes inactive texts, so a prop can be filled in before it is shown.
    if (const auto text = prop.Object().GetBelow<LocalizedText>(Include::Inactive)) text->Localize({item});
}

}  // namespace Velmora
