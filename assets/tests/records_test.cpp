/*
 * Checks two kinds of records that are read from text: the build version and the video settings.
 * Parse reads a record through its FieldKind, as the asset code would, without a file. The video
 * test then follows copies of the settings' entries through loading, playing and release.
 */
#include <gtest/gtest.h>

#include "assets/build_info/build_info.h"
#include "assets/video/video_data.h"
#include "core/testing/test_game.h"
#include "engine/assets/assets.h"
#include "engine/assets/field_kinds.h"
#include "engine/files/folders.h"
#include "engine/testing/expect_log.h"

namespace Velmora {
namespace {

template <class T>
T Parse(const std::string& text) {
    T record;
    FieldContext context;
    FieldKind<T>::Read(record, TextNode::Parse(text, "record"), context);
    return record;
}

TEST(BuildInfo, ReadsItsVersion) {
    for (const auto& [number, backend, revision] :
         {std::tuple("1.4.2.133", "1.4", 133), {"2.0", "2.0", -1}, {"1.2.3", "1.2", -1}}) {
        const BuildInfo info = Parse<BuildInfo>(std::string("iosBuildNumber: '") + number + "'");
        EXPECT_EQ(info.DotSeparatedFullVersion(), number);
        EXPECT_EQ(info.BackendVersion().ToString(), backend);
        EXPECT_EQ(info.AndroidBundleVersion(), revision);
    }
    // The text is read without complaint; a number that is no version shows only when GetVersion
    // takes it apart.
    EXPECT_ANY_THROW(Parse<BuildInfo>("iosBuildNumber: new").GetVersion());
    TestGame game;
    // The test game has no build info among its assets.
    EXPECT_THROW(BuildInfo::LoadedData(), AssetError);
}

TEST(VideoData, IsCopiedFromTheSettingsAndLoadedByItsUser) {
    ExpectLog("The video 'Torn' can't be loaded");
    TestGame game;
    game.application.Get<Folders>().content = "films";
    Assets& assets = game.application.Get<Assets>();
    assets.AddMaker<VideoClip>("Videos/Intro", [] { return std::make_shared<VideoClip>(VideoClip{3}); });
    assets.AddMaker<VideoClip>("Videos/Torn",
                               []() -> std::shared_ptr<VideoClip> { throw AssetError("torn"); });
    // Two entries share the id Tale; the first one counts, as the path Old/Tale.mp4 shows below.
    const auto settings = Parse<VideoSettings>(R"(
videos:
  - { id: Intro, data: { mode: AssetReference, clip: Videos/Intro, subtitleKeys: [HELLO] } }
  - { id: Torn, data: { mode: AssetReference, clip: Videos/Torn } }
  - { id: Tale, data: { url: Old/Tale.mp4 } }
  - { id: Tale, data: { url: Other.mp4 } }
)");
    VideoPlayer& player = game.Add<VideoPlayer>();
    std::vector<std::string> loaded;
    const auto load = [&](VideoData& video) {
        video.LoadAssetAsync(
            [&](VideoData& done) { loaded.push_back(done.Name() + (done.HasLoaded() ? "" : "?")); });
    };

    VideoData intro = *settings.TryGetVideoData("Intro"), torn = *settings.TryGetVideoData("Torn"),
              tale = *settings.TryGetVideoData("Tale");
    // Ids are told apart by case.
    EXPECT_FALSE(settings.TryGetVideoData("intro"));
    load(intro);
    load(torn);
    load(tale);
    // Tale has a url and no clip to load, so it is called back within the call. The other two wait
    // for the next frame.
    EXPECT_EQ(loaded, std::vector<std::string>{"Tale.mp4"});
    game.Step();
    EXPECT_EQ(loaded, (std::vector<std::string>{"Tale.mp4", "Intro", "Torn?"})) << "a failure is told, too";
    // A copy doesn't take over the loaded state; each user has to load for itself.
    EXPECT_FALSE(VideoData(intro).HasLoaded());

    tale.SetupPlayer(player);
    EXPECT_EQ(std::get<std::string>(player.GetSource()), "films/Old/Tale.mp4");
    intro.SetupPlayer(player);
    player.Play();
    // Intro was made as VideoClip{3}: after two steps of 1 it still plays, and the third ends it.
    game.Step(2, 1);
    EXPECT_TRUE(player.IsPlaying());
    game.Step(1, 1);
    EXPECT_FALSE(player.IsPlaying());
    intro.ReleaseAsset();
    EXPECT_FALSE(intro.HasLoaded());
}

}  // namespace
}  // namespace Velmora
