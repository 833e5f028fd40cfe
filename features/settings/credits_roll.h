/*
 * Declares the rolling credits and the single line they are made of. CreditsRoll owns the receiver
 * for drags, the entities and the place where building has got to; lines are copies of one of
 * three originals and are filled from a credit.
 */
#pragma once

#include "core/messaging/communicator_behaviour.h"
#include "engine/animation/tween.h"
#include "messages/entities.h"

namespace Velmora {

class Button;
class CanvasGroup;
class CreditModule;
class CreditsRollInputReceiver;
class LocalizedText;
class UiRect;

// Its template has the texts that its style needs: none for a space.
class CreditsLine : public Component {
public:
    void Fill(const CreditModule& module);
    static void Describe(Description& line);

private:
    Ref<LocalizedText> titleText, firstName, lastName;
};

// Scrolls the credits upwards. A drag holds it up for a moment.
class CreditsRoll : public CommunicatorBehaviour {
public:
    CreditsRoll();
    ~CreditsRoll() override;

    void Show();
    void Hide();

    void OnCreated() override;
    void OnUpdate() override;
    // The end of a fade-out calls back into this object, so it must not outlive it.
    void OnDestroyed() override { fade.Kill(); }
    static void Describe(Description& roll);

private:
    void BuildLine();
    void Advance();

    Ref<CanvasGroup> mainGroup;
    Ref<Button> closeButton;
    Ref<UiRect> rollingsTransform;
    Ref<SceneObject> headerLine, spaceLine, creditLine;
    // These values up to elementHeight are defaults; all but maximumScrollValue, which grows as
    // lines are built, are listed in Describe.
    float fadeDuration = 0.4f;
    float scrollSpeed = 70;
    float manualScrollDamping = 0.4f;
    float pauseDuration = 2, pauseFade = 0.4f;
    float minimumScrollValue = 0, maximumScrollValue = 0;
    float elementHeight = 100;

    std::unique_ptr<CreditsRollInputReceiver> receiver;
    std::vector<GameEntityPtr> credits;
    bool hasAsked = false;
    // Both the number of lines built and the index of the next credit.
    std::size_t lineCount = 0;
    // Goes negative, as lines are added downwards.
    float nextLineY = 0;
    float pauseTimer = -1;
    Sequence fade;
};

}  // namespace Velmora
