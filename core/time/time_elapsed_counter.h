#pragma once

#include "engine/app/application.h"

namespace Velmora {

class ITimeElapsed {
public:
    virtual ~ITimeElapsed() = default;
    virtual int SecondsElapsed() const = 0;
};

// Counts whole seconds of real time, on from those that had already passed.
class TimeElapsedCounter : public ITimeElapsed {
public:
    void Start(int secondsElapsed) {
        start = Now() - secondsElapsed;
        isRunning = true;
    }
    void Stop() { isRunning = false; }
    int SecondsElapsed() const override { return isRunning ? static_cast<int>(Now() - start) : 0; }

private:
    static double Now() { return Application::Current().GetClock().RealTime(); }
    double start = 0;
    bool isRunning = false;
};

}  // namespace Velmora
