#pragma once

#include "screens/ceremonies/base_ceremony.h"

namespace Velmora {

// Opens the level-up view when the top bar has counted up to the new level, or at once when it is forced. The
// city levels complete it on CityLevelUpViewExit.
class CityLevelUpCeremony : public BaseCeremony {
public:
    CityLevelUpCeremony(int cityLevel, const UniqueId& cityId, std::shared_ptr<RewardModule> rewardModule,
                        bool forceOpenLevelUpView);

    const int cityLevel;
    const UniqueId cityId;
    const std::shared_ptr<RewardModule> rewardModule;
    const bool forceOpenLevelUpView;

private:
    void OnStartCeremony() override;
    void OnUpdateCeremony() override;
    void OnCleanCeremony() override;
    void OpenView();

    static constexpr double LongestWaitForTopBar = 3;  // seconds

    std::vector<UniqueId> openBefore;
    double secondsWaited = 0;
    bool hasOpenedView = false;
};

}  // namespace Velmora
