#pragma once

#include <functional>

#include "engine/scene/component.h"

namespace Velmora {

// Greys a button while the player can't pay its price. It takes taps all the same: they tell what is missing.
class PriceLook : public Component {
public:
    static void Follow(SceneObject& button, std::function<bool()> canPay);

    void OnUpdate() override;
    static void Describe(Description&) {}

private:
    std::function<bool()> canPay;
};

}  // namespace Velmora
