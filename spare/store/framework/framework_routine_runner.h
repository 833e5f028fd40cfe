#pragma once

#include <functional>

#include "engine/routine/routine.h"
#include "engine/scene/component.h"

namespace Velmora {

class FrameworkRoutineHost : public Component {};

// Runs the routines of the framework's plain objects. Its host is not the game's, so neither stops the other's
// routines. Nothing starts while the application is quitting.
namespace FrameworkRoutineRunner {

RoutineHandle RunRoutine(Routine routine);
inline void StopRoutine(RoutineHandle routine) {
    routine.Stop();
}
void StopAllRoutines();

// Calls the function after some seconds of game time.
RoutineHandle DelayedInvokation(std::function<void()> delayedFunction, double delay);

}  // namespace FrameworkRoutineRunner

}  // namespace Velmora
