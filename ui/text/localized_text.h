#pragma once

#include <string>
#include <vector>

#include "engine/ui/label.h"
#include "services/localization/number_localization.h"

namespace Velmora {

// A label that shows the text of a key in the player's language. A key that can't be shown appears itself, in
// a loud colour. Without a key it is a plain label.
//
//   LocalizedText: { style: Heading, key: SHOP_TITLE }
//   price->LocalizeKeyWithParameters("PRICE_IN_COINS", {std::to_string(coins)});
class LocalizedText : public Label {
public:
    using FormatItems = std::vector<std::string>;

    static constexpr Color ERROR_COLOR{1, 30 / 255.0f, 200 / 255.0f, 1};

    std::string key;
    bool performAutoLocalization = true;  // off for a key whose items come later
    NumberFormatType numberFormatType = NumberFormatType::Full;
    bool showAllDecimalNumbers = false;

    void LocalizeKey(const std::string& newKey) { LocalizeKeyWithParameters(newKey, {}); }
    void LocalizeKeyWithParameters(const std::string& newKey, FormatItems items);
    void LocalizeKeyWithNoNumberFormatting(const std::string& newKey);
    void Localize(FormatItems items = {}) { Show(std::move(items), true); }
    void LocalizeWithNoNumberFormatting(FormatItems items = {}) { Show(std::move(items), false); }

    // Shows a bare number in this label's number format.
    void SetNumber(std::int64_t number);
    // Leaves the text as it is.
    static std::string CompactNumber(double number, bool roundUp);

    // Shows the letters in another text style; without one, in the authored style again.
    void SetMaterial(std::shared_ptr<const LabelStyle> fontMaterial);
    const std::shared_ptr<const LabelStyle>& OriginalMaterial();
    const Color& OriginalColor() const { return GetColor() == ERROR_COLOR ? originalColor : GetColor(); }

    void OnCreated() override;
    static void Describe(Description& text);

private:
    void Show(FormatItems items, bool formatsNumbers);
    void ShowError(bool isError);

    Color originalColor;  // while the error colour is shown
    std::shared_ptr<const LabelStyle> originalMaterial;
};

namespace FlyingPropVisualExtensions {
// Fills in the one item of the text on a flying prop, if it has a text.
void Localize(const Component& prop, const std::string& item);
}  // namespace FlyingPropVisualExtensions

}  // namespace Velmora
