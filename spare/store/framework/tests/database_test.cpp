/*
 * Checks how tables get from the built-in files, the cache on the device and the backend into use,
 * and also localization, version numbers and the wrappings of texts. The database tests ship two
 * tables with a version list. Boot starts a new run and loads the cache, and Update then asks the
 * backend. The logged messages show how a load ended, and the names of the rows show which copy
 * won.
 */
#include "assets/build_info/build_info.h"
#include "engine/device/device.h"
#include "engine/files/preferences.h"
#include "spare/store/framework/backend/connection_monitor.h"
#include "spare/store/framework/database/database_cache.h"
#include "spare/store/framework/database/database_loader.h"
#include "spare/store/framework/files/file_utils.h"
#include "spare/store/framework/framework_routine_runner.h"
#include "spare/store/framework/testing/framework_test.h"
#include "spare/store/framework/text/localization.h"
#include "store/database/table_component.h"

namespace Velmora {

namespace {
enum class Coin { Soft, Hard };
}
// A specialization cannot stand inside the unnamed namespace, so that is closed here and opened
// again below. It has to come before Offer describes its coin.
template <>
struct FieldKind<Coin> : JsonEnumKind<Coin> {};

namespace {

struct Offer {
    int uid = 0;
    std::string name;
    Coin coin = Coin::Soft;

    static void Describe(Description& row) {
        row.Add("Uid", &Offer::uid);
        row.Add("Name", &Offer::name);
        row.Add("Coin", &Offer::coin);
    }
};
using Offers = RegisteredComponent<TableComponent<Offer>>;

std::string Table(std::string_view name) {
    // Doubled braces are the escape for single ones: for "a" the result is {"Data": {"1": {"Uid":
    // 1, "Name": "a"}}}.
    return Format(R"({{"Data": {{"1": {{"Uid": 1, "Name": "{0}"}}}}}})", name);
}

class FrameworkDatabase : public FrameworkTest {
protected:
    FrameworkDatabase() {
        Ship("a", Table("a shipped"));
        Ship("b", Table("b shipped"));
        Ship("DatabaseVersion", R"("1.0.0.0")");
        Ship("androidMinVersion", R"("1.0.0.0")");
        Ship("saveVersion", R"("1.0.0.0")");
        // Versions belong to names by position: a has 3 and b has 4.
        Ship("VersionInfo", R"({"fileNames": ["a", "b"], "versions": [3, 4]})");
    }

    // A new run, up to the end of the cache's load. The backend has a newer b, and lists it at another place.
    std::vector<std::string> Boot() {
        Restart();
        // The tables and the log are built after Restart, so that they belong to the new run and
        // hold nothing from the last one.
        a.emplace("a");
        b.emplace("b");
        log.emplace();
        // Some values are packed and others plain, and both forms have to be read. By position, b
        // has version 5 against the built-in 4, while a has 3 on both sides.
        backend->titleData = {{"DatabaseVersion", "1.0.0.10"},
                              {"androidMinVersion", PackText("1.0.0.0")},
                              {"saveVersion", "1.0.0.0"},
                              {"VersionInfo", R"({"fileNames": ["b", "../c", "a"], "versions": [5, 9, 3]})"},
                              {"a", Table("a remote")},
                              {"b", PackText(Table("b remote"))},
                              {"../c", Table("c")}};
        DatabaseLoader::RegisterService(std::make_shared<BackendDatabaseService>());
        return Await(DatabaseLoader::StartTryLoadCachedDatabase);
    }
    std::vector<std::string> Await(void (*load)()) {
        load();
        Run(4);
        // Take empties the log, so each load returns just its own messages.
        return log->Take();
    }
    std::vector<std::string> Update() { return Await(DatabaseLoader::TryLoadDatabaseVersionFromService); }
    std::string InUse() const { return a->TypedData().at(1)->name + ", " + b->TypedData().at(1)->name; }
    static std::string CachedVersion() {
        return DatabaseLoader::CachedDatabaseVersion()->databaseVersion.ToString();
    }

