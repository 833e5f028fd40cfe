/*
 * Keeps a bounded list of text lines and draws it as a scrolling panel. Log stores each line with
 * the index of the tint prefix it began with, and OnGUI looks the colour up by that index when it
 * draws. The panel's size rests on widestLine and maxOutputLines as earlier calls left them, so
 * lines beyond the last count appear only after a Draw pass has counted them.
 */
#include "spare/core/debug/gui_logger.h"

#include <algorithm>

#include "core/debug/debug_menu_style.h"
#include "core/debug/gui_style_helper.h"
#include "core/debug/rect_helper.h"
#include "engine/gui/gui.h"

namespace Velmora {

namespace {

constexpr float BACKGROUND_PADDING = 8;
constexpr Color DEFAULT_COLOR{0, 0.9f, 0};
constexpr Color DarkGreen{0, 0.25f, 0};

}  // namespace

// At least one line is kept: with a limit of 0, Log would call pop_front on an empty deque.
GUILogger::GUILogger(std::size_t maxLogMemory) : maxLogMemory(std::max<std::size_t>(maxLogMemory, 1)) {
    styleBackground = &GUIStyleHelper::CreateStyle("GUILogger.styleBackground", DarkGreen, Black, DarkGreen);
    styleText = &GUIStyleHelper::CreateStyle("GUILogger.styleText", White);
    styleText->font = DebugMenuStyle::LoadFont();
    styleText->fontSize = 12;
    styleText->alignment = Alignment::UpperLeft;
    styleText->readsTags = true;
}

void GUILogger::Log(std::string_view line) {
    if (lines.size() >= maxLogMemory) lines.pop_front();
    int prefix = -1;
    // The first prefix added that matches wins, and its text is cut off the line: with the prefix
    // "[W]", "[W] 4" is stored as " 4".
    for (std::size_t i = 0; i < tintPrefixes.size() && prefix < 0; ++i) {
        if (!line.starts_with(tintPrefixes[i].value)) continue;
        prefix = static_cast<int>(i);
        line.remove_prefix(tintPrefixes[i].value.size());
    }
    lines.push_back({prefix, std::string(line)});
}

void GUILogger::Log(const std::vector<std::string>& batch) {
    if (batch.empty()) return;
    const std::size_t all = lines.size() + batch.size();
    if (all >= maxLogMemory) {
        // With a limit of 3, three lines kept and two new ones, all is 5 and three old lines go,
        // which leaves one place free. The min keeps the erase inside the deque when the batch
        // alone is too long; Log then drops the first lines of the batch itself.
        const std::size_t dropped = std::min(all - maxLogMemory + 1, lines.size());
        lines.erase(lines.begin(), lines.begin() + static_cast<std::ptrdiff_t>(dropped));
    }
    for (const std::string& line : batch) Log(std::string_view(line));
}

GUILogger::TintPrefix GUILogger::AddTintPrefix(std::string value, const Color& color) {
    tintPrefixes.push_back({std::move(value), color});
    return tintPrefixes.back();
}

void GUILogger::ClearTintPrefix(std::string_view value) {
    const auto found = std::ranges::find(tintPrefixes, value, &TintPrefix::value);
    if (found != tintPrefixes.end()) tintPrefixes.erase(found);
}

GUILogger::TintPrefix GUILogger::GetTintPrefix(int index) const {
    const bool exists = index >= 0 && index < static_cast<int>(tintPrefixes.size());
    return exists ? tintPrefixes[static_cast<std::size_t>(index)] : TintPrefix();
}

void GUILogger::OnGUI(Gui& gui, const Rect& whole) {
    const float lineHeight = styleText->SizeOf("ABCDEFGHIJKLMNOPQRSTUVWXYZ").y;
    Rect window = whole;
    Rect header = RectHelper::TruncateY(window, lineHeight);
    const Vector2 content =
        glm::max(window.size, Vector2(widestLine, lineHeight * static_cast<float>(maxOutputLines)) +
                                  2 * BACKGROUND_PADDING);

    const auto cells = RectHelper::SplitX(
        header, {10, RectHelper::FixedSize(100), RectHelper::FixedSize(10), RectHelper::FixedSize(60)});
    if (gui.Button(cells[1], stickyScroll ? "Unstick scroll" : "Stick scroll", *styleText))
        stickyScroll = !stickyScroll;
    if (gui.Button(cells[3], "Clear", *styleText)) ClearLog();

    const Vector2 bars(gui.verticalBar.fixedWidth, gui.horizontalBar.fixedHeight);
    gui.Label({window.position, window.size - bars}, {}, *styleBackground);
    gui.BeginScroll(window, scrollPosition, content);
    const Color before = gui.tint;
    // The bound on lines.size() matters when the Clear button has emptied the log earlier in this
    // same call.
    for (std::size_t i = 0; i < std::min(maxOutputLines, lines.size()); ++i) {
        const Line& line = lines[i];
        // Measured before unseen lines are skipped, so that the content becomes wide enough for
        // them too.
        widestLine = std::max(widestLine, styleText->SizeOf(line.text).x);
        const float top = lineHeight * static_cast<float>(i), seen = top - scrollPosition.y;
        if (seen < -2 * lineHeight || seen > window.size.y + 2 * lineHeight) continue;
        gui.tint = line.prefix < 0 ? DEFAULT_COLOR : GetTintPrefix(line.prefix).color;
        gui.Label(
            {Vector2(BACKGROUND_PADDING) + Vector2(0, top), {content.x - 2 * BACKGROUND_PADDING, lineHeight}},
            Format("{0:D3}> {1}", i, line.text), *styleText);
    }
    // The tint belongs to the Gui, not to this log, so it must not leak into what is drawn next.
    gui.tint = before;
    if (gui.Pass() == GuiPass::Draw) {
        maxOutputLines = std::max<std::size_t>(lines.size(), 1);
        if (stickyScroll) scrollPosition.y = std::max(0.0f, content.y - (window.size.y - 32));
    }
    gui.EndPlacedScroll();
}

}  // namespace Velmora
