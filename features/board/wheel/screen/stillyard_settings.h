#pragma once

#include "engine/animation/curve.h"
#include "ui/flights/flying_prop_animation.h"
#include "ui/text/time_formatter.h"

namespace Velmora {

// How the wheel's screen moves, reads and sounds: "<name>.settings.yaml".
struct StillyardSettings {
    struct LocalizationIntegration {
        static void Describe(Description& keys);

        std::string title = "STILLYARD_TITLE", daily = "NEXTFREECLAIM_TEXT",
                    coffer = "STILLYARD_COFFERCOUNTER", cofferGain = "CARD_GAIN";
        std::string claimFree = "FREECLAIM_BUTTON", claimPaid = "STORY_MISSION_VIEW_CLAIM";
        std::string claimAdTitle = "BONUSCLAIM_BUTTON", claimAdText = "BONUSCLAIM_BUTTON_TEXT";
        std::string claimReward = "BONUSCLAIM_BUTTON", claimTax = "BONUSCLAIM_BUTTON",
                    cardWonBanner = "WON_BANNER", cardClosedBanner = "NOT_TODAY_BANNER";
        TimeFormatter::Keys claimPaidUnavailable = KeysOf("STILLYARD_ALLREWARDSCLAIMED_ERROR");
        TimeFormatter::Keys claimAdUnavailable = KeysOf("STILLYARD_BONUSCLAIM_ERROR");
        TimeFormatter::Keys timerShortDHMS = KeysOf("NEXTFREECLAIM");
    };
    struct AudioIntegration {
        static void Describe(Description& sounds);

        std::string bgMusic, stillyardIcon, flipperTick, spinTheWheel, bonusSpinTheWheel, bonus,
            centerOnReward;
        std::string getBuildingCard, getTaxPayout, getOtherCard, buttonUnavailable, exit, cashIncrement,
            cardGiven;
    };

    static TimeFormatter::Keys KeysOf(const std::string& stem);
    static void Describe(Description& settings);

    float cameraFov = 40, cameraClipExtent = 80, canvasPlaneDistance = 100;

    float spinSpeed = 280;                  // degrees a second
    Vector2 workRatio{2436, 1125};          // the screen that the ring was laid out for
    float carouselSize = 360;               // the arc over which the cards are spread
    float horizontalRelativeOffset = 0.6f;  // the radius, as a share of half the ring's width
    float cardAnchorRelativeOffset = 0;     // the cards' pivot, from -1 at the bottom to 1 at the top
    float cardAnchorRelativeCompensation = -0.5f;
    Vector2 cardSelectRelativeError{0.1f, 4};  // by how many cards braking misses: least and most

    // Of the cosine of a card's angle, or of the magnitude of its sine.
    Curve rotationVisibilityCosCurve = Curve::Linear(-1, -0.2f, 1, 1);  // shown while not negative
    Curve rotationPositionCurveSin01 = Curve::Linear(-1, -1, 1, 1);
    Curve rotationScaleCosCurve = Curve::Linear(0, 0.5f, 1, 1.3f);
    Curve rotationRotationCurveSin01 = Curve::Linear(0, 0, 1, 0.5f);
    Curve rotationOverlayCosCurve = Curve::Linear(0, 0, 1, 1);

    Curve speedLineFadeoutCurve = Curve::Linear(0.2f, 0, 1, 1);
    Curve cardCenteringCurve = Curve::EaseInOut(0, 1, 1, 0);  // of seconds; 0 is on the card

    // Shares of the way from one card to the next.
    float flipperRelativeReleasePoint = 0.2f, flipperRelativeFlipAnticipation = 0.02f;
    float flipperAnchorRelativeOffset = 0;

    FlyingPropAnimationSetup flyingPropSettings;
    LocalizationIntegration localization;
    AudioIntegration audio;
};

}  // namespace Velmora
