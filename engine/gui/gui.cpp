/*
 * Draws the developers' interface in immediate mode: controls aren't stored, but called anew by
 * `drawing` in each pass. `Run` turns a frame's touches and typed keys into passes of their own
 * and ends with a Draw pass; `RunPass` puts a Layout pass before each. A control looks at `pass`
 * to know whether to react or to paint, and one that takes an input sets it to Used, so that those
 * called later leave it alone. Draw also refills `batch`, `notes` and `covered`, which `Collect`,
 * `Find` and `Covers` read until the next one. Rectangles have y downwards; `OnCanvas` turns them
 * for the batch.
 */
#include "engine/gui/gui.h"

#include <algorithm>

#include "engine/app/application.h"
#include "engine/graphics/font.h"
#include "engine/input/input.h"
#include "engine/rendering/display.h"
#include "engine/ui/rich_text.h"

namespace Velmora {

namespace {

// The pointer goes here once a finger is lifted, so that nothing looks hovered.
constexpr Vector2 Nowhere{-1e6f, -1e6f};
constexpr float WheelStep = 60;       // pixels
constexpr float TravelShare = 0.02f;  // of the screen's shorter side; a finger that moves less clicks

// One plain colour is enough for a picture, which is stretched over the bar. Only the thickness is
// fixed, at 16 pixels; the length comes from the rectangle it is painted in.
GuiStyle BarStyle(const Color& color, bool isVertical) {
    GuiStyle style;
    style.normal.background =
        std::make_shared<Texture>("ScrollBar", Bitmap(2, 2, color), TextureOptions{.mipmaps = false});
    (isVertical ? style.fixedWidth : style.fixedHeight) = 16;
    return style;
}

}  // namespace

Gui::Gui() {
    for (const bool isVertical : {true, false}) {
        (isVertical ? verticalBar : horizontalBar) = BarStyle({0, 0, 0, 0.4f}, isVertical);
        (isVertical ? verticalThumb : horizontalThumb) = BarStyle({1, 1, 1, 0.6f}, isVertical);
    }
    // The callbacks below hold `this`, so the Gui has to stay at its address for as long as they
    // can be called.
    Application& application = Application::Current();
    application.At(FrameStep::DeveloperMenu).Add([this] { Run(); });
    application.Get<Input>().overlay = [this](const Vector2& point) { return Covers(point); };
    Display& display = application.Get<Display>();
    display.collecting.Add([this](RenderList& list) { Collect(list); });
    display.input.Add([this](const WindowEvent& event) {
        // The mouse moves the pointer only while no touch is held, since `TakeTouches` moves it
        // then. Events have y upwards: on a screen 720 high, 700 becomes 20.
        if (event.kind == WindowEvent::Kind::PointerMove && event.isMouse && !finger)
            pointer = {event.position.x, ScreenSize().y - event.position.y};
        if (event.kind == WindowEvent::Kind::Wheel && Covers(event.position)) wheel += event.wheel.y;
    });
}

Vector2 Gui::ScreenSize() const {
    return Application::Current().Get<Display>().Size();
}

// ---------------------------------------------------------------------------------------------------------

void Gui::Run() {
    // Input comes before Draw, so the picture already shows what this frame's touches and keys
    // changed.
    TakeTouches();
    if (std::exchange(wheel, 0.0f) != 0) RunPass(GuiPass::Wheel);
    if (focused && !Application::Current().Get<Input>().Keys().empty()) RunPass(GuiPass::Keys);
    RunPass(GuiPass::Draw);
    // The focused text field wasn't drawn, perhaps because its menu has closed. Without this the
    // keyboard would stay with a field nobody sees.
    if (focused && !wasFocusMet) SetFocus(0);
}

void Gui::RunPass(GuiPass next) {
    // Both passes start from the same state and call the same drawing code, so what Layout gathers
    // can be matched with the controls of the pass after it.
    for (const GuiPass now : {GuiPass::Layout, next}) {
        pass = now;
        layout.Begin(now == GuiPass::Layout);
        // The lowest entry is the whole screen. It stays until the next pass, as `Close` refuses
        // to remove it.
        windows.assign(1, {{0, 0}, {{0, 0}, ScreenSize()}});
        // Buttons are known by their number in the order of calls, so counting restarts and each
        // gets the same number in both passes.
        buttons = 0;
        tint = White;
        isEnabled = true;
        if (now == GuiPass::Draw) {
            batch.Clear();
            notes.clear();
            covered.clear();
            wasFocusMet = false;
        }
        drawing(*this);
    }
}

// One finger at a time: the others wait until it is lifted.
void Gui::TakeTouches() {
    const float height = ScreenSize().y;
    for (const auto& touch : Application::Current().Get<Input>().OverlayTouches()) {
        if (finger && *finger != touch.finger) continue;
        // A touch is only taken up at its beginning; one met halfway has no press point.
        if (!finger && touch.phase != TouchPhase::Began) continue;
        finger = touch.finger;
        const Vector2 before = std::exchange(pointer, {touch.position.x, height - touch.position.y});
        if (touch.phase == TouchPhase::Began) {
            pressPoint = pointer;
            hasTravelled = false;
            // Cleared before the pass, so that afterwards it tells which control, if any, took the
            // press.
            pressed = 0;
            const Id written = focused;
            RunPass(GuiPass::Press);
            // A press anywhere but on the field being written in ends the writing.
            if (written && pressed != written) SetFocus(0);
        } else if (touch.IsDown()) {
            const float far = TravelShare * std::min(ScreenSize().x, height);
            // Once set this stays until the next press, so a finger that comes back doesn't click.
            // On 1280 x 720 the limit is 0.02 * 720 = 14.4 pixels.
            hasTravelled = hasTravelled || glm::distance(pointer, pressPoint) > far;
            dragged = pointer - before;
            if (touch.phase == TouchPhase::Moved) RunPass(GuiPass::Drag);
            dragged = {0, 0};
        } else {
            // With nothing pressed, no control can take the Release as a click.
            if (touch.phase == TouchPhase::Cancelled) pressed = 0;
            RunPass(GuiPass::Release);
            // Only now, because the Release pass needs `pressed` to find the control that was
            // held.
            pressed = 0;
            finger.reset();
            // The mouse is still there when its button comes up and goes on hovering; a finger is
            // gone.
            if (touch.finger != Input::MouseFinger) pointer = Nowhere;
        }
        return;
    }
}

// Takes the address of the text being edited, or 0 for none. Text input of the window is switched
// along with it, and only on a change.
void Gui::SetFocus(Id control) {
    if (focused == control) return;
    focused = control;
    Application::Current().Get<Display>().GetWindow().SetTextInput(control != 0);
}

// ---------------------------------------------------------------------------------------------------------

Rect Gui::OnScreen(const Rect& rect) const {
    // Moves the rectangle by the open window's origin and cuts it to the clip. With origin (100,
    // 50) and a clip from there to (250, 300), a 200 x 20 rectangle at (10, 10) starts at (110,
    // 60) and keeps 140 x 20. One that lies outside gets a size of 0, not a negative one.
    const Vector2 low = glm::max(rect.position + Open().origin, Open().clip.position);
    const Vector2 high = glm::min(rect.position + Open().origin + rect.size, Open().clip.Max());
    return {low, glm::max(high - low, Vector2(0))};
}

// Turns y round without cutting, which is left to the batch's clips. On a screen 720 high, a
// rectangle 30 high at y 10 gets its lower edge at 720 - 10 - 30 = 680.
Rect Gui::OnCanvas(Rect rect) const {
    rect.position += Open().origin;
    rect.position.y = ScreenSize().y - rect.position.y - rect.size.y;
    return rect;
}

bool Gui::IsUnderPointer(const Rect& rect) const {
    return OnScreen(rect).Contains(pointer);
}

void Gui::OpenWindow(const Rect& rect, const Vector2& scrolled) {
    // Worked out before it is pushed, since `rect` counts from the window outside. Scrolling by 40
    // puts the origin 40 higher, while the clip stays in place.
    const Window window{Open().origin + rect.position - scrolled, OnScreen(rect)};
    if (pass == GuiPass::Draw) batch.PushClip(OnCanvas(rect));
    windows.push_back(window);
}

void Gui::Close() {
    // A count of 1 is the screen itself, which no Begin has opened.
    if (windows.size() < 2) throw StateError("The developers' interface closes something that isn't open");
    windows.pop_back();
    if (pass == GuiPass::Draw) batch.PopClip();
}

void Gui::BeginArea(const Rect& rect) {
    // An area covers the screen even between its controls, so touches there don't reach what is
    // behind.
    if (pass == GuiPass::Draw) covered.push_back(OnScreen(rect));
    layout.BeginArea(rect.size);
    OpenWindow(rect, {0, 0});
}

void Gui::EndArea() {
    Close();
    layout.End();
}

void Gui::BeginScroll(Vector2& offset, const GuiStyle& vertical, const GuiStyle& horizontal) {
    const auto [rect, content] = layout.BeginScroll(vertical.fixedWidth);
    OpenScroll(rect, offset, content, vertical, horizontal, false);
}

void Gui::EndScroll() {
    Close();
    layout.End();
}

void Gui::BeginScroll(const Rect& rect, Vector2& offset, const Vector2& content) {
    OpenScroll(rect, offset, content, verticalBar, horizontalBar, true);
}

void Gui::OpenScroll(const Rect& rect, Vector2& offset, const Vector2& content, const GuiStyle& vertical,
                     const GuiStyle& horizontal, bool alwaysShowsBars) {
    // The horizontal bar gets the vertical style's width as its height too.
    const float width = vertical.fixedWidth;
    const Vector2 view = GuiViewSize(rect.size, content, width, alwaysShowsBars);
    if (pass == GuiPass::Wheel && IsUnderPointer(rect)) {
        offset.y -= wheel * WheelStep;
        pass = GuiPass::Used;
    }
    // A view narrower than the rectangle means that room was left for the vertical bar; a lower
    // one, below, means the same for the horizontal bar.
    if (view.x < rect.size.x) {
        const Rect bar{rect.position + Vector2(view.x, 0), {width, view.y}};
        Scrollbar(bar, offset.y, view.y, content.y, 1, vertical, verticalThumb);
    }
    if (view.y < rect.size.y) {
        const Rect bar{rect.position + Vector2(0, view.y), {view.x, width}};
        Scrollbar(bar, offset.x, view.x, content.x, 0, horizontal, horizontalThumb);
    }
    // Content 500 high in a view of 200 can be scrolled from 0 to 300; content that fits is held
    // at 0. Layout leaves the offset as it is.
    if (pass != GuiPass::Layout)
        offset = glm::clamp(offset, Vector2(0), glm::max(content - view, Vector2(0)));
    // Opened after the bars, which lie in the outer window and must not scroll with the content.
    OpenWindow({rect.position, view}, offset);
}

// ---------------------------------------------------------------------------------------------------------

bool Gui::Touch(Id control, const Rect& rect) {
    if (pass == GuiPass::Draw) covered.push_back(OnScreen(rect));
    // The first control called takes the press where several overlap. A disabled one lets it pass
    // on.
    if (pass == GuiPass::Press && isEnabled && IsUnderPointer(rect)) {
        pressed = control;
        pass = GuiPass::Used;
    } else if (pressed == control && pass == GuiPass::Drag) {
        pass = GuiPass::Used;
    } else if (pressed == control && pass == GuiPass::Release) {
        pass = GuiPass::Used;
        // A click needs the finger to be lifted over the control that was pressed, without having
        // travelled. Release is used up either way.
        return isEnabled && !hasTravelled && IsUnderPointer(rect);
    }
    return false;
}

void Gui::Label(const Rect& rect, std::string_view text, const GuiStyle& style) {
    if (pass != GuiPass::Draw) return;
    Paint(rect, text, style, style.normal);
    if (!text.empty()) Note(GuiNote::Kind::Label, rect, text);
}

bool Gui::Button(const Rect& rect, std::string_view text, const GuiStyle& style, bool isOn) {
    // Counted in each pass, even when out of sight. The buttons called before this one must stay
    // the same from press to release, or the number means another button. The first is 1, as 0
    // stands for none.
    const Id id = ++buttons;
    const bool isClicked = Touch(id, rect);
    if (pass == GuiPass::Draw) {
        Paint(rect, text, style, style.LookFor(isOn, IsUnderPointer(rect), pressed == id, false));
        Note(GuiNote::Kind::Button, rect, text, isOn);
    }
    return isClicked;
}

bool Gui::Toggle(const Rect& rect, bool& value, std::string_view text, const GuiStyle& style) {
    // The address of the value identifies the control, so the value must not move between press
    // and release.
    const Id id = reinterpret_cast<Id>(&value);
    const bool isClicked = Touch(id, rect);
    if (isClicked) value = !value;
    if (pass == GuiPass::Draw) {
        Paint(rect, text, style, style.LookFor(value, IsUnderPointer(rect), pressed == id, false));
        Note(GuiNote::Kind::Toggle, rect, text, value);
    }
    return isClicked;
}

bool Gui::TextField(const Rect& rect, std::string& value, const GuiStyle& style) {
    const Id id = reinterpret_cast<Id>(&value);
    // Focus comes with the click, not the press, so dragging across a field doesn't start writing.
    if (Touch(id, rect)) SetFocus(id);
    const bool isFocused = focused == id;
    if (pass == GuiPass::Draw) {
        wasFocusMet = wasFocusMet || isFocused;
        // The cursor blinks once a second: shown at 3.2 seconds, hidden at 3.7. It is only
        // painted, and the note below gets the bare value.
        const bool showsCursor =
            isFocused && std::fmod(Application::Current().GetClock().RealTime(), 1.0) < 0.5;
        Paint(rect, showsCursor ? value + "|" : value, style,
              style.LookFor(false, IsUnderPointer(rect), pressed == id, isFocused));
        Note(GuiNote::Kind::TextField, rect, value, isFocused);
    }
    return isFocused && pass == GuiPass::Keys && EditText(value);
}

// Typed letters go to the end.
bool Gui::EditText(std::string& value) {
    pass = GuiPass::Used;
    const std::string before = value;
    for (const KeyPress& press : Application::Current().Get<Input>().Keys()) {
        value += press.text;
        // Enter gives up the focus, but the frame's remaining presses are still worked through.
        if (press.key == WindowKey::Enter) SetFocus(0);
        if (press.key != WindowKey::Backspace || value.empty()) continue;
        char last;
        // Takes off bytes up to and including the first of the character. For C3 A9, the letter é,
        // A9 is a following byte, so the loop goes on and C3 ends it.
        do {
            last = value.back();
            value.pop_back();
        } while ((last & 0xC0) == 0x80 && !value.empty());  // a character may have several bytes
    }
    // A letter typed and erased within one frame counts as no change.
    return value != before;
}

// The thumb follows the finger; a touch beside it brings it there.
bool Gui::Slide(Id control, const Rect& rect, int axis, float thumbLength, float& share) {
    // Both are kept because `Touch` changes them: a press sets `pressed` and turns the pass into
    // Used.
    const bool wasPressed = pressed == control;
    const GuiPass before = pass;
    Touch(control, rect);
    if (pressed != control || (before != GuiPass::Press && before != GuiPass::Drag)) return false;
    dragged = {0, 0};
    const float way = rect.size[axis] - thumbLength;
    // A thumb as long as its bar has no way to go, and the division below would be by 0.
    if (way <= 0) return false;
    const float place = Pointer()[axis] - rect.position[axis];
    // The press fixes where on the thumb the finger holds it. With a way of 180, a thumb of 20 and
    // a share of 0.5, the thumb starts at 90: a press at 95 gives a grip of 5, and dragging to 131
    // a share of 0.7. A press at 150 misses the thumb and takes its middle, a grip of 10.
    if (!wasPressed) {
        grip = place - share * way;
        if (grip < 0 || grip > thumbLength) grip = thumbLength / 2;
    }
    share = std::clamp((place - grip) / way, 0.0f, 1.0f);
    return true;
}

bool Gui::Slider(const Rect& rect, float& value, float least, float most, const GuiStyle& bar,
                 const GuiStyle& thumb) {
    const Vector2 thumbSize = thumb.SizeOf({});
    const float range = most - least, before = value;
    float share = range > 0 ? std::clamp((value - least) / range, 0.0f, 1.0f) : 0;
    // The value is written only when the thumb is moved, so one outside the range stays as it is
    // until then.
    if (Slide(reinterpret_cast<Id>(&value), rect, 0, thumbSize.x, share)) value = least + share * range;
    if (pass == GuiPass::Draw) {
        const float middle = rect.position.y + rect.size.y / 2;
        const float barHeight = std::min(rect.size.y, std::max(bar.SizeOf({}).y, 8.0f));
        Paint({{rect.position.x, middle - barHeight / 2}, {rect.size.x, barHeight}}, {}, bar, bar.normal);
        const Rect thumbRect{
            {rect.position.x + share * (rect.size.x - thumbSize.x), middle - thumbSize.y / 2}, thumbSize};
        Paint(
            thumbRect, {}, thumb,
            thumb.LookFor(false, IsUnderPointer(thumbRect), pressed == reinterpret_cast<Id>(&value), false));
        Note(GuiNote::Kind::Slider, rect, {});
    }
    return value != before;
}

void Gui::Scrollbar(const Rect& rect, float& offset, float view, float content, int axis, const GuiStyle& bar,
                    const GuiStyle& thumb) {
    // The thumb shows how much of the content is in view, but never less than a tenth of the bar,
    // so it can still be grabbed: 200 of 4000 would be 0.05 and becomes 0.1.
    const float length = rect.size[axis] * std::clamp(view / std::max(content, 1.0f), 0.1f, 1.0f);
    const float way = std::max(content - view, 0.0f);
    float share = way > 0 ? std::clamp(offset / way, 0.0f, 1.0f) : 0;
    // The two bars of a scroll view get the addresses of different components, which tells them
    // apart.
    const Id id = reinterpret_cast<Id>(&offset);
    if (Slide(id, rect, axis, length, share)) offset = share * way;
    if (pass != GuiPass::Draw) return;
    Paint(rect, {}, bar, bar.normal);
    Rect thumbRect = rect;
    thumbRect.position[axis] += share * (rect.size[axis] - length);
    thumbRect.size[axis] = length;
    Paint(thumbRect, {}, thumb, thumb.LookFor(false, IsUnderPointer(thumbRect), pressed == id, false));
}

// ---------------------------------------------------------------------------------------------------------

void Gui::Paint(const Rect& rect, std::string_view text, const GuiStyle& style, const GuiStyle::Look& look) {
    const Rect seen = OnScreen(rect);
    // What is clipped away entirely costs nothing more.
    if (seen.size.x <= 0 || seen.size.y <= 0) return;
    const Color shade = isEnabled ? tint : tint.WithAlpha(tint.a / 2);
    if (look.background) {
        Sprite sprite = Sprite::Whole(look.background);
        sprite.border = {style.border.left, style.border.bottom, style.border.right, style.border.top};
        const Edges& over = style.overflow;
        // Only the background grows by the overflow; text and touches keep to `rect`.
        const Rect grown{rect.position - Vector2(over.left, over.top),
                         rect.size + Vector2(over.left + over.right, over.top + over.bottom)};
        batch.AddSprite(sprite, OnCanvas(grown), shade);
    }
    if (!text.empty() && style.font) PaintText(rect, text, style, look.textColor * shade);
}

void Gui::PaintText(const Rect& rect, std::string_view text, const GuiStyle& style, const Color& color) {
    const Edges& padding = style.padding;
    const Vector2 room = rect.size - Vector2(padding.left + padding.right, padding.top + padding.bottom);
    const Vector2 size =
        style.SizeOf(text) - Vector2(padding.left + padding.right, padding.top + padding.bottom);
    const Vector2 share = AlignmentShare(style.alignment);
    // Clips only text wider than the whole rectangle, padding included. The PopClip at the end
    // must test the same flag.
    const bool isTooLong = size.x > rect.size.x;
    if (isTooLong) batch.PushClip(OnCanvas(rect));

    const Font& font = *style.font;
    const float lineHeight = font.LineHeight() * style.fontSize;
    const Rect canvas = OnCanvas(rect);
    const float left = canvas.position.x + padding.left;
    // The canvas has y upwards, so this goes down from the top. The last term centres the letters
    // in their line: at line height 20, size 16, ascender 0.8 and descender -0.2 it is 14.8, which
    // leaves 2 pixels above and below.
    float baseLine = canvas.Max().y - padding.top - std::max(0.0f, room.y - size.y) * share.y -
                     (lineHeight + (font.Ascender() + font.Descender()) * style.fontSize) / 2;
    TextStyle letters{.color = color, .dilate = style.isBold ? 0.35f : 0};
    const auto beginOf = [&](std::string_view line) {
        // A line that doesn't fit shows its beginning.
        return std::round(left + std::max(0.0f, room.x - font.Width(line) * style.fontSize) * share.x);
    };
    // Tagged text is set letter by letter on a single line, because colours may change within it.
    // Its beginning is measured without the tags.
    if (style.readsTags && text.find('<') != text.npos) {
        const RichText rich(text, true);
        float x = beginOf(rich.Plain(INT_MAX));
        for (const RichText::Letter& letter : rich.letters) {
            const RichText::Format& format = rich.formats[letter.format];
            letters.color = format.color ? *format.color : color;
            batch.AddLetter(font, letter.character, {x, std::round(baseLine), 0}, Right * style.fontSize,
                            Up * style.fontSize, letters);
            x += font.Advance(letter.character) * style.fontSize;
        }
        batch.DrawLetters();
    } else {
        while (!text.empty()) {
            const std::size_t end = std::min(text.find('\n'), text.size());
            const std::string_view line = text.substr(0, end);
            batch.AddText(font, line, {beginOf(line), std::round(baseLine)}, style.fontSize, letters);
            // The newline goes with its line. The last line has none, and the limit keeps the cut
            // within the text.
            text.remove_prefix(std::min(end + 1, text.size()));
            baseLine -= lineHeight;
        }
    }
    if (isTooLong) batch.PopClip();
}

void Gui::Fill(const Rect& rect, const Color& color) {
    if (pass == GuiPass::Draw) batch.AddRect(OnCanvas(rect), color * tint);
}

void Gui::Picture(const Rect& rect, const std::shared_ptr<Texture>& texture) {
    if (pass == GuiPass::Draw) batch.AddSprite(Sprite::Whole(texture), OnCanvas(rect), tint);
}

void Gui::Collect(RenderList& list) {
    if (batch.IsEmpty()) return;
    // The item points to the batch instead of copying it. The highest sorting order puts the
    // interface over the rest.
    list.Add(CanvasItem{.batch = &batch, .sortingOrder = std::numeric_limits<int>::max(), .onScreen = true});
}

// ---------------------------------------------------------------------------------------------------------

void Gui::Note(GuiNote::Kind kind, const Rect& rect, std::string_view text, bool isOn) {
    // The text is copied, since the note outlives the call that the view was passed to.
    notes.push_back({kind, std::string(text), OnScreen(rect), isEnabled, isOn});
}

// Gives the first visible match of the last Draw pass, or null. The pointer is good until the next
// Draw clears the notes.
const GuiNote* Gui::Find(std::string_view text) const {
    const auto found = std::ranges::find_if(
        notes, [&](const GuiNote& note) { return note.text == text && note.IsVisible(); });
    return found == notes.end() ? nullptr : &*found;
}

// Turned back to y upwards, as touches have it.
Vector2 Gui::TouchPoint(const GuiNote& note) const {
    return {note.rect.Center().x, ScreenSize().y - note.rect.Center().y};
}

bool Gui::Covers(const Vector2& screenPoint) const {
    const Vector2 point(screenPoint.x, ScreenSize().y - screenPoint.y);
    return std::ranges::any_of(covered, [&](const Rect& rect) { return rect.Contains(point); });
}

}  // namespace Velmora
