/*
 * Draws a debug page that shows the game's clock and changes its time and rate, and offers
 * one-line labels for countdowns to other pages. Inputs are read on each draw, but the service
 * changes only when one of the two Apply buttons is pressed.
 */
#pragma once

#include <charconv>

#include "core/debug/debug_menu_page.h"
#include "core/debug/private_member.h"
#include "core/time/countdown_timer.h"
#include "engine/base/format.h"

namespace Velmora {

// Makes these private members of TimeService callable as free functions that take the service
// first.
PRIVATE_MEMBER(ChangeTimeReference, TimeService, ChangeTimeReference)
PRIVATE_MEMBER(ChangeTimeRate, TimeService, ChangeTimeRate)

// One line about a countdown, for any page.
namespace CountdownTimerDebugExtensions {
inline void DrawDebug(TimeSpan left, DebugMenuContext& context, std::string_view name) {
    // Covers negative spans too, as a countdown goes below zero once its end has passed.
    if (left <= TimeSpan()) return context.AddLabel(std::string(name) + " Timer: TIME REACHED");
    context.AddLabel(Format("{0} Timer: {1}:{2}:{3}", name, left.Hours(), left.Minutes(), left.Seconds()));
}
inline void DrawDebug(const CountdownTimer& timer, DebugMenuContext& context, std::string_view name) {
    // Has to come first: without an end, TimeRemaining returns the largest span, which would be
    // shown as a real time.
    if (!timer.IsRunning()) return context.AddLabel(std::string(name) + " Timer: NOT RUNNING");
    DrawDebug(timer.TimeRemaining(), context, name);
}
}  // namespace CountdownTimerDebugExtensions

// Shows the clock of the game and sets it.
class TimeServiceMenuPage : public DebugMenuPageOf<TimeService> {
public:
    TimeServiceMenuPage() : DebugMenuPageOf("Time Controls") {}

    void Draw(TimeService& service, DebugMenuContext& context) override {
        const DateTime now = TimeService::CurrentTime();
        context.AddHeader("Current Time");
        {
            const auto indent = context.DoIndent(1);
            context.AddLabel(now.ToString());
        }
        context.AddHeader("Tools");
        // Declared outside the block, which ends the row and the indent, because the button below
        // still needs them.
        int month, day, year, hour, minute;
        {
            const auto indent = context.DoIndent(1);
            const auto row = context.DoHorizontal();
            month = AddNumber(context, "monthInput", now.Month());
            day = AddNumber(context, "dayInput", now.Day());
            year = AddNumber(context, "yearInput", now.Year());
            // Hour and minute start at 0 instead of the current time, so leaving them alone means
            // midnight.
            hour = AddNumber(context, "hourInput", 0);
            minute = AddNumber(context, "minuteInput", 0);
        }
        if (context.AddButton("ApplySetTime", "Apply")) {
            const DateTime time(year, month, day, hour, minute, 0);
            ChangeTimeReference(service, time, time);
        }
        // Drawn before its button, so Apply sends the rate as changed in this same draw.
        DrawRate(context);
        if (context.AddButton("ApplyTimeRate", "Apply")) ChangeTimeRate(service, timeRateValue);
    }

private:
    // Slider and input show one number: whichever was changed leads.
    void DrawRate(DebugMenuContext& context) {
        const double slid = rateSlider.Draw(context);
        const std::string text = rateInput.Draw(context);
        double typed = 0;
        const bool isNumber =
            std::from_chars(text.data(), text.data() + text.size(), typed).ec == std::errc();
        // The text has one decimal and can differ from the value by up to 0.05 through rounding:
        // 2.34 is shown as 2.3. The slightly larger limit keeps that from counting as typing.
        if (isNumber && std::abs(typed - timeRateValue) > 0.051) {
            rateSlider.value = static_cast<float>(timeRateValue = typed);
        } else if (!isNumber || slid != timeRateValue) {
            // Also reached when the text is no number, such as an emptied input: the slider's
            // value is written back.
            rateInput.value = Format("{0:N1}", timeRateValue = slid);
        }
    }

    static int AddNumber(DebugMenuContext& context, std::string_view key, int initial) {
        const std::string typed = context.AddInput(key, std::to_string(initial));
        // Stays 0 when the text doesn't begin with a number; the initial value is no fallback.
        // Characters after the digits are ignored, so 12x gives 12.
        int number = 0;
        std::from_chars(typed.data(), typed.data() + typed.size(), number);
        return number;
    }

    FloatSliderField rateSlider{"Time Rate Slider", {1, 60, 1}};
    InputDebugField rateInput{"1.0"};
    double timeRateValue = 1;
};

}  // namespace Velmora
