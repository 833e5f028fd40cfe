#pragma once

#include <vector>

#include "engine/animation/curve.h"
#include "engine/effects/flat_shape.h"
#include "engine/graphics/mesh.h"
#include "engine/maths/random.h"

namespace Velmora {

enum class EmissionShape {
    Point,
    Circle,  // lying flat; in the interface as it is seen
    Sphere,
    Box,
    Mesh,  // from anywhere on its surface
};

// An effect of many small pieces: dust, coins, confetti. content/assets/Effects/ has some to start from.
//
// Lengths are in units of its object, so a scaled effect looks the same in large. Pairs of numbers are a
// range from which each piece gets a value of its own; one number stands for both. Without a window nothing
// is computed, but it lasts as long.
class ParticleSystem : public FlatShape {
public:
    // When it emits
    float duration = 1;
    bool loops = false;
    bool playsWhenShown = true;
    bool removesItself = false;  // destroys its object when it and all effects below have ended
    // How many
    float rate = 0;  // a second
    float rateFactor = 1;
    bool emits = true;
    Vector2 burst{0, 0};  // all at once when it begins, and again in each loop
    int maxCount = 500;   // at a time
    // Where they begin
    EmissionShape shape = EmissionShape::Point;
    Vector3 shapeSize{1, 1, 1};
    std::shared_ptr<Mesh> mesh;
    // How they move
    Vector3 direction{0, 1, 0};
    float spread = 0;  // how far they may stray from the direction, in degrees
    Vector2 speed{0, 0};
    Vector2 outwards{0, 0};  // speed away from the middle of the shape
    float gravity = 0;       // downwards; smoke rises with a negative one
    float drag = 0;          // share of the speed that is lost in a second, roughly
    float sway = 0;          // to both sides, as leaves fall
    bool follows = false;    // pieces go where the object goes
    // How they look
    Vector2 life{1, 1};  // in seconds
    Vector2 size{0.2f, 0.2f};
    float proportion = 1;  // height by width
    Curve sizeOverLife = Curve::Constant(1);
    Curve opacityOverLife = Curve::Constant(1);
    std::vector<Color> colors;  // each piece gets one of them; none is white
    Vector2 angle{0, 0};
    Vector2 spin{0, 0};  // degrees a second
    float tumble = 0;    // turns a second in which a piece shows its edge, as paper does
    float stretch = 0;   // longer by the way of so many seconds, along its path

    // From the beginning; what is in the air stays there.
    void Play(bool withChildren = true);
    // No new pieces; those in the air live on.
    void Stop(bool withChildren = true);
    void Clear() { particles.clear(); }  // those in the air go at once
    // Until the last piece has gone.
    bool IsPlaying() const { return isPlaying; }
    bool IsEmitting() const { return isEmitting; }
    int Count() const { return static_cast<int>(particles.size()); }

    void OnEnabled() override;
    void OnDisabled() override;

    static void Describe(Description& system);

protected:
    void Paint(FlatPainter& painter) override;
    void Advance(double seconds) override;
    bool IsMoving() const override { return !particles.empty(); }

private:
    struct Particle {
        double born;
        float life;
        Vector3 place;  // in the world, or seen from the object
        Vector3 velocity;
        Vector3 down;  // gravity
        float size, angle, spin, phase;
        Color color;
    };
    void EmitUntil(double end);
    void Emit(double born);
    Vector3 PlaceInShape();
    Vector3 PlaceOnMesh();
    float Pick(const Vector2& range) { return random.Range(range.x, range.y); }
    void PlayAlone();
    void StopAlone();
    void PlayAsAuthored() { Play(); }
    void StopAsAuthored() { Stop(); }

    std::vector<Particle> particles;
    Random random{1};
    double time = 0;  // since Play
    double end = 0;   // of the last piece
    double due = 0;   // pieces, with the part of the next one
    int bursts = 0;   // so far
    bool isPlaying = false;
    bool isEmitting = false;
};

}  // namespace Velmora
