/*
 * Declares the tags that appear for a selected lot, public service or station. The shared base
 * receives the view data, holds the close, level and arrow buttons, and leaves two steps to its
 * subclasses: loading their content and selecting a neighbour. The subclass for lots adds an
 * expandable container with tabs; the one for services and stations adds sections for unlocking,
 * for the rent bonus and for repair.
 */
#pragma once

#include <memory>

#include "screens/selection/property_panels.h"
#include "ui/layout/panels.h"
#include "ui/views/base_view.h"
#include "ui/views/pending_answers.h"
#include "ui/views/view_data.h"
#include "ui/widgets/selection_tabs.h"

namespace Velmora {

// These two types are named here only inside Ref members, so a declaration is enough and their
// headers stay out of this one.
class SpriteReferenceLibrary;
class UiVisualInstance;

// What the two tags of a property share: its name, level and colour, and the arrows to its neighbours.
class BasePropertySelectionView : public BaseView,
                                  public IViewDataReceiver<std::shared_ptr<PropertySelectionViewData>> {
public:
    void BeforeCreated() override;
    void SetViewData(const std::shared_ptr<PropertySelectionViewData>& data) override;
    void TransitionIn() override;
    void TransitionOut(ViewActionComplete onOutComplete) override;
    void OnAndroidBackButtonPressed(bool isTutorialRunning) override;
    static void Describe(Description& view);

protected:
    enum class Direction { Previous, Next };

    // Both hooks are pure, so a new kind of tag can't be created until it answers them. The two
    // subclasses keep their overrides private, which leaves this base as the way to call them.
    virtual void Load() = 0;
    virtual void SelectNeighbour(Direction direction) = 0;

    // Starts out null, so code that can run before SetViewData has to allow for that.
    std::shared_ptr<PropertySelectionViewData> viewData;

private:
    void OnSelectionArrowClicked(Direction direction);
    void ShowUpgrade();

    Ref<Button> closeButton, levelButton, selectionArrowLeft, selectionArrowRight;
    Ref<LocalizedText> propertyNameText, propertyLevelText;
    Ref<Image> bannerImage, levelUpBanner;
    Color levelUpColor;
    Ref<SceneObject> levelUpVfx;
    bool canPlayCloseSound = true;
};

// The tag of a lot to build on.
class ExpandablePropertySelectionView : public BasePropertySelectionView {
public:
    void OnCreated() override;
    // Replaces the closing step of the base as well; the tag of services and stations inherits it
    // unchanged.
    void TransitionOut(ViewActionComplete onOutComplete) override;
    static void Describe(Description& view);

private:
    void Load() override;
    void SelectNeighbour(Direction direction) override;
    void ExpandPanel(int tab);
    void CollapseExpandableContainer();
    void ShowToggleImages();

    Ref<ExpandableContainer> expandableContainer;
    Ref<PropertySelectionCollapsedPanel> collapsedPanel;
    Ref<PropertySelectionStateHandler> propertySelectionStateHandler;
    Ref<SelectionTabContainer> selectionTabContainer;
    Ref<Button> expandToggleButton;
    Ref<SceneObject> collapseButtonImage, expandButtonImage;
    // Shared and read-only: the tag can't alter the settings through this pointer.
    std::shared_ptr<const BuffUISettings> buffUISettings;
};

// The tag of a public service or a station.
class RentedPropertySelectionView : public BasePropertySelectionView {
public:
    void OnCreated() override;
    static void Describe(Description& view);

private:
    void Load() override;
    void SelectNeighbour(Direction direction) override;
    void ShowRentBonus(bool propertyHasProblem);

    Ref<UtilitiesSelectionViewUnlock> unlockSection;
    Ref<SceneObject> auctionHouseSection, statsSection;
    Ref<LocalizedText> wealthText, rentBonusTitle, rentPerHourBonusText;
    Ref<Image> rentPerHourImage;
    Sprite rentPerHourSprite;
    Ref<Image> kindImage;  // beside the name
    Sprite stationSprite, serviceSprite;
    Ref<SpriteReferenceLibrary> spriteLibrary;  // the signs of problems
    Ref<UiVisualInstance> picture;
    float brokenRentValue = 0;
    Ref<Button> repairButton;

    // Bound to this view. As the last member it is destroyed first, while the references and
    // sprites above still exist.
    PendingAnswers answers{*this};
};

}  // namespace Velmora
