/*
 * Compares a pack with the exact bytes of its file, then reads files that were cut short or
 * altered. The master's tests build on the same reading and writing: they send stamps and ids
 * through a file, hold packs against the stamps, and read a glossary that was put together by
 * hand.
 */
#include "data/save/pak_save.h"

#include <gmock/gmock.h>

#include "data/save/master_pak_save.h"
#include "engine/base/bytes.h"

namespace Velmora {
namespace {

using namespace std::string_literals;
using testing::ElementsAre;
using testing::Field;

RawSave Record(std::string name, std::string bytes) {
    return {.format = RawSave::FormatType::Byte, .name = std::move(name), .byteData = std::move(bytes)};
}

TEST(PakSave, WritesTheFileThatPlayersHave) {
    const PakSave pack{.timestamp = 0x0102030405060708, .rawDatas = {Record("A", "\1\2\3"s)}};
    const auto file =
        "TRBS\x08\x07\x06\x05\x04\x03\x02\x01\x17\0\0\0\x0D\0\0\0\1\2\3\x01\0\0\0A\x14\0\0\0\x03\0\0\0"s;
    // A round trip alone would still pass if reading and writing changed together, and then the
    // files that players have could no longer be read.
    EXPECT_EQ(pack.GetFileData(), file);

    PakSave read;
    read.SetFileData(file);
    EXPECT_EQ(read.GetFileData(), file);
    EXPECT_EQ(PakSave().GetFileData().size(), 20u);
}

// Files come from disks and from the net.
TEST(PakSave, KeepsToTheBoundsOfTheFile) {
    const auto whole = PakSave{.rawDatas = {Record("A", "abc"), Record("B", "defgh")}}.GetFileData();
    PakSave pack;
    for (std::size_t length = 0; length < whole.size(); ++length)
        EXPECT_THROW(pack.SetFileData(whole.substr(0, length)), Error) << length;
    for (std::size_t place = 0; place < whole.size(); ++place) {
        for (const char wrong : {'\0', '\x7F', '\xFF'}) {
            auto file = whole;
            file[place] = wrong;
            // Some changes give another readable file, for instance one with a different
            // timestamp, so both outcomes pass. An exception that isn't an Error fails the test.
            try {
                pack.SetFileData(file);
            } catch (const Error&) {
            }
        }
    }

    // One entry that points elsewhere doesn't take the other with it.
    auto file = whole;
    file[33] = '\x7F';
    EXPECT_THROW(pack.SetFileData(file), InvalidPackError);
    // B is in rawDatas although the call threw, so a caller that catches the error can still use
    // what was readable.
    EXPECT_THAT(pack.rawDatas, ElementsAre(Field(&RawSave::name, "B")));

    // Nor can many entries share the same bytes.
    file = whole;
    // B now claims 8 bytes from offset 20 on. They lie within the file, but the first three belong
    // to A.
    file[46] = 20;
    file[50] = 8;
    EXPECT_THROW(pack.SetFileData(file), InvalidPackError);
}

TEST(MasterPakSave, CarriesStampsAndIds) {
    MasterPakSave master;
    // Without files or ids there is still one record, the one for the ids; SaveStorage::MakeRoom
    // counts on it.
    EXPECT_EQ(master.Pack(5).rawDatas.at(0).byteData, std::string(8, '\0'));
    master.AddFile("SaveData000.vlmpak", 7);
    EXPECT_EQ(master.Pack(5).GetFileData().size(), 98u);

    for (const char* text : {"AC_Property_Corner", "Paris_Corner", "AC", "Corner"}) {
        master.AddUniqueId(UniqueId(text));
    }
    PakSave file;
    file.SetFileData(master.Pack(5).GetFileData());
    const MasterPakSave read(file);
    EXPECT_EQ(read.IdGlossary(), master.IdGlossary());
    ASSERT_EQ(read.FileStamps().size(), 1u);
    EXPECT_EQ(read.FileStamps()[0].filename, "SaveData000.vlmpak");

    std::vector<PakSave> packs(2);
    packs[0].filename = "SaveData001.vlmpak";
    packs[1].filename = "SaveData000.vlmpak";
    EXPECT_FALSE(read.ValidateSavesAgainstMasterTimestamps(packs));
    packs[1].timestamp = 7;
    // Packs are matched by name and not by place, and SaveData001, which the master doesn't list,
    // does no harm.
    EXPECT_TRUE(read.ValidateSavesAgainstMasterTimestamps(packs));
    packs.pop_back();
    EXPECT_FALSE(read.ValidateSavesAgainstMasterTimestamps(packs));
}

// Such as a record about content that has moved to another tag since.
TEST(MasterPakSave, ReadsIdsOfEarlierVersions) {
    ByteWriter glossary;
    glossary.Write(1u);
    glossary.Write(1);
    glossary.Write(Tags::AtlanticCity.Hash());
    glossary.WriteText("Harbour");
    const MasterPakSave master(PakSave{.rawDatas = {Record("GLOSSARY", glossary.Bytes())}});

    // One id was written and two come out: the first keeps the stored tag, the second has Tags::AC
    // in its place.
    ASSERT_EQ(master.IdGlossary().size(), 2u);
    EXPECT_EQ(master.IdGlossary()[0].RawValue(), "AtlanticCity_Harbour");
    EXPECT_EQ(master.IdGlossary()[1].GetTagContainer().Tags()[0], Tags::AC);
    // An id made from the bare hash finds its name, because reading the glossary has made it
    // known.
    EXPECT_EQ(UniqueId(master.IdGlossary()[0].GetHashCode()).Name(), "Harbour");

    auto broken = glossary.Bytes();
    broken[0] = '\x7F';
    EXPECT_THROW(MasterPakSave(PakSave{.rawDatas = {Record("GLOSSARY", broken)}}), Error);
}

}  // namespace
}  // namespace Velmora
