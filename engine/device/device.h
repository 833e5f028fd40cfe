#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace Velmora {

// The numbers are fixed; texts name languages by their names.
enum class DeviceLanguage {
    Dutch = 9,
    English = 10,
    French = 14,
    German = 15,
    Italian = 21,
    Japanese = 22,
    Polish = 27,
    Portuguese = 28,
    Spanish = 34,
    Unknown = 42
};

enum class DevicePlatform { Desktop, Android, IPhone };

// The machine that the game runs on: Application::Current().Get<Device>(). Tests change what they like.
struct Device {
    Device();

    std::string identifier;  // the same in every run, and no other device has it
    std::string model;
    std::string operatingSystem;
    std::string graphicsName;  // empty until there is a window
    int memoryMegabytes = 0;
    DevicePlatform platform = DevicePlatform::Desktop;
    DeviceLanguage language = DeviceLanguage::English;
    std::string appVersion = "1.0.0";  // of the game
    float screenDpi = 96;
    bool isHandheld = false;
    std::string clipboard;

    // Shows a page in the browser or the shop. Addresses may come from outside: only those of web pages are
    // opened. Answers whether it is one.
    bool OpenAddress(std::string_view address);
    std::vector<std::string> openedAddresses;
    bool canOpenAddresses = false;  // a run without a window only notes them
};

}  // namespace Velmora
