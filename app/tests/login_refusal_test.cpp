/*
 * Runs one headless game for each way the backend can refuse, with a script written for that case.
 * The script waits for the text on the screen and taps the button if there is one. The addresses
 * the device has opened are counted after the run, which shows whether the tap led anywhere.
 */
#include <gmock/gmock.h>

#include "app/game.h"
#include "engine/device/device.h"
#include "engine/device/local_backend_client.h"
#include "engine/files/temporary_folder.h"
#include "engine/testing/expect_log.h"

namespace Velmora {
namespace {

// What the player reads when the game can't go on, and where the button leads.
TEST(LoginRefusal, IsReadOnTheLoadingScreen) {
    ExpectLog("is below the server min version");
    ExpectLog("Loading has made no progress");
    ExpectLog("The backend doesn't answer");
    struct Case {
        std::string metadata;
        std::string text;
        std::string button;
    };
    const Case cases[] = {
        {R"({"androidKillSwitch": true})", "We are sweeping", ""},
        {R"({"androidMinVersion": "9.9", "androidStoreUrl": "https://velmora.example"})",
         "A new version is here", "Get the new one"},
        {"", "No connection", ""},  // no answer at all
    };
    const TemporaryFolder folder;
    const Path steps = folder / "refusal.yaml";
    for (const Case& each : cases) {
        SCOPED_TRACE(each.text);
        std::string script = "- wait for: { text: " + each.text + " }\n  within: 100\n";
        if (!each.button.empty()) script += "- tap: { text: " + each.button + " }\n- frames: 3\n";
        // All cases share this path, so the script has to be written before the game that plays it
        // is made.
        WriteFile(steps, script);
        Game game(Options::Parse({"--headless", "--play", steps.string()}));
        Device& device = game.GetApplication().Get<Device>();
        // The scripts look for English words, so the language is set before the run starts.
        device.language = DeviceLanguage::English;
        auto& backend = BackendClient::Use<LocalBackendClient>();
        backend.titleData["LoadingMetadata"] = each.metadata;
        // An empty metadata text stands for a backend that doesn't answer, not for one that
        // answers with nothing.
        backend.isSilent = each.metadata.empty();
        EXPECT_EQ(game.Run(), 0);
        EXPECT_EQ(device.openedAddresses.size(), each.button.empty() ? 0u : 1u);
    }
}

}  // namespace
}  // namespace Velmora
