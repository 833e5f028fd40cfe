/*
 * Declares the building and property versions of the in-place upgrade: each supplies the ways to
 * write a level and a text, and the base's signals decide when.
 */
#pragma once

#include <memory>

#include "screens/upgrades/in_place_upgrade_manager.h"

namespace Velmora {

class GameEntity;

// On a building's card.
class UpgradeCeremonyBuildCardManager : public InPlaceUpgradeManager {
public:
    void InitializeCommunicationComponent() override;
    bool StartCeremony(const CardUpgradeCeremonyData& data) override;

private:
    void ShowLevel(int level) override;
    // Moves the figures one level on from those that StartCeremony showed.
    void ChangeTextSignal() override { ShowFigures(levelPreUpgrade + 1); }
    void ShowFigures(int level);

    std::shared_ptr<GameEntity> building;
};

// On a property's card.
class UpgradeCeremonyPropertyCardManager : public InPlaceUpgradeManager {
public:
    void InitializeCommunicationComponent() override;

private:
    void ShowLevel(int level) override;
    void ChangeTextSignal() override;
};

}  // namespace Velmora
