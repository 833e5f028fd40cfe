#pragma once

#include <atomic>
#include <map>
#include <memory>
#include <mutex>
#include <thread>

#include "app/testing/played_game.h"
#include "features/events/web/local_event_service.h"

namespace httplib {
class Server;
}

namespace Velmora {

// The local event service behind a real web server on this machine, with faults to order.
class EventServer {
public:
    enum class Fault { None, Silent, Status500, CutOff, Nonsense, ErrorText };
    struct Call {
        std::string body, contentType;
        DateTime time;  // of the game
    };

    EventServer();
    ~EventServer();

    // A game that calls this server, and lends it its clock.
    PlayedGameSetup Setup(PlayedGameSetup setup = {});

    void SetFault(const std::string& endpoint, Fault fault);
    std::vector<Call> Calls(const std::string& endpoint) const;
    // As another player would.
    std::string Ask(const std::string& endpoint, const std::string& body);

private:
    const TemporaryFolder folder;
    LocalEventService service{folder / "scores.json"};
    mutable std::mutex lock;
    std::map<std::string, Fault> faults;
    std::map<std::string, std::vector<Call>> calls;
    std::atomic<std::int64_t> utcTicks = 0;
    std::atomic<bool> isEnding = false;

    std::unique_ptr<httplib::Server> server;
    int port = 0;
    std::thread thread;
};

}  // namespace Velmora
