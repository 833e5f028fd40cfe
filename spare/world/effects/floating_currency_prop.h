#pragma once

#include <array>
#include <memory>
#include <vector>

#include "engine/scene/component.h"

namespace Velmora {

class ICurrencyCollectable;
class Template;

// Bobs between the height at which it was made and twice the amplitude above it.
class SineWaveHover : public Component {
public:
    void OnCreated() override;
    void OnUpdate() override;
    static void Describe(Description& hover);

private:
    float amplitude = 0.25f;
    float period = 2;  // radians a second
    double age = 0;
    float referenceHeight = 0;
};

// A stack of up to five coins that shows how full a store of money is.
class FloatingCurrencyProp : public Component {
public:
    static constexpr float COIN_SCALE = 3;

    void UpdateCurrencyDisplay(const ICurrencyCollectable* store);
    void CoinPickupAnimation();  // the coins fly off
    int CoinCount() const { return std::max(currentCoinCount, 0); }

    void OnStart() override;
    static void Describe(Description& prop);

private:
    void ShowCoins(int count);
    SceneObject& MakeCoin(const std::string& name);

    std::shared_ptr<Template> coinBlueprint;
    std::array<float, 5> coinDisplayRatios{0.1f, 0.3f, 0.5f, 0.7f, 0.85f};
    std::vector<Ref<SceneObject>> coins;
    int currentCoinCount = -1;
};

}  // namespace Velmora
