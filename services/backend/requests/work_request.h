#pragma once

#include <array>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "services/backend/data/backend_data_content.h"
#include "services/backend/requests/backend_request.h"

namespace Velmora {

// All that has to be uploaded or downloaded at one time. It takes several requests, and is done when all of
// them are.
class WorkRequest : public std::enable_shared_from_this<WorkRequest> {
public:
    struct Callbacks {
        std::function<void()> success;
        FailureBackendErrorCallbackHandler failure;
    };

    virtual ~WorkRequest() = default;
    virtual BackendDataStatus Operation() const = 0;
    virtual const Type& GetType() const = 0;  // what loading knows it by

    // Begins, or goes on with what is left after a failure. Answers to earlier attempts count no more.
    void Start(Callbacks callbacks);
    void Cancel();
    // Brings the game's data up to date with what was done by now.
    virtual void Deliver(BackendDataContent& content) = 0;
    // After a failure: marks anew what is left, so that it waits behind what has come meanwhile. False when it can
    // only go on as it is.
    virtual bool GiveBack(BackendDataContent& content) { return false; }

protected:
    virtual void SendRequests() = 0;

    template <class TResult>
    void Queue(std::string name, typename BackendRequest<TResult>::Endpoint endpoint,
               std::function<void(const TResult&)> onSuccess, FailureBackendErrorCallbackHandler onFailure) {
        sentRequests.push_back(BackendRequestManager::Instance().Queue<TResult>(
            std::move(name), std::move(endpoint),
            [self = shared_from_this(), onSuccess](const TResult& result) { onSuccess(result); },
            [self = shared_from_this(), onFailure](const BackendError& error) { onFailure(error); }));
    }
    void Succeed();
    void Fail(const BackendError& error);

private:
    Callbacks callbacks;
    std::vector<std::shared_ptr<BaseBackendRequest>> sentRequests;
};

// Reads every key that is marked for download, with one request for each kind of data. One that fails holds none of
// the others back.
class BackendGetUserAndTitleData : public WorkRequest {
public:
    explicit BackendGetUserAndTitleData(BackendDataContent& content);  // takes the marks
    BackendDataStatus Operation() const override { return BackendDataStatus::NeedDownload; }
    const Type& GetType() const override { return TypeOf<BackendGetUserAndTitleData>(); }
    void Deliver(BackendDataContent& content) override;
    bool GiveBack(BackendDataContent& content) override;

private:
    static constexpr int MAX_ALLOWED_RETRIES = 3;
    struct Part {
        std::vector<std::string> keys;  // none once they are delivered
        std::optional<BackendTexts> answer;
        std::optional<BackendError> error;
    };

    void SendRequests() override;
    void OnAnswer(Part& part, const BackendTexts& answer);
    void OnFailure(Part& part, const BackendError& error);
    void EndIfAllHaveEnded();
    static bool IsUsable(const BackendTexts& titleData);

    std::array<Part, static_cast<std::size_t>(StringPairType::MAX)> parts;
};

// Writes every key of the player's data that is marked for upload, and then removes those marked for removal:
// ten at a time in the order of the storage, and each ten only when the ones before have arrived. So whoever
// marks a list last can be sure that the backend has all that it names.
class BackendUserDataUpdate : public WorkRequest {
public:
    static constexpr std::size_t PLAYER_DATE_UPDATE_PER_REQUEST_LIMIT = 10;

    explicit BackendUserDataUpdate(BackendDataContent& content);  // takes the marks
    BackendDataStatus Operation() const override { return BackendDataStatus::NeedUpload; }
    const Type& GetType() const override { return TypeOf<BackendUserDataUpdate>(); }
    void Deliver(BackendDataContent& content) override;

private:
    void SendRequests() override;

    std::vector<UserDataUpdate> updates;
    std::size_t sentUpdates = 0;
};

}  // namespace Velmora
