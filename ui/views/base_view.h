#pragma once

#include <functional>

#include "core/messaging/communicator_behaviour.h"
#include "ui/views/view_data.h"
#include "ui/views/view_registrar.h"

namespace Velmora {

// A view calls it once when a step is done: at once, or after an animation.
using ViewActionComplete = std::function<void()>;

// The component on the root of a view's template; docs/views.md has an example. Each time the view opens:
//
//   OnCreated (only the first time for a persistent view), SetViewData, Initialize, TransitionIn
//   ... TransitionOut, DestroyView, OnDestroyed (a persistent view is hidden instead)
class BaseView : public Component {
public:
    const ViewInfo& Info() const { return viewInfo; }
    ViewId ViewID() const { return viewInfo.ViewID(); }
    void SetViewInfo(const ViewInfo& info) { viewInfo = info; }

    bool IsOpen() const;  // false from the moment it begins to leave
    // Removes the view. One that a state of the UxStateManager has opened sends its exit message instead.
    void Close();

    virtual void Initialize(ViewActionComplete onInitializationComplete) { onInitializationComplete(); }
    virtual void TransitionIn() {}  // a frame on the view's object plays in by itself
    // Plays the frame out, if there is one. The layer is free once the callback has run.
    virtual void TransitionOut(ViewActionComplete onOutComplete);
    virtual void DestroyView() {}

    // False passes the back key on to the views below.
    virtual bool CanReactToAndroidBackButton() const { return true; }
    // Presses the close button of the frame, if there is one and the player could.
    virtual void OnAndroidBackButtonPressed(bool isTutorialRunning);

private:
    ViewInfo viewInfo;
};

using BaseCommunicatorView = WithCommunicator<BaseView>;

}  // namespace Velmora
