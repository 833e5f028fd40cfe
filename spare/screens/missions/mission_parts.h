#pragma once

#include <functional>

#include "engine/scene/component.h"
#include "messages/missions.h"

namespace Velmora {

class LocalizedText;
class RewardItem;
class SpriteLibraryInstance;

// Stands beside a button, which can be pressed once its mission waits for the claim.
class CollectButton : public Component {
public:
    std::function<void()> onClick;

    void SetStatus(MissionStatus missionStatus);  // throws unless the mission runs or waits

    void OnCreated() override;
    static void Describe(Description& button);

private:
    Ref<LocalizedText> buttonText;
    std::string collectLocKey, inProgressLocKey;
};

// Lists rewards one by one below its object.
class RewardGroup : public Component {
public:
    void SetRewards(std::vector<Reward> rewards, SpriteLibraryInstance& library);
    static void Describe(Description& group);

private:
    Ref<RewardItem> rewardItemTemplate;
};

}  // namespace Velmora
