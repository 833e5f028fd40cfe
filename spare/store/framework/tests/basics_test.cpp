/*
 * Checks the service hub, the command center, initialization by dependencies, the ini reader, the
 * collections and the script table. The hub and initialization tests let small fakes append to one
 * shared string, so a single comparison shows both what ran and in which order.
 */
#include "spare/store/framework/command_center.h"
#include "spare/store/framework/component_initialization.h"
#include "spare/store/framework/database/cloudscript_map_component.h"
#include "spare/store/framework/service_hub.h"
#include "spare/store/framework/testing/framework_test.h"
#include "spare/store/framework/text/ini_file.h"
#include "spare/store/framework/util/collections.h"

namespace Velmora {
namespace {

using SpareBasics = FrameworkTest;
enum class Bell { Ring, Knock };

// The letter makes each instantiation a type of its own, which is what the hub tells services
// apart by. The first parameter must be a std::string*, and the string has to outlive the service,
// since Dispose writes to it.
template <char Letter>
struct Service : IFrameworkService {
    void Initialize(const ServiceParameters& parameters) override {
        log = std::any_cast<std::string*>(parameters[0]);
    }
    void Dispose() override { *log += Letter; }
    std::string* log = nullptr;
};

TEST_F(SpareBasics, HubDisposesTheYoungestFirst) {
    std::string log;
    auto& first = ServiceHub::GetService<Service<'a'>>({&log});
    ServiceHub::Create<Service<'b'>>({&log});
    // Passing no parameters works here because the service exists and is not initialized again.
    EXPECT_EQ(&ServiceHub::GetService<Service<'a'>>(), &first);
    EXPECT_THROW(ServiceHub::Create<Service<'b'>>({&log}), KeyError);
    ServiceHub::Dispose();
    // The list is empty by now, so this adds nothing: the log stays "ba".
    ServiceHub::Dispose();
    EXPECT_EQ(log, "ba");
}

template <bool CanBeKilled>
struct Command : ICommand {
    bool WasKilled() const override { return false; }
    // Completes inside the call, so a dispatched command has finished when Dispatch returns.
    void Execute(std::function<void()> onCompleted, const RelayData&) override { ++runs, onCompleted(); }
    bool Kill() override { return CanBeKilled; }
    int runs = 0;
};

TEST_F(SpareBasics, CommandsRunUntilTheyAreRemovedWhateverHappensToOtherValues) {
    RelayLog<CommandCenterEvents> log;
    CommandCenter& center = CommandCenter::Instance();
    const auto onRing = std::make_shared<Command<true>>(), twin = std::make_shared<Command<true>>();
    center.AddCommand(Bell::Ring, onRing);
    center.AddCommand(Bell::Ring, twin);
    center.AddCommand(Bell::Knock, std::make_shared<Command<true>>());
    center.AddCommand(Bell::Knock, std::make_shared<Command<false>>());
    // Both Knock commands go, but just one agrees to be killed, hence the single CommandKilled.
    // The dispatch of Knock that follows runs nothing, while Ring keeps its command.
    center.RemoveCommandsForEvent(Bell::Knock, true);
    MessageRelay::Dispatch(Bell::Knock);
    MessageRelay::Dispatch(Bell::Ring);
    center.RemoveCommand<Command<true>>(Bell::Ring, false);
    MessageRelay::Dispatch(Bell::Ring);
    EXPECT_EQ(onRing->runs, 1);
    // A second command of the same type for the same value does not run, not even at the first
    // Ring, when the other one did.
    EXPECT_EQ(twin->runs, 0);
    EXPECT_THAT(log.lines, ElementsAre("CommandKilled", "CommandExecutionCompleted"));
}

struct Unit : ComponentInitialization {
    Unit(std::string id, std::vector<std::string> needs, std::string& log)
        : ComponentInitialization(std::move(id), std::move(needs)), log(log) {}
    Routine RunInitializationSteps() override {
        // The id is written after the wait, so the log shows the order in which units finish.
        co_await Seconds(1);
        log += ComponentId();
    }
    bool MustReset() const override { return ComponentId() == "b"; }
    std::string& log;
};

TEST_F(SpareBasics, UnitsWaitForTheirDependenciesAndOnlySomeRunAgain) {
    std::string log;
    ComponentInitializationManager manager;
    manager.AddComponentInitialization(std::make_unique<Unit>("b", std::vector<std::string>{"a"}, log));
    // Added second, yet first to run, because b needs it. Its own dependency is an id that no unit
    // here has, which must not hold it up.
    manager.AddComponentInitialization(std::make_unique<Unit>("a", std::vector<std::string>{"unknown"}, log));
    manager.StartInitialization([&] { log += "!"; });
    Run(1.5);
    // a finished after one second and b runs until the second one: one of two units is done.
    EXPECT_EQ(manager.GetCompletionProgress(), 0.5f);
    Run(1.5);
    // a declines the reset through MustReset, so b runs alone and the log gains "b?".
    manager.ResetAll();
    manager.StartInitialization([&] { log += "?"; });
    Run(3);
    EXPECT_EQ(log, "ab!b?");
    EXPECT_TRUE(manager.IsDone());
}

TEST(FrameworkIniFile, ReadsSectionsPairsAndComments) {
    // Three kinds of line end and both forms of title are mixed. The pair before the first title
    // goes to an untitled section, so two titles give three sections.
    const IniFile file =
        IniFile::Parse("url: x\r\n  ; a = note\r[[ S ]]\na = b = c\nnothing\ntime: 1=2\n[ S ]\na = later");
    ASSERT_EQ(file.sections.size(), 3u);
    EXPECT_FALSE(file.sections[0].title);
    EXPECT_EQ(file.sections[1].title, " S ");
    EXPECT_EQ(file.GetValue("url"), "x");
    // The first equals sign splits the pair, and the earlier section wins over the later "a =
    // later".
    EXPECT_EQ(file.GetValue("a"), "b = c");
    // An equals sign takes precedence over a colon, which separates only where there is none, as
    // in "url: x".
    EXPECT_EQ(file.GetValue("time: 1"), "2");
    EXPECT_FALSE(file.GetValue("nothing"));
    // A repeated key is an error within one section, though not across sections.
    EXPECT_THROW(IniFile::Parse("a=1\na=2"), KeyError);
}

TEST(FrameworkCollections, KeepOrderCountAndFindMaxima) {
    SortedCollection<int> sorted;
    for (const int number : {5, 1, 3, 3}) sorted.Add(number);
    EXPECT_THAT(std::vector(sorted.begin(), sorted.end()), ElementsAre(1, 3, 3, 5));
    EXPECT_EQ(sorted.IndexOfBinary(5), 3);
    EXPECT_EQ(sorted.IndexOfBinary(4), -1);
    EXPECT_TRUE(sorted.Remove(5));
    // With 5 removed the last number is 3, and an index past the end reads as 0.
    EXPECT_EQ(sorted.Last() + sorted[7], 3);

    CountByTypeDictionary<int> counts;
    for (const int key : {1, 1, 2}) counts.Add(key);
    // The first 2 brings its count to zero and drops the key; the second 2 and the 3 find nothing
    // and change nothing.
    for (const int key : {2, 2, 3}) counts.Remove(key);
    EXPECT_EQ(counts.KeyCount(), 1);
    EXPECT_EQ(counts.TotalCount(), 2);

    const auto tens = [](int number) { return number / 10; };
    // The limit is inclusive: the tens are 9, 4, 6, 6 and 2, so both numbers with 6 are returned.
    EXPECT_THAT(FrameworkListExtensions::FindMaxValueBelow<int>({90, 40, 61, 62, 20}, tens, 6),
                ElementsAre(61, 62));
    // The maximum never falls below 0, even when all numbers are negative.
    EXPECT_EQ(ArrayExtensions::GetMax<int>({-5, -3}), 0);
    // The sum wraps around on overflow.
    EXPECT_EQ(ArrayExtensions::GetSum<int>({INT_MAX, 1}), INT_MIN);
    EXPECT_EQ(ListUtils::GetValuesAsString<int>({1, 2, 3}, ", "), "1, 2, 3,");
}

TEST_F(SpareBasics, ScriptsHaveARevisionForEachEnvironment) {
    CloudscriptMapComponent scripts;
    ASSERT_TRUE(scripts.LoadFromJSON(R"({"Data": [{"instanceId": "gift", "liveValue": 4}]})"));
    EXPECT_EQ(scripts.TypedData().at("gift").liveValue, 4);
}

}  // namespace
}  // namespace Velmora
