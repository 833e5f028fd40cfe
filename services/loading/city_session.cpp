/*
 * Opens the stored city at the prerequisite notice and closes the session when the context
 * changes. Travelling stores the new id and asks for that change.
 */
#include "services/loading/city_session.h"

#include "core/loading/loading_messages.h"
#include "engine/scene/field_kinds.h"
#include "messages/game_session.h"

namespace Velmora {

void CitySession::Describe(Description& session) {
    session.Add("city", &CitySession::city);
}

void CitySession::SetupCommunicatorCallback() {
    On<GameLoadingPrerequisiteNotice>([this] {
        auto open = Create<GameSessionOpen>();
        open->sessionContext = UniqueId(city);
        Broadcast(open);
    });
    On<ChangeGameSession>([this](const auto& change) {
        // Stored before the broadcast, so that whatever loading follows opens the new city.
        city = change.newSessionId;
        Broadcast(GameLoadingNeedChangeContext{});
    });
    On<GameLoadingChangeContextNotice>([this] { Broadcast(GameSessionClose{}); });
}

}  // namespace Velmora
