// The main function of every test program.

#include <gmock/gmock.h>

#include "engine/base/error_watch.h"
#include "engine/maths/random.h"
#include "engine/testing/expect_log.h"

namespace Velmora {

namespace {

std::optional<ErrorWatch> watch;

class TestRules : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override {
        SeedAllRandom(1);
        watch.emplace();
    }

    // Comes after the fixture's destructor, and before the result is printed.
    void OnTestEnd(const testing::TestInfo& test) override {
        if (watch && !test.result()->Skipped()) {
            for (const std::string& complaint : watch->Complaints())
                ADD_FAILURE_AT(test.file(), test.line()) << complaint;
        }
        watch.reset();
    }
};

}  // namespace

void ExpectLog(std::string_view text) {
    ErrorWatch::Expect(text);
}

void AllowAnyErrorInLog() {
    watch.reset();
}

}  // namespace Velmora

int main(int count, char** words) {
    testing::InitGoogleMock(&count, words);
    testing::UnitTest::GetInstance()->listeners().Append(new Velmora::TestRules);
    return RUN_ALL_TESTS();
}
