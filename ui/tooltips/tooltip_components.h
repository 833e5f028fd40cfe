#pragma once

#include "engine/ui/control.h"
#include "engine/ui/image.h"
#include "engine/ui/layout_groups.h"
#include "ui/text/localized_text.h"
#include "ui/tooltips/tooltips_service.h"

namespace Velmora {

class SpriteLibraryInstance;
class Template;

// A button that opens a bubble. The name of its object is its id.
class BaseTooltipComponent : public Component, public ITooltip {
public:
    static constexpr const char* BUTTON_CLICK_TRIGGER = "OnClick";  // for an animator on the button

    Ref<Button> toggleTooltipButton;
    Ref<SceneObject> tooltipBubble;
    std::string popin = "Evt_Pop", popout = "Evt_Tick";

    void Assign(const Ref<ITooltipsHandler>& handler) override;
    UniqueId GetUniqueId() const override { return uniqueId; }
    void Show() override;
    void Hide() override;

    void OnEnabled() override;
    void OnStart() override { Initialize(); }
    void OnDisabled() override;
    static void Describe(Description& tooltip);

protected:
    virtual void Initialize() { InitializeUniqueId(); }
    virtual void SendShowTooltipMessage();

private:
    void InitializeUniqueId();
    void ToggleVisibility();
    void PlayButtonAnimation();

    UniqueId uniqueId;
    Ref<ITooltipsHandler> tooltipsHandle;
    std::weak_ptr<PointerEvent> closingTouch;  // on its own button: that click mustn't open it again
};

// A title and a text. The layout that it names is frozen once the bubble has opened.
class TwoTextsTooltipComponent : public BaseTooltipComponent {
public:
    Ref<LocalizedText> textField1, textField2;
    std::string textField1LocId, textField2LocId;
    Ref<LayoutGroup> layoutGroup;
    Ref<SizeFitter> contentSizeFitter;

    void Show() override;
    static void Describe(Description& tooltip);

protected:
    void Initialize() override;
};

struct IconDescriptionPairData {
    std::string spriteUniqueId;  // in "TooltipsIcons_Library"
    std::string textLocId;

    static void Describe(Description& data);
};

class IconDescriptionPair : public Component {
public:
    Ref<LayoutGroup> layoutGroup;
    Ref<Image> image;
    Ref<LocalizedText> localizedText;

    void Initialize(const Sprite& icon, const std::string& key, LocalizedText::FormatItems items = {});

    void OnStart() override;
    static void Describe(Description& pair);
};

// The same with rows of an icon and a text below.
class DetailedTooltipComponent : public TwoTextsTooltipComponent {
public:
    std::shared_ptr<Template> rowTemplate;
    Ref<LayoutGroup> parentLayoutGroup;
    std::vector<IconDescriptionPairData> imagesWithLoclizedTextData;

    void Show() override;
    static void Describe(Description& tooltip);

private:
    void Initialize() override;
    void SendShowTooltipMessage() override;
    void InitializeImagesAndTexts(SpriteLibraryInstance& icons);

    bool hasRows = false;
};

}  // namespace Velmora
