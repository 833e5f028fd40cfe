#include "engine/device/stand_in.h"

#include "engine/app/application.h"

namespace Velmora {

void StandIn::Record(std::string call) {
    constexpr std::size_t mostCalls = 1000;
    calls.push_back(std::move(call));
    if (calls.size() > mostCalls) calls.pop_front();
}

void StandIn::AnswerAfter(double seconds, std::function<void()> answer) {
    // isSilent counts at the moment of asking; answers already under way still come.
    if (!isSilent) AnswerAt(Application::Current().GetClock().RealTime() + seconds, std::move(answer));
}

void StandIn::AnswerAt(double time, std::function<void()> answer) {
    Application::Current().Post([self = Ref(this), time, answer = std::move(answer)] {
        if (!self) return;
        if (Application::Current().GetClock().FrameRealTime() < time)
            self->AnswerAt(time, answer);
        else
            answer();
    });
}

}  // namespace Velmora
