#pragma once

#include <optional>

#include "messages/backend.h"
#include "services/backend/data/backend_data_manipulator.h"

namespace Velmora {

// What the backend has to say to every game that starts.
struct LoadingMetadataPayload {
    bool androidKillSwitch = false;  // closed for all players
    std::string androidMinVersion;   // of the game
    std::string androidStoreUrl;     // where newer ones are
    int backendRequestRetryLimit = 0;
    int saveCooldownInSeconds = 0;  // between two uploads of the save
    int inBackgroundMaxTime = 0;    // seconds
    int maxConsecutiveInterstitialCount = 0;
    bool displayOrvaneDoubleRewardsPopup = false;
    std::vector<KillSwitch> killSwitches;

    void Validate();  // 0 stands for the usual number
};

class MetadataManipulator : public BackendDataManipulator {
public:
    MetadataManipulator() : BackendDataManipulator(StringPairType::TitleData, "LoadingMetadata") {}

    using BackendDataManipulator::SetLoginData;
    void SetLoginData(const std::string& value) override;
    // Nothing until a login has brought it, or when it can't be read.
    const std::optional<LoadingMetadataPayload>& Payload() const { return payload; }

private:
    std::optional<LoadingMetadataPayload> payload;
};

struct PerformanceProfilerSettingsPayload {
    float userSample = 0;
    std::vector<std::string> benchMarks;
};

class PerformanceProfilerSettingsManipulator : public BackendDataManipulator {
public:
    PerformanceProfilerSettingsManipulator()
        : BackendDataManipulator(StringPairType::TitleData, "PerformanceProfilerSettings") {}

    using BackendDataManipulator::SetLoginData;
    void SetLoginData(const std::string& value) override;
    const std::optional<PerformanceProfilerSettingsPayload>& Payload() const { return payload; }

private:
    std::optional<PerformanceProfilerSettingsPayload> payload;
};

}  // namespace Velmora
