#pragma once

#include "core/messaging/communicator_behaviour.h"
#include "engine/animation/tween.h"

namespace Velmora {

class Button;
class Image;
class IPlayerProxy;
class Label;

// The player's level, and a gauge that fills with experience and rolls over. It stays full after the last level.
class PlayerLevelController : public CommunicatorBehaviour {
public:
    void OnCreated() override;
    void OnDisabled() override { fillSequence.Kill(); }

    static void Describe(Description& gauge);

private:
    void SetupCommunicatorCallback() override;
    void StartXPFillTweenSequence();
    void Show();
    std::uint32_t Experience() const;
    std::uint32_t Requirement(int level) const;  // the experience at which it ends

    Ref<Button> playerProfileButton;
    Ref<Label> levelNumberText;
    Ref<Image> xpGaugeFill;
    Ease gaugeFillEase = Ease::InQuart;
    float fullBarFillDuration = 0.75f;
    std::string playerProfileOpen;

    std::shared_ptr<IPlayerProxy> player;
    int visibleLevel = 0;
    std::uint32_t targetXP = 0, visibleXp = 0;
    Sequence fillSequence;
};

}  // namespace Velmora
