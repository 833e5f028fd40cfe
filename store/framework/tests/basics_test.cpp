/*
 * Tests the framework's building blocks: singletons, message relay, service hub, delayed calls,
 * commands, staged initialization, the ini reader and the collections. Many cases use small helper
 * types that write letters into a string or count their runs, so that one comparison checks both
 * what happened and in which order. The timed cases move the clock themselves with Run.
 */
#include "store/framework/command_center.h"
#include "store/framework/component_initialization.h"
#include "store/framework/framework_routine_runner.h"
#include "store/framework/service_hub.h"
#include "store/framework/tests/framework_test.h"
#include "store/framework/text/ini_file.h"
#include "store/framework/time/time_utils.h"
#include "store/framework/util/collections.h"

namespace Velmora {
namespace {

using FrameworkBasics = FrameworkTest;
enum class Bell { Ring, Knock };

struct Manager : BaseSingleton<Manager> {
    // Adds 1 only if Instance() already returns this very object while it is still being
    // initialized.
    void OnInitialize() override { starts += &Instance() == this; }
    int starts = 0;
};
struct Lazy : ScenarioComponentSingleton<Lazy> {
    void OnInitialize() override { ++starts; }
    int starts = 0;
};
struct Eager : ComponentSingleton<Eager> {
    void OnInitialize() override { ++starts; }
    int starts = 0;
};

TEST_F(FrameworkBasics, PlainSingletonIsInitializedOnceAndMadeAnewAfterItsEnd) {
    EXPECT_FALSE(Manager::IsInstanceActive());
    Manager& first = Manager::Instance();
    EXPECT_EQ(Manager::Instance().starts, 1);
    Manager::DestroyInstance();
    EXPECT_FALSE(Manager::IsInstanceActive());
    EXPECT_NE(&Manager::Instance(), &first);
    EXPECT_EQ(Manager::Instance().starts, 1);
}

TEST_F(FrameworkBasics, ComponentSingletonsAreFoundOrMadeAndStayAwayOnceDestroyed) {
    Lazy& placed = game->Add<Lazy>("Placed");
    // Adding a Lazy does not initialize it; the first call of Instance() finds it and does so.
    EXPECT_EQ(placed.starts, 0);
    EXPECT_EQ(Lazy::Instance()->Name(), "Placed");
    EXPECT_EQ(placed.starts, 1);
    placed.Object().Destroy();
    // Instance() stays empty after the destruction until InstantiateAndInitialize makes a new one,
    // which bears the name of its type.
    EXPECT_FALSE(Lazy::Instance());
    Lazy::InstantiateAndInitialize();
    EXPECT_EQ(Lazy::Instance()->Name(), "Lazy");

    const Ref<Eager> made = Eager::Instance();
    EXPECT_EQ(made->starts, 1);
    // The second Eager is reported in the log but initialized all the same, and it takes over once
    // the first is destroyed.
    ExpectLog("should not be added before the previous one is deleted");
    EXPECT_EQ(game->Add<Eager>("Second").starts, 1);
    made->Object().Destroy();
    EXPECT_EQ(Eager::Instance()->Name(), "Second");
}

struct Listener : IMessageObserver {
    explicit Listener(std::function<void(RelayMessage)> heard) : heard(std::move(heard)) {
        MessageRelay::Register<Bell>(*this);
    }
    void HandleMessage(RelayMessage message, const RelayData&) override { heard(message); }
    std::function<void(RelayMessage)> heard;
};

TEST_F(FrameworkBasics, RelayDeliversInOrderAndOnlyToThoseWhoStillListen) {
    std::string order;
    std::optional<Listener> freed;
    Listener first([&](RelayMessage message) {
        order += Format("a{0} ", message.value);
        freed.reset();
        if (message == Bell::Ring) MessageRelay::Dispatch(Bell::Knock);
    });
    freed.emplace([&](RelayMessage) { order += "freed "; });
    Listener last([&](RelayMessage message) { order += Format("b{0} ", message.value); });
    std::string warning;
    MessageRelay::SetDebugFunctions([&](const std::string& text) { warning = text; });
    // The constructor of last has registered it already. The second registration only warns: the
    // result below has one b for each message, not two.
    MessageRelay::Register<Bell>(last);
    EXPECT_THAT(warning, testing::HasSubstr("Listener to Messages of type Bell more than once"));

    MessageRelay::Dispatch(Bell::Ring);
    // The Knock sent while Ring is being handled waits until last has heard Ring too, so b0 comes
    // before a1. The observer in freed is destroyed before its turn and writes nothing.
    EXPECT_EQ(order, "a0 b0 a1 b1 ");
}

TEST_F(FrameworkBasics, RelayGoesOnAfterAnObserverHasThrown) {
    Listener thrower([](RelayMessage) { throw StateError("no"); });
    RelayLog<Bell> log;
    // The exception reaches the caller and cuts the delivery short, so log, registered after
    // thrower, misses this Ring. The relay has to be usable again for the Knock that follows.
    EXPECT_THROW(MessageRelay::Dispatch(Bell::Ring), StateError);
    MessageRelay::Unregister(thrower);
    MessageRelay::Dispatch(Bell::Knock);
    EXPECT_THAT(log.lines, ElementsAre("Knock"));
}

// Each letter makes a type of its own, so the hub can hold several of these services side by side.
template <char Letter>
struct Service : IFrameworkService {
    void Initialize(const ServiceParameters& parameters) override {
        log = std::any_cast<std::string*>(parameters[0]);
    }
    void Dispose() override { *log += Letter; }
    std::string* log = nullptr;
};

TEST_F(FrameworkBasics, HubDisposesTheYoungestFirst) {
    std::string log;
    auto& first = ServiceHub::GetService<Service<'a'>>({&log});
    ServiceHub::Create<Service<'b'>>({&log});
    EXPECT_EQ(&ServiceHub::GetService<Service<'a'>>(), &first);
    EXPECT_THROW(ServiceHub::Create<Service<'b'>>({&log}), KeyError);
    ServiceHub::Dispose();
    // A second Dispose finds nothing left to do, or the letters would appear twice in the log.
    ServiceHub::Dispose();
    EXPECT_EQ(log, "ba");
}

TEST_F(FrameworkBasics, EachDelayedCallKeepsItsOwnFunction) {
    std::string calls;
    FrameworkRoutineRunner::DelayedInvokation([&] { calls += "a"; }, 2);
    FrameworkRoutineRunner::DelayedInvokation([&] { calls += "b"; }, 1);
    FrameworkRoutineRunner::DelayedInvokation([&] { calls += "c"; }, 3);
    Run(2.5);
    // After 2.5 seconds the calls due at 1 and 2 have run, b before a. The one due at 3 is dropped
    // here and must not run in the second that follows.
    FrameworkRoutineRunner::StopAllRoutines();
    Run(1);
    EXPECT_EQ(calls, "ba");
}

template <bool CanBeKilled>
struct Command : ICommand {
    bool WasKilled() const override { return false; }
    void Execute(std::function<void()> onCompleted, const RelayData&) override { ++runs, onCompleted(); }
    bool Kill() override { return CanBeKilled; }
    int runs = 0;
};

TEST_F(FrameworkBasics, CommandsRunUntilTheyAreRemovedWhateverHappensToOtherValues) {
    RelayLog<CommandCenterEvents> log;
    CommandCenter& center = CommandCenter::Instance();
    const auto onRing = std::make_shared<Command<true>>(), twin = std::make_shared<Command<true>>();
    center.AddCommand(Bell::Ring, onRing);
    // The twin has the same type as the command already added for Ring, and it never runs.
    center.AddCommand(Bell::Ring, twin);
    center.AddCommand(Bell::Knock, std::make_shared<Command<true>>());
    center.AddCommand(Bell::Knock, std::make_shared<Command<false>>());
    // Both commands for Knock go, also the one that answers false to Kill, but only one
    // CommandKilled is logged for the two. The dispatch of Knock below then runs nothing.
    center.RemoveCommandsForEvent(Bell::Knock, true);
    MessageRelay::Dispatch(Bell::Knock);
    MessageRelay::Dispatch(Bell::Ring);
    // With false the command is removed without another CommandKilled in the log.
    center.RemoveCommand<Command<true>>(Bell::Ring, false);
    MessageRelay::Dispatch(Bell::Ring);
    EXPECT_EQ(onRing->runs, 1);
    EXPECT_EQ(twin->runs, 0);
    EXPECT_THAT(log.lines, ElementsAre("CommandKilled", "CommandExecutionCompleted"));
}

struct Unit : ComponentInitialization {
    Unit(std::string id, std::vector<std::string> needs, std::string& log)
        : ComponentInitialization(std::move(id), std::move(needs)), log(log) {}
    // Writes its id after one second of work, so the log shows the order in which the units
    // finish.
    Routine RunInitializationSteps() override {
        co_await Seconds(1);
        log += ComponentId();
    }
    bool MustReset() const override { return ComponentId() == "b"; }
    std::string& log;
};

// Unit b is added first but waits for a, while the need for "unknown", which no unit provides,
// does not hold a back. After 1.5 seconds a is done and b half way, which counts as 1 of 2 units,
// 0.5. ResetAll makes only b run again, as its MustReset is true, hence "b?" at the end.
TEST_F(FrameworkBasics, UnitsWaitForTheirDependenciesAndOnlySomeRunAgain) {
    std::string log;
    ComponentInitializationManager manager;
    manager.AddComponentInitialization(std::make_unique<Unit>("b", std::vector<std::string>{"a"}, log));
    manager.AddComponentInitialization(std::make_unique<Unit>("a", std::vector<std::string>{"unknown"}, log));
    manager.StartInitialization([&] { log += "!"; });
    Run(1.5);
    EXPECT_EQ(manager.GetCompletionProgress(), 0.5f);
    Run(1.5);
    manager.ResetAll();
    manager.StartInitialization([&] { log += "?"; });
    Run(3);
    EXPECT_EQ(log, "ab!b?");
    EXPECT_TRUE(manager.IsDone());
}

TEST(FrameworkIniFile, ReadsSectionsPairsAndComments) {
    const IniFile file =
        IniFile::Parse("url: x\r\n  ; a = note\r[[ S ]]\na = b = c\nnothing\ntime: 1=2\n[ S ]\na = later");
    // The lines before the first header form a section without a title, and the second [ S ] opens
    // a section of its own. The line ends \r\n, \r and \n all count.
    ASSERT_EQ(file.sections.size(), 3u);
    EXPECT_FALSE(file.sections[0].title);
    EXPECT_EQ(file.sections[1].title, " S ");
    EXPECT_EQ(file.GetValue("url"), "x");
    // The key ends at the first '=', and the rest belongs to the value. The earlier section wins
    // over the one that says "later".
    EXPECT_EQ(file.GetValue("a"), "b = c");
    // An '=' goes before a ':' as the separator, so this colon stays in the key; the url line has
    // no '=' and is split at its colon.
    EXPECT_EQ(file.GetValue("time: 1"), "2");
    EXPECT_FALSE(file.GetValue("nothing"));
    EXPECT_THROW(IniFile::Parse("a=1\na=2"), KeyError);
}

TEST(FrameworkCollections, KeepOrderCountAndFindMaxima) {
    SortedCollection<int> sorted;
    for (const int number : {5, 1, 3, 3}) sorted.Add(number);
    EXPECT_THAT(std::vector(sorted.begin(), sorted.end()), ElementsAre(1, 3, 3, 5));
    EXPECT_EQ(sorted.IndexOfBinary(5), 3);
    EXPECT_EQ(sorted.IndexOfBinary(4), -1);
    EXPECT_TRUE(sorted.Remove(5));
    // Without the 5 the last item is 3, and the index 7 past the end gives 0.
    EXPECT_EQ(sorted.Last() + sorted[7], 3);

    CountByTypeDictionary<int> counts;
    for (const int key : {1, 1, 2}) counts.Add(key);
    for (const int key : {2, 2, 3}) counts.Remove(key);
    // Key 2 is counted once and removed twice, key 3 was never there: neither falls below zero,
    // and only key 1 with its count of 2 is left.
    EXPECT_EQ(counts.KeyCount(), 1);
    EXPECT_EQ(counts.TotalCount(), 2);

    const auto tens = [](int number) { return number / 10; };
    // The limit itself is allowed: 61 and 62 both give 6, 90 gives 9 and is too high, and all
    // items that share the maximum are returned.
    EXPECT_THAT(FrameworkListExtensions::FindMaxValueBelow<int>({90, 40, 61, 62, 20}, tens, 6),
                ElementsAre(61, 62));
    EXPECT_EQ(ArrayExtensions::GetMax<int>({-5, -3}), 0);
    EXPECT_EQ(ArrayExtensions::GetSum<int>({INT_MAX, 1}), INT_MIN);
    EXPECT_EQ(ListUtils::GetValuesAsString<int>({1, 2, 3}, ", "), "1, 2, 3,");
    // 13 June 2021 is a Sunday, so its week began on Monday the 7th; the time of day is dropped.
    EXPECT_EQ(DateTimeExtensions::StartOfWeek(DateTime(2021, 6, 13, 10, 0, 0), DayOfWeek::Monday),
              DateTime(2021, 6, 7));
}

}  // namespace
}  // namespace Velmora
