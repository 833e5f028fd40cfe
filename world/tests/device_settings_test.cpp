/*
 * Checks how a device gets its segment and what follows from it: the choice itself, its log and
 * analytics, replacement by the backend, and the effect on the renderer. A fixture puts a small
 * table of segments and rankings into a test game, and each test alters the device and asks again.
 * The last tests need no game and check the decoding of rankings and the reading of version and
 * processor names.
 */
#include <gtest/gtest.h>

#include "core/analytics/analytics_message.h"
#include "core/testing/test_game.h"
#include "data/packing/packed_text.h"
#include "engine/assets/assets.h"
#include "engine/device/device.h"
#include "engine/rendering/display.h"
#include "engine/scene/field_kinds.h"
#include "world/settings/device_versions.h"
#include "world/settings/gpu_rankings.h"
#include "world/settings/segmented_settings_rendering_provider.h"
#include "world/settings/settings_provider.h"

namespace Velmora {
namespace {

// Collects every analytics message as text, so that tests can count the reports.
struct AnalyticsEar : CommunicatorBehaviour {
    void SetupCommunicatorCallback() override {
        On<AnalyticsMessage>([this](const auto& message) { heard.push_back(message.ToString()); });
    }
    std::vector<std::string> heard;
};

// The device set up here just fits Good: its 2000 MB and rank 5 equal the limits, which are
// inclusive. New refuses it for memory and Old for API 30. Plain demands 9000 MB and rank 0, which
// no ranked processor here meets, so a ranked device gets it only by being last.
class DeviceSettingsTest : public testing::Test {
protected:
    DeviceSettingsTest() {
        auto config = std::make_shared<SegmentedSettingsConfig>();
        FieldContext context;
        const TextNode text = TextNode::Parse(R"(
androidSegmentedSettingsData:
  - { name: New, deviceRequirements: { supportedOSVersion: Unknown, minimumMemorySize: 4000, lowestSupportedGPURank: 9 } }
  - { name: Old, deviceRequirements: { supportedOSVersion: Android_API21, lowestSupportedGPURank: 9 } }
  - name: Good
    deviceRequirements: { minimumMemorySize: 2000, lowestSupportedGPURank: 5 }
    settings:
      intProperties: { keys: [MaximumBuildingLOD], values: [1] }
      boolProperties: { keys: [EnableBloom, EnableColorGrading], values: [false, true] }
      floatProperties: { keys: [ShadowDistance-Min, ShadowDistance-Max], values: [20, 50] }
      stringProperties: { keys: [QualitySetting], values: [Low] }
  - { name: Plain, deviceRequirements: { minimumMemorySize: 9000 } }
)",
                                              "segments");
        FieldKind<SegmentedSettingsConfig>::Read(*config, text, context);
        Assets& assets = game.application.Get<Assets>();
        assets.Add("SegmentedSettingsConfig", config);
        // Uid is no field of a ranking row; the rows must be readable in spite of it.
        assets.Add("DefaultDatabase/AndroidGPURankingsData",
                   std::make_shared<GPURankingsFile>(GPURankingsFile{
                       R"({"Data": [{"Uid": 1, "GPU": "Swift", "Rank": 5}, {"GPU": "Lame", "Rank": 6}]})"}));
        device.graphicsName = "Swift";
        device.operatingSystem = "Android OS 11 / API-30 (RP1A)";
        device.memoryMegabytes = 2000;
        ear = &game.Add<AnalyticsEar>();
    }
    std::string Segment() {
        // Afterwards heard holds only what this one choice has sent.
        ear->heard.clear();
        const auto settings = SettingsProvider::GetDeviceSpecificSettings();
        // Lets the messages reach the ear before the caller looks at it.
        game.Step(2);
        return settings ? settings->segmentName : "";
    }

    // Must stay ahead of device, which is initialized from it; members are built in the order of
    // their declaration.
    TestGame game;
    Device& device = game.application.Get<Device>();
    Ref<AnalyticsEar> ear;
};

TEST_F(DeviceSettingsTest, AnAssetWithMoreKeysThanValuesIsRefused) {
    auto config = std::make_shared<SegmentedSettingsConfig>();
    FieldContext context;
    FieldKind<SegmentedSettingsConfig>::Read(*config,
                                             TextNode::Parse(R"(
androidSegmentedSettingsData:
  - deviceRequirements: { supportedOSVersion: Android_API28 }
    settings: { intProperties: { keys: [A, B], values: [1] } }
)",
                                                             "segments"),
                                             context);
    // Takes the place of the fixture's config. This must happen before the first LoadedData, which
    // keeps what it has loaded.
    game.application.Get<Assets>().Add("SegmentedSettingsConfig", config);
    EXPECT_THROW(SegmentedSettingsConfig::LoadedData(), ArgumentError);
}

