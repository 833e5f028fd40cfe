#pragma once

#include <cstdint>

#include "core/ids/unique_id.h"
#include "engine/base/ref.h"
#include "engine/maths/vector.h"
#include "messages/gameplay.h"

namespace Velmora {

class SceneObject;

// Four ways to keep touches away, from the highest to the lowest place among the layers.

// --- a short pause of everything but dialogs, while a screen or a mode changes ---

enum class UiInputPauseDuration { Default, HalfSecond, OneSecond, ThreeSeconds, Custom };  // Default: 0.25 s

class IUiInputPauseOwner {
public:
    virtual bool InputPaused() const = 0;

protected:
    ~IUiInputPauseOwner() = default;
};

// Never shortens a pause that runs.
struct ScheduleUiInputPause : DirectMessage {
    UiInputPauseDuration duration = UiInputPauseDuration::Default;
    float customTime = 0;  // seconds

    // These send it synchronously.
    static void Schedule(UiInputPauseDuration duration = UiInputPauseDuration::Default);
    static void Schedule(float customTime);

    static Ref<IUiInputPauseOwner>& CurrentOwner();
    static bool IsPauseOccurring();
};

// --- the input blocker: all below the tutorial's view, but for its windows ---

// Calls aren't counted: one Unblock ends any number of Blocks.
class IInputBlockerProxy {
public:
    virtual void Block() = 0;
    virtual void Unblock() = 0;

protected:
    ~IInputBlockerProxy() = default;
};
struct GetInputBlockerProxyResponse : ResponseMessage {
    Ref<IInputBlockerProxy> proxy;
};
struct GetInputBlockerProxyRequest : RequestMessageFor<GetInputBlockerProxyResponse> {};
struct InputBlockerInstantiated : BroadcastMessage {
    Ref<IInputBlockerProxy> proxy;
};

// The tutorials' own switch, beside that of the proxy. Both messages close all windows.
struct DisableAllInputsMessage : DirectMessage {};
struct EnableAllInputsMessage : DirectMessage {};
// A tap met the blocker.
struct TapWasBlocked : BroadcastMessage {
    Vector2 place{0, 0};  // in pixels from the bottom left
};
// While it is hidden it blocks nothing, whoever asks.
struct ShowInputBlockerMessage : DirectMessage {};
struct HideInputBlockerMessage : DirectMessage {};

// A window lets touches through to its target, and follows it. Over an element of the interface it has that
// element's size; over anything else a fifth of the screen's height, changed by offset and size in pixels.
using InputWindowId = std::int32_t;
struct CreateInputWindowResponse : ResponseMessage {
    InputWindowId inputWindowID = 0;
};
struct CreateInputWindowRequest : RequestMessageFor<CreateInputWindowResponse> {
    Ref<SceneObject> transform;
    Vector3 offset{0, 0, 0};
    Vector2 size{0, 0};
};
struct RemoveInputWindowMessage : DirectMessage {
    InputWindowId inputWindowID = 0;
};

struct HighlightUIElementMessage : GameplayMessage {
    UniqueId uniqueId;
    Ref<SceneObject> targetElement;
};
struct RemoveHighlightUIElementMessage : GameplayMessage {
    UniqueId uniqueId;
    Ref<SceneObject> targetElement;
};

// --- the ceremony blocker: all below the layer Ceremonies ---

class ICeremonyInputBlockerProxy {
public:
    virtual void ActivateBlocker() = 0;
    virtual void DeactivateBlocker() = 0;
    virtual void DeactivateBlockerIfNoActiveCeremony() = 0;

protected:
    ~ICeremonyInputBlockerProxy() = default;
};

// These do nothing while there is no blocker.
namespace CeremonyInputBlockerProxy {
Ref<ICeremonyInputBlockerProxy>& ProxyInstance();
void ActivateBlocker();
void DeactivateBlocker();
void DeactivateBlockerIfNoActiveCeremony();
}  // namespace CeremonyInputBlockerProxy

// --- the gameplay blocker: the HUD and the city ---

class IGameplayBlocker {
public:
    virtual void KeepAlive() = 0;  // blocks for about a quarter of a second from now

protected:
    ~IGameplayBlocker() = default;
};
struct GetGameplayBlockerResponse : ResponseMessage {
    Ref<IGameplayBlocker> blocker;
};
struct GetGameplayBlockerRequest : RequestMessageFor<GetGameplayBlockerResponse> {};
struct KeepGameplayBlockerAlive : DirectMessage {};

}  // namespace Velmora
