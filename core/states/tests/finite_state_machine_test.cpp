/*
 * Checks the order in which a FiniteStateMachine calls its states. The states append their name
 * and a sign to one shared log, and a test compares that text after an Advance. A key given to
 * Trigger marks the ways out that match it; leaving the old state and beginning and executing the
 * new one come with the next Advance. Press does both and hands over what was logged since the
 * last look.
 */
#include <gtest/gtest.h>

#include "core/states/common_states.h"
#include "core/testing/test_game.h"

namespace Velmora {
namespace {

enum class Key { None, Next, Back, Again, Home };

// Every state writes down what happens to it.
template <class Base>
class Noted : public Base {
public:
    template <class... Arguments>
    Noted(std::string name, std::string& log, Arguments&&... arguments)
        : Base(std::forward<Arguments>(arguments)...), name(std::move(name)), log(log) {}
    using Base::SetEnabled;

protected:
    void Begin() override { Base::Begin(), Note("+"); }
    // Noted before the base runs: a container's base advances the inner machine in here, and its
    // own sign has to stand before theirs, as in "in. one+ one."
    void Execute() override { Note("."), Base::Execute(); }
    // The base goes first, so a container logs the end of its inner state before its own: "one-
    // in-".
    void End() override { Base::End(), Note("-"); }
    void OnStateIsAboutToRestart() override { Note("~"); }

private:
    void Note(const char* what) { log += name + what + " "; }
    std::string name;
    std::string& log;
};
using State = Noted<EmptyState<Key>>;
using Container = Noted<ContainerState<Key>>;

class FiniteStateMachineTest : public testing::Test {
protected:
    // Declared before the machine, so it is destroyed after it; the states hold a reference to it.
    std::string log;
    std::string Log() { return std::exchange(log, {}); }
    std::string Advance() { return machine.Advance(), Log(); }
    std::string Press(Key key) { return machine.Trigger(key), Advance(); }

    FiniteStateMachine<Key> machine;
};

TEST_F(FiniteStateMachineTest, TakesOneWayOutAnAdvance) {
    State& a = machine.Add<State>("a", log);
    State& b = machine.Add<State>("b", log);
    a.On(Key::Next).To(b);
    a.On([](Key key) { return key != Key::None; }).To(a);
    b.On(Key::Back).To(a);

    machine.Trigger(Key::Next);  // nobody is there to hear it
    EXPECT_FALSE(machine.IsRunning());
    EXPECT_EQ(machine.GetCurrentStateDebugName(), "Current State: Null");
    EXPECT_EQ(Advance(), "a+ a. ");
    EXPECT_EQ(Press(Key::None), "a. ");
    EXPECT_EQ(Press(Key::Next), "a- b+ b. ") << "the way added first";
    EXPECT_EQ(Press(Key::Next), "b. ");
    EXPECT_EQ(Press(Key::Back), "b- a+ a. ");
    // The Next pressed at a marked both ways. The first one was taken, and the mark on a's way to
    // itself outlived the visit to b. An Advance takes one way, so this one had to wait until
    // after the return.
    EXPECT_EQ(Advance(), "a~ a- a+ a. ") << "the second way is still triggered";

    machine.Restart();
    EXPECT_EQ(Log(), "a- ");
    // The state has ended already, so a second Restart logs nothing more.
    machine.Restart();
    EXPECT_EQ(Advance(), "a+ a. ");
}

TEST_F(FiniteStateMachineTest, DisabledWaysWait) {
    State& a = machine.Add<State>("a", log);
    State& b = machine.Add<State>("b", log);
    auto& way = a.On(Key::Next).To(b);
    Advance();
    way.SetEnabled(false);
    EXPECT_EQ(Press(Key::Next), "a. ");
    way.SetEnabled(true);
    EXPECT_EQ(Advance(), "a. ") << "it never triggered";

    // Unlike a disabled way, which misses the key, a way to a disabled state is marked by it and
    // is taken once b is enabled again.
    machine.Trigger(Key::Next);
    b.SetEnabled(false);
    EXPECT_EQ(Advance(), "a. ");
    b.SetEnabled(true);
    EXPECT_EQ(Advance(), "a- b+ b. ");

    b.On(Key::Back).To(a);
    machine.Remove(b);
    EXPECT_EQ(Advance(), "b. ") << "it stays until it is left";
    EXPECT_EQ(Press(Key::Back), "b- a+ a. ");
    EXPECT_EQ(Press(Key::Next), "a. ");
}

TEST_F(FiniteStateMachineTest, NestedMachinesLeaveFromTheInside) {
    State& out = machine.Add<State>("out", log);
    Container& in = machine.Add<Container>("in", log);
    State& one = in.Add<State>("one", log);
    State& two = in.Add<State>("two", log);
    out.On(Key::Next).To(in);
    in.On(Key::Home).To(out);
    one.On(Key::Again).To(two);
    one.On(Key::Home).To(two);
    Advance();

    EXPECT_EQ(Press(Key::Next), "out- in+ in. one+ one. ");
    EXPECT_EQ(Press(Key::Home), "one- in- out+ out. ") << "the outer way goes first";
    // Home had marked the way from one to two as well. On the return one begins and is left at
    // once, without an Execute in between.
    EXPECT_EQ(Press(Key::Next), "out- in+ in. one+ one- two+ two. ") << "the inner one is still triggered";

    in.SetEnabled(true);
    EXPECT_EQ(Log(), "");
    in.SetEnabled(false);
    EXPECT_EQ(Log(), "two- in- ");
    // Disabling ended two and in, but in stays current: it executes without a new "in+", and its
    // machine starts again at one.
    EXPECT_EQ(Advance(), "in. one+ one. ") << "it is still the active state";
}

struct Notice : BroadcastMessage {};

// Turns the end of the waiting time into the key that leads on to the next state.
class AnnounceState : public NoticeState<Key, Notice> {
public:
    using NoticeState::NoticeState;
    void TimeOutTriggered() override { Trigger(Key::Next); }
};

TEST_F(FiniteStateMachineTest, ANoticeStateWaitsForItsTimeOut) {
    struct Listener : CommunicatorBehaviour {
        int heard = 0;
        void SetupCommunicatorCallback() override {
            On<Notice>([this] { ++heard; });
        }
    };
    TestGame game;
    Listener& listener = game.Add<Listener>();
    // Pairs of a time-out and the number of Advances after which the machine is still in announce,
    // the entering one included. That is the time-out plus two: 5 gives 7, 0 gives 2 and -1 gives
    // 1.
    for (const auto& [timeOut, executions] : {std::pair(5, 7), {0, 2}, {-1, 1}}) {
        FiniteStateMachine<Key> loading;
        auto& announce = loading.Add<Noted<AnnounceState>>("n", log, listener.Communicator(), timeOut);
        State& done = loading.Add<State>("done", log);
        announce.On(Key::Next).To(done);
        done.On(Key::Again).To(announce);
        for (int visit = 0; visit < 2; ++visit) {
            for (int i = 0; i < executions; ++i) {
                loading.Advance();
                EXPECT_EQ(loading.CurrentState(), &announce);
            }
            loading.Advance();
            EXPECT_EQ(loading.CurrentState(), &done) << timeOut;
            // Taken by the first Advance of the next visit, so both visits count alike.
            loading.Trigger(Key::Again);
        }
    }
    // One notice is heard for each visit: three time-outs with two visits each make 6.
    game.Step(3);
    EXPECT_EQ(listener.heard, 6);
}

}  // namespace
}  // namespace Velmora
