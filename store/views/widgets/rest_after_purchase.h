#pragma once

#include "engine/maths/vector.h"
#include "engine/scene/component.h"

namespace Velmora {

class CanvasGroup;

// Goods take no touch while a purchase is celebrated and a moment longer, nor after they have moved: a tap that was
// meant for the celebration, or for another card, mustn't buy what lies under the finger by then. The moment is too short
// for a tap that was aimed at what one sees. Who goes on tapping prolongs the rest, but not for ever: by then the tap is
// meant. Gifts needn't rest, nor videos and capsules for tickets for a finger that has moved there.
class RestAfterPurchase : public Component {
public:
    void OnUpdate() override;
    void Begin();

    static void Describe(Description& rest);

private:
    void HearTapsOnGifts();
    void NotePlaceOfFinger();

    Ref<CanvasGroup> goods;
    float seconds = 0.4f, secondsAfterTouch = 0.5f, mostSeconds = 2;

    float secondsLeft = 0, secondsRested = 0;
    Vector2 placeOfFinger{0, 0};  // where it last touched the screen
};

}  // namespace Velmora
