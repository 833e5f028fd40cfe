#pragma once

#include <string>

#include "engine/base/event.h"

namespace Velmora {

class ILocalization;

// A countdown that its owner advances.
class MinigameTimer {
public:
    static constexpr double IMMINENT_TIME_LOSS = 10;

    Event<> onTimerFinished;
    Event<> onImminentTimeLoss;  // once for each whole second of the last ones
    double imminentTimeLoss = IMMINENT_TIME_LOSS;

    double TimeLeft() const { return timeLeft; }
    bool IsImminent() const { return timeLeft <= imminentTimeLoss; }

    void Reset(double time);  // and run
    void BehaviourUpdate(double seconds);
    void Pause() { isActive = false; }
    void UnPause() { isActive = true; }
    void AddTime(double seconds) { timeLeft += seconds; }
    void ForceEnd();  // without onTimerFinished
    void SetImminentLossTimeLeft() { timeLeft = imminentTimeLoss; }

    // Minutes and seconds, or seconds alone; rounded down.
    static std::string Text(double time, ILocalization& localization);

private:
    double timeLeft = 0;
    bool isActive = false;
    int lastFullSecondSeen = 0;
};

}  // namespace Velmora
