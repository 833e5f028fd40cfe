/*
 * Gives read access to the rows that configure mini-games: one module for the scene and
 * configuration, another for time-based settings. Both accessors dereference their row, so it must
 * have been joined before they are called.
 */
#pragma once

#include "schema/database/minigames/minigame_settings_info.h"
#include "schema/database/minigames/time_based_minigame_settings.h"
#include "simulation/entities/game_entity.h"

namespace Velmora {

// Names a mini-game's scene and its configuration.
class MinigameSettingModule final : public Module {
public:
    void Join(ICompositeIdentifier& identifier) override { identifier.Join(minigameSettingsInfo); }
    // The accessor has the same name as the row type and hides it inside the class, which is why
    // the type is written with its namespace.
    const Velmora::MinigameSettingsInfo& MinigameSettingsInfo() const { return *minigameSettingsInfo; }

private:
    TableRow<Velmora::MinigameSettingsInfo> minigameSettingsInfo;
};

class TimeBasedMinigameModule final : public Module {
public:
    void Join(ICompositeIdentifier& identifier) override { identifier.Join(timeBasedMinigameSettings); }
    const Velmora::TimeBasedMinigameSettings& TimeBasedMinigameSettings() const {
        return *timeBasedMinigameSettings;
    }

private:
    TableRow<Velmora::TimeBasedMinigameSettings> timeBasedMinigameSettings;
};

}  // namespace Velmora
