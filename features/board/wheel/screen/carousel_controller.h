#pragma once

#include <memory>
#include <vector>

#include "features/board/wheel/screen/stillyard_card.h"

namespace Velmora {

class Animator;
class ParticleSystem;
struct StillyardSettings;

// The day's cards as a ring seen from the front. It turns, brakes to near the won card, glides onto it, and presents a copy. Angles are radians; steps return whether they are done.
class CarouselController final : public Component {
public:
    using Cards = std::vector<std::unique_ptr<CardProxy>>;

    void Init(std::shared_ptr<const StillyardSettings> settings, UiRect& presentationCardParent,
              ParticleSystem& wind);
    void AddCard(const CardFactory& factory, const std::shared_ptr<GameEntity>& entity, int cityLevel);
    void InitDone();  // spreads the cards in a random order and pops open
    void DropCards();
    const Cards& CardInstances() const { return cardInstances; }  // from the back to the front
    const CardProxy* RewardProxy() const { return rewardProxy.get(); }
    ParticleSystem& FlipperSparks() const { return *flipperSparks; }

    void InitSpin();
    void SpinAtSpeed(float seconds);
    void InitBrakes(int rewardIndex);
    bool SpinBrake(float seconds);
    void InitCenterReward(int rewardIndex);
    bool CenterReward(float seconds);
    void InitPresentReward(int rewardIndex, int cityLevel);
    bool PresentReward(float seconds);
    void ClearReward() { rewardProxy.reset(); }

    static void Describe(Description& carousel);

private:
    const CardProxy& CardOf(int cardIndex) const;
    float CardRadianOffset() const;
    float FullSpeed() const;
    void Spin(float seconds);
    void ApplyRotation();
    void UpdateFlipper();
    void HoldFlipper(float blend);
    void CenterFlipper(float amount) { HoldFlipper(amount * flipperCenterOffset); }
    void StopFlipper() { HoldFlipper(0); }

    Ref<UiRect> cardParent, flipperRoot, presentationCardParent;
    Ref<Animator> flipperAnimator;
    Ref<ParticleSystem> flipperSparks, wind;
    std::shared_ptr<const StillyardSettings> settings;
    Cards cardInstances;
    std::unique_ptr<CardProxy> rewardProxy;

    float windEmissionRate = 1;
    float previousSpinSpeed = 0, currentSpinSpeed = 0, currentRotation = 0;
    float brakeForce = 0, brakeDestination = 0, brakeDistance = 0, brakingDistance = 0;
    float syncTimer = 0, syncStart = 0, syncDestination = 0;
    float presentTimer = 0;
    float offsetToZero = 0;  // the share of the way from one card to the next
    float flipperBlend = 0, flipperCenterOffset = 0;
    bool isFlipperForward = false;
};

}  // namespace Velmora
