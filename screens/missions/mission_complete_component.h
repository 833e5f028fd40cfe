#pragma once

#include "messages/entities.h"
#include "screens/ceremonies/ceremony_communication.h"

namespace Velmora {

class Button;
class IReadOnlyWallet;
class LocalizedText;
class MissionRewardAnimationSequence;
class PeepStoryCharacterSlot;
class RewardClaim;
class RewardComponent;
class UIFader;

struct MissionCompleteData {
    GameEntityPtr mission;
    UniqueId characterId;  // who hands the rewards over; may be empty
    std::string missionTitleKey, missionCompleteKey, characterNameLoc;
};

// The screen on which a mission's rewards are claimed. It closes the mission view once they are granted.
class MissionCompleteComponent : public CommunicatorBehaviour {
public:
    // Shows it, and queues its ceremony.
    void Initialize(MissionCompleteData data, const IReadOnlyWallet& wallet);
    void ClaimRewards();
    void
    CutShort();  // for a view that is taken away: what was claimed is granted without the rest of the show
    bool HasClaimedRewards() const { return phase > Phase::Shown; }
    MissionRewardAnimationSequence& RewardSequence() const { return *missionRewardCeremony; }

    void OnCreated() override;
    void OnUpdate() override;
    void OnDestroyed() override { link.CompleteAndUnregisterCeremony(); }
    static void Describe(Description& screen);

private:
    enum class Phase { Shown, Claimed, Flying, Granting, Ended };

    void SetupCommunicatorCallback() override;
    void Grant();
    void End();

    Ref<LocalizedText> missionTitleText, characterNameText, rewardFlavorText;
    Ref<MissionRewardAnimationSequence> missionRewardCeremony;
    Ref<PeepStoryCharacterSlot> characterSlot;
    Ref<SceneObject> host;  // speaks when no citizen does
    std::string hostNameKey;
    Ref<RewardComponent> rewardComponent;
    Ref<Button> claimRewardsButton;
    Ref<UIFader> claimButtonUIFader;
    std::string claimReward, dialogueWoosh, dialogueLine;

    GameEntityPtr mission;
    CeremonyCommunicationComponent link;
    Phase phase = Phase::Shown;
    Ref<RewardClaim> claim;
};

}  // namespace Velmora
