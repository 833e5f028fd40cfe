/*
 * Draws a debug page with two categories: one changes the language and restarts the game, the
 * other shows how sample numbers are shortened, rounded and raw. Numbers and sort direction live
 * in members, so they last from one drawing to the next, while sorting and text are done anew.
 */
#include "services/localization/debug/localization_debug_menu_page.h"

#include <algorithm>

#include "core/constants/consts.h"
#include "core/loading/gameplay_utils.h"
#include "core/routine/routine_runner.h"
#include "engine/base/enum.h"
#include "engine/maths/random.h"
#include "services/localization/localization_service.h"
#include "services/localization/number_localization.h"

namespace Velmora {

namespace {

// What is on the screen already is only said anew when the game loads.
void ReloadGame() {
    // Delayed by a frame, so the current drawing ends before the restart is sent.
    RoutineRunner::DelayedInvokation(
        [] { GameplayUtils::SendSoftRestart("LocalizationDebugMenuPage", "LocalizationDebugMenuPage"); },
        Consts::ONE_FRAME_IN_SECONDS);
}

}  // namespace

void LocalizationDebugMenuPage::Draw(DebugMenuContext& context) {
    context.AddLabel("Current Language: " + EnumName(LocalizationService::Language()));
    if (const auto category = context.AddCategory("Change Language")) {
        for (const DeviceLanguage language : LocalizationService::SupportedLanguages()) {
            if (!context.AddButton(EnumName(language))) continue;
            // With false the choice is only saved: it takes effect when InitLanguage next runs.
            LocalizationService::ChangeLanguage(language, false);
            ReloadGame();
        }
        if (context.AddButton("Clear Changed Language")) {
            LocalizationService::ClearSavedLanguage();
            ReloadGame();
        }
    }
    if (const auto category = context.AddCategory("Number Debug Test")) DrawNumbers(context);
}

void LocalizationDebugMenuPage::DrawNumbers(DebugMenuContext& context) {
    // Emptied here and filled again two lines on, so max_element below never meets an empty list.
    if (context.AddButton("Re-roll numbers")) numbers.clear();
    if (context.AddButton("Change Sorting")) isDescending = !isDescending;
    if (numbers.empty()) RollNumbers();
    std::ranges::sort(numbers);
    if (isDescending) std::ranges::reverse(numbers);

    const auto compacting = context.AddCategory("Number Compacting");
    if (!compacting) return;
    // None of the numbers is negative, so the largest has the longest text and sets the width of
    // the column.
    const auto width = ToText(*std::ranges::max_element(numbers), "F4").size();
    const auto padded = [](std::string text, std::size_t to) {
        // The size is tested first, as the unsigned subtraction would wrap round for a longer
        // text.
        return text.size() < to ? std::string(to - text.size(), ' ') + text : text;
    };
    // The added blanks fill the column: a width of 11 leaves REFERENCE and two of them.
    std::string header = "REFERENCE" + std::string(width, ' ');
    context.AddLabel(header.substr(0, width) + " == 'ROUND' / 'RAW'");
    for (const double number : numbers) {
        const std::string up = NumberLocalization::CompactNumber(number, true);
        const std::string down = NumberLocalization::CompactNumber(number, false);
        std::string line = padded(ToText(number, "F4"), width) + " == '" + padded(up, 7);
        // The raw form appears only where rounding makes a difference.
        if (down != up) line += "' / '" + padded(down, 7);
        context.AddLabel(line + "'");
    }
}

void LocalizationDebugMenuPage::RollNumbers() {
    // Five sizes from 100,000 down to 10, each with three random numbers below it, make 20
    // numbers.
    for (double size = 100'000; size >= 10; size /= 10) {
        numbers.push_back(size);
        for (int i = 0; i < 3; ++i) numbers.push_back(size * SharedRandom().NextDouble());
    }
}

}  // namespace Velmora
