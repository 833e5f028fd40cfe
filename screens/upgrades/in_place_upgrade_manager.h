#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

#include "engine/base/ref.h"
#include "screens/cards/upgrade_ceremony_card_manager.h"
#include "screens/ceremonies/ceremony_communication.h"

namespace Velmora {

class Director;
class UiRect;
class UpgradeCeremonyData;

// What the three celebrations of an upgrade share: the timeline of "Upgrades/Celebration" raises the level, swaps
// the figures and then the needs one by one, sends the wealth to its counter and ends the ceremony.
class InPlaceUpgradeManager : public UpgradeCeremonyCardManager {
public:
    static constexpr float FLYING_XP_MAX_DURATION = 5;

    void SkipCeremony() override;
    void OnDeallocate() override { EndCeremony(); }
    void EndCeremony();  // does nothing between ceremonies

    void OnCreated() override;
    void OnDisabled() override { EndCeremony(); }  // a hidden timeline stands still, and the queue with it
    static void Describe(Description& manager);

protected:
    template <class TCeremony, class Start>
    void FetchCeremony(Start start) {
        isRunning = true;
        link.Initialize<TCeremony>(Object(), [this, start](TCeremony& ceremony) {
            link.UnregisterCallback();
            ceremony.TakeOver();
            start(ceremony.GetCeremonyData());
        });
    }
    void Play(const UpgradeCeremonyData& data, std::uint64_t wealth);
    void OnSignal(std::string_view signal, std::function<void()> reaction);

    virtual void ShowLevel(int level) = 0;
    virtual void ChangeTextSignal() = 0;
    virtual void ChangeNeedValue(std::size_t row) {}  // once for each place that a panel has for a need

    int levelPreUpgrade = 0;
    Ref<SceneObject> upgradedBuilding;  // one that stands in the city is heard from there

private:
    void InstantiateFlyingVisualSignal();

    Ref<Director> timeline;
    Ref<UiRect> flyingVfxAnchor;
    float speedSkip = 10;
    std::string sound = "Evt_Reveal";

    CeremonyCommunicationComponent link;
    std::uint64_t wealthValue = 0;  // still to be flown
    std::size_t nextNeed = 0;
    bool isRunning = false;
};

}  // namespace Velmora
