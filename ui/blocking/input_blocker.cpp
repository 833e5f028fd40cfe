#include "ui/blocking/input_blocker.h"

#include "engine/base/guard.h"
#include "engine/input/input.h"
#include "engine/ui/image.h"
#include "engine/ui/pointer_events.h"
#include "messages/ceremonies.h"
#include "ui/views/rect_extensions.h"

namespace Velmora {

InputBlocker& InputBlocker::CreateIn(SceneObject& parent) {
    SceneObject& object = CreateStretched("InputBlocker", parent);
    object.Add<Image>().SetOpacity(0);
    object.Add<CatchesTouches>();
    return object.Add<InputBlocker>();
}

void InputBlocker::SetupCommunicatorCallback() {
    On<GetInputBlockerProxyRequest>([this](const auto& request) { Reply(request, {.proxy = this}); });
    On<CreateInputWindowRequest>([this](const CreateInputWindowRequest& request) {
        Reply(request,
              {.inputWindowID = inputWindows.Add(request.transform, Vector2(request.offset), request.size)});
    });
    On<EnableAllInputsMessage>([this] { SetAllInputs(ScreenBlocker::State::Disabled); });
    On<DisableAllInputsMessage>([this] { SetAllInputs(ScreenBlocker::State::Enabled); });
    On<RemoveInputWindowMessage>([this](const auto& message) { inputWindows.Remove(message.inputWindowID); });
    On<HideInputBlockerMessage>([this] { SetFlag(isHidden, true); });
    On<ShowInputBlockerMessage>([this] { SetFlag(isHidden, false); });
    // The queue blocks from the first ceremony to the last, and their views lie below this blocker.
    On<ActiveCeremonyStarted>([this] { SetFlag(isCeremonyOnScreen, true); });
    On<CompleteActiveCeremonyBroadcast>([this] { SetFlag(isCeremonyOnScreen, false); });
}

void InputBlocker::OnCreated() {
    blocker.Init(Object().Get<Image>());
    Broadcast(InputBlockerInstantiated{.proxy = this});
}

void InputBlocker::OnUpdate() {
    NoticeBlockedTaps();
    inputWindows.RemoveThoseWithoutTarget();
    blocker.UpdateBlockerDisabling();
}

// What the window's target shows beyond it can be touched too, but not the other buttons that lie there.
bool InputBlocker::IsHit(const Vector2& screenPoint, const Ref<Camera>&) {
    if (isLookingBelow || inputWindows.Contains(screenPoint)) return false;
    if (inputWindows.All().empty()) return true;
    isLookingBelow = true;
    const AtScopeEnd done([this] { isLookingBelow = false; });
    const auto below = Application::Current().Get<PointerEvents>().TopHitAt(screenPoint).object;
    return below ? !inputWindows.ReceiveTapOn(*below) : !inputWindows.ShowThingAt(screenPoint);
}

// A tap is lost when a blocker lies over the screen at its beginning or at its end.
void InputBlocker::NoticeBlockedTaps() {
    Application& application = Application::Current();
    const auto isBlocker = [](const Ref<SceneObject>& hit) { return hit && hit->Get<CatchesTouches>(); };
    for (const Touch& touch : application.Get<Input>().Touches()) {
        if (touch.phase == TouchPhase::Began) {
            PointerEvent* const press = application.Get<PointerEvents>().Find(touch.finger);
            lastPress = press ? press->Keep() : nullptr;
        } else if (touch.phase == TouchPhase::Ended && lastPress && lastPress->finger == touch.finger) {
            const std::shared_ptr<PointerEvent> tap = std::exchange(lastPress, nullptr);
            // The shortest are clicks whatever lies there in the end, and drags never are.
            const bool couldClick =
                tap->clickTarget && application.GetClock().FrameCount() - tap->pressFrame > 1;
            if (isBlocker(tap->pressedOn) || (couldClick && isBlocker(tap->hit)))
                Broadcast(TapWasBlocked{.place = tap->pressPosition});
        }
    }
}

void InputBlocker::SetAllInputs(ScreenBlocker::State state) {
    inputWindows.RemoveAll();
    blocker.SetBlockerState(Internal, state);
}

void InputBlocker::SetFlag(bool& flag, bool value) {
    flag = value;
    blocker.SetActive(!isHidden && !isCeremonyOnScreen);
}

}  // namespace Velmora
