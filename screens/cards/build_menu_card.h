#pragma once

#include "engine/animation/tween.h"
#include "screens/cards/game_menu_card.h"
#include "ui/locations/tutorial_highlight.h"

namespace Velmora {

class WorldBuildingInstance;
struct GetWorldBuildingInstanceResponse;

// The card of a building, wherever it is shown. Its template is "Cards/BuildingCard".
class BuildMenuCard : public GameMenuCard, public ITutorialHighlight {
public:
    static constexpr float SCALE_UP_DURATION = 0.5f;

    void SwapResidentialWealthForNeed() { ShowNeeds(true); }
    void SwapResidentialNeedForWealth() { ShowNeeds(false); }

    void Highlight() override { ShowHighlight(true); }
    void RemoveHighlight() override { ShowHighlight(false); }
    void ShowHighlight(bool isShown);

    // In the city, where something has just happened to it.
    void ShowBuilding() const;

    void OnDisabled() override;
    static void Describe(Description& card);

private:
    void OnInitialize() override;
    void OnCardClicked() override;
    void OnBuildingFound(const GetWorldBuildingInstanceResponse& response);
    void OnLocatorClicked();
    void Appear();

    CardLook ChooseLook() const override;
    void EvaluateStats();
    void ShowNeeds(bool areShown);

    Ref<SceneObject> highlightGo;
    Ref<UiRect> scaler;

    Ref<WorldBuildingInstance> buildingInstance;
    Tween scalingTween;
    bool showsNeeds = false;  // in place of a residence's wealth
    bool isSubscribed = false;
};

}  // namespace Velmora
