/*
 * Declares the widgets that show racers and prizes: a board row, and a tooltip panel with its own
 * rows. The board row receives the entry and the rewards separately, because the rewards come from
 * the race and not from the entry. The widgets keep no race data, only references to scene objects
 * and the looks they choose from.
 */
#pragma once

#include "engine/graphics/texture.h"
#include "engine/scene/component.h"
#include "messages/leaderboard_entry.h"
#include "messages/rewards.h"

namespace Velmora {

class Button;
class Image;
class Label;
class LocalizedText;
class RewardItem;
class TokenVisualInstance;

// One racer: rank, token, name, rent, and what that rank wins.
class LeaderboardRow : public Component {
public:
    // Counts rewards, not positions: two still fit as text, three do not.
    static constexpr std::size_t SLOT_SUPPORTED_COUNT = 2;  // more rewards are shown as a container
    static constexpr int POSITION_WITH_OBLIGATORY_VAULT = 3;

    static std::string GetRewardTextDescription(const Reward& reward);

    void Init(const LeaderboardEntry& entry, bool isPlayer, const UniqueId& token,
              std::function<void()> openTooltipPanel);
    // The position starts from 1, and an empty list changes nothing.
    void SetRewardIcons(const std::vector<Reward>& rewards, int position);
    void ShowRewardCeremonyVisuals(bool isShown);

    static void Describe(Description& row);

private:
    void SetRank(int position);

    Ref<Label> playerName, rank, rewardLabel;
    Ref<TokenVisualInstance> tokenInstance;
    Ref<LocalizedText> rentAmount;
    Ref<Image> background, rankMedal, singleRewardImage;
    Ref<SceneObject> glow;
    Ref<Button> rewardTooltipButton;
    Color opponentColor, playerColor;
    // Its size also sets how many ranks get a medal.
    std::vector<Color> medalColors;
    // Ordered by position, best first; the last one also serves all later positions.
    std::vector<Sprite> rewardContainers;
};

// What one of the first ranks wins.
class LeaderboardTooltipRow : public Component {
public:
    // The index starts from 0 and picks the vault sprite.
    void Initialize(const std::vector<Reward>& rewards, std::size_t index);

    static void Describe(Description& row);

private:
    Ref<Image> vaultImage;
    std::vector<Sprite> vaultSprites;
    std::vector<Ref<RewardItem>> rewardSlots;
};

class LeaderboardTooltipPanel : public Component {
public:
    // The function gives the rewards of a position, from 1.
    void Initialize(const std::function<std::vector<Reward>(int)>& rewardsAt);
    void OnCloseButtonClicked();

    static void Describe(Description& panel);

private:
    // The order of the rows is the order of the positions they explain.
    std::vector<Ref<LeaderboardTooltipRow>> rows;
};

}  // namespace Velmora
