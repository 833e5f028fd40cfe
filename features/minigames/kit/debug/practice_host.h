#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/scene/component.h"
#include "features/minigames/core/local_adapter.h"
#include "features/minigames/core/minigame_interfaces.h"

namespace Velmora {

struct PracticeSetup {
    std::string game;              // the tag, which names scene and levels: "SchoolGame"
    std::optional<int> level;      // otherwise one of the difficulty
    std::optional<bool> mirrored;  // otherwise by chance
    Difficulties difficulty = Difficulties::Easy;
    bool isFirstPlay = false;           // level 0, with the help open
    std::optional<std::string> levels;  // JSON in place of the shipped levels
    int extraTimeAmount = 30;
    int pointsPerAction = 10;
};

// Hosts one game without the city, in the scene MinigameAlone. It only counts what the game reports.
class PracticeHost : public Component, public LocalAdapter {
public:
    int wins = 0, losses = 0, exits = 0;
    std::vector<std::string> sounds;  // all that were started

    // Loads the game in place of the last one, and starts it.
    void Open(PracticeSetup wanted);
    bool IsOpen() const { return isOpen; }

    void OnCreated() override;
    void OnDestroyed() override;

private:
    void SetSave(MinigameSave& given) override { save = &given; }
    void Load() override;
    std::string GetMinigameLevelData() override;
    std::string GetMinigameConfiguration() override;
    int GetMinigameDifficulty() override { return static_cast<int>(setup.difficulty); }
    std::string GetLocalizedText(const std::string& key,
                                 const std::vector<std::string>& formatItems) override;
    void HandleWin() override { ++wins; }
    void HandleLoss() override { ++losses; }
    void ExitMinigame() override { ++exits; }
    void Log(const std::string& operation, const std::string& argument) override;

    PracticeSetup setup;
    MinigameSave* save = nullptr;  // only used while the game starts
    bool isOpen = false;
};

}  // namespace Velmora
