/*
 * Declares the service that listens for building messages and shows need icons for them. Handlers
 * schedule sequences, sequences spawn icons, and the icons wait in a queue until their time is
 * over. The state of the building in the hand lives from one message to the next, so the handlers
 * depend on the order edit, hover, exit.
 */
#pragma once

#include <deque>

#include "engine/animation/tween.h"
#include "features/citizens/needs/floating_need.h"
#include "messages/entities.h"
#include "world/city/need_distribution_report.h"
#include "world/lighting/visual_effect_service.h"

namespace Velmora {

class Template;
struct BuildingOverProperty;
struct BuildingPlacementEdited;
struct BuildingPlacementExit;
struct BuildingSelectionEnter;

// Shows need icons when a building is placed, selected, dragged over lots or removed.
class NeedDistributionEffectServiceProvider final : public VisualEffectServiceProvider {
public:
    // The time is the clock's at spawning, in seconds, and is compared with floatingNeedAliveTime.
    struct FloatingNeedQueued {
        Ref<FloatingNeed> element;
        double time = 0;
    };
    const std::deque<FloatingNeedQueued>& ElementsUsed() const { return elementsUsed; }  // oldest first

    void OnUpdate() override;
    void OnDestroyed() override;
    static void Describe(Description& provider);

private:
    void SetupCommunicatorCallback() override;
    void CreatePools();
    void CheckFeature(const GameEntity& entity);
    void LeaveCity();

    void OnReport(const NeedDistributionReport& report);
    void OnSelected(const BuildingSelectionEnter& selection);
    void OnEdited(const BuildingPlacementEdited& edited);
    void OnOverProperty(const BuildingOverProperty& over);
    void OnPlacementExit(const BuildingPlacementExit& exit);

    // The message handlers that compute effects ask this first; it also implies that the pools
    // exist.
    bool IsShowing() const { return showNeedsVFX && isPlayerInsideCity; }
    void Play(std::vector<NeedEffect> effects, float delay);
    void StopSequencesRunning();  // icons that are shown live on
    void Spawn(const NeedEffect& effect);
    void RecycleOldest();

    std::shared_ptr<Template> floatingNeedBlueprint, trailBlueprint, containerBlueprint;
    std::shared_ptr<NeedDistributionSettings> needDistributionSettings;
    std::string buildingSetPositive = "Evt_Pop", buildingSetNegative = "Evt_Tick";

    bool isPlayerInsideCity = false;
    // Set by CheckFeature and never taken back.
    bool showNeedsVFX = false;
    Ref<SceneObject> floatingNeedContainer;
    // Empty until the first loading has finished, since the pools need the main canvas.
    std::optional<Pool<FloatingNeedTrail>> trailsPool;
    std::optional<Pool<FloatingNeed>> floatingNeedPool;
    std::deque<FloatingNeedQueued> elementsUsed;
    std::vector<Sequence> sequencesRunning;

    // The building in the hand.
    Ref<WorldBuildingInstance> buildingControlledInstance;
    // Stays at the last real lot while the building is over none.
    Ref<WorldProperty> lastPropertyHovered;
    Ref<WorldProperty> propertyOfLifted;
    std::optional<NeedDistributionReport> liftReport;  // when it was taken off a lot
    // Set together with liftReport and meaningful only while that has a value.
    GameEntityPtr liftedCard;
    // Used up by the first hover over a lot, and set again by each edit.
    bool isFirstPropertyHovered = true;
};

}  // namespace Velmora
