/*
 * Puts a bubble on top of each building that the mission names, with the icon of the need or a
 * check mark. A refresh message throws away the old bubbles and builds new ones from its list. A
 * tap on an open need looks it up in the building and broadcasts the message for its shortcut.
 */
#include "features/citizens/bubbles/mission_hint_bubbles.h"

#include "core/log/debug_tools.h"
#include "core/messaging/message_service.h"
#include "engine/assets/field_kinds.h"
#include "engine/assets/template.h"
#include "engine/ui/field_kinds.h"
#include "engine/ui/image.h"
#include "messages/need_shortcut.h"
#include "messages/player_action.h"
#include "services/audio/audio_service.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/needs/need_module.h"
#include "ui/libraries/sprite_library.h"
#include "world/city/world_building_instance.h"

namespace Velmora {

void MissionNeedsHintVisual::Init(const MissionNeedHintBuildingBounds& shown,
                                  const SpriteLibraryInstance& needsLibrary) {
    // Must come first, since IsObjectiveCompleted reads the fill amount from hint: 0.99 still
    // shows the need, 1 shows the check mark.
    hint = shown;
    needImage->SetSprite(IsObjectiveCompleted() ? checkmarkSprite
                                                : needsLibrary.GetLibraryElement(hint.needId));
    // Raises the point from the centre to the top of the bounds: a centre at height 3 with
    // extents.y of 2 gives 5.
    BaseBubbleVisual::Init(hint.bounds.center + Vector3(0, hint.bounds.extents.y, 0));
}

void MissionNeedsHintVisual::OnClick() {
    // A check mark leads nowhere, and neither does a hint without its building.
    if (IsObjectiveCompleted() || !hint.worldBuildingInstance) return;
    const NeedDependency* need = FindNeed(*hint.worldBuildingInstance->Entity(), hint.needId);
    if (!need) return DebugTools::LogError("Unable to locate the NeedDependency for {0}", hint.needId);
    AudioService::Post(clickSound);
    NeedShortcutViewEnter enter;
    // The message gets its own copy of the need, so it doesn't depend on the pointer from
    // FindNeed.
    enter.Set({hint.worldBuildingInstance->Entity(), &hint.worldBuildingInstance->Object(),
               std::make_shared<NeedDependency>(*need)});
    Bus().Broadcast(std::move(enter));
    AnalyticsFirstInteraction::SendEventIfFirstOccurence(PlayerAction::MissionHintBubbleTapped);
}

void MissionNeedsHintVisual::Describe(Description& bubble) {
    using Self = MissionNeedsHintVisual;
    BaseBubbleVisual::Describe(bubble);
    bubble.Add<&Self::needImage, &Self::checkmarkSprite>();
}

void MissionHints::OnCreated() {
    SpriteLibraryInstanceExtensions::LoadSpriteLibrary(
        *this, UniqueId(SpriteLibraryConsts::Needs),
        [this](SpriteLibraryInstance& needs) { needsLibrary = &needs; });
}

void MissionHints::BeforeUpdate() {
    if (needsLibrary) AbstractDooberHandler::BeforeUpdate();
}

void MissionHints::Refresh(const RefreshMissionHintVisuals& refresh) {
    DestroyAllDoobers();
    for (const MissionNeedHintBuildingBounds& hint : refresh.missionNeedHintBuildingBounds) {
        const auto visual =
            missionNeedsHintVisualBlueprint->Instantiate(&Object()).Get<MissionNeedsHintVisual>();
        // Relies on BeforeUpdate, which holds messages back until needsLibrary is set.
        visual->Init(hint, *needsLibrary);
        missionNeedsHintVisuals.push_back(visual);
    }
}

void MissionHints::DestroyAllDoobers() {
    for (const auto& visual : std::exchange(missionNeedsHintVisuals, {})) visual->Destroy();
}

void MissionHints::Describe(Description& handler) {
    handler.Add<&MissionHints::missionNeedsHintVisualBlueprint>();
}

}  // namespace Velmora
