/*
 * Wraps a Label, gives a group of wrapped texts one font size, and fills a text from the
 * localization. TextWrapper reaches its label through Find, which caches it on first success.
 * UnifyTextSize raises the maximum of its texts, lets the layout settle and then caps them at the
 * smallest size shown. FrameworkLocalizedText looks up its key when created and writes the result
 * through the wrapper.
 */
#include "spare/store/framework/ui/text_wrapper.h"

#include "engine/maths/rounding.h"
#include "engine/ui/layout.h"
#include "spare/store/framework/text/localization.h"

namespace Velmora {

namespace {
constexpr std::string_view StruckTag = "<s>";
}

Label* TextWrapper::Find() {
    // Only a success is cached, so a label added later is still found, and each call until then
    // logs the error.
    if (textField) return &*textField;
    textField = Object().Get<Label>();
    if (!textField) {
        FrameworkDebugTools::LogError("Could not find text component on " + Name());
        return nullptr;
    }
    // Read before this wrapper can change the style, so ResetOutlineColor has the colour found at
    // first to return to.
    outlineDefaultColor = textField->Style()->letters.outlineColor;
    return &*textField;
}

std::string TextWrapper::Text() {
    if (!Find()) return {};
    const std::string& text = textField->Text();
    // Hides the tag that SetText put in front, so a struck "Sale" reads back as "Sale". If not
    // struck, a tag in the caller's own text is kept.
    return isStruck && text.starts_with(StruckTag) ? text.substr(StruckTag.size()) : text;
}

void TextWrapper::SetText(std::string_view text) {
    // The tag is added to each new text, so a struck label stays struck when its text changes.
    if (Find()) textField->SetText(std::string(isStruck ? StruckTag : "").append(text));
}

Color TextWrapper::GetColor() {
    return Find() ? textField->GetColor() : Color();
}

void TextWrapper::SetColor(const Color& color) {
    if (Find()) textField->SetColor(color);
}

void TextWrapper::SetAlpha(float updatedAlpha) {
    if (Find()) textField->SetOpacity(updatedAlpha);
}

bool TextWrapper::SupportRichText() {
    return Find() && textField->ReadsTags();
}

void TextWrapper::SetSupportRichText(bool value) {
    if (!Find()) return;
    // Must come before tag reading is switched off, or the tag would show as plain characters.
    if (!value) SetStruck(false);
    textField->SetReadsTags(value);
}

float TextWrapper::FontSize() {
    return Find() ? textField->ShownFontSize() : 0;
}

void TextWrapper::SetFontSize(float size) {
    if (Find()) textField->SetFontSize(size);
}

float TextWrapper::FontSizeMax() {
    // The size that was set, whereas FontSize() returns the one shown.
    return Find() ? textField->FontSize() : 0;
}

void TextWrapper::ShowText() {
    if (Find()) textField->SetEnabled(true);
}

void TextWrapper::HideText() {
    if (Find()) textField->SetEnabled(false);
}

// Styles are shared, so the label gets one of its own.
void TextWrapper::ChangeLetters(const std::function<void(TextStyle&)>& change) {
    if (!Find()) return;
    // Copied from the present style, so a new colour keeps an earlier change of width.
    const auto style = std::make_shared<LabelStyle>(*textField->Style());
    change(style->letters);
    textField->SetStyle(style);
}

void TextWrapper::SetOutlineThickness(float thickness) {
    ChangeLetters([&](TextStyle& letters) { letters.outlineWidth = thickness; });
}

void TextWrapper::SetOutlineColor(const Color& color) {
    ChangeLetters([&](TextStyle& letters) { letters.outlineColor = color; });
}

void TextWrapper::ResetOutlineColor() {
    ChangeLetters([&](TextStyle& letters) { letters.outlineColor = outlineDefaultColor; });
}

void TextWrapper::StrikeThrough() {
    // A label that doesn't read tags would show the tag as text, so nothing is struck there.
    if (SupportRichText()) SetStruck(true);
}

void TextWrapper::ResetFontStyle() {
    if (Find()) SetStruck(false);
}

void TextWrapper::SetStruck(bool value) {
    // Read under the old flag, which strips the tag, and written under the new one. Striking twice
    // therefore leaves a single tag.
    const std::string text = Text();
    isStruck = value;
    SetText(text);
}

void UnifyTextSize::RecalculateBestFitImmediately() {
    // Raised first, because caps from an earlier run would keep the texts from growing again.
    SetMaximum(maxFontSize);
    LayoutNow();
    UpdateSizes();
}

void UnifyTextSize::RecalculateBestFit() {
    // A pending run is dropped, so several calls in one frame lead to one measurement.
    recalculateBestFitRoutine.Stop();
    recalculateBestFitRoutine = StartRoutine(*this, RecalculateAfterLayout());
}

Routine UnifyTextSize::RecalculateAfterLayout() {
    SetMaximum(maxFontSize);
    // FontSize() reflects the raised maximum only after a layout, which the wait leaves time for.
    co_await NextFrame();
    UpdateSizes();
}

void UnifyTextSize::AddText(TextWrapper& newComponent) {
    textComponents.emplace_back(&newComponent);
    // Measures without going back to maxFontSize first, unlike the two recalculating methods.
    UpdateSizes();
}

void UnifyTextSize::SetMaximum(int size) {
    for (const Ref<TextWrapper>& text : textComponents) {
        // Texts that have since been destroyed leave empty references, which are skipped.
        if (text) text->SetFontSizeMax(static_cast<float>(size));
    }
}

void UnifyTextSize::UpdateSizes() {
    int smallest = std::numeric_limits<int>::max();
    for (const Ref<TextWrapper>& text : textComponents) {
        if (text) smallest = std::min(smallest, Round<int>(text->FontSize()));
    }
    // Shown sizes of 24, 18 and 30 cap all three at 18. Without live texts the huge starting value
    // reaches nobody.
    SetMaximum(smallest);
}

void UnifyTextSize::Describe(Description& group) {
    using Self = UnifyTextSize;
    group.Add<&Self::maxFontSize, &Self::textComponents>();
}

void FrameworkLocalizedText::OnCreated() {
    textToTranslate = Object().Get<TextWrapper>();
    // Without a text or a key there is nothing to translate, so it disables itself and never
    // registers for messages.
    if (!textToTranslate || localizedStringId.empty()) return SetEnabled(false);
    MessageRelay::Register<LocalizationEvent>(*this);
    ApplyTranslation();
}

void FrameworkLocalizedText::ApplyTranslation() {
    // A key that has no text clears the label, as the lookup returns an empty string.
    if (textToTranslate)
        textToTranslate->SetText(Localization::Instance().GetLocalizedString(localizedStringId));
}

void FrameworkLocalizedText::Describe(Description& text) {
    text.Add<&FrameworkLocalizedText::localizedStringId>();
}

}  // namespace Velmora
