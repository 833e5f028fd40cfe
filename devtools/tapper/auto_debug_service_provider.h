#pragma once

#include "core/ids/unique_id.h"
#include "devtools/menu/debug_menu_service.h"

namespace Velmora {

struct GetUniqueIdLocationResponse;

struct SequenceStep {
    UniqueId uniqueId;        // as the location registry knows the target
    std::string component{};  // empty for a button
    std::string method{};     // an operation that the component describes
};

// Once its page has switched it on, it travels between two cities for as long as the game runs: for finding leaks
// and slow loads on a device, over night.
class AutoDebugServiceProvider : public DebugMenuServiceProvider {
public:
    static constexpr double SEQUENCE_EXECUTE_TIMEOUT =
        3;  // real seconds between finding a target and the tap

    void AddDebugContent(DebugMenuNotebook& notebook,
                         const std::shared_ptr<DebugMenuPage>& rootPage) override;
    std::string OwnerName() const override { return "AutoDebugCommunicator"; }
    void OnUpdate() override;

private:
    friend class AutoDebugPage;

    void SetupCommunicatorCallback() override;
    void OnLocation(const GetUniqueIdLocationResponse& response);
    const SequenceStep& CurrentStep() const { return buttonSequence[sequenceIndex]; }
    void Tap();
    void NextSequence();

    const std::vector<SequenceStep> buttonSequence = {
        {UniqueId("AirportButton")},
        {UniqueId("AC_WorldMapCity"), "WorldMapLandmark", "OnTapLandmark"},
        {UniqueId("WorldMapGoButton")},
        {UniqueId("AirportButton")},
        {UniqueId("Paris_WorldMapCity"), "WorldMapLandmark", "OnTapLandmark"},
        {UniqueId("WorldMapGoButton")}};
    bool autoDebugActive = false;
    bool autoDebugPaused = true;  // while the game loads
    std::size_t sequenceIndex = 0;
    Ref<Component> sequenceTarget;
    bool isRequestInFlight = false;
    double sequenceExecuteTimeout = SEQUENCE_EXECUTE_TIMEOUT;
};

}  // namespace Velmora
