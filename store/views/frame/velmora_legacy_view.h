/*
 * Declares the view that carries a store screen, with the data and the input blocker it holds for
 * it between initialization and transition.
 */
#pragma once

#include "store/views/frame/view_controller.h"
#include "ui/views/base_view.h"
#include "ui/views/view_data.h"

namespace Velmora {

class IInputBlockerProxy;

// Makes a screen of the store a view of the game.
class VelmoraLegacyView : public BaseCommunicatorView, public IViewDataReceiver<VelmoraBaseViewData> {
public:
    // Has to come before Initialize, which passes the bridge data on from this copy.
    void SetViewData(const VelmoraBaseViewData& data) override { viewData = data; }
    void Initialize(ViewActionComplete onInitializationComplete) override;
    void TransitionIn() override;
    void OnAndroidBackButtonPressed(bool isTutorialRunning) override;
    void OnDestroyed() override;
    void CloseView() { Close(); }

    static void Describe(Description& view);

private:
    void SetupCommunicatorCallback() override;

    std::string openAudioEvent;
    Ref<BaseViewController> bridgeViewController;

    VelmoraBaseViewData viewData;
    Ref<IInputBlockerProxy> inputBlocker;
    // Waits for the input blocker and is emptied when it is called.
    ViewActionComplete onBlockerReceived;
};

}  // namespace Velmora
