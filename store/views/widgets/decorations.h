#pragma once

#include <string>
#include <vector>

#include "engine/scene/component.h"
#include "store/database/store_enums.h"

namespace Velmora {

class Animator;
class Graphic;
class Image;
class Label;

// Colours are the tables' "#RRGGBB" or "#RRGGBBAA". One that can't be read changes nothing.
void TintFromText(Graphic& graphic, const std::string& color);

namespace LabelExtensions {
// One colour; or top and bottom; or top left, top right, bottom left and bottom right.
void SetColorGradient(Label& label, const std::vector<std::string>& colors);
}  // namespace LabelExtensions

// The rays behind an item, as a field of its widget.
struct RaysHelper {
    void SetRays(FXRaysType type, const std::string& color) const;
    static void Describe(Description& rays);

    Ref<Image> image;
    Ref<SceneObject> glow;  // shown with them
    std::string normalRaysAsset = "Rays";
    std::string manyRaysAsset = "ManyRays";
};

class GameStoreBonusTag : public Component {
public:
    void SetMultiplierBonus(const std::string& text);
    static void Describe(Description& tag);

private:
    Ref<Label> bonusLabel;
};

// Keeps the looping decorations of neighbours out of step.
class PlayAnimationAtRandomStart : public Component {
public:
    void OnEnabled() override;  // hiding has put the animator back
    static void Describe(Description& player);

private:
    Ref<Animator> animator;
    std::string animationStateName;
};

// Lets a clip name its sounds: { at: 0.5, call: PostSound, with: Evt_Flip }.
class SoundCue : public Component {
public:
    void PostSound(std::string event);
    static void Describe(Description& cue);
};

}  // namespace Velmora
