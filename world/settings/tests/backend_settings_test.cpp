/*
 * Plays the game against a local backend that offers a table of segments, first a broken one and
 * then a valid one. The broken one must be logged and leave the shipped settings in force; the
 * valid one must change what the camera draws.
 */
#include <gtest/gtest.h>

#include "app/testing/played_game.h"
#include "core/text/string_extensions.h"
#include "engine/device/device.h"
#include "engine/device/local_backend_client.h"
#include "engine/rendering/camera.h"
#include "world/settings/segmented_settings_rendering_provider.h"

namespace Velmora {
namespace {

TEST(BackendSettings, ReplaceTheShippedOnesUnlessTheyAreBroken) {
    std::string json = "{";
    int patch = 0;
    PlayedGame game({.prepare =
                         [&](Application& application) {
                             const std::string version = application.Get<Device>().appVersion;
                             // The last part of the app version is swapped for a counter: 1.4.2
                             // gives 1.4.1 at the first start and 1.4.2 at the second, so each
                             // start offers its text under a new key.
                             const std::string key = Format("SegmentedSettings/SegmentedSettings-{0}.{1}",
                                                            version.substr(0, version.rfind('.')), ++patch);
                             auto& backend = BackendClient::Use<LocalBackendClient>();
                             backend.titleData["SegmentedSettings.TableOfContent"] = key;
                             backend.titleData[key] = json;
                         },
                     .waitsUntilPlayable = false});
    ExpectLog("can't be used");
    game.WaitUntilPlayable();
    EXPECT_TRUE(Camera::Main()->settings.bloom);

    // Turns every switch off, so a camera without bloom proves that the backend's table is in use.
    // The lambda holds json by reference and sees the new text after the restart.
    json = StringExtensions::ReplaceAll(SegmentedSettingsConfig::LoadedData().ToJSON(), "true", "false");
    game.Restart();
    game.WaitUntilPlayable();
    EXPECT_FALSE(Camera::Main()->settings.bloom);
    EXPECT_TRUE(BackendVersionInfo::Current().segmentedSettings);
}

}  // namespace
}  // namespace Velmora
