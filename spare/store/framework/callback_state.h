#pragma once

#include <functional>

#include "core/util/safe_invoke.h"

namespace Velmora {

class IState {
public:
    virtual ~IState() = default;
    virtual void Enter() = 0;
    virtual void Exit() = 0;
    virtual void Execute() = 0;
};

// A state made of three callbacks, each of which may be missing.
class CallbackState : public IState {
public:
    using Action = std::function<void()>;
    CallbackState(Action onEnter, Action onExecute, Action onExit)
        : onEnter(std::move(onEnter)), onExecute(std::move(onExecute)), onExit(std::move(onExit)) {}

    void Enter() override { SafeInvoke(onEnter); }
    void Exit() override { SafeInvoke(onExit); }
    void Execute() override { SafeInvoke(onExecute); }

    Action onEnter, onExecute, onExit;
};

}  // namespace Velmora
