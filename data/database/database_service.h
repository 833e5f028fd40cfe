#pragma once

#include <vector>

#include "assets/resources/resource_dependent_service.h"
#include "data/database/database_content_registry.h"
#include "data/database/database_messages.h"

namespace Velmora {

class DatabaseService;

// Names of the steps in reports of loading.
struct DatabaseLoadingTags {
    struct ResourceLoading {};  // all of it
    struct StartLoading {};     // until the providers have their tables
    struct Loaded {};           // until the service has taken them over
};

enum class ResourcesLoadingStatus { NotStarted, Loading, Loaded, Stored };

// Brings tables into the database. The service waits until every valid provider has loaded, then takes over
// their rows, lowest priority number first.
class DatabaseServiceProvider
    : public ResourceDependentServiceProvider<DatabaseService, DatabaseServiceProvider> {
public:
    ResourcesLoadingStatus LoadingStatus() const { return status; }

    // Called by the service, each in its phase.
    void RefreshResourcesLoading() {
        if (status == ResourcesLoadingStatus::Loading && UpdateResourcesLoading()) {
            status = ResourcesLoadingStatus::Loaded;
        }
    }
    void StoreLoadedResources(DatabaseService& service) {
        if (status != ResourcesLoadingStatus::Loaded) return;
        StoreResources(service);
        status = ResourcesLoadingStatus::Stored;
    }

protected:
    void StartLoading(DatabaseService& service);
    // Each frame while loading; true when all tables are there.
    virtual bool UpdateResourcesLoading() = 0;
    // Hands its rows over.
    virtual void StoreResources(DatabaseService& service) = 0;
    void OnSoftRestart() override { status = ResourcesLoadingStatus::NotStarted; }

private:
    ResourcesLoadingStatus status = ResourcesLoadingStatus::NotStarted;
};

// Holds the static data of the game and answers DatabaseContentByIdRequest. Its providers load tables; the
// game's model says which rows belong together; then it joins them, over several frames. Requests wait until
// that is done.
class DatabaseService : public ResourceDependentService<DatabaseService, DatabaseServiceProvider>,
                        public IGroupLoadingTask {
public:
    // Called by a provider whose tables begin to load, also when others are long in use.
    void StartLoading();

    void SetEntries(const DatabaseTable::Entries& entries) { rows.SetEntries(entries); }
    void RemoveEntries(const MessageDescriptor& type, std::span<const std::uint64_t> guids) {
        rows.RemoveEntries(type, guids);
    }

    // Adds all rows of a type whose ids match a pattern; false when the result stays empty.
    bool TryGetEntries(const MessageDescriptor& type, const UniqueId& pattern,
                       TableRows<IDatabaseEntry>& result) const;

    bool DatabaseIsFunctional() const {
        return identifiersAre == Identifiers::Received && resourcesAre == Resources::Stored && !isRebuilding;
    }
    const SortedContent& Content() const { return sortedContent; }

    void OnStart() override;
    void OnUpdate() override;

protected:
    ServiceProviderUsageRuleType ServiceProviderUsageRule() const override {
        return ServiceProviderUsageRuleType::UseAllValid;
    }
    void SetupCommunicatorCallback() override;
    void OnRestartNotice(const GameLoadingRestartNotice& notice) override;

private:
    enum class Identifiers { Unknown, Asked, Received };
    enum class Resources { Loading, Loaded, Stored };

    void OnIdentifiersReceived(const DatabaseIdentifierResponse& response);
    void OnRequestContentById(const DatabaseContentByIdRequest& request);
    void Answer(const DatabaseContentByIdRequest& request);
    void AdvanceResources();
    void StoreResources();
    void StartRebuild();
    void AdvanceRebuild();

    RowStore rows;
    std::vector<std::shared_ptr<const CompositeIdentifier>> identifiers;
    DatabaseContentRegistry registry;
    SortedContent sortedContent;
    std::vector<std::shared_ptr<const DatabaseContentByIdRequest>> heldRequests;
    Identifiers identifiersAre = Identifiers::Unknown;
    Resources resourcesAre = Resources::Loading;
    bool isRebuilding = false;
};

}  // namespace Velmora
