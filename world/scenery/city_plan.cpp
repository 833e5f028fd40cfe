/*
 * Turns the text of a city into a CityPlan, and answers what lies at a point of the finished plan.
 * Read takes the simple entries first, then the lots, then the rows, which give lots their blocks,
 * and afterwards the ground, the things and the markers. Names of models, props and markers are
 * checked while reading, and a bad one ends it through Fail at the text node concerned. The
 * queries at the end share the plan's blocks, surfaces and banks, and HeightAt puts them in order
 * from top to bottom.
 */
#include "world/scenery/city_plan.h"

#include <sstream>

#include "art/modelling/models.h"
#include "engine/animation/curve_text.h"
#include "engine/assets/field_kinds.h"
#include "engine/assets/template.h"
#include "engine/base/enum.h"

namespace Velmora {

namespace {

// T needs a FieldKind that can read it. The value is zeroed or default-made before Read fills it.
template <class T>
T Value(const TextNode& text) {
    T value{};
    FieldContext context;
    FieldKind<T>::Read(value, text, context);
    return value;
}

// The fallback covers only a missing entry; one that is there goes through Value like any other.
template <class T>
T ValueOr(const TextNode& text, std::string_view name, T otherwise) {
    const TextNode* entry = text.Find(name);
    return entry ? Value<T>(*entry) : otherwise;
}

// A missing entry becomes an empty node, so callers can loop over the result without a check. The
// node is static because a reference to it leaves the function.
const TextNode& Optional(const TextNode& text, std::string_view name) {
    static const TextNode nothing;
    const TextNode* entry = text.Find(name);
    return entry ? *entry : nothing;
}

// Splits at white space, so several blanks in a row count as one and an empty line gives no words.
std::vector<std::string> WordsOf(const std::string& line) {
    std::istringstream stream(line);
    return {std::istream_iterator<std::string>(stream), {}};
}

// Null when no recipe has this name. The callers turn that into an error, since they know the text
// it came from.
const ModelRecipe* FindModel(std::string_view name) {
    const auto found = std::ranges::find(ModelRecipes(), name, &ModelRecipe::name);
    return found == ModelRecipes().end() ? nullptr : &*found;
}

// Asks the assets of the running application, so a plan can be read only while there is one.
bool HasTemplate(const std::string& key) {
    return Application::Current().Get<Assets>().Has<Template>(key);
}

// Fails on an empty list and on an unknown name, so the trees and cars of a plan that was read
// have at least one model each.
std::vector<std::string> ReadModels(const TextNode& text) {
    auto names = Value<std::vector<std::string>>(text);
    if (names.empty()) text.Fail("at least one model has to stand here");
    for (const std::string& name : names) {
        if (!FindModel(name)) text.Fail("there is no model '" + name + "'");
    }
    return names;
}

// Needs at least one name. The first one decides for all: if it is a model, the others have to be
// models too, otherwise all have to be props. A name that is both counts as a model. Citizen is
// accepted without a lookup, but only when it stands alone.
void NameThings(CityPlan::Scatter& scatter, std::vector<std::string> names, const TextNode& text) {
    if (names == std::vector{std::string(CityPlan::Citizen)}) return void(scatter.names = std::move(names));
    scatter.isProp = !FindModel(names.at(0));
    for (const std::string& name : names) {
        if (scatter.isProp ? !HasTemplate("Props/" + name) : !FindModel(name))
            text.Fail("there is no " + std::string(scatter.isProp ? "model or prop '" : "model '") + name +
                      "'");
    }
    scatter.names = std::move(names);
}

// The first entry holds what stands here and how many, so it has to come before the others: the
// key "A B" with the value 5 gives the names A and B and a count of 5.
CityPlan::Scatter ReadScatter(const TextNode& text) {
    using Way = CityPlan::Scatter::Way;
    if (text.Entries().empty()) text.Fail("what stands here?");
    const auto& [names, count] = text.Entries().front();
    // The first key is free text, so it has to be allowed by its own value beside the fixed ones.
    text.AllowEntries(
        {names, "at", "along", "within", "around", "turn", "scale", "on", "speed", "height", "comesBack"});
    CityPlan::Scatter scatter{
        .count = Value<int>(count), .scale = ValueOr(text, "scale", 1.0f), .on = text.WordOr("on", "Land")};
    NameThings(scatter, WordsOf(names), text);
    if (scatter.on != "Land" && scatter.on != "Beach" && scatter.on != "Boardwalk" && scatter.on != "Water")
        text.Fail("nothing can stand on '" + scatter.on + "'");
    // Left unset if the text says nothing, which lets each thing turn its own way.
    if (const TextNode* turn = text.Find("turn")) scatter.turn = Value<float>(*turn);
    const auto take = [&](const TextNode& area, Way way) {
        const auto rect = Value<Rect>(area);
        scatter.way = way;
        scatter.from = rect.Min();
        scatter.to = rect.Max();
    };
    // The first of "along", "within" and "around" that is found decides the way; without them "at"
    // is required.
    if (const TextNode* line = text.Find("along")) {
        // Two points in one value: 0 5 20 5 runs from (0, 5) to (20, 5).
        const auto ends = Value<Vector4>(*line);
        scatter.way = Way::Along;
        scatter.from = {ends.x, ends.y};
        scatter.to = {ends.z, ends.w};
    } else if (const TextNode* area = text.Find("within")) {
        take(*area, Way::Within);
    } else if (const TextNode* round = text.Find("around")) {
        take(*round, Way::Around);
        scatter.speed = ValueOr(text, "speed", 1.0f);
        if (const TextNode* height = text.Find("height")) scatter.height = Value<float>(*height);
        scatter.comesBack = ValueOr(text, "comesBack", true);
        if (scatter.isProp) text.Fail("only models can go around");
    } else {
        scatter.from = scatter.to = Value<Vector2>(text.Require("at"));
        // A single place has no use for a turn of its own for each thing, so here a missing turn
        // means 0.
        scatter.turn = scatter.turn.value_or(0);
    }
    return scatter;
}

CityPlan::Bank ReadBank(const TextNode& text) {
    text.AllowEntries({"kind", "width", "line"});
    return {Value<CityPlan::BankKind>(text.Require("kind")), Value<float>(text.Require("width")),
            Value<Curve>(text.Require("line"))};
}

// The first row of a shape is the southern one.
std::vector<std::string> ReadShape(const TextNode& lot) {
    // Cells win over a size. A size of 3 by 2 is short for two rows "XXX".
    if (const TextNode* rows = lot.Find("cells")) return Value<std::vector<std::string>>(*rows);
    // A negative size would become a huge length in the conversions below, so it is raised to 0.
    const auto size = glm::max(Value<Vector2Int>(lot.Require("size")), 0);
    return std::vector<std::string>(size.y, std::string(size.x, 'X'));
}

CityPlan::Lot ReadLot(const std::string& city, const std::string& name, const TextNode& text) {
    text.AllowEntries({"size", "cells", "starts", "card", "model", "turn"});
    // PutLot finds the lot by an id composed in the same way, so both have to change together.
    CityPlan::Lot lot{.id = UniqueId(city + "_Property_" + name),
                      .model = text.WordOr("model", ""),
                      .turn = ValueOr(text, "turn", 0.0f),
                      .text = text};
    if (!lot.model.empty()) {
        const ModelRecipe* model = FindModel(lot.model);
        if (!model) text.Fail("there is no model '" + lot.model + "'");
        // The cells stay empty, and this is how the scene writers tell a model's lot from one to
        // build on.
        lot.size = model->cells;
    } else {
        // The rows "XX_" and "_X" give the cells (0, 0), (1, 0) and (1, 1) and the size (3, 2).
        // While a row is read, size.y is its index, so it may grow only after the row's cells are
        // added. Holes count for the width.
        for (const std::string& row : ReadShape(text)) {
            if (row.find_first_not_of("X_") != std::string::npos) text.Fail("a cell is X, a hole is _");
            for (int x = 0; x < std::ssize(row); ++x) {
                if (row[x] == 'X') lot.cells.emplace_back(x, lot.size.y);
            }
            lot.size = {std::max(lot.size.x, static_cast<int>(row.size())), lot.size.y + 1};
        }
    }
    // The middle in cells, (1, 0.5) for a size of (3, 2), so the size has to be known by now.
    lot.card = ValueOr(text, "card", Vector2(lot.size - 1) / 2.0f);
    for (const auto& [building, place] : Optional(text, "starts").Entries())
        lot.starts.push_back({UniqueId(city + "_" + building), Value<Vector3Int>(place), place});
    return lot;
}

// Gives a lot its block. The lots have to be read before, and an empty block marks one that no row
// has used yet.
void PutLot(CityPlan& plan, const std::string& name, const Rect& block, const TextNode& text) {
    const UniqueId id(plan.id.RawValue() + "_Property_" + name);
    const auto lot = std::ranges::find(plan.lots, id, &CityPlan::Lot::id);
    if (lot == plan.lots.end()) text.Fail("'" + name + "' is neither a lot nor a kind of block");
    if (lot->block != Rect()) text.Fail("the lot '" + name + "' lies in two blocks");
    lot->block = block;
    // Pavement is needed on both sides: a lot of 4 by 3 takes a block of at least 5.6 by 4.6. Area
    // already allows for the model's turn.
    if (glm::any(glm::greaterThan(lot->Area().size + 2 * CityPlan::PavementWidth, block.size)))
        text.Fail("the lot '" + name + "' and its pavement don't fit into this block");
}

// A block is written "Park 9": its kind or its lot, its width, and perhaps a thing for its middle.
void ReadRow(CityPlan& plan, const TextNode& row) {
    row.AllowEntries({"at", "depth", "blocks"});
    Rect area{Value<Vector2>(row.Require("at")), {0, Value<float>(row.Require("depth"))}};
    for (const TextNode& text : row.Require("blocks").Items()) {
        const std::vector<std::string> words = WordsOf(text.Word());
        if (words.size() != 2 && words.size() != 3) text.Fail("a block is a kind or a lot, and a width");
        area.size.x = static_cast<float>(text.NumberIn(words[1]));
        for (const CityPlan::Block& other : plan.blocks) {
            // Blocks exactly one street apart have to pass in spite of rounding, hence the 0.01.
            // After a block that ends at x = 9 the next may start at 11, as the grown one reaches
            // back to 9.01 only. Blocks of earlier rows are compared too.
            if (Grown(area, CityPlan::StreetWidth - 0.01f).Overlaps(other.area))
                text.Fail("'" + words[0] + "' overlaps another block or its street");
        }
        // Any word that is no kind is taken for a lot's name, and PutLot fails if there is no such
        // lot. Kinds come first, so a lot can't be placed under the name of one.
        const auto kind = EnumParse<CityPlan::BlockKind>(words[0]).value_or(CityPlan::BlockKind::Lot);
        if (kind == CityPlan::BlockKind::Lot) PutLot(plan, words[0], area, text);
        plan.blocks.push_back({kind, area});
        if (words.size() == 3) {
            // Count and way keep their defaults, so exactly one thing stands at the middle.
            CityPlan::Scatter middle{.from = area.Center(), .to = area.Center(), .turn = 0};
            NameThings(middle, {words[2]}, text);
            plan.scatters.push_back(std::move(middle));
        }
        // From x = 0, a width of 9 puts the next block at 11.
        area.position.x += area.size.x + CityPlan::StreetWidth;
    }
}

}  // namespace

// Depends on the block for its centre, so it is of use only once PutLot has run. The turn is
// rounded to quarters: a size of (4, 2) turned by 90 or 270 covers 2 by 4, by 180 again 4 by 2.
// The test is for not 0 because the remainder of a negative odd number is -1.
Rect CityPlan::Lot::Area() const {
    const bool liesAcross = std::lround(turn / 90) % 2 != 0;
    const Vector2 extent = liesAcross ? Vector2(size.y, size.x) : Vector2(size);
    return {Center() - extent / 2.0f, extent};
}

CityPlan CityPlan::Read(const TextNode& text, std::string_view name) {
    text.AllowEntries({"light", "camera", "architecture", "trees", "streetTree", "cars", "bus",
                       "drivesOnTheLeft", "water", "lots", "rows", "ground", "things", "markers"});
    const TextNode& camera = text.Require("camera");
    camera.AllowEntries({"start", "turn", "bounds"});
    const TextNode& water = text.Require("water");
    water.AllowEntries({"north", "south"});
    CityPlan plan{.id = UniqueId(name),
                  .light = Optional(text, "light"),
                  .cameraStart = Value<Vector2>(camera.Require("start")),
                  .cameraTurn = ValueOr(camera, "turn", 0.0f),
                  .cameraBounds = Value<Rect>(camera.Require("bounds")),
                  .architecture = Value<Architecture>(text.Require("architecture")),
                  .trees = ReadModels(text.Require("trees")),
                  .cars = ReadModels(text.Require("cars")),
                  .streetTree = text.Require("streetTree").Word(),
                  .bus = text.WordOr("bus", ""),
                  .drivesOnTheLeft = ValueOr(text, "drivesOnTheLeft", false),
                  .northBank = ReadBank(water.Require("north")),
                  .lotsText = text.Require("lots")};
    if (!FindModel(plan.streetTree) || !HasTemplate("Props/" + plan.streetTree))
        text.Require("streetTree").Fail("the tree of the streets has to be both a model and a prop");
    if (!plan.bus.empty() && !FindModel(plan.bus)) text.Require("bus").Fail("there is no such model");
    if (const TextNode* south = water.Find("south")) plan.southBank = ReadBank(*south);

    // The lots come before the rows, which look them up.
    for (const auto& [lotName, lot] : plan.lotsText.Entries())
        plan.lots.push_back(ReadLot(std::string(name), lotName, lot));
    for (const TextNode& row : text.Require("rows").Items()) ReadRow(plan, row);
    // Only after the last row is it certain that a lot was left out.
    for (const Lot& lot : plan.lots) {
        if (lot.block == Rect()) lot.text.Fail("no row has a block for this lot");
    }
    // The order of the text is kept, because SurfaceAt lets later surfaces cover earlier ones.
    for (const TextNode& entry : Optional(text, "ground").Items()) {
        for (const auto& [kindName, area] : entry.Entries()) {
            const auto kind = EnumParse<SurfaceKind>(kindName);
            if (!kind) area.Fail("there is no ground '" + kindName + "'");
            plan.surfaces.push_back({*kind, Value<Rect>(area)});
        }
    }
    for (const TextNode& things : Optional(text, "things").Items())
        plan.scatters.push_back(ReadScatter(things));
    for (const auto& [kind, place] : Optional(text, "markers").Entries()) {
        // The gameplay scene makes each marker from this template.
        if (!HasTemplate("City/Markers/" + kind)) place.Fail("there is no marker '" + kind + "'");
        plan.markers.push_back({kind, Value<Vector2>(place)});
    }
    return plan;
}

// Compares with the line halfway between the banks, doubled to save the division. With edges at 10
// and 2 the middle is 6: a point at 7 belongs to the north, one at 6 to the south.
const CityPlan::Bank& CityPlan::BankAt(const Vector2& point) const {
    if (!southBank) return northBank;
    return point.y * 2 > northBank.line.At(point.x) + southBank->line.At(point.x) ? northBank : *southBank;
}

// Measured along z, not as the shortest way to a slanting edge. Land lies north of the north bank
// and south of the south bank, so the sign flips: with edges at 10 and 2, z = 13 gives 3, z = 0
// gives 2 and z = 5 gives -3. Comparing addresses works because BankAt returns a reference to the
// plan's own bank.
float CityPlan::DistanceFromWater(const Vector2& point) const {
    const Bank& bank = BankAt(point);
    return (point.y - bank.line.At(point.x)) * (&bank == &northBank ? 1.0f : -1.0f);
}

// With a margin several blocks can contain the point; the first in the plan's order is returned.
// The pointer holds until the blocks change.
const CityPlan::Block* CityPlan::BlockAt(const Vector2& point, float margin) const {
    for (const Block& block : blocks) {
        if (Grown(block.area, margin).Contains(point)) return &block;
    }
    return nullptr;
}

// Goes backwards, so the topmost surface is found first.
const CityPlan::Surface* CityPlan::SurfaceAt(const Vector2& point, float margin) const {
    for (auto surface = surfaces.rbegin(); surface != surfaces.rend(); ++surface) {
        if (Grown(surface->area, margin).Contains(point)) return &*surface;
    }
    return nullptr;
}

// The order of the tests is the order of the layers. A block hides any surface in it, a surface
// counts before the street around a block, and a bridge over water gives the road's level because
// the water is asked last.
float CityPlan::HeightAt(const Vector2& point) const {
    if (BlockAt(point)) return PavementLevel;
    if (const Surface* surface = SurfaceAt(point)) {
        const bool isRaised = surface->kind == SurfaceKind::Boardwalk || surface->kind == SurfaceKind::Rails;
        return isRaised ? PavementLevel : RoadLevel;
    }
    if (BlockAt(point, StreetWidth)) return RoadLevel;
    // Slightly below the water's surface, at -0.64. A point exactly on the edge counts as land.
    return DistanceFromWater(point) < 0 ? WaterLevel - 0.04f : LandLevel;
}

}  // namespace Velmora
