/*
 * Runs a small timed game in which a swinging geyser spouts pooled balls until the clock ends or a
 * button decides the result. Play resets the geyser, the timer and the elapsed time together and
 * then sets the game running. From there OnUpdate drives both the timer and the geyser. A pause
 * just stops that drive, so the geyser goes on later from where it stood.
 */
#include "features/minigames/example/debug/example_game.h"

#include "engine/app/application.h"
#include "engine/ui/field_kinds.h"
#include "ui/help/help_popups.h"

namespace Velmora {

void Geyser::OnCreated() {
    ballPool = SceneObjectPool(ballTemplate, Object());
    ballPool.CreateInstances(1);
}

void Geyser::Restart() {
    ballPool.Reset();
    balls.clear();
    // The elapsed time begins again at 0 with each Play, so the last spawn must too: left at 40,
    // it would hold back the first ball until after 40.2 seconds.
    timeOfLastSpawn = 0;
}

void Geyser::BehaviourUpdate(double time) {
    // The angle follows from the time alone. By default it swings between -20 and 20 degrees.
    GetTransform().SetLocalAngles(
        {0, 0, std::sin(oscillationSpeed * static_cast<float>(time)) * oscillationAngle});
    if (time - timeOfLastSpawn > spawnFrequency) {
        SceneObject& ball = ballPool.Acquire();
        ball.GetTransform().SetLocalPosition({0, 0, 0});
        ball.SetActive(true);
        balls.push_back({&ball, time});
        timeOfLastSpawn = time;
    }
    for (const Ball& ball : balls) {
        Transform& place = ball.object->GetTransform();
        place.SetLocalPosition(place.LocalPosition() + Up * ballSpeed);
    }
    // Balls share one lifespan and are added in order of birth, so the loop can end at the first
    // that is still young enough.
    for (; !balls.empty() && time - balls.front().birthTime > lifeDuration; balls.pop_front())
        ballPool.Recycle(*balls.front().object);
}

void Geyser::Describe(Description& geyser) {
    using Self = Geyser;
    geyser.Add<&Self::ballTemplate, &Self::spawnFrequency, &Self::lifeDuration, &Self::ballSpeed,
               &Self::oscillationSpeed, &Self::oscillationAngle>();
}

void ExampleGameController::Initialize() {
    helpPageContainer->Initialize(helpPageContentBook);
    helpPageContainer->onPanelClosed.Add(this, &ExampleGameController::Resume);
    timer.onTimerFinished.Add(this, &ExampleGameController::Lose);
    helpButton->clicked.Add(this, &ExampleGameController::Help);
    playAgainButton->clicked.Add(this, &ExampleGameController::Play);
    loseButton->clicked.Add(this, &ExampleGameController::Lose);
    winButton->clicked.Add(this, [this] {
        Stop();
        onGameWon();
    });
    exitButton->clicked.Add(this, [this] {
        Stop();
        onGameExited();
    });
}

void ExampleGameController::Play() {
    geyser->Restart();
    timer.Reset(duration);
    elapsedTime = 0;
    ShowTime();
    Resume();
}

// Every ending passes through here, so onGameOver comes before the event that names the result.
void ExampleGameController::Stop() {
    Pause();
    onGameOver();
}

void ExampleGameController::Help() {
    Pause();
    minigameSave->SetWasTutorialAlreadyOpened(true);
    helpPageContainer->Object().SetActive(true);
}

void ExampleGameController::ForceLoss() {
    Stop();
    timer.ForceEnd();
    ShowTime();
}

// ForceLoss ends the game without announcing a loss; this path, taken by the timer and the lose
// button, also raises onGameLost.
void ExampleGameController::Lose() {
    ForceLoss();
    onGameLost();
}

void ExampleGameController::ExtendPlay() {
    // The time is added before the game resumes, so that the next update already counts down from
    // the longer time.
    timer.AddTime(extendPlayTime);
    timer.UnPause();
    helpPageContainer->Object().SetActive(false);
    Resume();
}

void ExampleGameController::OnUpdate() {
    if (!isRunning) return;
    const double seconds = Application::Current().GetClock().DeltaTime();
    elapsedTime += seconds;
    timer.BehaviourUpdate(seconds);
    geyser->BehaviourUpdate(elapsedTime);
    ShowTime();
}

void ExampleGameController::ShowTime() {
    // Rounded up, so 0.2 seconds left still show as 1, and 0 appears only once the time is used
    // up.
    timerLabel->SetText(std::to_string(static_cast<int>(std::ceil(timer.TimeLeft()))));
}

void ExampleGameController::Describe(Description& game) {
    using Self = ExampleGameController;
    game.Add<&Self::geyser, &Self::exitButton, &Self::helpButton, &Self::winButton, &Self::playAgainButton,
             &Self::loseButton, &Self::timerLabel, &Self::helpPageContainer, &Self::helpPageContentBook,
             &Self::duration, &Self::extendPlayTime>();
}

}  // namespace Velmora
