/*
 * Drives SaveStorage on real folders to check that a finished save stays readable after a power
 * cut, on a full disk and beside unreadable folders, and that pieces of two saves merge into one.
 * MakeSave() puts a number into records and timestamps and SaveIn() reads it back, so a state is a
 * pair such as (4, 3): save 4 in the current folder, 3 in the previous one, and 0 for one that
 * isn't whole. The storage owns the disk handed to it; tests keep a reference to make it fail or
 * to read what it did.
 */
#include "data/save/save_storage.h"

#include <gmock/gmock.h>

#include <random>

#include "data/save/master_pak_save.h"
#include "data/save/operation_content.h"
#include "engine/base/format.h"
#include "engine/files/temporary_folder.h"

namespace Velmora {
namespace {

using testing::ElementsAre;

std::vector<PakSave> MakeSave(int number) {
    std::vector<RawSave> records;
    for (const char* name : {"A", "B", "C"}) {
        records.push_back({.format = RawSave::FormatType::Byte,
                           .name = name,
                           .byteData = Format("{0}{1}", number, std::string(1200, *name))});
    }
    auto packs = BakePacks(records, number);
    // The master lists file name and timestamp of each pack, so it is made after them, and
    // SaveIn() expects it at the end.
    MasterPakSave master;
    for (const auto& pack : packs) master.AddFile(pack.filename, pack.timestamp);
    packs.push_back(master.Pack(number));
    return packs;
}

// The number of the save that a folder holds, 0 when it isn't whole.
int SaveIn(const SaveStorage& storage, const Path& folder) {
    try {
        const auto packs = storage.Read(folder);
        if (packs.empty() || !MasterPakSave(packs.back()).ValidateSavesAgainstMasterTimestamps(packs))
            return 0;
        return static_cast<int>(packs.back().timestamp);
    } catch (const Error&) {
        return 0;
    }
}

struct SaveStorageTest : testing::Test {
    std::pair<int, int> Saves(const SaveStorage& storage) const {
        return {SaveIn(storage, player / SaveStorage::CURRENT),
                SaveIn(storage, player / SaveStorage::PREVIOUS)};
    }

    const TemporaryFolder folder;
    const Path player = folder / "SavedDatas" / "Player";
};

// Remembers all that was done, and can tell what would be left if the power had gone at some moment: names
// in the order in which they were made, up to some moment after the last flush, and what was written into
// files only if it was flushed.
class RecordingDisk : public SaveDisk {
public:
    struct Deed {
        enum Kind { Create, Write, Flush, Move, Delete } kind;
        Path path, target;
        std::string content;
    };

    void CreateFolder(const Path& path) override {
        deeds.push_back({Deed::Create, path});
        SaveDisk::CreateFolder(path);
    }
    void Write(const Path& path, std::string_view content) override {
        deeds.push_back({Deed::Write, path, {}, std::string(content)});
        SaveDisk::Write(path, content);
    }
    // Only noted and not passed on: what a flush means is worked out in CutPower().
    void Flush(const Path& path) override { deeds.push_back({Deed::Flush, path}); }
    void Move(const Path& from, const Path& to) override {
        deeds.push_back({Deed::Move, from, to});
        SaveDisk::Move(from, to);
    }
    void DeleteFolder(const Path& path) override {
        deeds.push_back({Deed::Delete, path});
        SaveDisk::DeleteFolder(path);
    }

