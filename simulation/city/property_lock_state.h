/*
 * Lists the lock states that a property can report.
 */
#pragma once

namespace Velmora {

enum class PropertyLockState { None, ConditionLocked, LockedByCard, Unlockable, Owned };

}  // namespace Velmora
