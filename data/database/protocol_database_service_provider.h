#pragma once

#include "data/database/database_service.h"
#include "schema/tables/database_container.h"
#include "schema/tables/database_table.h"

namespace Velmora {

struct DatabaseHasChanged : ScriptableResourcesHaveChanged<ProtocolDatabaseContainer> {};

// Brings the tables that are shipped with the game.
class ProtocolDatabaseServiceProvider : public DatabaseServiceProvider {
public:
    int Priority() const override { return 0; }
    std::vector<std::string> ResourceKeywords() const override { return {"DatabaseBundle/"}; }
    std::shared_ptr<RequestCallbackOnChange> GetResourceChangeRequest() override;
    void OnResourceChanged(DatabaseService& service,
                           const std::shared_ptr<ResourcesHaveChangedResponse>& response) override;
    std::size_t ContainersLeft() const { return containersLeft; }  // neither unpacked nor failed yet

protected:
    using Container = std::shared_ptr<ScriptableObjectResourceReference<ProtocolDatabaseContainer>>;

    // The answer if it is the one to this provider's own request.
    DatabaseHasChanged* OwnAnswer(ResourcesHaveChangedResponse& response) const;
    void Load(const std::vector<Container>& references);
    virtual bool AreTablesRequired() const { return true; }
    bool UpdateResourcesLoading() override;
    void StoreResources(DatabaseService& service) override;
    void OnSoftRestart() override;
    void Forget();

    std::vector<Container> containers;  // held until their rows are handed over
    std::string failedTable;            // one that can't be read; empty when all can

private:
    void OnContainerLoaded(const Container& container);
    void Unpack(const Container& container);

    std::size_t containersLeft = 0;
    bool isLackReported = false;
    std::vector<Container> pendingUnpack;
    DatabaseTable::Entries loadedEntries;
    std::vector<std::pair<std::string, std::string>> loadedEnvelopes;  // row type and source, for developers
};

// Brings the tables that were downloaded, in place of shipped ones or beside them.
class ProtocolDatabaseLiveServiceProvider : public ProtocolDatabaseServiceProvider {
public:
    int Priority() const override { return 1; }
    std::vector<std::string> ResourceKeywords() const override { return {"DatabaseLive/"}; }
    void OnResourceChanged(DatabaseService& service,
                           const std::shared_ptr<ResourcesHaveChangedResponse>& response) override;
    void OnUpdate() override;

protected:
    bool AreTablesRequired() const override { return false; }
    bool UpdateResourcesLoading() override;
    void StoreResources(DatabaseService& service) override;

private:
    double liveDataTimeout = 0;  // seconds of waiting for the answer
    bool hasAnswer = false;
};

// Would bring tables that are still being worked on. It doesn't register by itself, so that a scene can hold it
// without players getting them: a developer calls Register.
class WipDatabaseServiceProvider : public ProtocolDatabaseServiceProvider {
public:
    std::vector<std::string> ResourceKeywords() const override { return {"DatabaseWIP/"}; }
    void AfterCreated() override {}
};

}  // namespace Velmora
