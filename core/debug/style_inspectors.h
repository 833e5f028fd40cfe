#pragma once

namespace Velmora {

class DebugMenuContext;
struct GuiStyle;

// For whoever designs the look of developer tools. Both draw in the passes of Gui.

// Shapes a box with sliders, in the right third of the screen, and shows the code that makes it.
struct TextureDebug {
    static void DrawTextureDebug(DebugMenuContext& context);
};

// Changes a style's distances while it is in use.
struct StyleDebug {
    static void DrawStyleDebug(DebugMenuContext& context, GuiStyle& style);
};

}  // namespace Velmora
