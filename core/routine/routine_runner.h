#pragma once

#include <functional>

#include "core/services/service_singleton.h"
#include "engine/routine/routine.h"

namespace Velmora {

// Runs routines of plain objects, which have no component to run them on. They go on through scene loads.
class RoutineRunner : public AbstractSingleton<RoutineRunner> {
public:
    // Nothing starts while the application is quitting.
    static RoutineHandle RunRoutine(Routine routine);
    static void StopAllRoutines();

    // Calls a function after some seconds of game time.
    static RoutineHandle DelayedInvokation(std::function<void()> delayedFunction, double delay);
};

}  // namespace Velmora
