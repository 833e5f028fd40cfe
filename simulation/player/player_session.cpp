/*
 * Chooses the city session to open and keeps the small record of who plays and where. LoadData
 * fills sessionData, applies a requested city and broadcasts the opened session; RetrieveSaveData
 * later writes from sessionData. A change of session only notes the new context and asks for
 * another loading, whose LoadData then opens the city.
 */
#include "simulation/player/player_session.h"

#include "messages/player.h"
#include "schema/save/player/player_save.h"

namespace Velmora {
namespace {

bool IsCity(const UniqueId& context) {
    return context.Is(Tags::CityName);
}

}  // namespace

void PlayerSessionAppSave::CreateCleanData() {
    // The base call comes first, so that the defaults below are set on the data it has prepared.
    ProtocolAppSave::CreateCleanData();
    data.playerId = "NewPlayer";
    data.name = "Mayor";
    data.picture = PlayerSave::defaultPicture;
    data.lastOpenedContext = PlayerSessionDataServiceProvider::defaultSession;
}

void PlayerSessionDataServiceProvider::SetupCommunicatorCallback() {
    On(&PlayerSessionDataServiceProvider::OnPlayerSessionDataUpdated);
    // The |= keeps a save that is already pending, and the exchange makes the repeated save happen
    // once per request.
    On<GameLoadingFinishedNotice>([this] { dataSavePending |= std::exchange(isSaveDueAfterLoading, false); });
}

// What is handed over during loading isn't stored, so it is handed over once more afterwards.
void PlayerSessionDataServiceProvider::Save() {
    dataSavePending = true;
    isSaveDueAfterLoading = true;
}

bool PlayerSessionDataServiceProvider::HasRequestForNotice(const GameLoadingNotice& notice) const {
    return notice.As<GameLoadingPrerequisiteNotice>() != nullptr;
}

void PlayerSessionDataServiceProvider::RetrieveLoadableData(AppSaveList& saves) {
    saves.push_back(NewSave<PlayerSessionAppSave>());
}

bool PlayerSessionDataServiceProvider::LoadData(AppSave& save) {
    // A save of another type is turned down, and no session is opened from it.
    const auto* session = dynamic_cast<PlayerSessionAppSave*>(&save);
    if (!session) return false;
    if (!sessionData) sessionData = session->data;
    // A city asked for by travelling goes before the stored one. The test below then replaces a
    // stored context that isn't a city with the default.
    if (!requestedCity.empty()) sessionData->lastOpenedContext = requestedCity;
    if (!IsCity(UniqueId(sessionData->lastOpenedContext))) sessionData->lastOpenedContext = defaultSession;

    currentContext = UniqueId(sessionData->lastOpenedContext);
    Broadcast(GameSessionOpen{.sessionContext = currentContext});
    // PlayerBootstrap builds the player from the first of these and ignores later ones.
    Broadcast(PlayerSessionOpen{.playerId = sessionData->playerId,
                                .name = sessionData->name,
                                .picture = sessionData->picture,
                                .context = currentContext});
    return true;
}

void PlayerSessionDataServiceProvider::RetrieveSaveData(AppSaveList& saves) {
    // Until a record has been loaded there is nothing to write, so none is offered that could
    // replace the stored one.
    if (sessionData) {
        const auto save = NewSave<PlayerSessionAppSave>();
        save->data = *sessionData;
        saves.push_back(save);
    }
}

void PlayerSessionDataServiceProvider::OnChangeGameSession(const ChangeGameSession& change) {
    currentContext = UniqueId(change.newSessionId);
    // A context that isn't a city becomes current but isn't remembered, so the next load opens the
    // last city instead.
    if (IsCity(currentContext)) {
        // Kept apart from sessionData so that a change made before the record is read isn't lost.
        requestedCity = change.newSessionId;
        if (sessionData) sessionData->lastOpenedContext = requestedCity;
    }
    // Comes before the broadcast, so the save is already noted when the new loading is asked for.
    Save();
    Broadcast(GameLoadingNeedChangeContext{});
}

void PlayerSessionDataServiceProvider::OnSessionDebugAvailable(const SessionDebugAvailable& session) {
    if (!IsCity(UniqueId(session.sessionContext))) return;
    if (std::ranges::count(availableSessions, session.sessionContext) == 0) {
        availableSessions.push_back(session.sessionContext);
    }
}

std::shared_ptr<GameDataResponseMessage> PlayerSessionDataServiceProvider::CreateGameDataResponse(
    const GameDataRequestMessage& request) {
    if (!request.As<GetSessionGameDataRequest>()) return nullptr;
    const auto response = std::static_pointer_cast<GetSessionGameDataResponse>(request.GetResponse());
    response->sessionId = currentContext.RawValue();
    // Can differ from sessionId, which may be a context that isn't a city.
    response->lastCityOpened = UniqueId(sessionData ? sessionData->lastOpenedContext : defaultSession);
    return response;
}

void PlayerSessionDataServiceProvider::OnPlayerSessionDataUpdated(
    const PlayerSessionDataUpdatedBroadcast& profile) {
    if (!sessionData) return;
    // The tuple holds references, so assigning to it below writes into sessionData. The comparison
    // spares a save when nothing has changed.
    auto stored = std::tie(sessionData->playerId, sessionData->name, sessionData->picture);
    const auto updated = std::tie(profile.playerId, profile.name, profile.picture);
    if (stored == updated) return;
    stored = updated;
    Save();
}

}  // namespace Velmora
