/*
 * Checks that unlocked content and the counts of triggers outlast a run. Each test boots the save
 * system, changes something, runs for two seconds so that it is saved, and boots again over the
 * same folder. What the second run knows can then come only from the save.
 */
#include "spare/store/framework/content/content_availability_manager.h"
#include "spare/store/framework/content/content_availability_save.h"
#include "spare/store/framework/content/context_trigger_system.h"
#include "spare/store/framework/saves/save_component_manager.h"
#include "spare/store/framework/saves/save_services.h"
#include "spare/store/framework/saves/save_system.h"
#include "spare/store/framework/testing/framework_test.h"

namespace Velmora {
namespace {

struct SpareContent : FrameworkTest {
    // A new run, in the order of the store's boot.
    void Boot() {
        Restart();
        SaveComponentManager::InstantiateAndInitialize();
        SaveSystem::RegisterService(std::make_shared<OfflineSaveService>());
        SaveSystem::Initialize();
        SaveSystem::LoadNewGames();
        SaveSystem::TryLoadLocal();
        // The hook belongs to the game that Restart has just made, so each boot has to add it
        // again; without it, Run would not reach SaveSystem::Update.
        game->application.At(FrameStep::Update).Add(SaveSystem::Update);
    }
};

struct Hat : ILockableContent {
    explicit Hat(int level) : level(level) {}
    int ContentUnlockCondition() const override { return 0; }
    int UnlockValue() const override { return level; }
    // The same in each run, for example "hat5", so a saved unlock can be matched to a hat.
    std::string Id() const override { return Format("hat{0}", level); }
    int level;
};

struct LevelCondition : BaseContentUnlockCondition {
    using BaseContentUnlockCondition::BaseContentUnlockCondition;
    bool IsContentAvailable() const override { return CurrentValue() >= UnlockValue(); }
};

TEST_F(SpareContent, ContentIsUnlockedOnceAndForGood) {
    const LockableContent hats[] = {std::make_shared<Hat>(10), std::make_shared<Hat>(1),
                                    std::make_shared<Hat>(5)};
    std::shared_ptr<LevelCondition> last;
    const auto start = [&]() -> ContentAvailabilityManager& {
        Boot();
        auto& manager = ContentAvailabilityManager::Instance();
        manager.SetSaveComponent(
            SaveComponentManager::Instance().GetSaveComponent<ContentAvailabilitySaveComponent>());
        manager.SetConditionFactory(
            [&](const LockableContent& hat) { return last = std::make_shared<LevelCondition>(hat); });
        for (const LockableContent& hat : hats) manager.RegisterContent(hat);
        return manager;
    };
    ContentAvailabilityManager& manager = start();
    RelayLog<ContentUnlockEvent> unlocks;
    // 4 is too low and 5 unlocks the hat. Falling to 0 does not lock it again, and 6 meets the
    // condition a second time without a second message.
    for (const int level : {4, 5, 0, 6}) last->SetCurrentValue(level);
    EXPECT_THAT(unlocks.lines, testing::SizeIs(1));
    // The highest unlock value that 7 reaches is 5, so the hat of level 1 is passed over; 0
    // reaches none.
    EXPECT_THAT(manager.GetLastUnlockedContentForCondition<LevelCondition>(7), ElementsAre(hats[2]));
    EXPECT_THAT(manager.GetLastUnlockedContentForCondition<LevelCondition>(0), IsEmpty());
    // Both ends of the range count, and the hats come in the order of their registration: 10
    // before 5.
    EXPECT_THAT(manager.GetUnlockedContentForUnlockConditionValueRange<LevelCondition>(5, 10),
                ElementsAre(hats[0], hats[2]));
    Run(2);

    ContentAvailabilityManager& later = start();
    // No level was set in this run, so the hat is available through the save alone.
    EXPECT_TRUE(later.IsContentAvailable(*hats[2]));
    EXPECT_FALSE(later.IsContentAvailable(*hats[0]));
}

struct Counter : IContextTrigger {
    bool ReadyToTrigger() const override { return false; }
    int CurrentValue() const override { return value; }
    const ContextTriggerData& StaticData() const override { return data; }
    void InitializeValue(int saved) override { value = saved; }
    ContextTriggerData data;
    int value = 0;
};

struct Watcher : IContextTriggerListener {
    void Attach(IContextTrigger& trigger) override { seen = trigger.CurrentValue(); }
    void Detach(IContextTrigger&) override {}
    // Differs from 0, so a watcher that was never attached can be told from one that saw a fresh
    // count.
    int seen = -1;
};

TEST_F(SpareContent, ATriggersCountSurvivesARestartUntilItsLastListenerLeaves) {
    // Looked up at each use, because Boot replaces the game and its save components.
    const auto saved = []() -> auto& {
        return SaveComponentManager::Instance().GetSaveComponent<ContextTriggerSystemSaveComponent>();
    };
    Boot();
    saved().SetContextTriggerValue(10, 3);
    Run(2);

    Boot();
    // Declared with its exact type, as std::any gives a value back only under the type it was
    // stored with; a bare lambda has a type of its own.
    const ContextTriggerFactory factory = [](int) { return std::make_shared<Counter>(); };
    auto& triggers = ServiceHub::GetService<ContextTriggerSystem>({factory});
    Watcher first, second;
    triggers.AttachToContextTrigger(first, 10);
    triggers.AttachToContextTrigger(second, 10);
    EXPECT_EQ(second.seen, 3);
    triggers.DetachFromContextTrigger(first, 10);
    // Leaving twice must count once, or the trigger would be dropped while the second watcher
    // still listens.
    triggers.DetachFromContextTrigger(first, 10);
    EXPECT_TRUE(saved().GetSaveData().contains(10));
    triggers.DetachFromContextTrigger(second, 10);
    EXPECT_FALSE(saved().GetSaveData().contains(10));
    triggers.AttachToContextTrigger(first, 10);
    // The last listener took the saved count with it, so the trigger starts from 0 and not from 3.
    EXPECT_EQ(first.seen, 0);
}

}  // namespace
}  // namespace Velmora
