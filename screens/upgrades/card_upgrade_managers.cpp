/*
 * Connects card upgrades to the in-place ceremony. Both managers fetch a CardUpgradeCeremony, play
 * the shared timeline and write to the card's face as its signals arrive, the old level first and
 * the new one later. The building manager works out its figures for a given level, while the
 * property manager lets the card configure itself anew.
 */
#include "screens/upgrades/card_upgrade_managers.h"

#include "screens/cards/build_menu_card.h"
#include "screens/cards/card_ui.h"
#include "screens/cards/game_menu_card.h"
#include "screens/ceremonies/upgrade_ceremonies.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/building/building_module.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/modules/needs/production_modules.h"

namespace Velmora {

namespace {

// The object must carry a GameMenuCard, since the result is dereferenced untested.
GameMenuCard& CardOf(const Component& manager) {
    return *manager.Object().Get<GameMenuCard>();
}

}  // namespace

void UpgradeCeremonyBuildCardManager::InitializeCommunicationComponent() {
    FetchCeremony<CardUpgradeCeremony>([this](const auto& data) { StartCeremony(data); });
}

bool UpgradeCeremonyBuildCardManager::StartCeremony(const CardUpgradeCeremonyData& data) {
    if (!IsActiveAndEnabled()) return false;
    // Stored first because ShowFigures reads it; Play in turn sets levelPreUpgrade, which the call
    // after it needs.
    building = data.entity;
    Play(data, data.wealthValue);
    ShowFigures(levelPreUpgrade);
    if (const auto card = Object().Get<BuildMenuCard>()) card->LandBuildingAnew();
    return true;
}

void UpgradeCeremonyBuildCardManager::ShowLevel(int level) {
    CardOf(*this).GetCardUI().SetCurrentLevel(level);
}

void UpgradeCeremonyBuildCardManager::ShowFigures(int level) {
    CardUI& face = CardOf(*this).GetCardUI();
    // A building with a boost shows nothing but the boost; others can show needs and wealth
    // together.
    if (const auto* boost = building->GetModule<ProductionBoostModule>())
        return face.SetBoostAmount(ValueForLevel(boost->Data(), level));
    if (const auto* needs = building->GetModule<INeedDependent>())
        face.SetNeeds(needs->GetNeedDependencies(), level);
    if (face.ShownFigure() == CardFigure::Kind::Wealth) {
        const int reached = building->Require<CardModule>().Level();
        // The argument counts from the level already reached: with the card at 4, the old level 3
        // asks for -1 and the new one for 0.
        face.ShowWealth(building->Require<BuildingModule>().GetWealth(level - reached));
    }
}

void UpgradeCeremonyPropertyCardManager::InitializeCommunicationComponent() {
    FetchCeremony<CardUpgradeCeremony>([this](const auto& data) { Play(data, data.experienceValue); });
}

void UpgradeCeremonyPropertyCardManager::ShowLevel(int level) {
    CardOf(*this).GetCardUI().SetCurrentLevel(level);
}

// Which figure the card shows depends on its kind, and the upgrade has long been made.
void UpgradeCeremonyPropertyCardManager::ChangeTextSignal() {
    CardOf(*this).ConfigureCard();
}

}  // namespace Velmora
