/*
 * Checks that an ErrorWatch complains of surprising errors and missing expected ones, and that an
 * error caught by Guard still fails its test.
 */
#include "engine/base/error_watch.h"

#include <gmock/gmock.h>

#include "engine/base/error.h"
#include "engine/base/guard.h"
#include "engine/testing/expect_log.h"

namespace Velmora {
namespace {

using testing::HasSubstr;

TEST(ErrorWatch, ComplainsOfUnexpectedErrorsAndOfExpectedTextsThatNeverCame) {
    AllowAnyErrorInLog();
    const ErrorWatch watch;
    WriteLog(LogSeverity::Warning, "only a warning");
    WriteLog(LogSeverity::Error, "this one is meant");
    WriteLog(LogSeverity::Exception, "a surprise");
    ErrorWatch::Expect("is meant");
    ErrorWatch::Expect("never comes");
    EXPECT_THAT(watch.Complaints(), testing::ElementsAre(HasSubstr("a surprise"), HasSubstr("never comes")));
}

// Meant to fail, so only the child process of the next test runs it.
TEST(TestMain, DISABLED_AHandlerThrows) {
    Guard("handler", [] { throw StateError("caught and logged"); });
}

TEST(TestMain, FailsATestWhoseHandlerThrows) {
    // The program runs itself again. Inherited shard variables could skip the chosen test, and a
    // filter that matched this test too would recurse without end. The pipeline's status is that
    // of grep.
    const std::string command = "env -u GTEST_TOTAL_SHARDS -u GTEST_SHARD_INDEX " +
                                std::filesystem::read_symlink("/proc/self/exe").string() +
                                " --gtest_also_run_disabled_tests --gtest_filter=*AHandlerThrows 2>&1"
                                " | grep -q '1 FAILED TEST'";
    EXPECT_EQ(std::system(command.c_str()), 0);
}

}  // namespace
}  // namespace Velmora
