/*
 * Answers the messages of the loading process by loading and unloading groups of scenes, one
 * request at a time. AddScenes sorts the scenes that the provider brings into groups; a city
 * wanted before that is remembered and loaded then. Requests pass through Enqueue to StartNext,
 * which starts all scenes of the group together. Loaded scenes go on through OnSceneLoaded and
 * OnSceneActivated; these, like unloaded and failed ones, end in OnSceneDone, which counts them
 * and begins the next request after the last.
 */
#include "assets/scenes/game_scene_service.h"

#include "core/loading/gameplay_utils.h"
#include "core/log/debug_tools.h"

namespace Velmora {

std::shared_ptr<RequestCallbackOnChange> GameSceneServiceProvider::GetResourceChangeRequest() {
    auto request = Message::Create<RequestCallbackOn<ScenesHaveChanged>>();
    request->Init(ResourceKeywords());
    return request;
}

void GameSceneServiceProvider::OnResourceChanged(
    GameSceneService& service, const std::shared_ptr<ResourcesHaveChangedResponse>& response) {
    if (const auto scenes = std::dynamic_pointer_cast<ScenesHaveChanged>(response)) {
        service.AddScenes(scenes->references);
    }
}

void GameSceneService::SetupCommunicatorCallback() {
    Base::SetupCommunicatorCallback();
    // The session is only noted here; its city is loaded when a later notice calls LoadCity.
    On<GameSessionOpen>([this](const auto& message) { session = message.sessionContext; });
    OnAny<GameSessionClose, GameLoadingUnloadVisualCityNotice>([this] { UnloadAll(); });
    OnAny<GameLoadingGameplayNotice, GameLoadingLoadVisualCityNotice>([this] { LoadCity(); });
    // The session closes next.
    On<GameLoadingChangeContextNotice>([this] { Report(LoadingTrackingStatus::StartedLoading); });
    On(&GameSceneService::OnLoadScene);
    On(&GameSceneService::OnUnloadScene);
}

void GameSceneService::OnRestartNotice(const GameLoadingRestartNotice& notice) {
    // AddScenes appends to the groups, so a scene that is brought again would stand in an old
    // group twice. The activeGroups hold their own pointers, so what is loaded can still be
    // unloaded.
    groups.clear();
    knowsScenes = false;
    Base::OnRestartNotice(notice);
}

// --- which scenes there are ---

void GameSceneService::AddScenes(const std::vector<std::shared_ptr<SceneReference>>& scenes) {
    for (const auto& scene : scenes) {
        // AC_Gameplay and AC_Visual both give the key AC and so share a group.
        const UniqueId key = SceneGroup::KeyOf(UniqueId(scene->Loader().FileName()));
        if (key.IsEmpty()) continue;
        std::shared_ptr<SceneGroup>& group = groups[key];
        if (!group) {
            group = std::make_shared<SceneGroup>();
            Send(SessionDebugAvailable{.sessionContext = key.RawValue()});
        }
        group->Add(scene);
    }
    // Must be set before LoadCity, which would otherwise only note the wish again.
    knowsScenes = true;
    if (std::exchange(isCityWanted, false)) LoadCity();
}

std::shared_ptr<SceneGroup> GameSceneService::FindGroup(const UniqueId& key) const {
    const auto found = groups.find(key);
    return found == groups.end() ? nullptr : found->second;
}

// --- requests ---

void GameSceneService::LoadCity() {
    if (!knowsScenes) {
        isCityWanted = true;
        Report(LoadingTrackingStatus::StartedLoading);
    } else if (const auto group = FindGroup(session)) {
        Enqueue({.state = ServiceState::Loading, .group = group});
    } else {
        // Having no session is no error, there is just nothing to load. Finished is sent in both
        // cases, as no request follows that would report it.
        if (!session.IsEmpty()) DebugTools::LogError("There are no scenes for '{0}'", session);
        Report(LoadingTrackingStatus::Finished);
    }
}

void GameSceneService::UnloadAll() {
    if (activeGroups.empty()) Report(LoadingTrackingStatus::Finished);
    // Enqueue takes the group out of activeGroups, so the loop needs a copy.
    for (const auto& group : std::vector(activeGroups)) {
        Enqueue({.state = ServiceState::Unloading, .group = group});
    }
}

// The name is looked up as the key of a group: "Electric" is answered once for each scene in it,
// an unknown name at once and without a scene.
void GameSceneService::OnLoadScene(const LoadSceneRequest& request) {
    const auto answer = [this, request](const std::shared_ptr<SceneReference>& scene) {
        Reply(request, {.sceneReference = scene});
    };
    if (const auto group = FindGroup(UniqueId(request.scene)))
        Enqueue({ServiceState::Loading, group, answer});
    else
        answer(nullptr);
}

void GameSceneService::OnUnloadScene(const UnloadSceneRequest& request) {
    if (const auto group = FindGroup(UniqueId(request.scene))) {
        Enqueue({ServiceState::Unloading, group, [this, request](const auto&) { Reply(request); }});
    }
}

// --- one after the other ---

void GameSceneService::Enqueue(SceneRequest request) {
    // The list changes here and not when the request starts, so that UnloadAll also reaches groups
    // whose loading still waits.
    if (request.state == ServiceState::Loading)
        activeGroups.push_back(request.group);
    else
        std::erase(activeGroups, request.group);
    waiting.push_back(std::move(request));
    if (current.state == ServiceState::Idle) StartNext();
}

void GameSceneService::StartNext() {
    if (waiting.empty()) return;
    current = std::move(waiting.front());
    waiting.pop_front();
    doneCount = 0;
    Report(LoadingTrackingStatus::StartedLoading);
    // The request may be over before this ends.
    const auto [state, group, onFinished] = current;
    for (const auto& scene : group->Scenes()) {
        if (state == ServiceState::Loading) {
            // Set before the load begins, because a scene that is already there can call back
            // within LoadAsync.
            scene->SetLoadCompleted(this, &GameSceneService::OnSceneLoaded);
            scene->LoadAsync();
        } else {
            scene->SetLoadCompleted(this, &GameSceneService::OnSceneDone);
            scene->UnloadAsync();
        }
    }
}

void GameSceneService::OnSceneLoaded(const std::shared_ptr<SceneReference>& scene) {
    // A failed load calls back as well, and Activate would throw for it.
    if (!scene->IsLoaded()) return OnSceneFailed(*scene);
    scene->Activate().OnCompleted([self = Ref(this), scene](const SceneTask& task) {
        if (self) self->OnSceneActivated(scene, task);
    });
}

void GameSceneService::OnSceneActivated(const std::shared_ptr<SceneReference>& scene, const SceneTask& task) {
    if (task.HasFailed()) return OnSceneFailed(*scene);
    // Load requests with an onFinished come from a LoadSceneRequest; such scenes leave the active
    // scene of the world as it is.
    if (!current.onFinished && current.group->IsActiveScene(*scene)) {
        Application::Current().GetWorld().SetActiveScene(*task.GetScene());
    }
    OnSceneDone(scene);
}

void GameSceneService::OnSceneFailed(const SceneReference& scene) {
    GameplayUtils::SendLoadingFailed(scene.Loader().FileName());
    // The failed scene still counts, or the request would never end. Null tells whoever asked that
    // it didn't come.
    OnSceneDone(nullptr);
}

void GameSceneService::OnSceneDone(const std::shared_ptr<SceneReference>& scene) {
    if (current.onFinished) current.onFinished(scene);
    const std::size_t count = current.group->Scenes().size();
    if (++doneCount < count) {
        // With three scenes this reports 1/3 and then 2/3; the third one ends the request.
        Report(LoadingTrackingStatus::LoadingPrerequisite, static_cast<float>(doneCount) / count);
        return;
    }
    // Without this a later Enqueue would find the service busy and its request would wait forever.
    current = {};
    Report(LoadingTrackingStatus::Finished);
    StartNext();
}

void GameSceneService::Report(LoadingTrackingStatus status, float progress) {
    TaskLoadingMessage::SendStatusUpdate<GameSceneService>(status, progress);
}

}  // namespace Velmora
