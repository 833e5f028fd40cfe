/*
 * Links the login exchange to the shared storage for one content key. The key goes into the query,
 * its value comes back through SetLoginData, and derived classes extend that step. Pieces named in
 * a list are fetched later: LoadKeyData only marks them for download, so the load checks have to
 * be repeated until they give true.
 */
#include "services/backend/data/backend_data_manipulator.h"

#include <sstream>

#include "engine/device/backend_client.h"

namespace Velmora {

namespace {
// A value that waits for its upload is newer than the backend's, and a download would empty it.
constexpr auto Known =
    BackendDataStatus::IsUpToDate | BackendDataStatus::NeedUpload | BackendDataStatus::PendingUpload;
}  // namespace

void BackendDataManipulator::GetLoginRequestData(PlayerInfoQuery& query) const {
    if (kind == StringPairType::TitleData) {
        query.getTitleData = true;
        query.titleDataKeys.push_back(contentKey);
    } else {
        query.getUserData = true;
        query.userDataKeys.push_back(contentKey);
    }
}

void BackendDataManipulator::SetLoginData(const PlayerInfoPayload& payload) {
    const BackendTexts& texts = kind == StringPairType::TitleData ? payload.titleData : payload.userData;
    const auto found = texts.find(contentKey);
    // A missing key arrives as an empty string, through the virtual overload, so derived classes
    // hear of it too.
    SetLoginData(found == texts.end() ? std::string() : found->second);
}

void BackendDataManipulator::SetLoginData(const std::string& value) {
    Storage().Set(contentKey, value);
}

bool BackendDataManipulator::ContentIsLoaded() {
    return AreLoaded(tableOfContent);
}

bool BackendDataManipulator::AreLoaded(const std::vector<std::string>& keys) {
    bool isLoaded = true;
    for (const std::string& key : keys) {
        LoadKeyData(key);
        // No early exit here: each missing key has to be marked in the same pass, not one per
        // call.
        isLoaded &= HasEither(Storage().GetStatus(key), Known);
    }
    return isLoaded;
}

void BackendDataManipulator::LoadKeyData(const std::string& key) {
    constexpr auto underWay = BackendDataStatus::NeedDownload | BackendDataStatus::PendingDownload;
    // Mark empties the value, so only keys without a usable value or a running download may get
    // there.
    if (!HasEither(Storage().GetStatus(key), Known | underWay))
        Storage().Mark(key, BackendDataStatus::NeedDownload);
}

std::vector<std::string> BackendDataManipulator::SplitKeys(const std::string& list) {
    std::vector<std::string> keys;
    std::istringstream parts(list);
    for (std::string key; std::getline(parts, key, ';');) {
        constexpr const char* Blanks = " \t\r\n";  // editors end a file with a line break
        const auto first = key.find_first_not_of(Blanks);
        // Pieces of nothing but blanks are dropped: "a; ;b" and a line break give "a" and "b".
        if (first != std::string::npos)
            keys.push_back(key.substr(first, key.find_last_not_of(Blanks) + 1 - first));
    }
    return keys;
}

}  // namespace Velmora
