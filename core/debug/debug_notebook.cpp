/*
 * Keeps the notebooks of the menu, files pages into them by path and draws them. RegisterDebugPage
 * collects makers for the whole process, and the constructor of DebugNotebooks runs them, so a
 * class registered afterwards appears only in objects built later. Set finds or makes the
 * notebook, its root and the folders, then hands the page to AddPagesWithParent. Draw walks a flat
 * list sorted by address, so the tree exists only in the parent links.
 */
#include "core/debug/debug_notebook.h"

#include "core/log/debug_tools.h"

#include <algorithm>

#include "core/util/path_helper.h"

namespace Velmora {

std::string DebugMenuNotebook::GetShortTitle(std::string_view title) {
    std::string capitals;
    for (const char letter : title) {
        if (letter >= 'A' && letter <= 'Z') capitals += letter;
    }
    return capitals;
}

bool DebugMenuNotebook::Contains(const std::shared_ptr<DebugMenuPage>& page) const {
    return std::ranges::find(pages, page) != pages.end();
}

void DebugMenuNotebook::Sort() {
    std::ranges::stable_sort(pages, {}, [](const auto& page) {
        // A root without a parent has an empty address and so comes first. With '/' left in,
        // MAIN/Rent-Old would sort between MAIN/Rent and MAIN/Rent/Flats, as '-' is below '/'.
        std::string address = page->Address();
        std::ranges::replace(address, '/', '\1');  // nothing comes between a page and those below it
        return address;
    });
}

void DebugMenuNotebook::AddPages(const std::vector<std::shared_ptr<DebugMenuPage>>& added) {
    for (const auto& page : added) {
        if (!Contains(page)) pages.push_back(page);
    }
    Sort();
}

void DebugMenuNotebook::AddPagesWithParent(const std::shared_ptr<DebugMenuPage>& parent,
                                           const std::vector<std::shared_ptr<DebugMenuPage>>& added) {
    AddPages({parent});
    for (const auto& page : added) {
        if (Contains(page)) continue;
        // Has to come before the removal and the sort: IsBelow follows the new parent links, and
        // Sort reads the address written here. If it throws, nothing has been removed for this
        // page yet.
        page->SetParent(parent);
        std::erase_if(pages, [&](const auto& other) {
            return other->Title() == page->Title() &&
                   !page->IsBelow(*other);  // a folder may be named like it
        });
        pages.push_back(page);
    }
    Sort();
}

std::shared_ptr<DebugMenuPage> DebugMenuNotebook::GetPage(std::string_view title) const {
    const auto found = std::ranges::find_if(pages, [&](const auto& page) { return page->Title() == title; });
    return found == pages.end() ? nullptr : *found;
}

void DebugMenuNotebook::OnGUI(DebugMenuContext& context) {
    for (std::size_t i = 0; i < pages.size(); ++i) pages[i]->OnGUI(context);
}

bool DebugMenuNotebook::ValidateSearch(const DebugMenuContext& context) const {
    if (!context.HasSearchFilter() || context.ValidateSearch(Title())) return true;
    return std::ranges::any_of(pages, [&](const auto& page) {
        // Pages right under a root have a ParentCount of 0, since roots aren't counted. A match
        // further down doesn't bring up the notebook by itself.
        const bool isOnTop = !page->Parent() || (page->ParentCount() == 0 && page->Enabled());
        return isOnTop && context.ValidateSearch(page->Title());
    });
}

void DebugMenuNotebook::Draw(DebugMenuContext& context) {
    if (!ValidateSearch(context)) return;
    context.Draw(title);
    if (!ShowContent()) return;
    // Pages may add others while they are drawn.
    for (std::size_t i = 0; i < pages.size(); ++i) {
        // A copy of the pointer, because a page that adds others can make the vector move its
        // elements or drop this very page while it is being drawn.
        const std::shared_ptr<DebugMenuPage> page = pages[i];
        if (!page->Enabled()) {
            // Stepping back lets ++i land on the page that moved into the gap. At 0 the unsigned
            // index wraps round, and ++i brings it back to 0.
            pages.erase(pages.begin() + static_cast<std::ptrdiff_t>(i--));
        } else if (page->IsActiveInHierarchy() && context.ValidateSearch(page->Title())) {
            context.KeepForFrame(page);
            DrawPage(*page, context);
        }
    }
}

void DebugMenuNotebook::DrawPage(DebugMenuPage& page, DebugMenuContext& context) {
    context.SetPage(&page);
    const AtScopeEnd done([&] { context.SetPage(nullptr); });
    const auto depth = context.DoIndent(page.ParentCount());
    if (page.Parent()) page.DrawTitle(context);
    // A root has no title line to open it with, so its content is drawn whatever ShowContent says.
    if (page.Parent() && !page.ShowContent()) return;
    const auto content = context.DoIndent(page.IgnoreIndent() ? 0 : 1);
    try {
        page.Draw(context);
    } catch (const std::exception& error) {
        context.AddError(error.what());  // the other pages go on
        static std::string lastLogged;
        // One text shared by all pages: a page that fails alike in every frame is logged once, and
        // again only after a different message has come between.
        if (std::exchange(lastLogged, error.what()) != error.what())
            DebugTools::LogError("The page {0} failed: {1}", page.Title(), error.what());
    }
}

// ---------------------------------------------------------------------------------------------------------

namespace {

struct PageMaker {
    const Type* type;
    std::string path;
    std::function<std::shared_ptr<DebugMenuPage>()> make;
};

// Like the components' classes, known to the whole process.
std::vector<PageMaker>& PageMakers() {
    static std::vector<PageMaker> makers;
    return makers;
}

}  // namespace

void Detail::RegisterDebugPage(const Type& type, std::string_view path,
                               std::function<std::shared_ptr<DebugMenuPage>()> make) {
    // The first path given for a class stays; registering the class again changes nothing, even
    // with another path.
    if (std::ranges::find(PageMakers(), &type, &PageMaker::type) == PageMakers().end())
        PageMakers().push_back({&type, std::string(path), std::move(make)});
}

DebugNotebooks::DebugNotebooks()
    : main(std::make_shared<MainDebugMenuNotebook>("DBUG", "Debug Menu Service")),
      mainRoot(std::make_shared<RootMenuPage>("MAIN")) {
    // Has to precede the makers: RootOf then finds MAIN for paths into this notebook instead of
    // making a ROOT.
    main->AddPages({mainRoot});
    Register(main);
    for (const PageMaker& maker : PageMakers()) Set(maker.path, maker.make());
}

void DebugNotebooks::Register(std::shared_ptr<DebugMenuNotebook> notebook) {
    if (!notebook || std::ranges::find(notebooks, notebook) != notebooks.end()) return;
    notebooks.push_back(std::move(notebook));
    std::ranges::stable_sort(notebooks, {},
                             [this](const auto& entry) { return std::pair(entry != main, entry->Title()); });
}

void DebugNotebooks::Unregister(const DebugMenuNotebook& notebook) {
    std::erase_if(notebooks, [&](const auto& entry) { return entry.get() == &notebook; });
}

static std::shared_ptr<DebugMenuPage> RootOf(DebugMenuNotebook& notebook) {
    for (const auto& page : notebook.Pages()) {
        if (dynamic_cast<RootMenuPage*>(page.get())) return page;
    }
    const auto root = std::make_shared<RootMenuPage>("ROOT");
    notebook.AddPages({root});
    return root;
}

void DebugNotebooks::Set(std::string_view path, std::shared_ptr<DebugMenuPage> page) {
    std::shared_ptr<DebugMenuNotebook> notebook;
    std::shared_ptr<DebugMenuPage> parent;
    const std::string simple = PathHelper::Simplify(path);
    for (std::size_t begin = 0; begin < simple.size();) {
        // In CITY:City/Rent, 14 characters long, the first name ends at 9 and the next begins at
        // 10. No slash follows, so min gives 14, the name is Rent, and begin becomes 15, which
        // ends the loop.
        const std::size_t end = std::min(simple.find('/', begin), simple.size());
        const std::string name = simple.substr(begin, end - begin);
        begin = end + 1;
        if (name.empty()) continue;
        if (!notebook) {
            const std::size_t colon = name.find(':');
            const std::string title = colon == name.npos ? name : name.substr(colon + 1);
            // Only the title is compared, so a notebook that is already there keeps its short
            // title whatever the path says.
            const auto known =
                std::ranges::find_if(notebooks, [&](const auto& entry) { return entry->Title() == title; });
            if (known != notebooks.end()) {
                notebook = *known;
            } else {
                notebook = colon == name.npos
                               ? std::make_shared<DebugMenuNotebook>(title)
                               : std::make_shared<DebugMenuNotebook>(name.substr(0, colon), title);
                Register(notebook);
            }
            parent = RootOf(*notebook);
            continue;
        }
        // Searches the whole notebook by title, so a page of this name at any depth serves as the
        // folder.
        std::shared_ptr<DebugMenuPage> folder = notebook->GetPage(name);
        if (!folder) {
            folder = std::make_shared<ContainerMenuPage>(name);
            notebook->AddPagesWithParent(parent, {folder});
        }
        parent = folder;
    }
    // A path without any name leaves notebook null, and the page is dropped.
    if (notebook) notebook->AddPagesWithParent(parent, {std::move(page)});
}

}  // namespace Velmora
