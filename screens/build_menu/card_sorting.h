#pragma once

#include <memory>
#include <vector>

#include "engine/base/ref.h"

namespace Velmora {

class CardModule;
class Description;
class GameEntity;
class IInventory;
class UnlockabilityModule;
class WorldCity;
class WorldProperty;

// The groups of a list of building cards, in the order in which they are shown.
struct CardSortingSettings {
    enum class SortingParameter { Buildable, Upgradable, Moveable, NonUpgradable, FindMe, Locked };

    std::vector<SortingParameter> sortingParameters;

    static void Describe(Description& settings);
};

// By group, locked cards by the city level that they wait for, then by name.
class BuildingCardComparer {
public:
    using SortingParameter = CardSortingSettings::SortingParameter;
    static constexpr int MINIMAL_CARD_AMOUNT_TO_BUY = 1;

    void SetSortingParameters(std::vector<SortingParameter> parameters,
                              std::shared_ptr<const IInventory> inventory);
    // With these two, what stands on another property is Moveable, and what has no room on this one waits behind.
    void SetWorldCity(Ref<WorldCity> city) { worldCity = city; }
    void SetOriginalProperty(Ref<WorldProperty> property) { selectedBuildingProperty = property; }

    int Compare(const GameEntity& a, const GameEntity& b) const;
    std::uint32_t GetCardPriorityValue(const GameEntity& card) const;  // the smallest comes first

private:
    std::uint32_t Priority(SortingParameter group, std::uint32_t value = 1) const;
    std::uint32_t AwaitedCityLevel(const UnlockabilityModule& unlockability) const;

    std::vector<SortingParameter> sortingParameters;
    std::shared_ptr<const IInventory> cardInventory;
    Ref<WorldCity> worldCity;
    Ref<WorldProperty> selectedBuildingProperty;
};

namespace CardSorting {

unsigned GetPropertyCardSortIndex(const UnlockabilityModule& unlockability, const CardModule& card);
int SortPropertyCards(const GameEntity& a, const GameEntity& b);  // purchased ones first, then unlocked ones
bool StandsOn(const WorldCity& city, const GameEntity& card, const Ref<WorldProperty>& property);

}  // namespace CardSorting

}  // namespace Velmora
