/*
 * Declares the panel through which the player confirms, turns, removes or cancels a building that
 * is being placed. What it shows arrives as a BuildingPlacementViewData through SetViewData, and
 * TransitionIn and TransitionOut bring the panel in and out. The click handlers and
 * OnSwitchBuildings are private, so other classes reach the view through its public overrides and
 * the messages it receives. The sounds for rotating and placing depend on the building's size and
 * share one lookup over perSize.
 */
#pragma once

#include "core/time/action_cooldown.h"
#include "engine/animation/tween.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/control.h"
#include "engine/ui/image.h"
#include "messages/entities.h"
#include "screens/states/selection_view_data.h"
#include "services/audio/audio_service.h"
#include "ui/views/base_view.h"
#include "ui/views/view_data.h"

namespace Velmora {

// Forward declarations are enough here, because the view holds these types by Ref or takes them by
// reference. A member held by value would need the full header.
class BuildingPlacementServiceProvider;
class ColorLibraryInstance;
class IPlayerProxy;
class LocalizedText;
class SpriteLibraryInstance;
class StarGroup;
class WorldBuildingInstance;
class WorldProperty;

// Adds no data to its base. Being a type of its own is what lets a receiver tell this answer from
// other responses that carry an entity by id.
struct BuildingPlacementFeatureUnlockResponse : GameEntityByIdResponse {};

// The sounds of buildings whose longer side has more cells than the size.
struct AudioEventPerSize {
    // An exclusive lower bound: with 2, a building of 3 by 1 cells qualifies and one of 2 by 2
    // does not. The default 0 admits every building that has a cell.
    int size = 0;
    std::string rotate, placement;

    static void Describe(Description& sounds);
};

// The buttons for the building in the player's hand. The placing itself, and the payment, are the placement
// service's.
class BuildingEditView : public BaseCommunicatorView,
                         public IViewDataReceiver<std::shared_ptr<BuildingPlacementViewData>> {
public:
    void SetViewData(const std::shared_ptr<BuildingPlacementViewData>& data) override;
    void TransitionIn() override;
    void TransitionOut(ViewActionComplete onOutComplete) override;
    void OnAndroidBackButtonPressed(bool isTutorialRunning) override;
    void OnCreated() override;
    void OnUpdate() override;
    static void Describe(Description& view);

private:
    void SetupCommunicatorCallback() override;
    void Load();
    void ShowBuildingType();
    void RefreshView();
    void NoteFeature(const GameEntity& feature);
    void SetButtonsInteractability();
    void ShowRentGain(const WorldBuildingInstance* building);
    void ShowPrice();
    void ShowPanel(bool isShown, bool fades);

    void OnConfirmClicked();
    void OnRotateClicked();
    void OnRemoveClicked();
    void OnCancelClicked();
    void OnBackClicked();
    void ShowWhereItStands(const WorldBuildingInstance& building);
    void OnSwitchBuildings(const BuildingPlacementSwitchBuildings& change);

    // The pointer to member picks the column, rotate or placement, so that both sounds go through
    // the same search by size.
    std::string SoundForSize(std::string AudioEventPerSize::* sound) const;  // may be empty
    void PostForSize(std::string AudioEventPerSize::* sound) const;
    Ref<SceneObject> BuildingInHand() const;

    Ref<Button> confirmButton, rotateButton, removeButton, cancelButton, backButton;
    Ref<Image> levelBanner, buildingTypeIcon;
    Color levelBannerColor, levelUpgradeColor;
    Ref<SceneObject> levelUpgradeFx;
    std::vector<Ref<Image>> framesToTint;
    Ref<LocalizedText> cardNameText, levelText;
    Ref<StarGroup> starGroup;
    Ref<SceneObject> rentGain;
    Ref<LocalizedText> rentGainText;
    Ref<SceneObject> priceIcon;
    Ref<LocalizedText> priceText;
    Color priceColor = White, lackColor = White;
    Ref<CanvasGroup> canvasGroup;
    float tweenDuration = 0.4f;
    Ease tweenEasingType = Ease::InOutExpo;
    float moveAudioCooldown = 0.3f;
    std::string remove = "Evt_Whoosh", open = "Evt_Open", close = "Evt_Close", impossible = "Evt_Refuse",
                buildingPlacementMove = "Evt_Tick";
    std::vector<AudioEventPerSize> perSize;

    std::shared_ptr<BuildingPlacementViewData> viewData;
    // Points to const, so the view can read the player's state but cannot change it through this
    // pointer.
    std::shared_ptr<const IPlayerProxy> player;
    Ref<BuildingPlacementServiceProvider> placement;
    Ref<ColorLibraryInstance> colorLibraryInstance;
    Ref<SpriteLibraryInstance> spriteLibraryInstance;
    std::vector<UniqueId> lockedFeatures;
    Ref<WorldProperty> lotOfRentGain;
    Cooldown moveBuildingAudioCooldown{0};
    AudioEventReference moveAudioEventId;
    Tween fadeTween;
};

}  // namespace Velmora
