/*
 * Registers the component types of the stories, the service's provider among them; a new component
 * type belongs in this list.
 */
#include "engine/scene/component_type.h"
#include "screens/stories/peep_story_cutscene.h"
#include "screens/stories/peep_story_service.h"

namespace Velmora {

void RegisterScreensStoriesComponents() {
    RegisterComponents<PeepStoryCharacterSlot, PeepStoryCutscene, PeepStoryDialogueBubble,
                       PeepStoryNarrativeMissionComponent, PeepStoryServiceProvider>();
}

}  // namespace Velmora
