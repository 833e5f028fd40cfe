/*
 * Runs a web server on a thread of its own that answers race calls from a LocalEventService,
 * records them, and fails on demand for a given endpoint. Setup points a game at it by writing the
 * port into the event list's live address, and copies the game's clock at each frame's end, so
 * that answers and records follow game time. Handlers run beside the test's thread: the calls, the
 * faults and the service share one mutex, while the clock and the ending flag are atomic.
 */
#include "features/events/tests/event_server.h"

#include <httplib.h>

namespace Velmora {

EventServer::EventServer() : server(std::make_unique<httplib::Server>()) {
    const auto handle = [this](const httplib::Request& request, httplib::Response& response) {
        const std::string endpoint = request.matches[1];
        std::unique_lock guard(lock);
        calls[endpoint].push_back(
            {request.body, request.get_header_value("Content-Type"), DateTime(utcTicks, DateTimeKind::Utc)});
        // An endpoint without an order gets a new entry, whose zero value is Fault::None.
        const Fault fault = faults[endpoint];
        // Ask takes the same mutex, which isn't recursive, and a silent call would otherwise keep
        // it locked while it sleeps.
        guard.unlock();

        if (fault == Fault::None) response.set_content(Ask(endpoint, request.body), "application/json");
        if (fault == Fault::Status500) response.status = 500;
        if (fault == Fault::Nonsense) response.set_content("<html>Gone fishing", "text/html");
        if (fault == Fault::ErrorText)
            response.set_content(R"({"error": "Gone fishing"})", "application/json");
        if (fault == Fault::CutOff) {
            // Promises 100 bytes, writes 2 and gives up, so the client sees the transfer break
            // off.
            response.set_content_provider(100, "application/json",
                                          [](std::size_t, std::size_t, httplib::DataSink& sink) {
                                              sink.write("{}", 2);
                                              return false;
                                          });
        }
        while (fault == Fault::Silent && !isEnding)
            std::this_thread::sleep_for(std::chrono::milliseconds(20));
    };
    server->Get("/races/(GetEvents)", handle);
    server->Post("/races/(EnterLobby|InitScore|GetScores|SetScore)", handle);
    server->set_keep_alive_max_count(1);
    // Bound before the thread starts, so the port is known by the time Setup needs it.
    port = server->bind_to_any_port("127.0.0.1");
    thread = std::thread([this] { server->listen_after_bind(); });
    while (!server->is_running()) std::this_thread::yield();
}

EventServer::~EventServer() {
    // Must come first: a silent handler leaves its loop only on this flag, and the join would wait
    // for it forever.
    isEnding = true;
    server->stop();
    thread.join();
}

PlayedGameSetup EventServer::Setup(PlayedGameSetup setup) {
    const std::string file = "Events/EventList.template.yaml", setting = "liveUrl: \"";
    std::string text = ReadFile("content/assets/" + file);
    setup.assets[file] =
        text.insert(text.find(setting) + setting.size(), Format("http://127.0.0.1:{0}/races/", port));
    setup.prepare = [this](Application& application) {
        application.At(FrameStep::FrameEnd).Add([this, &application] {
            utcTicks = application.GetClock().UtcTicks();
        });
    };
    return setup;
}

void EventServer::SetFault(const std::string& endpoint, Fault fault) {
    const std::lock_guard guard(lock);
    faults[endpoint] = fault;
}

std::vector<EventServer::Call> EventServer::Calls(const std::string& endpoint) const {
    const std::lock_guard guard(lock);
    return calls.contains(endpoint) ? calls.at(endpoint) : std::vector<Call>();
}

std::string EventServer::Ask(const std::string& endpoint, const std::string& body) {
    const std::lock_guard guard(lock);
    return service.Answer(endpoint, body, DateTime(utcTicks, DateTimeKind::Utc));
}

}  // namespace Velmora
