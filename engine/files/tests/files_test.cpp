/*
 * Tests the file functions, the folder lock and the preferences on a real disk. The fixture gives
 * each test a fresh temporary folder, so they share no files and need no order among them. Errors
 * are compared by their FileProblem, which ProblemOf takes from the exception, and not by their
 * text.
 */
#include "engine/files/files.h"

#include <gtest/gtest.h>

#include <thread>

#include "engine/files/folder_lock.h"
#include "engine/files/preferences.h"
#include "engine/files/temporary_folder.h"

namespace Velmora {
namespace {

struct Files : testing::Test {
    const TemporaryFolder folder;

    // A step that doesn't throw fails the test through ADD_FAILURE; the Other that follows just
    // gives the function something to return, so it can't pass for an expected Other.
    template <class Step>
    static FileProblem ProblemOf(Step step) {
        try {
            step();
        } catch (const FileError& error) {
            return error.problem;
        }
        ADD_FAILURE() << "no error";
        return FileProblem::Other;
    }
};

TEST_F(Files, AreWrittenListedAndMovedWhole) {
    const Path inner = folder / "a" / "b";
    CreateFolder(inner);
    // The length is given because the string would otherwise end at the zero in its middle, which
    // must survive writing and reading.
    const std::string content("one\0two", 7);
    WriteFile(folder / "2.save", "old");
    // Written a second time to show that the old content is replaced.
    WriteFile(folder / "2.save", content);
    WriteFile(inner / "1.save", "");
    WriteFile(folder / "note", "x");
    EXPECT_EQ(ReadFile(folder / "2.save"), content);
    EXPECT_EQ(ReadFile(inner / "1.save"), "");
    EXPECT_EQ(ListFiles(folder, "*.s?ve"), std::vector{folder / "2.save"});
    // Sorted by path, so "2.save" comes before what lies below "a".
    EXPECT_EQ(ListFiles(folder, "*.save", Search::AllBelow),
              (std::vector{folder / "2.save", inner / "1.save"}));
    EXPECT_EQ(ListFolders(folder, "*", Search::AllBelow), (std::vector{folder / "a", inner}));

    CopyFolder(folder / "a", folder / "c");
    // The target exists, which is none of the kinds that Fail names.
    EXPECT_EQ(ProblemOf([&] { Move(folder / "a", folder / "c"); }), FileProblem::Other);
    DeleteFolder(folder / "c");
    Move(folder / "a", folder / "c");
    EXPECT_FALSE(FolderExists(folder / "a"));
    EXPECT_TRUE(FileExists(folder / "c" / "b" / "1.save"));
}

TEST_F(Files, TellErrorsApart) {
    EXPECT_EQ(ProblemOf([&] { ReadFile(folder / "none"); }), FileProblem::FileMissing);
    // The same system error as above, told apart by the parent, which is missing here.
    EXPECT_EQ(ProblemOf([&] { ReadFile(folder / "none" / "none"); }), FileProblem::FolderMissing);
    EXPECT_EQ(ProblemOf([&] { WriteFile(folder / "none" / "none", ""); }), FileProblem::FolderMissing);
    EXPECT_EQ(ProblemOf([&] { ListFiles(folder / "none"); }), FileProblem::FolderMissing);
    // Linux file systems commonly allow 255 bytes in one name.
    EXPECT_EQ(ProblemOf([&] { WriteFile(folder / std::string(300, 'x'), ""); }), FileProblem::PathTooLong);
    EXPECT_EQ(ProblemOf([&] { ReadFile(folder); }), FileProblem::Other);
    EXPECT_EQ(ProblemOf([&] { Move(folder / "none", folder / "x"); }), FileProblem::FileMissing);
    WriteFile(folder / "file", "");
    // A file stands where the path needs a folder, and that counts as a missing folder.
    EXPECT_EQ(ProblemOf([&] { CreateFolder(folder / "file" / "x"); }), FileProblem::FolderMissing);
    EXPECT_NO_THROW(DeleteFile(folder / "none"));
    EXPECT_NO_THROW(DeleteFolder(folder / "none"));
}

TEST_F(Files, ALockWaitsForSomebodyWhoIsAboutToLeave) {
    CreateFolder(folder / "data");
    // An optional, so that the thread can release the lock with reset.
    std::optional<FolderLock> first(std::in_place, folder / "data");
    // flock belongs to the opened descriptor and not to the process, so a second opening in this
    // program is refused like another program's.
    EXPECT_THROW(const FolderLock second(folder / "data"), FolderInUse);
    std::thread leaving([&] {
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
        first.reset();
    });
    // The 60 seconds are just the limit. The lock comes free after about 50 milliseconds, and the
    // next attempt takes it.
    EXPECT_NO_THROW(const FolderLock second(folder / "data", 60));
    leaving.join();
}

TEST_F(Files, KeepPreferences) {
    // "deep" doesn't exist yet; Save has to create it.
    const Path file = folder / "deep" / "preferences";
    Preferences first(file);
    first.SetInt("level", -3);
    first.SetFloat("volume", 0.1f);
    // Holds a real line break as well as a backslash followed by n; they must not be confused when
    // read back.
    first.SetText("odd\tkey", "two\nlines \\n");
    first.SetInt("gone", 1);
    first.Delete("gone");
    first.Save();

    // Adds a line in the older form, whose value is no number, and a last line without a valid
    // checksum or a line break. Neither may disturb the good ones.
    WriteFile(file, ReadFile(file) + "int\tbroken\tx\n?");
    const Preferences second(file);
    EXPECT_EQ(second.GetInt("level"), -3);
    EXPECT_EQ(second.GetFloat("volume"), 0.1f);
    EXPECT_EQ(second.GetText("odd\tkey"), "two\nlines \\n");
    EXPECT_EQ(second.GetText("level", "none"), "none");
    EXPECT_FALSE(second.Has("gone") || second.Has("broken"));
}

// Flips each bit of the file in turn. A value may get lost, but it must not come back changed.
// When the first line break is hit, for example, both lines become one, its checksum fails, and
// both keys are absent.
TEST_F(Files, KeepNoPreferenceWithAWrongLetter) {
    const Path file = folder / "preferences";
    Preferences written(file);
    written.SetText("login", "0b7ce14d");
    written.SetInt("level", 3);
    written.Save();
    const std::string content = ReadFile(file);
    for (std::size_t place = 0; place < content.size(); ++place) {
        for (int bit = 0; bit < 8; ++bit) {
            std::string damaged = content;
            damaged[place] ^= 1 << bit;
            WriteFile(file, damaged);
            const Preferences read(file);
            ASSERT_TRUE(!read.Has("login") || read.GetText("login") == "0b7ce14d") << damaged;
            ASSERT_TRUE(!read.Has("level") || read.GetInt("level") == 3) << damaged;
        }
    }
    // A line in the older form, without a checksum, is still accepted.
    WriteFile(file, "text\tlogin\told\n");
    EXPECT_EQ(Preferences(file).GetText("login"), "old");
}

}  // namespace
}  // namespace Velmora
