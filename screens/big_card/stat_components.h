/*
 * Declares the rows of figures on a card's big view and the panels that gather them. A caller
 * hands each figure to StatEvaluator, whose private Set is built to pass a text key, the items for
 * that text and an optional gain on to one row. The row shows the value, and its UpgradeTag child
 * type shows what the next level adds. The four panels at the end share all of this and bring only
 * their own Describe, so a kind of card differs by the rows it describes and not by its logic.
 */
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "ui/text/localized_text.h"
#include "ui/widgets/small_widgets.h"

namespace Velmora {

// Declared only by name, since ShowNeedStat takes it by reference; this keeps its definition out
// of each file that includes this header.
struct NeedDependency;

using StatGain = std::optional<std::int64_t>;  // what the next level adds; empty hides the tag

// The gain stays an optional rather than a plain number, so that a gain of 0 and no gain at all
// remain two different inputs.
class UpgradeTag : public Component {
public:
    void SetUpgradeAmount(const std::string& key, StatGain gain);
    static void Describe(Description& tag);

private:
    Ref<LocalizedText> upgradeTxt;
};

// One row of the big card.
class StatComponent : public Component {
public:
    void SetStatValue(const std::string& key, LocalizedText::FormatItems items);
    void HideStatValue() { txtStatValue->Object().SetActive(false); }
    void SetUpgradeAmount(const std::string& key, StatGain gain);
    static void Describe(Description& row);

private:
    Ref<LocalizedText> txtStatValue;
};

// Can show a lock in place of its value.
class IconStatComponent : public StatComponent {
public:
    // Switches only the icon. To put the lock in place of a value, the caller also has to call
    // HideStatValue, because the two objects are switched separately.
    void ShowIconValue() { icon->SetActive(true); }
    void HideStatIconValue() { icon->SetActive(false); }
    static void Describe(Description& row);

private:
    Ref<SceneObject> icon;
};

class NeedStatComponent : public StatComponent {
public:
    // Icon and title say which need the row stands for. They are set apart from the value and its
    // gain, so a row that is given to another need has to get all of them anew.
    void SetNeedIcon(const UniqueId& need) { needIconItem->SetIconVisible(need); }
    void SetNeedTitle(const std::string& key) { txtNeedTitle->LocalizeKey(key); }
    static void Describe(Description& row);

private:
    Ref<IconItem> needIconItem;
    Ref<LocalizedText> txtNeedTitle;
};

// The rows of one kind of card. It takes every figure, and drops those that it has no row for.
class StatEvaluator : public Component {
public:
    void SetMaxRent(int rent, StatGain gain);
    void SetRentCapacity(std::uint64_t capacity, StatGain gain);
    void SetRentPerHour(int rent, StatGain gain);
    void SetWealth(std::uint64_t wealth, StatGain gain);
    void SetPopulation(int population, StatGain gain);
    void SetProductionBoost(int boost, StatGain gain);
    void SetBuildableArea(int cells);
    void SetFootprint(int width, int depth);
    void SetNeighborhoodBonusStat(float percent);
    void SetNeighborhoodBonusIconLock();

    void HideAllNeeds();
    void ShowNeedStat(const NeedDependency& need, std::size_t index, int cardLevel, StatGain gain);

    static void Describe(Description& panel);

protected:
    Ref<StatComponent> maxRentStatComponent, rentPerHourStatComponent, footprintStatComponent;
    Ref<StatComponent> populationStatComponent, wealthStatComponent, productionBoostStatComponent;
    Ref<StatComponent> buildableAreaSizeComponent;
    Ref<IconStatComponent> neighborhoodBonusStatComponent;
    std::vector<Ref<NeedStatComponent>> needStatComponents;

private:
    // Takes the reference and not the row, so a figure can be passed on even when its row is
    // empty. The gain defaults to none, which suits figures whose setters take no gain, such as
    // the footprint.
    void Set(const Ref<StatComponent>& row, const std::string& key, LocalizedText::FormatItems items,
             StatGain gain = {});

    std::string locFootprintSizeKey = "BIGCARD_FOOTPRINT_SIZE";
    std::string locValuePerHourKey = "GENERIC_MONEY_PER_HOUR";
    std::string locGenericValueKey = "GENERIC_MONEY";
    std::string locUpgradeValueKey = "BIGCARD_STAT_DECORATION_BOOSTUPGRADEVALUE";
    std::string locPercentageUpgradeValueKey = "NEIGHBOURHOOD_BONUS_PERCENTAGE_VALUE";
};

class ResidentialStatsComponent : public StatEvaluator {
public:
    static void Describe(Description& panel);
};

class BusinessStatsComponent : public StatEvaluator {
public:
    static void Describe(Description& panel);
};

class DecorationStatsComponent : public StatEvaluator {
public:
    static void Describe(Description& panel);
};

class PropertyStatsComponent : public StatEvaluator {
public:
    static void Describe(Description& panel);
};

}  // namespace Velmora
