#pragma once

#include <map>
#include <string>

#include "engine/device/device_service.h"

namespace Velmora {

// A phone's secure store of small texts. The stand-in keeps them for one run, and off the disk.
class Keychain : public DeviceService<Keychain> {
public:
    static std::unique_ptr<Keychain> MakeDefault() { return std::make_unique<Keychain>(); }

    virtual std::string Get(const std::string& key) { return values[key]; }
    virtual void Set(const std::string& key, const std::string& value) { values[key] = value; }

private:
    std::map<std::string, std::string> values;
};

}  // namespace Velmora
