#include "engine/register_components.h"

#include "engine/rendering/camera.h"
#include "engine/rendering/mesh_renderer.h"
#include "engine/rendering/spinner.h"

namespace Velmora {

void RegisterEngineComponents() {
    RegisterComponents<Camera, MeshRenderer, Spinner>();
}

}  // namespace Velmora
