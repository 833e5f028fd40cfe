#pragma once

#include <deque>

#include "engine/animation/tween.h"
#include "engine/scene/component.h"
#include "screens/card_packs/card_pack_opening_rewards.h"
#include "screens/ceremonies/ceremony_step_controller.h"

namespace Velmora {

class Button;
class CardPackOpeningCharacterAnimator;
class CardPackOpeningRevealableReward;
class LocalizedText;
class StageImage;
class Template;
class UiVisualInstance;

// The two steps before a pack's summary. A tap anywhere hurries them.

// The pack drops in, shakes and bursts. Its animator ends the step, with CardRevealAutoFire.
class CardPackOpeningUnwrapStep : public Component, public ICeremonyStep {
public:
    void Initialize(const UniqueId& pack) { packId = pack; }
    Ref<CardPackOpeningCharacterAnimator> Character() const;  // empty while the pack isn't shown

    void Run() override;
    void Clean() override;
    void Skip() override {}
    void ResetStep() override;

    static void Describe(Description& step);

private:
    void TakeColor(UiVisualInstance& picture);

    Ref<StageImage> pack;
    Ref<UiVisualInstance> packPicture;  // unseen: the model gets its colour
    Ref<Button> tapArea;
    Ref<SceneObject> hint, burstPlace;
    std::shared_ptr<Template> burstEffect;
    UniqueId packId;
};

class CardPackOpeningCardsLeft : public Component {
public:
    void UpdateNumCardsLeft(std::uint64_t count);

    static void Describe(Description& counter);

private:
    Ref<LocalizedText> txtNumCardsLeft;
};

// The cards come out of the pack one by one, and each stays until the player taps. Further copies of a building come as
// one card.
class CardPackOpeningNewCardsStep : public Component, public ICeremonyStep {
public:
    void Initialize(const std::vector<CardPackRewardData>& rewards, std::function<void()> onComplete);

    void Run() override;
    void Clean() override;
    void Skip() override { Clean(); }
    void ResetStep() override { Clean(); }

    static void Describe(Description& step);

private:
    enum class CardPhase { Covered, Shown, Leaving };

    void Add(const CardPackRewardData& entry);
    void ShowNextCard();
    void OnRevealed();
    void SendCardOff();
    void Hurry();

    Ref<CardPackOpeningUnwrapStep> unwrap;
    Ref<CardPackOpeningRevealableReward> buildingCard, propertyCard;
    Ref<CardPackOpeningCardsLeft> cardsLeft;
    Ref<Button> tapArea;
    Ref<SceneObject> heading, tapHint;
    Vector2 startPosition{0, 0};
    float cardScale = 1.8f;
    std::string revealSound;

    std::deque<CardPackRewardData> cards;
    std::size_t numCardsLeft = 0;
    std::function<void()> onComplete;
    Ref<CardPackOpeningRevealableReward> card;
    CardPhase cardPhase = CardPhase::Leaving;
    double revealTime = 0;
    Tween flight;
};

}  // namespace Velmora
