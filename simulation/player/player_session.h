#pragma once

#include "data/game_data/game_data_service.h"
#include "data/save/protocol_app_save.h"
#include "schema/save/player_session_data.h"

namespace Velmora {

struct PlayerSessionDataUpdatedBroadcast;

class PlayerSessionAppSave : public ProtocolAppSave<PlayerSessionData> {
public:
    void CreateCleanData() override;
};

// Knows who plays and in which city, opens that session during loading, and has the game loaded anew when the
// player travels.
class PlayerSessionDataServiceProvider : public GameDataServiceProvider {
public:
    static constexpr char defaultSession[] = "AC";

    const UniqueId& CurrentContext() const { return currentContext; }
    const std::vector<std::string>& AvailableSessions() const { return availableSessions; }

    int Priority() const override { return 0; }
    bool HasRequestForNotice(const GameLoadingNotice& notice) const override;
    void RetrieveLoadableData(AppSaveList& saves) override;
    bool LoadData(AppSave& save) override;
    void RetrieveSaveData(AppSaveList& saves) override;

    void OnChangeGameSession(const ChangeGameSession& change) override;
    void OnSessionDebugAvailable(const SessionDebugAvailable& session) override;
    std::shared_ptr<GameDataResponseMessage> CreateGameDataResponse(
        const GameDataRequestMessage& request) override;

private:
    void SetupCommunicatorCallback() override;
    void OnPlayerSessionDataUpdated(const PlayerSessionDataUpdatedBroadcast& profile);
    void Save();

    std::optional<PlayerSessionData> sessionData;  // read once; from then on this is newer than the save
    UniqueId currentContext{defaultSession};
    std::string requestedCity;
    std::vector<std::string> availableSessions;
    bool isSaveDueAfterLoading = false;
};

}  // namespace Velmora
