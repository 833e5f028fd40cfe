/*
 * Names a lamp object in several ways, describes enumeration values, and reaches a component's
 * private members by name. The fixture gives its tests a lamp with neither shade nor spare, which
 * the check for missing links reports or passes over.
 */
#include <gtest/gtest.h>

#include "engine/app/application.h"
#include "engine/base/log.h"
#include "engine/scene/field_kinds.h"
#include "engine/testing/expect_log.h"
#include "spare/core/debug/asset_links.h"
#include "spare/core/util/description_utils.h"
#include "spare/core/util/naming_helper.h"
#include "spare/store/framework/util/reflection_utils.h"

namespace Velmora {
namespace {

enum class Weather { Sunny, HeavyRain };
// Stands in the namespace of the enumeration, where argument-dependent lookup finds it from within
// GetDescription.
std::string_view DescriptionOf(Weather weather) {
    return weather == Weather::HeavyRain ? "Heavy rain" : "";
}

// Its name ends in ServiceProvider, the part that SetProvider cuts out.
class LampServiceProvider : public Component {
public:
    // Private members can be reached by name because they are described here.
    static void Describe(Description& lamp) {
        using Self = LampServiceProvider;
        lamp.AddOptional<&Self::shade, &Self::spare>();
        lamp.Add<&Self::others, &Self::label>();
    }

private:
    Ref<SceneObject> shade, spare;
    std::vector<Ref<SceneObject>> others;
    std::string label = "none";
};

struct Names : testing::Test {
    // Comes first: the object is built after the application and destroyed before it.
    Application application;
    SceneObject object{"object"};
    LampServiceProvider& lamp = object.Add<LampServiceProvider>();
};

TEST_F(Names, SayWhatAnObjectIs) {
    NamingHelper::SetSingleton(lamp);
    EXPECT_EQ(object.Name(), "Singleton-LampServiceProvider");
    // The lamp isn't IIdentifiable, so the given name is used.
    NamingHelper::SetProvider(lamp, "Hall");
    NamingHelper::SetProvider(lamp, "Kitchen");  // has such a name already
    EXPECT_EQ(object.Name(), "ServiceProvider-Lamp-Hall");
    NamingHelper::SetBuildingStatus(object, "Bank", {3, 0, 12}, true);
    EXPECT_EQ(object.Name(), "PLACED at 03x12: Bank");
    std::string tile;
    NamingHelper::SetTile(tile, "Road", 4, 7, true);
    EXPECT_EQ(tile, "Road[04x07]");
    // The old coordinates are cut off before the new ones go in front.
    NamingHelper::SetTile(tile, "[01x02]: Road", 4, 7, false);
    EXPECT_EQ(tile, "[04x07]: Road_Cell");
}

TEST(DescriptionUtils, NameWhatHasNoDescription) {
    EXPECT_EQ(DescriptionUtils::GetDescription(Weather::HeavyRain), "Heavy rain");
    EXPECT_EQ(DescriptionUtils::GetDescription(Weather::Sunny), "Sunny");
}

TEST_F(Names, ReachDescribedMembers) {
    ReflectionUtils::SetMemberValue("label", lamp, "hall");
    EXPECT_EQ(ReflectionUtils::GetMemberValue("label", lamp), "hall");
    // Describe doesn't list watts.
    EXPECT_THROW(ReflectionUtils::GetMember(lamp, "watts"), KeyError);
}

TEST_F(Names, TellWhatIsNotLinked) {
    ExpectLog("AssertAssetsAreLinked");
    std::vector<std::string> lines;
    LogListener listener([&](const LogEntry& entry) { lines.push_back(entry.text); });
    // Both links are empty, but spare is named as exempt, so shade alone is reported.
    AssertAssetsAreLinked(lamp, "a test", {"spare"});
    // ASSERT rather than EXPECT: without a line, lines[0] below would be out of range.
    ASSERT_EQ(lines.size(), 1u);
    EXPECT_TRUE(
        lines[0].ends_with("Context: 'a test'> \nAn object named 'object' / "
                           "'<color=#00FFFF>LampServiceProvider</color>' has nothing linked to "
                           "'<color=#00FF00>shade</color>'."))
        << lines[0];
    EXPECT_THROW(AssertLinkedIsNotNull(Ref<SceneObject>(), "no shade"), AssertAssetsAreLinkedException);
    AssertLinkedIsNotNull(&lamp, "no lamp");
}

}  // namespace
}  // namespace Velmora
