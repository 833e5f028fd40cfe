#pragma once

#include "screens/ceremonies/ceremony_communication.h"
#include "ui/views/base_view.h"
#include "ui/views/pending_answers.h"

namespace Velmora {

class Button;
class Image;
class LocalizedText;
class UiRect;

// What the cards before and after an episode share: the host with a speech bubble, and the city's logo.
class NarrativeCardView : public BaseCommunicatorView {
public:
    void OnCreated() override;
    void OnAndroidBackButtonPressed(bool isTutorialRunning) override;
    static void Describe(Description& view);

protected:
    static constexpr float TWEEN_DURATION = 0.5f;

    virtual void Continue() = 0;
    void ShowEpisode(const UniqueId& episode, std::string_view descriptionSuffix);
    void LoadCityLogo(std::function<void()> onShown);
    void BringInCharacter();

    Ref<Button> continueButton;
    PendingAnswers answers{*this};

private:
    Ref<LocalizedText> narrativeTitle, narrativeDescription;
    Ref<Image> narrativeLogo;
    Ref<UiRect> characterTransform;
    Ref<SceneObject> speechBubble;
    Vector2 characterRestPosition{0, 0};
};

// The title card of an episode, which leads on to its mission.
class NarrativeIntroView : public NarrativeCardView {
public:
    void OnCreated() override;
    void TransitionIn() override;
    static void Describe(Description& view);

private:
    void Continue() override;

    Ref<LocalizedText> partCount, tapToContinueText;
    float tapToContinueLoopDuration = 2;
    std::string tapToContinue;  // a sound
    bool hasEpisode = false;
};

// The end of an episode.
class NarrativeOutroCeremonyView : public NarrativeCardView {
public:
    void OnCreated() override;
    void TransitionIn() override;
    void TransitionOut(ViewActionComplete onOutComplete) override;
    static void Describe(Description& view);

private:
    void Continue() override;
    void Animate();

    Ref<UiRect> narrativeLogocontainerTransform;
    Ref<SceneObject> completedText;
    float centralLogoApparitionDuration = 1.5f;
    CeremonyCommunicationComponent link;
};

}  // namespace Velmora
