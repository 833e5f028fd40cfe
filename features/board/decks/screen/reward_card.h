#pragma once

#include "engine/ui/pointer_events.h"
#include "features/board/decks/deck_messages.h"
#include "messages/currency.h"

namespace Velmora {

class Button;
class ChanceDrummetHudWidget;
class ChanceDrummetIconInstance;
class Director;
class IPlayerProxy;
class LocalizedText;
class Template;

// To the view.
struct ChanceDrummetRewardClaimed : DirectMessage {
    bool isShowCutShort = false;  // by a tap
};

// Reveals a drawn card and waits for its claim. A tap after that ends the show.
class RewardCard : public Component, public ClickHandler {
public:
    void ChooseCard(const DrawResult& result, const std::string& effectKey, bool isBonus);
    bool IsShown() const;
    virtual void Reset();
    void OnAndroidBackButton();

    void OnCreated() override;
    void OnUpdate() override;
    void OnClick(PointerEvent& event) override;
    static void Describe(Description& card);

protected:
    virtual void OnClaimRewardClick();
    void RewardClaimed(bool isShowCutShort = false);

private:
    Ref<LocalizedText> flavorText, effectText;
    Ref<ChanceDrummetIconInstance> iconInstance;
    Ref<Button> claimButton;
    Ref<Director> cardTimeline;  // plays while its object is shown
    float claimRewardTimer = 4;  // from the tap to the end of the claim
    std::string claimButtonClicked = "Evt_Chime";

    std::optional<double> finalizeClaimRewardTimer;
    std::string cdrCardId;
    bool isBonusClaim = false;
};

// Its buff runs already: the claim only confirms it.
class ChanceRewardCard final : public RewardCard {};

// How one kind of reward is shown on the Drummet card.
class DrummetCardRewardContainer final : public Component {
public:
    void DisplayReward(std::uint64_t amount);
    void HideReward();
    // The visual destroys itself at the end of its flight.
    SceneObject& InstantiateFlyingVfx(const UiRect& destination, std::uint64_t amount);
    static void Describe(Description& container);

private:
    std::shared_ptr<Template> flyingPropVisualBlueprint;
    float flyingMaxDuration = 5;
    Ref<SceneObject> rewardIcon;
    Ref<LocalizedText> rewardText;
};

// Its claim grants the reward: money flies to a counter, packs go to their ceremony. A ticket is on the card's picture
// already, and goes into its machine.
class DrummetRewardCard final : public RewardCard {
public:
    static bool IsTicket(const Reward& reward);
    static CurrencyType::Enum CurrencyOf(const Reward& reward);  // Nothing for packs

    void InitializeHud(std::shared_ptr<IPlayerProxy> newPlayer) { player = std::move(newPlayer); }
    void SetReward(const Reward& reward);
    void Reset() override;

    void OnUpdate() override;
    static void Describe(Description& card);

private:
    void OnClaimRewardClick() override;
    DrummetCardRewardContainer& Container() const;

    Ref<ChanceDrummetHudWidget> hudWidget;
    Ref<DrummetCardRewardContainer> softCurrencyReward, hardCurrencyReward, cardPackReward;
    Ref<SceneObject> characterModel;

    std::shared_ptr<IPlayerProxy> player;
    Reward generatedReward;
    Ref<SceneObject> visualFlyingCurrency;
    bool claimingCurrencyReward = false;
};

}  // namespace Velmora
