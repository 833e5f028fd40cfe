#include "core/messaging/message_service.h"
#include "messages/dialogs.h"
#include "services/localization/localization_service.h"

namespace Velmora {

// Defined here because it needs the texts.
void DirectNotification::SendDefault(const std::string& key) {
    Bus().Send(DirectNotification{.requestMessage = LocalizationService::GetDynamicValue(key)});
}

}  // namespace Velmora
