#include <cstdio>

#include "app/sheet/inspected_game.h"
#include "app/sheet/show_step.h"

namespace Velmora {

// The robot's shortcuts, which the players' libraries lack: see app/CMakeLists.txt.
void RegisterSheetShortcuts();
void AddMinigameHostSteps();
void AddMarketStep();

}  // namespace Velmora

int main(int count, char** words) {
    using namespace Velmora;
    std::setvbuf(stdout, nullptr, _IOLBF, 0);  // findings and the log share a file
    try {
        RegisterSheetShortcuts();
        AddMinigameHostSteps();
        AddMarketStep();
        AddShowStep();
        Options options = Options::Parse({words + 1, words + count});
        options.headless = true;
        options.draws = !options.pictures.empty();
        InspectedGame game(options);
        const int code = game.Run();
        game.Quit();
        return code;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 2;
    }
}
