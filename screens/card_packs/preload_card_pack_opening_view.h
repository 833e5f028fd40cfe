#pragma once

#include "ui/views/base_view.h"

namespace Velmora {

inline constexpr std::string_view CARD_PACK_OPENING_SCENE = "CardPackOpeningCeremony";

// Loads the scene in which packs are opened, and tells it how many were announced. It shows nothing, and keeps the
// back key from the views below.
class PreloadCardPackOpeningView : public BaseCommunicatorView, public IViewDataReceiver<int> {
public:
    void SetViewData(const int& count) override { numCardPacks = count; }
    void OnAndroidBackButtonPressed(bool) override {}
    void OnCreated() override;

private:
    void SetupCommunicatorCallback() override;

    int numCardPacks = 0;
};

}  // namespace Velmora
