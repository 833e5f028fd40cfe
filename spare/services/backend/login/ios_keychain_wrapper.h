#pragma once

#include "engine/device/device.h"
#include "engine/device/keychain.h"
#include "engine/files/preferences.h"

// Keeps the id of a device's login where it outlives the removal of the game.
namespace Velmora::IOSKeychainWrapper {

inline std::string GetKeychainUid(const std::string& key) {
    const std::string stored = Application::Current().Get<Preferences>().GetText(key);
    return stored.empty() ? Application::Current().Get<Device>().identifier : stored;
}

inline void StoreUidInKeychain(const std::string& key) {
    if (Keychain::Current().Get(key).empty()) Keychain::Current().Set(key, GetKeychainUid(key));
}

inline void ClearUidInKeyChain(const std::string& key) {
    Keychain::Current().Set(key, "");
}

}  // namespace Velmora::IOSKeychainWrapper
