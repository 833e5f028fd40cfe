#pragma once

#include <vector>

#include "core/time/action_cooldown.h"
#include "engine/base/ordered_map.h"
#include "messages/entities.h"
#include "messages/player_action.h"
#include "screens/hud/narrative_mission_button_handler.h"
#include "ui/views/base_view.h"

namespace Velmora {

class BurgerMenuButton;
class Button;
class ButtonCarousel;
class CountdownTimer;
class GameActionMessage;
class ICeremony;
class ICeremonyQueue;
class IGameplayBlocker;
class TimedPromoUIInstance;
class UiRect;

struct CityHUDFeatureUnlock : GameEntityByIdResponse {};

// What the player does: the buttons that lead from the city to everything else. Those of locked features are
// absent. Their badges are components of their own (badges/).
class CityHudView : public BaseCommunicatorView {
public:
    static constexpr const char* BUTTON_CLICK_TRIGGER = "OnClick";
    static constexpr const char* SHOP_CONNECTION_ERROR = "ERROR_CANNOTCONNECTTOSHOP";
    static constexpr double INITIAL_COOLDOWN = 0.5;      // seconds between two taps, on whichever buttons
    static constexpr double CITYPROBLEM_COOLDOWN = 100;  // at most, until a problem's mini-game has started

    void TransitionIn() override;
    void TransitionOut(ViewActionComplete onOutComplete) override;
    void OnAndroidBackButtonPressed(bool isTutorialRunning) override;

    void OnCreated() override;
    void OnUpdate() override;
    void OnDisabled() override;
    static void Describe(Description& view);

private:
    void SetupCommunicatorCallback() override;
    void OnGameAction(const GameActionMessage& action);
    bool AcceptsTaps() const;

    void OnFeatureStates(const CityHUDFeatureUnlock& response);
    void SetFeatureUnlocked(const GameEntity& feature, bool isUnlocked);
    void ShowUnlockedFeatures();

    void WireButtons();
    void Wire(Button& button, std::function<void()> action,
              PlayerAction firstInteraction = PlayerAction::None);
    void OpenBuildMenu();
    bool CheckShopConnection();  // tells the player when there is none

    // city_hud_promotions.cpp
    using CeremonyMaker = std::function<std::shared_ptr<ICeremony>()>;
    void SetupPromotionCallbacks();
    void AddPromotion(const UniqueId& id, std::shared_ptr<const CountdownTimer> timer,
                      CeremonyMaker makeCeremony);
    void RemovePromotion(const UniqueId& id);

    Ref<Button> buildMenuButton, propertiesButton, cityProblemsButton, storyMissionsButton, airportButton,
        storeButton, leaderboardButton, chanceDrummetButton, stillyardButton, orvaneButton;
    Ref<SceneObject> airportFeature, auctionHouseFeature, venturesFeature, cityProblemsFeature,
        burgerMenuFeature, chanceDrummetFeature, stillyardFeature, orvaneFeature, leaderboardFeature,
        gameStoreFeature;
    Ref<BurgerMenuButton> burgerMenuButton;
    Ref<ButtonCarousel> timedPromoButtonCarousel;
    Ref<UiRect> timedPromoUIAnchor;

    struct Unlockable {
        UniqueId feature;
        Ref<SceneObject> root;
        bool isInBurgerMenu = false;
        bool isUnlocked = false;
    };
    std::vector<Unlockable> unlockables;
    OrderedMap<UniqueId, Ref<TimedPromoUIInstance>> timedPromoUIInstances;
    MultiActionCooldown multiActionCooldown{INITIAL_COOLDOWN};
    NarrativeMissionButtonHandler narrativeMissionButtonHandler;
    Ref<IGameplayBlocker> blocker;
    Ref<ICeremonyQueue> ceremonyQueue;
    double uiBlockedTimer = 0;
    bool isShopConnected = false;
    bool proximitySelectionModeActivated = true;  // the closest lot is selected, not the first
};

}  // namespace Velmora
