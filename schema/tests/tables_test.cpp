/*
 * Tests tables, rows, save records, the id glossary and the local content cache through their
 * public calls. The table tests build real envelope bytes with Envelope and hand them to the
 * unpacker through Unpack, so they run the whole way from bytes to rows. ThreeRows supplies the
 * rows whose order the later checks count on. The totals of 120 tables and 38 records are tied to
 * the registered messages and must change together with the schema. Each test makes its own
 * objects, and the last one needs an Application with its folders set before any path is asked
 * for.
 */
#include <gtest/gtest.h>

#include <sstream>

#include "core/ids/tag_bank.h"
#include "engine/app/application.h"
#include "engine/assets/assets.h"
#include "engine/base/string_hash.h"
#include "engine/files/folders.h"
#include "engine/files/temporary_folder.h"
#include "engine/testing/expect_log.h"
#include "schema/core/content_local_save.h"
#include "schema/core/unique_id_glossary.h"
#include "schema/database/basic_infos.h"
#include "schema/database/building_infos.h"
#include "schema/message/descriptor.h"
#include "schema/records/save_unpacker.h"
#include "schema/save/city_simulation/city_save.h"
#include "schema/tables/database_container.h"

namespace Velmora {

namespace {

// What the content of the game may bring.
constexpr const char* allTables =
    "AdExtraRewardDatabase AuctionBidContentPriceDatabase AuctionBidMinPriceDatabase "
    "AuctionBuyoutPriceDatabase AuctionCityLevelRangesDatabase AuctionPriceDatabase "
    "AuctionTicketCapDatabase AuctionTicketRefillCostDatabase AuctionTicketRefillRateDatabase "
    "AuctionTicketSpendingDatabase AuctionTimerSettingsDatabase AuctionWeightsDatabase "
    "AvailabilityConditionInfosDatabase AvailabilityConditionsSatisfactionTypeInfosDatabase "
    "BasePopulationPerLevelDatabase BasicInfosDatabase BotNameCompendiumDatabase BotTokenPerEventDatabase "
    "BracketAssociationDatabase BracketDefinitionDatabase BuildingFootprintDatabase BuildingInfosDatabase "
    "BuildingRatingUpgradePerLevelDatabase CardPackDataDatabase CategoryGuaranteeDataDatabase "
    "CeremonyQueuePriorityDataDatabase ChanceCardDataDatabase ChanceDrummetSettingsDatabase "
    "CityLevelDataDatabase CityProblemRewardsList CityProblemSettingsList CityProblemSlotInfoList "
    "CityProblemsInfoList CopyPerRarityDataDatabase CreditsInfoDatabase CurrencyInfosDatabase "
    "CurrencyPerLevelDatabase DrawDataDatabase EventParameterDatabase FeatureCeremonyDatabase "
    "FillerCardDataDatabase InstanceCountPerLevelDatabase LandmarkInfosDatabase "
    "LeaderboardBotBehaviourEntryDatabase LeaderboardBotSettingsEntryDatabase MetricsCityDatabase "
    "MinigameSettingsInfoList MissionInfosDatabase MissionObjectiveInfosDatabase "
    "MissionRewardPeepInfoList NarrativePeepStoryList NeedDataDatabase NeedInfosDatabase "
    "NeighbourhoodUpgradePerLevelDatabase OrvaneRewardInfosV2Database PackedContentDatabase "
    "PeepStoryDialogueDataDatabase PeepThoughtsBusinessNeedsDatabase PeepThoughtsCharacterDatabase "
    "PeepThoughtsPropertyUpgradeDatabase PeepThoughtsResidentialNeedsDatabase "
    "PeepThoughtsSettingsDatabase PictureDataDatabase PlayerLevelDataDatabase PlayerSettingsDataDatabase "
    "PlayerTokenDetailsDatabase ProductionBoostDataDatabase PropertyInfosDatabase "
    "PropertyRentBonusPerLevelDatabase PropertyRentCapsDatabase "
    "PropertyRentGenerationTimeSpanPerLevelDatabase PropertyRentPerLevelDatabase "
    "PropertyWealthPerLevelDatabase RarityBasedDataDatabase ResidentialProfitDataDatabase "
    "ReviewPopupLevelTriggerDatabase RewardPerBracketRankDatabase RoomAiBehaviourDatabase "
    "RoomContentParameterDataDatabase RoomProviderMatchingParameterDataDatabase "
    "ScalableRewardDataDatabase ShopCascadePromoItemDatabase ShopDailyRotationWeightDataDatabase "
    "ShopDataDatabase ShopFreeTimedItemDatabase ShopItemDatabase ShopItemPromoOverrideDatabase "
    "ShopLayoutDatabase ShopPageHeaderDatabase ShopPromoItemDatabase ShopSoftCurrencyExchangeItemDatabase "
    "ShopTimedPromoItemDatabase StillyardCofferCardsDatabase StillyardCofferScalingDatabase "
    "StillyardSlotSetupDatabase StillyardSpinCostDatabase StillyardWinOrderingDatabase "
    "TableDefinitionExampleDatabase TaskContentDatabase TaskDataDatabase TimeBasedMinigameSettingsList "
    "TokenTierPerEventBracketDatabase TutorialConditionInfosDatabase "
    "TutorialConditionSatisfactionTypeInfosDatabase TutorialLayoutInfosDatabase "
    "TutorialSequenceInfosDatabase TutorialStepExitConditionInfosDatabase "
    "TutorialStepExitConditionsSatisfactionTypeInfosDatabase TutorialStepInfosDatabase "
    "UnlockabilityConditionInfosDatabase UnlockabilityConditionsSatisfactionTypeInfosDatabase "
    "UpgradeCardCostPerLevelDatabase UpgradeCardXPPerLevelDatabase UpgradeCostPerLevelDatabase "
    "UpgradeDataPerLevelDatabase UpgradeInfosDatabase VideoAdCooldownTimerDatabase "
    "WeightPerCategoryDataDatabase WeigthedSelectionEntryDatabase WordBlacklistDatabase ";

std::string Envelope(std::string_view type, const ProtocolMessage& table, std::vector<std::uint64_t> guids) {
    ProtocolDatabaseEnvelope envelope;
    envelope.exportSource = "tables/basics.yaml";
    envelope.innerMessage = Any::Pack(table);
    // Replaces the address that packing chose, so that a test can pair real table bytes with a
    // wrong or unknown type name.
    envelope.innerMessage->type_url = type;
    envelope.entryGuids = std::move(guids);
    return envelope.Serialize();
}

// Null comes back when the type name leads to no table. The container itself is dereferenced
// unchecked, so this is only for bytes that parse as an envelope.
std::shared_ptr<DatabaseTable> Unpack(std::string_view type, const ProtocolMessage& table,
                                      std::vector<std::uint64_t> guids = {}) {
    return DatabaseUnpackerHelper::TryUnpack(
        *ProtocolDatabaseContainer::CreateInstance(Envelope(type, table, std::move(guids))));
}

// Sets nothing but the ids, so a guid seen on a row later can only come from the envelope.
BasicInfosDatabase ThreeRows() {
    BasicInfosDatabase table;
    for (const char* id : {"A", "B", "C"}) table.list.emplace_back().uniqueId = id;
    return table;
}

// Checks both directions: each listed name must be a table that unpacks, and the number of
// registered messages with a row type must match too. A table added to the schema but not to the
// list is caught by the second count.
TEST(Tables, AllAreUnpacked) {
    // Names are split at white space, so each piece of the long literal has to end with a space;
    // otherwise the last name of one line would run into the first of the next.
    std::istringstream names(allTables);
    int count = 0;
    for (std::string name; names >> name; ++count) {
        const MessageDescriptor* type = FindMessage("Velmora." + name);
        ASSERT_TRUE(type) << name;
        // New gives a message without rows, and even that must unpack to a table.
        const auto table = Unpack("x/Velmora." + name, *type->New());
        ASSERT_TRUE(table) << name;
        // Compares addresses: a type has one descriptor object, so equal types are the same
        // object.
        EXPECT_EQ(&table->Descriptor(), type);
        EXPECT_EQ(table->EntryType().fields.front().name, "uniqueId") << name;
    }
    EXPECT_EQ(count, 120);
    EXPECT_EQ(std::ranges::count_if(AllMessages(), [](const auto* type) { return type->row != nullptr; }),
              120);
}

// The first case has two slashes and still works, so it's the last slash that counts. Without a
// slash nothing is found; BasicInfos is a known message but a row, not a table.
TEST(Tables, OnlyTheNameAfterTheSlashCounts) {
    const auto table = ThreeRows();
    EXPECT_TRUE(Unpack("x/y/Velmora.BasicInfosDatabase", table));
    EXPECT_FALSE(Unpack("Velmora.BasicInfosDatabase", table));
    EXPECT_FALSE(Unpack("x/Velmora.BasicInfos", table));
    EXPECT_FALSE(Unpack("x/Velmora.Unheard", table));
    // Empty bytes still make a container, only with no message inside, so here it's the unpacking
    // that gives null.
    EXPECT_FALSE(DatabaseUnpackerHelper::TryUnpack(*ProtocolDatabaseContainer::CreateInstance("")));
    // Announces a field of 5 bytes and then ends. Such cut off input doesn't even make a
    // container.
    EXPECT_FALSE(ProtocolDatabaseContainer::CreateInstance("\x0A\x05"));
}

// Guids belong to rows by index: with {7, 5}, row A gets 7, B gets 5, and C, for which none is
// left, gets 0.
TEST(Tables, RowsTakeTheGuidsOfTheirPlaces) {
    DatabaseTable::Entries rows;
    ASSERT_TRUE(Unpack("x/Velmora.BasicInfosDatabase", ThreeRows(), {7, 5})->GetEntries(rows));
    ASSERT_EQ(rows.size(), 3u);  // they outlive their table
    EXPECT_EQ(rows[0]->Guid(), 7u);
    EXPECT_EQ(rows[1]->Guid(), 5u);
    EXPECT_EQ(rows[2]->Guid(), 0u);
    EXPECT_EQ(rows[2]->UniqueIdT(), UniqueId("C"));

    // The other way round, two guids and no rows: the surplus is ignored, and GetEntries returns
    // false and empties the three rows left in the vector from before.
    const auto more = Unpack("x/Velmora.BasicInfosDatabase", BasicInfosDatabase(), {7, 5});
    EXPECT_FALSE(more->GetEntries(rows));
    EXPECT_TRUE(rows.empty());
    EXPECT_EQ(&more->EntryType(), &BasicInfos::descriptor);
}

TEST(Tables, HoldTheirOwnRowsAndNoOthers) {
    BasicInfosDatabase table = ThreeRows();
    DatabaseTable::Entries rows;
    table.GetEntries(rows);
    rows.pop_back();
    table.StoreEntries(rows);
    EXPECT_EQ(table.EntryCount(), 2u);
    // Storing shares the rows rather than copying them: the table's first row is the very object
    // that the vector points to.
    EXPECT_EQ(&table.list[0], rows[0].get());

    // Copying a table, unlike storing rows, makes new row objects that are equal in value.
    const BasicInfosDatabase copy = table;
    EXPECT_EQ(copy, table);
    EXPECT_NE(&copy.list[0], &table.list[0]);

    // A row of another type is refused with an exception, and the table must then still equal the
    // copy made before.
    rows.push_back(std::make_shared<BuildingInfos>());
    EXPECT_THROW(table.StoreEntries(rows), ArgumentError);
    EXPECT_EQ(table, copy);
}

TEST(Rows, KeepTheFirstTypedIdAndShareNothingWithCopies) {
    BasicInfos row;
    row.SetGuid(5);
    // Asking while the string is empty mustn't settle the typed id, or the row would stay without
    // one after "First" is assigned.
    EXPECT_TRUE(row.UniqueIdT().IsEmpty());
    row.uniqueId = "First";
    EXPECT_EQ(row.UniqueIdT(), UniqueId("First"));
    row.uniqueId = "Second";
    EXPECT_EQ(row.UniqueIdT(), UniqueId("First"));

    const BasicInfos copy = row;
    // Equality looks at the schema fields alone: the guids are 5 and 0 here, and the cached ids
    // differ as well.
    EXPECT_EQ(copy, row);
    EXPECT_EQ(copy.Guid(), 0u);
    EXPECT_EQ(copy.UniqueIdT(), UniqueId("Second"));
}

TEST(Records, AreToldByTheHashOfTheirName) {
    const std::string bytes = CitySave(1).Serialize();
    const auto record = SaveUnpackerHelper::TryUnpack(bytes);
    ASSERT_TRUE(record);
    EXPECT_EQ(&record->Descriptor(), &CitySave::descriptor);
    EXPECT_EQ(record->Version(), 1u);
    // The constructor with a version also sets hashId. A default CitySave lacks it, so nothing
    // tells its bytes apart as a record.
    EXPECT_FALSE(SaveUnpackerHelper::TryUnpack(CitySave().Serialize()));
    // A lone tag at the end, without its content, spoils the whole record; the answer is null and
    // not an exception.
    EXPECT_FALSE(SaveUnpackerHelper::TryUnpack(bytes + "\x0A"));

    int records = 0;
    // Makes one object of each registered type and casts it, which finds the versioned ones by
    // their base class.
    for (const MessageDescriptor* type : AllMessages()) {
        records += dynamic_cast<IVersionedData*>(type->New().get()) != nullptr;
    }
    EXPECT_EQ(records, 38);
}

TEST(UniqueIdGlossary, GivesIdsBack) {
    const auto id = UniqueId::Create<Tags::AtlanticCity, Tags::Building>("Bakery_Of_The_Glossary");
    UniqueIdGlossary glossary;
    EXPECT_EQ(glossary.Encode(id), id.GetHashCode());
    // Encoding the same id again returns the same code but adds no second entry.
    EXPECT_EQ(glossary.Encode(id), id.GetHashCode());
    ASSERT_EQ(glossary.encodedIds.size(), 1u);
    EXPECT_EQ(glossary.encodedIds[0].tags.size(), 2u);

    glossary.encodedIds[0].name = "Cafe_Of_The_Glossary";
    glossary.DecodeAll();
    const auto decoded = UniqueId::Create<Tags::AtlanticCity, Tags::Building>("Cafe_Of_The_Glossary");
    EXPECT_EQ(UniqueId(decoded.GetHashCode()), decoded);

    // A broken id keeps nobody from the next.
    ExpectLog("Hash code could not be matched");
    ExpectLog("UniqueId loading failed: Could only load: 'HashFail_Ruin'");
    ExpectLog("UniqueId loading failed: Could only load: 'AC_AC_AC_AC_AC_AC_AC_AC_AC_AC_Ruin'");
    glossary.encodedIds.resize(3);
    // Hash 5 belongs to no tag and shows up as HashFail in the expected message. Entry 1 has
    // eleven tags, one more than the ten that its message names.
    glossary.encodedIds[0].tags = {5};
    glossary.encodedIds[1].tags.assign(11, Tags::AC.Hash());
    glossary.encodedIds[0].name = glossary.encodedIds[1].name = "Ruin";
    glossary.encodedIds[2].name = "Last_Of_The_Glossary";
    glossary.DecodeAll();
    // The last entry was given a name and no tags. Finding its name by the hash code alone shows
    // that DecodeAll went on past the two broken entries.
    EXPECT_EQ(UniqueId(StableStringHash("Last_Of_The_Glossary") ^ 1).Name(), "Last_Of_The_Glossary");
}

TEST(ContentInfo, FindsPathAndVersionInItsKey) {
    ContentInfo info("Database/Buildings-1.4.2");
    EXPECT_EQ(info.localPath, "Database/Buildings");
    EXPECT_EQ(info.localVersion, "1.4.2");
    EXPECT_EQ(info.AppKey(), "Database/Buildings-1.4");
    EXPECT_EQ(ContentInfo("a/b-1.2.3-4.5.6").localVersion, "4.5.6");
    EXPECT_EQ(ContentInfo("a/b").localVersion, "");
    EXPECT_THROW(ContentInfo("a/b-1.x"), ArgumentError);

    info.localVersion = "1.5";
    // The keys follow a changed localVersion after Init, which fills the missing third number with
    // 0: 1.5 becomes 1.5.0.
    info.Init();
    EXPECT_EQ(info.ContentKey(), "Database/Buildings-1.5.0");
    EXPECT_EQ(info.AppKey(), "Database/Buildings-1.5");
}

TEST(ContentLocalSave, ComesBackFromItsFileOrEmpty) {
    Application application;
    const TemporaryFolder folder;
    // Has to come before GetCachePath, so that the test writes into the temporary folder.
    application.Get<Folders>().persistentData = folder;
    const Path file = ContentLocalSave::GetCachePath("Test.protopak");
    EXPECT_TRUE(ContentLocalSave::Load(file).cachedInfos.empty());

    ContentLocalSave save(file);
    // The map key is the short app key, whereas the value holds the full version.
    save.cachedInfos["a/b-1.2"] = ContentInfo("a/b-1.2.3");
    save.Save();
    const auto loaded = ContentLocalSave::Load(file);
    EXPECT_EQ(loaded, save);
    EXPECT_EQ(loaded.cachedInfos.at("a/b-1.2").ContentKey(), "a/b-1.2.3");

    // A file that can't be read counts as an empty save, yet the result still knows which file it
    // belongs to.
    WriteFile(file, "garbage");
    EXPECT_TRUE(ContentLocalSave::Load(file).cachedInfos.empty());
    EXPECT_EQ(ContentLocalSave::Load(file).filePath, file);

    Assets& assets = application.Get<Assets>();
    AddDatabaseAssets(assets);
    assets.AddRoot(folder / "game");
    // Asked once before the file exists: the miss gives an empty save and mustn't keep the later
    // call from finding the file. The name is given without its extension.
    EXPECT_TRUE(ContentLocalSave::LoadFromResources("Caches/Texts").cachedInfos.empty());
    CreateFolder(folder / "game/Caches");
    WriteFile(folder / "game/Caches/Texts.protopak", save.Serialize());
    EXPECT_EQ(ContentLocalSave::LoadFromResources("Caches/Texts"), save);
}

}  // namespace

}  // namespace Velmora
