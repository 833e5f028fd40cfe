/*
 * Declares the provider that holds the selected building, the input receiver that works on it and
 * the ring of a long touch. Messages arrive through ReceiveGameplayMessage, and the selection ends
 * through LeaveSelection, be it by message, Clean or a soft restart. OnUpdate switches
 * interactions back on after a countdown, and OnLateUpdate draws the ring.
 */
#pragma once

#include <optional>
#include <vector>

#include "world/gameplay/gameplay_service.h"
#include "world/selection/building_selection_input_receiver.h"

namespace Velmora {

class UiRect;

// The mode in which one building is selected, and the ring that fills under a resting finger.
class BuildingSelectionServiceProvider : public GameplayServiceProvider {
public:
    static constexpr int REACTIVATION_COUNTDOWN = 5;  // frames

    int Priority() const override { return 999; }
    bool ReceiveGameplayMessage(const GameplayMessage& message) override;
    void OnWorldCityResponse(const WorldCityResponse& response) override;
    void ReceiveChangeContextNotice(const GameLoadingChangeContextNotice&) override { Clean(); }
    void Clean() override { LeaveSelection(); }

    const std::shared_ptr<GameEntity>& SelectedBuilding() const { return buildingEntity; }
    void DisplayTouchHoldVisual(float fill, const Vector2& screenPoint);  // for this frame

    void OnUpdate() override;
    void OnLateUpdate() override;
    void OnDestroyed() override { receiver.SetEnabled(false); }

    static void Describe(Description& provider);

    Ref<UiRect> outerCircle;
    Ref<UiRect> innerCircle;

private:
    struct Gauge {
        float fill;
        Vector2 position;
    };

    // Valid exactly as long as a building is selected.
    bool IsProviderValid() const override { return buildingEntity != nullptr; }
    void OnSoftRestart() override;

    void Observe(const GameplayMessage& message);
    void EnterSelection(std::shared_ptr<GameEntity> entity, Ref<SceneObject> object);
    void LeaveSelection();
    void SelectBuilding(bool isSelecting) const;

    BuildingSelectionInputReceiver receiver;
    std::vector<std::shared_ptr<const GameplayMessage>> gameplayMessages;  // from before the city was there
    std::shared_ptr<GameEntity> buildingEntity;
    // Set and cleared together with buildingEntity; SelectBuilding does nothing while it is null.
    Ref<SceneObject> buildingSceneObject;
    // Empty unless a hold was reported since the last late update.
    std::optional<Gauge> gauge;
    // Counts down only while the receiver expects reactivation.
    int countdownFrame = REACTIVATION_COUNTDOWN;
};

}  // namespace Velmora
