/*
 * Declares a view that keeps the mission on display, its objective rows and the state that must
 * survive between calls. A skip spans two of those calls: Skip takes the row, while OnSkipPaid
 * gets only a transaction response. The steps for skipping, looking at the goal, leaving and
 * claiming are private, so outside code drives the view through its overridden hooks and Describe.
 */
#pragma once

#include "messages/missions.h"
#include "screens/missions/mission_widgets.h"
#include "screens/stories/peep_characters.h"
#include "ui/views/base_view.h"

namespace Velmora {

class Button;
class CurrencyHudWidget;
class IPlayerProxy;
class LocalizedText;
class MissionCompleteComponent;
class MissionListItem;
class RewardComponent;
class StageImage;
class ViewFrame;
struct TransactionResponse;

// The story's current mission: its objectives and rewards, and the way to the claim.
class MissionView : public BaseCommunicatorView {
public:
    void Initialize(ViewActionComplete onInitializationComplete) override;
    void DestroyView() override;
    void OnAndroidBackButtonPressed(bool isTutorialRunning) override;
    void OnCreated() override;
    void OnUpdate() override;

    static void Describe(Description& view);

private:
    void SetupCommunicatorCallback() override;
    void UpdateMissionUI();
    void ShowGiver();
    void ShowObjectives();
    void InitObjectiveSprites();
    void Skip(Ref<MissionListItem> row);
    void OnSkipPaid(const TransactionResponse& response);
    void Continue();
    bool CanLeave() const;
    void Leave();
    void LookAtGoal();
    void Claim();
    bool IsClaimable() const;
    bool IsCompleting() const;

    Ref<ViewFrame> frame;
    Ref<LocalizedText> missionTitleText, missionProgressionText, continueText;
    Ref<CurrencyHudWidget> currencyHud;
    Ref<MissionCompleteComponent> missionCompleteComponent;
    Ref<RewardComponent> rewardsGroup;
    Ref<Button> continueButton;
    Ref<SceneObject> objectiveList;
    Ref<StageImage> giver;
    Ref<MissionListItem> objectiveItemTemplate;  // inactive

    PendingAnswers answers{*this};
    PeepCharacters characters;
    LibraryHandler libraryHandler;
    // Shared and const: the view can hold on to the lists but can't change them through this
    // pointer.
    std::shared_ptr<const MissionLists> missions;
    std::shared_ptr<IPlayerProxy> playerProxy;
    GameEntityPtr mission;  // the one that is shown
    std::vector<Ref<MissionListItem>> objectiveItems;
    // Has to be remembered here, because OnSkipPaid receives the response without the row it
    // belongs to.
    Ref<MissionListItem> transactionMissionItem;  // whose skip is being paid
    // No value is a third state beside true and false, so "not decided yet" differs from "no
    // claim".
    std::optional<bool> showsClaim;
};

}  // namespace Velmora
