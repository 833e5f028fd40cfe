#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/graphics/texture.h"
#include "messages/rewards.h"

namespace Velmora {

class BasePeepThoughtData;
class CityProblemModule;

// Screens of features that open with data, and that data as their views get it.

// --- a citizen's wish ---

struct OpenPeepThoughtDialogue : DirectMessage {
    std::shared_ptr<BasePeepThoughtData> data;
    bool isSatisfied = false;
    Sprite objectiveIcon;
};
struct ClosePeepThoughtDialogue : DirectMessage {};
struct PeepThoughtDialogueViewData {
    std::shared_ptr<BasePeepThoughtData> peepThoughtData;
    bool isSatisfied = false;
    Sprite objectiveIcon;
};

// --- a city problem ---

struct OpenCityProblemDirect : DirectMessage {
    std::shared_ptr<CityProblemModule> cityProblemModule;
    bool isComplete = false;
    std::string cityProblemPropertyLoc;  // text key of the property's name
    std::vector<Reward> rewards;
};
struct CloseCityProblemDirect : DirectMessage {};
using CityProblemViewData = OpenCityProblemDirect;

// --- mini-games ---

struct MinigameUxStateEnter : DirectMessage {};
struct MinigameUxStateExit : DirectMessage {};
struct ShowMinigameRewardsHudDirectMessage : DirectMessage {
    std::vector<Reward> rewards;
    std::vector<Reward> doubleRewards;
    bool showDoubleRewards = false;
};
using MinigameRewardHudViewData = ShowMinigameRewardsHudDirectMessage;
struct HideMinigameRewardsHudDirectMessage : DirectMessage {};
struct ForceCloseShopFromMinigameDirectMessage : DirectMessage {};
struct OnReturnFromShopDirectMessage : DirectMessage {};  // to the mini-game

}  // namespace Velmora
