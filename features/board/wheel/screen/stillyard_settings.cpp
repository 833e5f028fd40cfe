#include "features/board/wheel/screen/stillyard_settings.h"

#include "engine/animation/curve_text.h"

namespace Velmora {

TimeFormatter::Keys StillyardSettings::KeysOf(const std::string& stem) {
    return {stem + "_DAYS_HOURS", stem + "_HOURS_MINUTES", stem + "_MINUTES_SECONDS", stem + "_SECONDS"};
}

void StillyardSettings::LocalizationIntegration::Describe(Description& keys) {
    keys.Add("title", &LocalizationIntegration::title);
    keys.Add("daily", &LocalizationIntegration::daily);
    keys.Add("coffer", &LocalizationIntegration::coffer);
    keys.Add("claimFree", &LocalizationIntegration::claimFree);
    keys.Add("claimPaid", &LocalizationIntegration::claimPaid);
    keys.Add("claimAdTitle", &LocalizationIntegration::claimAdTitle);
    keys.Add("claimAdText", &LocalizationIntegration::claimAdText);
    keys.Add("claimReward", &LocalizationIntegration::claimReward);
    keys.Add("cardWonBanner", &LocalizationIntegration::cardWonBanner);
}

void StillyardSettings::AudioIntegration::Describe(Description& sounds) {
    sounds.Add("bgMusic", &AudioIntegration::bgMusic);
    sounds.Add("stillyardIcon", &AudioIntegration::stillyardIcon);
    sounds.Add("flipperTick", &AudioIntegration::flipperTick);
    sounds.Add("spinTheWheel", &AudioIntegration::spinTheWheel);
    sounds.Add("bonusSpinTheWheel", &AudioIntegration::bonusSpinTheWheel);
    sounds.Add("bonus", &AudioIntegration::bonus);
    sounds.Add("centerOnReward", &AudioIntegration::centerOnReward);
    sounds.Add("getBuildingCard", &AudioIntegration::getBuildingCard);
    sounds.Add("getTaxPayout", &AudioIntegration::getTaxPayout);
    sounds.Add("getOtherCard", &AudioIntegration::getOtherCard);
    sounds.Add("buttonUnavailable", &AudioIntegration::buttonUnavailable);
    sounds.Add("exit", &AudioIntegration::exit);
    sounds.Add("cashIncrement", &AudioIntegration::cashIncrement);
    sounds.Add("cardGiven", &AudioIntegration::cardGiven);
}

void StillyardSettings::Describe(Description& settings) {
    settings.Add("cameraFov", &StillyardSettings::cameraFov);
    settings.Add("cameraClipExtent", &StillyardSettings::cameraClipExtent);
    settings.Add("canvasPlaneDistance", &StillyardSettings::canvasPlaneDistance);
    settings.Add("spinSpeed", &StillyardSettings::spinSpeed);
    settings.Add("workRatio", &StillyardSettings::workRatio);
    settings.Add("carouselSize", &StillyardSettings::carouselSize);
    settings.Add("horizontalRelativeOffset", &StillyardSettings::horizontalRelativeOffset);
    settings.Add("cardAnchorRelativeOffset", &StillyardSettings::cardAnchorRelativeOffset);
    settings.Add("cardAnchorRelativeCompensation", &StillyardSettings::cardAnchorRelativeCompensation);
    settings.Add("cardSelectRelativeError", &StillyardSettings::cardSelectRelativeError);
    settings.Add("rotationVisibilityCosCurve", &StillyardSettings::rotationVisibilityCosCurve);
    settings.Add("rotationPositionCurveSin01", &StillyardSettings::rotationPositionCurveSin01);
    settings.Add("rotationScaleCosCurve", &StillyardSettings::rotationScaleCosCurve);
    settings.Add("rotationRotationCurveSin01", &StillyardSettings::rotationRotationCurveSin01);
    settings.Add("rotationOverlayCosCurve", &StillyardSettings::rotationOverlayCosCurve);
    settings.Add("speedLineFadeoutCurve", &StillyardSettings::speedLineFadeoutCurve);
    settings.Add("cardCenteringCurve", &StillyardSettings::cardCenteringCurve);
    settings.Add("flipperRelativeReleasePoint", &StillyardSettings::flipperRelativeReleasePoint);
    settings.Add("flipperRelativeFlipAnticipation", &StillyardSettings::flipperRelativeFlipAnticipation);
    settings.Add("flipperAnchorRelativeOffset", &StillyardSettings::flipperAnchorRelativeOffset);
    settings.Add("flyingPropSettings", &StillyardSettings::flyingPropSettings);
    settings.Add("localization", &StillyardSettings::localization);
    settings.Add("audio", &StillyardSettings::audio);
}

}  // namespace Velmora
