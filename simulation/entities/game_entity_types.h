/*
 * Lists the kinds of entity and gives each a printable name. The name matters beyond display,
 * because a template made from a type alone derives its id from it.
 */
#pragma once

#include <cstdint>
#include <string>

namespace Velmora {

// The kind of an entity. Several templates may share one: all settings are GameSettings.
enum class GameEntityTypes : std::int32_t {
    // Values count up from 0, so Business is 0 and Deed is 3. An entry inserted in the middle
    // shifts all later ones, which matters wherever the number itself is kept.
    Business,
    Residential,
    Decoration,
    Deed,
    Currency,
    Recipe,
    CardPack,
    Mission,
    Utility,
    Railroad,
    Property,
    GameSettings,
    PlayerLevel,
    Tutorial,
    Narrative,
    ShopItem,
    ShopFreeTimedItem,
    FeatureUnlock,
    ShopSoftCurrencyExchangeItem,
    Cities,
    ShopDailyRotationItem,
    OrvaneReward,
    CityLevel,
    ShopPageHeader,
    ShopPromoItem,
    Credits,
    Ads,
    PeepThoughtsResidentialNeeds,
    PeepThoughtsCharacter,
    Chance,
    Drummet,
    ShopTimedPromoItem,
    PeepThoughtsPropertyUpgrade,
    PeepStories,
    PeepThoughtsBusinessNeeds,
    ShopCascadePromoItem,
    OrvaneScalableReward,
    Minigames,
    TimeBasedMinigame,
    CityProblems,
    CityProblemScalableReward,
    StillyardSetup,
    StillyardCards,
    StillyardSlot,
    LoadingFlavorText,
    CityProblemsSlot,
    BotBehaviour,
    Event,
    EventBracket,
    Task,
    PlayerToken
};

// Gives the enumerator's own name. Renaming an enumerator therefore changes the ids of templates
// built from it.
std::string ToString(GameEntityTypes type);

}  // namespace Velmora
