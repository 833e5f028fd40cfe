/*
 * Runs the database inside a test game, with tables built in memory and added as assets. A test
 * usually adds its tables, calls Open to add the providers, and then Ask, which steps the game
 * until the reader has an answer. The reader collects the answers that arrive as messages, while
 * the test model supplies the template identifiers from which contents are built. Start replaces
 * the game but keeps the temporary folder, so the filter cache on disk survives from one start to
 * the next.
 */
#include <gtest/gtest.h>

#include "assets/resources/addressed_asset_resource_service_provider.h"
#include "core/messaging/communicator_behaviour.h"
#include "core/messaging/display_message_popup_request.h"
#include "core/testing/spy.h"
#include "core/testing/test_game.h"
#include "data/database/filter_cache.h"
#include "data/database/protocol_database_service_provider.h"
#include "engine/files/folders.h"
#include "engine/files/temporary_folder.h"
#include "engine/testing/expect_log.h"
#include "schema/database/basic_infos.h"
#include "schema/database/building_footprint.h"
#include "schema/database/card_random_selection/weigthed_selection_entry.h"
#include "schema/database/metrics_city.h"
#include "schema/database/need_data.h"
#include "schema/database/neighbourhood_upgrade_per_level.h"
#include "schema/database/stillyard/stillyard_slot_setup.h"

namespace Velmora {
namespace {

// Asks for contents as the game's model does.
class Reader : public CommunicatorBehaviour {
public:
    // Sends a single request for all the ids, so one list in answers covers them all. It doesn't
    // wait; the callback stores the response whenever it comes.
    void Ask(std::vector<std::string> ids, TagMatchResult requirement = TagMatchResultType::MatchFull) {
        auto request = Create<DatabaseContentByIdRequest>();
        request->Init(requirement);
        for (const std::string& id : ids) request->UniqueIds().emplace_back(id);
        Send(request);
    }
    // One list for each response, in order of arrival.
    std::vector<std::vector<ContentPointer>> answers;

private:
    void SetupCommunicatorCallback() override {
        On<DatabaseContentByIdResponse>(
            [this](const auto& response) { answers.push_back(response.content); });
    }
};

using Names = std::vector<std::string>;

Names Ids(const std::vector<ContentPointer>& contents) {
    Names ids;
    for (const ContentPointer& content : contents) ids.push_back(content->GetUniqueId().RawValue());
    return ids;
}

// Answers the database's question for templates with what a test says.
class TestModel : public CommunicatorBehaviour {
public:
    std::vector<std::shared_ptr<const CompositeIdentifier>> identifiers;
    int questions = 0;

private:
    void SetupCommunicatorCallback() override {
        On<DatabaseIdentifierRequest>([this](const auto& request) {
            // Counted so that tests can check how often the database fetches the templates.
            ++questions;
            const auto response = request.GetResponse();
            response->identifiers = identifiers;
            Send(response);
        });
    }
};

class DatabaseTest : public testing::Test {
protected:
    DatabaseTest() { Start(); }

    // The program starts (again), with the tables that a test adds afterwards.
    void Start() {
        // The old game goes before the new one is made; a plain assignment would have both alive
        // for a moment.
        game.reset();
        game = std::make_unique<TestGame>();
        // Set before any provider is added, so the filter cache is read from and written to the
        // folder that outlives the game.
        game->application.Get<Folders>().persistentData = folder;
        model = &game->Add<TestModel>();
        // Must be the same id that Things writes into templateId.
        model->identifiers = {std::make_shared<CompositeIdentifier>(UniqueId("TEMPLATE_Thing"))};
        reader = &game->Add<Reader>();
    }
    void Open() {
        game->Add<AddressedAssetResourceServiceProvider>();
        game->Add<ProtocolDatabaseServiceProvider>();
        game->Add<ProtocolDatabaseLiveServiceProvider>();
    }

