/*
 * Tests the location registry together with elements that announce themselves by message. The
 * fixture owns a game with one registry, and each test adds its elements through AddElement. One
 * test looks objects up by name and by tags, the other follows two requests through waiting, a
 * ceremony and the timeout.
 */
#include <gmock/gmock.h>

#include "core/testing/test_game.h"
#include "messages/ceremonies.h"
#include "ui/locations/unique_id_location_registry.h"
#include "ui/locations/unique_identification_component.h"

namespace Velmora {
namespace {

using testing::ElementsAre;

struct Locations : testing::Test {
    Ref<SceneObject> AddElement(UIUniqueIdType type) {
        auto& element = game.Add<UniqueIdentificationComponent>();
        element.SetIdentification(type);
        return &element.Object();
    }
    std::vector<Ref<SceneObject>> Find(const std::string& id) {
        // The steps give activations, destructions and messages of the test time to take effect
        // before the look-up.
        game.Step(2);
        return registry.Find(UniqueId(id));
    }

    TestGame game;
    // Must stay below game, which its initializer uses.
    UniqueIdLocationRegistry& registry = game.Add<UniqueIdLocationRegistry>();
};

TEST_F(Locations, ElementsAreListedWhileTheyAreShown) {
    const auto first = AddElement(UIUniqueIdType::RentButton),
               second = AddElement(UIUniqueIdType::RentButton);
    EXPECT_THAT(Find("RentButton"), ElementsAre(first, second));
    first->SetActive(false);
    EXPECT_THAT(Find("RentButton"), ElementsAre(second));
    first->SetActive(true);
    second->Destroy();
    EXPECT_THAT(Find("RentButton"), ElementsAre(first));

    RegisterUniqueIdLocationMessage::Send(UniqueId("AC_Property_Brown_Terrain01"), first);
    // Property_Brown was never registered itself; it matches the longer id by its tags.
    EXPECT_THAT(Find("Property_Brown"), ElementsAre(first));
    EXPECT_THAT(Find("Property_Purple"), ElementsAre());
    // Sent without an object, so the whole list of the id is cleared.
    UnregisterUniqueIdLocationMessage::Send(UniqueId("AC_Property_Brown_Terrain01"));
    EXPECT_THAT(Find("Property_Brown"), ElementsAre());
}

TEST_F(Locations, ARequestWaitsForItsElementForCeremoniesAndAtMost25Seconds) {
    Spy<GetUniqueIdLocationResponse> answers;
    answers.Send(GetUniqueIdLocationRequest{.uniqueId = UniqueId("RentButton")});
    answers.Send(GetUniqueIdLocationRequest{.uniqueId = UniqueId("StoreButton")});
    game.Step(20, 1);
    // After 20 seconds the ceremony sets both timeouts back to 25, and the 60 that follow don't
    // count.
    game.Broadcast(ActiveCeremonyStarted{});
    const auto button = AddElement(UIUniqueIdType::RentButton);
    game.Step(60, 1);
    EXPECT_FALSE(answers.Heard());

    game.Broadcast(CompleteActiveCeremonyBroadcast{});
    // This leaves the request for StoreButton 1 second, so only the other is answered. The next 4
    // take it below zero, and it gets an empty list.
    game.Step(24, 1);
    ASSERT_EQ(answers.Count(), 1u);
    EXPECT_THAT(answers.Last().uniqueIdLocationList, ElementsAre(button));
    game.Step(4, 1);
    ASSERT_EQ(answers.Count(), 2u);
    EXPECT_THAT(answers.Last().uniqueIdLocationList, ElementsAre());
}

}  // namespace
}  // namespace Velmora
