#pragma once

#include "spare/store/framework/time/time_manager.h"

namespace Velmora {

// A countdown that the time manager ticks. One tick ends one loop at most, and the next begins at full length.
class FrameworkTimer : public ITimer, public std::enable_shared_from_this<FrameworkTimer> {
public:
    static constexpr int LOOP_FOREVER = -1;

    static std::shared_ptr<FrameworkTimer> Start(double seconds, std::function<void()> onComplete,
                                                 int loops = 1, std::function<void()> onLoopComplete = {});

    // Told the seconds that remain; the frame's length if it loops for ever.
    std::function<void(double)> onTick;
    std::function<void()> onComplete;

    double Length() const { return length; }
    double TimeRemaining() const { return timeRemaining; }
    double TimeRemainingNormalized() const { return length > 0 ? timeRemaining / length : 0; }
    bool IsActive() const { return isActive; }
    bool IsComplete() const { return isComplete; }

    void Pause() { isActive = false; }
    void Resume() { isActive = true; }
    void Stop();  // and back to its start
    void Restart();
    void CompleteLoop();
    void Clear();  // stops it and drops its callbacks
    void SetPausable();
    void EnableTimeCheats() { affectedByTimeCheats = true; }
    void CheatedTick(double deltaTime);
    void Tick(double deltaTime) override;

private:
    void Activate();
    void Deactivate();

    std::function<void()> onLoopComplete;
    double length = 0, timeRemaining = 0;
    int totalLoops = 1, loopCount = 0;
    bool isActive = false, isComplete = false, shouldComplete = true;
    bool isGlobalPausable = false, affectedByTimeCheats = false;
};

}  // namespace Velmora
