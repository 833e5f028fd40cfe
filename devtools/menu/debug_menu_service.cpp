/*
 * Runs the developer menu in two steps that share one context. The update resets the context and
 * lets the notebooks write into it; the interface callback then lays out the titles and fields as
 * columns and handles the buttons, whose changes to the search, the names and the side reach the
 * context at the next reset. The context needs the Gui, so it is made in the first interface
 * callback, and updates before that do nothing. A separate key watcher, run at a step of each
 * frame, creates the service and toggles it.
 */
#include "devtools/menu/debug_menu_service.h"

#include "core/messaging/message_service.h"
#include "engine/assets/assets.h"
#include "engine/assets/template.h"
#include "engine/graphics/window.h"
#include "engine/gui/gui.h"
#include "engine/input/input.h"

namespace Velmora {

void DebugMenuService::Toggle() {
    if (const Ref<DebugMenuService> service = Instance()) service->isOpen = !service->isOpen;
}

void DebugMenuService::Set(std::string_view path, std::shared_ptr<DebugMenuPage> page) {
    Notebooks().Set(path, std::move(page));
}

void DebugMenuService::OnAwake() {
    Application::Current().Get<Gui>().drawing.Add(this, &DebugMenuService::OnGui);
}

void DebugMenuService::OnRegister(DebugMenuServiceProvider& provider) {
    provider.AddDebugContent(Notebooks().Main(), Notebooks().MainRoot());
}

void DebugMenuService::OnUpdate() {
    if (!context || !isOpen) return;
    const Vector2 screen = context->GetGui().ScreenSize();
    // The last rectangle is a share of the screen: on 1600 by 900 pixels it is 80 wide and 50
    // high.
    context->Reset({rightSideMenu, useShortNames, {{0, 0}, settings.cornerHelperSize * screen}, searchValue});
    DebugMenuPage::ClearLastDebugFrame();
    const auto notebooks = Notebooks().All();  // pages may add some
    for (const auto& notebook : notebooks) {
        context->KeepForFrame(notebook);
        notebook->Draw(*context);
    }
}

// ---------------------------------------------------------------------------------------------------------

void DebugMenuService::OnGui(Gui& gui) {
    if (!context) {
        context = std::make_unique<DebugMenuContext>(gui);
        // On a phone held upright the fields need all the width that they can get.
        const Vector2 screen = gui.ScreenSize();
        // With the default settings this is 0.9 - 0.3 = 0.6 of the width, in place of the initial
        // 0.4.
        if (screen.x < screen.y) screenRatio = settings.subCategoryMaxScreenRatio - settings.titleMenuRatio;
    }
    // Comes before the check of isOpen, because pages may draw over the game while the menu is
    // closed.
    for (const auto& notebook : Notebooks().All()) notebook->OnGUI(*context);
    if (!isOpen) return;

    const Vector2 screen = gui.ScreenSize();
    const DebugMenuStyle& style = context->Style();
    const float most = screen.x - 2 * context->LineHeight();  // the buttons have to stay on the screen
    // The smallest limit wins: on a screen 1000 pixels wide, titles that ask for 400 get 300.
    const float titleWidth =
        std::floor(std::min({context->GetTitlesSize(), settings.titleMenuRatio * screen.x, most}));
    titlesRect = OnChosenSide({{0, 0}, {titleWidth, screen.y}}, screen.x);
    gui.Label(titlesRect, {}, *style.background);
    gui.BeginArea(titlesRect);
    DrawSearchBar(gui);
    gui.BeginScroll(titleScrollPosition, gui.verticalBar, gui.horizontalBar);
    context->DrawTitles();
    gui.EndScroll();
    gui.EndArea();

    if (context->HasFields()) {
        const float width = std::round(std::min(screenRatio * screen.x, most));
        // Laid out from the left, where the titles end, and only then mirrored, so the two columns
        // touch on either side.
        screenRect = OnChosenSide({{titleWidth, 0}, {width, screen.y}}, screen.x);
        gui.Label(screenRect, {}, *style.background);
        gui.BeginArea(screenRect);
        gui.BeginScroll(fieldScrollPosition, style.verticalScrollbar, style.horizontalScrollbar);
        context->DrawFields();
        gui.EndScroll();
        gui.EndArea();
        Rect button = GetButtonRect(screenRect);
        DrawMenuControlButtons(gui, button);
    } else {
        // Without fields there is no second column, and a drag where it last stood must not scroll
        // it.
        screenRect = {};
        Rect button = GetButtonRect(titlesRect);
        DrawCloseButton(gui, button);
    }
    // Comes last, so that the pointer is compared with the columns as they were just laid out.
    UpdateTouchScroll(gui);
}

Rect DebugMenuService::OnChosenSide(Rect rect, float screenWidth) const {
    // Mirrors the rectangle: on a width of 1000, titles from 0 to 300 move to 700, and fields from
    // 300 to 900 move to 100.
    if (rightSideMenu) rect.position.x = screenWidth - (rect.position.x + rect.size.x);
    return rect;
}

void DebugMenuService::DrawSearchBar(Gui& gui) {
    const DebugMenuStyle& style = context->Style();
    gui.BeginRow();
    // Narrow, so that the field gets the room: the letters just fit without a rim.
    GuiStyle compact = *style.button;
    compact.padding.left = compact.padding.right = 0;
    compact.alignment = Alignment::MiddleCenter;
    const Rect clear = gui.Place(
        {.size = style.button->SizeOf("CLR"), .growsWide = false, .mostWidth = 2 * context->LineHeight()});
    if (gui.Button(clear, "CLR", compact)) searchValue.clear();
    // The field edits searchValue in place; the next update passes it on to the context.
    gui.TextField(gui.Place({{0, style.inputField->SizeOf("0").y}}), searchValue, *style.inputField);
    gui.EndGroup();
}

// The buttons stand outside of the panel, towards the middle of the screen.
Rect DebugMenuService::GetButtonRect(const Rect& panel) const {
    const float x =
        rightSideMenu ? panel.position.x - settings.buttonSize.x : panel.position.x + panel.size.x;
    return {{x, panel.position.y}, settings.buttonSize};
}

// Moves the button by a multiple of its height before drawing it. The caller's rectangle stays
// moved, so each call starts from the button before: with a height of 90, an offset of 1.1 goes
// down 99 pixels, and a negative one goes up.
bool DebugMenuService::DrawButton(Gui& gui, Rect& button, float offset, std::string_view text,
                                  const GuiStyle& style) {
    button.position.y += button.size.y * offset;
    GuiStyle fitting = style;
    fitting.fontSize = settings.buttonFontSize;
    return gui.Button(button, text, fitting);
}

void DebugMenuService::DrawCloseButton(Gui& gui, Rect& button) {
    const DebugMenuStyle& style = context->Style();
    if (DrawButton(gui, button, 0, "X", *style.close)) isOpen = false;
    if (DrawButton(gui, button, 1.1f, useShortNames ? "T+" : "T-", *style.extend))
        useShortNames = !useShortNames;
    if (DrawButton(gui, button, 1, rightSideMenu ? "<<" : ">>", *style.extend))
        rightSideMenu = !rightSideMenu;
}

void DebugMenuService::DrawMenuControlButtons(Gui& gui, Rect& button) {
    const DebugMenuStyle& style = context->Style();
    // Taken before DrawCloseButton, which may switch the side, so that the arrows still fit the
    // panel as it was laid out in this frame.
    const bool isRight = rightSideMenu;
    DrawCloseButton(gui, button);
    float change = 0;
    // The arrow that points away from the panel widens it, so on the right side the signs are
    // swapped.
    if (DrawButton(gui, button, 1.5f, isRight ? "<" : ">", *style.extend)) change = 1;
    if (DrawButton(gui, button, 1, isRight ? ">" : "<", *style.extend)) change = -1;
    // By default a step is 0.1 and the range 0.05 to 0.6, so that titles and fields together take
    // at most 0.9 of the width.
    screenRatio = std::clamp(screenRatio + settings.subCategoryIncrementRatio * change,
                             settings.subCategoryMinimumRatio,
                             settings.subCategoryMaxScreenRatio - settings.titleMenuRatio);
    // The font buttons start from the bottom of the screen, and the second stands one height above
    // the first. Fewer lines mean larger letters, so A+ lowers the count.
    button.position.y = screenRect.size.y - button.size.y;
    if (DrawButton(gui, button, 0, "A+", *style.extend))
        context->SetMaxLineCount(context->MaxLineCount() - 1);
    if (DrawButton(gui, button, -1, "A-", *style.extend))
        context->SetMaxLineCount(context->MaxLineCount() + 1);
}

// Subtracts the drag, so that the content follows the finger. Only the column under the pointer
// moves.
void DebugMenuService::UpdateTouchScroll(Gui& gui) {
    if (titlesRect.Contains(gui.Pointer()))
        titleScrollPosition -= gui.Dragged();
    else if (screenRect.Contains(gui.Pointer()))
        fieldScrollPosition -= gui.Dragged();
}

// ---------------------------------------------------------------------------------------------------------

namespace {

// The providers of the menu. Players share the scenes with us, so they can't stand there.
constexpr const char* ToolsTemplate = "Developer/Tools";

// Watches the input for as long as the application runs it. The callback holds this, so the object
// must stay where it is.
struct MenuKeys {
    MenuKeys() {
        Application::Current().At(FrameStep::Pointer).Add([this] { Run(); });
    }

