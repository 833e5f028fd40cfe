#pragma once

#include "engine/animation/tween.h"
#include "screens/ceremonies/ceremony_communication.h"
#include "ui/views/base_view.h"

namespace Velmora {

class CanvasGroup;
class LocalizedText;
class PropertyPurchasePanel;
class PropertyUnlockCeremony;
class PropertyUpgradePanel;
class StageImage;
class UiRect;
class VisualProperty;

// The camera flies to a lot that was bought or upgraded; fireworks, and a panel with what it brings. It only shows:
// the city and the missions were told when the ceremony was queued.
class PropertyUnlockCeremonyView : public BaseCommunicatorView {
public:
    static constexpr float FLYING_WEALTH_MAX_DURATION = 5;

    void TriggerFlyingVisual();

    void TransitionIn() override;
    void DestroyView() override;
    void OnAndroidBackButtonPressed(bool) override;

    static void Describe(Description& view);

private:
    void SetupCommunicatorCallback() override;
    void OnCeremonyReceived();
    void FlyTo(const Ref<VisualProperty>& lot);
    void WelcomeTo(const VisualProperty& lot) const;
    void OnFocusFinished();
    const std::string& TitleKey() const;
    void ShowPanel();
    void ForceClose();
    void CloseView();
    void UncoverLot() const;
    const PropertyUnlockCeremony& Ceremony() const;
    std::uint64_t WealthGained() const;

    Ref<CanvasGroup> topBarCanvasGroup;
    Ref<SceneObject> mainUIObject;
    Ref<PropertyPurchasePanel> purchasePanel;
    Ref<PropertyUpgradePanel> upgradePanel;
    Ref<LocalizedText> titleText, propertyNameText, propertyLevelText;
    std::string propertyPurchasedKey, propertyGivenKey, propertyUpgradedKey, open;
    bool alignWithTarget = true;
    int yawDegrees = 0;
    float delayBeforeCameraTransition = 0.75f;
    Ref<StageImage> character;
    Ref<UiRect> flyingVfxAnchor;

    CeremonyCommunicationComponent link;
    Ref<VisualProperty> visualProperty;
    bool focusFinished = false, forceCloseView = false, isClosing = false;
};

}  // namespace Velmora
