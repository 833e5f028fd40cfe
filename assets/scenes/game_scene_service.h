#pragma once

#include <deque>

#include "assets/resources/resource_dependent_service.h"
#include "assets/scenes/scene_group.h"
#include "messages/game_session.h"
#include "messages/scenes.h"

namespace Velmora {

class GameSceneService;

// Brings in all scenes below the folder Scenes.
class GameSceneServiceProvider
    : public ResourceDependentServiceProvider<GameSceneService, GameSceneServiceProvider> {
public:
    int Priority() const override { return 0; }
    std::vector<std::string> ResourceKeywords() const override { return {"Scenes/"}; }
    std::shared_ptr<RequestCallbackOnChange> GetResourceChangeRequest() override;
    void OnResourceChanged(GameSceneService& service,
                           const std::shared_ptr<ResourcesHaveChangedResponse>& response) override;
};

// Loads and unloads the scenes of cities and mini-games, a group at a time. The city of the open session is
// loaded when the loading process comes to the game itself, and goes when the session closes.
class GameSceneService : public ResourceDependentService<GameSceneService, GameSceneServiceProvider> {
    using Base = ResourceDependentService;

public:
    void AddScenes(const std::vector<std::shared_ptr<SceneReference>>& scenes);

protected:
    ServiceProviderUsageRuleType ServiceProviderUsageRule() const override {
        return ServiceProviderUsageRuleType::UseFirstValid;
    }
    void SetupCommunicatorCallback() override;
    void OnRestartNotice(const GameLoadingRestartNotice& notice) override;

private:
    enum class ServiceState { Idle, Loading, Unloading };
    // One at a time; the next one begins when all scenes of this one are done, well or badly.
    struct SceneRequest {
        ServiceState state = ServiceState::Idle;
        std::shared_ptr<SceneGroup> group;
        std::function<void(const std::shared_ptr<SceneReference>&)> onFinished;  // for each scene
    };

    void OnLoadScene(const LoadSceneRequest& request);
    void OnUnloadScene(const UnloadSceneRequest& request);
    std::shared_ptr<SceneGroup> FindGroup(const UniqueId& key) const;

    void LoadCity();
    void UnloadAll();
    void Enqueue(SceneRequest request);
    void StartNext();
    void OnSceneLoaded(const std::shared_ptr<SceneReference>& scene);
    void OnSceneActivated(const std::shared_ptr<SceneReference>& scene, const SceneTask& task);
    void OnSceneFailed(const SceneReference& scene);
    void OnSceneDone(const std::shared_ptr<SceneReference>& scene);
    void Report(LoadingTrackingStatus status, float progress = 1);

    OrderedMap<UniqueId, std::shared_ptr<SceneGroup>> groups;
    std::vector<std::shared_ptr<SceneGroup>> activeGroups;  // loaded, or about to be
    UniqueId session;
    bool knowsScenes = false;
    bool isCityWanted = false;  // as soon as its scenes are known
    SceneRequest current;
    std::deque<SceneRequest> waiting;
    std::size_t doneCount = 0;  // scenes of the current request
};

}  // namespace Velmora
