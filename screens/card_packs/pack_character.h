#pragma once

#include "engine/animation/animator.h"

namespace Velmora {

// The pack is the character of its ceremony. These stand beside its animator ("Packs/Stage").

class CardPackOpeningCharacterAnimator : public Component {
public:
    void PlayShootCardAnim() { GetAnimator().SetTrigger(triggerFireCard); }
    void PlayCardReaction() { GetAnimator().SetTrigger(triggerDoCardReaction); }
    void SetExitCeremonyTrigger() { GetAnimator().SetTrigger(triggerExitCeremony); }
    void ForceIdleState();
    void BurstNow();  // if it is still closed

    static void Describe(Description& character);

private:
    Animator& GetAnimator() const;

    std::string triggerFireCard = "FireCard", triggerDoCardReaction = "DoCardReaction",
                triggerExitCeremony = "ExitCeremony", triggerBurst = "Burst";
    std::string idleState = "CardPackCeremonyHold";
};

// For the events of its clips.
class CardPackOpeningCharacterSound : public Component {
public:
    void PlaySpinReset();
    void PlayGunShot();
    void PlayGunChargingUp();
    void PlaySlide();

    static void Describe(Description& sound);

private:
    std::string spinReset, gunShot, gunChargingUp, slide;
};

// Lets the ceremony go on when its state is entered.
class CardPackForwardToNextStep : public StateBehaviour {
    void OnStateEntered(Animator& animator) override;
};

}  // namespace Velmora
