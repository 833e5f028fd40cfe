/*
 * Offers a button for each SceneText key among the assets. The one button set in the scene is
 * copied under the same parent until there are enough, then each gets a scene's name and a handler
 * that loads it alone.
 */
#include "devtools/test_scene/developer_scene_selector.h"

#include "engine/assets/assets.h"
#include "engine/assets/scenes.h"
#include "engine/assets/template.h"
#include "engine/ui/label.h"

namespace Velmora {

void DeveloperSceneSelector::Describe(Description& selector) {
    selector.Add<&DeveloperSceneSelector::firstButton>();
}

void DeveloperSceneSelector::OnCreated() {
    const std::vector<std::string> scenes = Application::Current().Get<Assets>().Keys<SceneText>();
    std::vector<Ref<Button>> buttons = {firstButton};
    SceneObject& first = firstButton->Object();
    while (buttons.size() < scenes.size())
        buttons.push_back(Instantiate(first, first.Parent()).Get<Button>());
    for (std::size_t i = 0; i < scenes.size(); ++i) {
        buttons[i]->Object().GetBelow<Label>()->SetText(scenes[i]);
        // The handler holds its own copy of the name, because the list is gone once OnCreated
        // returns.
        buttons[i]->clicked.Add(
            [scene = scenes[i]] { Application::Current().Get<Scenes>().LoadAlone(scene); });
    }
}

}  // namespace Velmora
