/*
 * Keeps one tab open through an event between the tabs and their container. A selected tab shows
 * its own objects first and then raises onTabSelected; the container answers by deselecting the
 * tab before it, noting the new one and posting the sound. Clicks and the container's own calls
 * both go through SelectionTab::SelectTab, so they end in the same state.
 */
#include "ui/widgets/selection_tabs.h"

#include "engine/ui/field_kinds.h"
#include "services/audio/audio_service.h"

namespace Velmora {

void SelectionTab::SelectTab() {
    OnSelected();
    Activate(true);
    onTabSelected(*this);
}

void SelectionTab::Activate(bool isActive) {
    for (const Ref<SceneObject>& object : componentsToActivate) object->SetActive(isActive);
}

void SelectionTab::Describe(Description& tab) {
    using Self = SelectionTab;
    tab.AddOptional<&Self::selectTabButton>();
    tab.Add<&Self::componentsToActivate>();
    tab.AddOperation<&Self::SelectTab>();
}

void SelectionTabContainer::OnCreated() {
    for (const Ref<SelectionTab>& tab : selectionTabs)
        tab->onTabSelected.Add(this, &SelectionTabContainer::OnTabSelected);
    // Comes after the subscriptions and before the first selection: pages that a template left
    // visible are hidden, and the container hears of the tab it selects.
    Deactivate();
    if (selectTabOnAwake) SelectFirstTab();
}

void SelectionTabContainer::SelectTab(int index) {
    // The bounds are checked by at(), which throws for a wrong index, so the brackets after it
    // need no check.
    if (selectionTabs.at(index) != currentSelectedTab) selectionTabs[index]->SelectTab();
}

void SelectionTabContainer::OnTabSelected(SelectionTab& tab) {
    // On a second click the tab has just shown its objects again, and going on would hide them
    // through DeselectCurrentTab.
    if (currentSelectedTab.TryGet() == &tab) return;
    DeselectCurrentTab();
    currentSelectedTab = &tab;
    AudioService::Post(tabChange);
}

void SelectionTabContainer::DeselectCurrentTab() {
    if (currentSelectedTab) currentSelectedTab->DeselectTab();
    currentSelectedTab = nullptr;
}

void SelectionTabContainer::Deactivate() {
    for (const Ref<SelectionTab>& tab : selectionTabs) tab->Deactivate();
    currentSelectedTab = nullptr;
}

void SelectionTabContainer::Describe(Description& container) {
    using Self = SelectionTabContainer;
    container.Add<&Self::selectionTabs, &Self::selectTabOnAwake, &Self::tabChange>();
}

}  // namespace Velmora
