#pragma once

#include "core/ids/unique_id.h"
#include "core/messaging/message_communicator.h"
#include "core/messaging/message_service.h"
#include "ui/views/view_data.h"

namespace Velmora {

// A screen of a feature: one view that has the interface to itself, over the city.
struct FeatureScreen {
    std::string state;  // "LeaderboardsUxState": what tutorials and robots know it by
    std::string view;
    UniqueId opens;  // the goal of a game action Open
    // It comes from any screen, and keeps other screens waiting while its ceremony plays.
    bool isCeremony = false;
    // What a button does to get there. Unless given, it sends the opening message.
    std::function<void()> open;

    // From AddScreen.
    using Request = std::function<void(const Message& message, const ViewData& data)>;
    void (*listen)(MessageCommunicator& listener, const Request& onRequest) = nullptr;
    const Type* closingMessage = nullptr;
};

namespace FeatureScreens {

// They hold for the whole process. A state that is added again replaces the first.
void Add(FeatureScreen screen);
const std::vector<std::shared_ptr<const FeatureScreen>>& All();
std::shared_ptr<const FeatureScreen> Of(std::string_view view);  // nullptr when there is none

}  // namespace FeatureScreens

// Call this where the feature registers its components:
//
//   AddScreen<OpenLeaderboardView, CloseLeaderboardView>({.state = "LeaderboardsUxState", .view = "LeaderboardView"});
//
// The first message opens the screen from the HUD; the view gets it as its data, if it takes it. The second one
// leads back to the HUD.
template <class TOpen, class TClose>
void AddScreen(FeatureScreen screen) {
    if (!screen.open) {
        screen.open = [] {
            if constexpr (std::is_base_of_v<BroadcastMessage, TOpen>)
                Bus().Broadcast(TOpen{});
            else
                Bus().Send(TOpen{});
        };
    }
    screen.listen = [](MessageCommunicator& listener, const FeatureScreen::Request& onRequest) {
        listener.AddCallback<TOpen>([onRequest](const TOpen& open) { onRequest(open, open); });
        listener.AddCallback<TClose>([onRequest](const TClose& close) { onRequest(close, {}); });
    };
    screen.closingMessage = &TypeOf<TClose>();
    FeatureScreens::Add(std::move(screen));
}

}  // namespace Velmora
