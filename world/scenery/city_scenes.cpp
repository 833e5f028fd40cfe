/*
 * Writes a CityPlan as the text of three scenes: gameplay, visuals and lighting. Small helpers
 * make nodes out of words, numbers and lists, and the scene writers nest them into objects with
 * components and children. Gameplay and visuals both send the lots through Neighbourhoods, each
 * with its own writer for a lot, so ids, groups and origins agree between the two. Nothing is kept
 * between calls.
 */
#include "world/scenery/city_scenes.h"

#include "core/ids/consts_filter.h"
#include "engine/base/format.h"
#include "engine/graphics/shapes/palette.h"
#include "world/grid/grid_footprint.h"
#include "world/scenery/dressing.h"

namespace Velmora {

namespace {

using Lot = CityPlan::Lot;
using Texts = std::vector<TextNode>;

// The same in every city; a plan chooses only the turn.
constexpr float CameraPitch = 32;

// --- pieces of a scene ---

// What an entry may be written as.
struct Value {
    // The constructors are implicit, so that a braced list of entries can mix words, ids and whole
    // nodes.
    Value(const char* word) : text(TextNode::OfWord(word)) {}
    Value(std::string word) : text(TextNode::OfWord(std::move(word))) {}
    Value(const UniqueId& id) : Value(id.RawValue()) {}
    Value(TextNode text) : text(std::move(text)) {}

