#pragma once

#include <memory>
#include <string>
#include <vector>

#include "services/backend/data/backend_data_content.h"

namespace Velmora {

struct PlayerInfoPayload;
struct PlayerInfoQuery;

// Looks after one part of the backend's data. Each login brings the value of its content key; for data in
// several pieces that is the list of their keys, separated by ";".
class BackendDataManipulator {
public:
    virtual ~BackendDataManipulator() = default;

    void Setup(std::shared_ptr<BackendDataContent> shared) { content = std::move(shared); }
    const std::string& ContentKey() const { return contentKey; }

    void GetLoginRequestData(PlayerInfoQuery& query) const;
    void SetLoginData(const PlayerInfoPayload& payload);
    virtual void SetLoginData(const std::string& value);  // empty when the backend has none

    const std::vector<std::string>& TableOfContent() const { return tableOfContent; }
    // Begins to download what is missing.
    virtual bool ContentIsLoaded();
    void OnSoftRestart() { Storage().OnSoftRestart(); }  // the list stays

protected:
    BackendDataManipulator(StringPairType kind, std::string contentKey)
        : kind(kind), contentKey(std::move(contentKey)) {}

    StringPairStorage& Storage() const { return content->Get(kind); }
    void LoadKeyData(const std::string& key);
    bool AreLoaded(const std::vector<std::string>& keys);  // begins to download what is missing
    static std::vector<std::string> SplitKeys(const std::string& list);

    std::vector<std::string> tableOfContent;

private:
    const StringPairType kind;
    const std::string contentKey;
    std::shared_ptr<BackendDataContent> content = std::make_shared<BackendDataContent>();
};

}  // namespace Velmora
