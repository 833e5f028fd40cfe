#pragma once

#include <string>
#include <vector>

#include "engine/ui/control.h"

namespace Velmora {

// Shows its objects while it is selected. Its button's click is bound in the template:
//
//   Button: { clicked: ".:SelectionTab.SelectTab" }
class SelectionTab : public Component {
public:
    Ref<Button> selectTabButton;
    std::vector<Ref<SceneObject>> componentsToActivate;
    Event<SelectionTab&> onTabSelected;

    void SelectTab();
    void DeselectTab() { Deactivate(); }
    void Deactivate() { Activate(false); }

    static void Describe(Description& tab);

protected:
    virtual void OnSelected() {}  // before its objects are shown

private:
    void Activate(bool isActive);
};

// Keeps one of its tabs selected.
class SelectionTabContainer : public Component {
public:
    std::vector<Ref<SelectionTab>> selectionTabs;
    bool selectTabOnAwake = false;
    std::string tabChange = "Evt_Tab";

    void SelectFirstTab() { selectionTabs.at(0)->SelectTab(); }
    void SelectTab(int index);
    void DeselectCurrentTab();
    void Deactivate();

    void OnCreated() override;
    static void Describe(Description& container);

private:
    void OnTabSelected(SelectionTab& tab);

    Ref<SelectionTab> currentSelectedTab;
};

}  // namespace Velmora
