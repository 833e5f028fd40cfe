#pragma once

#include "engine/animation/tween.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/image.h"
#include "ui/text/localized_text.h"

namespace Velmora {

// One block of a card, which is shown and hidden as a whole. Hiding leaves its object active.
class VisibilityControlGroup : public Component {
public:
    void SetVisible(bool isVisible);
    static void Describe(Description& group);

private:
    Ref<CanvasGroup> canvasGroup;
    bool blocksRaycasts = false, interactable = false;
};

// "2 of 3" copies, on a gauge.
class CardCounterControlGroup : public VisibilityControlGroup {
public:
    void SetCounterValues(int current, int needed);
    void LockIt(const std::string& reasonKey);
    void AnimateCounterGauge(int start, int target, int needed);
    void StopAnimation();  // jumps to the target
    static void Describe(Description& group);

private:
    void ShowCount(int count, int needed);

    Ref<LocalizedText> cardCounterText;
    std::string cardCounterFractionKey;
    Ref<Image> cardCounterGauge;
    Color defaultGaugeColor = Color::FromHex(0xFFC928), fullGaugeColor = Color::FromHex(0x8BF874),
          lockedGaugeColor = Color::FromHex(0x858585);
    float fillingDuration = 3;

    float progress = 0;
    int target = 0, nextLevel = 0;
    Tween filling;
};

}  // namespace Velmora
