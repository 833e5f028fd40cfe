#include "ui/views/awaited_signals.h"

#include "core/log/debug_tools.h"
#include "engine/animation/director.h"

namespace Velmora {

namespace {

bool IsInTimeline(const AwaitedSignal& signal) {
    if (!signal.director || !signal.director->GetTimeline()) return false;
    return std::ranges::any_of(signal.director->GetTimeline()->tracks, [&](const Timeline::Track& track) {
        return std::ranges::find(track.signals, signal.name, &Timeline::Signal::name) != track.signals.end();
    });
}

std::string DescribeMissing(const Component& listener, const AwaitedSignal& signal) {
    const Timeline* timeline = signal.director ? signal.director->GetTimeline().get() : nullptr;
    return Format("{0} waits for the signal '{1}', which the timeline '{2}' doesn't have",
                  listener.ClassType().Name(), signal.name, timeline ? timeline->name : "none");
}

template <class Visit>
void ForEachAwaited(const SceneObject& root, const Visit& visit) {
    for (const Ref<ISignalListener>& listener : root.GetAllBelow<ISignalListener>(Include::Inactive)) {
        for (const AwaitedSignal& signal : listener->AwaitedSignals())
            visit(*listener.As<Component>(), signal);
    }
}

}  // namespace

std::vector<std::string> FindMissingSignals(const SceneObject& root) {
    std::vector<std::string> missing;
    ForEachAwaited(root, [&](const Component& listener, const AwaitedSignal& signal) {
        if (!IsInTimeline(signal)) missing.push_back(DescribeMissing(listener, signal));
    });
    return missing;
}

void ConnectAwaitedSignals(const SceneObject& root) {
    ForEachAwaited(root, [](Component& listener, const AwaitedSignal& signal) {
        if (IsInTimeline(signal)) {
            signal.director->Object().GetOrAdd<SignalReceiver>().Add(signal.name, &listener, signal.reaction);
            return;
        }
        DebugTools::LogError(DescribeMissing(listener, signal));
        if (signal.director) signal.director->stopped.Add(&listener, signal.reaction);
    });
}

}  // namespace Velmora
