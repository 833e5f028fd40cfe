#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace Velmora {

// Lines that a component keeps for its developer page. Write to it through DEV_ONLY(logger.Log(...)).
class Logger {
public:
#if VELMORA_DEVELOPER
    void Log(std::string_view text);  // with the time of day in front
#endif
    void Clear() { entries.clear(); }
    const std::vector<std::string>& Entries() const { return entries; }

private:
    std::vector<std::string> entries;
};

}  // namespace Velmora
