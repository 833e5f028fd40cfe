/*
 * Defines the request object the dispatcher stores: the data, the function that sends it and the
 * callbacks for its answer. The manager creates these containers, and Dispatch later hands the
 * data and callbacks to the endpoint. For user data there is a fixed container type, which the
 * dispatcher recognizes when it merges and splits.
 */
#pragma once

#include "engine/device/backend_client.h"
#include "spare/store/framework/backend/request_dispatcher.h"

namespace Velmora {

// One call of the backend, with the callbacks for its answer.
template <class TRequest, class TResult>
class BackendRequestContainer : public BaseRequestContainer {
public:
    using OnSuccess = BackendClient::OnSuccess<TResult>;
    using EndpointHandler = std::function<void(const TRequest&, OnSuccess, BackendClient::OnFailure)>;

    // Null callbacks become empty functions, so endpoints and merged callbacks can call them
    // without a test. A request is not updateable unless the creator says so.
    BackendRequestContainer(TRequest request, EndpointHandler endpoint, OnSuccess success,
                            BackendClient::OnFailure failure, bool isUpdateable = false)
        : request(std::move(request)),
          endpoint(std::move(endpoint)),
          successCallback(success ? std::move(success) : [](const TResult&) {}),
          failureCallback(failure ? std::move(failure) : [](const BackendError&) {}),
          isUpdateable(isUpdateable) {}

    bool IsUpdateable() const override { return isUpdateable; }
    // Compares the container types only, not data, endpoint or permission. Two writes of user data
    // are therefore equal whatever their keys, and UpdateRequest has to compare the permissions
    // itself.
    bool Equals(const BaseRequestContainer& other) const override { return typeid(other) == typeid(*this); }
    void Dispatch() override {
        if (endpoint) return endpoint(request, successCallback, failureCallback);
        FrameworkDebugTools::LogError(
            "Trying to dispatch a request with no api endpoint set!  This request will be ignored.\nRequest: "
            "{0}",
            TypeName<TRequest>());
    }

    // These members are public because the dispatcher moves keys between requests, wraps the
    // callbacks and copies the endpoint into the pieces of a split write.
    TRequest request;
    EndpointHandler endpoint;
    OnSuccess successCallback;
    BackendClient::OnFailure failureCallback;

private:
    bool isUpdateable;
};

enum class UserDataPermission { Private, Public };

// The permission holds for all keys in data and selects the service call when the write is sent.
struct UserDataWrite {
    BackendTexts data;
    UserDataPermission permission = UserDataPermission::Private;
};
using UserDataWriteContainer = BackendRequestContainer<UserDataWrite, BackendClient::Done>;

// Writes of a player's data are merged and split into requests of at most ten keys. A caller's callback runs for
// each request that carries some of its keys.
class BackendRequestDispatcher : public BaseRequestDispatcher {
public:
    static constexpr std::size_t BACKEND_KEY_LIMIT = 10;

protected:
    double MinSecondsBetweenRequests() const override { return 0.8; }
    double MinSecondsBetweenUpdates() const override { return 0.2; }
    std::vector<Container> SplitRequest(BaseRequestContainer& container) const override;
    bool UpdateRequest(BaseRequestContainer& oldRequest, BaseRequestContainer& newRequest) const override;
};

}  // namespace Velmora
