#pragma once

#include "screens/ceremonies/base_ceremony.h"

namespace Velmora {

class GameEntity;

// A plot was bought, given with a city level, or upgraded in an auction.
class PropertyUnlockCeremony : public BaseCeremony {
public:
    PropertyUnlockCeremony(std::shared_ptr<GameEntity> propertyEntity, bool isAnUpgrade, bool isGift = false);
    // Queues one, and tells the city and the missions of the lot.
    static void SendPropertyUnlock(std::shared_ptr<GameEntity> propertyEntity, bool isAnUpgrade,
                                   bool isGift = false);

    static constexpr int PROPERTY_PURCHASED_LEVEL = 1;
    int Level() const;
    bool IsFirstLotOfTheGame() const;  // which is handed over without a celebration

    const std::shared_ptr<GameEntity> propertyEntity;
    const bool isAnUpgrade;
    const bool isGift;  // it comes with a level, whose party is first
    const int tilesNumber;

private:
    void OnStartCeremony() override;
    void OnCleanCeremony() override;
};

enum class FeatureUnlockType { City, Feature, PlayerToken };

class FeatureUnlockCeremony : public BaseCeremony {
public:
    FeatureUnlockCeremony(FeatureUnlockType featureUnlockType, std::shared_ptr<GameEntity> unlockedEntity)
        : BaseCeremony(CeremonyType::FeatureUnlock),
          featureUnlockType(featureUnlockType),
          unlockedEntity(std::move(unlockedEntity)) {}

    const FeatureUnlockType featureUnlockType;
    const std::shared_ptr<GameEntity> unlockedEntity;

private:
    void OnStartCeremony() override { Broadcast(OpenFeatureUnlockCeremonyView{}); }
};

}  // namespace Velmora
