#pragma once

#include "engine/animation/tween.h"
#include "screens/cards/card_look.h"
#include "screens/cards/game_menu_card.h"
#include "ui/locations/tutorial_highlight.h"

namespace Velmora {

class WorldBuildingInstance;
struct GetWorldBuildingInstanceResponse;

// The card of a building, wherever it is shown. Its template is "Cards/BuildingCard".
class BuildMenuCard : public GameMenuCard, public ITutorialHighlight {
public:
    static constexpr float SCALE_UP_DURATION = 0.5f;

    void SwapResidentialWealthForNeed() { ShowOfHome(CardFigure::Kind::Needs); }
    void SwapResidentialNeedForWealth() { ShowOfHome(CardFigure::Kind::Wealth); }
    void ShowResidentialRent() { ShowOfHome(CardFigure::Kind::Rent); }

    void Highlight() override { ShowHighlight(true); }
    void RemoveHighlight() override { ShowHighlight(false); }
    void ShowHighlight(bool isShown);

    // In the city, to show that something has become of it. The camera stays where the player wants to build.
    void LandBuildingAnew() const;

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
    void ShowOfHome(CardFigure::Kind figure);

    Ref<SceneObject> highlightGo;
    Ref<UiRect> scaler;

    Ref<WorldBuildingInstance> buildingInstance;
    Tween scalingTween;
    CardFigure::Kind figureOfHome = CardFigure::Kind::Wealth;
    bool isSubscribed = false;
};

}  // namespace Velmora
