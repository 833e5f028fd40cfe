/*
 * Shows the state of the scene service in the debug menu, read anew from its private members at
 * each Draw. The upper part goes through the active groups: first the active scene, then,
 * indented, all scenes of the group with their progress. The lower part has a category for each
 * known group, loaded or not. Nothing here changes the service.
 */
#pragma once

#include "assets/scenes/game_scene_service.h"
#include "core/debug/debug_menu_page.h"
#include "core/debug/private_member.h"

namespace Velmora {

// The last argument is the name of a private member of GameSceneService and has to follow it when
// it is renamed.
PRIVATE_MEMBER(SceneGroupsOf, GameSceneService, groups)
PRIVATE_MEMBER(ActiveSceneGroupsOf, GameSceneService, activeGroups)
PRIVATE_MEMBER(SessionOf, GameSceneService, session)

// The scenes of cities and mini-games, and how far the loaded ones are.
class GameSceneServiceMenuPage : public DebugMenuPageOf<GameSceneService> {
public:
    GameSceneServiceMenuPage() : DebugMenuPageOf("Scenes") {}

    void Draw(GameSceneService& service, DebugMenuContext& context) override {
        context.AddLabel("Active session: " + SessionOf(service).ToString());
        if (const auto active = context.AddCategory("Active Scenes")) {
            for (const auto& group : ActiveSceneGroupsOf(service)) {
                for (const auto& scene : group->Scenes()) {
                    if (group->IsActiveScene(*scene)) context.AddLabel(scene->Loader().Location());
                }
                // Held in a variable so that the indent covers the scenes of this group only.
                const auto indent = context.DoIndent(1);
                for (const auto& scene : group->Scenes()) DrawActive(*group, *scene, context);
            }
        }
        context.AddLabel("");
        for (const auto& [key, group] : SceneGroupsOf(service)) {
            const auto category = context.AddCategory(key.ToString());
            if (!category) continue;
            for (const auto& scene : group->Scenes()) {
                const auto color = context.DoColor(group->IsActiveScene(*scene) ? Yellow : White);
                context.AddLabel(scene->Loader().Location());
            }
        }
    }

private:
    static constexpr Color Yellow{1, 0.92f, 0.016f}, Green{0, 1, 0}, Grey{0.5f, 0.5f, 0.5f};

    static void DrawActive(const SceneGroup& group, const SceneReference& scene, DebugMenuContext& context) {
        const ResourceLoader& loader = scene.Loader();
        const bool isDone = loader.IsDone();
        // A scene that is done is green if it is the active one of its group, otherwise white. One
        // still on its way is grey below 0.1 and yellow from there on: 0.05 gives grey, 0.5
        // yellow.
        const auto color = context.DoColor(isDone ? (group.IsActiveScene(scene) ? Green : White)
                                                  : (loader.PercentComplete() < 0.1f ? Grey : Yellow));
        context.AddLabel("- " + loader.Location() + " " +
                         (isDone ? "[LOADED]" : Format("[{0}]", loader.PercentComplete())));
    }
};

}  // namespace Velmora
