/*
 * Declares the view that presents an unlock and holds the link to its ceremony from TransitionIn
 * to DestroyView. The fields named in Describe are bound to the scene, while the link and
 * canContinue are state of the running ceremony.
 */
#pragma once

#include "screens/ceremonies/ceremony_communication.h"
#include "ui/views/base_view.h"

namespace Velmora {

class Button;
class FeatureUnlockCeremony;
class Image;
class LocalizedText;
class UiVisualInstance;

// A city, a feature or a playing piece has become available.
class FeatureUnlockCeremonyView : public BaseView {
public:
    void OnCreated() override;
    void TransitionIn() override;
    // The ceremony is completed when the view goes, not at the tap that asks to leave.
    void DestroyView() override { link.CompleteAndUnregisterCeremony(); }
    // Works like the continue button, and is likewise ignored until Show has run.
    void OnAndroidBackButtonPressed(bool) override { Continue(); }

    static void Describe(Description& view);

private:
    void OnCeremonyReceived(const FeatureUnlockCeremony& unlock);
    void ShowPicture(std::string_view library, const UniqueId& id, const std::string& sound);
    void Show(const std::string& sound);
    void Continue();

    Ref<LocalizedText> txtFeature, txtDescription, continueText;
    Ref<Image> imgUnlock;
    Ref<UiVisualInstance> tokenVisualInstance;
    Ref<Button> continueButton;
    Ref<SceneObject> celebration;
    std::string featureUnlocked, parisUnlocked, londonUnlocked, onCeremonyClose;

    CeremonyCommunicationComponent link;
    bool leadsToAchievements = false, canContinue = false;
};

}  // namespace Velmora