TEST_F(DeviceSettingsTest, TheFirstSegmentThatFitsDecides) {
    EXPECT_EQ(Segment(), "Good");
    // Rank 6 is worse than the 5 that Good allows.
    device.graphicsName = "Lame";
    EXPECT_EQ(Segment(), "Plain") << "the last one takes those who fit nowhere";
    // Now New fits: it has no version limit, 4000 MB is just enough and rank 6 is within 9.
    device.memoryMegabytes = 4000;
    EXPECT_EQ(Segment(), "New");
    // One step under the limit of Good and far below New, while Old asks for no memory and admits
    // API 21 itself.
    device.memoryMegabytes = 1999;
    device.operatingSystem = "Android OS 5 / API-21 (LRX)";
    EXPECT_EQ(Segment(), "Old");
    // Both names are in the ranking table, so there is nothing to report.
    EXPECT_TRUE(ear->heard.empty());
}

TEST_F(DeviceSettingsTest, TheVerboseLogSaysWhyEachSegmentWasRefused) {
    const LogLevel usual = DebugTools::GetLogLevel();
    // The reasons are logged as verbose only, so the level is raised here and put back at the end
    // for the other tests.
    DebugTools::SetLogLevel(LogLevel::Verbose);
    ExpectLog("Segment New because it does not meet the memory size requirement : 4000mb");
    ExpectLog("Segment Old because it does not meet the OS requirement : Android_API21");
    ExpectLog("Segment Good because it does not use one of the following GPUs: , Adreno690");
    ExpectLog("Loading Plain settings.");
    // The list of processors in the log depends on the platform.
    device.platform = DevicePlatform::Android;
    device.graphicsName = "Lame";
    Segment();
    DebugTools::SetLogLevel(usual);
}

TEST_F(DeviceSettingsTest, AnUnknownGraphicsProcessorIsTrustedAndReportedOnce) {
    // Names are compared with their case, so "swift" is unknown and gets 0, which passes the rank
    // check of Good.
    device.graphicsName = "swift";
    EXPECT_EQ(Segment(), "Good");
    ASSERT_EQ(ear->heard.size(), 1u);
    EXPECT_NE(ear->heard[0].find("unknownGPU {unknownGPUName: swift"), std::string::npos) << ear->heard[0];
    device.memoryMegabytes = 100;
    // The remembered name is given although the device would now get another segment.
    EXPECT_EQ(SettingsProvider::SegmentInForce(), "Good") << "puffs of smoke don't choose anew";
    EXPECT_EQ(Segment(), "Plain");
    // With 100 MB each segment refuses before its rank check, Old for the version and the others
    // for memory, so the processor is never looked up.
    EXPECT_TRUE(ear->heard.empty()) << "nobody asked for it";
    EXPECT_EQ(SettingsProvider::SegmentInForce(), "Plain");
}

TEST_F(DeviceSettingsTest, WhatADriverAddsToANameDoesNotCount) {
    device.graphicsName = "Lame (driver 22.3, kernel 6.1)";
    // Plain shows that the rank of "Lame" was found: as an unknown processor it would have passed
    // Good.
    EXPECT_EQ(Segment(), "Plain");
    EXPECT_TRUE(ear->heard.empty());
}

TEST_F(DeviceSettingsTest, TheBackendCanReplaceThemButNotBreakThem) {
    SegmentedSettingsConfig& config = SegmentedSettingsConfig::LoadedData();
    const std::string before = config.ToJSON();
    EXPECT_NE(before.find(R"("intProperties":{"keys":["MaximumBuildingLOD"],"values":[1]})"),
              std::string::npos);
    for (
        const char* broken :
        {"", "{", R"({"androidSegmentedSettingsData": []})",
         R"({"androidSegmentedSettingsData": [{"settings": {"intProperties": {"keys": ["A"], "values": []}}}]})"}) {
        EXPECT_ANY_THROW(config.FromJSON(broken)) << broken;
        // Comparing the whole text shows that not even a part was taken over.
        EXPECT_EQ(config.ToJSON(), before);
    }
    // -1 is None, which refuses every version from 0 up. The segment is still chosen, as the last
    // one in the list.
    config.FromJSON(
        R"({"androidSegmentedSettingsData": [{"name": "Only", "deviceRequirements": {"supportedOSVersion": -1}}]})");
    EXPECT_EQ(Segment(), "Only");
    // What ToJSON writes must be readable again without loss.
    config.FromJSON(before);
    EXPECT_EQ(config.ToJSON(), before);
}

