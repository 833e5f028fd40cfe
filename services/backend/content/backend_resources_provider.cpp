#include "services/backend/content/backend_resources_provider.h"

#include "core/log/debug_tools.h"
#include "schema/message/base64.h"
#include "schema/tables/database_container.h"

namespace Velmora {

namespace {

class LocalResourceLoader : public ResourceLoader {
public:
    explicit LocalResourceLoader(const ContentInfo& info)
        : ResourceLoader(TypeOf<ProtocolDatabaseContainer>(), "DatabaseLive/" + info.localPath),
          encodedData(info.localData) {}

private:
    void Load() override {
        const auto bytes = FromBase64(encodedData);
        auto container = bytes ? ProtocolDatabaseContainer::CreateInstance(*bytes) : nullptr;
        if (!container) DebugTools::LogError("What the backend sent for '{0}' is no table", Location());
        Complete(container ? AsyncStatus::Loaded : AsyncStatus::LoadingFailed, container);
    }
    void Unload() override { Complete(AsyncStatus::Nothing); }

    const std::string encodedData;
};

}  // namespace

void BackendResourcesProvider::Report(LoadingTrackingStatus status) {
    TaskLoadingMessage::SendStatusUpdate<ResourceService, BackendResourcesProvider>(status);
}

void BackendResourcesProvider::SetManipulator(std::shared_ptr<DatabaseManipulator> manipulator) {
    backendContent.SetManipulator(std::move(manipulator));
    backendContent.MarkAllContentForLoading();
}

void BackendResourcesProvider::OnCreated() {
    backendContent.Init();
}

void BackendResourcesProvider::ResourceTriage(std::deque<std::shared_ptr<ResourceLoader>>& queue) {
    BackendVersionInfo::Current().resources = backendContent.RetrieveData(
        "",
        [&queue](const ContentInfo& info) { queue.push_back(std::make_shared<LocalResourceLoader>(info)); });
    hasStoredResource = true;
    Report(LoadingTrackingStatus::Finished);
}

}  // namespace Velmora
