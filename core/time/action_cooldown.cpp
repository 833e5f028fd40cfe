/*
 * Runs an action only if enough real time has passed since the last one that ran; a swallowed
 * press doesn't extend the wait.
 */
#include "core/time/action_cooldown.h"

#include "core/log/debug_tools.h"
#include "core/util/safe_invoke.h"
#include "engine/app/application.h"
#include "engine/scene/scene_object.h"

namespace Velmora {

namespace {
double Now() {
    return Application::Current().GetClock().RealTime();
}
}  // namespace

bool Cooldown::IsActionAllowed() const {
    // Strictly greater: a press exactly at the end of the cooldown is still swallowed.
    return Now() - startTime > cooldownDuration;
}

void Cooldown::ReactivateCooldown() {
    startTime = Now();
}

void ActionCooldown::ExecuteIfAllowed() {
    if (!IsActionAllowed()) return;
    // Starts the cooldown before the action, so it also holds if the action throws.
    ReactivateCooldown();
    SafeInvoke(action);
}

void MultiActionCooldown::AddAction(const SceneObject& object, std::function<void()> action) {
    actionLookup.insert_or_assign(object.InstanceId(), std::move(action));
}

void MultiActionCooldown::RemoveAction(const SceneObject& object) {
    actionLookup.erase(object.InstanceId());
}

void MultiActionCooldown::ExecuteIfAllowed(const SceneObject& object) {
    const auto found = actionLookup.find(object.InstanceId());
    // Checked before the cooldown, so an unknown object is reported even while presses are
    // blocked, and doesn't start a cooldown.
    if (found == actionLookup.end()) {
        DebugTools::LogError("Corresponding action not found for " + object.Name());
        return;
    }
    if (!IsActionAllowed()) return;
    ReactivateCooldown();
    SafeInvoke(found->second);
}

}  // namespace Velmora
