#pragma once

#include "engine/routine/routine.h"
#include "features/minigames/core/level_data_generator.h"

namespace Velmora {

class Image;
class Label;
class TimedGameController;

// For the games that are won by points. The score counts at once; what is shown follows as each floating score
// arrives.
class Scoreboard : public Component {
public:
    static constexpr int DEFAULT_POINTS_VALUE = 50;

    void Init(TimedGameController& game, int goal);
    // Gives the configuration's points for one action, and wins the game when the goal is reached.
    void Score(const Vector3& from);
    std::string PointsText() const;  // of one action
    int CurrentScore() const { return currentScore; }

    static void Describe(Description& scoreboard);

private:
    int Points() const;
    void UpdateDisplay();
    Routine Float(Ref<SceneObject> floating, int points);

    Ref<Label> scoreboardText;
    Ref<Image> bar;
    Ref<SceneObject> floatingScore;  // a template with a label
    double popDuration = 0.3, flightDuration = 0.5;

    Ref<TimedGameController> game;
    std::vector<Ref<SceneObject>> floatingScores;
    int currentScore = 0, currentDisplayedScore = 0, goalScore = 1;
};

// Where chance picks the level just played, it takes the next of the file, whatever its difficulty.
template <ILevelData TLevel>
class NextLevelOnRepeat : public LevelDataGenerator<TLevel> {
    int ChooseAmong(std::vector<int> candidates) override;
};

int DrawLevelOrNext(const std::vector<int>& candidates, int lastIndex, int levelCount);

template <ILevelData TLevel>
int NextLevelOnRepeat<TLevel>::ChooseAmong(std::vector<int> candidates) {
    return DrawLevelOrNext(candidates, this->GetLastGeneratedLevel(), this->LevelCount());
}

}  // namespace Velmora
