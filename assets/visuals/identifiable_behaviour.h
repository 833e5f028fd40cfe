#pragma once

#include "core/ids/identifiable.h"
#include "engine/scene/scene_object.h"

namespace Velmora {

// Base of components that show the piece of content with their id. A new id asks for what belongs to it, the
// empty one drops what is held.
class IdentifiableBehaviour : public Component, public IIdentifiable {
public:
    UniqueId GetUniqueId() const override { return uniqueId; }
    void SetUniqueId(const UniqueId& id) override;

    void OnCreated() override { uniqueId = savedUniqueId; }
    void OnDestroyed() override { ClearIdDependencies(); }

    static void Describe(Description& behaviour);

protected:
    virtual bool HasLoadedUniqueId() const = 0;  // whether a change of the id matters yet
    virtual void NotifyNewId() = 0;
    virtual void ClearIdDependencies() = 0;

private:
    UniqueId savedUniqueId;  // as the scene has it
    UniqueId uniqueId;
};

}  // namespace Velmora
