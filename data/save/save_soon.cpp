/*
 * Starts a routine that lets twelve frames pass and then broadcasts one MandatorySaveMessage; a
 * second call starts a second routine.
 */
#include "data/save/save_soon.h"

#include "core/messaging/message_service.h"
#include "core/save/save_messages.h"
#include "engine/routine/routine.h"

namespace Velmora {

namespace {

Routine SaveWhenAllHaveHeard() {
    constexpr int FramesToHear = 12;
    for (int frame = 0; frame < FramesToHear; ++frame) co_await NextFrame();
    Bus().Broadcast(MandatorySaveMessage{});
}

}  // namespace

void SaveSoon() {
    StartRoutine(SaveWhenAllHaveHeard());
}

}  // namespace Velmora
