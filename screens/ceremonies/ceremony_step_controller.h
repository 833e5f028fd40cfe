#pragma once

#include <deque>

namespace Velmora {

class ICeremonyStep {
public:
    virtual void Run() = 0;
    virtual void Clean() = 0;      // the next step takes over
    virtual void Skip() = 0;       // shows its end at once, whether it ran or not
    virtual void ResetStep() = 0;  // by the view, between two presentations

protected:
    ~ICeremonyStep() = default;
};

// Runs the steps of a presentation in order. The view owns the steps, and calls TryExecuteNextStep whenever one
// has finished.
class CeremonyStepController {
public:
    void AddCeremonyStep(ICeremonyStep& step) { steps.push_back(&step); }
    bool TryExecuteNextStep();  // false when the presentation is over
    void SkipAllSteps();
    void SkipToStep(ICeremonyStep& step);  // skips those before it and runs it
    bool IsQueueEmpty() const { return steps.empty(); }
    void ResetController() { currentStep = nullptr; }  // waiting steps stay

private:
    ICeremonyStep& TakeNext();

    std::deque<ICeremonyStep*> steps;
    ICeremonyStep* currentStep = nullptr;
};

}  // namespace Velmora
