/*
 * Plays taps on the markers in a running city and checks what each leads to. The steps build on
 * one another: the airport has to be still locked for the drag, for the tap with a building in
 * hand and for the locked view. It is unlocked at the end, so that the last tap reaches the world
 * map.
 */
#include <gtest/gtest.h>

#include "engine/effects/sprite_renderer.h"
#include "messages/content_access.h"
#include "messages/entities.h"
#include "world/camera/camera_target.h"
#include "world/city/tests/city_game.h"
#include "world/landmass/landmass_marker.h"

namespace Velmora {
namespace {

TEST(Landmass, MarkersOpenTheirFeatureOrSayWhyNot) {
    CityGame game;
    Transform& rig = game.GetWorld().FindFirst<CameraTarget>()->GetTransform();
    const auto lookAt = [&](const Component& marker) {
        rig.SetPosition(marker.GetTransform().Position() * Vector3(1, 0, 1));
        game.Wait(1.1);  // markers rest a second after a tap
    };
    LandmassMarker& airport = *game.GetWorld().FindFirst<AirportLandmassMarker>();

    lookAt(airport);
    const Vector3 before = rig.Position();
    // A finger that travels must move the camera and not count as a tap, and the marker must have
    // its plain colour back.
    game.Play(
        "- { drag: AirportMarker, by: [-120, 0], rest: 0.1 }\n- { expect: in city, is: true, within: 0 }");
    EXPECT_NE(rig.Position(), before);
    EXPECT_EQ(airport.Object().Get<SpriteRenderer>()->color, White);

    game.TakeInHand(CityGame::Bakery);
    game.Play(
        "- wait: 0.5\n- tap: AirportMarker\n- wait: 0.3\n- { expect: open FeatureLockedView, is: false, "
        "within: 0 }");
    // Placement has to end here, or the next tap on the marker would be ignored like the last.
    game.Exit(ExitPlacementSource::Cancel);

    EXPECT_TRUE(airport.IsLocked());
    game.Play("- tap: AirportMarker\n- { expect: open FeatureLockedView, is: true }");
    game.Send(FeatureLockedViewExit{});

    for (const auto& [sign, reason] : {std::pair("Prison", "No guests"),
                                       {"Services", "mending a lamp"},
                                       {"TrainStation", "the last train"},
                                       {"Landmark", "having tea"}}) {
        // For the first pair Format makes the name PrisonMarker.
        lookAt(*game.GetWorld().Find(Format("{0}Marker", sign))->Get<LandmassMarker>());
        game.Play(
            Format("- tap: {0}Marker\n- wait for: {{ text: {1} }}\n- wait: 0.5\n- back:\n"
                   "- {{ expect: open NotImplementedDialog, is: false }}",
                   sign, reason));
    }

    const auto feature = game.Ask(RequestEntities({UniqueId("Feature_Airport")})).content.at(0);
    UnlockabilitySatisfied unlocked;
    unlocked.gameEntity = feature;
    // Sends the message itself instead of meeting the condition. The entity is the real one,
    // because OnUnlocked compares its content id with the marker's.
    game.Tell(unlocked);
    EXPECT_FALSE(airport.lockIcon->IsActive());
    game.Play("- finish ceremonies:");
    lookAt(airport);
    game.Play("- tap: AirportMarker\n- { expect: screen, is: WorldMapUiState }");
}

}  // namespace
}  // namespace Velmora
