#pragma once

#include <deque>

#include "screens/ceremonies/ceremony_communication.h"
#include "ui/views/base_view.h"
#include "ui/views/view_data.h"

namespace Velmora {

class Button;
class CanvasGroup;
class GameStoreSpecialOfferItem;

// One offer at a time over the game. It is a dialog, so it gives way while a purchase is celebrated below it.
class InterstitialsCeremonyView : public BaseCommunicatorView, public IViewDataReceiver<std::vector<int>> {
public:
    void SetViewData(const std::vector<int>& ids) override;
    void TransitionIn() override;
    void DestroyView() override { link.CompleteAndUnregisterCeremony(); }
    bool CanReactToAndroidBackButton() const override;

    static void Describe(Description& view);

private:
    void SetupCommunicatorCallback() override;
    void ShowNext();
    bool TryShow(int uid);
    void TellWhatIsLacking() const;
    void SetShown(bool isShown);

    Ref<GameStoreSpecialOfferItem> specialOfferDisplay;
    Ref<Button> closeButton;
    Ref<CanvasGroup> canvasGroup;

    std::deque<int> interstitialIds;  // still to come
    CeremonyCommunicationComponent link;
    bool isOver = false;
};

}  // namespace Velmora
