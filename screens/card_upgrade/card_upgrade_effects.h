#pragma once

#include <memory>
#include <string>

#include "engine/scene/component.h"

namespace Velmora {

class Material;

// A ring that spreads from the card, and then rays. It plays each time it is enabled, on the image beside it.
class CardUpgradeBackgroundGlowEffect : public Component {
public:
    struct Property {
        float startValue = 0, endValue = 0, duration = 1, startTime = 0;
        static void Describe(Description& property);
    };

    void OnEnabled() override;
    void OnUpdate() override;

    static void Describe(Description& effect);

private:
    bool Show(const char* name, const Property& property) const;  // true once it has played
    void ShowAll();

    Property ringSize{0, 1, 2, 0}, ringOpacity{1, 0, 1, 1.5f}, swipeOpacity{0, 0.3f, 1, 4};
    std::shared_ptr<Material> material;
    float elapsed = 0;
};

class CardUpgradeAudioController : public Component {
public:
    void LevelUp();

    static void Describe(Description& controller);

private:
    std::string levelUp;
};

}  // namespace Velmora
