/*
 * Feeds tables from the backend's content into the resource service. BackendContent keeps them as
 * base64 text, checked by CheckTable; ResourceTriage wraps each piece for this version of the game
 * in a loader, which decodes it when it is loaded.
 */
#include "services/backend/content/backend_resources_provider.h"

#include "core/log/debug_tools.h"
#include "schema/message/base64.h"
#include "schema/tables/database_container.h"

namespace Velmora {

namespace {

// Gives null when the text isn't valid base64, so both callers test the result.
std::shared_ptr<ProtocolDatabaseContainer> ReadContainer(const std::string& encoded) {
    const auto bytes = FromBase64(encoded);
    return bytes ? ProtocolDatabaseContainer::CreateInstance(*bytes) : nullptr;
}

class LocalResourceLoader : public ResourceLoader {
public:
    // Keeps its own copy of the text, so the loader doesn't depend on the cache, whose entries can
    // be replaced.
    explicit LocalResourceLoader(const ContentInfo& info)
        : ResourceLoader(TypeOf<ProtocolDatabaseContainer>(), "DatabaseLive/" + info.localPath),
          encodedData(info.localData) {}

private:
    void Load() override {
        auto container = ReadContainer(encodedData);
        Complete(container ? AsyncStatus::Loaded : AsyncStatus::LoadingFailed, container);
    }
    // Completes without a container. The encoded text stays, so a later Load can decode it again.
    void Unload() override { Complete(AsyncStatus::Nothing); }

    const std::string encodedData;
};

}  // namespace

void BackendResourcesProvider::Report(LoadingTrackingStatus status) {
    TaskLoadingMessage::SendStatusUpdate<ResourceService, BackendResourcesProvider>(status);
}

void BackendResourcesProvider::CheckTable(const std::string& encoded) {
    const auto container = ReadContainer(encoded);
    if (!container || !container->GetEnvelope().innerMessage) throw ArgumentError("it is no table");
    // Unpacks the table as a trial during the check, long before a loader needs it.
    DatabaseUnpackerHelper::TryUnpack(*container);
}

void BackendResourcesProvider::SetManipulator(std::shared_ptr<DatabaseManipulator> manipulator) {
    backendContent.SetManipulator(std::move(manipulator));
    // Marks everything and not one path, unlike the localization, which asks for a single
    // language.
    backendContent.MarkAllContentForLoading();
}

void BackendResourcesProvider::OnCreated() {
    backendContent.Init();
}

void BackendResourcesProvider::ResourceTriage(std::deque<std::shared_ptr<ResourceLoader>>& queue) {
    // The empty path selects the tables of every path.
    BackendVersionInfo::Current().resources = backendContent.RetrieveData(
        "",
        [&queue](const ContentInfo& info) { queue.push_back(std::make_shared<LocalResourceLoader>(info)); });
    // Tells that the triage has run, even if it had no table to add to the queue.
    hasStoredResource = true;
    Report(LoadingTrackingStatus::Finished);
}

}  // namespace Velmora
