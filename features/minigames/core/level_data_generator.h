#pragma once

#include <optional>

#include "features/minigames/core/level_reading.h"

namespace Velmora {

class MinigameFacade;

// Picks the level to play: the first one for a new player, then one of the host's difficulty by chance, and
// whether it is mirrored. Indices count the sound levels only.
class LevelChooser {
public:
    static constexpr int NoLevelIndex = -1, EasiestLevel = 0;

    virtual ~LevelChooser() = default;

    // Reads difficulty, configuration and levels, and logs the levels that it leaves out.
    void Initialize(MinigameFacade& facade, std::string_view fallbackLevels = {});
    // Without a host. The difficulty is that of the first level.
    void Initialize(std::string_view levels, MinigameConfig config);
    virtual int LevelCount() const = 0;
    const MinigameConfig& GetConfig() const { return gameConfig; }

    void GenerateLevel();  // there must be one
    int GetLastGeneratedLevel() const { return lastIndex; }
    void SetLastGeneratedLevel(int index) { lastIndex = index; }
    bool IsMirrored() const { return isMirrored; }
    bool IsFirstPlaythrough() const { return isFirstPlaythrough; }
    virtual int LevelId() const = 0;             // of the last pick
    virtual std::string LevelLabel() const = 0;  // the same, for developers

    // For the next pick only.
    void SetForcedLevelIndex(int index) { forcedLevelIndex = index; }
    void SetForcedLevelToNext();
    void SetForcedMirror(bool mirrored) { forcedMirror = mirrored; }

protected:
    virtual std::vector<std::string> Read(std::string_view json) = 0;  // returns the problems
    virtual Difficulties DifficultyOf(int index) const = 0;
    // Any but the last one, if there is another. There is at least one candidate.
    virtual int ChooseAmong(std::vector<int> candidates);

private:
    void ReadAndReport(std::string_view levels);
    std::vector<int> Candidates() const;

    Difficulties currentDifficulty = Difficulties::Easy;
    MinigameConfig gameConfig;
    std::optional<int> forcedLevelIndex;
    std::optional<bool> forcedMirror;
    int lastIndex = 0;
    bool isMirrored = false;
    bool isFirstPlaythrough = false;
};

template <ILevelData TLevel>
class LevelDataGenerator : public LevelChooser {
public:
    const std::vector<TLevel>& GetAllLevels() const { return allLevels; }
    const TLevel& Level() const { return allLevels.at(GetLastGeneratedLevel()); }

    int LevelCount() const override { return static_cast<int>(allLevels.size()); }
    int LevelId() const override {
        if constexpr (requires { Level().LevelId(); }) return Level().LevelId();
        return GetLastGeneratedLevel();
    }
    std::string LevelLabel() const override {
        if constexpr (requires { Level().levelName; }) return Level().levelName;
        if constexpr (requires { Level().levelID; }) return "LEVEL ID: " + Level().levelID;
        return Format("LEVEL ID: {0}", LevelId());
    }

protected:
    std::vector<std::string> Read(std::string_view json) override {
        LevelDataCollection<TLevel> read = ReadLevels<TLevel>(json);
        allLevels = std::move(read.allLevels);
        return std::move(read.problems);
    }
    Difficulties DifficultyOf(int index) const override { return allLevels[index].Difficulty(); }

    std::vector<TLevel> allLevels;
};

}  // namespace Velmora
