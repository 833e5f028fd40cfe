#pragma once

#include "engine/animation/tween.h"
#include "screens/cards/game_menu_card.h"
#include "ui/locations/tutorial_highlight.h"

namespace Velmora {

class BuildingModule;
class WorldBuildingInstance;
struct GetWorldBuildingInstanceResponse;

// The card of a building, wherever it is shown. Its template is "Cards/BuildingCard".
class BuildMenuCard : public GameMenuCard, public ITutorialHighlight {
public:
    static constexpr float SCALE_UP_DURATION = 0.5f;

    void ConfigureCard() override;
    void SwapResidentialWealthForNeed();
    void SwapResidentialNeedForWealth();

    void Highlight() override { ShowHighlight(true); }
    void RemoveHighlight() override { ShowHighlight(false); }
    void ShowHighlight(bool isShown);

    void OnDisabled() override;
    static void Describe(Description& card);

private:
    void OnInitialize() override;
    void OnCardClicked() override;
    void OnBuildingFound(const GetWorldBuildingInstanceResponse& response);
    void OnLocatorClicked();
    void Appear();

    CardVisualState ChooseCardVisualState() override;
    void ChooseFeatures(CardVisualState unlocked);
    CardVisualState EvaluateUnlockVisualState(CardVisualState proposed) override;
    void LoadCardType();
    void LoadCardLevel() override;
    void EvaluateStats();
    void EvaluateNeeds();
    void EvaluateWealth();
    void EvaluateBoost();

    bool IsPlaced() const;
    bool IsUpgradeable() const;
    bool ShowsUpgradeDetails() const;

    Ref<SceneObject> highlightGo;
    Ref<UiRect> scaler;

    BuildingModule* buildingModule = nullptr;
    Ref<WorldBuildingInstance> buildingInstance;
    Tween scalingTween;
    bool offersLocator = false, marksUpgrade = false;  // in this context
    bool isSubscribed = false;
};

}  // namespace Velmora
