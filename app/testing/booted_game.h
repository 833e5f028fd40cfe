/*
 * Boots a headless game once two bare scenes have joined its assets, and lets a test drive it by
 * messages. Ask sends a request, Load steps the game until it is playable again, and Shows and
 * Census tell what the world then holds. Errors logged on the way are gathered and fail the test
 * at its end.
 */
#pragma once

#include <gtest/gtest.h>

#include "app/game.h"
#include "core/loading/loading_messages.h"
#include "core/messaging/message_service.h"
#include "engine/assets/assets.h"
#include "engine/assets/scenes.h"
#include "engine/base/log.h"
#include "engine/scene/world.h"
#include "messages/game_session.h"
#include "services/loading/loading_process_service.h"

namespace Velmora {

// The whole game, as the player gets it, with a second city and a mini-game.
class BootedGame : public testing::Test {
protected:
    BootedGame() {
        Assets& assets = game.GetApplication().Get<Assets>();
        // Each scene holds just one object with the scene's own name, so Shows can tell by that
        // name whether the scene is loaded.
        for (const char* scene : {"London_Gameplay", "Electric_Gameplay"}) {
            const std::string text = "objects: [ { name: " + std::string(scene) + " } ]";
            assets.Add("Scenes/" + std::string(scene),
                       std::make_shared<SceneText>(SceneText{TextNode::Parse(text, scene)}));
        }
        for (const std::string& key : assets.Keys<SceneText>()) texts.push_back(assets.Get<SceneText>(key));
        EXPECT_EQ(game.Run(), 0);
    }
    ~BootedGame() override { EXPECT_EQ(errors, ""); }

    template <class T>
    void Ask(const std::function<void(T&)>& fill = {}) {
        auto message = Message::Create<T>();
        if (fill) fill(*message);
        // The base class of the message decides how it travels, so a test needn't know which kind
        // it asks with.
        if constexpr (std::is_base_of_v<BroadcastMessage, T>)
            Bus().Broadcast(message);
        else
            Bus().Send(message);
    }
    void Load() {
        Application& application = game.GetApplication();
        // Without these steps the wait below could end at once, on the playable state from before
        // the request.
        for (int i = 0; i < 10; ++i) application.Step(1.0 / 60);  // until the request has arrived
        ASSERT_TRUE(application.StepUntil(
            [] {
                const auto loading = LoadingProcessService::ExistingInstance();
                return loading && loading->IsPlayable();
            },
            1000))
            << LoadingProcessService::Instance()->StuckAt();
    }
    void Travel(const std::string& city) {
        Ask<ChangeGameSession>([&](auto& change) { change.newSessionId = city; });
        Load();
    }
    bool Shows(std::string_view object) {
        return static_cast<bool>(game.GetApplication().GetWorld().Find(object));
    }

    // What could pile up.
    std::string Census() {
        World& world = game.GetApplication().GetWorld();
        // Without developer pages, which subscribe to a new bus only when they are drawn.
        int registrations = 0;
        for (const auto& [id, receivers] : MessageService::Instance()->LiveCommunicators()) {
            // Adds 0 or 1 for each receiver. One that is gone but still registered counts too,
            // since leftovers of that kind would pile up.
            for (const auto& receiver : *receivers)
                registrations +=
                    !receiver || !receiver->Owner().OwnerName().starts_with("CommunicatorDebugPage");
        }
        return Format("{0} objects, {1} services, {2} providers, {3} registrations", world.ObjectCount(),
                      world.FindAll<IService>(Include::Inactive).size(),
                      world.FindAll<ServiceProviderBehaviour>(Include::Inactive).size(), registrations);
    }

    std::string errors;
    // Stands before the game, because members are built in this order: errors from the game's
    // construction are heard too.
    LogListener listener{[this](const LogEntry& entry) {
        if (entry.severity >= LogSeverity::Error) errors += entry.text + "\n";
    }};
    std::vector<std::shared_ptr<SceneText>> texts;  // held, so that they are read only once
    // Only built here. The constructor's body runs it, after the extra scenes are in.
    Game game{Options::Parse({"--headless", "--until", "playable"})};
};

}  // namespace Velmora
