#pragma once

#include "messages/feature_views.h"
#include "ui/views/base_view.h"

namespace Velmora {

class Button;
class LocalizedText;
class PropertyVisualInstance;
class RewardComponent;
class RewardDispatcher;
class UIFader;

// A problem before its mini-game, to accept or decline, and after it, to claim the reward.
class CityProblemView final : public BaseView, public IViewDataReceiver<CityProblemViewData> {
public:
    void SetViewData(const CityProblemViewData& data) override;
    void OnAndroidBackButtonPressed(bool isTutorialRunning) override;
    void DestroyView() override;

    void OnCreated() override;
    static void Describe(Description& view);

private:
    void Accept();
    void Decline();
    void Claim();

    Ref<Button> acceptButton, declineButton, claimButton;
    Ref<UIFader> claimButtonUIFader;
    Ref<LocalizedText> title, flavorText;
    Ref<PropertyVisualInstance> picture;
    Ref<SceneObject> troubleLook, solvedLook, rentHint;
    Ref<RewardComponent> rewardComponent;
    Ref<RewardDispatcher> rewardDispatcher;
    std::string acceptButtonPress = "Evt_Whoosh", claimButtonPress = "Evt_Sparkle";

    CityProblemViewData problem;
    bool isAnswered = false;  // a second press would start the game, or the reward, again
};

}  // namespace Velmora
