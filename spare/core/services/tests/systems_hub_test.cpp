/*
 * Adds two small systems that write a sign and their letter to a shared string, so that the string
 * shows what was started and ended, and in which order.
 */
#include "spare/core/services/systems_hub.h"

#include <gtest/gtest.h>

#include "core/testing/test_game.h"
#include "engine/testing/expect_log.h"

namespace Velmora {
namespace {

template <char Letter>
class Noting : public ISystem {
    void Initialize(const Dependencies& dependencies) override {
        // The cast needs exactly the type that was stored, here a pointer to a string.
        notes = std::any_cast<std::string*>(dependencies.at(0));
        *notes += {'+', Letter};
    }
    void Cleanup() override { *notes += {'-', Letter}; }
    std::string* notes = nullptr;
};

TEST(SystemsHub, KeepsOneOfEachTypeAndEndsThemInReverse) {
    TestGame game;
    ExpectLog("was already added to the SystemsHub");
    std::string notes;
    SystemsHub::AddSystem<Noting<'a'>>({&notes});
    EXPECT_EQ(SystemsHub::GetSystem<Noting<'b'>>(), nullptr);
    SystemsHub::AddSystem<Noting<'b'>>({&notes});
    SystemsHub::AddSystem<Noting<'a'>>({&notes});
    EXPECT_NE(SystemsHub::GetSystem<Noting<'b'>>(), nullptr);
    SystemsHub::Cleanup();
    // The second a leaves no trace, as it was never made.
    EXPECT_EQ(notes, "+a+b-b-a");
    EXPECT_EQ(SystemsHub::GetSystem<Noting<'a'>>(), nullptr);
}

}  // namespace
}  // namespace Velmora
