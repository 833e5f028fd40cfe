#pragma once

#include <optional>

#include "core/time/action_cooldown.h"
#include "messages/building_placement.h"
#include "world/gameplay/gameplay_service.h"
#include "world/placement/building_drag.h"
#include "world/placement/building_purchase.h"

namespace Velmora {

class ArrowGizmoController;
class ClearView;
class Template;
class WorldCity;

// Where a building stood before the player picked it up.
struct BuildingPlacementSave {
    Ref<WorldProperty> property;
    Ref<SceneObject> gridObject;
    Vector3Int cellPosition;
    int rotationState;
};

// The mode in which the player has a building in the hand: a new one from its card, or one that was picked up.
// It is put down, put back, or put away (messages/building_placement.h).
class BuildingPlacementServiceProvider : public GameplayServiceProvider {
public:
    static constexpr double ROTATION_COOLDOWN = 0.5;

    int Priority() const override { return 1000; }
    bool ReceiveGameplayMessage(const GameplayMessage& message) override;
    void OnWorldCityResponse(const WorldCityResponse& response) override;
    void ReceiveLoadingFinished(const GameLoadingFinishedNotice&) override { drag.AskForCamera(); }
    void ReceiveChangeContextNotice(const GameLoadingChangeContextNotice&) override { Clean(); }
    void ShowPlacementArrows(bool show) override;
    void Clean() override;

    // The building in the hand, and where it came from; a new one has no origin.
    const Ref<WorldBuildingInstance>& BuildingWorld() const { return edited; }
    const std::optional<BuildingPlacementSave>& Origin() const { return origin; }

    void OnCreated() override;
    void OnUpdate() override;
    void OnDestroyed() override { drag.End(); }

    static void Describe(Description& provider);

    std::string buildingPlacementLift;  // a sound
    std::shared_ptr<Template> buildingBlueprintReference;
    std::shared_ptr<Template> arrowGizmo;
    Ref<BuildingDragCameraMarginsHandler> dragCameraHandler;
    Ref<ClearView> clearView;

private:
    bool IsProviderValid() const override { return static_cast<bool>(edited); }
    void OnSoftRestart() override { Clean(); }
    bool ReceiveWhilePlacing(const GameplayMessage& message);

    void OnEnter(const BuildingPlacementEnter& enter);
    void OnExit(const BuildingPlacementExit& exit);
    void OnPlaceAttempt(const BuildingPlacementPlaceAttempt& attempt);
    void OnSwitchBuildings(const BuildingPlacementSwitchBuildings& message);
    void OnRotate();
    void OnRestrict(const UniqueId& propertyId);
    void OnPaymentRefused(const GameEntity& card);

    WorldBuildingInstance& CreateBuilding(const std::shared_ptr<GameEntity>& entity) const;
    void Lift(WorldBuildingInstance& building);
    void Unregister(WorldBuildingInstance& building);
    void TakeInHand(WorldBuildingInstance& building);
    void PutDown();
    void ReportMove() const;
    static void ReportRemoval(const GameEntity& card, const WorldProperty& plot);
    void Cancel();
    void Discard();
    void EmptyHand();

    Ref<WorldCity> worldCity;
    Ref<WorldBuildingInstance> edited;
    std::optional<BuildingPlacementSave> origin;
    BuildingDrag drag;
    BuildingPurchase purchase;
    Ref<ArrowGizmoController> gizmoInstance;
    Cooldown rotationActionCooldown{ROTATION_COOLDOWN};
};

}  // namespace Velmora
