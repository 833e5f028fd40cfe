/*
 * Checks Ref, Event, Guard and type names, above all when objects end while others still refer to
 * them. A Person serves as target and as owner of handlers: once it is freed, its Ref throws and
 * events no longer call it. Handlers also add, throw, remove and destroy in mid call.
 */
#include "engine/base/ref.h"

#include <gtest/gtest.h>

#include "engine/base/event.h"
#include "engine/base/log.h"
#include "engine/base/type.h"
#include "engine/testing/expect_log.h"

namespace Velmora {
namespace {

struct Greeter {
    virtual ~Greeter() = default;
};

struct Person : Tracked, Greeter {
    int greetings = 0;
    void OnGreeted(int times) { greetings += times; }
    void Destroy() { MarkDestroyed(); }
};

TEST(Ref, TestsAbsentFromTheRequestToDestroyAndThrowsOnceFreed) {
    auto person = std::make_unique<Person>();
    const Ref<Greeter> greeter = person.get();
    EXPECT_TRUE(greeter);
    EXPECT_EQ(greeter.As<Person>(), Ref(person.get()));

    person->Destroy();
    EXPECT_FALSE(greeter);
    EXPECT_EQ(greeter, nullptr);
    EXPECT_NO_THROW(greeter.Get());  // a step under way may finish

    person.reset();
    EXPECT_THROW(greeter.Get(), MissingTargetError);
    auto next = std::make_unique<Person>();  // takes over the slot
    EXPECT_FALSE(greeter);
}

TEST(Event, EndsWithItsOwnerAndCallsWhoWasThereAtTheStart) {
    ExpectLog("logged, not passed on");
    Event<int> greeted;
    auto first = std::make_unique<Person>();
    Person second;
    greeted.Add(first.get(), &Person::OnGreeted);
    // The handler added here joins during the call, so it hears nothing of this round.
    greeted.Add(&second, [&](int) { greeted.Add(&second, &Person::OnGreeted); });
    greeted.Add(&second, [](int) { throw Error("logged, not passed on"); });
    greeted(2);
    EXPECT_EQ(first->greetings, 2);
    EXPECT_EQ(second.greetings, 0);

    first.reset();
    // Only the handler added in the first round counts the 3; the lambda adds yet another, which
    // would make it 6 if called at once.
    greeted(3);
    EXPECT_EQ(second.greetings, 3);
}

TEST(Event, MayChangeOrEndInMidCall) {
    auto greeted = std::make_unique<Event<int>>();
    Person early, late;
    greeted->Add(&early, &Person::OnGreeted);
    // Depth 2 adds 2 to early, removes late and calls again; depth 1 adds 1 and destroys the
    // event. Both calls must then stop without touching it.
    greeted->Add(&early, [&](int depth) {
        if (depth == 1) return greeted.reset();
        greeted->RemoveAll(&late);
        (*greeted)(depth - 1);
    });
    greeted->Add(&late, &Person::OnGreeted);
    (*greeted)(2);
    EXPECT_FALSE(greeted);
    EXPECT_EQ(early.greetings, 2 + 1);
    EXPECT_EQ(late.greetings, 0);
}

TEST(Guard, HoldsEvenWhenNobodyCanHearOfTheError) {
    ExpectLog("lost");
    // Throws while Guard is logging the error, and Guard must still return false rather than let
    // this one out.
    LogListener deaf([](const LogEntry&) { throw Error("can't listen"); });
    EXPECT_FALSE(Guard("a test", [] { throw Error("lost"); }));
}

TEST(Type, KnowsItsName) {
    EXPECT_EQ(TypeOf<Event<int>>().FullName(), "Velmora::Event<int>");
    EXPECT_EQ(TypeName<Ref<Tracked>>(), "Ref<Velmora::Tracked>");
    EXPECT_NE(TypeOf<int>().Id(), TypeOf<long>().Id());
}

}  // namespace
}  // namespace Velmora
