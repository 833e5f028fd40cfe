#pragma once

#include <deque>
#include <functional>
#include <string>

#include "engine/base/ref.h"

namespace Velmora {

// What all local stand-ins of device services have in common.
class StandIn : public Tracked {
public:
    double delay = 0;               // seconds of real time until an answer; at least one frame
    bool isSilent = false;          // questions get no answer any more
    std::deque<std::string> calls;  // the last ones, such as "Show MissionReward"

protected:
    void Record(std::string call);
    // Answers fall away with the stand-in.
    void Answer(std::function<void()> answer) { AnswerAfter(delay, std::move(answer)); }
    void AnswerAfter(double seconds, std::function<void()> answer);

private:
    void AnswerAt(double time, std::function<void()> answer);
};

}  // namespace Velmora
