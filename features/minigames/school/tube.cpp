/*
 * Shows one tube's data as liquid and cork, and moves its glass for selection, refusal and
 * pouring. The anchor's resting position is read once at creation, and later moves are measured
 * from it. The anchor can be lent to another parent for a pour and is taken back by ResetTube.
 */
#include "features/minigames/school/tube.h"

#include "engine/animation/object_tweens.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/control.h"
#include "features/minigames/school/tube_liquid.h"

namespace Velmora {

void Tube::OnCreated() {
    referenceLocalPosition = tubeAnchor->GetTransform().LocalPosition();
    button->clicked.Add(this, [this] { onClicked(); });
}

Vector3 Tube::MouthPosition() const {
    // Worked out from the tube's own transform, so the answer is the same while the glass is
    // raised or lent.
    return GetTransform().PointToWorld(referenceLocalPosition);
}

void Tube::UpdateColor(const TubeData& data, const ColorSettings& colors) {
    TubeLiquid::Layers layers;
    for (int i = 0; i < TubeData::SECTION_MAX; ++i) layers[i] = colors.ColorOf(data[i]);
    liquid->SetLayers(layers);
}

void Tube::SetTubeLiquid(const TubeData& data, const ColorSettings& colors) {
    // Kept until the next call, so during a pour it still tells the state before it.
    currentTubeData = data;
    UpdateColor(data, colors);
    liquid->SetFill(static_cast<float>(data.GetNumberOfSectionsFilled()));

    // Read before the cork is switched, so that it pops up just when a tube becomes complete and
    // not on each refresh.
    const bool wasCorked = cork->IsActiveSelf();
    cork->SetActive(data.FilledWithSameColor());
    if (wasCorked || !cork->IsActiveSelf()) return;
    cork->GetTransform().SetLocalScale(Vector3(0.2f));
    ScaleTo(*cork, Vector3(1), 0.3f).SetEase(Ease::OutBack);
}

void Tube::MoveAnchor(const Vector3& position) {
    // A quick second touch would otherwise leave two tweens pulling at the same position.
    moving.Kill();
    moving = MoveLocallyTo(*tubeAnchor, position, 0.12f).SetEase(Ease::OutQuad);
}

void Tube::SetAsSelected() {
    MoveAnchor(referenceLocalPosition + tubeSelectedDisplacement);
    liquid->Slosh(220);
}

void Tube::SetAsUnselected() {
    MoveAnchor(referenceLocalPosition);
    liquid->Slosh(-140);
}

void Tube::ResetTube() {
    LendAnchorTo(Object());
    // Set after the anchor is back under this tube, as a local position counts from the parent.
    tubeAnchor->GetTransform().SetLocalPosition(referenceLocalPosition);
    tubeAnchor->GetTransform().SetLocalScale(Vector3(1));
}

void Tube::LendAnchorTo(SceneObject& parent) {
    moving.Kill();
    shaking.Kill();
    tubeAnchor->GetTransform().SetLocalRotation(NoRotation);
    tubeAnchor->SetParent(&parent);
}

void Tube::Shake() {
    shaking.Kill();
    // A shake cut short leaves the glass tilted, and the next one would start from there.
    tubeAnchor->GetTransform().SetLocalRotation(NoRotation);
    shaking = ShakeRotation(*tubeAnchor, {0, 0, 4}, 0.3f, 14);
    liquid->Slosh(260);
}

void Tube::Describe(Description& tube) {
    using Self = Tube;
    tube.Add<&Self::button, &Self::liquid, &Self::tubeAnchor, &Self::cork, &Self::tubeSelectedDisplacement>();
}

}  // namespace Velmora
