#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/scene/component.h"

namespace Velmora {

class Animator;
class LocalizedText;
class ToggleButton;
class ToggleGroup;

// A tab of a shop.
class GameStoreToggleButton : public Component {
public:
    bool IsOn() const;
    void SetOn();
    void SetOnWithoutNotify();
    void SetLocalizedStringKey(const std::string& key);
    void SetGroup(const Ref<ToggleGroup>& group);
    void SetSelectionCallback(std::function<void()> onSelected);
    void ApplyToggleStatusToAnimParameter();

    void OnEnabled() override { ApplyToggleStatusToAnimParameter(); }
    static void Describe(Description& button);

private:
    Ref<LocalizedText> label;
    Ref<Animator> animator;
    Ref<ToggleButton> toggle;
};

// Tabs that were switched off without notice don't know of it: this tells them.
class GameStoreToggleGroup : public Component {
public:
    void ApplyAnimationParameters();
    static void Describe(Description& group);

private:
    std::vector<Ref<GameStoreToggleButton>> toggleButtons;
};

}  // namespace Velmora
