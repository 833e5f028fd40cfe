/*
 * Checks how a typed save record gets its starting values and how LoadRawData() turns raw data
 * into the current form of that record. Raw data can be bytes or text, and both ways must end in
 * the same upgraded record.
 */
#include "data/save/protocol_app_save.h"

#include <gtest/gtest.h>

#include "schema/save/city_levels/city_level_save.h"
#include "schema/save/player/player_save.h"

namespace Velmora {
namespace {

TEST(ProtocolAppSave, StartsInTheCleanStateOfItsRecord) {
    ProtocolAppSave<PlayerSave> player;
    player.CreateEmpty();
    EXPECT_EQ(player.Filename(), "PlayerSave");
    EXPECT_EQ(player.data.hashId, 2046094066);
    EXPECT_EQ(player.data.version, 3u);
    EXPECT_EQ(player.data.playerLevel, 1);
    EXPECT_TRUE(player.data.wallet);
    EXPECT_EQ(player.data.lastTimestampFreePackClaimed->seconds, -62135596800);

    const OwnedAppSave<CityLevelSave> level(UniqueId("Paris"));
    EXPECT_EQ(level.Filename(), "Paris_CityLevelSave");
    EXPECT_EQ(level.data.uniqueId, UniqueId("Paris").GetHashCode());
    EXPECT_EQ(level.data.level, 1);
}

TEST(ProtocolAppSave, UpgradesWhatItLoads) {
    // A record made with 1 keeps one time per city; loading must turn each of them into an entry
    // of the newer map and set the version to 3.
    PlayerSave old(1);
    old.nextChanceDrummetCardDrawPerCity[UniqueId("AC").GetHashCode()].seconds = 1000;
    old.nextChanceDrummetCardDrawPerCity[UniqueId("Paris").GetHashCode()].seconds = 2000;

    for (const auto format : {RawSave::FormatType::Byte, RawSave::FormatType::String}) {
        ProtocolAppSave<PlayerSave> player;
        player.rawSave = {.format = format, .byteData = old.Serialize(), .stringData = old.ToString()};
        EXPECT_EQ(player.LoadRawData(), SaveDataStatusType::Loaded);
        EXPECT_EQ(player.data.version, 3u);
        const auto& decks = player.data.nextChanceDrummetCardDrawPerCityWithBonus;
        ASSERT_EQ(decks.size(), 2u);
        EXPECT_EQ(decks.at(UniqueId("Paris").GetHashCode()).nextDrawTimestamp->seconds, 2000);
    }

    // Raw data that is there but can't be parsed throws, while raw data that was cleaned away
    // gives Failed and leaves a record with the starting level 1.
    ProtocolAppSave<PlayerSave> broken;
    broken.rawSave = {.format = RawSave::FormatType::Byte, .byteData = "\xFF"};
    EXPECT_THROW(broken.LoadRawData(), InvalidMessageError);
    broken.CleanRawData();
    EXPECT_EQ(broken.LoadRawData(), SaveDataStatusType::Failed);
    EXPECT_EQ(broken.data.playerLevel, 1);
}

}  // namespace
}  // namespace Velmora
