#pragma once

#include "engine/animation/animator.h"
#include "screens/ceremonies/ceremony_communication.h"
#include "screens/currency/currency_widget.h"
#include "screens/rewards/reward_component.h"
#include "ui/views/base_view.h"
#include "ui/views/pending_answers.h"

namespace Velmora {

class Button;
class CityLevelUpCardsShowcaseComponent;
class GameEntity;
class Label;
class StageImage;

class CeremonyCurrencyWidget : public CurrencyWidget {};

// The old and the new level, and the level's money, which is in the wallet already, hidden until it has flown in. A level
// that opens something has the showcase's button in place of this one's.
class CityLevelUpShowRewardsComponent : public Component {
public:
    void Initialize(const CityLevelUpViewData& level, std::function<void()> onClose);
    void Collect();
    void HideButton();
    void OnAndroidBackButtonPressed();
    void RevealAll();  // what hasn't arrived yet

    static void Describe(Description& panel);

private:
    void Fly(RewardType type, const UiRect& counter);
    void Reveal(RewardType type);

    Ref<Label> previousCityLevel, newCityLevel;
    Ref<RewardComponent> rewards;
    Ref<UiRect> softCurrencyFlyingPropTarget, hardCurrencyFlyingPropTarget;
    Ref<Button> collectButton;
    RewardTotals hidden;
    std::function<void()> onCloseShowRewardsComponent;
};

class CityLevelUpView : public BaseCommunicatorView, public IViewDataReceiver<CityLevelUpViewData> {
public:
    void SetViewData(const CityLevelUpViewData& data) override { viewData = data; }
    void TransitionIn() override;
    void DestroyView() override;
    void OnAndroidBackButtonPressed(bool) override;
    void OnFadeOutComplete();  // returns to the HUD

    static void Describe(Description& view);

private:
    void SetupCommunicatorCallback() override;
    void Start();
    Routine PresentNews();
    void Leave();

    Ref<CityLevelUpShowRewardsComponent> showRewardsComponent;
    Ref<CityLevelUpCardsShowcaseComponent> cardsShowcaseComponent;
    Ref<CeremonyCurrencyWidget> ceremonyCurrencyWidget;
    Ref<StageImage> mrFendrake;
    Ref<SceneObject> tempCityLevelWidget;
    Ref<Label> tempCityLevelValue;
    std::string openAudioEvent;

    CityLevelUpViewData viewData;
    CeremonyCommunicationComponent link;
    PendingAnswers answers{*this};
    std::vector<std::shared_ptr<GameEntity>> news;
    bool hasExited = false;
};

// Returns to the HUD when its state is left.
class CityLevelUpStateMachineBehaviour : public StateBehaviour {
    void OnStateExited(Animator& animator) override;
};

}  // namespace Velmora
