/*
 * Edits one line of text from the keys of each update. While the field is writing, OnUpdate first
 * looks for a reason to stop and then hands the key presses to Write, which moves the cursor or
 * changes the text. Changes to the text go through Set, which cleans it, keeps the cursor inside
 * it and refreshes the label and the placeholder. The cursor counts characters while the string is
 * cut at bytes, so PlaceOf translates between the two.
 */
#include "engine/ui/input_field.h"

#include "engine/app/application.h"
#include "engine/base/text.h"
#include "engine/graphics/canvas_batch.h"
#include "engine/graphics/window.h"
#include "engine/rendering/display.h"
#include "engine/ui/field_kinds.h"
#include "engine/ui/label.h"

namespace Velmora {

namespace {

// Where the character with this number begins.
std::size_t PlaceOf(std::string_view text, int character) {
    // Walks over whole characters, as one can take several bytes: if the first takes two,
    // character 1 begins at byte 2. A number past the end gives the size of the text, which is
    // where something is appended.
    std::string_view rest = text;
    while (character-- > 0 && !rest.empty()) TakeCharacter(rest);
    return text.size() - rest.size();
}

// One line, and nothing unseen.
std::string Cleaned(std::string_view text, int limit) {
    std::string result;
    for (int count = 0; !text.empty() && count < limit;) {
        const char32_t character = TakeCharacter(text);
        // Skipped characters don't use up the limit: "a", a tab and "b" with a limit of 2 give
        // "ab". A limit of 0 or less gives an empty text.
        if (character < U' ' || character == 0x7F) continue;
        AppendCharacter(result, character);
        ++count;
    }
    return result;
}

}  // namespace

bool InputField::Set(std::string_view value) {
    std::string newText = Cleaned(value, characterLimit > 0 ? characterLimit : INT_MAX);
    // Before the comparison, so the cursor is within the text even when nothing else changes. The
    // result tells SetText whether to raise changed.
    cursor = std::min(cursor, CharacterCount(newText));
    if (text == newText) return false;
    text = std::move(newText);
    Show();
    return true;
}

void InputField::SetText(std::string_view value) {
    if (Set(value)) changed(text);
}

void InputField::SetTextSilently(std::string_view value) {
    Set(value);
}

void InputField::SetCharacterLimit(int value) {
    characterLimit = value;
    // Cuts the present text to the new limit at once, without raising changed.
    Set(std::string(text));
}

void InputField::Show() {
    if (label) {
        label->SetReadsTags(false);
        label->SetText(text);
    }
    if (placeholder) placeholder->SetActive(text.empty());
}

// ---------------------------------------------------------------------------------------------------------

void InputField::OnClick(PointerEvent& event) {
    if (IsInteractable()) StartWriting();
}

void InputField::StartWriting() {
    // A second click while writing leaves the cursor where it is.
    if (isWriting) return;
    isWriting = true;
    cursor = CharacterCount(text);
    writingSince = Application::Current().GetClock().UnscaledTime();
    Application::Current().Get<Display>().GetWindow().SetTextInput(true);
}

void InputField::StopWriting() {
    // The exchange makes further calls do nothing, so a field that isn't writing doesn't turn off
    // the window's text input.
    if (!std::exchange(isWriting, false)) return;
    showsCursor = false;
    Redraw();
    Application::Current().Get<Display>().GetWindow().SetTextInput(false);
}

void InputField::OnDisabled() {
    StopWriting();
    Control::OnDisabled();
}

void InputField::OnUpdate() {
    if (!isWriting) return;
    Application& application = Application::Current();
    const Input& input = application.Get<Input>();
    const auto isElsewhere = [this](const Touch& touch) {
        return touch.phase == TouchPhase::Began &&
               !GetRect().Contains(touch.position, GetRect().EventCamera());
    };
    // Checked before the keys, so presses that arrive in the same update as a touch elsewhere are
    // dropped.
    if (!IsInteractable() || input.IsBackHeld() || std::ranges::any_of(input.Touches(), isElsewhere))
        return StopWriting();
    for (const KeyPress& press : input.Keys()) {
        // Asked again for each press, because Enter or a listener of changed can end the writing
        // in the middle of the list.
        if (isWriting) Write(press);
    }
    // Read after the keys, since Write may just have set writingSince. The cursor shows for the
    // first half of each second, and a redraw is asked for just when that changes.
    const double time = application.GetClock().UnscaledTime() - writingSince;
    const bool blink = isWriting && std::fmod(time, 1.0) < 0.5;
    if (std::exchange(showsCursor, blink) != blink) Redraw();
}

void InputField::Write(const KeyPress& press) {
    const auto erase = [this](int character) {
        const std::size_t from = PlaceOf(text, character), to = PlaceOf(text, character + 1);
        SetText(text.substr(0, from) + text.substr(to));
    };
    const int count = CharacterCount(text);
    // Text wins over the key that came with it, and returns before the blink is restarted below.
    if (!press.text.empty()) return Insert(press.text);
    switch (press.key) {
        case WindowKey::Enter:
            StopWriting();
            // Raised after StopWriting, so a listener sees the field at rest and may start it
            // again.
            confirmed(text);
            break;
        case WindowKey::Backspace:
            // The cursor steps back first and then names the character to erase: in "abc" with the
            // cursor at 2 it becomes 1 and "b" goes. Delete erases the same way but leaves the
            // cursor in place.
            if (cursor > 0) erase(--cursor);
            break;
        case WindowKey::Delete:
            if (cursor < count) erase(cursor);
            break;
        case WindowKey::Left:
            cursor = std::max(cursor - 1, 0);
            break;
        case WindowKey::Right:
            cursor = std::min(cursor + 1, count);
            break;
        case WindowKey::Home:
            cursor = 0;
            break;
        case WindowKey::End:
            cursor = count;
            break;
        default:
            return;
    }
    // Restarts the blink, so the cursor is visible right after it moved.
    writingSince = Application::Current().GetClock().UnscaledTime();
    Redraw();
}

void InputField::Insert(std::string_view typed) {
    const int before = CharacterCount(text);
    // What doesn't fit is dropped from the end of the typed part, not from the text behind the
    // cursor. With a limit of 5, typing "xyz" into "abcd" at cursor 2 gives "abxcd" and cursor 3.
    const std::string fitting = Cleaned(typed, characterLimit > 0 ? characterLimit - before : INT_MAX);
    const std::size_t place = PlaceOf(text, cursor);
    const std::string whole = text.substr(0, place) + fitting + text.substr(place);
    // Moved before SetText, so listeners of changed already find the cursor behind the new
    // characters.
    cursor += CharacterCount(fitting);
    SetText(whole);
}

void InputField::EndDraw(CanvasBatch& batch) {
    if (!showsCursor || !label) return;
    const Rect place = label->CursorAt(cursor);
    // The label reports the cursor in its own coordinates, but this batch draws in those of the
    // field, so both corners go through the world.
    const Matrix4 toSelf = GetTransform().WorldToLocal() * label->GetTransform().LocalToWorld();
    const Vector2 low(toSelf * Vector4(place.Min(), 0, 1)), high(toSelf * Vector4(place.Max(), 0, 1));
    batch.AddRect({low, high - low}, label->GetColor());
}

void InputField::Describe(Description& field) {
    using Self = InputField;
    Control::Describe(field);
    field.Add<&Self::label>();
    field.AddOptional<&Self::placeholder>();
    field.Add("characterLimit", &InputField::CharacterLimit, &InputField::SetCharacterLimit);
    // The silent setter, so filling in a described field doesn't raise changed. Text and limit can
    // be set in either order, as both setters cut the text.
    field.Add("text", &InputField::Text, &InputField::SetTextSilently);
    field.Add<&Self::changed, &Self::confirmed>();
}

}  // namespace Velmora
