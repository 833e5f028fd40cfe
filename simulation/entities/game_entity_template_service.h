#pragma once

#include <deque>

#include "core/services/service_communicator_behaviour.h"
#include "data/database/database_messages.h"
#include "messages/entities.h"
#include "simulation/entities/game_entity_template_service_provider.h"

namespace Velmora {

// Makes all entities. It tells the database which rows its providers' templates need, forwards each
// GameEntityByIdRequest there, and builds the entities from the contents that come back: a synchronous request
// at once, the others within a budget for each frame.
class GameEntityTemplateService
    : public ServiceCommunicatorBehaviour<GameEntityTemplateService, GameEntityTemplateServiceProvider> {
public:
    static constexpr int MAX_REQUEST_BUILT_PER_FRAME = 1000;
    static constexpr int MAX_ENTITY_BUILT_PER_FRAME = 100;

    const GameEntityTemplateServiceProvider::TemplateMap& Templates() const { return templates; }

    void OnUpdate() override;

protected:
    void SetupCommunicatorCallback() override;
    void OnRegister(GameEntityTemplateServiceProvider& provider) override;
    void OnUnregister(GameEntityTemplateServiceProvider& provider) override;
    void OnRestartNotice(const GameLoadingRestartNotice& notice) override;

private:
    struct ForwardedRequest;
    struct BuilderData {
        std::shared_ptr<const DatabaseContentByIdResponse> databaseResponse;
        std::shared_ptr<const GameEntityByIdRequest> entityRequest;
        std::size_t contentTracker = 0;  // the next content to build
        std::vector<GameEntityPtr> results;
    };

    void OnIdentifierRequest(const DatabaseIdentifierRequest& request);
    void OnEntityRequest(const GameEntityByIdRequest& request);
    void OnContents(const DatabaseContentByIdResponse& response);
    bool Build(BuilderData& build, int& budget);  // true when all its entities are built
    void Answer(BuilderData& build);

    GameEntityTemplateServiceProvider::TemplateMap templates;
    std::deque<BuilderData> pendingBuilderDatas;
    bool hasForwarded = false;
};

}  // namespace Velmora