    void CutPower(std::size_t moment, std::mt19937& random, const Path& from, const Path& to) const {
        // Goes back to just behind the last flush, then forward by chance. With deed 3 a flush and
        // moment 7, last becomes 4 and grows by 0 to 3: what was done up to the flush is certain,
        // what came after it may be lost, but a later deed never counts without those before it.
        std::size_t last = moment;  // deeds that still count
        while (last > 0 && deeds[last - 1].kind != Deed::Flush) --last;
        last += random() % (moment - last + 1);
        const auto place = [&](const Path& path) { return to / path.lexically_relative(from); };
        for (std::size_t i = 0; i < last; ++i) {
            const Deed& deed = deeds[i];
            if (deed.kind == Deed::Create) Velmora::CreateFolder(place(deed.path));
            if (deed.kind == Deed::Move) Velmora::Move(place(deed.path), place(deed.target));
            if (deed.kind == Deed::Delete) Velmora::DeleteFolder(place(deed.path));
            if (deed.kind != Deed::Write) continue;
            // A flush counts for files directly in the flushed folder, and only if it came after
            // the write and before the cut. Without one the file exists with anything from none to
            // all of its content.
            const bool isFlushed =
                std::any_of(deeds.begin() + i, deeds.begin() + moment, [&](const Deed& later) {
                    return later.kind == Deed::Flush && later.path == deed.path.parent_path();
                });
            const auto length = isFlushed ? deed.content.size() : random() % (deed.content.size() + 1);
            WriteFile(place(deed.path), deed.content.substr(0, length));
        }
    }

    std::vector<Deed> deeds;
};

TEST_F(SaveStorageTest, APowerCutLosesNoSaveThatWasDone) {
    auto owned = std::make_unique<RecordingDisk>();
    RecordingDisk& disk = *owned;
    SaveStorage storage(std::move(owned));
    std::vector<std::size_t> done;  // how much had been done when a save had been written
    for (int number = 1; number <= 4; ++number) {
        storage.Write(player, MakeSave(number));
        done.push_back(disk.deeds.size());
    }
    EXPECT_EQ(Saves(storage), std::pair(4, 3));

    std::mt19937 random(1);
    const Path after = folder / "after";
    for (std::size_t moment = done[0]; moment <= disk.deeds.size(); ++moment) {
        // Counts the saves done by this moment. With saves done at 10 and 20, moments 10 to 19
        // give 1 and moment 20 gives 2. A newer one may be found too, if the cut came late in its
        // writing.
        const auto answered = std::ranges::upper_bound(done, moment) - done.begin();
        for (int time = 0; time < 3; ++time) {
            DeleteFolder(after);
            disk.CutPower(moment, random, player, after);
            const int newest = std::max(SaveIn(SaveStorage(), after / SaveStorage::CURRENT),
                                        SaveIn(SaveStorage(), after / SaveStorage::PREVIOUS));
            ASSERT_GE(newest, answered) << "after " << moment << " steps";

            // The next run saves on top of what the cut has left.
            SaveStorage next(std::make_unique<RecordingDisk>());
            next.Write(after, MakeSave(9));
            ASSERT_EQ(SaveIn(next, after / SaveStorage::CURRENT), 9);
            // The newest whole save must end up in the previous place, also when the cut left it
            // there beside a half-written current one.
            ASSERT_GE(SaveIn(next, after / SaveStorage::PREVIOUS), answered)
                << "after " << moment << " steps";
        }
    }
}

// Takes so many files, and has more room only when some are deleted.
struct SmallDisk : SaveDisk {
    void Write(const Path& path, std::string_view content) override {
        if (room <= 0) {
            ++failures;
            throw FileError(FileProblem::Other, "No space left on device");
        }
        --room;
        SaveDisk::Write(path, content);
    }
    void DeleteFolder(const Path& path) override {
        if (FolderExists(path)) room += static_cast<int>(ListFiles(path).size());
        SaveDisk::DeleteFolder(path);
    }
    // While failing for another reason the disk reports plenty of room, so deleting the previous
    // save would seem no cure; otherwise it reports none.
    std::uintmax_t Room(const Path&) override { return isFailing ? 1 << 30 : 0; }

