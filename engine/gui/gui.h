#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/event.h"
#include "engine/graphics/canvas_batch.h"
#include "engine/gui/gui_layout.h"
#include "engine/gui/gui_style.h"

namespace Velmora {

struct RenderList;

// Why the handlers of Gui::drawing are being called.
enum class GuiPass {
    Layout,  // how much room does everything want?
    Press,
    Drag,
    Release,
    Wheel,
    Keys,
    Draw,
    Used  // one of the five above that a control has taken
};

// Something that was drawn, for tests and automatic players.
struct GuiNote {
    enum class Kind { Label, Button, Toggle, TextField, Slider };
    Kind kind;
    std::string text;
    Rect rect;  // on the screen, from its top left corner; without what is scrolled out of sight
    bool isEnabled = true;
    bool isOn = false;

    bool IsVisible() const { return rect.size.x > 0 && rect.size.y > 0; }
};

// An interface made of plain function calls, for developer tools: no objects, no scene.
//
//   gui.drawing.Add(this, &Cheats::OnGui);
//
//   void Cheats::OnGui(Gui& gui) {
//       gui.BeginArea({{0, 0}, {400, gui.ScreenSize().y}});
//       gui.Label(Format("{0} coins", coins), label);
//       if (gui.Button("More", button)) coins += 100;
//       gui.EndArea();
//   }
//
// The handlers run several times a frame, once for each GuiPass that there is, and have to make the same
// calls each time. Places are pixels from the upper left corner of the screen, or of the area or scroll view
// that is open. Touches on areas and controls reach nothing else.
//
// Part of the application, in FrameStep::DeveloperMenu.
class Gui {
public:
    Gui();

    Event<Gui&> drawing;

    GuiPass Pass() const { return pass; }
    // How far the finger has come since the last pass, if this one is for its movement and it moves no
    // slider.
    Vector2 Dragged() const { return pass == GuiPass::Layout ? Vector2(0) : dragged; }
    Vector2 ScreenSize() const;
    Vector2 Pointer() const { return pointer - Open().origin; }  // the finger or the mouse

    // What follows is drawn in this tint, and takes no touches while it isn't enabled.
    Color tint = White;
    bool isEnabled = true;

    // --- placing: what is in an area stands below each other, in a row side by side ---
    void BeginArea(const Rect& rect);
    void EndArea();
    void BeginRow() { layout.BeginRow(); }
    void BeginColumn() { layout.BeginColumn(); }
    void EndGroup() { layout.End(); }
    void Space(float pixels) { layout.Add({Vector2(pixels), false, false}); }
    Rect Place(const GuiSpace& space) { return layout.Add(space); }
    Rect Place(std::string_view text, const GuiStyle& style) { return Place({style.SizeOf(text)}); }

    // The caller keeps how far it is scrolled. The first form takes the room that is left and is a column; in
    // the second, things have places of their own.
    void BeginScroll(Vector2& offset, const GuiStyle& verticalBar, const GuiStyle& horizontalBar);
    void EndScroll();
    void BeginScroll(const Rect& rect, Vector2& offset, const Vector2& content);
    void EndPlacedScroll() { Close(); }

    // --- controls, at a place or at the next free one ---
    void Label(const Rect& rect, std::string_view text, const GuiStyle& style);
    void Label(std::string_view text, const GuiStyle& style) { Label(Place(text, style), text, style); }
    bool Button(const Rect& rect, std::string_view text, const GuiStyle& style, bool isOn = false);
    bool Button(std::string_view text, const GuiStyle& style) {
        return Button(Place(text, style), text, style);
    }
    // These write to the value that they show, which has to stay where it is; true when it has changed.
    bool Toggle(const Rect& rect, bool& value, std::string_view text, const GuiStyle& style);
    bool TextField(const Rect& rect, std::string& value, const GuiStyle& style);
    bool Slider(const Rect& rect, float& value, float least, float most, const GuiStyle& bar,
                const GuiStyle& thumb);

    void Fill(const Rect& rect, const Color& color);
    void Picture(const Rect& rect, const std::shared_ptr<Texture>& texture);

    // Scroll bars and their thumbs, where no others are given.
    GuiStyle verticalBar, verticalThumb, horizontalBar, horizontalThumb;

    // --- for tests and automatic players ---
    const std::vector<GuiNote>& Notes() const { return notes; }  // of the last frame, in the order of drawing
    const GuiNote* Find(std::string_view text) const;            // the first visible one; nullptr without one
    Vector2 TouchPoint(const GuiNote& note) const;               // its middle, as Input counts

    bool Covers(const Vector2& screenPoint) const;  // from the bottom left

private:
    using Id = std::uintptr_t;
    struct Window {  // an area or a scroll view
        Vector2 origin{0, 0};
        Rect clip;
    };
    const Window& Open() const { return windows.back(); }
    void OpenWindow(const Rect& rect, const Vector2& scrolled);
    void Close();
    void OpenScroll(const Rect& rect, Vector2& offset, const Vector2& content, const GuiStyle& vertical,
                    const GuiStyle& horizontal, bool alwaysShowsBars);

    void Run();
    void RunPass(GuiPass next);
    void TakeTouches();
    void SetFocus(Id control);

    Rect OnScreen(const Rect& rect) const;  // cut to what can be seen
    Rect OnCanvas(Rect rect) const;
    bool IsUnderPointer(const Rect& rect) const;
    bool Touch(Id control, const Rect& rect);  // true when the finger is lifted off it
    bool Slide(Id control, const Rect& rect, int axis, float thumbLength, float& share);
    void Scrollbar(const Rect& rect, float& offset, float view, float content, int axis, const GuiStyle& bar,
                   const GuiStyle& thumb);
    bool EditText(std::string& value);
    void Paint(const Rect& rect, std::string_view text, const GuiStyle& style, const GuiStyle::Look& look);
    void PaintText(const Rect& rect, std::string_view text, const GuiStyle& style, const Color& color);
    void Note(GuiNote::Kind kind, const Rect& rect, std::string_view text, bool isOn = false);
    void Collect(RenderList& list);

    GuiPass pass = GuiPass::Layout;
    GuiLayout layout;
    std::vector<Window> windows;
    CanvasBatch batch;
    std::vector<GuiNote> notes;
    std::vector<Rect> covered;

    Vector2 pointer{-1, -1};
    std::optional<int> finger;
    Vector2 pressPoint{0, 0};
    Vector2 dragged{0, 0};
    bool hasTravelled = false;  // the finger scrolls or slides, it doesn't click
    float wheel = 0;
    Id buttons = 0;  // met in this pass; their numbers are their ids, those of other controls are addresses
    Id pressed = 0;
    Id focused = 0;
    bool wasFocusMet = false;
    float grip = 0;  // where on the thumb the finger holds it
};

}  // namespace Velmora
