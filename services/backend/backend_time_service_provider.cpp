#include "services/backend/backend_time_service_provider.h"

#include "engine/device/backend_client.h"

namespace Velmora {

void BackendTimeServiceProvider::GetCurrentTime(const Answer& answer) {
    BackendClient::Current().GetTime(
        [answer](const DateTime& utc) {
            if (answer) answer(utc.ToLocal(), utc);
        },
        {});
}

}  // namespace Velmora
