#pragma once

#include "screens/cards/card_states.h"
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

    OptionToggle forceGreyscaleFeature = OptionToggle::Auto;
    OptionToggle showCardLevelFeature = OptionToggle::Auto;
    OptionToggle showCardLevelUpgradeFeature = OptionToggle::Auto;

    // Comes first for a new state: the others go by the state that it was given.
    void SetCardStatusIcon(CardVisualState state);
    void SetPropertyCardFindItIcon();
    bool IsUpgradeToken() const { return cardVisualState == CardVisualState::UpgradeToken; }

    bool IsBannerAllowedOn() const;
    bool IsBannerAllowedOff() const;
    void ShowBannerBackground() { regularBannerGroup->SetActive(IsBannerAllowedOn()); }
    void HideBannerBackground() { regularBannerGroup->SetActive(!IsBannerAllowedOff()); }
    void ShowTokenBannerBackground() { upgradeTokenBannerGroup->SetActive(true); }
    void HideTokenBannerBackground() { upgradeTokenBannerGroup->SetActive(false); }
    void SetLevelBanner(CardVisualState state) { componentBackground->SetColor(ColorOf(state)); }
    void SetCardStatusBackground(CardVisualState state);

    void EnableLevelText();
    void SetCardLevelText(int level);
    void ShowCardLevel() { ShowLevelTexts(showCardLevelFeature != OptionToggle::OFF); }
    void HideCardLevel() { ShowLevelTexts(showCardLevelFeature == OptionToggle::ON); }
    void EnableLevelUpgradeText();
    void DisableLevelUpgradeText();
    void ShowCardLevelUpgrade();  // "+1" in place of the level

    static void Describe(Description& status);

private:
    Color ColorOf(CardVisualState state) const;
    void ShowLevelTexts(bool areShown);

    Ref<Image> lockIcon, cardPackIcon;
    Ref<SceneObject> propertyFindItIcon;
    Ref<SceneObject> regularBannerGroup, upgradeTokenBannerGroup;
    Ref<Image> componentBackground, upgradeTokenBackground;
    Ref<LocalizedText> cardLevelTitle, cardLevelText, upgradeTokenLevelText, cardLevelUpgradeText;
    std::vector<CardStateElement> cardStateElements;
    CardVisualState cardVisualState = CardVisualState::Nothing;
};

}  // namespace Velmora
