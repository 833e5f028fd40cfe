#pragma once

#include <vector>

#include "engine/maths/color.h"
#include "engine/routine/routine.h"
#include "engine/scene/component.h"
#include "engine/ui/sprites.h"

namespace Velmora {

class Animator;
class FlyingPropVisual;
class Image;
class TrailRenderer;
class UiRect;

struct RandomBill {
    static void Describe(Description& bill);

    Sprite billSprite;
    Color trail;
};

// One piece of collected money.
class RandomizedBillVisual : public Component {
public:
    static constexpr float MAXIMUM_DURATION = 5;

    void RandomizeBill();
    void Animate(const UiRect& destination);  // leaves its parent and flies there
    FlyingPropVisual& Flight() const { return *flyingPropVisual; }

    static void Describe(Description& visual);

private:
    std::vector<RandomBill> randomBills;
    Ref<Image> bill;
    Ref<TrailRenderer> trail;
    Ref<FlyingPropVisual> flyingPropVisual;  // disabled until it sets off
};

// Money bursts out of a place, and flies to a counter piece by piece. It goes with its last piece.
class MoneyCollectAnimation : public Component {
public:
    static constexpr double DELAY = 0.1;  // between two pieces

    void StartAnimation(Ref<UiRect> counter);
    void OnBillsSpread();  // called by the clip

    static void Describe(Description& animation);

private:
    Routine SendBills();

    Ref<Animator> animator;
    std::vector<Ref<RandomizedBillVisual>> randomizedBillVisuals;
    std::string triggerCollect = "Collect";
    Ref<UiRect> destination;
};

}  // namespace Velmora
