/*
 * Names the settings' fields for the Description and builds families of time keys from a common
 * stem. Fields that aren't named here have what the header gives them.
 */
#include "features/board/wheel/screen/stillyard_settings.h"

#include "engine/animation/curve_text.h"

namespace Velmora {

// The order runs from the longest span to the shortest and fills the Keys by position. The stem
// NEXTFREECLAIM gives NEXTFREECLAIM_DAYS_HOURS first and NEXTFREECLAIM_SECONDS last.
TimeFormatter::Keys StillyardSettings::KeysOf(const std::string& stem) {
    return {stem + "_DAYS_HOURS", stem + "_HOURS_MINUTES", stem + "_MINUTES_SECONDS", stem + "_SECONDS"};
}

void StillyardSettings::LocalizationIntegration::Describe(Description& keys) {
    using Self = LocalizationIntegration;
    // The three groups of time keys are left out of this list; their values come from KeysOf in
    // the header.
    keys.Add<&Self::title, &Self::daily, &Self::coffer, &Self::cofferGain, &Self::claimFree, &Self::claimPaid,
             &Self::claimAdTitle, &Self::claimAdText, &Self::claimReward, &Self::claimTax,
             &Self::cardWonBanner, &Self::cardClosedBanner>();
}

void StillyardSettings::AudioIntegration::Describe(Description& sounds) {
    using Self = AudioIntegration;
    // The sounds have no defaults in the header, so one that isn't filled in stays an empty
    // string.
    sounds.Add<&Self::bgMusic, &Self::stillyardIcon, &Self::flipperTick, &Self::spinTheWheel,
               &Self::bonusSpinTheWheel, &Self::bonus, &Self::centerOnReward, &Self::getBuildingCard,
               &Self::getTaxPayout, &Self::getOtherCard, &Self::buttonUnavailable, &Self::exit,
               &Self::cashIncrement, &Self::cardGiven>();
}

void StillyardSettings::Describe(Description& settings) {
    using Self = StillyardSettings;
    // A new setting has to be added here as well as in the header. The texts and sounds go in as
    // whole members and have a Describe of their own.
    settings.Add<&Self::cameraFov, &Self::cameraClipExtent, &Self::canvasPlaneDistance, &Self::spinSpeed,
                 &Self::workRatio, &Self::carouselSize, &Self::horizontalRelativeOffset,
                 &Self::cardAnchorRelativeOffset, &Self::cardAnchorRelativeCompensation,
                 &Self::cardSelectRelativeError, &Self::rotationVisibilityCosCurve,
                 &Self::rotationPositionCurveSin01, &Self::rotationScaleCosCurve,
                 &Self::rotationRotationCurveSin01, &Self::rotationOverlayCosCurve,
                 &Self::speedLineFadeoutCurve, &Self::cardCenteringCurve, &Self::flipperRelativeReleasePoint,
                 &Self::flipperRelativeFlipAnticipation, &Self::flipperAnchorRelativeOffset,
                 &Self::flyingPropSettings, &Self::localization, &Self::audio>();
}

}  // namespace Velmora
