#pragma once

#include <vector>

#include "core/messaging/communicator_behaviour.h"
#include "messages/view_data.h"
#include "ui/views/base_view.h"
#include "ui/views/view_data.h"

namespace Velmora {

// Makes and owns one kind of what floats over the city. It hears nothing before it is initialized, and while it
// is hidden its messages wait.
class AbstractDooberHandler : public CommunicatorBehaviour {
public:
    void Initialize();  // subscribes; only the first call counts
    virtual void ShowDoobers();
    virtual void HideDoobers();
    virtual void DestroyAllDoobers() = 0;  // also called at a restart and at a change of city

    void BeforeCreated() override {}

private:
    bool isInitialized = false;
};

struct DooberHandlerByFilter {
    static void Describe(Description& entry);

    DooberFilter filter = DooberFilter::None;
    Ref<AbstractDooberHandler> handler;
};

// The layer of rent pickups and bubbles. Its data says which handlers are shown.
class DooberView : public BaseCommunicatorView, public IViewDataReceiver<DooberViewData> {
public:
    void SetViewData(const DooberViewData& data) override { dooberViewData = data; }
    void TransitionIn() override;
    bool CanReactToAndroidBackButton() const override { return false; }

    static void Describe(Description& view);

private:
    void SetupCommunicatorCallback() override;

    std::vector<DooberHandlerByFilter> dooberHandlersByFilter;
    DooberViewData dooberViewData;
};

}  // namespace Velmora
