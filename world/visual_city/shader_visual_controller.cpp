/*
 * Turns messages about placing, selecting and shortcuts into a count of those who want the
 * overlay, and fades the overlay when that count leaves or reaches 0. SetActivationCount decides
 * whether to fade, FadeTo starts the tween, and the tween writes each step through SetGridAlpha
 * into the renderer's global shader values. The selection keyword is a separate matter: it is only
 * switched off here.
 */
#include "world/visual_city/shader_visual_controller.h"

#include "core/constants/consts_shader.h"
#include "engine/animation/movement.h"
#include "engine/app/application.h"
#include "engine/rendering/display.h"
#include "engine/scene/field_kinds.h"
#include "messages/building_placement.h"
#include "messages/building_selection.h"
#include "messages/ceremonies.h"
#include "messages/need_shortcut.h"
#include "messages/properties.h"

namespace Velmora {

namespace {

RenderState& Look() {
    return Application::Current().Get<Display>().GetRenderer().State();
}

void SwitchSelectionOff() {
    Look().globalKeywords.Disable(ConstsShader::SHADER_SELECTION_KEYWORD);
}

}  // namespace

void ShaderVisualController::SetupCommunicatorCallback() {
    On<BuildingSelectionEnter>([this] {
        // The flag lets repeated enter messages count once, until an exit clears it.
        if (!std::exchange(hasEnteredBuildingSelection, true)) SetActivationCount(gridActivationCount + 1);
    });
    OnAny<BuildingSelectionExit, NeedShortcutViewExit>([this] {
        hasEnteredBuildingSelection = false;
        // Leaving drops the count to 0 whatever it was, so requests from placement end here too.
        SetActivationCount(0);
    });
    OnAny<BuildingPlacementEnter, NeedShortcutViewSwitchIn>(
        [this] { SetActivationCount(gridActivationCount + 1); });
    On<BuildingPlacementExit>([this] {
        hasEnteredBuildingSelection = false;
        SetActivationCount(gridActivationCount - 1);
    });
    On<NeedShortcutViewSwitchOut>([this](const NeedShortcutViewSwitchOut& message) {
        if (!message.ignoreGridActivationCount) SetActivationCount(gridActivationCount - 1);
    });
    OnAny<PropertyGridSelectionEnter, PropertyGridSelectionExit>([] { SwitchSelectionOff(); });
    On<OpenCityLevelUpView>([this] {
        SetActivationCount(gridActivationCount - 1);
        SwitchSelectionOff();
    });
}

void ShaderVisualController::OnCreated() {
    SwitchSelectionOff();
    SetGridAlpha(0);
}

void ShaderVisualController::OnDestroyed() {
    gridFadeTween.Kill();
    // The tween is killed first, as it would go on calling into this component. While the
    // application quits, the renderer is left alone.
    if (!Application::Current().IsQuitting()) SetGridAlpha(hiddenAlpha);
}

void ShaderVisualController::SetActivationCount(int count) {
    const bool wasShown = gridActivationCount > 0;
    gridActivationCount = std::max(count, 0);
    // Fades only on a change between none and some: going from 2 to 1 starts nothing, and neither
    // does -1 when the count is 0.
    if (wasShown != (count > 0)) FadeTo(wasShown ? hiddenAlpha : visibleAlpha);
}

void ShaderVisualController::FadeTo(float alpha) {
    gridFadeTween.Kill();
    // The duration shrinks to the part of the way still to go. With the defaults and an alpha of
    // 0.25, fading in takes 0.375 seconds and fading out 0.125. visibleAlpha must not be 0, since
    // it divides.
    const float shown = gridAlpha / visibleAlpha;
    gridFadeTween =
        GetTweens().To(this, &ShaderVisualController::GridAlpha, &ShaderVisualController::SetGridAlpha, alpha,
                       fadeDuration * (alpha == visibleAlpha ? 1 - shown : shown));
}

void ShaderVisualController::SetGridAlpha(float alpha) {
    gridAlpha = alpha;
    // The keyword goes off with the last bit of alpha, so the shader does no overlay work while
    // nothing is to be seen.
    Look().globalKeywords.Set(ConstsShader::SHADER_PLACEMENT_KEYWORD, alpha > 0);
    Look().globalValues.SetFloat(ConstsShader::SHADER_PLACEMENT_ALPHA, alpha);
}

void ShaderVisualController::Describe(Description& controller) {
    using Self = ShaderVisualController;
    controller.Add<&Self::fadeDuration, &Self::visibleAlpha, &Self::hiddenAlpha>();
}

}  // namespace Velmora
