/*
 * Checks shader property names, material values, materials and the pictures they use. Values and
 * instances are changed after copying to show that the copy and its source don't share state. The
 * tests of faulty names and files announce the expected log entries first, then collect the errors
 * and go on using the object that came back.
 */
#include "engine/graphics/material.h"

#include <gtest/gtest.h>

#include "engine/base/log.h"
#include "engine/files/temporary_folder.h"
#include "engine/graphics/texture.h"
#include "engine/testing/expect_log.h"

namespace Velmora {
namespace {

// The listener holds a pointer to this very struct, so it must stay where it was made. The texts
// come before the listener, so they exist when the first entry arrives.
struct LoggedErrors {
    std::vector<std::string> texts;
    LogListener listener{[this](const LogEntry& entry) {
        if (entry.severity >= LogSeverity::Error) texts.push_back(entry.text);
    }};
};

TEST(ShaderPropertyId, IsOnePerNameAndNeverZero) {
    const int id = ShaderPropertyId("Pattern Intensity");
    EXPECT_GE(id, 1);
    EXPECT_EQ(id, ShaderPropertyId("Pattern Intensity"));
    EXPECT_NE(id, ShaderPropertyId("Pattern_Intensity"));
    EXPECT_EQ(ShaderPropertyName(id), "Pattern Intensity");
}

TEST(MaterialValues, CanBeReadChangedAndWrittenBack) {
    MaterialValues renderer;
    renderer.SetColor("_Color", Color::FromHex(0xFF8000));
    MaterialValues block = renderer;
    block.SetFloat("TileBuiltAlpha", 1);
    EXPECT_FALSE(renderer.Has("TileBuiltAlpha"));
    renderer = block;
    EXPECT_EQ(renderer.GetFloat("TileBuiltAlpha"), 1);
    EXPECT_EQ(renderer.GetColor("_Color"), Color::FromHex(0xFF8000));
    // A value that was never set reads as 0, and a colour asked for as a texture gives null
    // instead of failing.
    EXPECT_EQ(renderer.GetFloat("_Fill"), 0);
    EXPECT_EQ(renderer.GetTexture("_Color"), nullptr);
}

TEST(Material, InstancesAreCopiesOfTheirOwn) {
    Material shared("Interface", "Logo");
    shared.EnableKeyword("_LOCKED_ON");
    const auto copy = shared.MakeInstance();
    EXPECT_TRUE(copy->Name().ends_with("(Instance)"));
    EXPECT_NE(copy->InstanceId(), shared.InstanceId());
    copy->SetFloat("_Saturation", 0);
    copy->DisableKeyword("_LOCKED_ON");
    EXPECT_EQ(shared.GetFloat("_Saturation"), 1);
    EXPECT_TRUE(shared.IsKeywordEnabled("_LOCKED_ON"));
    EXPECT_FALSE(copy->IsKeywordEnabled("_LOCKED_ON"));
}

TEST(Material, UnknownNamesAreLoggedOnceAndKeepWorking) {
    ExpectLog("No such shader");
    ExpectLog("_Nowhere else");
    LoggedErrors errors;
    Material material("No such shader");
    material.SetFloat("_Nowhere", 3);
    material.SetFloat("_Nowhere", 4);
    EXPECT_EQ(material.GetFloat("_Nowhere"), 4);
    Material("Standard").SetFloat("_Nowhere else", 1);
    // Three entries leave room for only one between the shader and the last property, although
    // _Nowhere is set twice and read once.
    ASSERT_EQ(errors.texts.size(), 3u);
    EXPECT_NE(errors.texts[0].find("No such shader"), std::string::npos);
    EXPECT_NE(errors.texts[2].find("_Nowhere else"), std::string::npos);
}

TEST(Texture, AMissingPictureGivesAVisibleStandIn) {
    ExpectLog("Can't read the picture");
    LoggedErrors errors;
    const auto texture = Texture::Load("no/such/picture.png");
    ASSERT_EQ(errors.texts.size(), 1u);
    EXPECT_NE(errors.texts[0].find("no/such/picture.png"), std::string::npos);
    EXPECT_GT(texture->Width(), 1);
    // The squares are 16 pixels wide, so x = 0 lies in the first and x = 20 in the second, which
    // has the other colour.
    EXPECT_NE(texture->Pixels().At(0, 0), texture->Pixels().At(20, 0));
}

TEST(Bitmap, SurvivesItsFile) {
    Bitmap picture(5, 3, {10, 20, 30, 255});
    // The far corner differs in colour and alpha, so swapped axes or a lost alpha would show.
    picture.At(4, 2) = {200, 100, 50, 128};
    const TemporaryFolder folder;
    const std::string path = folder / "bitmap.png";
    picture.Save(path);
    EXPECT_EQ(Bitmap::Load(path).Pixels(), picture.Pixels());
}

}  // namespace
}  // namespace Velmora
