/*
 * Asks the backend for the time in UTC and passes it on as local time and UTC.
 */
#include "services/backend/backend_time_service_provider.h"

#include "engine/device/backend_client.h"

namespace Velmora {

void BackendTimeServiceProvider::GetCurrentTime(const Answer& answer) {
    BackendClient::Current().GetTime(
        [self = Ref(this), question = ++lastQuestion, answer](const DateTime& utc) {
            // With questions 1 and 2 open, the answer to 1 finds lastQuestion at 2 and is dropped.
            if (self && self->lastQuestion == question) answer(utc.ToLocal(), utc);
        },
        {});
}

}  // namespace Velmora
