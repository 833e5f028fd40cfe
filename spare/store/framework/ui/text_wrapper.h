#pragma once

#include <optional>

#include "engine/routine/routine.h"
#include "engine/ui/label.h"
#include "spare/store/framework/message_relay.h"

namespace Velmora {

// Changes the label on its object, also in what a label otherwise takes from its style. Without a label each call
// logs an error and does nothing.
class TextWrapper : public Component {
public:
    std::string Text();
    void SetText(std::string_view text);
    Color GetColor();
    void SetColor(const Color& color);
    void SetAlpha(float updatedAlpha);
    bool SupportRichText();
    void SetSupportRichText(bool value);

    float FontSize();  // as it is shown, after shrinking to fit
    void SetFontSize(float size);
    float FontSizeMax();
    void SetFontSizeMax(float size) { SetFontSize(size); }  // a label shrinks from its size

    void ShowText();
    void HideText();
    void SetOutlineThickness(float thickness);
    void SetOutlineColor(const Color& color);
    void ResetOutlineColor();
    void StrikeThrough();
    void ResetFontStyle();

    void OnCreated() override { Find(); }

private:
    Label* Find();
    void ChangeLetters(const std::function<void(TextStyle&)>& change);
    void SetStruck(bool value);

    Ref<Label> textField;
    Color outlineDefaultColor;
    bool isStruck = false;
};

// Gives texts that shrink to fit one size, the smallest that any of them needs.
class UnifyTextSize : public Component {
public:
    void RecalculateBestFitImmediately();
    void RecalculateBestFit();  // in the next frame, after the layout
    void AddText(TextWrapper& newComponent);

    void OnStart() override { RecalculateBestFitImmediately(); }
    void OnDisabled() override { recalculateBestFitRoutine.Stop(); }
    static void Describe(Description& group);

private:
    Routine RecalculateAfterLayout();
    void SetMaximum(int size);
    void UpdateSizes();

    int maxFontSize = 250;
    std::vector<Ref<TextWrapper>> textComponents;
    RoutineHandle recalculateBestFitRoutine;
};

// Shows a text of the framework's localization on the TextWrapper beside it.
class FrameworkLocalizedText : public Component, public IMessageObserver {
public:
    std::string localizedStringId;
    void ApplyTranslation();

    void OnCreated() override;
    void OnDestroyed() override { MessageRelay::Unregister(*this); }
    void HandleMessage(RelayMessage, const RelayData&) override { ApplyTranslation(); }
    static void Describe(Description& text);

private:
    Ref<TextWrapper> textToTranslate;
};

}  // namespace Velmora
