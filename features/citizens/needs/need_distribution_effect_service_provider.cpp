/*
 * Turns what the player does with buildings into need icons over the city. Each message handler
 * asks NeedEffects for a list of effects and passes it to Play, which puts one callback per effect
 * on a tween sequence. The callback ends in Spawn, which takes an icon from the pool and appends
 * it to elementsUsed. OnUpdate takes the expired ones from the front again. Nothing is shown until
 * the feature is unlocked and the city has finished loading. Leaving the city cancels what is
 * pending and empties the queue.
 */
#include "features/citizens/needs/need_distribution_effect_service_provider.h"

#include "core/ids/consts_filter.h"
#include "engine/animation/movement.h"
#include "engine/assets/field_kinds.h"
#include "engine/assets/template.h"
#include "engine/ui/canvas.h"
#include "messages/building_placement.h"
#include "messages/building_selection.h"
#include "messages/content_access.h"
#include "messages/world.h"
#include "services/audio/audio_service.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/access/unlockability_module.h"
#include "ui/views/view_manager.h"
#include "world/city/world_building_instance.h"
#include "world/city/world_property.h"

namespace Velmora {

namespace {

using Provider = NeedDistributionEffectServiceProvider;

// A carried building may still name a lot, so the lot's own list decides. Buildings are compared
// by address.
bool IsStanding(const WorldBuildingInstance& building) {
    return building.Property() && std::ranges::any_of(building.Property()->Buildings(),
                                                      [&](const auto& each) { return &*each == &building; });
}

}  // namespace

void Provider::SetupCommunicatorCallback() {
    // The pools are made before isPlayerInsideCity is set, because Spawn dereferences them without
    // a check.
    On<GameLoadingFinishedNotice>([this] {
        CreatePools();
        isPlayerInsideCity = true;
        // Once the feature is known to be unlocked, later loadings needn't ask again.
        if (!showNeedsVFX)
            Send(RequestEntities({ConstsFilter::NeedsVFXFeature}, TagMatchResultType::MatchExact));
    });
    OnAny<GameLoadingRestartNotice, GameLoadingChangeContextNotice, GameLoadingLoadMinigameNotice>(
        &Provider::LeaveCity);
    // The answer counts only for an entity whose unlock conditions are already met. If they are
    // met later, UnlockabilitySatisfied brings the entity to CheckFeature instead.
    On<GameEntityByIdResponse>([this](const GameEntityByIdResponse& response) {
        for (const GameEntityPtr& entity : response.content) {
            if (entity->Require<UnlockabilityModule>().Satisfied()) CheckFeature(*entity);
        }
    });
    On<UnlockabilitySatisfied>(
        [this](const UnlockabilitySatisfied& unlocked) { CheckFeature(*unlocked.gameEntity); });

    On(&Provider::OnReport);
    On(&Provider::OnSelected);
    On(&Provider::OnEdited);
    On(&Provider::OnOverProperty);
    On(&Provider::OnPlacementExit);
}

void Provider::CheckFeature(const GameEntity& entity) {
    if (ConstsFilter::NeedsVFXFeature.Match(entity.ContentId()).MatchExactly()) showNeedsVFX = true;
}

void Provider::CreatePools() {
    // Loading finishes more than once in a session. The container marks that the pools exist, so
    // they are reused.
    if (floatingNeedContainer) return;
    floatingNeedContainer =
        &containerBlueprint->Instantiate(&ViewManager::Instance().MainUICanvas().Object());
    floatingNeedContainer->SetFirstSibling();  // below every view
    // Trails fly through the world and hang below this service's own object. Icons belong to the
    // canvas and hang below the container.
    trailsPool.emplace(1, trailBlueprint->Root(), &Object());
    floatingNeedPool.emplace(1, floatingNeedBlueprint->Root(), floatingNeedContainer);
}

// Sequences are killed before the icons are recycled, so that no waiting callback can spawn a new
// icon into the emptied queue. The pools stay for the next city.
void Provider::LeaveCity() {
    isPlayerInsideCity = false;
    StopSequencesRunning();
    while (!elementsUsed.empty()) RecycleOldest();
}

// The container hangs below the main canvas and not below this object, so it has to be destroyed
// by hand.
void Provider::OnDestroyed() {
    if (floatingNeedContainer) floatingNeedContainer->Destroy();
}

// --- what the player does ---

void Provider::OnReport(const NeedDistributionReport& report) {
    if (!IsShowing() || !report.buildingTrigger) return;
    // A new report makes the remembered one stale, whatever its status is.
    liftReport.reset();
    // Lifting a building shows nothing yet, as it may still be put down again. The report and the
    // card are kept until OnPlacementExit knows how the placing ended.
    if (report.status == BuildingEvaluatedStatus::Deletion) {
        liftReport = report;
        liftedCard = report.buildingTrigger->Entity();
    } else if (report.status == BuildingEvaluatedStatus::Addition) {
        // Icons still waiting from the hovering would repeat what the placed building shows now.
        StopSequencesRunning();
        Play(NeedEffects::OfPlacing(report), needDistributionSettings->needIconStartTimeOffset);
    }
}

void Provider::OnSelected(const BuildingSelectionEnter& selection) {
    if (!IsShowing() || !selection.buildingSceneObject) return;
    // The need shortcut view selects the building again with this source when it closes. The icons
    // aren't played a second time for that.
    if (selection.enterBuildingPlacementSource == BuildUxViewSource::Shortcut) return;
    const auto building = selection.buildingSceneObject->Get<WorldBuildingInstance>();
    if (!building || !building->Property()) return;
    Play(NeedEffects::OfSelecting(
             building->Property()->GetDistributionReport(building, BuildingEvaluatedStatus::Addition)),
         needDistributionSettings->buildingSelectedTimeOffset);
}

void Provider::OnEdited(const BuildingPlacementEdited& edited) {
    buildingControlledInstance = edited.instanceEdited;
    // The shelf for a need puts it over another lot at once.
    propertyOfLifted = edited.instanceEdited ? edited.instanceEdited->Property() : nullptr;
    // Starting from the building's own lot lets the first hover over another lot count as leaving
    // it.
    lastPropertyHovered = propertyOfLifted;
    isFirstPropertyHovered = true;
}

// Example: a building lifted from lot A is first reported over A, and nothing plays. Over B, the
// gains at B and the losses at A play. Over C, the gains at C play and the icons shown for B give
// way, as B never had the building.
void Provider::OnOverProperty(const BuildingOverProperty& over) {
    // The message may be older than the placing.
    if (!IsShowing() || !buildingControlledInstance || IsStanding(*buildingControlledInstance)) return;
    WorldBuildingInstance& building = *buildingControlledInstance;
    const Ref<WorldProperty> hovered = over.worldProperty;
    const float delay = needDistributionSettings->needIconStartTimeOffset;
    StopSequencesRunning();

    // That a building which was just lifted is over its own lot is no news.
    if (hovered && !(std::exchange(isFirstPropertyHovered, false) && hovered == propertyOfLifted))
        Play(NeedEffects::OfArriving(building, *hovered), delay);
    if (lastPropertyHovered && lastPropertyHovered != hovered) {
        if (lastPropertyHovered == propertyOfLifted) {
            Play(NeedEffects::OfLeaving(building, *lastPropertyHovered), delay);
        } else {  // what a lot was only promised it doesn't lose
            for (const FloatingNeedQueued& shown : elementsUsed) shown.element->GiveWay();
        }
    }
    if (hovered) lastPropertyHovered = hovered;
}

void Provider::OnPlacementExit(const BuildingPlacementExit& exit) {
    // Only a real removal plays the losses kept by OnReport. Other card types than business and
    // decoration show nothing here.
    if (exit.exitPlacementSource == ExitPlacementSource::Remove && liftReport) {
        const float delay = needDistributionSettings->buildingRemovedStartTimeOffset;
        if (liftedCard->Type() == GameEntityTypes::Business)
            Play(NeedEffects::OfRemovingBusiness(*liftReport), delay);
        if (liftedCard->Type() == GameEntityTypes::Decoration)
            Play(NeedEffects::OfRemovingDecoration(*liftReport), delay);
    }
    liftReport.reset();
    // From now on OnOverProperty ignores hover messages that arrive late.
    buildingControlledInstance = nullptr;
}

// --- icons ---

void Provider::Play(std::vector<NeedEffect> effects, float delay) {
    if (effects.empty()) return;
    // Finished sequences are dropped here, so the list doesn't grow with each event.
    std::erase_if(sequencesRunning, [](const Sequence& sequence) { return !sequence.IsPlaying(); });
    const Sequence sequence = sequencesRunning.emplace_back(GetTweens().NewSequence(this));
    for (NeedEffect& effect : effects) {
        // Effects with the same turn appear together. With a delay of 0 and a multiNeedDelay of
        // 2.5, turns 0, 1 and 2 start after 0, 2.5 and 5 seconds.
        const float time = delay + needDistributionSettings->multiNeedDelay * effect.turn;
        // The callback owns its effect, because the vector is gone by the time it runs.
        sequence.InsertCallback(time, [this, effect = std::move(effect)] { Spawn(effect); });
    }
}

void Provider::StopSequencesRunning() {
    // The list is emptied before the first Kill, so the loop runs over its own copy.
    for (const Sequence& sequence : std::exchange(sequencesRunning, {})) sequence.Kill();
}

void Provider::Spawn(const NeedEffect& effect) {
    // A value of 0, as for a building that is of no use to its neighbours, gets the positive
    // sound.
    AudioService::Post(effect.value < 0 ? buildingSetNegative : buildingSetPositive);
    for (const FloatingNeedQueued& shown : elementsUsed) {
        // The exact comparison works because positions over a building that hasn't moved come from
        // the same calculation. Without this, two icons would overlap.
        if (shown.element && shown.element->Effect().position == effect.position) shown.element->GiveWay();
    }
    const Ref<FloatingNeed> icon = floatingNeedPool->Acquire();
    icon->Object().SetLastSibling();
    icon->Set(effect, *needDistributionSettings, *trailsPool);
    // Appending with the current time keeps the queue sorted by age, on which OnUpdate relies.
    elementsUsed.push_back({icon, Application::Current().GetClock().Time()});
}

void Provider::OnUpdate() {
    if (elementsUsed.empty()) return;
    // Only the front can be the next to expire. At most one icon goes per frame; with an alive
    // time of 3.5, an icon spawned at 10 goes in the first frame after 13.5.
    if (Application::Current().GetClock().Time() - elementsUsed.front().time >
        needDistributionSettings->floatingNeedAliveTime)
        RecycleOldest();
}

// The queue must not be empty. The entry is removed even if its icon no longer exists, otherwise
// the loop in LeaveCity would never end.
void Provider::RecycleOldest() {
    const Ref<FloatingNeed> icon = elementsUsed.front().element;
    elementsUsed.pop_front();
    if (icon) floatingNeedPool->Recycle(*icon);
}

void Provider::Describe(Description& provider) {
    using Self = Provider;
    provider.Add<&Self::floatingNeedBlueprint, &Self::trailBlueprint, &Self::containerBlueprint,
                 &Self::needDistributionSettings, &Self::buildingSetPositive, &Self::buildingSetNegative>();
}

}  // namespace Velmora
