#pragma once

#include "engine/ui/pointer_events.h"
#include "messages/feature_views.h"
#include "ui/views/base_view.h"

namespace Velmora {

class Button;
class Image;
class LocalizedText;
class MissionRewardAnimationSequence;
class PeepThoughtCharacterInstance;
class RewardClaim;
class RewardComponent;
class UIFader;
class WorldBuildingInstance;
struct CityLevelAndWealthResponse;

// A citizen tells a wish, or thanks for it. A claimed reward flies to the counters first; only then is the wish
// completed, which grants it.
class PeepThoughtDialogueView final : public BaseCommunicatorView,
                                      public IViewDataReceiver<PeepThoughtDialogueViewData>,
                                      public ClickHandler {
public:
    void SetViewData(const PeepThoughtDialogueViewData& data) override;
    void DestroyView() override;
    void OnAndroidBackButtonPressed(bool isTutorialRunning) override;
    void OnClick(PointerEvent& event) override;

    void OnCreated() override;
    static void Describe(Description& view);

private:
    enum class Phase { Loading, Shown, Flying, Granting, Closed };

    void SetupCommunicatorCallback() override;
    void SetUp(const CityLevelAndWealthResponse& city);
    void Accept();
    void Decline();
    void Claim();
    void Grant();
    void Leave();

    Ref<PeepThoughtCharacterInstance> peepThoughtCharacterInstance;
    Ref<LocalizedText> characterNameTxt, characterFlavorTxt, peepThoughtObjectiveTxt;
    Ref<SceneObject> objectiveComponent;
    Ref<LocalizedText> metObjectiveTxt;  // the wish may have come true before the player had read it
    Ref<SceneObject> metObjectiveComponent;
    Ref<Image> objectiveIcon;
    Ref<Button> acceptButton, declineButton, claimRewardButton;
    Ref<UIFader> claimButtonUIFader;
    Ref<RewardComponent> rewardComponent;
    Ref<MissionRewardAnimationSequence> peepThoughtRewardCeremony;
    std::string accept = "Evt_Whoosh", claimReward = "Evt_Sparkle";

    PeepThoughtDialogueViewData wish;
    Phase phase = Phase::Loading;
    Ref<WorldBuildingInstance> building;  // that the wish is about
    Ref<RewardClaim> claim;
};

}  // namespace Velmora
