#pragma once

#include <string>
#include <utility>

#include "data/database/composite_identifier.h"

namespace Velmora {

class GameEntity;

// Return true or false, or ModuleInitResult::Failure("why").
class ModuleInitResult {
public:
    ModuleInitResult(bool succeeded) : initSucceeded(succeeded) {}
    static ModuleInitResult Failure(std::string reason) {
        ModuleInitResult result(false);
        result.failureReason = std::move(reason);
        return result;
    }

    explicit operator bool() const { return initSucceeded; }
    const std::string& FailureReason() const { return failureReason; }

private:
    bool initSucceeded;
    std::string failureReason;
};

// A part of an entity with one job. It names the rows that it needs and answers questions about them;
// simulation/modules/building/building_module.h is a typical one. Mark a module final unless others derive
// from it: it is then found faster.
class Module {
public:
    Module() = default;
    Module(const Module&) = delete;
    Module& operator=(const Module&) = delete;
    virtual ~Module() = default;

    // Called once for a template, to tell the database what to join, and once for each entity, to fill the
    // fields. Two modules of a template can't join the same type of row.
    virtual void Join(ICompositeIdentifier& identifier) {}
    // Derives values from the rows. A module that fails is logged and left out of its entity.
    virtual ModuleInitResult Initialize(const CompositeContent& content) { return true; }
    // All modules of the entity are there now.
    virtual void Start() {}

    GameEntity& Owner() const { return *owner; }

private:
    friend class GameEntity;
    GameEntity* owner = nullptr;
};

}  // namespace Velmora