    std::optional<Offers> a, b;
    std::optional<RelayLog<DatabaseEvent>> log;
};

TEST_F(FrameworkDatabase, RowsKeepTheirOrderAndReadAnyCaseAndBothFormsOfEnumerations) {
    Offers offers("offers");
    // The row 9 stays ahead of 2, "COIN" finds Coin, and "Hard" and 1 mean the same value. The
    // unknown Later is skipped, and a null Name does no harm.
    ASSERT_TRUE(offers.LoadFromJSON(
        R"({"Data": {"9": {"uid": 9, "COIN": "Hard", "Later": [1]}, "2": {"Uid": 2, "Coin": 1, "Name": null}}})"));
    std::vector<int> uids;
    for (const auto& [uid, row] : offers.TypedData()) {
        uids.push_back(uid);
        EXPECT_EQ(row->coin, Coin::Hard);
    }
    EXPECT_THAT(uids, ElementsAre(9, 2));
    // What the build reads is held to more.
    EXPECT_THROW(offers.LoadAuthored(TextNode::Parse("Data: {9: {Uid: 9, Later: 1}}", "offers")), TextError);
}

TEST_F(FrameworkDatabase, ABrokenTextLeavesTheTableInUse) {
    Offers offers("a");
    offers.LoadResourceData();
    // Some of these fail late: in one, a good row 2 comes before a faulty row 1. The last holds
    // 2^32 + 1, which cut to 32 bits would be 1 and match its key, so the range has to be checked.
    for (const char* text :
         {"", "null", "{}", "[]", "<html>", R"({"Data": null})", R"({"Data": [{"Uid": 1}]})",
          R"({"Data": {"1": {"Uid": 1})", R"({"Data": {"1": null}})", R"({"Data": {"x": {"Uid": 1}}})",
          R"({"Data": {"1": {"Uid": 2}}})", R"({"Data": {"1": {"Uid": 1}, "1": {"Uid": 1}}})",
          R"({"Data": {"1": {"Uid": 1, "Coin": 7}}})",
          R"({"Data": {"2": {"Uid": 2}, "1": {"Uid": 1, "Name": []}}})",
          R"({"Data": {"1": {"Uid": 4294967297}}})"}) {
        // The old row must still be there after each failure, so new rows may replace the table
        // only once the whole text has been read.
        EXPECT_FALSE(offers.LoadFromJSON(text)) << text;
        ASSERT_EQ(offers.TypedData().size(), 1u) << text;
        EXPECT_EQ(offers.TypedData().at(1)->name, "a shipped") << text;
    }
}

TEST_F(FrameworkDatabase, OnlyNewerFilesAreFetchedAndTheyLastUntilTheGameBringsNewerOnes) {
    EXPECT_THAT(Boot(), ElementsAre("LocalLoadComplete yes"));
    EXPECT_EQ(game->application.Get<Preferences>().GetInt("UsesEmbeddedDatabase"), 1);
    EXPECT_THAT(Update(), ElementsAre("ServiceVersionLoadComplete yes", "JsonServiceLoadComplete yes"));
    // a keeps its built-in text although the backend's differs, because its version is not higher.
    EXPECT_EQ(InUse(), "a shipped, b remote");
    // The default of -1 tells a stored 0 from a missing entry.
    EXPECT_EQ(game->application.Get<Preferences>().GetInt("UsesEmbeddedDatabase", -1), 0);
    // The backend's list also names "../c", which must not become a file outside the cache's own
    // folder.
    EXPECT_FALSE(FileExists(folder / "data/c.json"));

    Boot();
    EXPECT_EQ(InUse(), "a shipped, b remote");
    EXPECT_THAT(Update(), ElementsAre("JsonServiceLoadComplete yes", "ServiceVersionLoadComplete yes"));
    // The cache is up to date, so asking for the version is the one call of this run.
    EXPECT_THAT(backend->calls, testing::SizeIs(1));

    Ship("DatabaseVersion", R"("1.1.0.0")");
    Boot();
    EXPECT_EQ(InUse(), "a shipped, b shipped");
}

TEST_F(FrameworkDatabase, ABrokenOrMissingFileOfTheBackendIsNotCachedAndIsAskedForAgain) {
    for (const std::optional<std::string>& text :
         {std::optional<std::string>("{broken"), std::optional<std::string>()}) {
        Boot();
        // Set after Boot, which fills the backend's data anew. The first text is broken, and the
        // second is absent altogether.
        backend->titleData["b"] = text;
        EXPECT_THAT(Update(), testing::Contains("JsonServiceLoadComplete no"));
        EXPECT_EQ(InUse(), "a shipped, b shipped");
    }
    EXPECT_THAT(Boot(), ElementsAre("LocalLoadComplete yes"));
    // The cached version has not moved on, so the next update still sees a newer one and asks for
    // b again.
    EXPECT_EQ(CachedVersion(), "1.0.0.0");

    RelayLog<ConnectionEvent> connection;
    DatabaseLoader::TryLoadDatabaseVersionFromService();
    // Waits for the first message, so that the failure set next strikes the fetch of the files and
    // not the query before it.
    game->StepUntil([&] { return !log->lines.empty(); });
    FailCalls("GetTitleData");
    Run(4);
    EXPECT_THAT(connection.lines, ElementsAre("BackendDetectedDisconnect"));

    Boot();
    Update();
    EXPECT_EQ(InUse(), "a shipped, b remote");
}

TEST_F(FrameworkDatabase, AnUnreadableCacheIsFetchedWhole) {
    Boot();
    WriteFile(DatabaseCache::Folder() / "DatabaseVersion.json", "rubbish");
    EXPECT_THAT(Boot(), ElementsAre("LocalLoadComplete no"));
    // An unreadable cache does not fall back on the built-in copy: the tables stay empty until the
    // complete load below.
    EXPECT_FALSE(a->IsLoaded());
    EXPECT_THAT(Await(DatabaseLoader::TryLoadCompleteDatabaseFromService),
                ElementsAre("JsonServiceLoadComplete yes"));
    Boot();
    // The complete load compares no versions, so here a comes from the backend too.
    EXPECT_EQ(InUse(), "a remote, b remote");
    EXPECT_EQ(CachedVersion(), "1.0.0.10");
}

TEST_F(FrameworkDatabase, AnApplicationThatIsTooOldFetchesNothing) {
    Boot();
    const auto build = std::make_shared<BuildInfo>();
    build->SetIOSBuildNumber("1.4");
    game->application.Get<Assets>().Add("BuildInfo", build);
    // The build number 1.4 counts as lower than 1.4.0.1. ForceUpdate is sent and b is not fetched,
    // though the backend's is newer.
    backend->titleData["androidMinVersion"] = "1.4.0.1";
    EXPECT_THAT(Update(), ElementsAre("ForceUpdate", "ServiceVersionLoadComplete yes"));
    EXPECT_EQ(InUse(), "a shipped, b shipped");
}

TEST_F(FrameworkDatabase, TheBuiltInCopyLoadsOnlyWhenItIsComplete) {
    a.emplace("a");
    // No file of this name was shipped. One missing table fails the whole load, and a is not
    // filled either.
    b.emplace("missing");
    log.emplace();
    // Captures nothing, so it converts to the plain function pointer that Await takes.
    const auto load = [] { FrameworkRoutineRunner::RunRoutine(DatabaseLoader::LoadResourcesDatabase()); };
    EXPECT_THAT(Await(load), ElementsAre("LocalLoadComplete no"));
    EXPECT_FALSE(a->IsLoaded());
    b.emplace("b");
    EXPECT_THAT(Await(load), ElementsAre("LocalLoadComplete yes"));
    EXPECT_EQ(InUse(), "a shipped, b shipped");
    EXPECT_THAT(Await(DatabaseLoader::InitializeServiceComponents), ElementsAre("SystemServiceLoadComplete"));

    // Once it exists, the load has a component to wait for: the message that came at once before
    // now waits for OnServiceLoaded. The using line makes the two notifications callable from the
    // test.
    struct Weather : ServiceDatabaseComponent {
        using ServiceDatabaseComponent::ServiceDatabaseComponent;
        void Read(const TextNode&, FieldContext&) override {}
        using ServiceDatabaseComponent::OnServiceLoaded, ServiceDatabaseComponent::OnServiceLoadFailure;
    } weather("weather");
    EXPECT_THAT(Await(DatabaseLoader::InitializeServiceComponents), IsEmpty());
    weather.OnServiceLoaded();
    EXPECT_THAT(log->lines, ElementsAre("SystemServiceLoadComplete"));
}

TEST_F(FrameworkDatabase, LanguagesFallBackOnEnglishAndAreAnnouncedOnce) {
    using enum Localization::Language;
    RelayLog<LocalizationEvent> changes;
    // With no language file the text is empty, and three requests still lead to one announcement.
    for (int i = 0; i < 3; ++i) EXPECT_EQ(Localization::Instance().GetLocalizedString("hello"), "");
    Run(1);
    EXPECT_THAT(changes.Take(), testing::SizeIs(1));

    Ship("L10N_en", R"({"hello": "Hello {0}", "bye": "Bye"})");
    Ship("L10N_ptBR", R"({"hello": "Olá {0}", "bye": ""})");
    // The next Instance starts afresh and so picks up the files and the device language set here.
    Localization::DestroyInstance();
    game->application.Get<Device>().language = DeviceLanguage::Portuguese;
    EXPECT_EQ(Localization::Instance().GetLocalizedString("hello", 7), "Olá 7");
    // An empty translation counts as missing, so the English text is used.
    EXPECT_EQ(Localization::Instance().GetLocalizedString("bye"), "Bye");
    // Portuguese is in use already, so this brings no second announcement, but it does record the
    // player's choice.
    Localization::Instance().ChangeLanguageAskedByPlayer(PortugueseBR);
    Run(1);
    EXPECT_THAT(changes.Take(), testing::SizeIs(1));

    Restart();
    game->application.Get<Device>().language = DeviceLanguage::German;
    // The recorded choice outlasts the restart and wins over the device's German.
    EXPECT_EQ(Localization::Instance().CurrentLanguage(), PortugueseBR);
    EXPECT_EQ(Localization::GetLanguage("L10N_ f r"), French);
}

TEST(FrameworkVersions, HaveFourNumbers) {
    // The parts are compared as numbers; as text, "10" would come before "4".
    EXPECT_LT(FrameworkVersion("1.2.3.4"), FrameworkVersion("1.2.3.10"));
    EXPECT_TRUE(FrameworkVersion("1.2.3.4").Equals("1.2.9.9", FrameworkVersion::VersionLevel::Minor));
    EXPECT_FALSE(FrameworkVersion("1.2.3.4").Equals("2.2.3.4", FrameworkVersion::VersionLevel::Minor));
    // Too few parts and an empty part are different errors.
    EXPECT_THROW(FrameworkVersion("1.2.3"), ArgumentError);
    EXPECT_THROW(FrameworkVersion("1..3.4"), FormatError);
}

TEST(FrameworkFiles, WrappingsHaveTheirExactForm) {
    using namespace std::string_literals;
    // The s suffix keeps the zero bytes, at which a plain literal would end.
    EXPECT_EQ(PutInEnvelope(std::string(130, 'x')),
              "\0\1\0\0\0\xFF\xFF\xFF\xFF\1\0\0\0\0\0\0\0\6\1\0\0\0\x82\1"s + std::string(130, 'x') + "\x0B");
    // Spaces and line ends around the text are lost on the way.
    EXPECT_EQ(FileUtils::DecompressString(FileUtils::CompressString("  text \n")), "text");
    EXPECT_EQ(UnpackText(PackText("\xFF\xFEh\0\x3D\xD8\0\xDE"s)), "h\U0001F600");
    // What cannot be unpacked comes back unchanged, be it no base64, base64 of something else, or
    // a text cut short.
    for (const std::string& plain : {"no base64!"s, "abcd"s, PackText("cut short").substr(0, 20)})
        EXPECT_EQ(FileUtils::DecompressString(plain), plain);
    // 40 << 20 is 41,943,040 characters. They pack into little, but unpacking refuses a result of
    // that size.
    EXPECT_FALSE(UnpackText(PackText(std::string(40 << 20, 'x'))));

    EXPECT_EQ(TextNodeToJson(TextNode::Parse("a: [1, -2.5, true, 007, 1.0.0.0, 'x:2']\nb:", "text")),
              R"({"a":[1,-2.5,true,"007","1.0.0.0","x:2"],"b":null})");
    EXPECT_EQ(Vec3Conv::ReadJson(TextNode::ParseJson(Vec3Conv::WriteJson({1, 2.5, -3}), "")),
              Vector3(1, 2.5, -3));

    OrderedMap<std::string, std::string> packages;
    // A package holds 9,500 characters: nine hold 85,500, so one more character needs the tenth,
    // which is just within the limit.
    EXPECT_EQ(SaveFileUtils::AddPackagesToDictionary(packages, "k", std::string(85'501, 'x'), 10, true), 10);
    EXPECT_EQ(SaveFileUtils::AddPackagesToDictionary(packages, "k", std::string(19'000, 'x'), 10, true), 2);
    // The shorter text needs two packages, and the eight others left from the longer one are
    // removed.
    EXPECT_EQ(packages.size(), 2u);
    // The first package starts with the number of packages.
    EXPECT_EQ(packages.at("k0"), "2" + std::string(9500, 'x'));
}

}  // namespace
}  // namespace Velmora
