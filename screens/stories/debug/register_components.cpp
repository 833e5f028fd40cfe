/*
 * Adds a debug button that asks the story provider for one fixed story. The call goes through
 * TryShowPeepStory, so pressing it does nothing once that story is in the viewed list.
 */
#include "core/debug/debug_menu_page.h"
#include "core/debug/debug_notebook.h"
#include "screens/stories/peep_story_service.h"

namespace Velmora {

namespace {

class PeepStoryCutsceneMenuPage : public DebugMenuPageOf<PeepStoryServiceProvider> {
public:
    PeepStoryCutsceneMenuPage() : DebugMenuPageOf("Citizen Stories") {}

    void Draw(PeepStoryServiceProvider& provider, DebugMenuContext& context) override {
        if (context.AddButton("Show Peep Story")) provider.TryShowPeepStory(UniqueId("AC_PeepStory_Arrival"));
    }
};

}  // namespace

void RegisterScreensStoriesDebugComponents() {
    RegisterDebugPages<PeepStoryCutsceneMenuPage>("PROGRESS:Progression");
}

}  // namespace Velmora
