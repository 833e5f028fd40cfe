#pragma once

#include "core/debug/debug_menu_page.h"

namespace Velmora {

// One tab of the developer menu: a title, and pages that form a tree through their parents.
class DebugMenuNotebook : public DebugMenuContent {
public:
    // The short title is for small screens; without one it is made of the title's capitals.
    explicit DebugMenuNotebook(const std::string& title) : DebugMenuNotebook(GetShortTitle(title), title) {}
    DebugMenuNotebook(std::string shortTitle, std::string title)
        : DebugMenuContent(TitleField(std::move(shortTitle), std::move(title), true)) {}
    static std::string GetShortTitle(std::string_view title);

    void AddPages(const std::vector<std::shared_ptr<DebugMenuPage>>& pages);
    // New pages take the place of others with the same title, wherever these stand.
    void AddPagesWithParent(const std::shared_ptr<DebugMenuPage>& parent,
                            const std::vector<std::shared_ptr<DebugMenuPage>>& pages);
    std::shared_ptr<DebugMenuPage> GetPage(std::string_view title) const;  // nullptr when there is none
    const std::vector<std::shared_ptr<DebugMenuPage>>& Pages() const { return pages; }

    void Draw(DebugMenuContext& context) override;
    void OnGUI(DebugMenuContext& context) override;

protected:
    virtual bool ValidateSearch(const DebugMenuContext& context) const;

private:
    bool Contains(const std::shared_ptr<DebugMenuPage>& page) const;
    void Sort();
    static void DrawPage(DebugMenuPage& page, DebugMenuContext& context);

    std::vector<std::shared_ptr<DebugMenuPage>> pages;  // by address
};

// Stays visible whatever is looked for.
class MainDebugMenuNotebook : public DebugMenuNotebook {
public:
    using DebugMenuNotebook::DebugMenuNotebook;

protected:
    bool ValidateSearch(const DebugMenuContext& context) const override { return true; }
};

// All notebooks, for the menu to show. Part of the application.
class DebugNotebooks {
public:
    DebugNotebooks();

    MainDebugMenuNotebook& Main() const { return *main; }
    const std::shared_ptr<DebugMenuPage>& MainRoot() const { return mainRoot; }

    void Register(std::shared_ptr<DebugMenuNotebook> notebook);
    void Unregister(const DebugMenuNotebook& notebook);
    const std::vector<std::shared_ptr<DebugMenuNotebook>>& All() const { return notebooks; }

    // "CITY:City/Rent" places the page in the folder Rent of the notebook City, whose short title is CITY.
    // What isn't there is made.
    void Set(std::string_view path, std::shared_ptr<DebugMenuPage> page);

private:
    std::vector<std::shared_ptr<DebugMenuNotebook>> notebooks;  // the main one first, then by title
    std::shared_ptr<MainDebugMenuNotebook> main;
    std::shared_ptr<DebugMenuPage> mainRoot;
};

// Has each application's menu show a page of each of these classes, in the notebook and folder that the path
// names.
namespace Detail {
void RegisterDebugPage(const Type& type, std::string_view path,
                       std::function<std::shared_ptr<DebugMenuPage>()> make);
}
template <class... TPage>
void RegisterDebugPages(std::string_view path) {
    (Detail::RegisterDebugPage(TypeOf<TPage>(), path, [] { return std::make_shared<TPage>(); }), ...);
}

}  // namespace Velmora
