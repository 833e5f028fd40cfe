#pragma once

#include <memory>
#include <string>
#include <vector>

namespace Velmora {

struct WebRequest {
    std::string address;               // http or https
    int timeout = 20;                  // in seconds
    std::vector<std::string> headers;  // "Name: value"
    bool isPost = false;
    std::string body;  // of a post
};

// A request that was sent. Whoever lets go of it gives it up.
class WebCall {
public:
    ~WebCall();
    WebCall(const WebCall&) = delete;

    bool IsDone() const { return isDone; }
    bool HasFailed() const { return !error.empty(); }
    const std::string& Error() const { return error; }  // no connection, too late, or a status from 400 on
    int Status() const { return status; }               // 0 without an answer
    const std::string& Body() const { return body; }

private:
    friend class Web;
    struct Transfer;
    WebCall();

    std::unique_ptr<Transfer> transfer;
    bool isDone = false;
    int status = 0;
    std::string error;
    std::string body;
};

// Requests to web servers: Application::Get<Web>(). Answers arrive at the beginning of a later frame. When
// time is moved by hand, that is the next one: it waits.
//
//   const auto call = Application::Current().Get<Web>().Send({.address = address});
//   co_await Until([call] { return call->IsDone(); });
class Web {
public:
    Web();
    std::shared_ptr<WebCall> Send(const WebRequest& request);

private:
    void Receive();
    std::shared_ptr<void> connections;
};

}  // namespace Velmora
