/*
 * Pins down the life cycle of the three kinds of singleton, the delivery rules of the message
 * relay, delayed calls and the start of a week. The singleton types count their own
 * initializations, which shows when each kind is initialized and that it happens once. The relay
 * tests use listeners that write to a shared string, so that order and omissions can be read from
 * it.
 */
#include "spare/store/framework/framework_routine_runner.h"
#include "spare/store/framework/testing/framework_test.h"
#include "spare/store/framework/time/time_utils.h"

namespace Velmora {
namespace {

using FrameworkBasics = FrameworkTest;
enum class Bell { Ring, Knock };

struct Manager : BaseSingleton<Manager> {
    // Adds 1 only if Instance() already returns this very object during initialization, so the
    // count also proves that a manager may use its own instance here.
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
    // Adding the component does not initialize it; the first Instance() finds the placed one and
    // does so.
    EXPECT_EQ(placed.starts, 0);
    EXPECT_EQ(Lazy::Instance()->Name(), "Placed");
    EXPECT_EQ(placed.starts, 1);
    placed.Object().Destroy();
    // Once destroyed it is not remade on demand. Only InstantiateAndInitialize brings a new one,
    // named after its type.
    EXPECT_FALSE(Lazy::Instance());
    Lazy::InstantiateAndInitialize();
    EXPECT_EQ(Lazy::Instance()->Name(), "Lazy");

    const Ref<Eager> made = Eager::Instance();
    EXPECT_EQ(made->starts, 1);
    ExpectLog("should not be added before the previous one is deleted");
    // The second one is reported in the log, yet it is initialized at once and takes over when the
    // first is destroyed.
    EXPECT_EQ(game->Add<Eager>("Second").starts, 1);
    made->Object().Destroy();
    EXPECT_EQ(Eager::Instance()->Name(), "Second");
}

struct Listener : IMessageObserver {
    explicit Listener(std::function<void(RelayMessage)> heard) : heard(std::move(heard)) {
        // Registering in the constructor makes the order of construction the order of delivery.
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
        // Destroys the next listener in the middle of a delivery; it must not be called any more.
        freed.reset();
        // Sent from within the delivery of Ring (0), Knock (1) has to wait until Ring has reached
        // everyone: "a0 b0" comes before "a1 b1".
        if (message == Bell::Ring) MessageRelay::Dispatch(Bell::Knock);
    });
    freed.emplace([&](RelayMessage) { order += "freed "; });
    Listener last([&](RelayMessage message) { order += Format("b{0} ", message.value); });
    std::string warning;
    MessageRelay::SetDebugFunctions([&](const std::string& text) { warning = text; });
    // Registering twice brings a warning but no double delivery, since each b appears once per
    // message.
    MessageRelay::Register<Bell>(last);
    EXPECT_THAT(warning, testing::HasSubstr("Listener to Messages of type Bell more than once"));

    MessageRelay::Dispatch(Bell::Ring);
    EXPECT_EQ(order, "a0 b0 a1 b1 ");
}

TEST_F(FrameworkBasics, RelayGoesOnAfterAnObserverHasThrown) {
    Listener thrower([](RelayMessage) { throw StateError("no"); });
    RelayLog<Bell> log;
    // The exception reaches the sender and ends this delivery, so the log, registered later, never
    // hears Ring.
    EXPECT_THROW(MessageRelay::Dispatch(Bell::Ring), StateError);
    MessageRelay::Unregister(thrower);
    MessageRelay::Dispatch(Bell::Knock);
    EXPECT_THAT(log.lines, ElementsAre("Knock"));
}

TEST_F(FrameworkBasics, EachDelayedCallKeepsItsOwnFunction) {
    std::string calls;
    FrameworkRoutineRunner::DelayedInvokation([&] { calls += "a"; }, 2);
    FrameworkRoutineRunner::DelayedInvokation([&] { calls += "b"; }, 1);
    FrameworkRoutineRunner::DelayedInvokation([&] { calls += "c"; }, 3);
    Run(2.5);
    // At 2.5 seconds b (1) and a (2) have run. Stopping drops c, which was due at 3 and would
    // otherwise run in the second that follows.
    FrameworkRoutineRunner::StopAllRoutines();
    Run(1);
    EXPECT_EQ(calls, "ba");
}

TEST(FrameworkTime, WeeksBeginOnTheWantedDay) {
    // 13 June 2021 was a Sunday, so its week began six days earlier, on Monday the 7th; the time
    // of day is dropped.
    EXPECT_EQ(DateTimeExtensions::StartOfWeek(DateTime(2021, 6, 13, 10, 0, 0), DayOfWeek::Monday),
              DateTime(2021, 6, 7));
}

}  // namespace
}  // namespace Velmora
