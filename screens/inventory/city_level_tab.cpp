/*
 * Lays out a city's levels as a horizontal track of reward slots, with banners for the cities they
 * open. Initialize keeps the track and indexes its objectives by level, so it has to run before
 * Show, which builds slots and banners from both. The slots start with data only;
 * RefreshCurrentActiveCards gives pictures to those near the viewport and takes them from the
 * rest. Hide empties the track again but keeps the data, so Show can rebuild it.
 */
#include "screens/inventory/city_level_tab.h"

#include "engine/assets/field_kinds.h"
#include "engine/assets/template.h"
#include "engine/ui/field_kinds.h"
#include "engine/ui/layout.h"
#include "screens/inventory/city_level_rewards.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/city/city_modules.h"
#include "simulation/modules/missions/mission_modules.h"
#include "simulation/modules/rewards/reward_module.h"
#include "ui/layout/scroller_snapper.h"

namespace Velmora {

void CityLevelScrollableMenuTab::Describe(Description& tab) {
    ScrollableMenuTab::Describe(tab);
    using Self = CityLevelScrollableMenuTab;
    tab.Add<&Self::cityLevelBannerBlueprint, &Self::cityLevelSlotBlueprint, &Self::scrollerSelector>();
}

void CityLevelScrollableMenuTab::Initialize(CityLevelTrack newTrack) {
    track = std::move(newTrack);
    // Cleared before the early return, so that a track without objectives doesn't keep the banners
    // of the previous one.
    cityObjectiveCollection.clear();
    if (!track.cityObjectives) return;
    // In rising order, so that a completed objective wins over an open one of the same level.
    for (const MissionStatus status : MissionLists::Statuses) {
        for (const GameEntityPtr& objective : (*track.cityObjectives)[status]) {
            for (const auto& condition :
                 objective->Require<MissionObjectiveModule>().GetConditionSet().Conditions()) {
                // Only conditions that ask to reach a city level in this very city count; an
                // objective may have others.
                if (!UniqueId::Match(Tags::Reach, condition->TargetVerb()).MatchExactly() ||
                    !UniqueId::Match(Tags::CityLevel, condition->TargetGoal()).MatchExactly() ||
                    !track.cityId.Match(condition->TargetContext()).IsEqual())
                    continue;
                // The target value becomes the key, so an objective to reach level 8 puts its
                // banner at level 8. Assignment overwrites an earlier entry, which is what makes
                // the order of statuses matter. The stored city comes from the objective's own id,
                // not from the track.
                cityObjectiveCollection[static_cast<int>(condition->TargetValue())] = {
                    status, UniqueId::Filter(Tags::CityName, objective->ContentId())};
            }
        }
    }
}

void CityLevelScrollableMenuTab::Show() {
    ScrollableMenuTab::Show();
    // Showing the tab twice in a row would otherwise double the slots and banners.
    ClearContent();
    for (const GameEntityPtr& cityLevel : track.cityLevels) {
        const int level = cityLevel->Require<CityLevelDataModule>().CityLevelData().level;
        // The first level gets no slot, though it can still have a banner.
        if (cityLevel != track.cityLevels.front()) AddSlot(*cityLevel, level);
        AddBanner(level);
    }
    LayoutNow();  // or all slots would count as in view
    for (const auto& slot : cityLevelRewardSlots) {
        // At the first level no slot matches, so nothing is snapped to.
        if (slot->reward.level == track.level) scrollerSelector->SnapTo(*slot->Object().GetRect());
    }
    // Snapping to a slot near an end can scroll past it; a position of 1.2 is brought back to 1.0.
    scrollRect->SetHorizontalPosition(std::clamp(scrollRect->HorizontalPosition(), 0.0f, 1.0f));
}

void CityLevelScrollableMenuTab::Hide() {
    ScrollableMenuTab::Hide();
    ClearContent();
    scrollRect->StopMovement();
    scrollerSelector->ResetPosition();
}

void CityLevelScrollableMenuTab::AddBanner(int level) {
    const auto objective = cityObjectiveCollection.find(level);
    if (objective == cityObjectiveCollection.end()) return;
    const auto banner = cityLevelBannerBlueprint->Instantiate(&content->Object()).Get<CityLevelCityBanner>();
    banner->ConfigureCity(objective->second.cityId);
    // Any status other than Completed shows the lock, together with the level to reach.
    if (objective->second.missionStatus == MissionStatus::Completed)
        banner->SetAsUnlocked();
    else
        banner->SetAsLocked(level);
}

void CityLevelScrollableMenuTab::AddSlot(const GameEntity& cityLevel, int level) {
    const auto slot = cityLevelSlotBlueprint->Instantiate(&content->Object()).Get<CityLevelRewardSlot>();
    // Assigns a fresh reward, because SetRewards adds to the sums it finds. A level without a
    // RewardModule keeps zero amounts and no property.
    slot->reward = {.level = level, .currentLevel = track.level, .cityId = track.cityId};
    if (const auto* rewards = cityLevel.GetModule<RewardModule>())
        slot->reward.SetRewards(rewards->Rewards(), track.properties);
    cityLevelRewardSlots.push_back(slot);
}

// Moving the content left makes its x negative, hence the sign change. With x at -300, a viewport
// 800 wide and a tolerance of, say, 50, the range is 250 to 1150, so a slot from 1140 to 1240 gets
// its picture. Twice the tolerance is added on the right because left already lies one tolerance
// further out.
void CityLevelScrollableMenuTab::RefreshCurrentActiveCards() {
    const float left = -content->AnchoredPosition().x - VIEWPORT_TOLERANCE;
    const float right = left + viewport->Width() + 2 * VIEWPORT_TOLERANCE;
    for (const auto& slot : cityLevelRewardSlots) {
        const UiRect& place = *slot->Object().GetRect();
        if (place.OffsetMax().x >= left && place.OffsetMin().x <= right)
            slot->ShowRewardComponent();
        else
            slot->HideRewardComponent();
    }
}

void CityLevelScrollableMenuTab::ClearContent() {
    // Pictures hang under their slots, so they must go back to the pool before the slots are
    // destroyed, or they would be destroyed too.
    for (const auto& slot : std::exchange(cityLevelRewardSlots, {})) slot->HideRewardComponent();
    for (const auto& entry : content->Object().Children()) entry->Destroy();
}

}  // namespace Velmora
