/*
 * Draws a frame as filled strips, each borderSize thick, through the current application's Gui;
 * rect is taken by value, so the caller's rectangle stays as it was.
 */
#pragma once

#include "core/debug/rect_helper.h"
#include "engine/app/application.h"
#include "engine/gui/gui.h"

namespace Velmora::GUIHelper {

// Four strips along the inside of the rectangle.
inline void DrawBorderBox(Rect rect, const Color& color, float borderSize) {
    Gui& gui = Application::Current().Get<Gui>();
    gui.Fill(RectHelper::TruncateX(rect, borderSize), color);
    gui.Fill(RectHelper::TrimX(rect, borderSize), color);
    gui.Fill(RectHelper::TruncateY(rect, borderSize), color);
    gui.Fill(RectHelper::TrimY(rect, borderSize), color);
}

}  // namespace Velmora::GUIHelper
