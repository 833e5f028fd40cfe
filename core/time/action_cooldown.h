#pragma once

#include <functional>
#include <unordered_map>

#include "engine/base/ref.h"

namespace Velmora {

class SceneObject;

// Swallows presses that follow too quickly. Real time counts, from the start of the application: a press
// within the first cooldown after it is swallowed too.
class Cooldown {
public:
    explicit Cooldown(double duration) : cooldownDuration(duration) {}
    bool IsActionAllowed() const;
    void ReactivateCooldown();

private:
    double startTime = 0;
    double cooldownDuration;
};

// For one action.
class ActionCooldown : public Cooldown {
public:
    explicit ActionCooldown(std::function<void()> actionToExecute, double cooldownDuration = 1)
        : Cooldown(cooldownDuration), action(std::move(actionToExecute)) {}
    void ExecuteIfAllowed();

private:
    std::function<void()> action;
};

// For several buttons: pressing one blocks them all.
class MultiActionCooldown : public Cooldown {
public:
    explicit MultiActionCooldown(double cooldownDuration = 0.5) : Cooldown(cooldownDuration) {}

    void AddAction(const SceneObject& object, std::function<void()> action);
    void RemoveAction(const SceneObject& object);
    void RemoveAllActions() { actionLookup.clear(); }
    void ExecuteIfAllowed(const SceneObject& object);

private:
    std::unordered_map<std::int32_t, std::function<void()>> actionLookup;  // by the object's id
};

}  // namespace Velmora
