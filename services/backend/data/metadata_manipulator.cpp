/*
 * Reads two JSON settings that come with the login into typed payloads. Each SetLoginData first
 * stores the raw text through the base class, then parses it with Parse, which drops nulls and
 * turns JSON errors into an empty optional. Readers of Payload must therefore be ready for
 * nothing.
 */
#include "services/backend/data/metadata_manipulator.h"

#include <nlohmann/json.hpp>

#include "core/log/debug_tools.h"

namespace Velmora {

namespace {

using Json = nlohmann::json;

// Null counts as absent. No payload reaches deeper than a list of records.
void DropNulls(Json& json, int depth = 3) {
    // The root is walked at 3, a list in it at 2 and a record in that list at 1, so nulls among
    // the record's members still go. Left in, they would make json.value throw instead of giving
    // the default.
    if (!json.is_structured() || depth == 0) return;
    for (auto member = json.begin(); member != json.end();) {
        if (member->is_null())
            member = json.erase(member);
        else
            DropNulls(*member++, depth - 1);
    }
}

// Whoever edits the backend's data can make mistakes; a game without it has to tell the player, not fall
// over.
template <class Payload, class Read>
std::optional<Payload> Parse(const std::string& key, const std::string& value, const Read& read) {
    // The read runs inside the try as well, because a member of the wrong type throws only there.
    try {
        Json json = Json::parse(value);
        DropNulls(json);
        return read(json);
    } catch (const Json::exception& error) {
        DebugTools::LogError("{0} can't be read: {1}", key, error.what());
        return std::nullopt;
    }
}

}  // namespace

// A missing number was read as 0, so it ends here too: a saveCooldownInSeconds of 0 becomes 30,
// while 45 or a negative number stays.
void LoadingMetadataPayload::Validate() {
    const auto useInPlaceOfZero = [](int& value, int usual) {
        if (value == 0) value = usual;
    };
    useInPlaceOfZero(backendRequestRetryLimit, 3);
    useInPlaceOfZero(saveCooldownInSeconds, 30);
    useInPlaceOfZero(inBackgroundMaxTime, 300);
    useInPlaceOfZero(maxConsecutiveInterstitialCount, 3);
}

void MetadataManipulator::SetLoginData(const std::string& value) {
    BackendDataManipulator::SetLoginData(value);
    // An empty value leaves the payload of an earlier login in place; an unreadable one clears it.
    if (value.empty()) return;
    payload = Parse<LoadingMetadataPayload>(ContentKey(), value, [](const Json& json) {
        LoadingMetadataPayload read{
            .androidKillSwitch = json.value("androidKillSwitch", false),
            .androidMinVersion = json.value("androidMinVersion", ""),
            .androidStoreUrl = json.value("androidStoreUrl", ""),
            .backendRequestRetryLimit = json.value("backendRequestRetryLimit", 0),
            .saveCooldownInSeconds = json.value("saveCooldownInSeconds", 0),
            .inBackgroundMaxTime = json.value("inBackgroundMaxTime", 0),
            .maxConsecutiveInterstitialCount = json.value("maxConsecutiveInterstitialCount", 0),
            .displayOrvaneDoubleRewardsPopup = json.value("displayOrvaneDoubleRewardsPopup", false)};
        for (const Json& entry : json.value("killSwitches", Json::array())) {
            read.killSwitches.push_back({entry.value("feature", ""), entry.value("active", false)});
        }
        read.Validate();
        return read;
    });
}

void PerformanceProfilerSettingsManipulator::SetLoginData(const std::string& value) {
    BackendDataManipulator::SetLoginData(value);
    if (value.empty()) return;
    // Missing members give a sample of 0 and an empty list, with no usual numbers put in.
    payload = Parse<PerformanceProfilerSettingsPayload>(ContentKey(), value, [](const Json& json) {
        return PerformanceProfilerSettingsPayload{json.value("userSample", 0.0f),
                                                  json.value("benchMarks", std::vector<std::string>())};
    });
}

}  // namespace Velmora
