#pragma once

#include "core/messaging/communicator_behaviour.h"
#include "engine/animation/tween.h"

namespace Velmora {

// Fades the overlay of all tiles and buildings in while the player places or selects, and out afterwards.
class ShaderVisualController : public CommunicatorBehaviour {
public:
    void OnCreated() override;
    void OnDestroyed() override;

    static void Describe(Description& controller);

private:
    void SetupCommunicatorCallback() override;
    void SetActivationCount(int count);
    void FadeTo(float alpha);
    float GridAlpha() const { return gridAlpha; }
    void SetGridAlpha(float alpha);

    float fadeDuration = 0.5f;
    float visibleAlpha = 1;
    float hiddenAlpha = 0;

    float gridAlpha = 0;
    Tween gridFadeTween;
    int gridActivationCount = 0;
    bool hasEnteredBuildingSelection = false;
};

}  // namespace Velmora
