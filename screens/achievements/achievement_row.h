/*
 * Declares a list row that displays one achievement entry and reports a valid claim through a
 * callback given to Init, which has to run before the button can be used.
 */
#pragma once

#include <functional>

#include "engine/ui/control.h"
#include "engine/ui/image.h"
#include "messages/achievements.h"
#include "ui/text/localized_text.h"

namespace Velmora {

class RewardComponent;

class AchievementRow : public Component {
public:
    void Init(const TaskEntry& entry, std::function<void(AchievementRow&)> onValidClaim);
    void UpdateInfo(const TaskEntry& entry);

    const TaskEntry& Entry() const { return achievementEntry; }
    RewardComponent& GetRewardComponent() const;
    static void Describe(Description& row);

private:
    void OnStatusButtonClicked();

    Ref<LocalizedText> titleText, descriptionText, achievementTierText, progressText;
    Ref<Button> statusButton;
    Ref<RewardComponent> rewardComponent;
    Ref<Image> progressBarFilling;
    Ref<SceneObject> checkmark;
    Color inProgressColor, claimableColor;

    // A copy of the last entry shown, so the reference from Entry() sees new values after each
    // UpdateInfo.
    TaskEntry achievementEntry;
    std::function<void(AchievementRow&)> onValidClaimCallback;
};

}  // namespace Velmora
