/*
 * Runs HTTP requests through one libcurl multi handle that all calls share. Send fills a Transfer
 * and adds it to the handle; Receive, run at the Deliveries step, drives the transfers and marks
 * the finished calls. The body grows inside the WebCall as data comes in, so libcurl holds plain
 * pointers into the call until its Transfer is destroyed.
 */
#include "engine/web/web.h"

#include <curl/curl.h>

#include "engine/app/application.h"

namespace Velmora {

struct WebCall::Transfer {
    std::shared_ptr<void> connections;  // may outlive the application's part
    CURL* request = curl_easy_init();
    curl_slist* headers = nullptr;
    char error[CURL_ERROR_SIZE] = "";

    // The request leaves the shared handle before it is cleaned up, and the headers go last
    // because the request refers to them. This also cancels a call that is dropped halfway.
    ~Transfer() {
        curl_multi_remove_handle(connections.get(), request);
        curl_easy_cleanup(request);
        curl_slist_free_all(headers);
    }
};

WebCall::WebCall() = default;
WebCall::~WebCall() = default;

Web::Web() : connections(curl_multi_init(), [](void* multi) { curl_multi_cleanup(multi); }) {
    Application::Current().At(FrameStep::Deliveries).Add([this] { Receive(); });
}

std::shared_ptr<WebCall> Web::Send(const WebRequest& request) {
    const std::shared_ptr<WebCall> call(new WebCall);
    call->transfer = std::make_unique<WebCall::Transfer>();
    WebCall::Transfer& transfer = *call->transfer;
    transfer.connections = connections;
    const auto set = [&](CURLoption option, auto value) {
        curl_easy_setopt(transfer.request, option, value);
    };
    const auto addHeader = [&](const std::string& header) {
        transfer.headers = curl_slist_append(transfer.headers, header.c_str());
    };

    set(CURLOPT_URL, request.address.c_str());
    set(CURLOPT_PROTOCOLS_STR, "http,https");
    set(CURLOPT_FOLLOWLOCATION, 1L);
    set(CURLOPT_MAXREDIRS, 10L);
    set(CURLOPT_TIMEOUT, static_cast<long>(request.timeout));
    set(CURLOPT_NOSIGNAL, 1L);
    set(CURLOPT_ERRORBUFFER, transfer.error);
    set(CURLOPT_PRIVATE, call.get());
    set(CURLOPT_WRITEDATA, &call->body);
    set(
        CURLOPT_WRITEFUNCTION, +[](const char* data, std::size_t size, std::size_t count, std::string* body) {
            body->append(data, size * count);
            return size * count;
        });
    // The size is set before the body is copied, so that a zero byte inside doesn't cut it short.
    if (request.isPost) {
        set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request.body.size()));
        set(CURLOPT_COPYPOSTFIELDS, request.body.c_str());
        addHeader("Expect:");  // else the library asks the server first whether it may send
    }
    for (const std::string& header : request.headers) addHeader(header);
    set(CURLOPT_HTTPHEADER, transfer.headers);
    curl_multi_add_handle(connections.get(), transfer.request);
    return call;
}

void Web::Receive() {
    int running = 0;
    curl_multi_perform(connections.get(), &running);
    // With time moved by hand, the frame waits here until no transfer is running.
    while (running > 0 && Application::Current().GetClock().Source().IsMovedByHand()) {
        curl_multi_poll(connections.get(), nullptr, 0, 100, nullptr);
        curl_multi_perform(connections.get(), &running);
    }
    int left = 0;
    while (const CURLMsg* message = curl_multi_info_read(connections.get(), &left)) {
        // Copied out at once, as the message is no longer valid after the request is removed
        // below.
        const CURLcode result = message->data.result;
        WebCall* call = nullptr;
        long status = 0;
        curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &call);
        curl_easy_getinfo(message->easy_handle, CURLINFO_RESPONSE_CODE, &status);
        call->isDone = true;
        call->status = static_cast<int>(status);
        // For libcurl a 404 is a transfer that went well, so the status is looked at separately.
        if (result != CURLE_OK)
            call->error = *call->transfer->error ? call->transfer->error : curl_easy_strerror(result);
        else if (status >= 400)
            call->error = "The server answered with the status " + std::to_string(status);
        call->transfer.reset();
    }
}

}  // namespace Velmora
