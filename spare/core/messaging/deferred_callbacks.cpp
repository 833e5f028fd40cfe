/*
 * Keeps two waiting lists and settles both with the communicator in one go. Entries stay in their
 * map even once unregistered, so a later AddCallback finds and refills the same one.
 */
#include "spare/core/messaging/deferred_callbacks.h"

#include "core/log/debug_tools.h"
#include "core/messaging/message_service.h"

namespace Velmora {

void DeferredCallbacks::ClearCallbacks() {
    callbackToUnregister.clear();
    // Fresh additions now stand in both lists; they survive since ApplyCallbacks unregisters first
    // and registers last.
    for (const auto& [type, entry] : entries) callbackToUnregister.push_back(entry);
}

void DeferredCallbacks::ApplyCallbacks() {
    if (!MessageService::Instance()) {  // the game quits
        DebugTools::LogException<MissingTargetError>(
            "Trying to register callbacks to a Null Instance. Returning early.");
        return;
    }
    for (const auto& entry : callbackToUnregister) entry->Unregister(communicator);
    for (const auto& entry : callbackToRegister) {
        entry->Unregister(communicator);  // it may be registered already
        entry->Register(communicator, entry);
    }
    callbackToUnregister.clear();
    callbackToRegister.clear();
}

void DeferredCallbacks::Move(const std::shared_ptr<Entry>& entry, Entries& from, Entries& to) {
    std::erase(from, entry);
    if (std::ranges::find(to, entry) == to.end()) to.push_back(entry);
}

}  // namespace Velmora
