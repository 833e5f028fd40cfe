#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/scene/component.h"

namespace Velmora {

class Button;
class GameEntity;
class LocalizedText;
class MenuCard;
class ScrollView;

// The cards that a level makes available slide in and hop, the last one first.
class CityLevelUpCardsShowcaseComponent : public Component {
public:
    static constexpr float OFF_SCREEN_POSITION = -6000, AUTO_SCROLL_DURATION = 1.5f, TWEEN_DURATION = 0.5f;

    static bool IsCard(const GameEntity& entity);
    void Initialize(const std::vector<std::shared_ptr<GameEntity>>& cards, std::function<void()> onContinue);
    void PlayCardShowcaseSequence();
    void OnAndroidBackButtonPressed();
    void RecycleCards();

    static void Describe(Description& showcase);

private:
    Ref<LocalizedText> showcaseDescriptionText;
    Ref<Button> continueButton;
    Ref<SceneObject> rewardParent;
    Ref<ScrollView> scrollRect;
    float punchScaleCard = 1.25f;
    int punchScaleCardVibrato = 4;
    std::string locBuildingCardsDescription = "CEREMONY_TEXT_NEWCARDFINDLOCATION";
    std::string locPropertyCardsDescription = "BUILDMENU_ERROR_FINDITPROPERTY";
    std::vector<Ref<MenuCard>> rewardCards;
};

}  // namespace Velmora