    void Run() {
        // Some pages draw while the menu is closed, so it is there whenever the game's services are.
        if (MessageService::ExistingInstance() && !DebugMenuService::ExistingInstance()) Create();
        Input& input = Application::Current().Get<Input>();
        const bool isGesture = std::ranges::count_if(input.Touches(), &Touch::IsDown) >= 3;
        const bool isKey =
            std::ranges::count(input.Keys(), static_cast<int>(WindowKey::F1), &KeyPress::key) > 0;
        // Three fingers toggle the menu only in the frame in which the third comes down; otherwise
        // holding them would open and close it in turn.
        if (isKey || (isGesture && !wasGesture)) DebugMenuService::Toggle();
        if (isGesture) input.CancelAll();  // the game below needn't make sense of them
        wasGesture = isGesture;
    }

    static void Create() {
        // Without a service there is nobody to provide pages for, so the template waits for a
        // later frame.
        if (!DebugMenuService::Instance()) return;
        Assets& assets = Application::Current().Get<Assets>();
        if (assets.Has<Template>(ToolsTemplate))
            Application::Current().GetWorld().Keep(assets.Get<Template>(ToolsTemplate)->Instantiate());
    }

    bool wasGesture = false;
};

}  // namespace

// Asking for the keys is enough, because their constructor registers the callback.
void AddDeveloperMenu() {
    Application::Current().Get<MenuKeys>();
}

}  // namespace Velmora
