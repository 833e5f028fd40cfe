/*
 * Gives a test a whole game over a temporary folder and a local backend. Files are shipped into
 * the content folder, Run steps the game through simulated time, and RelayLog notes the messages
 * sent meanwhile. Restart replaces the game but not the folder, so what one run saved is there for
 * the next.
 */
#pragma once

#include <gmock/gmock.h>

#include "core/testing/test_game.h"
#include "data/packing/packed_text.h"
#include "engine/assets/assets.h"
#include "engine/assets/text_asset.h"
#include "engine/device/local_backend_client.h"
#include "engine/files/folders.h"
#include "engine/files/temporary_folder.h"
#include "spare/store/framework/message_relay.h"
#include "store/database/json.h"
#include "store/database/table_check.h"

namespace Velmora {

using testing::ElementsAre;
using testing::IsEmpty;

// Writes down the messages of one enumeration: "LocalLoadComplete yes".
template <class Enum>
struct RelayLog : IMessageObserver {
    RelayLog() { MessageRelay::Register<Enum>(*this); }
    void HandleMessage(RelayMessage message, const RelayData& data) override {
        // The pointer form of any_cast gives null when the first value is not a bool; the message
        // is then logged by its name alone.
        const bool* flag = data.empty() ? nullptr : std::any_cast<bool>(&data[0]);
        lines.push_back(EnumName(static_cast<Enum>(message.value)) + (flag ? (*flag ? " yes" : " no") : ""));
        lastData = data;
    }
    std::vector<std::string> Take() { return std::exchange(lines, {}); }

    std::vector<std::string> lines;
    RelayData lastData;
};

// An application with folders of its own, no content, and a local backend.
class FrameworkTest : public testing::Test {
protected:
    FrameworkTest() { Restart(); }

    // A new run on the same device, with the same built-in files.
    void Restart() {
        game.reset();
        game.emplace();
        game->application.Get<Folders>() = {.persistentData = folder / "data", .content = folder / "content"};
        CreateFolder(folder / "data");
        CreateFolder(folder / "content/DefaultDatabase");
        game->application.Get<Assets>().AddRoot(folder / "content");
        AddTextKind(game->application.Get<Assets>());
        backend = &BackendClient::Use<LocalBackendClient>();
    }
    void Ship(const std::string& name, std::string_view json) {
        // Written to the temporary folder, so a shipped file outlasts Restart; shipping the same
        // name again replaces it.
        WriteFile(folder / ("content/DefaultDatabase/" + name + ".json"), PutInEnvelope(PackText(json)));
    }
    // All tables of a folder, as the build packs them.
    void ShipFolder(const Path& authored) {
        for (const auto& [name, text] : ReadAuthoredTables(authored)) Ship(name, TextNodeToJson(text));
    }
    // Twenty steps of 0.05 make a second: 1.5 becomes 30 steps.
    void Run(double seconds) { game->Step(static_cast<int>(std::lround(seconds * 20)), 0.05); }
    void FailCalls(std::string name) {
        // Replaces the previous rule, so one call name fails at a time.
        backend->failure = [name](const std::string& call) {
            return call == name ? std::optional(BackendError{.errorMessage = "down"}) : std::nullopt;
        };
    }

    // Declared before the game and therefore destroyed after it, since the game's folders lie
    // inside.
    TemporaryFolder folder;
    std::optional<TestGame> game;
    LocalBackendClient* backend = nullptr;
};

}  // namespace Velmora
