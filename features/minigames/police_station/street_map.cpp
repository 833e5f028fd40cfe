/*
 * Paints the board and the lines upon it. StreetMap derives its grid from its rectangle and the
 * cell size, then draws from the ground up. RoutePicture keeps what Init and Show hand it; once
 * its line is complete, OnUpdate advances the chase and the flashing, and PaintStrokes draws the
 * state reached. In both, later shapes cover earlier ones, so the order of the calls matters.
 */
#include "features/minigames/police_station/street_map.h"

#include "engine/app/application.h"
#include "engine/graphics/shapes/palette.h"
#include "engine/ui/field_kinds.h"
#include "engine/ui/ui_rect.h"

namespace Velmora {

namespace {

constexpr Color Road = Color::FromHex(0x3A4166), Pavement = Color::FromHex(0x59628F);
constexpr float CellsPerSecond = 11;

}  // namespace

void StreetMap::PaintStrokes() {
    const Rect area = GetRect().LocalRect();
    // Rounded, since the division may land slightly beside the whole number of cells.
    const Vector2Int cells(glm::round(area.size / cellSize));
    const auto corner = [&](int x, int y) { return area.position + Vector2(x, y) * cellSize; };
    Picture("Panel", area.Center(), area.size + 14.0f, Pavement);
    Picture("Panel", area.Center(), area.size, Road);
    const float dash = cellSize * 0.13f, half = cellSize / 2;
    const Color paint = White.WithAlpha(0.22f);
    for (int x = 0; x < cells.x; ++x) {
        for (int y = 0; y < cells.y; ++y) {
            const Vector2 at = corner(x, y);
            Dot(at + half, cellSize * 0.09f, paint);
            // A short dash across the border to the cell on the left; the first column has no such
            // neighbour.
            if (x > 0) Stroke({at + Vector2(-dash, half), at + Vector2(dash, half)}, 3, paint);
            if (y > 0) Stroke({at + Vector2(half, -dash), at + Vector2(half, dash)}, 3, paint);
            // Blocks sit on the inner corners, where four cells meet, so 6 by 4 cells get 5 * 3 =
            // 15. The look depends only on the position, so a redraw doesn't reshuffle the town.
            if (x > 0 && y > 0) PaintBlock(at, x * x * 3 + y * 5 + x * y);
        }
    }
}

// Dim, so that the routes stand out.
void StreetMap::PaintBlock(const Vector2& middle, int look) {
    constexpr Color Roofs[] = {Palette::Terracotta, Palette::Lilac, Palette::Sand, Palette::Sky};
    Picture("SmallPanel", middle, Vector2(cellSize * 0.44f), Pavement);
    const bool isPark = look % 7 < 2;
    Picture(isPark ? "MapPark" : "MapRoof", middle, Vector2(cellSize * 0.38f),
            Lerp(isPark ? Palette::Leaf : Roofs[look / 2 % 4], Pavement, 0.35f));
}

void StreetMap::Describe(Description& map) {
    Graphic::Describe(map);
    map.Add<&StreetMap::cellSize>();
}

void RoutePicture::Init(const Color& lineColor, float cell, const Vector2& carPlace,
                        const Vector2& robberPlace) {
    tone = lineColor;
    cellSize = cell;
    car = carPlace;
    robber = robberPlace;
    // Clears the line and the progress left from an earlier use of the picture.
    Show({}, false, false);
}

void RoutePicture::Show(const Polyline& line, bool complete, bool held) {
    points = line;
    isComplete = complete;
    isHeld = held;
    // Progress is kept while the line stays complete, because the board calls Show for every line
    // after each change and the chase would otherwise start over.
    if (!isComplete) driven = 0;
    Redraw();
}

void RoutePicture::OnUpdate() {
    if (!isComplete) return;
    const Clock& clock = Application::Current().GetClock();
    // The share is divided by the number of points, so the car's pace doesn't depend on the
    // length: 22 points at 11 cells per second take two seconds.
    const float step =
        static_cast<float>(clock.DeltaTime()) * CellsPerSecond / static_cast<float>(points.size());
    Change(driven, std::min(driven + step, 1.0f));
    // Changes colour every quarter of a second, and goes on after the car has arrived, for the
    // glow around the caught robber.
    Change(isRedFlash, glm::fract(clock.Time() * 2) < 0.5);
}

void RoutePicture::PaintStrokes() {
    const Polyline path = WithRoundCorners(points, cellSize * 0.46f);
    const float width = cellSize * 0.3f;
    if (isComplete) Halo(path, width * 2.2f, tone.WithAlpha(0.6f));
    Stroke(path, width, tone);
    if (!path.empty()) Dot(path.back(), isHeld ? width * 1.6f : width, tone);
    if (isComplete) Stroke(path, width * 0.3f, Lightened(tone, 0.6f));

    const float size = cellSize * (isHeld && !isComplete ? 0.9f : 0.8f);
    const bool isCaught = isComplete && driven >= 1;
    if (isCaught)
        Picture("Glow", robber, Vector2(cellSize * 1.5f), isRedFlash ? Palette::Stop : Palette::Sky);
    // The badge takes the car's place at the start, as the car itself is then on its way in
    // PaintChase.
    PaintMarker(car, isComplete ? "PoliceBadge" : "PatrolCar", size);
    PaintMarker(robber, isCaught ? "CaughtRobber" : "Robber", size);
    if (isComplete && !isCaught && !path.empty()) PaintChase(path);
}

void RoutePicture::PaintMarker(const Vector2& place, const std::string& sprite, float size) {
    // The slightly smaller disc on top leaves a thin white rim.
    Dot(place, size, White);
    Dot(place, size * 0.93f, tone);
    Picture(sprite, place, Vector2(size * 0.72f));
}

void RoutePicture::PaintChase(Polyline path) {
    // The line may have been drawn from the robber's end, but the car has to set out from its own.
    // The exact comparison relies on both places coming from the same PlaceOf calculation.
    if (path.front() != car) std::ranges::reverse(path);
    const Vector2 place = BeginningOf(path, driven).back();
    Picture("Glow", place, Vector2(cellSize * 1.4f), isRedFlash ? Palette::Stop : Palette::Sky);
    Picture("PatrolCar", place, Vector2(cellSize * 0.7f));
}

void RoutePicture::Describe(Description& route) {
    using Self = RoutePicture;
    Graphic::Describe(route);
    route.Add<&Self::tone, &Self::cellSize, &Self::car, &Self::robber, &Self::points, &Self::isComplete>();
}

}  // namespace Velmora
