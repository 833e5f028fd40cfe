/*
 * Runs a game against a local backend and writes what the game hears of it into a list of short
 * lines that a test can compare. BackendGame sets the folder, the metadata and the listener before
 * any login, so that a test can still change the backend; Login then adds the provider, gives the
 * first loading notice and lets ten steps pass.
 */
#pragma once

#include <gtest/gtest.h>

#include "core/testing/test_game.h"
#include "engine/device/device.h"
#include "engine/device/local_backend_client.h"
#include "engine/files/folders.h"
#include "engine/files/temporary_folder.h"
#include "services/backend/backend_service.h"
#include "services/backend/login/backend_user_service_provider.h"

namespace Velmora {

// Writes down what the game hears of its backend.
class LoginListener : public CommunicatorBehaviour {
public:
    std::vector<std::string> heard;
    std::shared_ptr<const LoginFailed> refusal;

    void SetupCommunicatorCallback() override {
        On<PlayerLoggedIn>([this](const auto& login) { heard.push_back("player " + login.playerId); });
        On<LoginFailed>([this](const auto& failed) {
            heard.push_back("refused");
            refusal = Keep(failed);
        });
        On<BackendOperationStatusBroadcast>([this](const auto& ended) {
            // A status other than NeedUpload is written down as a download.
            heard.push_back(
                std::string(ended.status == BackendDataStatus::NeedUpload ? "upload" : "download") +
                (ended.wasSuccess ? "" : " failed"));
        });
        On<BackendDataAccessResponse>([this](const auto& response) {
            heard.push_back(Format("{0} manipulators", response.manipulators.size()));
        });
        On<BackendPlayerInfoResponse>(
            [this](const auto& info) { heard.push_back("info " + info.playerId + " " + info.titleId); });
    }
    void Say(std::shared_ptr<BroadcastMessage> message) { Broadcast(std::move(message)); }
    void Ask(std::shared_ptr<TargetedMessage> message) { Send(std::move(message)); }
};

// A game with the local backend, whose files lie in a folder that the next game of the test finds again.
struct BackendGame : TestGame {
    explicit BackendGame(const std::string& metadata = R"({"androidMinVersion": "1.0"})") {
        application.Get<Folders>().persistentData = Folder();
        backend.titleData["LoadingMetadata"] = metadata;
        listener = &Add<LoginListener>();
    }

    // One folder for the whole run of the test program, so a test that needs a fresh start has to
    // empty it first.
    static const Path& Folder() {
        static const TemporaryFolder folder;
        return folder;
    }

    void BeginLoading() { listener->Say(Message::Create<GameLoadingFirstTimeLoadingNotice>()); }
    void Login() {
        login = &Add<BackendUserServiceProvider>();
        BeginLoading();
        Step(10);
    }

    // Initialised before the constructor's body, which already fills in its metadata.
    LocalBackendClient& backend = BackendClient::Use<LocalBackendClient>();
    LoginListener* listener;
    // Null until Login has been called.
    BackendUserServiceProvider* login = nullptr;
};

}  // namespace Velmora
