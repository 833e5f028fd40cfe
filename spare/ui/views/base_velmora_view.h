#pragma once

#include "core/states/sequential_state_machine.h"
#include "ui/views/base_view.h"

namespace Velmora {

// A view that walks through the phases of an enumeration, one a frame, and gets UpdateView in each frame after
// the last one. Restarting the machine walks through them again.
template <class TState>
class BaseVelmoraView : public BaseCommunicatorView, public ISequentialStateMachineOwner<TState> {
public:
    void BeforeCreated() override {
        BaseCommunicatorView::BeforeCreated();
        PrepareInit();
    }
    void OnUpdate() override {
        stateMachine.Advance();
        if (!stateMachine.IsRunning()) UpdateView();
    }

protected:
    SequentialStateMachine<TState>& StateMachine() { return stateMachine; }
    virtual void PrepareInit() {}
    virtual void UpdateView() = 0;

private:
    SequentialStateMachine<TState> stateMachine{*this};
};

}  // namespace Velmora
