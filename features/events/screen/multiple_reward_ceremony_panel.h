#pragma once

#include "engine/graphics/texture.h"
#include "engine/routine/routine.h"
#include "engine/scene/component.h"
#include "messages/rewards.h"
#include "services/audio/audio_service.h"
#include "simulation/entities/reward_kind.h"

namespace Velmora {

class CurrencyWidget;
class IPlayerProxy;
class Image;
class LocalizedText;
class RewardItem;
class UiRect;

// Shows the prize of a rank, opens it, and lets the rewards fly to their counters. Then it closes the leaderboard.
class MultipleRewardCeremonyPanel : public Component {
public:
    // Shares of the screen.
    static constexpr float WIDGET_SLIDE_DISTANCE = 0.15f, VAULT_SLIDE_DISTANCE = 0.8f;
    static constexpr float REWARD_HORIZONTAL_SLIDE_DISTANCE = 0.25f, REWARD_VERTICAL_SLIDE_DISTANCE = 0.25f;

    // Once. The wallet is expected to hold the rewards already.
    void Initialize(int rank, const std::vector<Reward>& rewards, std::shared_ptr<IPlayerProxy> player,
                    AudioEventReference backgroundMusic);

    static void Describe(Description& panel);

private:
    struct Widget {
        RewardType type = RewardType::None;
        Ref<RewardItem> item;
        Ref<UiRect> destination;  // packs have none: they are opened afterwards

        static void Describe(Description& widget);
    };

    void ShowRewards(const std::vector<Reward>& rewards, std::shared_ptr<IPlayerProxy> player);
    void ShowRank(int rank);
    Routine Play(AudioEventReference backgroundMusic);
    void SlideIn();
    void Reveal();
    void Bestow();

    Ref<CurrencyWidget> currencyWidget;
    std::vector<Widget> widgets;
    std::vector<Sprite> vaultSprites;
    Sprite pouchSprite;
    Ref<Image> centralVaultImage;
    Ref<LocalizedText> rewardTierText, playerPositionText;
    Ref<SceneObject> dummyAirportButton, dummyGatchaButton, confetti;
    std::string rewardsReveal = "Evt_Whoosh", rewardsOpen = "Evt_Fanfare";
    float ceremonyStartDelay = 1, peripheralElementsSlidingDuration = 1;
    float rewardsRevealDuration = 1, bestowRewardsDuration = 1.5f;

    int numberOfPacks = 0;
};

}  // namespace Velmora
