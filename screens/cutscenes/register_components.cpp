/*
 * Registers the component types of the cutscene screens through a single call. Cutscene itself is
 * abstract and so isn't in the list.
 */
#include "engine/scene/component_type.h"
#include "screens/cutscenes/cutscene.h"
#include "screens/cutscenes/cutscene_view.h"
#include "screens/cutscenes/intro_cutscene_bootstrapper.h"
#include "screens/cutscenes/map_intro_sound.h"

namespace Velmora {

void RegisterScreensCutscenesComponents() {
    RegisterComponents<AnimatedCutscene, CityCameraAnchor, CutsceneView, IntroCutsceneBootstrapper,
                       MapIntroCutscene, MapIntroSound>();
}

}  // namespace Velmora
