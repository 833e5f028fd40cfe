#pragma once

#include <string>

#include "engine/ui/control.h"

namespace Velmora {

class Label;
struct KeyPress;

// One line that the player writes. A click gives it the keyboard, until the player confirms, goes back or
// touches something else.
class InputField : public Control, public ClickHandler {
public:
    BoundEvent<const std::string&> changed;
    BoundEvent<const std::string&> confirmed;  // with the Enter key
    Ref<Label> label;
    Ref<SceneObject> placeholder;  // shown while there is no text

    const std::string& Text() const { return text; }
    void SetText(std::string_view value);                  // cut to the limit
    void SetTextSilently(std::string_view value);          // changed isn't raised
    int CharacterLimit() const { return characterLimit; }  // 0 is none
    void SetCharacterLimit(int value);

    bool IsWriting() const { return isWriting; }
    void StartWriting();
    void StopWriting();

    void OnLoaded() override { Show(); }
    void OnDisabled() override;
    void OnUpdate() override;
    void OnClick(PointerEvent& event) override;
    void EndDraw(CanvasBatch& batch) override;  // the cursor, above the text

    static void Describe(Description& field);

private:
    void Write(const KeyPress& press);
    void Insert(std::string_view typed);
    bool Set(std::string_view value);
    void Show();

    std::string text;
    int characterLimit = 0;
    int cursor = 0;  // characters before it
    bool isWriting = false;
    bool showsCursor = false;
    double writingSince = 0;
};

}  // namespace Velmora
