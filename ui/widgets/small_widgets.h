#pragma once

#include <functional>

#include "engine/ui/control.h"
#include "engine/ui/image.h"
#include "ui/text/localized_text.h"
#include "ui/visuals/ui_visual_instance.h"

namespace Velmora {

// A switch of cards and their widgets that can leave the choice to the card.
enum class OptionToggle { Auto, ON, OFF };

namespace OptionToggleExtensions {
constexpr bool IsOnOrAuto(OptionToggle option) {
    return option != OptionToggle::OFF;
}
constexpr bool IsOffOrAuto(OptionToggle option) {
    return option != OptionToggle::ON;
}
}  // namespace OptionToggleExtensions

// Takes touches and draws nothing.
class Touchable : public Graphic {
public:
    Touchable() : Graphic(true) {}

private:
    void Paint(CanvasBatch&, const Color&) override {}
};

class RewardItem : public Component {
public:
    Ref<Image> rewardIcon;
    Ref<LocalizedText> rewardText;  // its key takes the amount

    void Initialize(const Sprite& icon, std::uint64_t value);
    static void Describe(Description& item);
};

// Holds a visual that is chosen by id.
class IconItem : public Component {
public:
    Ref<UiVisualInstance> iconInstance;

    void SetVisible(bool isVisible) { Object().SetActive(isVisible); }
    // The callback takes the place of an earlier one.
    void SetIconVisible(const UniqueId& uniqueId, std::function<void(UiVisualInstance&)> callback = {});
    static void Describe(Description& item);
};

// Stands beside a button, and removes the view on its owner when that is clicked.
class CloseButton : public Component {
public:
    Ref<SceneObject> owner;

    void OnCreated() override;
    static void Describe(Description& close);
};

// One of a row that tells which page is open.
class PageDot : public Component {
public:
    Ref<Image> dotImage;

    void SetActiveState(bool isLit) { dotImage->SetEnabled(isLit); }
    static void Describe(Description& dot);
};

}  // namespace Velmora
