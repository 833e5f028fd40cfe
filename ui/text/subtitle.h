#pragma once

#include "engine/ui/canvas_group.h"
#include "ui/text/localized_text.h"

namespace Velmora {

// Types one line at a time and takes it away after a while. Pauses of the game don't hold it up.
class Subtitle : public Component {
public:
    Ref<CanvasGroup> mainGroup;
    Ref<LocalizedText> dialog;

    void SetSettings(bool isTyped, float letterDelay, float delayAtEnd);
    void SetText(const std::string& key);
    void CloseSubtitle();

    void OnCreated() override { mainGroup->SetOpacity(0); }
    void OnUpdate() override;
    static void Describe(Description& subtitle);

private:
    bool typingMode = true;
    float inBetweenLetterDelay = 0.5f;
    float endDelay = 3;
    double lastCharacterTime = 0;
    int displayedCharacters = 0;
    int characterLimit = 0;
};

}  // namespace Velmora
