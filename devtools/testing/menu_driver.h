#pragma once

#include <string_view>

#include "devtools/menu/debug_menu_service.h"
#include "engine/app/application.h"
#include "engine/assets/assets.h"
#include "engine/gui/gui.h"
#include "engine/input/input.h"
#include "engine/rendering/display.h"
#include "engine/ui/ui_assets.h"

namespace Velmora {

// Works with the developer menu as a developer does, by touches. Any test whose page is registered can use
// it:
//
//   MenuDriver menu;
//   menu.Open({"Data", "Save Service"});
//   menu.Click("+Maintenance section");
//   EXPECT_TRUE(menu.Shows("--- IDLE ---"));
class MenuDriver {
public:
    // Before the first touch: the application, with the pages' rooms registered.
    explicit MenuDriver(const Vector2& screen = {1600, 900}) {
        application.Get<Display>().GetWindow().SetSize(static_cast<int>(screen.x),
                                                       static_cast<int>(screen.y));
        AddUiAssets(application.Get<Assets>(), "content/fonts");
        AddDeveloperMenu();
    }

    // In the whole game, which has its menu.
    explicit MenuDriver(Application& game) : application(game) {}

    // Opens the menu, then one title after the other.
    void Open(std::initializer_list<std::string_view> titles = {}) {
        input.Type({.key = WindowKey::F1});
        Step(3);
        for (const std::string_view title : titles) Click(title);
    }
    void Click(std::string_view text) {
        const GuiNote* note = ScrollTo([&]() -> const GuiNote* {
            if (const GuiNote* const visible = gui.Find(text)) return visible;
            const auto hidden = std::ranges::find(gui.Notes(), text, &GuiNote::text);
            return hidden == gui.Notes().end() ? nullptr : &*hidden;
        });
        if (!note) throw ArgumentError("The menu doesn't show '" + std::string(text) + "' but\n" + Text());
        Click(*note);
    }
    void Click(const GuiNote& note) {
        input.Press(0, gui.TouchPoint(note));
        Step();
        input.Lift(0);
        Step(3);
    }
    // Drags its column until it can be touched. Each frame has new notes, so it is looked up again and again.
    const GuiNote* ScrollTo(const std::function<const GuiNote*()>& find) {
        const Ref<DebugMenuService> menu = DebugMenuService::Instance();
        for (int drags = 0; drags < 200; ++drags) {
            const GuiNote* const note = find();
            if (!note || (note->rect.size.x > 10 && note->rect.size.y > 10)) return note;
            const bool isTitle = note->rect.position.x < menu->TitlesRect().Max().x;
            const Rect column = isTitle ? menu->TitlesRect() : menu->ScreenRect();
            const Vector2 middle = column.position + column.size / 2.0f;
            const float way = note->rect.position.y < middle.y ? -0.4f : 0.4f;
            input.Press(0, middle);
            Step();
            input.Move(0, middle + Vector2(0, way * column.size.y));
            Step();
            input.Lift(0);
            Step(3);
        }
        return nullptr;
    }
    bool Shows(std::string_view text) const { return gui.Find(text) != nullptr; }
    std::string Text() const {
        std::string text;
        for (const GuiNote& note : gui.Notes()) text += note.text + "\n";
        return text;
    }
    void Step(int frames = 1) {
        for (int i = 0; i < frames; ++i) application.Step(1.0 / 60);
    }

    Application& application = Application::Current();
    Gui& gui = application.Get<Gui>();
    Input& input = application.Get<Input>();
};

}  // namespace Velmora