TEST_F(DeviceSettingsTest, TheSegmentIsPutIntoForceAndToldToWhoAsks) {
    // Adding the provider applies the settings at once, so the renderer can be checked without a
    // step.
    game.Add<SegmentedSettingsRenderingProvider>();
    const RenderSettings& drawing = game.application.Get<Display>().GetRenderer().settings;
    EXPECT_FALSE(drawing.bloom);
    EXPECT_TRUE(drawing.colorGrading);
    EXPECT_EQ(drawing.qualityLevel, 0);

    struct Asker : CommunicatorBehaviour {
        void SetupCommunicatorCallback() override {
            On<SegmentedSettingsResponse>([this](const auto& response) { settings = response.settings; });
        }
        void OnStart() override { Send(RequestSegmentedSettings{}); }
        std::shared_ptr<const ISegmentedSettings> settings;
    };
    Asker& asker = game.Add<Asker>();
    // Time for the asker to start, for its request to arrive and for the answer to come back.
    game.Step(5);
    ASSERT_TRUE(asker.settings);
    // The value comes from the intProperties of Good.
    EXPECT_EQ(asker.settings->MaxBuildingLod(), 1);
}

TEST(DeviceText, RankingsComePlainOrPacked) {
    // {"Data":[]} in gzip, base64 and a serialized string object
    const std::string packed = "H4sIAAAAAAACA6tWckksSVSyio6tBQA35kPcCwAAAA==";
    // The length 22 is needed because the bytes contain zeros, at which a plain C string would
    // end. The size of the packed text follows as a single char, which suits only a short text.
    const std::string stream = std::string("\0\1\0\0\0\xff\xff\xff\xff\1\0\0\0\0\0\0\0\6\1\0\0\0", 22) +
                               static_cast<char>(packed.size()) + packed + "\x0b";
    EXPECT_EQ(DecodeResourceText(stream), "{\"Data\":[]}");
    // White space around the packed text must not matter.
    EXPECT_EQ(DecodeResourceText(" " + packed + "\n"), "{\"Data\":[]}");
    // Plain JSON comes back unchanged, down to the space after the colon.
    EXPECT_EQ(DecodeResourceText("{\"Data\": []}"), "{\"Data\": []}");
    // Both rows lack a rank and get 0; the repeated name alone is the error.
    EXPECT_ANY_THROW(ReadGPURankings({R"({"Data": [{"GPU": "A"}, {"GPU": "A"}]})"}));
    // 30 bytes are the 22 at the front, the size and 7 characters, so the text ends long before
    // its stated size.
    EXPECT_ANY_THROW(DecodeResourceText(stream.substr(0, 30)));
}

TEST(DeviceText, VersionsAndNames) {
    // Only the number after "API-" counts, and only for Android: without it "Android OS 11" gives
    // 0 and not 11.
    for (const auto& [text, version] :
         {std::pair("Android OS 11 / API-30 (x)", 30), {"Android OS 11", 0}, {"Linux API-30", 0}})
        EXPECT_EQ(OSVersionUtils::GetAndroidOSVersion(text), version) << text;
    // Only the major version is kept, and a text without a number gives 0.
    for (const auto& [text, version] : {std::pair("iOS 14.4", 14), {"iOS 9.3", 9}, {"iOS", 0}})
        EXPECT_EQ(OSVersionUtils::GetiOSVersion(text), version) << text;
    using namespace GPUVersionUtils;
    // The marks, spaces and hyphens drop out of a known name. One without a model number, or of an
    // unknown family, gives an empty text.
    for (const auto& [text, name] : {std::pair("Adreno (TM) 640", "Adreno640"),
                                     {"Adreno (TM) (TM) 5", "Adreno5"},
                                     {"Adreno", ""},
                                     {"Mali-G78", "MaliG78"},
                                     {"Tegra X1", "TegraX1"},
                                     {"Other", ""}})
        EXPECT_EQ(GetAndroidGPUVersion(text), name) << text;
    EXPECT_EQ(GetIOSGPUVersion("Apple A14 GPU"), "A14");
    // Without an Apple chip name the family name is the result.
    EXPECT_EQ(GetIOSGPUVersion("PowerVR SGX"), "PowerVR");
}

}  // namespace
}  // namespace Velmora
