#pragma once

#include "engine/animation/tween.h"
#include "messages/tutorial_control.h"
#include "screens/build_menu/sub_category_tab_content_container.h"
#include "screens/cards/covered_tap.h"
#include "ui/views/base_view.h"

namespace Velmora {

class BuildMenuBuildingTypeFilter;
class BuildMenuSubCategoryFilter;
class LocalizedText;
class Template;
class WorldCity;
class WorldProperty;
struct CityInventoryResponse;
struct UpgradeCardCeremonyStarted;
struct WorldCityResponse;

// The tray with the building cards of the city. From here a card is built, upgraded, opened or pulled into the
// city. It is persistent, and has tabs only while it is open.
class BuildMenuView : public BaseCommunicatorView {
public:
    static constexpr float UPGRADE_CLICKED_DELAY = 0.2f;

    void PlaceThroughDrag(const std::shared_ptr<GameEntity>& card);  // the same finger goes on in the city

    Ref<BuildMenuScrollableMenuTab> CurrentTab() const;  // empty while it is closed

    void TransitionIn() override;
    void TransitionOut(ViewActionComplete onOutComplete) override;
    void OnAndroidBackButtonPressed(bool isTutorialRunning) override;
    void OnCreated() override;
    void OnUpdate() override;
    static void Describe(Description& view);

private:
    void SetupCommunicatorCallback() override;
    void OnInventoryReceived(const CityInventoryResponse& response);
    void OpenBuildMenu();
    void LiftCity();
    void ShowBuildingLand(const WorldCityResponse& response);
    Ref<WorldProperty> LandForNewBuilding(const WorldCity& city) const;
    Ref<WorldProperty> LotInNeedOf(const GameEntity& card) const;

    void ChooseTab();
    void BuildCardList();
    void RefreshCards();
    void ClearTabs();
    SubCategoryTabContentContainer CreateSubCategoryTabContainer(const UniqueId& buildingType);
    void ShowBuildingTypeTab(const UniqueId& buildingType);
    UniqueId TypeToShow(const UniqueId& card) const;
    void ShowCardFirst(const RepositionCardAsFirst& request);
    void ShowSubCategory(const UniqueId& subCategory);
    void RefreshNotifications();
    void OnClickResidentialRentNeedButton();
    void RefreshResidentialRentNeedButton();
    void PlaceKnob();
    float KnobPosition() const;

    void TrySendCardEntityToBigCard(const std::shared_ptr<GameEntity>& card);
    void QueueCardUpgradeCeremony(const std::shared_ptr<GameEntity>& card);
    void OnUpgradeCeremonyStarted(const UpgradeCardCeremonyStarted& started);
    void TryEndCelebration();
    void SkipUpgradeCeremony();
    void SetBusy(bool value);
    Ref<BuildMenuCard> FindShownCard(const UniqueId& id) const;

    Ref<SceneObject> viewportSocket, emptyNotice;
    Ref<Button> buildMenuButton, residentialRentNeedButton, upgradeCeremonyBlockerSkipButton;
    Ref<UiRect> residentialRentNeedButtonVisualTransform;
    Ref<LocalizedText> wealthText;  // on the side of the knob where the rent can stand, too
    Ref<BuildMenuBuildingTypeFilter> buildingTypeFilter;
    Ref<BuildMenuSubCategoryFilter> subCategoryFilter;
    std::shared_ptr<Template> buildCardTemplate;  // gives the size of a slot
    float tweenDuration = 0.4f;
    Ease tweenEasingType = Ease::InOutExpo;
    std::string cardSelected = "Evt_Tap", needToggle = "Evt_Tick";

    std::shared_ptr<const IInventory> inventory;
    std::shared_ptr<IPlayerProxy> player;
    std::shared_ptr<const IBuffController> buffController;
    OrderedMap<UniqueId, SubCategoryTabContentContainer> buildingTypeTabs;
    std::vector<RepositionCardAsFirst> earlyRepositions;  // asked for before the tabs were there
    UniqueId cardToShow;
    // Of the mission that has led here, until the player is back in the city.
    std::vector<UniqueId> lotsInNeed, needsToSupply;
    UniqueId cardBeingUpgraded;
    CoveredTap coveredTap;
    Tween knobTween;
    float rentModePositionX = 0;
    bool isOpening = false, isVisible = false;
    bool isBusy = false;             // a card celebrates its upgrade, and mustn't be taken away
    bool isCelebrationOver = false;  // and about to be cleared away
    bool needsRefresh = false;
};

}  // namespace Velmora
