/*
 * Shows the live state of the input service on two debug pages, as labels in the menu and as
 * shapes painted over the screen. On the service's page, Draw builds the labels and stores two
 * flags on the way; OnGUI reads them to decide what to paint, so the overlay follows what Draw
 * last left there. The page for touches keeps no state and reads the raw touches afresh both
 * times. Positions in a report are in reference units and have to be converted before they are
 * painted as pixels.
 */
#include "services/input/debug/input_menu_pages.h"

#include <cmath>

#include "core/debug/private_member.h"
#include "engine/base/enum.h"
#include "engine/gui/gui.h"
#include "engine/scene/scene_object.h"

namespace Velmora {

// These give the page a reader for private members of InputService, called as a function on the
// service. The last argument has to match the member's name there, so renaming one means a change
// here.
PRIVATE_MEMBER(IsUiTouchDisabled, InputService, isUITouchDisabled)
PRIVATE_MEMBER(CurrentTouchType, InputService, currentTouchType)
PRIVATE_MEMBER(CurrentTouchState, InputService, currentTouchState)

namespace {

// Marks what stops or takes input: a disabled interface, an inactive receiver and the layer that
// holds the gesture.
constexpr Color Alarm{1, 0, 0, 1};
// Screen is for shapes in pixels of the screen, Reference for the same shapes in reference units.
constexpr Color Screen{0, 1, 0, 1};
constexpr Color Reference{1, 0, 1, 1};
constexpr Color Passed{0.5f, 0.5f, 0.5f, 1};

// Three cosines, 120 degrees apart, spread the indices evenly around the colour wheel. Of three,
// index 0 gives (1, 0.25, 0.25) and index 1 gives (0.25, 1, 0.25). A count of 0 would divide by
// zero; the callers are loops over the layers, which don't run when there are none.
Color HueOf(std::size_t index, std::size_t count) {
    const auto part = [&](float shift) {
        return 0.5f + 0.5f * std::cos(glm::radians(360.0f * index / count - shift));
    };
    return {part(0), part(120), part(240), 1};
}

// Input counts from the bottom, the menu from the top.
void DrawSquare(Gui& gui, const Vector2& point, float side, const Color& color) {
    // The point is the middle of the square, so half a side comes off both coordinates. On a
    // screen 1080 high, a point at y 100 with side 10 covers 975 to 985 from the top.
    gui.Fill({Vector2(point.x, gui.ScreenSize().y - point.y) - side / 2, Vector2(side)}, color);
}

// Outlines a rectangle that stands in the bottom left corner of the screen. If it is taller than
// the screen, top becomes negative and the upper line falls outside.
void DrawFrame(Gui& gui, const Vector2& size, const Color& color) {
    constexpr float Line = 2;
    const float top = gui.ScreenSize().y - size.y;
    gui.Fill({{0, top}, {size.x, Line}}, color);
    gui.Fill({{0, top + size.y - Line}, {size.x, Line}}, color);
    gui.Fill({{0, top}, {Line, size.y}}, color);
    gui.Fill({{size.x - Line, top}, {Line, size.y}}, color);
}

// The mouse is a finger, so this is where it was last pressed.
Vector2 PointerOf(const InputService& service) {
    // The report is in reference units, while callers want pixels of the screen.
    return InputSettings::Current().ConvertReferenceScreenToLocal(service.Report().Cursor().current);
}

// Samples a grid of 5 by 5 points around the middle of the screen and colours each by the layer
// that would win a touch there. The offsets run from -2 to 2, so with a spacing of 10 the grid
// reaches 20 pixels to every side. A point that no layer claims stays blank.
void DrawLayerDetection(const InputService& service, Gui& gui) {
    constexpr float Spacing = 10;
    const auto& layers = service.Layers();
    for (int i = 0; i < 25; ++i) {
        const Vector2 point = gui.ScreenSize() * 0.5f + Vector2(i % 5 - 2, i / 5 - 2) * Spacing;
        // Needs a slot for each named scene layer, because a collider layer looks up its hits by
        // layer number.
        RaycastInfo hits{.hits = std::vector<RaycastHit>(LayerNames.size())};
        InputService::RefreshRaycast(hits, point);
        // Runs from the back, where the winning layers are, and stops at the first claim. Testing
        // before the decrement keeps the unsigned index from being used after it wraps, also when
        // there are no layers.
        for (std::size_t index = layers.size(); index-- > 0;) {
            const InputLayer& layer = *layers[index]->layer;
            if (layer.NeedActiveReceiverToLock() && !layers[index]->HasActiveReceiver()) continue;
            // Claims expects reference units, unlike the raycast above, which gets the point in
            // pixels.
            if (!layer.Claims(InputSettings::Current().ConvertLocalScreenToReference(point), hits)) continue;
            DrawSquare(gui, point, Spacing, HueOf(index, layers.size()));
            break;
        }
    }
}

void DrawReceivers(const InputService& service, DebugMenuContext& context) {
    for (const auto& entry : service.Layers()) {
        const auto category = context.AddCategory(entry->type->Name());
        if (!category) continue;
        for (const auto& receiver : entry->receivers) {
            // Held until the end of the loop's body so that the tint covers the label.
            const auto color = context.DoColor(receiver->IsActive() ? White : Alarm);
            context.AddLabel(TypeNameOf(*receiver));
        }
    }
}

void DrawRaycasts(DebugMenuContext& context) {
    for (const InputRaycast input : EnumValues<InputRaycast>()) {
        const auto category = context.AddCategory(EnumName(input));
        if (!category) continue;
        bool hasHit = false;
        // There is one entry per scene layer, and those without a hit are skipped. The flag lets a
        // ray that met nothing say so instead of leaving an empty category.
        for (const RaycastHit& hit : InputService::RaycastHits()[input].hits) {
            if (!hit) continue;
            const int layer = hit.collider->Object().Layer();
            context.AddLabel(Format("{0:D2}: {1} / {2}", layer, LayerName(layer), hit.collider->Name()));
            hasHit = true;
        }
        if (!hasHit) context.AddLabel("No hit found");
    }
}

}  // namespace

void InputServiceMenuPage::Draw(InputService& service, DebugMenuContext& context) {
    {
        // The inner braces end the tint after this label, so that it doesn't carry over to the
        // ones below.
        const auto color = context.DoColor(IsUiTouchDisabled(service) ? Alarm : White);
        context.AddLabel(Format("UI Interactions Disabled: {0}", IsUiTouchDisabled(service)));
    }
    context.AddLabel(Format("Touch Type: {0}", EnumName(CurrentTouchType(service))));
    context.AddLabel(Format("Touch State: {0}", EnumName(CurrentTouchState(service))));
    DrawScreenSetup(service, context);

    // The category lives as long as its if statement, so the labels inside belong to it and are
    // built only while it converts to true.
    if (const auto category = context.AddCategory("Input Report")) {
        const InputReport& report = service.Report();
        context.AddLabel(EnumName(report.status));
        context.AddLabel(Format("Is holding   : {0}", report.hold.IsHolding()));
        // The cast cuts off the fraction. With a long tap at 0.8 seconds, 0.4 shows as 50 and
        // 0.799 still as 99.
        context.AddLabel(Format("Progress     : {0}", static_cast<int>(report.hold.Progression() * 100)) +
                         "%");
        context.AddLabel(Format("Has triggered: {0}", report.hold.HasLongTapped()));
    }
    if (const auto category = context.AddCategory("Input layers")) DrawLayers(service, context);
    if (const auto category = context.AddCategory("Input receivers")) DrawReceivers(service, context);
    if (const auto category = context.AddCategory("Default raycasts")) DrawRaycasts(context);
}

void InputServiceMenuPage::DrawScreenSetup(const InputService& service, DebugMenuContext& context) {
    const auto category = context.AddCategory("Screen setup");
    // Stored before the early return, because OnGUI must also learn that the category was closed.
    // Otherwise it would go on painting the frames.
    showsScreenSetup = category.ShowContent();
    if (!showsScreenSetup) return;
    const Vector2 pointer = PointerOf(service);
    // Whole numbers are enough to read; the fractions are cut off.
    const Vector2Int raw(pointer), adjusted(InputSettings::Current().ConvertLocalScreenToReference(pointer));
    context.AddLabel(Format("Mouse raw position: ({0}, {1})", raw.x, raw.y));
    context.AddLabel(Format("Mouse adjusted position: ({0}, {1})", adjusted.x, adjusted.y));
}

// Lists the layers from the back, the same order in which the grid asks them. A layer above the
// active one, or any layer while none is active, has the hue that its squares have in the grid,
// since both pass the same index and count to HueOf. Layers below the active one are grey.
void InputServiceMenuPage::DrawLayers(const InputService& service, DebugMenuContext& context) {
    if (context.AddButton("Toggle layer detection")) detectsLayers = !detectsLayers;
    const auto& layers = service.Layers();
    bool isBelowActive = false;
    for (std::size_t index = layers.size(); index-- > 0;) {
        const bool isActive = layers[index].get() == service.ActiveLayer();
        const auto color = context.DoColor(isActive        ? Alarm
                                           : isBelowActive ? Passed
                                                           : HueOf(index, layers.size()));
        context.AddLabel(Format("{0}:{1}", layers[index]->layer->Priority(), layers[index]->type->Name()));
        isBelowActive |= isActive;
    }
}

// Gets no service from the caller, so it asks for the owner and paints nothing without one. The
// grid depends on its own flag and shows even while the screen setup is closed.
void InputServiceMenuPage::OnGUI(DebugMenuContext& context) {
    const Ref<InputService> service = Owner();
    if (!service || !ShowContent()) return;
    Gui& gui = context.GetGui();
    if (detectsLayers) DrawLayerDetection(*service, gui);
    if (!showsScreenSetup) return;

    const InputSettings& settings = InputSettings::Current();
    DrawFrame(gui, gui.ScreenSize(), Screen);
    // Without a reference resolution both frames have the same size, and this one covers the
    // first.
    DrawFrame(gui, settings.ConvertLocalScreenToReference(gui.ScreenSize()), Reference);
    DrawSquare(gui, PointerOf(*service), 10, Screen);
    // Smaller than the square before it, so that both can be seen when they share a place.
    DrawSquare(gui, service->Report().Cursor().current, 6, Reference);
}

void InputTouchesMenuPage::Draw(InputService& service, DebugMenuContext& context) {
    for (const Touch& touch : service.RawTouches())
        context.AddLabel(Format("{0}: {1}", touch.finger, EnumName(touch.phase)));
}

void InputTouchesMenuPage::OnGUI(DebugMenuContext& context) {
    const Ref<InputService> service = Owner();
    if (!service || !ShowContent()) return;
    Gui& gui = context.GetGui();
    // A sixteenth of the longer edge: 120 pixels at 1920 by 1080, and 156 for a finger of the
    // wheel.
    const float side = std::max(gui.ScreenSize().x, gui.ScreenSize().y) / 16;
    const Input& input = Application::Current().Get<Input>();
    for (const Touch& touch : service->RawTouches()) {
        const bool isReal = input.Find(touch.finger);  // the wheel's fingers aren't
        DrawSquare(gui, touch.position, isReal ? side : side * 1.3f,
                   isReal ? Color{1, 0, 0, 0.5f} : Color{0.5f, 0.5f, 0.5f, 0.5f});
    }
}

}  // namespace Velmora
