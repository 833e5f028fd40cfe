#pragma once

#include <map>
#include <memory>
#include <vector>

#include "messages/missions.h"
#include "screens/build_menu/scrollable_menu_tab.h"

namespace Velmora {

class CityLevelRewardSlot;
class ScrollerSnapper;
class Template;

struct CityLevelTrack {
    UniqueId cityId;
    int level = 0;
    std::vector<std::shared_ptr<GameEntity>> cityLevels;  // lowest first
    std::vector<std::shared_ptr<GameEntity>> properties;
    std::shared_ptr<const MissionLists> cityObjectives;  // may be empty
};

// The levels of the city from the second on, with what each gives and the cities that they open.
class CityLevelScrollableMenuTab : public ScrollableMenuTab {
public:
    static constexpr float VIEWPORT_TOLERANCE = 10;

    void Initialize(CityLevelTrack newTrack);
    void Show() override;
    void Hide() override;

    void OnLateUpdate() override { RefreshCurrentActiveCards(); }
    static void Describe(Description& tab);

private:
    struct CityObjective {
        MissionStatus missionStatus;
        UniqueId cityId;  // that it opens
    };

    void AddBanner(int level);
    void AddSlot(const GameEntity& cityLevel, int level);
    void RefreshCurrentActiveCards();
    void ClearContent();

    std::shared_ptr<const Template> cityLevelBannerBlueprint, cityLevelSlotBlueprint;
    Ref<ScrollerSnapper> scrollerSelector;

    CityLevelTrack track;
    std::map<int, CityObjective> cityObjectiveCollection;  // by level
    std::vector<Ref<CityLevelRewardSlot>> cityLevelRewardSlots;
};

}  // namespace Velmora
