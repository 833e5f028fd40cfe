/*
 * Answers HTTP requests on the loopback address with whatever the given function returns. The
 * constructor opens the port and starts a thread, which takes one caller at a time, reads the
 * whole request, replies and closes. The destructor ends that thread before it touches the sockets
 * the thread used, so no lock is needed.
 */
#pragma once

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <functional>
#include <string>
#include <thread>

namespace Velmora {

// A web server on this machine for one test. The function gets a whole request and answers status, blank and
// body: "200 hello". An empty answer leaves the caller waiting.
class TestServer {
public:
    explicit TestServer(std::function<std::string(const std::string&)> answer) : answer(std::move(answer)) {
        sockaddr_in place{};
        place.sin_family = AF_INET;
        place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof(place);
        bind(listener, reinterpret_cast<sockaddr*>(&place), size);
        // Port 0 lets the system choose a free one; reading the address back tells which.
        getsockname(listener, reinterpret_cast<sockaddr*>(&place), &size);
        listen(listener, 8);
        port = ntohs(place.sin_port);
        thread = std::thread([this] { Serve(); });
    }
    ~TestServer() {
        // Wakes the thread out of accept, which then fails and ends the loop; without it the join
        // would wait forever.
        shutdown(listener, SHUT_RDWR);
        thread.join();
        close(listener);
        for (const int waiting : unanswered) close(waiting);
    }

    std::string Address(const std::string& path = "/") const {
        return "http://127.0.0.1:" + std::to_string(port) + path;
    }

private:
    void Serve() {
        for (int caller; (caller = accept(listener, nullptr, nullptr)) >= 0;) {
            const std::string reply = answer(ReadRequest(caller));
            if (reply.empty()) {
                unanswered.push_back(caller);
                continue;
            }
            // "200 hello" splits into the status "200" and, past the blank, the body "hello".
            const std::string body = reply.substr(4);
            const std::string text = "HTTP/1.1 " + reply.substr(0, 3) +
                                     " Done\r\nContent-Length: " + std::to_string(body.size()) +
                                     "\r\nConnection: close\r\n\r\n" + body;
            send(caller, text.data(), text.size(), MSG_NOSIGNAL);
            close(caller);
        }
    }

    static std::string ReadRequest(int caller) {
        std::string request;
        std::size_t wanted = std::string::npos;
        char part[4096];
        while (request.size() < wanted) {
            const ssize_t count = recv(caller, part, sizeof(part), 0);
            if (count <= 0) break;
            request.append(part, count);
            const auto end = request.find("\r\n\r\n");
            if (end == std::string::npos) continue;
            const auto length = request.find("Content-Length: ");
            // With the blank line at 96 and a length of 5, 96 + 4 + 5 = 105 bytes are wanted;
            // without the header, 100.
            wanted = end + 4 + (length < end ? std::stoul(request.substr(length + 16)) : 0);
        }
        return request;
    }

    const std::function<std::string(const std::string&)> answer;
    const int listener = socket(AF_INET, SOCK_STREAM, 0);
    int port = 0;
    std::vector<int> unanswered;
    std::thread thread;
};

}  // namespace Velmora