    int room = 100, failures = 0;
    bool isFailing = false;  // for another reason than its size
};

TEST_F(SaveStorageTest, AFullDiskLeavesTheLastSaveAndIsTriedAgain) {
    auto owned = std::make_unique<SmallDisk>();
    SmallDisk& disk = *owned;
    SaveStorage storage(std::move(owned));
    storage.Write(player, MakeSave(1));
    storage.Write(player, MakeSave(2));
    disk.room = 0;
    disk.isFailing = true;
    // Each attempt fails at its first file, so there is one failure for each. Save 1 isn't given
    // up for room, because the disk claims to have enough.
    EXPECT_THROW(storage.Write(player, MakeSave(3)), FileError);
    EXPECT_EQ(disk.failures, SaveStorage::ATTEMPTS);
    EXPECT_EQ(Saves(SaveStorage()), std::pair(2, 1));
    EXPECT_EQ(Saves(storage), std::pair(3, 1));  // as long as the program runs, nothing is lost

    disk.isFailing = false;  // it is only full: the save before the last one makes room for the next
    storage.Write(player, MakeSave(4));
    EXPECT_EQ(Saves(SaveStorage()), std::pair(4, 2));
    storage.Write(player, MakeSave(5));
    EXPECT_EQ(Saves(SaveStorage()), std::pair(5, 4));

    // Here even giving up save 4 isn't enough; what is left is 5 alone, as the one folder counted
    // below shows.
    disk.room = -100;  // others have taken more than that
    EXPECT_THROW(storage.Write(player, MakeSave(6)), FileError);
    EXPECT_EQ(Saves(SaveStorage()).first, 5);
    EXPECT_EQ(ListFolders(player).size(), 1u);  // without a half-written one
    disk.room = 100;
    storage.Write(player, MakeSave(7));
    EXPECT_EQ(Saves(storage), std::pair(7, 5));

    // A last save that is damaged leaves the other one its place.
    DeleteFile(player / SaveStorage::CURRENT / "SaveData000.vlmpak");
    // Making room would now cost the only whole save, so the write has to fail instead, and 5
    // stays.
    disk.room = 0;
    EXPECT_THROW(storage.Write(player, MakeSave(8)), FileError);
    EXPECT_EQ(Saves(SaveStorage()), std::pair(0, 5));
}

TEST_F(SaveStorageTest, SetsAsideWhatCantBeRead) {
    SaveStorage storage;
    storage.Write(player, MakeSave(1));
    storage.Write(player, MakeSave(2));
    storage.MarkAsUnreadable(player / SaveStorage::CURRENT);
    // The unreadable 2 is set aside and not moved to the previous place, where it would push out
    // the whole save 1.
    storage.Write(player, MakeSave(3));
    EXPECT_EQ(Saves(storage), std::pair(3, 1));
    storage.MarkAsUnreadable(player / SaveStorage::PREVIOUS);
    storage.MarkAsUnreadable(player / SaveStorage::CURRENT);
    storage.Write(player, MakeSave(4));
    storage.Write(player, MakeSave(5));
    EXPECT_EQ(Saves(storage), std::pair(5, 4));
    std::vector<int> aside;
    for (const Path& kept : ListFolders(player, "*-unreadable-*")) aside.push_back(SaveIn(storage, kept));
    EXPECT_THAT(aside, ElementsAre(2, 3, 1));
}

TEST(MergeSalvaged, FillsTheGapsOfTheNewestSave) {
    auto newer = MakeSave(2), older = MakeSave(1);
    // Of the newer save only A is left, and of the older one B, C and the master, so the result
    // needs pieces of both and a new master that fits them.
    newer.erase(newer.begin() + 1, newer.end());
    older.erase(older.begin());
    const auto merged = MergeSalvaged(std::vector{newer, older});
    std::string found;
    for (const PakSave& pack : merged) {
        for (const RawSave& record : pack.rawDatas) {
            if (!pack.IsMaster()) found += record.name + record.byteData->substr(0, 1) + " ";
        }
    }
    EXPECT_EQ(found, "A2 B1 C1 ");
    EXPECT_TRUE(MasterPakSave(merged.back()).ValidateSavesAgainstMasterTimestamps(merged));
    // Two saves of which nothing is left give nothing, not a lone master.
    EXPECT_TRUE(MergeSalvaged(std::vector<std::vector<PakSave>>(2)).empty());
}

}  // namespace
}  // namespace Velmora
