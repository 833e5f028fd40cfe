#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/scene/component.h"

namespace Velmora {

class Button;
class GameEntity;
class Image;
class LocalizedText;
class MenuCard;
class ScrollView;
class Template;

// A part of the game that has opened up, beside the cards.
class FeatureCard : public Component {
public:
    void Initialize(const GameEntity& feature);

    static void Describe(Description& card);

private:
    Ref<LocalizedText> featureName, featureDescription;
    Ref<Image> picture;
};

// All that a level opens slides in and hops, the last one first.
class CityLevelUpCardsShowcaseComponent : public Component {
public:
    static constexpr float OFF_SCREEN_POSITION = -6000, AUTO_SCROLL_DURATION = 1.5f, TWEEN_DURATION = 0.5f;

    static bool CanShow(const GameEntity& entity);
    void Initialize(const std::vector<std::shared_ptr<GameEntity>>& news, std::function<void()> onContinue);
    void PlayCardShowcaseSequence();
    void OnAndroidBackButtonPressed();
    void RecycleCards();

    static void Describe(Description& showcase);

private:
    SceneObject* Show(const std::shared_ptr<GameEntity>& entity);

    Ref<LocalizedText> showcaseDescriptionText;
    Ref<Button> continueButton;
    Ref<SceneObject> rewardParent;
    Ref<ScrollView> scrollRect;
    std::shared_ptr<Template> featureCardBlueprint;
    float punchScaleCard = 1.25f;
    int punchScaleCardVibrato = 4;
    std::string locBuildingCardsDescription = "CEREMONY_TEXT_NEWCARDFINDLOCATION";
    std::string locPropertyCardsDescription = "BUILDMENU_ERROR_FINDITPROPERTY";
    std::string locOnePlaceDescription = "CEREMONY_TEXT_ONEPLACE";
    std::vector<Ref<SceneObject>> shown;
    std::vector<Ref<MenuCard>> rewardCards;  // those among them that go back into their pools
};

}  // namespace Velmora
