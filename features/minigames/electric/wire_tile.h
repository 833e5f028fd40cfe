#pragma once

#include "features/minigames/electric/wire_puzzle.h"
#include "features/minigames/kit/stroke_graphic.h"

namespace Velmora {

// The picture of a tile: its plate, its wires with the current that crackles in them, a battery or a bulb.
class WireTile : public StrokeGraphic {
public:
    static constexpr float Size = 240;

    void Show(const WirePuzzle::Tile& shown);

    void OnLoaded() override;
    void OnUpdate() override;
    static void Describe(Description& picture);

private:
    void PaintStrokes() override;
    void PaintPlate();
    void PaintWire(const Wire& wire);
    void PaintCurrent(const Polyline& path);

    // For pictures in the help.
    ElectricTileType tileType = ElectricTileType::Movable;
    std::string wireCode;
    bool isLit = false;

    WirePuzzle::Tile tile;
    int flicker = 0;  // the seed of the current's shape
};

}  // namespace Velmora
