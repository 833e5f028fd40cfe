/*
 * Paints one tile from a copy of its puzzle state: the plate, the wires, and a battery or bulb on
 * top. Show replaces the copy and asks for a redraw, while OnLoaded builds one from the tile's own
 * described fields. While a wire is lit, OnUpdate advances a flicker count that varies the bolts
 * along the wires and the bulb's glow.
 */
#include "features/minigames/electric/wire_tile.h"

#include "engine/app/application.h"
#include "engine/graphics/shapes/palette.h"
#include "engine/maths/random.h"
#include "engine/ui/field_kinds.h"

namespace Velmora {

using enum ElectricTileType;

namespace {

constexpr float FlickersPerSecond = 14;
constexpr float Reach = WireTile::Size / 2;

std::vector<Polyline> PathsOf(const Wire& wire) {
    const auto end = [&](std::size_t i) { return ScreenVectorOf(wire.entryPoints[i]) * Reach; };
    // A battery's or bulb's contact runs from the middle to its edge.
    if (wire.entryPoints.size() == 1) return {Polyline{Vector2(0), end(0)}};
    std::vector<Polyline> paths;
    // Takes the edges in pairs, so ╬ with N, S, E, W becomes two straight lines that cross.
    for (std::size_t i = 0; i + 1 < wire.entryPoints.size(); i += 2)
        paths.push_back(WithRoundCorners({end(i), Vector2(0), end(i + 1)}, 104));
    return paths;
}

}  // namespace

void WireTile::OnLoaded() {
    tile = {0, tileType, wireCode, WiresOfCode(wireCode)};
    for (Wire& wire : tile.wires) wire.isLit = isLit;
}

void WireTile::Show(const WirePuzzle::Tile& shown) {
    tile = shown;
    Redraw();
}

void WireTile::OnUpdate() {
    if (tile.IsLit())
        Change(flicker, static_cast<int>(Application::Current().GetClock().Time() * FlickersPerSecond));
}

void WireTile::PaintStrokes() {
    if (tile.tileType == Empty) return;
    PaintPlate();
    for (const Wire& wire : tile.wires) PaintWire(wire);
    if (tile.tileType == Start) Picture("Battery", {0, 0}, Vector2(176));
    if (tile.tileType != End) return;
    if (tile.IsLit())
        Picture("Glow", {0, 16}, Vector2(330.0f + static_cast<float>(flicker % 3) * 8), Palette::Yellow);
    Picture(tile.IsLit() ? "BulbOn" : "BulbOff", {0, 0}, Vector2(184));
}

void WireTile::PaintPlate() {
    if (tile.tileType == Movable) return Picture("Button", {0, 0}, Vector2(Size - 6), Palette::Teal, 1.6f);
    Picture("Panel", {0, 0}, Vector2(Size - 4), Shaded(Palette::Asphalt, 0.3f));
    Picture("Panel", {0, 0}, Vector2(Size - 16), Palette::Asphalt);
    for (const float x : {-88.0f, 88.0f}) {
        for (const float y : {-88.0f, 88.0f}) Picture("Screw", {x, y}, Vector2(34));
    }
}

void WireTile::PaintWire(const Wire& wire) {
    const Color core = wire.isLit ? Palette::Gold : Palette::Terracotta;
    const std::vector<Polyline> paths = PathsOf(wire);
    // The dark outlines of both paths come before the cores, or the second outline would cut
    // across the first core of a ╬.
    for (const Polyline& path : paths) {
        if (wire.isLit) Halo(path, 150, Palette::Yellow.WithAlpha(0.75f));
        Stroke(path, 48, wire.isLit ? Shaded(Palette::Orange, 0.2f) : Palette::Ink);
    }
    for (const Polyline& path : paths) {
        Stroke(path, 32, core);
        wire.isLit ? PaintCurrent(path) : Stroke(path, 9, Lightened(core, 0.3f));
    }
    // Covers the crossing of a ╬. The pieces of a ╗╚ are separate wires with one path each, so
    // they get no hub.
    if (paths.size() > 1) {
        Dot({0, 0}, 84, Palette::Ink);
        Dot({0, 0}, 68, wire.isLit ? Palette::Lamplight : Palette::Grey);
    }
    for (const WireDirection edge : wire.entryPoints) {
        const Vector2 out = ScreenVectorOf(edge);
        const Vector2 size = out.x != 0 ? Vector2(22, 64) : Vector2(64, 22);
        // Moved in by half its thickness of 22, so that the contact ends flush with the tile's
        // edge.
        Picture("SmallPanel", out * (Reach - 11), size, wire.isLit ? Palette::Lamplight : Palette::Stone);
    }
}

void WireTile::PaintCurrent(const Polyline& path) {
    constexpr int Bends = 9;
    // Identities are below CellCount, so tiles get different seeds within a step: flicker 2 and
    // identity 7 give 55. A repaint in the same step draws the same bolt.
    Random random(flicker * WirePuzzle::CellCount + tile.identity);
    Polyline bolt{path.front()};
    for (int i = 1; i < Bends; ++i) {
        const Vector2 stray{random.Range(-11.0f, 11.0f), random.Range(-11.0f, 11.0f)};
        // Eight points between the ends stray by up to 11 each way. The two ends stay exact, so
        // that bolts meet at the border between tiles.
        bolt.push_back(BeginningOf(path, static_cast<float>(i) / Bends).back() + stray);
    }
    bolt.push_back(path.back());
    Stroke(bolt, 9, White);
}

void WireTile::Describe(Description& picture) {
    using Self = WireTile;
    Graphic::Describe(picture);
    picture.Add<&Self::tileType, &Self::wireCode, &Self::isLit>();
}

}  // namespace Velmora
