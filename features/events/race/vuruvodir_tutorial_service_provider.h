#pragma once

#include "features/events/race/vuruvodir_service_provider.h"

namespace Velmora {

// The first race: begins when it is unlocked, is run against computer players alone, and ends with its claim. It
// never calls the web service.
class VuruvodirTutorialServiceProvider : public VuruvodirServiceProvider {
public:
    int Priority() const override { return -1; }  // shown before a real race
    UniqueId EventEntityId() const override;
    void InjectEventsDuringUnlocking(const GameEntity& entity,
                                     std::vector<LiveEvent>& listToExpand) const override;

    bool TryClaimRewards(const LiveEvent& event, std::vector<Reward>& rewards) override;
    bool WasHelpPopupDisplayed() const override { return wasHelpPopupDisplayed; }
    void HelpPopupDisplayed() override;

private:
    bool IsProviderValid() const override { return isProviderValid; }
    UniqueId BotSettingsDefaultId() const override;
    void ScheduleEnterLobbyRequest(const LiveEvent& event, int bracket) override;
    void ScheduleGetScoresRequest(const VuruvodirEventData& joined) override;
    void ScheduleSetScoreRequest(const VuruvodirEventData&) override {}

    bool isProviderValid = true;
};

}  // namespace Velmora
