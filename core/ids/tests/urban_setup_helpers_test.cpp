/*
 * Reads a small town with two districts from text and checks how UrbanSetupHelpers::InitContent
 * links parent and children. From the town it collects the districts by id; from a district it
 * finds the town above.
 */
#include "core/ids/urban_setup_helpers.h"

#include <gtest/gtest.h>

#include "core/ids/field_kinds.h"
#include "engine/scene/assembly.h"

namespace Velmora {
namespace {

class District : public Component, public IIdentifiable {
public:
    UniqueId id;
    UniqueId GetUniqueId() const override { return id; }
    void SetUniqueId(const UniqueId& newId) override { id = newId; }
    static void Describe(Description& district) { district.Add<&District::id>(); }
};

class Town : public Component {};

std::unique_ptr<SceneObject> ReadTown(const std::string& secondId) {
    RegisterComponents<District, Town>();
    return ReadObject(TextNode::Parse(R"(name: Town
components: [Town: ]
children:
  - {name: First, active: false, components: [District: {id: AtlanticCity_North}]}
  - {name: Second, components: [District: {id: )" +
                                          secondId + "}]}",
                                      "town.yaml"),
                      {});
}

TEST(UrbanSetupHelpers, TieLayersTogether) {
    const auto object = ReadTown("AC_South");
    const Ref<Town> town = object->Get<Town>();
    OrderedMap<UniqueId, Ref<District>> districts;
    UrbanSetupHelpers::InitContent(*town, districts);
    ASSERT_EQ(districts.size(), 2u);
    // The text says AtlanticCity_North, but parsing resolves the alias, so the district is found
    // as AC_North. It is inactive and is collected all the same.
    const Ref<District> north = districts.at(UniqueId("AC_North"));
    EXPECT_EQ(north->Name(), "First");

    Ref<Town> parent;
    UrbanSetupHelpers::InitContent(*north, parent);
    EXPECT_EQ(parent, town);
}

TEST(UrbanSetupHelpers, RefuseTheSameIdTwice) {
    const auto object = ReadTown("AC_North");
    OrderedMap<UniqueId, Ref<District>> districts;
    EXPECT_THROW(UrbanSetupHelpers::InitContent(*object->Get<Town>(), districts), KeyError);
    // The first district was entered before the second one with the same id made the call throw,
    // and it stays in the map.
    EXPECT_EQ(districts.size(), 1u);
}

}  // namespace
}  // namespace Velmora
