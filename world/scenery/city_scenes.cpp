#include "world/scenery/city_scenes.h"

#include "core/ids/consts_filter.h"
#include "engine/base/format.h"
#include "engine/graphics/shapes/palette.h"
#include "world/grid/grid_footprint.h"
#include "world/scenery/dressing.h"

namespace Velmora {

namespace {

using Lot = CityPlan::Lot;
using Texts = std::vector<std::string>;
using Entries = std::initializer_list<std::pair<std::string_view, std::string>>;

constexpr float CameraPitch = 32;

// --- pieces of YAML ---

std::string Joined(const Texts& texts) {
    std::string joined;
    for (const std::string& text : texts) joined += (joined.empty() ? "" : ",\n ") + text;
    return joined;
}

std::string List(const Texts& items) {
    return "[" + Joined(items) + "]";
}

std::string Map(Entries entries) {
    Texts texts;
    for (const auto& [name, value] : entries) texts.push_back(Format("{0}: {1}", name, value));
    return "{" + Joined(texts) + "}";
}

std::string Triple(const Vector3& value) {
    return Format("[{0:0.###}, {1:0.###}, {2:0.###}]", value.x, value.y, value.z);
}

std::string Hex(const Color& color) {
    const auto byte = [](float share) { return static_cast<int>(std::lround(share * 255)); };
    return Format("\"#{0:X2}{1:X2}{2:X2}\"", byte(color.r), byte(color.g), byte(color.b));
}

// The list of components of an object that has, or changes, only one.
std::string Only(std::string_view component, Entries values) {
    return List({Map({{component, Map(values)}})});
}

std::string Copied(const TextNode& text) {
    Texts parts;
    if (text.IsWord()) return QuoteJson(text.Word());
    if (text.IsList()) {
        for (const TextNode& item : text.Items()) parts.push_back(Copied(item));
        return List(parts);
    }
    for (const auto& [name, value] : text.Entries()) parts.push_back(name + ": " + Copied(value));
    return "{" + Joined(parts) + "}";
}

// --- both layers ---

// "Brown", or "Railroad" and "Utility".
UniqueId GroupOf(const Lot& lot) {
    for (const auto& [group, color] : ConstsFilter::PropertyColors) {
        if (lot.id.Is(group)) return group;
    }
    lot.text.Fail("a lot's name begins with its colour");
}

Texts Neighbourhoods(const CityPlan& plan, std::string_view component,
                     std::string (*write)(const CityPlan&, const Lot&)) {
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

std::string Footprint(const Lot& lot) {
    GridFootprint footprint;
    footprint.Build({0, 0}, lot.cells);
    Texts lines;
    for (const GridLine& line : footprint.lines)
        lines.push_back(Format("{{x: {0}, y: {1}, length: {2}}}", line.x, line.y, line.length));
    return Map({{"lines", List(lines)}});
}

// A station or a service is selected by a touch anywhere. A lot's box is off: a touch on it would open the
// lot's panel, where one on the cells claims the lot.
std::string WorldLot(const CityPlan&, const Lot& lot) {
    const Vector3 box = lot.cells.empty() ? AtHeight(lot.Area().size, 2) : Vector3(2, 2, 2);
    const std::string selection = Map(
        {{"name", "Selection"},
         {"layer", "Property"},
         {"position", Triple(AtHeight(lot.Center() - lot.Origin(), 1))},
         {"components",
          Only("BoxCollider", {{"size", Triple(box)}, {"enabled", lot.cells.empty() ? "true" : "false"}})}});
    return Map({{"name", lot.id.RawValue()},
                {"position", Triple(AtHeight(lot.Origin(), 0))},
                {"components", Only("WorldProperty", {{"uniqueId", lot.id.RawValue()},
                                                      {"gridFootprint", Footprint(lot)},
                                                      {"boundsCenter", Triple(AtHeight(lot.Center(), 0))},
                                                      {"propertySelectionCollider", "Selection"}})},
                {"children", List({selection})}});
}

// --- what is seen ---

std::string Props(const std::vector<PlacedThing>& props, const Vector2& origin) {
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

std::string PublicLot(const Lot& lot) {
    // The model's origin is its first cell, and it turns around its middle.
    const Vector3 toMiddle = AtHeight(lot.Center() - lot.Origin(), 0);
    const std::string model = Map({{"template", "City/Building"},
                                   {"position", Triple(toMiddle - FromEuler({0, lot.turn, 0}) * toMiddle)},
                                   {"rotation", Triple({0, lot.turn, 0})},
                                   {"components", Only("BuildingModel", {{"model", lot.model}})}});
    return Map({{"template", "City/PublicLot"},
                {"name", lot.id.RawValue()},
                {"position", Triple(AtHeight(lot.Origin(), 0))},
                {"components", Only("VisualProperty", {{"uniqueId", lot.id.RawValue()}})},
                {"children", List({model})}});
}

std::string VisualLot(const CityPlan& plan, const Lot& lot) {
    if (lot.cells.empty()) return PublicLot(lot);
    const Color color = Lightened(ConstsFilter::PropertyColors.at(GroupOf(lot)), 0.15f);
    const std::string tiles =
        Map({{"mainColor", Hex(Color::FromHex(0xA6DE76))}, {"overlayColor", Hex(Palette::Paper)}});
    Texts trees;
    for (const std::string& tree : plan.trees) trees.push_back("Models/" + tree);
    const std::string grid = Map(
        {{"name", "Grid"},
         {"components",
          Only("LotSurface", {{"shape", Footprint(lot)}, {"color", Hex(color)}, {"trees", List(trees)}})}});
    const std::string card = Map({{"name", "Card"}, {"position", Triple(AtHeight(lot.card, 0))}});
    return Map(
        {{"template", "City/Lot"},
         {"name", lot.id.RawValue()},
         {"position", Triple(AtHeight(lot.Origin(), 0))},
         {"components", Only("VisualProperty", {{"uniqueId", lot.id.RawValue()}, {"tileColors", tiles}})},
         {"children", List({grid, card, Props(LotProps(plan, lot), lot.Origin())})}});
}

}  // namespace

std::string WriteGameplayScene(const CityPlan& plan) {
    Texts starts;
    for (const Lot& lot : plan.lots) {
        for (const CityPlan::StartingBuilding& start : lot.starts) {
            starts.push_back(Map({{"buildingId", start.id.RawValue()},
                                  {"propertyId", lot.id.RawValue()},
                                  {"cellPosRot", Triple(start.cellPosRot)}}));
        }
    }
    const std::string map = Map({{"useCameraConstraints", "true"},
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
             {"components", Only("WorldCity", {{"uniqueId", plan.id.RawValue()},
                                               {"buildingBlueprintReference", "City/BuildingInstance"},
                                               {"defaultBuildings", List(starts)}})},
             {"children", List(Neighbourhoods(plan, "WorldNeighbourhood", WorldLot))}})};
    for (const CityPlan::Marker& marker : plan.markers) {
        objects.push_back(Map({{"template", "City/Markers/" + marker.kind},
                               {"name", marker.kind + "Marker"},
                               {"position", Triple(AtHeight(marker.place, 3))}}));
    }
    return Map({{"objects", List(objects)}});
}

std::string WriteVisualScene(const CityPlan& plan) {
    Texts children = Neighbourhoods(plan, "VisualNeighbourhood", VisualLot);
    children.push_back(Props(CityProps(plan), {0, 0}));
    children.push_back(Map({{"name", "Scenery"},
                            {"components", Only("CityScenery", {{"plan", Format("Cities/{0}", plan.id)}})}}));
    return Map({{"objects", List({Map({{"template", "City/Visuals"},
                                       {"components", Only("VisualCity", {{"uniqueId", plan.id.RawValue()}})},
                                       {"children", List(children)}})})}});
}

std::string WriteLightingScene(const CityPlan& plan) {
    const std::string sun = List({Map({{"Sunlight", Copied(plan.light)}})});
    return Map({{"objects", List({Map({{"template", "City/Sun"}, {"components", sun}})})}});
}

}  // namespace Velmora
