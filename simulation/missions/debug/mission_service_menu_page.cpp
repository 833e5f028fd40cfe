/*
 * Shows missions in the debug menu by group and status, with a button on each that moves it to its
 * next state. Draw opens the groups, DrawStatus lists one status, and DrawMission draws one
 * mission and reports whether its button was pressed. Only after the list is drawn does Act carry
 * out the press. The flag useShortVersion reduces a mission to a single button.
 */
#include "simulation/missions/debug/mission_service_menu_page.h"

#include <cmath>

#include "core/debug/debug_menu_context.h"
#include "core/messaging/message_service.h"
#include "engine/base/enum.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/info/info_module.h"
#include "simulation/modules/missions/mission_modules.h"

namespace Velmora {

namespace {

using enum MissionStatus;

// The names follow what Act does for the same status, so the two must be changed together.
std::string ActionName(MissionStatus status, bool isShort) {
    if (status == InProgress) return isShort ? "Complete" : "Complete mission";
    if (status == PendingReward) return isShort ? "Collect" : "Collect rewards";
    return isShort ? "Reactivate" : "Reactivate mission";
}

void Act(MissionServiceProvider& group, MissionStatus status, const UniqueId& id) {
    if (status == InProgress) return group.DebugMeetObjectives(id);
    if (status == Completed) return group.DebugReactivate(id);
    // Reached for PendingReward only. The reward is granted under the mission's own id, and then
    // the mission is completed.
    Bus().Send(GrantAvailableReward{.rewardId = id});
    group.CompleteMission(id);
}

void DrawObjective(const MissionObjective& objective, DebugMenuContext& context) {
    const std::string contexts =
        objective.TargetContext().IsEmpty() ? "" : Format(" / {0}", objective.TargetContexts());
    context.AddLabel(Format("[{0}] {1}{2}", objective.TargetVerb(), objective.TargetGoals(), contexts));
    context.AddLabel(
        Format("    TargetValue: {0} | Repeat Count: {1}", objective.TargetValues(), objective.repeatCount));
    // ProgressPercent is a fraction, so it is multiplied by 100 for display: 0.375 reads 37.50%.
    // The progress bar below takes the fraction as it is.
    context.AddLabel(Format("    ProgressValue: {0} | ProgressTotal: {1} => {2:N2}%",
                            objective.ProgressValue(), objective.ProgressTotal(),
                            objective.ProgressPercent() * 100));
    context.AddLabel(Format("    Repeat index: {0}", objective.CurrentProgress().repeatIndex));
    context.AddLabel(Format("    Satisfied: {0}", objective.IsSatisfied()));
}

}  // namespace

void MissionServiceMenuPage::Draw(MissionService& service, DebugMenuContext& context) {
    for (auto& group : service.GetAllValidProviders()) {
        const auto open = context.AddCategory(group.Name());
        if (!open) continue;
        for (const MissionStatus status : {InProgress, PendingReward, Completed})
            DrawStatus(group, status, context);
    }
}

void MissionServiceMenuPage::DrawStatus(MissionServiceProvider& group, MissionStatus status,
                                        DebugMenuContext& context) const {
    if (group[status].empty()) return;
    // The group's name in the first argument keeps equal statuses of different groups apart, while
    // the second is the status alone.
    const auto open = context.AddCategory(group.Name() + "." + EnumName(status), EnumName(status));
    if (!open) return;
    // The press is only noted here, because acting on it can change the very list that the loop
    // walks. If several buttons reported a press, the last would count.
    UniqueId pressed;
    for (const GameEntityPtr& mission : group[status]) {
        if (DrawMission(*mission, status, context)) pressed = mission->ContentId();
    }
    if (!pressed.IsEmpty()) Act(group, status, pressed);
}

bool MissionServiceMenuPage::DrawMission(const GameEntity& mission, MissionStatus status,
                                         DebugMenuContext& context) const {
    const auto& objectives = mission.Require<MissionObjectiveModule>();
    const std::string label = Format("[{0}] {1}", objectives.Objectives().front()->TargetVerb(),
                                     mission.Require<InfoModule>().Name());
    const std::string action = ActionName(status, useShortVersion);
    // The short form ends here, without a category or objectives.
    if (useShortVersion) return context.AddButton(action + " " + label);

    const auto open = context.AddCategory(label);
    // A folded mission draws no button, so it can't report a press.
    if (!open) return false;
    context.AddProgressBar(Format("Progress: {0} [{1} / {2}]", std::round(objectives.ProgressPercent() * 100),
                                  objectives.ProgressValue(), objectives.ProgressTotal()),
                           objectives.ProgressPercent());
    for (const MissionObjective* objective : objectives.Objectives()) DrawObjective(*objective, context);
    // The label goes into the first argument because the action's name is the same for all
    // missions of a status.
    return context.AddButton(label + action, action);
}

}  // namespace Velmora
