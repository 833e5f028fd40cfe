#pragma once

namespace Velmora {

// A time-out counted in calls. After Begin a time-out of n lets n + 1 calls pass, then it is over and stays
// so; -1 is over at once.
class TimeOutTicker {
public:
    TimeOutTicker(int timeOut) : timeOutDefault(timeOut), timeOut(timeOut) {}

    void Begin() { timeOut = timeOutDefault; }
    bool CanTrigger() {
        if (timeOut < 0) return true;
        --timeOut;
        return false;
    }

private:
    int timeOutDefault;
    int timeOut;
};

}  // namespace Velmora