    // Rows numbered from a first guid on.
    template <class Table>
    void AddTable(const std::string& key, const Table& table, std::uint64_t firstGuid,
                  std::vector<std::uint64_t> removed = {}) {
        ProtocolDatabaseEnvelope envelope;
        envelope.innerMessage = Any::Pack(table);
        // Each row needs a guid of its own at the same index: three rows from 2 on get 2, 3 and 4.
        for (std::size_t i = 0; i < table.list.size(); ++i) envelope.entryGuids.push_back(firstGuid + i);
        envelope.removedEntries = std::move(removed);
        game->application.Get<Assets>().Add(key,
                                            ProtocolDatabaseContainer::CreateInstance(envelope.Serialize()));
    }
    void AddTornTable(const std::string& key, const BasicInfosDatabase& table) {
        ProtocolDatabaseEnvelope torn;
        torn.innerMessage = Any::Pack(table);
        // Only the inner message loses its last byte. The envelope is serialized afterwards and
        // stays readable, so the failure comes from unpacking the table in it.
        torn.innerMessage->value.pop_back();
        game->application.Get<Assets>().Add(key, ProtocolDatabaseContainer::CreateInstance(torn.Serialize()));
    }
    static BasicInfosDatabase Things(const Names& ids, const std::string& name = "") {
        BasicInfosDatabase table;
        for (const std::string& id : ids) {
            BasicInfos& row = table.list.emplace_back();
            row.uniqueId = id;
            row.name = name;
            row.templateId = "TEMPLATE_Thing";
        }
        return table;
    }

    // Drops earlier answers, asks, and steps the game until an answer is there or the limit of
    // 1000 is reached. An empty result can mean an empty answer or none at all; a test that has to
    // tell them apart looks at reader->answers.
    std::vector<ContentPointer> Ask(const Names& ids,
                                    TagMatchResult requirement = TagMatchResultType::MatchFull) {
        reader->answers.clear();
        reader->Ask(ids, requirement);
        game->application.StepUntil([&] { return !reader->answers.empty(); }, 1000);
        return reader->answers.empty() ? std::vector<ContentPointer>() : reader->answers.front();
    }

