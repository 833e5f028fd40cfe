/*
 * Queues message requests and shows one at a time. A request heard on the bus joins the end of the
 * deque, and whatever is at its front is on the panel. The button removes the front one, brings up
 * the next and then tells the sender of the closed one.
 */
#include "screens/popup/message_popup.h"

#include "engine/scene/field_kinds.h"
#include "services/localization/localization_service.h"

namespace Velmora {

void MessagePopup::Describe(Description& popup) {
    popup.Add("panel", &MessagePopup::panel);
    popup.Add("title", &MessagePopup::title);
    popup.Add("text", &MessagePopup::text);
    popup.Add("button", &MessagePopup::button);
}

void MessagePopup::SetupCommunicatorCallback() {
    On(&MessagePopup::Add);
}

void MessagePopup::OnCreated() {
    panel->SetActive(false);
    button->clicked.Add(this, &MessagePopup::CloseFirst);
}

void MessagePopup::Add(const DisplayMessagePopupRequest& request) {
    waiting.push_back(Keep(request));
    if (waiting.size() == 1) ShowFirst();
}

void MessagePopup::ShowFirst() {
    const DisplayMessagePopupRequest& request = *waiting.front();
    title->SetText(LocalizationService::GetDynamicValue(request.titleKey));
    text->SetText(LocalizationService::GetDynamicValue(request.descriptionKey, request.descriptionLocArgs));
    panel->SetActive(true);
}

void MessagePopup::CloseFirst() {
    if (waiting.empty()) return;
    // This copy keeps the request alive after pop_front. Its callback runs last, when the queue is
    // settled, so a message sent from it is shown or queued correctly.
    const std::shared_ptr<const DisplayMessagePopupRequest> closed = waiting.front();
    waiting.pop_front();
    panel->SetActive(false);
    if (!waiting.empty()) ShowFirst();
    if (closed->onCompleteCallback) closed->onCompleteCallback();
}

}  // namespace Velmora
