/*
 * Places a page in the tree and tells from its parent links whether it is active or lies below
 * another page. SetParent stores the address and indent that it finds on the way up. They aren't
 * worked out again when a page further up moves, whereas IsActiveInHierarchy and IsBelow follow
 * the links afresh.
 */
#include "core/debug/debug_menu_page.h"

#include "engine/base/format.h"

namespace Velmora {

void DebugMenuPage::DrawTitle(DebugMenuContext& context) {
    context.Draw(title);
    if (title.IsTitle() && title.ShowContent()) context.AddTitle(">>>>> " + Title() + " <<<<<");
}

void DebugMenuPage::SetParent(std::shared_ptr<DebugMenuPage> newParent) {
    int count = 0;
    std::string path;
    std::vector<const DebugMenuPage*> visited;
    // The whole walk comes before the first change to a member, so a throw leaves the page where
    // it was. For Sound under Settings under the root MAIN it gives MAIN/Settings/Sound and a
    // count of 1, as roots don't count.
    for (const DebugMenuPage* above = newParent.get(); above; above = above->parent.get()) {
        if (above == this && visited.empty()) throw ArgumentError("Wrong parentage this == parent");
        if (above == this || std::ranges::find(visited, above) != visited.end()) {
            throw ArgumentError(
                Format("Circular parentage between {0} and parent {1}", Title(), above->Title()));
        }
        visited.push_back(above);
        path.insert(0, above->Title() + "/");
        if (!above->IgnoreIndent()) ++count;
    }
    parent = std::move(newParent);
    parentCount = count;
    address = path + Title();
    if (dynamic_cast<RootMenuPage*>(parent.get())) {
        title = TitleField(Title(), true);
        title.indent = 1;
    }
}

bool DebugMenuPage::IsActiveInHierarchy() const {
    if (!Enabled()) return false;
    for (const DebugMenuPage* above = parent.get(); above; above = above->parent.get()) {
        if (!above->Enabled() || !above->ShowContent()) return false;
    }
    return true;
}

bool DebugMenuPage::IsBelow(const DebugMenuPage& other) const {
    for (const DebugMenuPage* above = parent.get(); above; above = above->parent.get()) {
        if (above == &other) return true;
    }
    return false;
}

}  // namespace Velmora
