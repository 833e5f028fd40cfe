#include "ui/back_button/ui_message_utils.h"

#include "core/messaging/message_service.h"
#include "messages/input.h"

namespace Velmora {

void UIMessageUtils::SendCloseAppRequest() {
    MessageService::DefaultCommunicator().Send(CloseApplicationPopupRequest{});
    MessageService::DefaultCommunicator().Send(CacheUIInputDirectMessage{});
}

}  // namespace Velmora
