/*
 * Declares the view that shows a building of the city with its collapsed and expanded panels, its
 * upgrade bubble and its upgrade celebration. The panels do the detailed display, while the view
 * hands them the shared viewData, routes the clicks and decides when to refresh. SetViewData has
 * to come before TransitionIn, which reads the data and subscribes to it.
 */
#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "core/time/action_cooldown.h"
#include "engine/animation/tween.h"
#include "screens/selection/building_panels.h"
#include "screens/selection/upgrade_bubble_panel.h"
#include "ui/layout/panels.h"
#include "ui/views/base_view.h"
#include "ui/views/pending_answers.h"
#include "ui/views/view_data.h"

namespace Velmora {

class ICeremonyQueue;
class StarGroup;

// The tag of a building that stands in the city.
class ExpandableBuildingSelectionView : public BaseCommunicatorView,
                                        public IViewDataReceiver<std::shared_ptr<BuildingSelectionViewData>> {
public:
    void OnCreated() override;
    // Only stores the data; nothing on screen changes until TransitionIn or Reload.
    void SetViewData(const std::shared_ptr<BuildingSelectionViewData>& data) override { viewData = data; }
    void TransitionIn() override;
    void TransitionOut(ViewActionComplete onOutComplete) override;
    void OnAndroidBackButtonPressed(bool isTutorialRunning) override;
    void OnUpdate() override;
    static void Describe(Description& view);

private:
    void SetupCommunicatorCallback() override;
    void AddAction(Button& button, std::function<void()> action);
    // The condition for handling a click or the start of an upgrade.
    bool IsShowing() const { return IsOpen() && viewData && viewData->IsValid(); }
    bool IsQueueOccupied() const;
    void AfterCeremony(std::function<void()> action);
    void EndUpgrade();

    void KeepClearOfBuilding();
    void Reload();
    void UpdateVisuals();
    void ShowKind();
    void ShowToggleImages();

    void OnMoveClicked();
    void OnExpandToggleClicked();
    void OnNeedClicked(std::size_t index);
    void OnUpgradeStarted();

    Ref<Image> buildingIconImage, levelBanner;
    std::vector<Ref<Image>> framesToTint;
    Color levelBannerColor, levelUpgradeColor;
    Ref<LocalizedText> cardNameText, levelText;
    Ref<StarGroup> starGroup;
    Ref<Button> closeButton, levelBannerButton, moveButton, expandToggleButton;
    Ref<SceneObject> collapseButtonImage, expandButtonImage;
    Ref<ExpandableContainer> expandableContainer;
    Ref<BuildingSelectionCollapsedPanel> collapsedPanel;
    Ref<BuildingSelectionExpandedPanel> expandedPanel;
    Ref<UpgradeBubblePanel> upgradeBubblePanel;
    Ref<UpgradeCeremonyBuildingSelectionViewManager> upgradeManager;
    Ref<UiRect> tag;
    Ref<CanvasGroup> canvasGroup;
    // For one fade; a change of building needs two.
    float tweenDuration = 0.12f;

    std::shared_ptr<BuildingSelectionViewData> viewData;
    std::shared_ptr<const IBuffController> buffController;
    std::shared_ptr<IPlayerProxy> playerProxy;
    // Empty until the request of TransitionIn is answered.
    Ref<ICeremonyQueue> ceremonyQueue;
    PendingAnswers answers{*this};
    MultiActionCooldown multiActionCooldown;
    // Holds one action at most: a later tap replaces an earlier one that still waits.
    std::function<void()> nextAction;
    Sequence fadeTween;
    // The part of the tag's position that comes from KeepClearOfBuilding: 0 at the right edge, 428
    // at the left.
    float tagShift = 0;
    bool jumpToBuildingPlacement = false;
};

}  // namespace Velmora