    const TemporaryFolder folder;
    std::unique_ptr<TestGame> game;
    // Both belong to the game, so Start has to set them again for each new game.
    TestModel* model;
    Reader* reader;
};

TEST_F(DatabaseTest, UnpacksALittleEachFrameAndAnswersEarlyRequestsInTheEnd) {
    // Later tables come first in the alphabet, so only the guids tell the order.
    for (int i = 0; i < 70; ++i) {
        // Key 170 holds House_Nr100 with guid 0, and key 101 holds House_Nr169 with guid 69, so
        // order by key and order by guid are exact opposites.
        AddTable("DatabaseBundle/" + std::to_string(170 - i), Things({"House_Nr" + std::to_string(100 + i)}),
                 i);
    }
    // Both requests go out before there is a provider to hear them.
    reader->Ask({"House_Nr105"});
    reader->Ask({"House"});
    Open();
    const auto provider = game->application.GetWorld().FindFirst<ProtocolDatabaseServiceProvider>();
    std::vector<std::size_t> left{0};
    for (int frame = 0; frame < 200; ++frame) {
        game->Step();
        // Notes the count only when it changes, so frames spent waiting don't matter to the test.
        if (provider->ContainersLeft() != left.back()) left.push_back(provider->ContainersLeft());
    }
    // 31 tables are unpacked in a frame: 70 leaves 39, then 8, and the last frame takes the rest.
    EXPECT_EQ(left, (std::vector<std::size_t>{0, 70, 39, 8, 0}));
    ASSERT_EQ(reader->answers.size(), 2u);
    EXPECT_EQ(Ids(reader->answers[0]), Names{"House_Nr105"});
    ASSERT_EQ(reader->answers[1].size(), 70u);
    EXPECT_EQ(reader->answers[1].front()->GetUniqueId(), UniqueId("House_Nr100"));
    EXPECT_EQ(reader->answers[1].back()->GetUniqueId(), UniqueId("House_Nr169"));
    // One question to the model is enough for all tables and both requests.
    EXPECT_EQ(model->questions, 1);
}

TEST_F(DatabaseTest, LiveTablesReplaceAndRemoveShippedRows) {
    // This log belongs to the second half, where the torn table is added.
    ExpectLog("DatabaseLive/Torn");
    const auto names = [&] {
        std::vector<std::string> found;
        for (const auto& content : Ask({"House"})) {
            found.push_back(content->GetUniqueId().Name() + content->Get<BasicInfos>()->name);
        }
        return found;
    };
    AddTable("DatabaseBundle/Things", Things({"House_A", "House_B", "House_C"}), 1);
    // Guids 2 and 3 are the shipped House_B and House_C, and 99 belongs to no row. The live
    // House_B has guid 2 as well but must stay, so the removal may only reach shipped rows.
    AddTable("DatabaseLive/Things", Things({"House_B"}, "+"), 2, {2, 3, 99});
    Open();
    EXPECT_EQ(names(), (Names{"A", "B+"}));

    // One that is broken takes the others with it.
    Start();
    AddTable("DatabaseBundle/Things", Things({"House_A", "House_B", "House_C"}), 1);
    AddTable("DatabaseLive/Things", Things({"House_B"}, "+"), 2, {2, 3, 99});
    AddTornTable("DatabaseLive/Torn", Things({"House_D"}));
    Open();
    // Neither the removals nor the new House_B of the intact live table have taken effect.
    EXPECT_EQ(names(), (Names{"A", "B", "C"}));
}

// The player's cards from a lost table would go with the next save.
TEST_F(DatabaseTest, ABrokenShippedTableStopsLoadingAndIsNamed) {
    ExpectLog("unpacking a table");
    ExpectLog("missing or broken: Torn");
    Spy<DisplayMessagePopupRequest> popup;
    AddTable("DatabaseBundle/Things", Things({"House_A"}), 1);
    AddTornTable("DatabaseBundle/Torn", Things({"House_B"}));
    Open();
    EXPECT_TRUE(Ask({"House"}).empty());
    // Ask would also return nothing for an empty answer; the count shows that none was sent.
    EXPECT_EQ(reader->answers.size(), 0u);
    ASSERT_TRUE(popup.Heard());
    // The popup names the table without its folder.
    EXPECT_EQ(popup.Last().descriptionLocArgs, Names{"Torn"});
}

TEST_F(DatabaseTest, WaitsForLiveTablesFiveSecondsAtMost) {
    // The answer to the shipped tables' request arrives, but none to its own.
    auto& live = game->Add<ProtocolDatabaseLiveServiceProvider>();
    const auto request = Message::Create<RequestCallbackOn<DatabaseHasChanged>>();
    request->Init({"DatabaseBundle/"});
    // Called directly instead of through a message, to hand the provider a response that was made
    // for another request.
    live.OnResourceChanged(*DatabaseService::Instance(),
                           std::static_pointer_cast<ResourcesHaveChangedResponse>(request->GetResponse()));
    // With the game clock stopped, the wait can only end if it is measured in unscaled time.
    game->application.GetClock().SetScale(0);
    // 49 steps of 0.1 make 4.9 seconds, just short of the limit; three more make 5.2.
    game->Step(49, 0.1);
    EXPECT_EQ(live.LoadingStatus(), ResourcesLoadingStatus::Loading);
    game->Step(3, 0.1);
    // By now the provider may have gone beyond Loaded, so later states count too.
    EXPECT_GE(live.LoadingStatus(), ResourcesLoadingStatus::Loaded);
}

TEST_F(DatabaseTest, QueriesFindByIdAndByTags) {
    AddTable("DatabaseBundle/Things", Things({"AC_House_A", "AC_Hotel_B", "London_House_C", "Plain"}), 1);
    Open();
    struct {
        Names asked, found;
    } cases[] = {
        {{"AC_House_A"}, {"AC_House_A"}},
        {{"Plain"}, {"Plain"}},
        {{"AC"}, {"AC_House_A", "AC_Hotel_B"}},
        {{"House", "AC_House_A", "AC"}, {"AC_House_A", "London_House_C", "AC_Hotel_B"}},
        {{"AC_House_Missing", "", "Paris"}, {}},
    };
    // Results follow the order of the question, and nothing comes twice. In the fourth case House
    // gives AC_House_A and London_House_C, the id AC_House_A adds nothing new, and AC adds only
    // AC_Hotel_B.
    for (const auto& [asked, found] : cases) EXPECT_EQ(Ids(Ask(asked)), found);

    TableRows<IDatabaseEntry> rows;
    // A filter gives the rows of all contents it matches, here one row from each of the two AC
    // contents.
    EXPECT_TRUE(DatabaseService::Instance()->TryGetEntries(BasicInfos::descriptor, UniqueId("AC"), rows));
    EXPECT_EQ(rows.size(), 2u);

    // No content has both tags: AC_Hotel_B shares Hotel, and London_House_C shares London. The
    // second question asks for a full match, which neither is, yet gets the list kept from the
    // first.
    EXPECT_EQ(Ask({"London_Hotel"}, TagMatchResultType::MatchPartial).size(), 2u);
    EXPECT_EQ(Ask({"London_Hotel"}).size(), 2u) << "the first to ask decides how well they must match";
    const auto request = Message::Create<DatabaseContentByIdRequest>();
    request->Init(TagMatchResultType::Equal, UniqueId("Plain"));
    request->SetSynchronous(true);
    reader->answers.clear();
    // Sent through the reader's communicator so that the response comes back to the reader. No
    // step follows, so the answer has to arrive within this call.
    reader->Communicator().Send(request);
    EXPECT_EQ(reader->answers.size(), 1u) << "at once when the data is there";
}

// What works with static data names its rows once: for the database, and to get them.
struct HouseModule {
    TableRows<StillyardSlotSetup> slots;
    TableRows<WeigthedSelectionEntry> weights;
    TableRows<NeedData> needs;

