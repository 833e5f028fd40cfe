#pragma once

#include "engine/scene/component.h"

namespace Velmora {

class CanvasGroup;

// Goods take no touch while a purchase is celebrated and a moment longer, nor after they have moved: a tap that was
// meant for the celebration, or for another card, mustn't buy what lies under the finger by then. Who goes on tapping
// prolongs the rest, but not for ever: by then the tap is meant. Gifts needn't rest.
class RestAfterPurchase : public Component {
public:
    void OnUpdate() override;
    void Begin();

    static void Describe(Description& rest);

private:
    void HearTapsOnGifts();
    void ShowRest(float opacity);

    Ref<CanvasGroup> goods;
    float seconds = 1.5f, secondsAfterTouch = 0.8f, mostSeconds = 3;
    float restingOpacity = 0.4f;  // of the buy buttons, but not on gifts

    float secondsLeft = 0, secondsRested = 0;
};

}  // namespace Velmora
