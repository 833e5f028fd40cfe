/*
 * Paints one pipe with its water, collars and fitting from a type, a rotation and a fill between 0
 * and 1. Show and Turn take over the pipe's new rotation at once, while lag holds the drawing back
 * and dies away in OnUpdate. Paths lays out the lines from the inlet, and PaintWater wets the
 * first part of each. The inlet and fill come from outside, through SetInlet and SetFill.
 */
#include "features/minigames/waterworks/pipe_picture.h"

#include "engine/app/application.h"
#include "engine/graphics/shapes/palette.h"
#include "engine/ui/field_kinds.h"

namespace Velmora {

namespace {

constexpr float Reach = PipePicture::Size / 2;
constexpr float Bore = 38;
// Per second, as an exponent: a quarter turn is down to about a ninth after 0.1 seconds and ends
// after about 0.24.
constexpr float SwingRate = 22;
constexpr int BubbleCount = 4;
constexpr Color DeepWater = Color::FromHex(0x1E9BEA);

}  // namespace

// As a unit vector with y pointing up, so Up is (0, 1) and Left (-1, 0).
Vector2 ScreenVectorOf(PipeConnection side) {
    using Side = PipeConnection;
    return Vector2((side == Side::Right) - (side == Side::Left), (side == Side::Up) - (side == Side::Down));
}

void PipePicture::Show(const Pipe& pipe) {
    pipeType = pipe.pipeType;
    rotationCount = pipe.rotationCount;
    fill = 0;
    Redraw();
}

void PipePicture::Turn(const Pipe& pipe) {
    Show(pipe);
    // Adds to what is left of an earlier swing, so quick taps do not make the pipe jump: 0.3
    // becomes 1.3.
    lag += 1;
}

void PipePicture::OnUpdate() {
    const auto seconds = static_cast<float>(Application::Current().GetClock().DeltaTime());
    // The decay alone would never reach 0, so a small rest is cut off.
    Change(lag, lag > 0.005f ? lag * std::exp(-SwingRate * seconds) : 0.0f);
    if (fill > 0) Change(time, time + seconds);
}

// Turns the side back, anticlockwise, by the lag. With a lag of 1, Left still points down, where
// that opening was before its clockwise quarter turn.
Vector2 PipePicture::Outwards(PipeConnection side) const {
    const Vector2 out = ScreenVectorOf(side);
    const float angle = glm::radians(90 * lag);
    return out * std::cos(angle) + Vector2(-out.y, out.x) * std::sin(angle);
}

std::vector<Polyline> PipePicture::Paths() const {
    std::vector<PipeConnection> sides = OpeningsOf(pipeType, rotationCount);
    // Puts the inlet first, as the water enters there. If the inlet is not an opening, as can
    // happen after a turn, the first opening serves as entry.
    std::ranges::stable_partition(sides, [&](PipeConnection side) { return side == inlet; });
    std::vector<Polyline> paths;
    if (sides.empty()) return paths;
    const Vector2 entry = Outwards(sides.front()) * Reach, middle(0);
    if (pipeType == PipeType::Start) paths.push_back({middle, entry});
    if (pipeType == PipeType::End) paths.push_back({entry, middle});
    const float bend = pipeType == PipeType::Elbow ? 54 : 0;
    // A straight pipe or an elbow gives one path, a T-shaped one two that share their entry. Tanks
    // and faucets have one opening and add nothing here.
    for (std::size_t i = 1; i < sides.size(); ++i) {
        const Polyline path{entry, middle, Outwards(sides[i]) * Reach};
        paths.push_back(bend > 0 ? WithRoundCorners(path, bend) : path);
    }
    return paths;
}

void PipePicture::PaintStrokes() {
    const std::vector<Polyline> paths = Paths();
    const auto paintTube = [&](float width, const Color& color) {
        if (pipeType != PipeType::T_Shaped) {
            for (const Polyline& path : paths) Stroke(path, width, color);
            return;
        }
        for (const PipeConnection side : OpeningsOf(pipeType, rotationCount))
            Stroke({Vector2(0), Outwards(side) * Reach}, width, color);
        Dot({0, 0}, width + 24, color);
    };
    // From wide to narrow, so that each layer leaves a rim of the one before: 56, 48, then 38.
    paintTube(Bore + 18, Palette::Navy);
    paintTube(Bore + 10, White);
    paintTube(Bore, Lightened(Palette::Grey, 0.45f));
    if (fill > 0) PaintWater(paths);
    for (const PipeConnection side : OpeningsOf(pipeType, rotationCount)) {
        const Vector2 out = Outwards(side);
        Stroke({out * (Reach - 17), out * Reach}, Bore + 32, Shaded(Palette::Orange, 0.5f));
        Stroke({out * (Reach - 14), out * (Reach - 2)}, Bore + 26, Palette::Orange);
        Stroke({out * (Reach - 12), out * (Reach - 8)}, Bore + 20, Palette::Lamplight);
    }
    PaintFitting();
}

void PipePicture::PaintWater(const std::vector<Polyline>& paths) {
    // The middle is half way along each path, so the knob fills shortly before the water gets
    // there.
    if (pipeType == PipeType::T_Shaped && fill > 0.4f) Dot({0, 0}, Bore + 24, DeepWater);
    for (const auto& [width, color] : {std::pair(Bore, DeepWater), std::pair(Bore * 0.5f, Palette::Water)}) {
        for (const Polyline& path : paths) {
            const Polyline wet = BeginningOf(path, fill);
            for (std::size_t i = 1; pipeType == PipeType::T_Shaped && i < wet.size(); ++i)
                Stroke({wet[i - 1], wet[i]}, width, color);
            if (pipeType != PipeType::T_Shaped) Stroke(wet, width, color);
            if (fill > 0.15f && fill < 0.85f) Dot(wet.back(), width, color);
        }
    }
    for (const Polyline& path : paths) {
        for (int i = 0; i < BubbleCount; ++i) {
            const auto bubble = static_cast<float>(i);
            // The bubbles keep a quarter of the path between them and take about 0.9 seconds to
            // run it. At time 0 they are at 0, 0.25, 0.5 and 0.75; with a fill of 0.6 the last is
            // not drawn.
            const float share = glm::fract(time * 1.1f + bubble / BubbleCount);
            const Vector2 sway(std::sin(time * 5 + bubble * 2.3f), std::cos(time * 4 + bubble * 3.7f));
            if (share < fill)
                Dot(BeginningOf(path, share).back() + sway * 7.0f, i % 2 == 0 ? 10 : 6,
                    White.WithAlpha(0.75f));
        }
    }
}

void PipePicture::PaintFitting() {
    if (pipeType == PipeType::Start) Picture("WaterTank", {0, 0}, Vector2(112 + 3 * std::sin(time * 7)));
    if (pipeType == PipeType::End) Picture("Faucet", {0, 0}, Vector2(112));
}

void PipePicture::Describe(Description& picture) {
    using Self = PipePicture;
    Graphic::Describe(picture);
    picture.Add<&Self::pipeType, &Self::rotationCount, &Self::inlet, &Self::fill>();
}

}  // namespace Velmora
