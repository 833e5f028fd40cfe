/*
 * Lets the resource service load tables that were downloaded or kept on the device. The service's
 * loading depends on BackendContent: IsInitialized turns true when the update is complete or its
 * wait is over, and the triage then queues what the cache holds.
 */
#pragma once

#include "assets/resources/resource_service.h"
#include "services/backend/content/backend_content.h"
#include "services/backend/content/backend_remote_provider.h"
#include "services/backend/data/resource_manipulator.h"

namespace Velmora {

// Tables that the backend replaces. They lie in "DatabaseLive/", beside those that came with the game.
class BackendResourcesProvider : public ResourceServiceProvider {
public:
    int Priority() const override { return 0; }
    void SetManipulator(std::shared_ptr<DatabaseManipulator> manipulator);
    BackendContent& Content() { return backendContent; }

    void OnCreated() override;
    void Init() override { Report(LoadingTrackingStatus::HasLoadedPrerequisite); }
    // Before SetManipulator has started the content this is false, since reading the cache in Init
    // doesn't set it.
    bool IsInitialized() const override { return backendContent.IsInitialized(); }
    void ResourceTriage(std::deque<std::shared_ptr<ResourceLoader>>& queue) override;
    bool HasStoredResource() const override { return hasStoredResource; }
    // Has to go on after the initialization too, or an update that comes late wouldn't be saved
    // for the next start.
    void OnUpdate() override { backendContent.Update(); }

private:
    static void Report(LoadingTrackingStatus status);
    static void CheckTable(const std::string& encoded);

    BackendContent backendContent{"LocalResources.protopak", CheckTable};
    bool hasStoredResource = false;
};

// Creates the provider above as a child object and hands it the DatabaseManipulator after a login.
class BackendRemoteDatabaseProvider
    : public BackendRemoteResourceProvider<BackendResourcesProvider, DatabaseManipulator> {};

}  // namespace Velmora
