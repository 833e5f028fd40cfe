#pragma once

#include <functional>

#include "engine/animation/tween.h"
#include "engine/scene/component.h"
#include "ui/characters/character_animation.h"

namespace Velmora {

class CanvasGroup;
class UiRect;

// The big arrow grows from the left, the host goes along, and a mask uncovers the days.
class OrvaneIntroAnimation final : public Component {
public:
    void Play(std::function<void()> onCompleted);  // from the start
    void Skip();                                   // the fades go on
    static void Describe(Description& intro);

private:
    void SetMaskValue(float hiddenWidth);
    void SetHostPosition(float x);

    Ref<UiRect> maskTransform, orvaneArrow, mrFendrakeAnchor;
    Ref<CanvasGroup> rewardsCanvasGroup, tapToClaimCanvasGroup;
    float introAnimationDuration = 1.25f, introAnimationDelay = 0.3f;
    float maskRightAnchorStartWidth = 2000, maskRightAnchorEndValue = -300;
    float arrowWidthStartValue = 550, arrowWidthEndValue = 1994.496f, arrowAnimationStartDelay = 0.25f;
    Vector2 mrFendrakeStartPos{0, 0}, mrFendrakeEndPos{1691, -512};
    float mrFendrakeAnimationStartDelay = 0.5f, tapToClaimRevealDuration = 0.15f;

    std::function<void()> onIntroAnimationCompleted;
    Sequence moves, fades;
};

// The host, who holds the calendar while he idles.
class OrvaneCharacterController final : public CharacterStateController {
public:
    void PlayIdle();
    void OnStateEnter(CharacterStates state) override;
    void SetItemInRightHand(const std::string& item) override;
    void RemoveItemInRightHand(const std::string& item) override;
    static void Describe(Description& host);

private:
    void PutCalendar(SceneObject& holder, const Vector3& position, const Vector3& angles);

    std::string idleTrigger;
    Ref<SceneObject> calendarTransform, characterHandTransform, calendarAnchor;
    Vector3 positionInHand{0, 0, 0}, rotationInHand{0, 0, 0};
};

}  // namespace Velmora
