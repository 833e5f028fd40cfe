/*
 * Declares a lot's two tooltips and the component that shows them in turn. A common base provides
 * the visibility and the title and main text; the subclasses add a line with an icon that depends
 * on the state of the rent. Setting the texts and showing the tooltip are separate steps, so the
 * contents can be refreshed while it is hidden.
 */
#pragma once

#include <string>

#include "engine/ui/image.h"
#include "ui/text/localized_text.h"

namespace Velmora {

class PropertySelectionTooltipBase : public Component {
public:
    bool ToggleDisplay();  // returns whether it is shown now
    void Show() { Object().SetActive(true); }
    void Hide() { Object().SetActive(false); }
    void SetText(const std::string& title, const std::string& text);
    static void Describe(Description& tooltip);

protected:
    // Protected because the subclasses decide when these keys are applied: one in Initialize, the
    // other with every new time.
    std::string titleKey, mainTextkey;

private:
    Ref<LocalizedText> titleText, mainText;
};

// Says whether the lot still collects rent.
class RentTooltip : public PropertySelectionTooltipBase {
public:
    // Sets only the fixed texts. The line about money stays as it was until SetRentFull or
    // SetRentFilling is called.
    void Initialize() { SetText(titleKey, mainTextkey); }
    void SetRentFull();
    void SetRentFilling();
    static void Describe(Description& tooltip);

private:
    Ref<LocalizedText> moneyText;
    Ref<Image> moneyIcon;
    Sprite fullSprite, defaultSprite;
    std::string rentFullKey, rentFillingKey;
};

// Says how long the lot takes to fill, and what would improve that.
class FullInTooltip : public PropertySelectionTooltipBase {
public:
    void SetTime(int hours, int minutes);
    void SetFullInTooFast();
    void SetFullInTooSlow();
    static void Describe(Description& tooltip);

private:
    Ref<LocalizedText> timerText, improvementText;
    Ref<Image> improvementIcon;
    Sprite auctionHouseSprite, buildingSprite;
    std::string tooSlowImprovementKey, tooFastImprovementKey;
};

// Shows at most one of the two.
class PropertySelectionTooltips : public Component {
public:
    Ref<FullInTooltip> fullInTooltip;
    Ref<RentTooltip> rentTooltip;

    void ToggleRentTooltip() { Toggle(*rentTooltip, *fullInTooltip); }
    void ToggleFullInTooltip() { Toggle(*fullInTooltip, *rentTooltip); }
    void HideCurrentTooltip();
    void HideAllTooltips();
    static void Describe(Description& tooltips);

private:
    void Toggle(PropertySelectionTooltipBase& tooltip, PropertySelectionTooltipBase& other);

    // The tooltip toggled last, whether or not it is still shown; empty before the first toggle.
    Ref<PropertySelectionTooltipBase> currentActiveTooltip;
};

}  // namespace Velmora
