/*
 * Draws a person as one or two posed meshes chosen from the clock, with no state that advances
 * from frame to frame. Citizen is hooked into the display's collecting event while enabled; its
 * first Collect with a main camera loads the meshes and settles look and starting time.
 * CitizenHabit::Draw then reduces the time to a point in the habit's round and adds the meshes for
 * it to the list.
 */
#include "world/scenery/citizen.h"

#include "engine/app/application.h"
#include "engine/assets/assets.h"
#include "engine/assets/field_kinds.h"
#include "engine/graphics/material.h"
#include "engine/graphics/mesh.h"
#include "engine/rendering/camera.h"
#include "engine/rendering/display.h"

namespace Velmora {

namespace {

constexpr float Pi = std::numbers::pi_v<float>;
constexpr float NearDistance = 46;  // from afar one posture must do: it takes fewer draw calls

// Swings between -1 and 1, and rests at both.
float Swing(float share) {
    // The factor 1.7 cuts the tops off the sine: from a share of about 0.1 to 0.4 it stays at 1,
    // from 0.6 to 0.9 at -1.
    return std::clamp(1.7f * std::sin(2 * Pi * share), -1.0f, 1.0f);
}

// The time since the beginning of the round, as precise after days as in the first minute.
float Since(double time, float start, float round) {
    return static_cast<float>(std::fmod(time + start, static_cast<double>(round)));
}

// Turns about the upright axis first, then moves by place along the axes of home; 90 degrees take
// a front at -z to -x.
Matrix4 Turned(const Matrix4& home, const Vector3& place, float degrees) {
    const float angle = glm::radians(degrees), sine = std::sin(angle), cosine = std::cos(angle);
    return home * Matrix4({cosine, 0, -sine, 0}, {0, 1, 0, 0}, {sine, 0, cosine, 0}, Vector4(place, 1));
}

}  // namespace

CitizenMeshes LoadCitizen(int look) {
    CitizenMeshes meshes;
    for (int posture = 0; posture < CitizenPostures; ++posture) {
        meshes[posture] = Application::Current().Get<Assets>().Get<Mesh>(
            "Models/" + CitizenModel(look, static_cast<CitizenPosture>(posture)));
    }
    return meshes;
}

void CitizenHabit::Draw(RenderList& list, const CitizenMeshes& meshes, const Material& material,
                        const Matrix4& home, const Vector3& eye, double time) const {
    // Measured from home and not from where a walker has got to, so his own steps don't switch the
    // postures.
    const bool isNear = glm::distance(Vector3(home[3]), eye) < NearDistance;
    const auto add = [&](CitizenPosture posture, const Vector3& place, float degrees) {
        list.Add(DrawItem{.mesh = meshes[static_cast<int>(posture)].get(),
                          .material = &material,
                          .matrix = Turned(home, place, degrees)});
    };
    // Close up, who stands has hands too: see the model of the posture.
    const auto stand = [&](const Vector3& place, float body, float head) {
        if (!isNear) return add(CitizenPosture::Standing, place, body);
        add(CitizenPosture::Body, place, body);
        add(CitizenPosture::Head, place, body + head);
    };
    if (kind == Kind::Walks) {
        constexpr float Speed = 0.4f, Step = 0.13f, Turning = 0.5f, Bob = 0.03f;
        // With a reach of 0.6 the way takes 3 seconds and the turn half a second, so a round lasts
        // 7. At 4.5 the walker is on the way back, has covered 0.4 and is at z = -0.2.
        const float way = 2 * reach / Speed, half = way + Turning;
        const float since = Since(time, start, 2 * half);
        const bool isBack = since >= half;
        const float walked = std::min(since - (isBack ? half : 0), way) * Speed;
        const float turned = std::max(since - (isBack ? half : 0) - way, 0.0f) / Turning;
        // Each end adds 180 degrees, so the round closes at 360, the same as the 0 it begins with.
        const float steps = walked / Step, degrees = 180 * (turned + (isBack ? 1.0f : 0.0f));
        const Vector3 place(0, 0, (isBack ? -1.0f : 1.0f) * (reach - walked));
        if (turned > 0 || !isNear) return stand(place, degrees, 0);
        return add(static_cast<int>(steps) % 2 ? CitizenPosture::RightStep : CitizenPosture::LeftStep,
                   place + Up * (Bob * std::abs(std::sin(Pi * steps))), degrees);
    }
    if (kind == Kind::Jumps) {
        constexpr float Round = 3.1f, Jump = 0.4f, Jumps = 2, Height = 0.12f;
        const float since = Since(time, start, Round);
        const float height = since < Jump * Jumps ? Height * std::abs(std::sin(Pi * since / Jump)) : 0;
        return stand({0, height, 0}, 0, 0);
    }
    // Rounds of 5.3 and 13.7 seconds begin together again only after 726.1, so the two movements
    // hardly seem to repeat.
    constexpr float HeadRound = 5.3f, BodyRound = 13.7f;
    stand({0, 0, 0}, 28 * Swing(Since(time, start, BodyRound) / BodyRound),
          52 * Swing(Since(time, start, HeadRound) / HeadRound));
}

void Citizen::OnEnabled() {
    collecting = Application::Current().Get<Display>().collecting.Add(this, &Citizen::Collect);
}

void Citizen::OnDisabled() {
    Application::Current().Get<Display>().collecting.Remove(collecting);
}

void Citizen::Collect(RenderList& list) {
    const Ref<Camera> camera = Camera::Main();
    if (!camera) return;
    const Matrix4& home = GetTransform().LocalToWorld();
    // An empty first mesh means that nothing is loaded yet. Look and start follow from the
    // position at that moment and stay if the citizen moves later: x = 2 and z = 1 make place 6.3
    // and the look 18 % CitizenLooks.
    if (!meshes.front()) {
        const float place = std::abs(home[3].x * 1.7f + home[3].z * 2.9f);
        meshes = LoadCitizen(static_cast<int>(place * 3) % CitizenLooks);
        doing = {.kind = habit, .start = place};
    }
    doing.Draw(list, meshes, *paint, home, camera->GetTransform().Position(),
               Application::Current().GetClock().Time());
}

void Citizen::Describe(Description& citizen) {
    using Self = Citizen;
    citizen.Add<&Self::habit, &Self::paint>();
}

}  // namespace Velmora
