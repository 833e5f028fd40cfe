#pragma once

#include "core/debug/debug_notebook.h"
#include "core/messaging/message.h"
#include "core/services/provider_communicator_behaviour.h"
#include "core/services/service_singleton.h"

namespace Velmora {

class DebugMenuServiceProvider;
class Gui;

// The developer menu: notebooks and their pages in a column of titles, what is open in a wider one beside it.
// Pages write what they show once a frame, in the update; the interface then draws it.
class DebugMenuService : public ServiceSingletonBehaviour<DebugMenuService, DebugMenuServiceProvider> {
public:
    static void Toggle();
    static void Set(std::string_view path, std::shared_ptr<DebugMenuPage> page);  // see DebugNotebooks

    bool IsOpen() const { return isOpen; }
    bool UseShortNames() const { return useShortNames; }
    bool RightSideMenu() const { return rightSideMenu; }

    // Where the columns are, in pixels from the upper left corner.
    const Rect& TitlesRect() const { return titlesRect; }
    const Rect& ScreenRect() const { return screenRect; }

    void OnUpdate() override;

    struct UiSettings {
        float titleMenuRatio = 0.3f;  // shares of the screen's width
        float subCategoryMinimumRatio = 0.05f;
        float subCategoryInitialRatio = 0.4f;
        float subCategoryIncrementRatio = 0.1f;
        float subCategoryMaxScreenRatio = 0.9f;
        Vector2 buttonSize{80, 90};
        Vector2 cornerHelperSize{0.05f, 1.0f / 18};
        float buttonFontSize = 30;
    };

protected:
    void OnAwake() override;
    void OnRegister(DebugMenuServiceProvider& provider) override;

private:
    static DebugNotebooks& Notebooks() { return Application::Current().Get<DebugNotebooks>(); }
    void OnGui(Gui& gui);
    void DrawSearchBar(Gui& gui);
    void DrawCloseButton(Gui& gui, Rect& button);
    void DrawMenuControlButtons(Gui& gui, Rect& button);
    bool DrawButton(Gui& gui, Rect& button, float offset, std::string_view text, const GuiStyle& style);
    Rect OnChosenSide(Rect rect, float screenWidth) const;
    Rect GetButtonRect(const Rect& panel) const;
    void UpdateTouchScroll(Gui& gui);

    UiSettings settings;
    std::unique_ptr<DebugMenuContext> context;
    bool isOpen = false;
    bool useShortNames = false;
    bool rightSideMenu = false;
    std::string searchValue;
    float screenRatio = settings.subCategoryInitialRatio;
    Vector2 titleScrollPosition{0, 0}, fieldScrollPosition{0, 0};
    Rect titlesRect, screenRect;
};

// Brings pages along with a scene.
class DebugMenuServiceProvider
    : public ProviderFor<DebugMenuService, DebugMenuServiceProvider, ProviderCommunicatorBehaviour> {
public:
    int Priority() const override { return 0; }
    virtual void AddDebugContent(DebugMenuNotebook& notebook,
                                 const std::shared_ptr<DebugMenuPage>& rootPage) = 0;
};

// Lets F1, or three fingers at once, open and close the menu.
void AddDeveloperMenu();

}  // namespace Velmora
