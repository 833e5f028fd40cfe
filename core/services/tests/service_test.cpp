/*
 * Exercises services and their providers inside a TestGame: how they find each other, save and
 * load, restart, hear messages and end. Weather and WeatherProvider are the smallest working pair,
 * and SaveKeeper stands at the other end of the bus, noting the size of each save or load message
 * it hears. Messages are handled during updates, so the tests step the game between sending
 * something and checking its effect. The last test measures calls per frame instead of behaviour.
 */
#include <gtest/gtest.h>

#include "core/services/game_init_activator.h"
#include "core/services/provider_communicator_behaviour.h"
#include "core/services/service_communicator_behaviour.h"
#include "core/testing/test_game.h"
#include "engine/testing/expect_log.h"

namespace Velmora {

class AppSave {};  // what records are made of doesn't matter here

namespace {

class Weather;
class WeatherProvider : public ProviderFor<Weather, WeatherProvider> {
public:
    int Priority() const override { return priority; }
    void OnSoftRestart() override { ++restarts; }
    void RetrieveSaveData(AppSaveList& saves) override {
        // The record goes in before the throw, so a broken provider leaves a half-finished
        // contribution that the service has to cut off again.
        saves.push_back(record);
        if (isBroken) throw StateError("no pen");
    }
    void RetrieveLoadableData(AppSaveList& saves) override { saves.push_back(record); }
    int priority = 0;
    int restarts = 0;
    bool isBroken = false;
    std::shared_ptr<AppSave> record = std::make_shared<AppSave>();
};

class Weather : public ServiceCommunicatorBehaviour<Weather, WeatherProvider> {
    void SetupCommunicatorCallback() override {}
};

class SaveKeeper : public CommunicatorBehaviour {
public:
    std::vector<std::size_t> saves;
    std::vector<std::size_t> loads;
    std::vector<std::string> tasks;
    void SetupCommunicatorCallback() override {
        On<SaveDataMessage>([this](const auto& message) { saves.push_back(message.appSaves.size()); });
        On<LoadDataRequest>([this](const auto& request) { loads.push_back(request.appSaves.size()); });
        On<TaskLoadingMessage>(
            [this](const auto& message) { tasks.push_back(message.trackerState.ToString()); });
    }
};

class ServiceTest : public testing::Test {
protected:
    // The priority has to stand before the provider registers.
    WeatherProvider& AddProvider(int priority) {
        SceneObject& object = game.application.GetWorld().Create("Provider" + std::to_string(priority));
        // Holding the object inactive puts off the component's creation, and with it the
        // registration that sorts by priority; activating it below lets both happen.
        object.SetActive(false);
        WeatherProvider& provider = object.Add<WeatherProvider>();
        provider.priority = priority;
        object.SetActive(true);
        return provider;
    }
    TestGame game;
};

TEST_F(ServiceTest, AProviderBringsItsServiceAndTheFirstValidOneIsUsed) {
    EXPECT_FALSE(Weather::ExistingInstance());
    // No service exists yet, so this registration makes one through Instance.
    WeatherProvider& fallback = AddProvider(5);
    ASSERT_TRUE(Weather::ExistingInstance());
    EXPECT_EQ(Weather::Instance()->Name(), "Weather");
    WeatherProvider& main = AddProvider(1);
    EXPECT_EQ(Weather::Instance()->GetFirstValidProvider(), &main);
    // A disabled provider stays in the list but fails IsValid, so the search goes on from priority
    // 1 to priority 5.
    main.SetEnabled(false);
    EXPECT_EQ(Weather::Instance()->GetFirstValidProvider(), &fallback);
    fallback.Object().Destroy();
    // The fallback is destroyed and main is still disabled, which leaves nothing valid.
    EXPECT_EQ(Weather::Instance()->GetFirstValidProvider(), nullptr);
    // Being disabled didn't unregister main, so CheckNew still finds it and refuses a second
    // entry.
    EXPECT_THROW(main.Register(), StateError);
}

TEST_F(ServiceTest, ADestroyedServiceIsMadeAnewOnItsNextUse) {
    const Ref<Weather> old = Weather::Instance();
    old->Object().Destroy();
    EXPECT_FALSE(Weather::ExistingInstance());
    const Ref<Weather> anew = Weather::Instance();
    EXPECT_TRUE(anew);
    EXPECT_NE(anew, old);
    // Once the application is quitting, Instance returns an empty handle and doesn't make another
    // service.
    game.application.Quit();
    game.Step();
    EXPECT_FALSE(Weather::Instance());
}

TEST_F(ServiceTest, CollectsTheRecordsOfAllProvidersOnceHoweverManyAreMarked) {
    SaveKeeper& keeper = game.Add<SaveKeeper>();
    AddProvider(1).MarkAsNeedsSaving();
    AddProvider(2).MarkAsNeedsSaving();
    AddProvider(3).MarkAsNeedsLoading();
    game.Step(6);
    // BeforeUpdate clears both marks in one pass and then collects from every valid provider,
    // marked or not: one message with three records.
    EXPECT_EQ(keeper.saves, (std::vector<std::size_t>{3}));
    // Loading differs from saving: the request is filled by the marked provider alone, hence one
    // record.
    EXPECT_EQ(keeper.loads, (std::vector<std::size_t>{1}));
    // No Finished follows, because Weather sets up no handler for a load response.
    EXPECT_EQ(keeper.tasks, (std::vector<std::string>{"Weather > LoadDataRequest - StartedLoading"}));
}

TEST_F(ServiceTest, AProviderThatFailsDoesNotKeepTheOthersFromBeingSaved) {
    ExpectLog("no pen");
    SaveKeeper& keeper = game.Add<SaveKeeper>();
    AddProvider(1).MarkAsNeedsSaving();
    AddProvider(2).isBroken = true;
    AddProvider(3);
    game.Step(6);
    // The list grows to 1, then to 2 before the broken provider throws, is cut back to 1, and
    // reaches 2 with the third provider.
    EXPECT_EQ(keeper.saves, (std::vector<std::size_t>{2}));
}

TEST_F(ServiceTest, ARestartResetsTheProvidersAndEndsTheService) {
    const WeatherProvider& provider = AddProvider(1);
    const Ref<Weather> service = Weather::Instance();
    Bus().Broadcast(GameLoadingRestartNotice{});
    game.Step(2);
    // A component provider stays registered through a soft restart; only its own OnSoftRestart
    // runs.
    EXPECT_EQ(provider.restarts, 1);
    Bus().Broadcast(GameLoadingDestroyServicesNotice{});
    game.Step(2);
    // The notice destroys the service's object, which empties this handle.
    EXPECT_FALSE(service);
}

TEST_F(ServiceTest, TheActivatorBringsProvidersToLifeInOrder) {
    ExpectLog("has crashed when initializing child");
    ExpectLog("no luck");
    struct Failing : Component {
        void OnCreated() override { throw Error("no luck"); }
    };
    SceneObject& root = game.application.GetWorld().Create("services");
    root.SetActive(false);
    std::vector<WeatherProvider*> providers;
    for (int i = 0; i < 3; ++i) {
        SceneObject& child = game.application.GetWorld().Create("child");
        child.SetParent(&root);
        child.SetActive(false);
        // The failing component shares its object with a provider, to show that the crash doesn't
        // stop that provider from registering.
        if (i == 1) child.Add<Failing>();
        providers.push_back(&child.Add<WeatherProvider>());
    }
    GameInitActivator& activator = root.Add<GameInitActivator>();
    root.SetActive(true);
    // Activating the root alone creates no provider, as the children are still inactive; the
    // activator wakes them during the steps that follow.
    EXPECT_FALSE(Weather::ExistingInstance());
    game.Step(3);
    EXPECT_TRUE(activator.ActivationDone());
    EXPECT_EQ(Weather::Instance()->ProviderCount(), 3u);
    // All three have priority 0, so the order of registration decides and the first child wins.
    EXPECT_EQ(Weather::Instance()->GetFirstValidProvider(), providers[0]);
}

TEST(ProvidersThatTalk, EachHearsForItselfUntilItGoes) {
    struct Storm : BroadcastMessage {};
    struct Harbour;
    struct Ship : ProviderFor<Harbour, Ship, ProviderCommunicatorBehaviour> {
        int Priority() const override { return 0; }
        void SetupCommunicatorCallback() override {
            On<Storm>([this] { ++*storms; });
        }
        // Shared, so that the test can still read the count after the ship is destroyed.
        std::shared_ptr<int> storms = std::make_shared<int>();
    };
    struct Harbour : ServiceCommunicatorBehaviour<Harbour, Ship> {
        void SetupCommunicatorCallback() override {
            On<Storm>([this] { ++storms; });
        }
        int storms = 0;
    };
    TestGame game;
    Ship& sunk = game.Add<Ship>();
    const auto afloat = game.Add<Ship>().storms, below = sunk.storms;
    const auto blow = [&] {
        Bus().Broadcast(Storm{});
        game.Step(2);
    };
    blow();
    Bus().Broadcast(Storm{});
    // The second storm is sent but not yet handled when this ship goes, so it never counts it: its
    // total stays at 1, while the harbour and the other ship go 1, 2, 3.
    sunk.Object().Destroy();
    game.Step(2);
    blow();
    EXPECT_EQ(Harbour::Instance()->storms, 3);
    EXPECT_EQ(*afloat, 3);
    EXPECT_EQ(*below, 1);
}

// Counts every call that its service makes through the interface.
struct CountedProvider : Tracked, IServiceProvider {
    mutable int calls = 0;
    template <class T>
    T Count(T answer) const {
        // The comma operator counts first and then yields the answer.
        return ++calls, answer;
    }
    int Priority() const override { return Count(0); }
    bool IsValid() const override { return Count(true); }
    bool NeedsLoading() const override { return Count(false); }
    void SetNeedsLoading(bool) override { ++calls; }
    bool NeedsSaving() const override { return Count(false); }
    void SetNeedsSaving(bool) override { ++calls; }
    void Clean() override { ++calls; }
    void RetrieveSaveData(AppSaveList&) override { ++calls; }
    void RetrieveLoadableData(AppSaveList&) override { ++calls; }
    void SoftRestart() override { ++calls; }
    std::string ProviderName() const { return "counted"; }
};

TEST(ServiceCost, AnIdleServiceMakesAFewCallsAFrame) {
    struct Idle : ServiceCommunicatorBehaviour<Idle, CountedProvider> {
        int calls = 0;
        void SetupCommunicatorCallback() override { ++calls; }
        void OnUpdate() override { ++calls; }
        void MessageReceived() override { ++calls; }
    };
    TestGame game;
    CountedProvider provider;
    Idle& service = game.Add<Idle>();
    service.Register(provider);
    game.Step(2);
    // Clears what set-up and registration cost, so that only the idle frames are measured.
    service.calls = provider.calls = 0;
    game.Step(100);
    // Proves that the service really ran, as OnUpdate counts once per update; without it a service
    // that did nothing would pass.
    EXPECT_GE(service.calls, 100);
    // An average of 20 calls a frame, 2000 in all. The two passes in BeforeUpdate take four of
    // them for this provider: IsValid twice, NeedsSaving and NeedsLoading once each.
    EXPECT_LE(service.calls + provider.calls, 20 * 100);
}

}  // namespace
}  // namespace Velmora
