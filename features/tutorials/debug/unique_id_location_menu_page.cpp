/*
 * Lists the scene objects registered under each UniqueId, grouped by category, and marks those of
 * opened entries on the screen. Draw rebuilds the list from the registry, DrawSection collects the
 * objects of open entries in previewedTransforms, and OnGUI draws over them. The first category
 * that matches an id takes it out of the pool, so the order in Categories() decides where an id
 * appears, and named ids that nothing matches end up in a last section.
 */
#include "features/tutorials/debug/unique_id_location_menu_page.h"

#include "core/debug/private_member.h"
#include "engine/gui/gui.h"
#include "ui/blocking/input_windows.h"

namespace Velmora {

namespace {

// Reaches a private field by name, so the two must be renamed together.
PRIVATE_MEMBER(CachedRequests, UniqueIdLocationRegistry, cachedRequests)

std::vector<UniqueId> Categories() {
    std::vector<UniqueId> categories = {UniqueId::Create<Tags::MenuFilter>(),
                                        UniqueId::Create<Tags::MenuSubFilter>(),
                                        UniqueId::Create<Tags::MenuCard>()};
    // Two things at five places make ten categories, such as Property with MenuUpgrade.
    for (const UniqueId& thing : {UniqueId::Create<Tags::Property>(), UniqueId::Create<Tags::Building>()}) {
        for (const Tag place :
             {Tags::MenuUpgrade, Tags::MenuBuild, Tags::MenuLevel, Tags::WorldCard, Tags::WorldLocation})
            categories.push_back(UniqueId(thing).AddTag(place));
    }
    categories.push_back(UniqueId::Create<Tags::WorldDoober>());
    categories.push_back(UniqueId::Create<Tags::MasterTag>());
    return categories;
}

}  // namespace

void UniqueIdLocationMenuPage::Draw(UniqueIdLocationRegistry& registry, DebugMenuContext& context) {
    // Filled again below; without this, closed entries would keep their marks and open ones would
    // pile up with each draw.
    previewedTransforms.clear();
    for (const auto& [timeout, request] : CachedRequests(registry)) {
        const auto indent = context.DoIndent(1);
        // A request may have no sender, and its name is then left blank.
        context.AddLabel(Format("TimeOut: {0:0.00} \"{1}/{2}\"", timeout, request->uniqueId,
                                request->Sender() ? request->Sender()->Owner().OwnerName() : ""));
    }
    if (context.AddButton("Target", showTarget ? "Hide target" : "Show target")) showTarget = !showTarget;
    if (context.AddButton("Empty", showEmptyCategory ? "Hide Empty categories" : "Show Empty categories"))
        showEmptyCategory = !showEmptyCategory;

    std::vector<UniqueId> pool;
    for (const auto& [id, locations] : registry.Registry()) pool.push_back(id);
    std::ranges::stable_sort(
        pool, [](const UniqueId& a, const UniqueId& b) { return UniqueId::Compare(a, b) < 0; });
    for (const UniqueId& category : Categories()) {
        // Moves the matches to the end and returns that part, with both parts still sorted: if
        // only b matches in {a, b, c}, the pool becomes {a, c, b} and matching covers b.
        const auto matching =
            std::ranges::stable_partition(pool, [&](const UniqueId& id) { return !id.Is(category); });
        DrawSection(category.RawValue(), {matching.begin(), matching.end()}, registry, context);
        // The range points into the pool, so it may be erased only after the section has received
        // its copy.
        pool.erase(matching.begin(), matching.end());
    }
    // Ids without a name are left out of the last section only; a category above may already have
    // shown them.
    std::erase_if(pool, [](const UniqueId& id) { return id.Name().empty(); });
    DrawSection("Non filtered types", pool, registry, context);
}

void UniqueIdLocationMenuPage::DrawSection(const std::string& title, const std::vector<UniqueId>& ids,
                                           const UniqueIdLocationRegistry& registry,
                                           DebugMenuContext& context) {
    if (ids.empty()) {
        if (showEmptyCategory) context.AddLabel("Empty> " + title);
        return;
    }
    const auto section = context.AddCategory(title);
    // A closed section adds no objects, so its entries get no marks either.
    if (!section) return;
    for (const UniqueId& id : ids) {
        const UniqueIdLocationRegistry::Locations locations = registry.Find(id);
        // An id can be in the registry and still have no locations.
        if (locations.empty()) {
            if (showEmptyCategory) context.AddLabel("Empty> " + id.RawValue());
        } else if (const auto entry = context.AddCategory("Entry " + id.RawValue(), id.RawValue())) {
            for (const Ref<SceneObject>& object : locations) {
                context.AddLabel(object->Name());
                previewedTransforms.push_back(object);
            }
        }
    }
}

void UniqueIdLocationMenuPage::OnGUI(DebugMenuContext& context) {
    if (!showTarget) return;
    Gui& gui = context.GetGui();
    for (const Ref<SceneObject>& object : previewedTransforms) {
        // An object without an area on the screen is passed over.
        const std::optional<Rect> area = InputWindow{.target = object}.ScreenArea();
        if (!area) continue;
        // The area counts y from the opposite edge to the gui: on a screen 1000 high, a centre at
        // 300 is drawn at 700.
        const Vector2 middle(area->Center().x, gui.ScreenSize().y - area->Center().y);
        // Offsets are measured from the middle of the area, and each bar is centred on its offset.
        const auto bar = [&](const Vector2& offset, const Vector2& size, const Color& color) {
            gui.Fill({middle + offset - size / 2.0f, size}, color);
        };
        // The cross scales with the screen: 40 long at a height of 1000.
        const float cross = 0.04f * gui.ScreenSize().y;
        const Color magenta{1, 0, 1, 1}, cyan{0, 1, 1, 1};
        bar({0, 0}, {cross, 2}, magenta);
        bar({0, 0}, {2, cross}, magenta);
        // An object without a rect gets the cross but no frame.
        if (!object->GetRect()) continue;
        // Half the size to either side is the edge: an area of 200 by 100 gets level bars at -50
        // and 50 and upright ones at -100 and 100.
        for (const float side : {-0.5f, 0.5f}) {
            bar({0, side * area->size.y}, {area->size.x, 2}, cyan);
            bar({side * area->size.x, 0}, {2, area->size.y}, cyan);
        }
    }
}

}  // namespace Velmora
