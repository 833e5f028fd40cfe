#pragma once

namespace Velmora {

// Who is updated before whom. Within one order the older component goes first.
// A component class names its place with: static constexpr UpdateOrder Order = UpdateOrder::Services;
enum class UpdateOrder {
    Cameras,       // late updates compare where the view is now
    MessageBus,    // hands out what was sent since the last frame
    Input,         // turns touches into messages
    ScreenStates,  // the state machine of the screens
    Services,
    LateServices,  // services that work with another service's results of the same frame
    Rest,
};
inline constexpr int UpdateOrderCount = 7;

}  // namespace Velmora
