#pragma once

#include "screens/cards/card_look.h"
#include "ui/widgets/small_widgets.h"

namespace Velmora {

struct CardStateElement {
    CardVisualState cardVisualState = CardVisualState::Nothing;
    Color stateColor;

    static void Describe(Description& element);
};

// The medal in a card's corner: its level, or the reason why it has none. A token has a medal of its own.
class CardStatusComponent : public Component {
public:
    static constexpr const char* UPGRADE_LEVEL_KEY = "GENERIC_UPGRADE";
    static constexpr const char* UPGRADE_LEVEL_KEY_GREY = "GENERIC_UPGRADE_GREY";

    void Show(const CardLook& look);

    // Single parts, until the next look is shown.
    void SetCardStatusIcon(CardVisualState state);
    void SetPropertyCardFindItIcon();  // in place of the pack
    void SetLevelBanner(CardVisualState state) { componentBackground->SetColor(ColorOf(state)); }
    void SetCardLevelText(int level, bool isGrey = false);
    void ShowCardLevelUpgrade();  // "+1" in place of the level

    static void Describe(Description& status);

private:
    Color ColorOf(CardVisualState state) const;

    Ref<Image> lockIcon, cardPackIcon;
    Ref<SceneObject> propertyFindItIcon;
    Ref<SceneObject> regularBannerGroup, upgradeTokenBannerGroup;
    Ref<Image> componentBackground, upgradeTokenBackground;
    Ref<LocalizedText> cardLevelTitle, cardLevelText, upgradeTokenLevelText, cardLevelUpgradeText;
    std::vector<CardStateElement> cardStateElements;
};

}  // namespace Velmora
