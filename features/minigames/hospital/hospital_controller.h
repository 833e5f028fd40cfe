#pragma once

#include "engine/ui/image.h"
#include "engine/ui/ui_rect.h"
#include "features/minigames/core/base_minigame_facade.h"
#include "features/minigames/hospital/hospital_ward.h"
#include "features/minigames/kit/board_effects.h"
#include "features/minigames/kit/scoreboard.h"
#include "features/minigames/kit/timed_game_controller.h"

namespace Velmora {

class HospitalMinigameSave : public BasicMinigameSave {};
class HospitalMinigameFacade : public MinigameFacadeFor<HospitalMinigameSave> {};

struct HospitalDoor : Component {
    Ref<Image> symbol;
    Ref<SceneObject> highlight;
    Ref<ParticleSystemWrapper> correctEffect, incorrectEffect;

    static void Describe(Description& door);
};

struct HospitalPatient : Component {
    Ref<Image> symbol;
    Ref<SceneObject> crossImage;

    static void Describe(Description& patient);
};

// Shows the ward, and lets the first finger carry patients to doors.
class HospitalController : public TimedGameController {
public:
    LevelDataGenerator<HospitalLevelData>& Levels() override { return levels; }
    const HospitalWard& Ward() const { return ward; }
    std::string LevelLabel() override;
    SceneObject& DoorAt(int index) const { return doors.at(index)->Object(); }
    SceneObject& PatientAt(int index) const { return patients.at(index)->Object(); }

    static void Describe(Description& game);

private:
    struct Drag {
        int patient, visit;
        Vector2 place;  // in the room
        int hoveredDoor = -1;
    };

    double BuildLevel() override;
    void OnTick(double seconds) override;
    void OnStateChanged(PlayState previous) override;

    void PlaceDoors();
    void FollowFinger();
    void Drop(int patient, int door);
    void ShowWard();

    std::vector<Ref<HospitalDoor>> doors;
    std::vector<std::vector<float>> doorLayouts;  // each has its doors' places along the wall
    std::vector<Ref<HospitalPatient>> patients;
    Ref<UiRect> patientsContainer;
    Ref<SceneObject> furniture;   // along the wall; what a door needs the room of is hidden
    std::vector<Sprite> symbols;  // in the order of HospitalSymbol
    Ref<Scoreboard> scoreboard;

    NextLevelOnRepeat<HospitalLevelData> levels;
    HospitalWard ward;
    std::ptrdiff_t doorLayout = 0;
    std::optional<Drag> drag;
};

}  // namespace Velmora
