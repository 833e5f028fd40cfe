#include "engine/scene/component_type.h"
#include "screens/cutscenes/cutscene.h"
#include "screens/cutscenes/cutscene_view.h"
#include "screens/cutscenes/intro_cutscene_bootstrapper.h"

namespace Velmora {

void RegisterScreensCutscenesComponents() {
    RegisterComponents<AnimatedCutscene, CityCameraAnchor, CutsceneView, IntroCutsceneBootstrapper,
                       MapIntroCutscene>();
}

}  // namespace Velmora
