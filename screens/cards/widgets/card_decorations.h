#pragma once

#include "core/ids/unique_id.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/image.h"
#include "ui/text/localized_text.h"

namespace Velmora {

class SpriteLibraryInstance;

// A card's name, and the roof that shows a property's colour group.
class CardBannerComponent : public Component {
public:
    void SetBannerColor(const Color& color) { bannerImg->SetColor(color); }
    void SetCardNameText(const std::string& key) { cardNameText->LocalizeKey(key); }
    void ApplyPropertyCardSettings() { cardNameText->SetColor(propertyCardNameColor); }
    static void Describe(Description& banner);

private:
    Ref<Image> bannerImg;
    Ref<LocalizedText> cardNameText;
    Color propertyCardNameColor;
};

// Stands beside the image that shows the colour of a building's kind.
class CardBackgroundComponent : public Component {
public:
    void Show(bool isShown);
    void ShowBackground() { Show(true); }
    void HideBackground() { Show(false); }
};

// The icon of a building's kind.
class CardIcon : public Component {
public:
    void SetCardIconByType(const UniqueId& type);  // also before the icons have loaded
    void Show(bool isShown) { cardIconImg->SetEnabled(isShown); }

    void OnCreated() override;
    static void Describe(Description& icon);

private:
    Ref<Image> cardIconImg;
    Ref<SpriteLibraryInstance> iconSpriteLibrary;
    UniqueId cardUniqueId;
};

}  // namespace Velmora
