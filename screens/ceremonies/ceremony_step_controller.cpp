/*
 * Walks a queue of borrowed step pointers, moving each into currentStep before it is run or
 * skipped.
 */
#include "screens/ceremonies/ceremony_step_controller.h"

namespace Velmora {

ICeremonyStep& CeremonyStepController::TakeNext() {
    currentStep = steps.front();
    steps.pop_front();
    return *currentStep;
}

bool CeremonyStepController::TryExecuteNextStep() {
    if (currentStep) currentStep->Clean();
    if (steps.empty()) return false;
    TakeNext().Run();
    return true;
}

void CeremonyStepController::SkipAllSteps() {
    if (currentStep) currentStep->Skip();
    while (!steps.empty()) TakeNext().Skip();
}

// If the step isn't among the waiting ones, the loop skips them all and returns with nothing
// running.
void CeremonyStepController::SkipToStep(ICeremonyStep& step) {
    if (currentStep) currentStep->Clean();
    while (!steps.empty()) {
        ICeremonyStep& next = TakeNext();
        if (&next == &step) return next.Run();
        next.Skip();
    }
}

}  // namespace Velmora
