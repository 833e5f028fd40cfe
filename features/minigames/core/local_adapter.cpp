/*
 * Answers a game's requests for level data, configuration and difficulty with fixed values, and
 * writes the log line that the header's inline methods share.
 */
#include "features/minigames/core/local_adapter.h"

#include "core/log/debug_tools.h"

namespace Velmora {

std::string LocalAdapter::GetMinigameLevelData() {
    Log("GetMinigameLevelData");
    return {};
}

std::string LocalAdapter::GetMinigameConfiguration() {
    Log("GetMinigameConfiguration");
    return {};
}

int LocalAdapter::GetMinigameDifficulty() {
    Log("GetMinigameDifficulty", "0");
    return 0;
}

void LocalAdapter::Log(const std::string& operation, const std::string& argument) {
    // An empty argument drops its separator too: "[ExampleAdapter] - Save".
    DEV_LOG("[ExampleAdapter] - " + operation + (argument.empty() ? "" : " - " + argument));
}

}  // namespace Velmora
