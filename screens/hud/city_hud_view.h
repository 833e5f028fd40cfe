#pragma once

#include <vector>

#include "core/time/action_cooldown.h"
#include "engine/animation/tween.h"
#include "engine/base/ordered_map.h"
#include "messages/entities.h"
#include "screens/hud/narrative_mission_button_handler.h"
#include "ui/views/base_view.h"

namespace Velmora {

class BurgerMenuButton;
class Button;
class ButtonCarousel;
class CountdownTimer;
class FeatureTile;
class GameActionMessage;
class ICeremony;
class ICeremonyQueue;
class IGameplayBlocker;
class TimedPromoUIInstance;
class UiRect;

struct CityHUDFeatureUnlock : GameEntityByIdResponse {};

// What the player does: the tiles that lead from the city to everything else. Each says itself where it leads
// (FeatureTile); their badges are components of their own (badges/).
class CityHudView : public BaseCommunicatorView {
public:
    static constexpr const char* BUTTON_CLICK_TRIGGER = "OnClick";
    static constexpr const char* SHOP_CONNECTION_ERROR = "ERROR_CANNOTCONNECTTOSHOP";
    static constexpr double INITIAL_COOLDOWN = 0.5;      // seconds between two taps, on whichever buttons
    static constexpr double CITYPROBLEM_COOLDOWN = 100;  // at most, until a problem's mini-game has started

    void TransitionIn() override;
    void TransitionOut(ViewActionComplete onOutComplete) override;
    void OnAndroidBackButtonPressed(bool isTutorialRunning) override;

    const std::vector<Rect>& Covered() const { return covered; }  // by tiles, on the screen

    void OnCreated() override;
    void OnUpdate() override;
    void OnDisabled() override;
    static void Describe(Description& view);

private:
    void Measure();
    void SetupCommunicatorCallback() override;
    void OnGameAction(const GameActionMessage& action);
    bool AcceptsTaps() const;
    void ComeBack();

    void OnFeatureStates(const CityHUDFeatureUnlock& response);
    void SetFeatureUnlocked(const GameEntity& feature, bool isUnlocked);
    void ShowBoard();

    void Wire(Button& button, std::function<void()> action);
    bool CheckShopConnection();  // tells the player when there is none

    // Where tiles lead that open no feature's screen.
    void OpenBuildMenu();
    void OpenShop();
    void SelectLot();
    void SelectUtility();
    void OpenMissions();
    void OpenWorldMap();

    // city_hud_promotions.cpp
    using CeremonyMaker = std::function<std::shared_ptr<ICeremony>()>;
    void SetupPromotionCallbacks();
    void AddPromotion(const UniqueId& id, std::shared_ptr<const CountdownTimer> timer,
                      CeremonyMaker makeCeremony);
    void RemovePromotion(const UniqueId& id);

    Ref<BurgerMenuButton> burgerMenuButton;
    Ref<ButtonCarousel> timedPromoButtonCarousel;
    Ref<UiRect> timedPromoUIAnchor;

    std::vector<Ref<SceneObject>> tileRows, otherParts;
    std::vector<Rect> covered;
    std::vector<Ref<FeatureTile>> tiles;
    OrderedMap<UniqueId, Ref<TimedPromoUIInstance>> timedPromoUIInstances;
    MultiActionCooldown multiActionCooldown{INITIAL_COOLDOWN};
    NarrativeMissionButtonHandler narrativeMissionButtonHandler;
    Ref<IGameplayBlocker> blocker;
    Ref<ICeremonyQueue> ceremonyQueue;
    Tween fadingIn;
    double uiBlockedTimer = 0;
    bool isShopConnected = false;
    bool proximitySelectionModeActivated = true;  // the closest lot is selected, not the first
};

}  // namespace Velmora
