#pragma once

#include "engine/animation/tween.h"
#include "features/minigames/electric/wire_puzzle.h"
#include "features/minigames/kit/scene_object_pool.h"

namespace Velmora {

class BoardFinger;
class ParticleSystemWrapper;
class TimedGameController;
class WireTile;

enum class ElectricAudioEvents {
    Evt_CP_ELEC_SlideWire,
    Evt_CP_ELEC_SlideWrongWire,
    Evt_CP_ELEC_ElectricityGoes,
    Evt_CP_ELEC_ElectricityStops,
    Evt_CP_ELEC_CircuitClosed,
};

// Shows the puzzle and turns drags into slides. A held tile follows the finger along the holes; a short
// drag slides it by one square when the finger lets go.
class WireBoard : public Component {
public:
    void Build(WirePuzzle& shown, TimedGameController& owner);
    void CancelDrag();
    static Vector2 PlaceOf(int cell);

    void OnCreated() override;
    static void Describe(Description& board);

private:
    struct Piece {
        Ref<WireTile> picture;
        Tween motion;
    };

    void OnPressed(Vector2 place);
    void OnMoved(Vector2 place);
    void OnLifted(Vector2 place);
    std::optional<WireDirection> HeadingOf(const Vector2& drag) const;
    void Lean(const WirePuzzle::Edge& move, float distance);
    void OnTileDragFinished(const WirePuzzle::Edge& move);
    Piece& PieceAt(int cell) { return pieces[puzzle->At(cell).identity]; }
    void Settle(int cell);
    void ShowPower();

    Ref<BoardFinger> finger;
    Ref<SceneObject> tiles, effects;
    std::shared_ptr<Template> tileTemplate, sparksTemplate, bulbLitTemplate;
    Ref<ParticleSystemWrapper> tileMoved, movementNotAllowed;
    float dragThreshold = 80;  // a third of a tile

    WirePuzzle* puzzle = nullptr;
    Ref<TimedGameController> game;
    std::array<Piece, WirePuzzle::CellCount> pieces;  // by identity
    SceneObjectPool sparksPool, bulbLitPool;
    std::optional<int> draggedCell;
    Vector2 startPosition{0, 0};  // where the finger holds the tile, if the tile lay in its square
    bool hasFollowed = false;
};

}  // namespace Velmora
