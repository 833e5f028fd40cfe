#pragma once

#include <deque>

#include "features/minigames/core/base_minigame_facade.h"
#include "features/minigames/kit/minigame_timer.h"
#include "features/minigames/kit/scene_object_pool.h"

namespace Velmora {

class Button;
class Label;
class PageContainer;
struct PageContentBook;

// A game on the bare framework, without the shared flow and without a host: ./play --scene ExampleMinigame

class ExampleMinigameSave : public BasicMinigameSave {};
class ExampleMinigameFacade : public MinigameFacadeFor<ExampleMinigameSave> {};

// Rocks and spouts balls while the game runs.
class Geyser : public Component {
public:
    void Restart();
    void BehaviourUpdate(double time);  // since the start of play

    void OnCreated() override;
    static void Describe(Description& geyser);

private:
    struct Ball {
        Ref<SceneObject> object;
        double birthTime;
    };

    std::shared_ptr<Template> ballTemplate;
    double spawnFrequency = 0.2, lifeDuration = 1;
    float ballSpeed = 4;                                // units for each update
    float oscillationSpeed = 2, oscillationAngle = 20;  // radians a second; degrees

    SceneObjectPool ballPool;
    std::deque<Ball> balls;  // the oldest first
    double timeOfLastSpawn = 0;
};

class ExampleGameController : public MinigameController {
public:
    void Initialize() override;
    void Play() override;
    void Stop() override;
    void Pause() override { isRunning = false; }
    void Resume() override { isRunning = true; }
    void Help() override;
    void ForceLoss() override;
    void ExtendPlay() override;

    void OnUpdate() override;
    static void Describe(Description& game);

private:
    void Lose();
    void ShowTime();

    Ref<Geyser> geyser;
    Ref<Button> exitButton, helpButton, winButton, playAgainButton, loseButton;
    Ref<Label> timerLabel;
    Ref<PageContainer> helpPageContainer;
    std::shared_ptr<PageContentBook> helpPageContentBook;
    double duration = 60;
    int extendPlayTime = 30;

    MinigameTimer timer;
    bool isRunning = false;
    double elapsedTime = 0;
};

}  // namespace Velmora
