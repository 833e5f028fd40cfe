#pragma once

namespace Velmora {

// Where a card is shown.
enum class CardContext {
    Inventory,
    AuctionHouseDefault,
    AuctionHousePropertyFirstPurchase,
    CardPackOpeningCeremony,
    CardPackOpeningCeremonyUpgrade,
    CardUpgradeCeremony,
    CityLevelUpCeremony,
    Shop,
    LockedLandmark,
    CityLevelReward,
    StillyardWinnable,
    StillyardWon,
    BigCard
};

// What it looks like there.
enum class CardVisualState {
    Nothing,
    Locked,  // grey, and says what is missing
    FindMe,  // unlocked, but the player has none
    Purchased,
    Upgrade,       // glows, and shows what the next level brings
    UpgradeToken,  // a further copy, which counts towards an upgrade
    LockedLandmark
};

}  // namespace Velmora
