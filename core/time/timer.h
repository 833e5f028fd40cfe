#pragma once

#include <functional>

namespace Velmora {

// Counts down game time while its owner calls Update once a frame. It begins paused.
class Timer {
public:
    explicit Timer(double duration, std::function<void()> onTick = {}, std::function<void()> onComplete = {});

    void Update();
    void Reset() { remainingTime = span; }  // whether it is paused stays
    void Pause() { isPaused = true; }
    void Resume() { isPaused = false; }
    void End();  // now; the remaining time stays

    // Below zero by what the last frame was too long.
    double RemainingTime() const { return remainingTime; }
    void SetRemainingTime(double seconds) { remainingTime = seconds; }

private:
    std::function<void()> onComplete;
    std::function<void()> onTick;  // in every frame but the one that completes it
    bool isPaused = true;
    double span;
    double remainingTime;
};

}  // namespace Velmora
