/*
 * Keeps the level number and the experience gauge in step with the player's wallet. The proxy is
 * requested on creation, and its answer sets the gauge without animation and subscribes to balance
 * changes. A gain then plays a sequence of fills, one for each level it touches, with a roll-over
 * between them. What is visible is stored apart from the target, so a gain that interrupts another
 * goes on from where the gauge stands.
 */
#include "screens/level_up/player_level_controller.h"

#include "core/ids/consts_filter.h"
#include "engine/animation/movement.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/control.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "messages/currency.h"
#include "messages/dialogs.h"
#include "messages/player.h"
#include "services/audio/audio_service.h"
#include "simulation/modules/player/player_modules.h"

namespace Velmora {

void PlayerLevelController::Describe(Description& gauge) {
    using Self = PlayerLevelController;
    gauge.Add<&Self::playerProfileButton, &Self::levelNumberText, &Self::xpGaugeFill, &Self::gaugeFillEase,
              &Self::fullBarFillDuration, &Self::playerProfileOpen>();
}

void PlayerLevelController::SetupCommunicatorCallback() {
    On<PlayerProxyResponse>([this](const PlayerProxyResponse& response) {
        player = response.playerProxy;
        player->WalletLocked().balanceUpdated.Add(this, &PlayerLevelController::StartXPFillTweenSequence);
        // Target and visible value start out equal, so experience earned earlier isn't played as a
        // gain.
        targetXP = visibleXp = Experience();
        visibleLevel = player->Level();
        Show();
    });
}

void PlayerLevelController::OnCreated() {
    playerProfileButton->clicked.Add(this, [this] {
        AudioService::Post(playerProfileOpen);
        Send(FeatureNotImplemented{.featureUniqueId = ConstsFilter::PlayerProfile,
                                   .targetAvailability = Milestone::Alpha});
    });
    Send(PlayerProxyRequest{});
}

std::uint32_t PlayerLevelController::Experience() const {
    return static_cast<std::uint32_t>(player->WalletLocked().GetCurrencyAmount(CurrencyType::Experience));
}

// With levels ending at 100 and 250, levels 0, 1, 2 and 3 give 0, 100, 250 and 250. The repeated
// value past the last level marks that there is nothing more to fill.
std::uint32_t PlayerLevelController::Requirement(int level) const {
    const auto& levels = player->PlayerLevelDataModulesLocked();
    if (level < 1 || levels.empty()) return 0;
    return levels[std::min<std::size_t>(level, levels.size()) - 1]->GetPlayerLevelData().totalXPRequired;
}

void PlayerLevelController::Show() {
    const double from = Requirement(visibleLevel - 1), to = Requirement(visibleLevel);
    levelNumberText->SetText(std::to_string(visibleLevel));
    // Between 100 and 250, an experience of 175 fills half the gauge. Equal bounds mean the last
    // level is done, and the gauge stays full instead of dividing by zero.
    xpGaugeFill->SetFillAmount(to > from ? static_cast<float>((visibleXp - from) / (to - from)) : 1);
}

void PlayerLevelController::StartXPFillTweenSequence() {
    if (std::exchange(targetXP, Experience()) >= targetXP) return;
    fillSequence.Kill();
    fillSequence = GetTweens().NewSequence(this);
    const auto show = [this](std::uint32_t experience) {
        visibleXp = experience;
        Show();
    };
    // From what is shown: the last gain may have been cut short, before its roll-over.
    std::uint32_t start = visibleXp;
    // From 80 to 130, with levels ending at 100 and 250, the gauge fills from 80 to 100, rolls
    // over, then fills from 100 to 130. Each part covers a fifth of its level and takes a fifth of
    // the full duration. The loop's condition also keeps the divisor above zero.
    for (int level = visibleLevel; Requirement(level) > Requirement(level - 1); ++level) {
        const std::uint32_t full = Requirement(level), end = std::max(start, std::min(full, targetXP));
        const float share =
            static_cast<float>(end - start) / static_cast<float>(full - Requirement(level - 1));
        fillSequence.Append(
            GetTweens()
                .To(
                    this, [this] { return visibleXp; }, show, end, fullBarFillDuration * share)
                .SetEase(gaugeFillEase));
        // Reaching the end exactly still rolls over; only falling short of it stops here.
        if (targetXP < full) break;
        // The visible level rises when playback gets here, not while the sequence is being built,
        // so a killed sequence leaves level and experience matching.
        fillSequence.AppendCallback([this] {
            ++visibleLevel;
            Show();
        });
        start = end;
    }
}

}  // namespace Velmora
