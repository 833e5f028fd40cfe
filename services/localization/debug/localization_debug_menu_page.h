#pragma once

#include "core/debug/debug_menu_page.h"

namespace Velmora {

// Tries languages, and how numbers are shortened.
class LocalizationDebugMenuPage : public DebugMenuPage {
public:
    LocalizationDebugMenuPage() : DebugMenuPage("Localization") {}
    void Draw(DebugMenuContext& context) override;

private:
    void DrawNumbers(DebugMenuContext& context);
    void RollNumbers();

    std::vector<double> numbers;
    bool isDescending = false;
};

}  // namespace Velmora
