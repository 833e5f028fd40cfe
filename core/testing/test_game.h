#pragma once

#include "core/messaging/communicator_behaviour.h"
#include "core/messaging/message_service.h"
#include "core/testing/game_driver.h"
#include "engine/app/application.h"
#include "engine/scene/world.h"

namespace Velmora {

// The least that a test of game code needs: an application whose clock stands still until it is stepped, and
// a working bus. Tests of every room use it.
class TestGame : public GameDriver {
public:
    explicit TestGame(std::unique_ptr<TimeSource> time = std::make_unique<ManualTime>())
        : application(std::move(time)) {
        Add<LocalMessageServiceProvider>();
    }

    // A component on an object of its own, alive at once.
    template <class T>
    T& Add(std::string_view name = TypeName<T>()) {
        return application.GetWorld().Create(name).template Add<T>();
    }

    Application application;
};

}  // namespace Velmora
