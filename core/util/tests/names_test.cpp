/*
 * Checks helpers that work on ids, paths, texts and versions, and the developer tools for private
 * members and logging. Most cases are plain inputs with their expected results. The folder test
 * works on a real temporary folder, where each call relies on what the calls before it left. The
 * private member and logger tests are built only when VELMORA_DEVELOPER is on.
 */
#include <gtest/gtest.h>

#include "core/debug/private_member.h"
#include "core/log/logger.h"
#include "core/util/path_helper.h"
#include "core/util/string_utils.h"
#include "core/util/type_to_id.h"
#include "core/util/version.h"
#include "engine/app/application.h"
#include "engine/files/temporary_folder.h"
#include "engine/scene/field_kinds.h"

namespace Velmora {
namespace {

TEST(TypeToId, KeepsBothNumbers) {
    const Application application;
    const SceneObject object("object");
    // The low half takes -1 as 32 set bits without spreading its sign into the high half, which
    // stays 1.
    EXPECT_EQ(TypeToId::ConvertToId(1, -1), 0x1FFFFFFFF);
    EXPECT_EQ(TypeToId::ConvertToId(-1, 0), -4294967296);
    // The absent object puts 0 in the high half, which leaves just the other's id.
    EXPECT_EQ(TypeToId::ConvertToId(nullptr, &object), object.InstanceId());
}

#if VELMORA_DEVELOPER

// The field and Raise are private, so the test can reach them only through the two functions made
// below.
class Lamp {
public:
    int Watts() const { return watts; }

private:
    int Raise(int by) { return watts += by; }
    int watts = 40;
};
PRIVATE_MEMBER(WattsOf, Lamp, watts)
PRIVATE_MEMBER(Raise, Lamp, Raise)

TEST(PrivateMember, IsWithinReach) {
    Lamp lamp;
    // WattsOf gives a reference to the field itself: 60 set here and 5 added by Raise make the 65
    // that Watts reads.
    WattsOf(lamp) = 60;
    EXPECT_EQ(Raise(lamp, 5), 65);
    EXPECT_EQ(lamp.Watts(), 65);
}

TEST(Logger, PutsTheTimeBeforeEachLine) {
    Application application;
    SetLocalTimeZone([](DateTime) { return TimeSpan(1, 0, 0); });
    // The cast isn't checked, so the application's time source has to be a ManualTime. 8:05:09 UTC
    // and the zone's one hour give 9:5:9, written without leading zeros.
    static_cast<ManualTime&>(application.GetClock().Source()).utcTicks =
        DateTime(2024, 1, 1, 8, 5, 9).Ticks();
    Logger logger;
    logger.Log("done");
    // The zone is set by a free function and not on the logger, so it is taken out again for the
    // tests that follow.
    SetLocalTimeZone({});
    EXPECT_EQ(logger.Entries(), std::vector<std::string>{"[9:5:9] - done\n"});
}

#endif

TEST(PathHelper, FoldsAndCutsPaths) {
    // A ".." takes the folder before it along, and is dropped where none is left to take. At the
    // very end it is folded only if a slash follows: "/x/y/../" becomes "/x/", but "/x/y/.."
    // stays.
    const std::pair<const char*, const char*> cases[] = {{"/data/x/../Old", "/data/Old"},
                                                         {"/a/b/c/d/../../x", "/a/b/x"},
                                                         {"/x/y/../", "/x/"},
                                                         {"../../a", "a"},
                                                         {"/a/b", "/a/b"},
                                                         {"b/../c", "c"},
                                                         {"/a/../../c", "/c"},
                                                         {"/x/y/..", "/x/y/.."}};
    for (const auto& [path, expected] : cases) EXPECT_EQ(PathHelper::Simplify(path), expected) << path;
    // One slash goes from each end, not all of them.
    EXPECT_EQ(PathHelper::RemoveLeadingAndTrailingSlashes("//a//"), "/a/");
    EXPECT_EQ(PathHelper::RemoveLeadingAndTrailingSlashes("/"), "");

    EXPECT_TRUE(PathHelper::HasFolderAsParent("/x/DatabaseLive/t.bin", "DatabaseLive"));
    EXPECT_TRUE(PathHelper::HasFolderAsParent("/x/DatabaseLive", "DatabaseLive"));
    EXPECT_FALSE(PathHelper::HasFolderAsParent("/x/databaselive/t.bin", "DatabaseLive"));
    EXPECT_FALSE(PathHelper::HasFolderAsParent("/Database/Cache/Cache/t.bin", "Database/Cache"));
    EXPECT_FALSE(PathHelper::HasFolderAsParent("/x", "/"));

    std::string root;
    // "Live" isn't in the path, so the next name is tried. The result is what follows the name,
    // and root gets everything up to and including it.
    EXPECT_EQ(PathHelper::GetRelativePath("/x/Database/Cache/a/b.bin", {"Live", "Database/Cache"}, &root),
              "a/b.bin");
    EXPECT_EQ(root, "/x/Database/Cache");
    EXPECT_EQ(PathHelper::GetRelativePath("/x/Live", {"Live"}), "");
    // Without a match the path comes back whole, and root, still filled from the call above, must
    // be emptied.
    EXPECT_EQ(PathHelper::GetRelativePath("x/b.bin", {"Live"}, &root), "x/b.bin");
    EXPECT_EQ(root, "");
}

TEST(PathHelper, DeletesOldFolders) {
    const TemporaryFolder folder;
    const Path root = folder;
    // The inner folders make sure that folders with contents are deleted too.
    for (const char* name : {"A", "B", "New", "Old"}) PathHelper::EnsureFolderExists(root / name / "inner");
    // Names are parted by semicolons; the empty one and the one that doesn't exist are passed
    // over.
    PathHelper::DeleteOldFolders(root, "A;;B;none");
    // The path's "New" is exchanged for "Old", so the folder's old namesake goes and the folder
    // itself stays.
    PathHelper::DeleteOldFolders(root / "New", "New", "Old");
    // Neither an empty list nor a name that the path lacks may delete anything, least of all root
    // itself.
    PathHelper::DeleteOldFolders(root, "");
    PathHelper::DeleteOldFolders(root, "NotInThePath", "Old");
    EXPECT_EQ(ListFolders(root), std::vector{root / "New"});
}

TEST(StringUtils, RecognisesData) {
    // The length needn't be a multiple of 4, as "abc" shows, but "=" may stand only at the end and
    // at most twice.
    for (const char* data : {"", "abc", "ab==", "a+/9"}) EXPECT_TRUE(StringUtils::IsBase64(data)) << data;
    for (const char* text : {"a=b", "a===", "a b"}) EXPECT_FALSE(StringUtils::IsBase64(text)) << text;
    EXPECT_TRUE(StringUtils::IsUrl("see https://host.example/picture?id=1 there"));
    EXPECT_TRUE(StringUtils::IsUrl("https://m\u00fcller.example/"));
    EXPECT_FALSE(StringUtils::IsUrl("http://host/"));
    EXPECT_FALSE(StringUtils::IsUrl("HTTP://host.example/"));
    // 26 hours make 1 day and 2 hours. The unit names don't change with the number, and the text
    // ends in a space.
    EXPECT_EQ(ToReadableDate(TimeSpan(26, 3, 4)), "1 days 2 hours 3 min 4 s ");
}

TEST(Version, ComparesPartByPart) {
    // The first text must parse, since its result is dereferenced; the second may fail and then
    // counts as no version.
    const auto compare = [](const char* a, const char* b) {
        return Compare(*Version::Parse(a), Version::Parse(b));
    };
    EXPECT_EQ(compare("1.2", "1.2.0"), VersionTime::Earlier);
    EXPECT_EQ(compare("2.0", "1.9.9"), VersionTime::Later);
    EXPECT_EQ(compare("1.0.10", "1.0.10"), VersionTime::Same);
    EXPECT_EQ(compare("1.0", "none"), VersionTime::Later);
    EXPECT_EQ(Version::Parse("1.2.3.4")->ToString(), "1.2.3.4");
    for (const char* wrong : {"", "1", "1.", "1.-2", "1.2.3.4.5", "1.2a"})
        EXPECT_FALSE(Version::Parse(wrong)) << wrong;
}

}  // namespace
}  // namespace Velmora
