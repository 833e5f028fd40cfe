#pragma once

#include <functional>
#include <memory>

#include "engine/ui/pointer_events.h"
#include "features/tutorials/tutorial_messages.h"
#include "messages/ui_unique_id_type.h"
#include "ui/characters/character_animation.h"

namespace Velmora {

class Button;
class LocalizedText;
class StageImage;
class Template;
class TutorialAnchorController;

// Directs the host, who lives in a StageImage and is made anew whenever that is shown.
class TutorialCharacterAnimator : public CharacterStateController {
public:
    void Show(bool isShown);
    void PlaySpeakAnimation();
    void PlayExitAnimation(std::function<void()> finished);  // calls back at once while the host is hidden

    void OnStateExit(CharacterStates state) override;
    void OnUpdate() override;
    static void Describe(Description& animator);

private:
    void FinishExit();

    Ref<StageImage> image;
    int speakAnimationCount = 2;
    std::function<void()> onExitAnimationFinished;
};

// The host with his bubble and its buttons. Whoever taps him means nothing that lies behind him.
class TutorialPopupUI : public Component, public ClickHandler {
public:
    void OnClick(PointerEvent& event) override;
    void Configure(const TutorialLayoutComponents& layout);
    void PlayExitAnimation(std::function<void()> finished);
    TutorialCharacterAnimator& Character() const { return *tutorialCharacterAnimator; }
    SceneObject& ContinueButton() const;
    SceneObject& SkipButton() const;
    void Continue();

    void OnCreated() override;
    static void Describe(Description& popup);

private:
    void Skip();
    void PutBubble(const UniqueId& position);

    Ref<LocalizedText> txtTutorial;
    Ref<Button> btnContinue, btnClose, btnSkip;
    Ref<SceneObject> nameTag, tail, tailBelow;
    Ref<TutorialCharacterAnimator> tutorialCharacterAnimator;
    float verticalPadding = 20, minimumWindowHeight = 164, maximumWindowHeight = 350;
};

// Lies over the game while the host talks. A tap on the very button that an arrow points at presses that as well, and so does
// one on anything that costs nothing: a coin, a button of the HUD, a building, a lot of the auction house.
class TutorialVeil : public Component, public ClickHandler {
public:
    void OnClick(PointerEvent& event) override;

private:
    void TapWhatLiesBehind(PointerEvent& event) const;
};

// Holds the popup, and behind one that has a continue button a veil on which a tap continues as well.
class TutorialPopupView : public Component {
public:
    void Setup(const TutorialLayoutComponents& layout);
    void MakeRoom(bool isShown);  // hides what the host stands on, or gives it back
    void ClosePopup(bool closeInstant, std::function<void()> onPopupClose);
    TutorialPopupUI& Popup() const { return *tutorialPopupInstance; }

    void OnCreated() override;
    void OnDestroyed() override;
    static void Describe(Description& view);

private:
    float CoveredShare() const;  // of the screen, from its upper edge

    std::shared_ptr<Template> tutorialPopupBlueprint;
    Ref<Button> veil;
    Ref<TutorialAnchorController> tutorialAnchorController;
    Ref<TutorialPopupUI> tutorialPopupInstance;
    UniqueId position;
    std::vector<UIUniqueIdType> hidden;
};

}  // namespace Velmora
