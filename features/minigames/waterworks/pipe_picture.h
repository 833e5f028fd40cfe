#pragma once

#include "features/minigames/kit/stroke_graphic.h"
#include "features/minigames/waterworks/pipe_puzzle.h"

namespace Velmora {

Vector2 ScreenVectorOf(PipeConnection side);

// A glass pipe, and the water that runs into it from one of its ends. It swings round to its rotation.
class PipePicture : public StrokeGraphic {
public:
    static constexpr float Size = 140;

    void Show(const Pipe& pipe);
    void Turn(const Pipe& pipe);  // which spills its water

    float Fill() const { return fill; }  // from 0 to 1
    void SetFill(float value) { Change(fill, std::clamp(value, 0.0f, 1.0f)); }
    void SetInlet(PipeConnection side) { Change(inlet, side); }

    void OnUpdate() override;
    static void Describe(Description& picture);

private:
    void PaintStrokes() override;
    void PaintWater(const std::vector<Polyline>& paths);
    void PaintFitting();
    std::vector<Polyline> Paths() const;  // each in the direction of the flow
    Vector2 Outwards(PipeConnection side) const;

    PipeType pipeType = PipeType::Straight;
    int rotationCount = 0;
    PipeConnection inlet = PipeConnection::Left;
    float fill = 0;

    float lag = 0;   // quarter turns that it has still to swing
    float time = 0;  // for which the water has run
};

}  // namespace Velmora
