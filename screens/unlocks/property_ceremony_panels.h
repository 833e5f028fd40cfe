/*
 * Declares a shared panel and its purchase and upgrade forms. Initialize fills in the figures, and
 * Display starts the fade and readies the button. The two touch different elements, so neither
 * undoes what the other has set.
 */
#pragma once

#include <functional>

#include "engine/scene/component.h"

namespace Velmora {

class Button;
class CanvasGroup;
class LocalizedText;
class PropertyModule;
class PropertyUnlockCeremony;

// What a lot brings, and the prompt to go on.
class PropertyCeremonyPanel : public Component {
public:
    static constexpr float CLOSE_BUTTON_DELAY = 0.75f;

    void Display(std::function<void()> onContinue);
    // There is no way back: once this is set, clicks are ignored and a prompt that hasn't started
    // yet stays away.
    void DisableCloseButton() { isCloseDisabled = true; }

    static void Describe(Description& panel);

protected:
    // What the level adds to the one before it. Level 0 has nothing.
    void ShowGain(const PropertyModule& property, int level);
    void ShowWealth(std::uint64_t wealth, bool isShown);

private:
    void StartPrompt();

    Ref<CanvasGroup> mainGroup;
    Ref<Button> closeButton;
    Ref<LocalizedText> tapToContinueText, wealthText, maxProductionTimeText, rentPerHourBonusText;
    Ref<SceneObject> wealthBonus, maxProductionTime, rentPerHourBonus;
    // Starting values only; Describe opens them to the scene.
    float initialDelay = 1, tweenDuration = 0.5f, tapToContinueLoopDuration = 2;
    bool isCloseDisabled = false;
};

class PropertyPurchasePanel : public PropertyCeremonyPanel {
public:
    static constexpr int PROPERTY_STARTING_LEVEL = 1;

    void Initialize(const PropertyUnlockCeremony& ceremony, std::uint64_t wealth);

    static void Describe(Description& panel);

private:
    Ref<SceneObject> tilesNumber;
    Ref<LocalizedText> tilesNumberText;
};

class PropertyUpgradePanel : public PropertyCeremonyPanel {
public:
    void Initialize(const PropertyUnlockCeremony& ceremony, std::uint64_t wealthDifference);
};

}  // namespace Velmora
