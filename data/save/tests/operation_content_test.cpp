/*
 * Drives OperationContent through saves and loads without a disk or providers: the packs of one
 * instance are handed to a fresh one, which stands for the next run of the game. The helpers Save
 * and Load each lock the operation, add their notes, run it and release it again. The tests cover
 * how records are spread over packs, what stays stored without being handed in, how stamps
 * advance, and what becomes of incomplete or reset saves.
 */
#include "data/save/operation_content.h"

#include <gmock/gmock.h>

#include "data/save/tests/note.h"
#include "engine/base/guard.h"
#include "engine/testing/expect_log.h"

namespace Velmora {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct Notes : ILoadContainer {
    Notes(std::initializer_list<std::shared_ptr<Note>> notes) : saves(notes.begin(), notes.end()) {}
    const AppSaveList& AppSaves() const override { return saves; }
    // This may put another object in the place of the one handed in, so Load reads the text from
    // saves[0] afterwards.
    void RefreshSave(std::size_t index, std::shared_ptr<AppSave> save) override { saves[index] = save; }
    AppSaveList saves;
};

std::shared_ptr<Note> MakeNote(std::string name, std::string text = {}) {
    return std::make_shared<Note>(std::move(name), std::move(text));
}

void Save(OperationContent& content, std::initializer_list<std::shared_ptr<Note>> notes,
          std::int64_t time = 0) {
    ASSERT_TRUE(content.TryLockingOperation(OperationType::Saving));
    content.AddSavesToOperation(std::make_shared<Notes>(notes));
    content.Save(time);
    content.ReleaseOperation();
}

std::string Load(OperationContent& content, const std::string& name, bool isSalvage = false) {
    EXPECT_TRUE(content.TryLockingOperation(OperationType::Loading));
    const auto notes = std::make_shared<Notes>(Notes{MakeNote(name)});
    content.AddSavesToOperation(notes);
    // Loading may throw, and some tests then load again from the same content, which needs the
    // lock to be free.
    AtScopeEnd release([&] { content.ReleaseOperation(); });
    content.Load(isSalvage);
    return static_cast<Note&>(*notes->saves[0]).text;
}

// As if the game had been started again.
OperationContent Restart(const OperationContent& content) {
    OperationContent next;
    // Only the packs go over, so whatever the new instance knows of earlier saves comes from them.
    next.SetPackedSaves(content.PackedSaves());
    return next;
}

std::vector<std::string> PackNames(const OperationContent& content) {
    std::vector<std::string> names;
    for (const auto& pack : content.PackedSaves()) names.push_back(pack.filename);
    return names;
}

TEST(OperationContent, FillsPacksBySize) {
    const auto sizes = [](std::initializer_list<std::size_t> records) {
        std::vector<RawSave> saves;
        for (const auto size : records) {
            const std::string name(1, static_cast<char>('A' + saves.size()));
            saves.push_back(
                {.format = RawSave::FormatType::Byte, .name = name, .byteData = std::string(size, '.')});
        }
        std::vector<std::string> packs;
        for (const auto& pack : BakePacks(saves, 0)) {
            packs.emplace_back();
            for (const auto& save : pack.rawDatas) packs.back() += save.name;
        }
        return packs;
    };
    EXPECT_THAT(sizes({400, 600, 1200}), ElementsAre("AB", "C"));
    // The records are named A to G in this order. C and D come to 999 bytes, still below 1000, so
    // their pack takes F too, and G starts the next one. A and B are larger than 1000 and get
    // packs of their own; the empty E is left out.
    EXPECT_THAT(sizes({1200, 1001, 998, 1, 0, 1000, 500}), ElementsAre("DCF", "G", "A", "B"));
    // Even without records there is one pack, an empty one.
    EXPECT_THAT(sizes({}), ElementsAre(""));
}

TEST(OperationContent, CarriesAlongWhatItWasntGiven) {
    OperationContent first;
    Save(first, {MakeNote("Player", "rich"), MakeNote("Paris", "small"), MakeNote("Old", "moved"),
                 MakeNote("Gone", "x")});

    auto second = Restart(first);
    const auto gone = MakeNote("Gone");
    gone->MarkAsNeedingRemoval();
    const auto moved = MakeNote("New");
    moved->former = {"Old"};
    ASSERT_TRUE(second.TryLockingOperation(OperationType::Loading));
    second.AddSavesToOperation(std::make_shared<Notes>(Notes{moved}));
    second.Load();
    second.ReleaseOperation();
    EXPECT_EQ(moved->text, "moved");
    // Neither Paris, which this run never asked for, nor the renamed note is handed in, yet both
    // must be stored again.
    Save(second, {MakeNote("Player", "poor"), gone});

    auto third = Restart(second);
    EXPECT_EQ(Load(third, "Player"), "poor");
    EXPECT_EQ(Load(third, "Paris"), "small");
    EXPECT_EQ(Load(third, "New"), "moved");
    // The record has gone over to its new name, so nothing is left under the old one.
    EXPECT_EQ(Load(third, "Old"), "clean");
    EXPECT_EQ(Load(third, "Gone"), "clean");
}

TEST(OperationContent, DropsPacksThatItNoLongerNeeds) {
    OperationContent content;
    const auto large = MakeNote("Large", std::string(1500, 'x'));
    Save(content, {MakeNote("Small", "x"), large});
    EXPECT_THAT(PackNames(content),
                ElementsAre("SaveData000.vlmpak", "SaveData001.vlmpak", "SaveDataMaster.vlmpak"));
    large->text = "x";
    // No note is handed in: the shorter text is stored because the content still holds the note
    // from the save before.
    Save(content, {});
    EXPECT_THAT(PackNames(content), ElementsAre("SaveData000.vlmpak", "SaveDataMaster.vlmpak"));
    EXPECT_TRUE(HasBoth(content.PackedSaves()[0].status, PakSaveStatus::IsDirty | PakSaveStatus::IsValid));
}

// The newest save is the one that is loaded, so a clock put back mustn't make a save old.
TEST(OperationContent, NeverStampsASaveOlderThanTheLast) {
    OperationContent content;
    Save(content, {}, 100);
    auto next = Restart(content);
    Save(next, {}, 50);
    // The master is the last pack. A time of 50 lies behind the 100 of the packs handed over, so
    // the stamp becomes 100 + 1, though nothing was loaded in between.
    EXPECT_EQ(next.PackedSaves().back().timestamp, 101);
    Save(next, {}, 200);
    EXPECT_EQ(next.PackedSaves().back().timestamp, 200);
}

TEST(OperationContent, RefusesAnIncompleteSaveButSalvagesIt) {
    ExpectLog("salvaging a save");
    OperationContent whole;
    Save(whole, {MakeNote("A", "a"), MakeNote("B", "broken"), MakeNote("C", std::string(1500, 'c'))});

    auto content = Restart(whole);
    EXPECT_THROW(Load(content, "B"), Error);

    auto packs = whole.PackedSaves();
    // Takes out the second pack, which holds C because of its size. A is still there, but the save
    // is refused as a whole.
    packs.erase(packs.begin() + 1);
    content = OperationContent();
    content.SetPackedSaves(packs);
    EXPECT_THROW(Load(content, "A"), InvalidPackError);

    content = OperationContent();
    packs.pop_back();  // not even a master is left
    content.SetPackedSaves(packs);
    EXPECT_THROW(Load(content, "A"), InvalidPackError);
    EXPECT_EQ(Load(content, "A", true), "a");
    EXPECT_EQ(Load(content, "B", true), "clean");
    EXPECT_EQ(Load(content, "C", true), "clean");
}

TEST(OperationContent, ResetForgetsAllThatIsStored) {
    OperationContent content;
    Save(content, {MakeNote("A", "a")}, 100);
    const auto stored = content.PackedSaves();

    // StoredSave makes these calls in the same order: the clean demand before the providers load,
    // the nuke demand once their packs are set.
    content.CleanDataOnNextLoad(true);
    content.ProcessCleanDemand();
    content.SetPackedSaves(stored);
    content.ProcessNukeDemand();
    EXPECT_EQ(Load(content, "A"), "clean");
    Save(content, {}, 50);
    // The reset drops the records but not the stamp: the new save must still count as newer than
    // the stored one of 100.
    EXPECT_EQ(content.PackedSaves().back().timestamp, 101);

    // Without the reset the stored packs come back.
    content.CleanDataOnNextLoad(false);
    content.ProcessCleanDemand();
    // The packs in memory go in either case; the argument decides whether those set afterwards are
    // used.
    EXPECT_THAT(content.PackedSaves(), IsEmpty());
    content.SetPackedSaves(stored);
    content.ProcessNukeDemand();
    EXPECT_EQ(Load(content, "A"), "a");
}

}  // namespace
}  // namespace Velmora
