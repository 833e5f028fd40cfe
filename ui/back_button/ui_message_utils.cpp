/*
 * Sends two messages on the bus: first the request for the closing popup, then
 * CacheUIInputDirectMessage.
 */
#include "ui/back_button/ui_message_utils.h"

#include "core/messaging/message_service.h"
#include "messages/input.h"

namespace Velmora {

void UIMessageUtils::SendCloseAppRequest() {
    Bus().Send(CloseApplicationPopupRequest{});
    Bus().Send(CacheUIInputDirectMessage{});
}

}  // namespace Velmora