    // Works in both directions: a CompositeIdentifier learns from it which rows a content is made
    // of, and a Filler uses the same calls to fill the three lists from a finished content.
    void Join(ICompositeIdentifier& identifier) {
        identifier.Join(slots);
        // Weights are found by the id that a slot row names, not by the id of the content.
        identifier.JoinBy<StillyardSlotSetup>(weights, &StillyardSlotSetup::SlotUniqueIdT);
        // Optional, so a content without needs is still built, while one that lacks slots or
        // weights is not.
        identifier.Join(needs, IdentifierStatus::Optional);
    }
};
struct Filler : ICompositeIdentifier {
    explicit Filler(const CompositeContent& content) : content(content) {}
    // Retrieves at once from the one content, whatever the type, and accepts every join.
    bool Add(TypeJoint, const RetrieveJoinData& retrieve) override {
        retrieve(content);
        return true;
    }
    // Only a reference: the content has to outlive the filler, which the test ensures by holding
    // on to houses.
    const CompositeContent& content;
};

TEST_F(DatabaseTest, JoinsWhatModulesName) {
    ExpectLog("Invalid Composite type");
    ExpectLog("Couldn't find data of type");
    const auto identifier = std::make_shared<CompositeIdentifier>(UniqueId("TEMPLATE_Thing"));
    HouseModule().Join(*identifier);
    EXPECT_TRUE(identifier->ConfirmAllJoinSucceeded());
    model->identifiers = {nullptr, identifier};  // a template that failed costs nobody else anything

    AddTable("DatabaseBundle/Things", Things({"House_A", "House_B", "House_C"}), 1);
    StillyardSlotSetupDatabase slots;
    // House_A names Heavy twice and Light once. House_C names a slot for which there is no weight,
    // so it never becomes a content.
    for (const auto& [id, slot] : {std::pair("House_A", "Heavy"),
                                   {"House_A", "Light"},
                                   {"House_A", "Heavy"},
                                   {"House_B", "Light"},
                                   {"House_C", "Unknown"}}) {
        StillyardSlotSetup& row = slots.list.emplace_back();
        row.uniqueId = id;
        row.slotUniqueId = slot;
    }
    AddTable("DatabaseBundle/Slots", slots, 1);
    WeigthedSelectionEntryDatabase weights;
    // By guid the weights are Light, Heavy, Light, which is the order the joined rows must keep.
    for (const char* id : {"Light", "Heavy", "Light"}) weights.list.emplace_back().uniqueId = id;
    AddTable("DatabaseBundle/Weights", weights, 1);
    NeedDataDatabase needs;
    needs.list.emplace_back().uniqueId = "House_B";
    AddTable("DatabaseBundle/Needs", needs, 1);
    Open();

    const auto houses = Ask({"House"});
    ASSERT_EQ(Ids(houses), (Names{"House_A", "House_B"})) << "a house without weights is none";
    HouseModule a, b;
    Filler fillA(*houses[0]), fillB(*houses[1]);
    a.Join(fillA);
    b.Join(fillB);
    EXPECT_EQ(a.slots.size(), 3u);
    Names found;
    for (const auto& weight : a.weights) found.push_back(weight->uniqueId);
    // The first Light is taken for House_A's one Light slot, Heavy twice for its two Heavy slots,
    // and then the second Light once.
    EXPECT_EQ(found, (Names{"Light", "Heavy", "Heavy", "Light"}))
        << "in their order, for each that names them";
    EXPECT_EQ(a.needs.size(), 0u);
    EXPECT_EQ(b.needs.size(), 1u);

    // The identifier already holds these three types, so joining the module again has to fail.
    HouseModule().Join(*identifier);
    EXPECT_FALSE(identifier->ConfirmAllJoinSucceeded()) << "rows of one type are joined once";
}

TEST_F(DatabaseTest, TheSecondStartUsesTheFilterCache) {
    const auto start = [&] {
        Start();
        AddTable("DatabaseBundle/Things", Things({"AC_House_A", "AC_Hotel_B", "London_House_C"}), 1);
        Open();
    };
    start();
    EXPECT_EQ(Ask({"House"}).size(), 2u);
    // More than the ten frames for which saving is put off after the last change.
    game->Step(15);
    FilterCache cache = FilterCache::Load();
    ASSERT_EQ(cache.filters.size(), 1u);
    // The two houses match the filter and are listed under it. The hotel has tags but matched
    // nothing that was asked for, so it is listed as unfiltered.
    EXPECT_EQ(cache.filters[UniqueId("House")],
              (std::vector{UniqueId("AC_House_A").GetHashCode(), UniqueId("London_House_C").GetHashCode()}));
    EXPECT_EQ(cache.unfiltered, std::vector{UniqueId("AC_Hotel_B").GetHashCode()});

    // What it says is believed, and what it doesn't know is matched.
    cache.filters[UniqueId("Hotel")] = {UniqueId("AC_House_A").GetHashCode(), 1234567};
    cache.filters[UniqueId("House")] = {};
    // With this emptied too, AC_Hotel_B and London_House_C are unknown to the cache and have to be
    // matched when they are published.
    cache.unfiltered = {};
    cache.Save();
    start();
    // AC_House_A is known under Hotel alone, so it shows up there and is missing from House. The
    // other two are matched against both filters, and each lands where its tags belong.
    EXPECT_EQ(Ids(Ask({"Hotel"})), (Names{"AC_House_A", "AC_Hotel_B"}));
    EXPECT_EQ(Ids(Ask({"House"})), Names{"London_House_C"});
}

TEST_F(DatabaseTest, ADamagedFilterCacheReadsAsNone) {
    FilterCache cache;
    cache.filters[UniqueId("AC_House_s1")] = {1, -2, 3};
    cache.unfiltered = {4};
    cache.Save();
    // Shows that the intact file can be read; otherwise the checks below would pass without
    // proving anything.
    ASSERT_EQ(FilterCache::Load().filters.size(), 1u);
    const Path path = folder / "LocalCache/DatabaseServiceFilterCache.protopak";
    const std::string whole = ReadFile(path);
    for (std::size_t place = 0; place < whole.size(); ++place) {
        std::string damaged = whole;
        // Flips one bit in a single byte, at each place in turn, so a change anywhere in the file
        // must be noticed.
        damaged[place] ^= 2;
        WriteFile(path, damaged);
        ASSERT_TRUE(FilterCache::Load().filters.empty()) << "byte " << place;
    }
    // A file cut off in the middle must read as empty as well.
    WriteFile(path, whole.substr(0, whole.size() / 2));
    EXPECT_TRUE(FilterCache::Load().filters.empty());
}

TEST_F(DatabaseTest, ARestartBeginsAfresh) {
    AddTable("DatabaseBundle/Things", Things({"House_A", "House_B"}), 1);
    Open();
    EXPECT_EQ(Ask({"House"}).size(), 2u);
    Bus().Broadcast(GameLoadingRestartNotice{});
    game->Step(3);
    // Removes the answer from before the restart, so whatever is in the list afterwards is new.
    reader->answers.clear();
    reader->Ask({"House"});
    game->Step(30);
    EXPECT_TRUE(reader->answers.empty()) << "no tables";
    Bus().Broadcast(GameLoadingDestroyServicesNotice{});
    // Open adds a new set of providers, so the old ones are destroyed first and given a few frames
    // to go.
    for (const auto& provider : game->application.GetWorld().FindAll<DatabaseServiceProvider>()) {
        provider->Object().Destroy();
    }
    game->Step(3);
    Open();
    EXPECT_EQ(Ask({"House"}).size(), 2u);
    // Start isn't called again, so the same model counts through the whole test, restart included.
    EXPECT_EQ(model->questions, 3);
}

}  // namespace
}  // namespace Velmora
