/*
 * Writes baked packs into a temporary folder and reads them back, to see which damage is noticed
 * and which records can still be used; then takes a pack through its text form, and a backup name
 * back to its file name. The fixture's folder starts without a checksum file, and the first test
 * adds one halfway, because damage is treated differently with and without it.
 */
#include "data/save/save_helper.h"

#include <gtest/gtest.h>

#include "data/save/operation_content.h"
#include "engine/files/temporary_folder.h"
#include "engine/testing/expect_log.h"

namespace Velmora {
namespace {

using namespace SaveHelper;

struct SaveFolder : testing::Test {
    SaveFolder() {
        std::vector<RawSave> saves;
        for (const char* name : {"A", "B"}) {
            saves.push_back(
                {.format = RawSave::FormatType::Byte, .name = name, .byteData = std::string(1200, *name)});
        }
        packs = BakePacks(saves, 5);
        for (const auto& pack : packs) WriteFile(folder / pack.filename, pack.GetFileData());
        WriteFile(folder / "Notes.txt", "no pack");
    }

    const TemporaryFolder folder;
    std::vector<PakSave> packs;
};

TEST_F(SaveFolder, NoticesDamageThatStillReadsAsASave) {
    ExpectLog("salvaging a save");
    // Each call starts from the undamaged bytes in memory, so the flips don't add up: after
    // damage(0) the one at 100 is gone.
    const auto damage = [&](std::size_t place) {
        auto file = packs[0].GetFileData();
        file[place] ^= 1;
        WriteFile(folder / packs[0].filename, file);
    };
    damage(100);
    EXPECT_EQ(LoadAllPakSave(folder).size(), 2u);
    // Without checksums the flipped bit passes and both packs load. These are taken from the
    // undamaged packs, so now loading throws, unless the second argument is true: then the pack of
    // A comes back marked as doubtful.
    WriteFile(folder / CHECKSUM_FILE, GetChecksums(packs));
    EXPECT_THROW(LoadAllPakSave(folder), InvalidPackError);
    const auto namesOf = [&](bool isDoubtful) {
        std::string names;
        for (const PakSave& pack : LoadAllPakSave(folder, true)) {
            for (const RawSave& entry : pack.rawDatas)
                names += pack.isDoubtful == isDoubtful ? entry.name : "";
        }
        return names;
    };
    EXPECT_EQ(namesOf(true), "A");
    EXPECT_EQ(namesOf(false), "B");

    damage(0);  // only the header
    EXPECT_EQ(namesOf(false), "AB");
}

TEST_F(SaveFolder, TravelsAsText) {
    const auto pack = LoadPakSave("Pack", SaveToString(packs[1]));
    EXPECT_EQ(pack.GetFileData(), packs[1].GetFileData());
    EXPECT_THROW(LoadPakSave("Pack", "?"), InvalidPackError);

    const DateTime now(2021, 3, 4, 10, 5, 0);
    for (const bool insertBefore : {true, false}) {
        const auto name = GetBackupName("SaveData002.vlmpak", insertBefore, now);
        EXPECT_EQ(name,
                  insertBefore ? "2021-3-4-10-5-SaveData002.vlmpak" : "SaveData002.vlmpak-2021-3-4-10-5");
        EXPECT_EQ(CleanBackupName(name), "SaveData002.vlmpak");
    }
    EXPECT_EQ(CleanBackupName("SaveData002.vlmpak"), "SaveData002.vlmpak");
}

}  // namespace
}  // namespace Velmora
