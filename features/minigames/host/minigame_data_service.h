/*
 * Declares the request for level texts, the service that answers it and the provider that holds
 * the content. The service only routes the request; the provider initializes its backend content
 * when created, updates it from then on and builds a fresh map for each call.
 */
#pragma once

#include <map>

#include "core/services/service_communicator_behaviour.h"
#include "engine/text/text_node.h"
#include "services/backend/content/backend_content.h"
#include "services/backend/content/backend_remote_provider.h"
#include "services/backend/data/resource_manipulator.h"

namespace Velmora {

struct GetMinigameLevelDataResponse : ResponseMessage {
    std::map<std::string, std::string> minigameLevelData;  // JSON by the game's tag
};
struct GetMinigameLevelDataRequest : RequestMessageFor<GetMinigameLevelDataResponse> {};

// Declared ahead because the service and its provider name each other as template arguments.
class MinigameDataServiceProvider;

class MinigameDataService final
    : public ServiceCommunicatorBehaviour<MinigameDataService, MinigameDataServiceProvider> {
    void SetupCommunicatorCallback() override;
};

// The level texts that came with the game, and those that the backend puts in their place.
class MinigameDataServiceProvider final
    : public ProviderFor<MinigameDataService, MinigameDataServiceProvider> {
public:
    // The first is a folder of assets, the second the start of a backend path. They differ by one
    // letter and are not interchangeable.
    static constexpr std::string_view MINIGAME_FOLDER_LOCATION = "Minigames/", MINIGAME_PREFIX = "Minigame/";

    int Priority() const override { return 100; }
    std::map<std::string, std::string> MinigameData() const;
    void SetManipulator(std::shared_ptr<MinigameDataManipulator> manipulator);

    void OnCreated() override { backendContent.Init(); }
    void OnUpdate() override;

private:
    static void Report(LoadingTrackingStatus status);

    // The parsed tree is dropped, since the texts themselves are what gets handed out.
    BackendContent backendContent{"LocalMinigame.protopak",
                                  [](const std::string& json) { TextNode::ParseJson(json, "JSON"); }};
    // True from SetManipulator until the first update that finds the content initialized.
    bool isDownloading = false;
};

class BackendRemoteMinigameProvider final
    : public BackendRemoteResourceProvider<MinigameDataServiceProvider, MinigameDataManipulator> {};

}  // namespace Velmora
