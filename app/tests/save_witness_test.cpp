// The check that tools/soak relies on when it kills the game.

#include <gtest/gtest.h>

#include "engine/app/jobs.h"
#include "engine/base/error_watch.h"
#include "engine/files/files.h"
#include "engine/files/folders.h"
#include "simulation/player/testing/economy_game.h"

namespace Velmora {
namespace {

TEST(SaveWitness, AllowsForSpendingAndNoticesAnOlderSave) {
    const ErrorWatch errors;
    EconomyGame game;
    game.Play("- witness saves:\n- give: { coins: 700 }\n- wait: 16");
    const Path data = game.GetApplication().Get<Folders>().persistentData;
    const TemporaryFolder older;
    // This copy holds 700 coins and no gems, and is put back later as the outdated save.
    CopyFolder(data / "SavedDatas", older);

    game.Play("- give: { coins: 300, gems: 5 }\n- wait: 16");
    // Coins fall from 1000 to 800 here. The witness must take this for spending and not for a
    // loss, so no complaint may follow.
    game.SetCoins(800);
    game.Wait(1);
    game.KillAndRestart();
    EXPECT_EQ(game.Coins(), 800u);
    EXPECT_EQ(errors.Complaints(), std::vector<std::string>());

    // The last state had 800 coins and 5 gems, the copy has 700 and none, so both show up as
    // losses beside the older time stamp.
    for (const char* loss : {"time stamp came back as", "coins came back as 700, but was saved as 800",
                             "gems came back as 0, but was saved as 5"})
        ExpectLog(loss);
    // A job still at work could write into the folders while they are being replaced.
    game.GetApplication().GetJobs().WaitForAll();
    for (const char* folder : {"SavedDatas", "Backend"}) DeleteFolder(data / folder);
    CopyFolder(older, data / "SavedDatas");
    game.KillAndRestart();
}

}  // namespace
}  // namespace Velmora
