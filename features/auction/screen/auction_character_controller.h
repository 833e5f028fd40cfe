/*
 * Declares the auctioneer's controller and the component that plays his sounds. The Play methods
 * only set a trigger; sounds and hammer moves follow when the animator enters the matching state,
 * so they keep time with the animation.
 */
#pragma once

#include "ui/characters/character_animation.h"

namespace Velmora {

class CanvasGroupPanel;
class StageImage;

class AuctionCharacterSound : public Component {
public:
    void PlayHammerHit() const;
    void PlayFingerRoll() const;
    void PlayMustachePull() const;

    static void Describe(Description& sound);

private:
    // Names of audio events, posted as they are.
    std::string hammerTime, fingerRoll, mustachePull;
};

// The auctioneer. His stage is made anew each time he is shown, so what lies on it is found by its path.
class AuctionCharacterController : public CharacterStateController {
public:
    static constexpr std::string_view HAMMER_NAME = "Hammer";

    void ShowCharacter();
    void HideCharacter();
    void PlayBid() { Trigger(bidTrigger); }
    void PlayBuyout() { Trigger(buyoutTrigger); }
    void PlayPresentation() { Trigger(presentationTrigger); }
    void PlayAuctionFinished() { Trigger(soldTrigger); }

    void OnStateEnter(CharacterStates state) override;
    void SetItemInRightHand(const std::string& item) override;
    void RemoveItemInRightHand(const std::string& item) override;

    void OnUpdate() override;
    static void Describe(Description& controller);

private:
    void FindCharacter();
    void Trigger(const std::string& trigger);
    void PutHammerOn(const std::string& path);

    // Its stage can be empty, so it is checked before each search.
    Ref<StageImage> image;
    Ref<CanvasGroupPanel> panel;
    Ref<AuctionCharacterSound> sound;
    // These must match the trigger names in the animator.
    std::string bidTrigger = "Bid", buyoutTrigger = "Buyout", presentationTrigger = "Presentation",
                soldTrigger = "Sold";
    std::string hammerAnchor, characterHand;  // paths on the stage
    // Found together with the animator; the hand and the anchor are looked up anew at each move.
    Ref<SceneObject> hammer;
};

}  // namespace Velmora
