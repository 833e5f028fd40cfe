/*
 * Gathers what is known of the machine when a Device is made: an id hashed from the system's own,
 * the language from the environment, the system's name and the memory size. OpenAddress checks an
 * address, notes it in openedAddresses and hands it to SDL only if canOpenAddresses is set.
 */
#include "engine/device/device.h"

#include <sys/utsname.h>
#include <unistd.h>

#include <cstdlib>

#define SDL_MAIN_HANDLED
#include <SDL2/SDL.h>

#include "engine/base/format.h"
#include "engine/base/log.h"
#include "engine/base/string_hash.h"
#include "engine/device/device_memory.h"
#include "engine/files/files.h"

namespace Velmora {

namespace {

std::string ReadIfThere(const Path& path) {
    return FileExists(path) ? ReadFile(path) : std::string();
}

// The machine's own id is nobody's business, so a number made from it goes out in its place.
std::string MakeIdentifier() {
    return Format("{0:x16}", StableBytesHash("velmora" + ReadIfThere("/etc/machine-id")));
}

DeviceLanguage ReadLanguage() {
    static constexpr std::pair<std::string_view, DeviceLanguage> languages[] = {
        {"de", DeviceLanguage::German}, {"en", DeviceLanguage::English}, {"es", DeviceLanguage::Spanish},
        {"fr", DeviceLanguage::French}, {"it", DeviceLanguage::Italian}, {"ja", DeviceLanguage::Japanese},
        {"nl", DeviceLanguage::Dutch},  {"pl", DeviceLanguage::Polish},  {"pt", DeviceLanguage::Portuguese}};
    // The first variable that is set and not empty decides, even if its language isn't in the
    // table: LC_ALL=C with LANG=de_DE gives Unknown.
    for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
        const char* value = std::getenv(name);
        if (!value || !*value) continue;
        for (const auto& [code, language] : languages) {
            if (std::string_view(value).starts_with(code)) return language;
        }
        return DeviceLanguage::Unknown;
    }
    return DeviceLanguage::Unknown;
}

bool IsWebAddress(std::string_view address) {
    for (const char c : address) {
        // Without the cast, bytes from 0x80 up would count as negative where char is signed, and
        // be refused.
        if (static_cast<unsigned char>(c) <= ' ' || c == '"' || c == '\\' || c == 0x7f) return false;
    }
    const auto end = address.find("://");
    if (end == std::string_view::npos || end + 3 == address.size()) return false;
    std::string scheme(address.substr(0, end));
    for (char& c : scheme) c = static_cast<char>(std::tolower(static_cast<unsigned char>(c)));
    return scheme == "http" || scheme == "https";
}

}  // namespace

Device::Device() : identifier(MakeIdentifier()), model("Desktop"), language(ReadLanguage()) {
    // If uname fails, operatingSystem stays empty.
    if (utsname system; uname(&system) == 0)
        operatingSystem = Format("{0} {1}", system.sysname, system.release);
    memoryMegabytes = DeviceMemoryUtils::GetTotalMemory();
}

bool Device::OpenAddress(std::string_view address) {
    const std::string text(address);
    if (!IsWebAddress(address)) {
        WriteLog(LogSeverity::Warning, "Not opened, since it is no web page: " + text);
        return false;
    }
    openedAddresses.push_back(text);
    // A failure to open is only logged: the address passed the check and is already noted, so the
    // answer stays true.
    if (canOpenAddresses && SDL_OpenURL(text.c_str()) != 0) {
        WriteLog(LogSeverity::Warning, Format("{0} doesn't open: {1}", text, SDL_GetError()));
    }
    return true;
}

}  // namespace Velmora
