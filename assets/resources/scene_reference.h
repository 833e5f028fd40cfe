#pragma once

#include <functional>

#include "assets/resources/resource_reference.h"
#include "engine/assets/scenes.h"

namespace Velmora {

// A scene. Loading it reads it but holds its objects back until it is activated.
class SceneReference : public AbstractResourceReference<SceneReference> {
public:
    using ResourceType = SceneTask;
    using AbstractResourceReference::AbstractResourceReference;

    SceneTask Activate();

    // Lets go of the scene; its objects are destroyed when nobody else holds it. The load-completed callback
    // tells when that is done.
    void UnloadAsync();
};

}  // namespace Velmora
