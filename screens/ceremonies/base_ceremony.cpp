/*
 * Carries a ceremony from Idle through Running to Complete. Messages are handled before the
 * frame's own work, so one that completes it keeps OnUpdateCeremony from running.
 */
#include "screens/ceremonies/base_ceremony.h"

namespace Velmora {

void BaseCeremony::StartCeremony() {
    OnStartCeremony();
    // A synchronous message may have completed it already.
    if (currentStatus == CeremonyStatus::Idle) SetStatus(CeremonyStatus::Running);
}

void BaseCeremony::UpdateCeremony() {
    ProcessMessages();
    if (currentStatus == CeremonyStatus::Running) OnUpdateCeremony();
}

void BaseCeremony::CleanCeremony() {
    OnCleanCeremony();
    CommunicatorCleanUp();
}

void BaseCeremony::SetStatus(CeremonyStatus status) {
    // Stored before the hook runs, which therefore sees the new status and gets the old.
    const CeremonyStatus oldStatus = std::exchange(currentStatus, status);
    if (oldStatus != status) OnStatusChange(oldStatus);
}

}  // namespace Velmora
