#pragma once

#include "core/messaging/notice_broadcaster.h"
#include "core/states/finite_state_machine.h"
#include "core/time/time_out_ticker.h"

namespace Velmora {

// Waits for a trigger.
template <class TTrigger>
class EmptyState : public FiniteState<TTrigger> {};

// A state that is a machine itself. Its inner machine begins anew whenever it becomes active; triggers reach
// first its own ways out, then the inner state:
//
//   auto& build = screens.Add<ContainerState<ScreenTrigger>>();
//   auto& menu = build.Add<MenuState>();
//   auto& card = build.Add<CardState>();
template <class TTrigger>
class ContainerState : public FiniteState<TTrigger> {
public:
    template <std::derived_from<FiniteState<TTrigger>> T, class... Arguments>
    T& Add(Arguments&&... arguments) {
        return stateMachine.template Add<T>(std::forward<Arguments>(arguments)...);
    }
    void Remove(FiniteState<TTrigger>& state) { stateMachine.Remove(state); }
    const FiniteStateMachine<TTrigger>& StateMachine() const { return stateMachine; }

    void Trigger(const TTrigger& trigger) override {
        FiniteState<TTrigger>::Trigger(trigger);
        stateMachine.Trigger(trigger);
    }

protected:
    void Begin() override { stateMachine.Restart(); }
    void Execute() override { stateMachine.Advance(); }
    void End() override { stateMachine.Restart(); }
    // Switching ends the inner state; if this state stays active, its inner machine begins anew.
    void SetEnabled(bool value) override {
        if (value == this->Enabled()) return;
        End();
        FiniteState<TTrigger>::SetEnabled(value);
    }

private:
    FiniteStateMachine<TTrigger> stateMachine;
};

// Broadcasts a notice when it begins and gives the receivers some time to react.
template <class TTrigger, class TNotice>
class NoticeState : public FiniteState<TTrigger> {
public:
    // A time-out of n is over at the execution n + 2, counting the one that comes with the beginning.
    NoticeState(MessageCommunicator& communicator, int timeOut)
        : timeOutTicker(timeOut), noticeBroadcaster(communicator) {}

protected:
    void Begin() override {
        timeOutTicker.Begin();
        noticeBroadcaster.Broadcast();
    }
    void Execute() override {
        if (timeOutTicker.CanTrigger()) TimeOutTriggered();
    }
    // Called at each execution from then on; usually triggers the way out.
    virtual void TimeOutTriggered() = 0;

private:
    TimeOutTicker timeOutTicker;
    NoticeBroadcaster<TNotice> noticeBroadcaster;
};

// Works on the service that owns the machine.
template <class TTrigger, class TService>
class ServiceState : public FiniteState<TTrigger> {
protected:
    explicit ServiceState(TService& service) : service(service) {}
    TService& service;
};

// Takes part in a machine and leaves at its first execution, when TriggerNextState fires the next trigger.
template <class TTrigger>
class SynchronousToggleState : public FiniteState<TTrigger> {
protected:
    void Execute() override { TriggerNextState(); }
    virtual void TriggerNextState() = 0;
};

}  // namespace Velmora
