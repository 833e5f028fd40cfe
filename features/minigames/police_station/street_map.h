#pragma once

#include "features/minigames/kit/stroke_graphic.h"

namespace Velmora {

// Streets through the middles of a grid's cells, and the roofs and parks between them. It fills its rectangle.
class StreetMap : public StrokeGraphic {
public:
    void SetCellSize(float value) { Change(cellSize, value); }

    static void Describe(Description& map);

private:
    void PaintStrokes() override;
    void PaintBlock(const Vector2& middle, int look);

    float cellSize = 100;
};

// A patrol car, a robber, and the line between them. When it is complete the car drives along it.
class RoutePicture : public StrokeGraphic {
public:
    void Init(const Color& lineColor, float cell, const Vector2& carPlace, const Vector2& robberPlace);
    void Show(const Polyline& line, bool complete, bool held);

    void OnUpdate() override;
    static void Describe(Description& route);

private:
    void PaintStrokes() override;
    void PaintMarker(const Vector2& place, const std::string& sprite, float size);
    void PaintChase(Polyline path);

    Color tone;
    float cellSize = 100;
    Vector2 car{0, 0}, robber{0, 0};
    Polyline points;
    bool isComplete = false, isHeld = false;
    float driven = 0;  // share of the line
    bool isRedFlash = false;
};

}  // namespace Velmora
