/*
 * Switches the animator parameters of a mascot as a game starts anew, is won, is lost or goes on
 * after a result.
 */
#pragma once

#include "engine/animation/animator.h"

namespace Velmora {

// The mascot's moods, for the controller Minigames/Kit/Mascot.
namespace CharacterAnimator {

inline constexpr const char *IS_COMPLETE = "IsComplete", *IS_LOST = "IsLost", *PLAY_AGAIN = "PlayAgain";

inline void ResetCharacter(Animator& animator) {
    animator.SetBool(IS_COMPLETE, false);
    animator.SetBool(IS_LOST, false);
    animator.SetBool(PLAY_AGAIN, true);
}

// Leaves IsLost as it is, just as Lose leaves IsComplete. ResetCharacter or PlayAgain clears both,
// so one of them has to run between two results.
inline void Win(Animator& animator) {
    animator.SetBool(IS_COMPLETE, true);
    animator.SetBool(PLAY_AGAIN, false);
}

inline void Lose(Animator& animator) {
    animator.SetBool(IS_LOST, true);
    animator.SetBool(PLAY_AGAIN, false);
}

inline void PlayAgain(Animator& animator) {
    animator.SetTrigger(PLAY_AGAIN);
    animator.SetBool(IS_COMPLETE, false);
    animator.SetBool(IS_LOST, false);
}

}  // namespace CharacterAnimator

}  // namespace Velmora
