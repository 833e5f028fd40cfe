/*
 * Declares a menu screen for the needs of a home or business and the card strip it shows. The
 * screen takes its data through SetViewData and keeps a copy, with the strip, the player's
 * services and the city held alongside it. A card leads on to a move or to placement by dragging.
 * A card upgrade has state of its own, the card's id and an optional end time, which lasts beyond
 * a single call.
 */
#pragma once

#include "messages/need_shortcut.h"
#include "screens/build_menu/build_menu_scrollable_menu_tab.h"
#include "screens/cards/covered_tap.h"
#include "ui/views/base_view.h"

namespace Velmora {

// These types appear below only behind Ref, shared_ptr or a reference, so a declaration is enough.
// Code that uses their members has to include the definitions.
class NeedIconInstance;
class Template;
struct UpgradeCardCeremonyStarted;

// A strip whose slots also offer to move a building over from another lot.
class NeedShortcutScrollableMenuTab final : public BuildMenuScrollableMenuTab {
public:
    // Holds one callback: a second call replaces the first.
    void SetMoveButtonCallback(CardAction callback) { onMoveButtonTriggered = std::move(callback); }
    void SetWorldCity(Ref<WorldCity> city);
    void SetOriginalProperty(Ref<WorldProperty> property);
    // Returns a reference to the field itself, so a caller that needs the present value later must
    // copy the Ref.
    const Ref<WorldProperty>& OriginalProperty() const { return selectedBuildingProperty; }

private:
    Ref<BuildMenuCardSlot> AcquireBuildMenuCardSlot() override;
    void SetupNewlyAcquiredCardSlot(BuildMenuCardSlot& slot) override;

    CardAction onMoveButtonTriggered;
    Ref<WorldCity> worldCity;
    Ref<WorldProperty> selectedBuildingProperty;
};

// For one need of a home, the businesses that supply it; for one of a business, the homes that ask for it.
class NeedShortcutView final : public BaseCommunicatorView, public IViewDataReceiver<NeedShortcutViewData> {
public:
    static constexpr float REBUILDING_CARDS_DELAY = 1.2f;

    void SetViewData(const NeedShortcutViewData& data) override;
    void TransitionIn() override;
    void TransitionOut(ViewActionComplete onOutComplete) override;
    void OnAndroidBackButtonPressed(bool isTutorialRunning) override;

    void OnCreated() override;
    void OnUpdate() override;
    static void Describe(Description& view);

private:
    void SetupCommunicatorCallback() override;
    void PrepareCards();
    void OnMoveClicked(const std::shared_ptr<GameEntity>& card);
    void PlaceThroughDrag(const std::shared_ptr<GameEntity>& card);
    void BackButtonClicked();
    void ReturnToBuilding();

    Ref<BuildMenuCard> CardBeingUpgraded() const;
    void OnUpgradeCeremonyStarted(const UpgradeCardCeremonyStarted& started);
    void OnUpgradeCeremonyEnd();
    void TryEndUpgrade();
    void EndUpgrade();

    Ref<NeedShortcutScrollableMenuTab> tabContent;
    Ref<NeedIconInstance> needAffectedIconInstance;
    Ref<LocalizedText> titleLabel;
    Ref<SceneObject> emptyNotice;
    Ref<Button> backButton, upgradeCeremonyBlockerSkipButton;
    std::shared_ptr<Template> buildCardTemplate;
    std::string needProviderTitleKey = "NEEDSHORTCUT_PROVIDERS",
                needConsumerTitleKey = "NEEDSHORTCUT_CONSUMERS";

    NeedShortcutViewData currentViewData;
    bool isOpening = false;
    std::shared_ptr<const IInventory> inventory;
    std::shared_ptr<IPlayerProxy> player;
    std::shared_ptr<const IBuffController> buffController;
    Ref<WorldCity> worldCity;
    // An id and not a Ref, so this field keeps no card alive.
    UniqueId cardBeingUpgraded;
    // Empty is a state of its own, distinct from a time of 0.
    std::optional<double> celebrationEnd;
    CoveredTap coveredTap;
};

}  // namespace Velmora
