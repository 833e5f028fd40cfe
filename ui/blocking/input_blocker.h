#pragma once

#include "core/messaging/communicator_behaviour.h"
#include "engine/ui/hit_filter.h"
#include "engine/ui/pointer_events.h"
#include "ui/blocking/input_windows.h"
#include "ui/blocking/screen_blocker.h"

namespace Velmora {

// Marks an object that lies over the screen only to catch touches.
class CatchesTouches : public Component {};

// Catches all touches but those in its windows, with the image on its object. Tutorials work it by the messages
// of messages/input_blocking.h, screens through the proxy. It gives way while a ceremony is on the screen.
class InputBlocker : public CommunicatorBehaviour, public HitFilter, public IInputBlockerProxy {
public:
    enum BlockingSource : std::uint32_t { Internal = 1, Interface = 2 };

    // A clear image that fills the parent, with its blocker.
    static InputBlocker& CreateIn(SceneObject& parent);

    void Block() override { blocker.SetBlockerState(Interface, ScreenBlocker::State::Enabled); }
    void Unblock() override { blocker.SetBlockerState(Interface, ScreenBlocker::State::Disabled); }
    bool IsHit(const Vector2& screenPoint, const Ref<Camera>&) override;

    const ScreenBlocker& GetScreenBlocker() const { return blocker; }
    const InputWindows& Windows() const { return inputWindows; }

    void OnCreated() override;
    void OnUpdate() override;
    void OnDestroyed() override { inputWindows.RemoveAll(); }

private:
    void SetupCommunicatorCallback() override;
    void SetAllInputs(ScreenBlocker::State state);
    void SetFlag(bool& flag, bool value);
    void NoticeBlockedTaps();

    ScreenBlocker blocker;
    InputWindows inputWindows;
    std::shared_ptr<PointerEvent> lastPress;
    bool isHidden = false;
    bool isLookingBelow = false;
    bool isCeremonyOnScreen = false;
};

}  // namespace Velmora