    TextNode text;
};
using Entries = std::initializer_list<std::pair<const char*, Value>>;

TextNode List(Texts items) {
    return TextNode::OfItems(std::move(items));
}

TextNode Map(Entries entries) {
    std::vector<TextNode::Entry> texts;
    // The elements of an initializer_list are const and can't be moved from, so the texts are
    // copied. Their order is kept.
    for (const auto& [name, value] : entries) texts.emplace_back(name, value.text);
    return TextNode::OfEntries(std::move(texts));
}

// Keeps three decimals at most, so positions are rounded to a thousandth.
TextNode Number(float value) {
    return TextNode::OfWord(ToText(value, "0.###"));
}

TextNode Triple(const Vector3& value) {
    return List({Number(value.x), Number(value.y), Number(value.z)});
}

// Expects shares from 0 to 1 and leaves out alpha. A share of 0.5 is 127.5, rounded to 128 and
// written as 80.
std::string Hex(const Color& color) {
    const auto byte = [](float share) { return static_cast<int>(std::lround(share * 255)); };
    return Format("#{0:X2}{1:X2}{2:X2}", byte(color.r), byte(color.g), byte(color.b));
}

// The list of components of an object that has, or changes, only one.
TextNode Only(const char* component, Entries values) {
    return List({Map({{component, Map(values)}})});
}

// --- both layers ---

// "Brown", or "Railroad" and "Utility".
UniqueId GroupOf(const Lot& lot) {
    for (const auto& [group, color] : ConstsFilter::PropertyColors) {
        if (lot.id.Is(group)) return group;
    }
    // Fail throws, so there is no group to return.
    lot.text.Fail("a lot's name begins with its colour");
}

// Sorts the lots into groups and writes one object for each group that has any, with its lots as
// children. The writer passed in makes the difference between the layers. The group's object gets
// no position, so the lots in it keep theirs as points of the city.
Texts Neighbourhoods(const CityPlan& plan, const char* component,
                     TextNode (*write)(const CityPlan&, const Lot&)) {
    OrderedMap<UniqueId, Texts> groups;
    for (const Lot& lot : plan.lots) groups[GroupOf(lot)].push_back(write(plan, lot));
    Texts neighbourhoods;
    for (const auto& [group, lots] : groups) {
        const std::string id = Format("{0}_{1}", plan.id, group);
        neighbourhoods.push_back(Map(
            {{"name", id}, {"components", Only(component, {{"uniqueId", id}})}, {"children", List(lots)}}));
    }
    return neighbourhoods;
}

// --- where things are ---

TextNode Footprint(const Lot& lot) {
    // Built from (0, 0), so the lines are in the lot's own cells and not in points of the city.
    // Both layers use them, which keeps the cells that are touched and those that are seen the
    // same.
    GridFootprint footprint;
    footprint.Build({0, 0}, lot.cells);
    Texts lines;
    for (const GridLine& line : footprint.lines)
        lines.push_back(Map({{"x", std::to_string(line.x)},
                             {"y", std::to_string(line.y)},
                             {"length", std::to_string(line.length)}}));
    return Map({{"lines", List(lines)}});
}

// A station or a service is selected by a touch anywhere. A lot's box is off: a touch on it would open the
// lot's panel, where one on the cells claims the lot.
TextNode WorldLot(const CityPlan&, const Lot& lot) {
    // Area has already swapped the sides of a model that lies across, so the box needs no
    // rotation.
    const Vector3 box = lot.cells.empty() ? AtHeight(lot.Area().size, 2) : Vector3(2, 2, 2);
    const TextNode selection = Map(
        {{"name", "Selection"},
         {"layer", "Property"},
         {"position", Triple(AtHeight(lot.Center() - lot.Origin(), 1))},
         {"components",
          Only("BoxCollider", {{"size", Triple(box)}, {"enabled", lot.cells.empty() ? "true" : "false"}})}});
    // The lot stands at the middle of its cell (0, 0): a size of (4, 2) in a block around (10, 10)
    // gives (8.5, 9.5). Places of children count from there, but boundsCenter is a point of the
    // city.
    return Map({{"name", lot.id},
                {"position", Triple(AtHeight(lot.Origin(), 0))},
                {"components", Only("WorldProperty", {{"uniqueId", lot.id},
                                                      {"gridFootprint", Footprint(lot)},
                                                      {"boundsCenter", Triple(AtHeight(lot.Center(), 0))},
                                                      {"propertySelectionCollider", "Selection"}})},
                {"children", List({selection})}});
}

// --- what is seen ---

TextNode Props(const std::vector<PlacedThing>& props, const Vector2& origin) {
    // The props come with points of the city, while their parent may stand elsewhere, so its
    // origin is taken off. Pass (0, 0) for a parent that has no place of its own.
    Texts objects;
    for (const PlacedThing& prop : props) {
        objects.push_back(Map({{"name", prop.name},
                               {"position", Triple(prop.position - AtHeight(origin, 0))},
                               {"rotation", Triple({0, prop.turn, 0})},
                               {"scale", ToText(prop.scale, "0.##")},
                               {"components", Only("VisualPropInstance", {{"uniqueId", prop.name}})}}));
    }
    return Map({{"name", "Props"}, {"children", List(objects)}});
}

TextNode PublicLot(const Lot& lot) {
    // The model's origin is its first cell, and it turns around its middle.
    const Vector3 toMiddle = AtHeight(lot.Center() - lot.Origin(), 0);
    // Turning around the first cell would carry the middle away, and the position makes up for it.
    // With the middle at (1.5, 0.5) and a turn of 180, the middle would land at (-1.5, -0.5), so
    // the model moves by (3, 1). Without a turn the shift is 0.
    const TextNode model = Map({{"template", "City/Building"},
                                {"position", Triple(toMiddle - FromEuler({0, lot.turn, 0}) * toMiddle)},
                                {"rotation", Triple({0, lot.turn, 0})},
                                {"components", Only("BuildingModel", {{"model", lot.model}})}});
    return Map({{"template", "City/PublicLot"},
                {"name", lot.id},
                {"position", Triple(AtHeight(lot.Origin(), 0))},
                {"components", Only("VisualProperty", {{"uniqueId", lot.id}})},
                {"children", List({model})}});
}

TextNode VisualLot(const CityPlan& plan, const Lot& lot) {
    // A lot without cells has a model instead, and needs neither grid nor card.
    if (lot.cells.empty()) return PublicLot(lot);
    // The lookup can't miss, as GroupOf returns only keys of this same table.
    const Color color = Lightened(ConstsFilter::PropertyColors.at(GroupOf(lot)), 0.15f);
    const TextNode tiles =
        Map({{"mainColor", Hex(Color::FromHex(0xA6DE76))}, {"overlayColor", Hex(Palette::Paper)}});
    Texts trees;
    for (const std::string& tree : plan.trees) trees.push_back(TextNode::OfWord("Models/" + tree));
    const TextNode grid = Map(
        {{"name", "Grid"},
         {"components",
          Only("LotSurface", {{"shape", Footprint(lot)}, {"color", Hex(color)}, {"trees", List(trees)}})}});
    // One cell is one unit and the parent stands on cell (0, 0), so the card's place in cells
    // serves as its position.
    const TextNode card = Map({{"name", "Card"}, {"position", Triple(AtHeight(lot.card, 0))}});
    return Map({{"template", "City/Lot"},
                {"name", lot.id},
                {"position", Triple(AtHeight(lot.Origin(), 0))},
                {"components", Only("VisualProperty", {{"uniqueId", lot.id}, {"tileColors", tiles}})},
                {"children", List({grid, card, Props(LotProps(plan, lot), lot.Origin())})}});
}

}  // namespace

// The plan has to come from CityPlan::Read or keep its rules: every lot needs a block, since all
// positions follow from it, and every marker a template.
TextNode WriteGameplayScene(const CityPlan& plan) {
    Texts starts;
    for (const Lot& lot : plan.lots) {
        // The starting buildings of all lots go into one list at the city, so each has to name its
        // lot.
        for (const CityPlan::StartingBuilding& start : lot.starts) {
            starts.push_back(Map({{"buildingId", start.id},
                                  {"propertyId", lot.id},
                                  {"cellPosRot", Triple(start.cellPosRot)}}));
        }
    }
    const TextNode map = Map({{"useCameraConstraints", "true"},
                              {"mapCenter", Triple(AtHeight(plan.cameraBounds.Center(), 0))},
                              {"boundsSize", Triple(AtHeight(plan.cameraBounds.size, 10))}});
    Texts objects = {
        Map({{"template", "City/Rig"},
             {"name", "Rig"},
             {"position", Triple(AtHeight(plan.cameraStart, 0))},
             {"rotation", Triple({CameraPitch, plan.cameraTurn, 0})},
             {"components", Only("CameraTarget", {{"cameraMapData", map}})}}),
        Map({{"template", "City/Modes"}, {"name", "Modes"}}), Map({{"template", "City/Floor"}}),
        Map({{"name", "City"},
             {"components", Only("WorldCity", {{"uniqueId", plan.id},
                                               {"buildingBlueprintReference", "City/BuildingInstance"},
                                               {"defaultBuildings", List(starts)}})},
             {"children", List(Neighbourhoods(plan, "WorldNeighbourhood", WorldLot))}})};
    // Markers hang 3 above the ground. The name comes from the kind alone, so two of a kind share
    // it.
    for (const CityPlan::Marker& marker : plan.markers) {
        objects.push_back(Map({{"template", "City/Markers/" + marker.kind},
                               {"name", marker.kind + "Marker"},
                               {"position", Triple(AtHeight(marker.place, 3))}}));
    }
    return Map({{"objects", List(objects)}});
}

// The lots' own props are already inside them; what is added here are the props of the city as a
// whole, then the scenery.
TextNode WriteVisualScene(const CityPlan& plan) {
    Texts children = Neighbourhoods(plan, "VisualNeighbourhood", VisualLot);
    children.push_back(Props(CityProps(plan), {0, 0}));
    // Only a reference to the plan is written. The component gets the plan itself through the
    // field it describes, and builds its meshes from that when drawn.
    children.push_back(Map({{"name", "Scenery"},
                            {"components", Only("CityScenery", {{"plan", Format("Cities/{0}", plan.id)}})}}));
    return Map({{"objects", List({Map({{"template", "City/Visuals"},
                                       {"components", Only("VisualCity", {{"uniqueId", plan.id}})},
                                       {"children", List(children)}})})}});
}

// The light goes through as it stands in the city's text, without a check here. If the text has
// none, the node is empty.
TextNode WriteLightingScene(const CityPlan& plan) {
    const TextNode sun = List({Map({{"Sunlight", plan.light}})});
    return Map({{"objects", List({Map({{"template", "City/Sun"}, {"components", sun}})})}});
}

}  // namespace Velmora
