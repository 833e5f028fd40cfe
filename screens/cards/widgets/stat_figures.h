#pragma once

#include "engine/base/format.h"
#include "ui/widgets/small_widgets.h"

namespace Velmora {

struct NeedDependency;

// One figure on a card: an icon, an amount, and what an upgrade would make of it. A gain takes the amount's place.
class StatFigure : public Component {
public:
    void ShowAmount(std::string number);
    void ShowUpgrade(std::string number);
    void ShowUpgradeText() { amountUpgrade->Object().SetActive(true); }
    void HideUpgradeText() { amountUpgrade->Object().SetActive(false); }
    void ShowIcon() { icon->SetActive(true); }
    void HideIcon() { icon->SetActive(false); }

    static void Describe(Description& figure);

private:
    Ref<LocalizedText> amount, amountUpgrade;
    Ref<SceneObject> icon;
};

class RentComponent : public StatFigure {};
class WealthComponent : public StatFigure {};
class CardBoostComponent : public StatFigure {};

// Shows percent.
class RentBonusComponent : public StatFigure {
public:
    void ShowRentBonusAmount(float share) { ShowAmount(Format("{0}", share * 100)); }
};

// One need: its icon, and the points that the building takes or gives.
class NeedsComponent : public Component {
public:
    void SetupNeeds(const NeedDependency& need, int cardLevel);
    void SetupNeedsUpgrade(const NeedDependency& need, int cardLevel);
    static void Describe(Description& need);

private:
    void Show(const NeedDependency& need, LocalizedText& text, int points);

    Ref<IconItem> iconItem;
    Ref<LocalizedText> needText, needUpgradeText;
};

// The needs of a building, as many as it has places for.
class NeedsIconGroup : public Component {
public:
    void SetNeeds(const std::vector<NeedDependency>& needs, int cardLevel);
    void SetNeedsUpgrade(const std::vector<NeedDependency>& needs, int cardLevel);
    void HideAllNeedsComponents() { ShowFirst(0); }
    static void Describe(Description& group);

private:
    std::size_t ShowFirst(std::size_t count);  // returns how many there is room for

    std::vector<Ref<NeedsComponent>> needsComponents;
};

}  // namespace Velmora
