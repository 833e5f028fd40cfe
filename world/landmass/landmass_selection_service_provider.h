#pragma once

#include "core/space/layer_utils.h"
#include "services/input/input_receiver.h"
#include "world/gameplay/gameplay_service.h"

namespace Velmora {

class LandmassMarker;

class LandmassInputLayer : public ColliderInputLayer {
public:
    LandmassInputLayer() : ColliderInputLayer({LayerUtils::LAYER_LANDMASS}) {}

    int Priority() const override { return 15; }
};

// Presses markers. A finger that travels lets go of its marker and is handed down.
class LandmassSelectionInputReceiver : public InputReceiver<LandmassInputLayer> {
public:
    void ProcessInput(const InputReport& report) override;
    bool IsActive() const override { return active && isAllowed; }

    void EnableLandmassInteractions() { active = isAllowed = true; }
    void DisableLandmassInteractions() { isAllowed = false; }

private:
    Ref<LandmassMarker> selectedLandmassMarker;
    bool isAllowed = true;
};

// Markers take taps unless the player has a building in the hand.
class LandmassSelectionServiceProvider : public GameplayServiceProvider {
public:
    int Priority() const override { return 0; }
    bool ReceiveGameplayMessage(const GameplayMessage& message) override;
    void ReceiveGameplayNotice(const GameLoadingGameplayNotice&) override { Enable(); }

    void OnCreated() override { Enable(); }
    void OnDestroyed() override { receiver.SetEnabled(false); }

private:
    void Enable();

    LandmassSelectionInputReceiver receiver;
};

}  // namespace Velmora
