#pragma once

#include "core/space/layer_utils.h"
#include "services/input/input_layer.h"
#include "world/gameplay/gameplay_service.h"

namespace Velmora {

// Hides the rent pickups while a building is placed or selected.
class DoobersInteractionServiceProvider : public GameplayServiceProvider {
public:
    int Priority() const override { return 0; }
    bool ReceiveGameplayMessage(const GameplayMessage& message) override;
};

// Fingers on a collider of the layer Doober. Pickups themselves are buttons.
class DooberInputLayer : public ColliderInputLayer {
public:
    DooberInputLayer() : ColliderInputLayer({LayerUtils::LAYER_DOOBER}) {}
    int Priority() const override { return 11; }
};

}  // namespace Velmora
