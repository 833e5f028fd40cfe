/*
 * Draws a debug page with one category per message id on the bus and the owners that listen to it.
 * Draw first names and sorts the ids, then lists the receivers of each category that AddCategory
 * returns as open.
 */
#pragma once

#include <map>

#include "core/debug/debug_menu_page.h"
#include "core/debug/private_member.h"
#include "core/messaging/message_service.h"
#include "engine/base/format.h"

namespace Velmora {

PRIVATE_MEMBER(CallbacksOf, MessageCommunicator, callbacks)

// Who listens to what on the bus.
class LiveCommunicatorsMenuPage : public DebugMenuPageOf<MessageService> {
public:
    LiveCommunicatorsMenuPage() : DebugMenuPageOf("Live communicators") {}

    void Draw(MessageService& bus, DebugMenuContext& context) override {
        // The title includes the id, so two entries with the same type name, such as one response
        // type awaited by two communicators, don't overwrite each other.
        std::map<std::string, const MessageService::Receivers*> sorted;
        for (const auto& [id, receivers] : bus.LiveCommunicators())
            sorted[Format("{1}: {0:X}", id, NameOf(id, *receivers))] = receivers.get();
        for (const auto& [title, receivers] : sorted) {
            const auto message = context.AddCategory(title);
            if (!message) continue;
            if (receivers->empty()) context.AddLabel("-EMPTY-");
            for (const Ref<MessageCommunicator>& receiver : *receivers) {
                if (receiver) context.AddLabel("Owner: " + receiver->Owner().OwnerName());
            }
        }
    }

private:
    // Only receivers know the type behind an id; it is remembered for when they have gone.
    std::string_view NameOf(MessageId id, const MessageService::Receivers& receivers) {
        // A reference into the map, so the type found below is stored for later draws. While none
        // was ever found, the entry stays null and the title says #UNDEFINED#.
        const Type*& type = types[id];
        for (const Ref<MessageCommunicator>& receiver : receivers) {
            if (type || !receiver) continue;
            const auto& callbacks = CallbacksOf(*receiver);
            if (const auto found = callbacks.find(id); found != callbacks.end()) type = found->second->type;
        }
        return type ? type->Name() : "#UNDEFINED#";
    }

    std::map<MessageId, const Type*> types;
};

}  // namespace Velmora
