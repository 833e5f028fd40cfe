#pragma once

#include <memory>

#include "engine/app/application.h"

namespace Velmora {

// Base of everything that the device, or somebody on the net, does for the game. The application has one of
// each; a stand-in works until something else is put in its place. They answer on the main thread, in a later
// frame and never inside the call.
//
//   class Weather : public DeviceService<Weather> {
//   public:
//       static std::unique_ptr<Weather> MakeDefault();
//       virtual void Ask(std::function<void(bool isSunny)> answer) = 0;
//   };
//   Weather::Current().Ask(...);
//   auto& weather = Weather::Use<LocalWeather>();  // in tests
template <class TService>
class DeviceService {
public:
    virtual ~DeviceService() = default;

    static TService& Current() { return *Slot::Get().service; }

    template <class T, class... Arguments>
    static T& Use(Arguments&&... arguments) {
        auto made = std::make_unique<T>(std::forward<Arguments>(arguments)...);
        T& service = *made;
        Slot::Get().service = std::move(made);
        return service;
    }

private:
    struct Slot {
        std::unique_ptr<TService> service = TService::MakeDefault();
        static Slot& Get() { return Application::Current().Get<Slot>(); }
    };
};

}  // namespace Velmora
