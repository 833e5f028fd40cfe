/*
 * Offers a card's parts as small named switches on top of one CardLook. Nearly all of them end in
 * Change(), which writes a field of the look, or in Force(), which makes an entry that overrules
 * the state; both lead to Draw(). Since the look is the only memory, a switch also acts on what
 * earlier ones left there. Some switches read the forced LevelUpgrade and Level entries at the
 * moment of the call, so set those first.
 */
#pragma once

#include "screens/cards/card_look.h"
#include "ui/widgets/small_widgets.h"

namespace Velmora {

// Single changes of the card that is shown, by name and in any order. They hold until another look is shown.
class CardSwitches {
public:
    enum class VisualMode { None, Building, Property };

    // --- its state, and what overrules that; Auto leaves it to the state ---
    CardVisualState VisualState() const { return look.state; }
    bool IsUpgradeToken() const { return look.IsToken(); }
    void SetVisualState(CardVisualState state);
    // After this, SetVisualState() takes any real state as a change and draws, even the one the
    // card had before.
    void ResetCardVisualState() { look.state = CardVisualState::Nothing; }  // draws nothing
    void UpdateSaturation() { Draw(); }
    // For when it is locked. The level is the text's item, unless it is 0.
    void SetLockedCardDescriptionText(const std::string& key, int cityLevelRequirement);
    void ForceGreyscaleFeature(OptionToggle option) { Force(CardFeature::Greyscale, option); }
    void ForceNewBanner(OptionToggle option) { Force(CardFeature::NewBanner, option); }
    void ShowCardLevelFeature(OptionToggle option) { Force(CardFeature::Level, option); }
    void ShowCardLevelUpgradeFeature(OptionToggle option) { Force(CardFeature::LevelUpgrade, option); }

    // --- what it is the card of ---
    bool SetCardId(const UniqueId& id);  // false when it has this id already
    void ApplyCardType(const UniqueId& type);
    void SetCardVisualMode(VisualMode mode);
    void SetCardVisual(const UniqueId& id) { Change(look.picture, id); }
    void HideVisualInstance() { SetCardVisual(UniqueId::Empty); }
    void SetCardNameText(const std::string& key) { Change(look.nameKey, key); }
    // This and the next method write the same field, so the later call decides the colours of both
    // banner and background.
    void SetBannerColorByUniqueId(const UniqueId& id) { SetColors(id); }
    void SetBackgroundColorRampByUniqueId(const UniqueId& id) { SetColors(id); }
    // The entry overrules the state, so the image also appears on a token, which usually goes
    // without it.
    void ShowPropertyCardImage() { Force(CardFeature::PropertyImage, true); }
    void HidePropertyCardImage() { Force(CardFeature::PropertyImage, false); }
    void SetCardIconByType(const UniqueId& type) { Change(look.icon, type); }
    void ShowCardIcon() { Force(CardFeature::Icon, true); }
    void HideCardIcon() { Force(CardFeature::Icon, false); }
    void RefreshCardIconColor() { Draw(); }

    // --- its medal and its marks ---
    void SetCurrentLevel(int level) { Change(look.level, level); }
    // Changes the look's own wish and leaves an entry made by ShowCardLevelFeature() in place.
    void ShowCardLevel() { Change(look.showsLevel, true); }
    void HideCardLevel() { Change(look.showsLevel, false); }
    // Stores true unless LevelUpgrade is forced off, in which case it stores false. The result
    // isn't updated when LevelUpgrade changes later.
    void EnableLevelUpgradeText() { Force(CardFeature::LevelGain, !IsOff(CardFeature::LevelUpgrade)); }
    // The mirror image: with LevelUpgrade forced on, this call stores true, and the text stays.
    void DisableLevelUpgradeText() { Force(CardFeature::LevelGain, IsOn(CardFeature::LevelUpgrade)); }
    void SetCardLevelBanner() { SetCardLevelBanner(look.state); }
    void SetCardLevelBanner(CardVisualState state) { Change(look.medal, state); }
    // Status background and level banner share the medal field, so setting one sets the other.
    void SetCardStatusBackground() { SetCardLevelBanner(); }
    void SetCardStatusBackground(CardVisualState state) { SetCardLevelBanner(state); }
    void SetPropertyFindItIcon() { Force(CardFeature::FindItIcon, true); }
    bool IsBannerAllowedOn() const;
    bool IsBannerAllowedOff() const;
    void ShowBannerBackground() { Force(CardFeature::Banner, IsBannerAllowedOn()); }
    // Stores false, unless both LevelUpgrade and Level are forced on; then the background is kept.
    void HideBannerBackground() { Force(CardFeature::Banner, !IsBannerAllowedOff()); }
    void ShowTokenBannerBackground() { Force(CardFeature::TokenBanner, true); }
    void HideTokenBannerBackground() { Force(CardFeature::TokenBanner, false); }
    void HideStatusComponent() { Force(CardFeature::Status, false); }
    void ShowTierStars(int tier) { Change(look.stars, tier); }
    void HideTierStars() { Change(look.stars, 0); }
    // An entry from ForceNewBanner() wins over this value when CardUI::Draw() decides on the
    // banner.
    void ShowNewBanner() { Change(look.isNew, true); }
    void HideNewBanner() { Change(look.isNew, false); }
    void ShowBuildingLocator() { Change(look.showsLocator, true); }
    void HideBuildingLocator() { Change(look.showsLocator, false); }

    // --- the area below its name ---
    void HideStatComponent() { Force(CardFeature::Stats, false); }
    void ShowCardStatComponentBackground() { Force(CardFeature::StatBackground, true); }
    void HideCardStatComponentBackground() { Force(CardFeature::StatBackground, false); }
    void SetBackgroundOpacity(float opacity);
    // Set the title after the methods that show a gain or a time, since those write their own.
    void SetTitle(const std::string& key) { Change(look.figure.titleKey, key); }
    void HideTitle() { SetTitle(""); }

    // --- the figure there: a new one takes the place of the former, and only the one that is shown can be hidden ---
    CardFigure::Kind ShownFigure() const { return look.figure.kind; }
    void ShowFigure(CardFigure figure);
    // Leaves the title alone, so a card that showed something else before needs SetTitle() as
    // well.
    void ShowRent(std::uint64_t rent) { ShowAmount(Kind::Rent, std::to_string(rent)); }
    void ShowRentUpgrade(std::uint64_t gain) { ShowGain(Kind::Rent, std::to_string(gain)); }
    // Hides the rent whether it is plain or a gain, while HideRentUpgrade() leaves a plain one
    // standing.
    void HideRent() { Hide(Kind::Rent); }
    void HideRentUpgrade() { HideGain(Kind::Rent); }
    void ShowWealth(std::uint64_t wealth) { ShowAmount(Kind::Wealth, std::to_string(wealth)); }
    void ShowWealthUpgrade(std::uint64_t gain) { ShowGain(Kind::Wealth, std::to_string(gain)); }
    void HideWealth() { Hide(Kind::Wealth); }
    void HideWealthUpgrade() { HideGain(Kind::Wealth); }
    // Changes the kind alone. The list comes from SetNeeds() or SetNeedsUpgrade(), which in turn
    // don't change the kind.
    void ShowNeeds() { Change(look.figure.kind, Kind::Needs); }
    void HideNeeds() { Hide(Kind::Needs); }
    void SetNeeds(std::vector<NeedDependency> needs, int level);  // they show when the needs are the figure
    void SetNeedsUpgrade(std::vector<NeedDependency> needs, int level);
    void SwapWealthForNeed();
    void SwapNeedForWealth();
    // The amount is one text shared by the kinds, so the number of the former figure stays until
    // SetBoostAmount() replaces it.
    void ShowBoost() { Change(look.figure.kind, Kind::Boost); }
    void HideBoost() { Hide(Kind::Boost); }
    void SetBoostAmount(int boost) { ShowAmount(Kind::Boost, std::to_string(boost)); }
    void ShowBoostUpgrade(int boost) { ShowGain(Kind::Boost, std::to_string(boost)); }
    void HideBoostUpgrade() { HideGain(Kind::Boost); }
    void ShowMaxRent() { Change(look.figure.kind, Kind::MaxRent); }
    void HideMaxRent() { Hide(Kind::MaxRent); }
    void SetMaxRentAmount(std::uint64_t rent) { ShowAmount(Kind::MaxRent, std::to_string(rent)); }
    void ShowRentBonus() { Change(look.figure.kind, Kind::RentBonus); }
    void HideRentBonus() { Hide(Kind::RentBonus); }
    // Takes a share and shows it as percent: 0.25 becomes 25.
    void SetRentBonusAmount(float share) { ShowAmount(Kind::RentBonus, Format("{0}", share * 100)); }
    void ShowRentBonusUpgrade(float share) { ShowGain(Kind::RentBonus, Format("{0}", share * 100)); }
    void HideRentBonusUpgrade() { HideGain(Kind::RentBonus); }
    void SetRentPerHour(std::uint64_t) {}  // cards have no room for it
    void ShowProductionTime(float minutes) { ShowTime(minutes, false); }
    void ShowProductionTimeDifference(float minutes) { ShowTime(minutes, true); }
    void HideProductionTime() { Hide(Kind::FillTime); }

    // --- what a token shows there ---
    void ShowUpgradeToken() { SetVisualState(CardVisualState::UpgradeToken); }
    void SetAsCardBuildingUpgradeToken() { BecomeToken(CardLook::Body::Building); }
    void SetAsCardPropertyUpgradeToken() { BecomeToken(CardLook::Body::Lot); }
    void SetAsCardRailroadUtilityUpgradeToken() { BecomeToken(CardLook::Body::Service); }
    void ShowBuildingCardUpgradeToken() { Force(CardFeature::BuildingToken, true); }
    void HideBuildingCardUpgradeToken() { Force(CardFeature::BuildingToken, false); }
    void ShowPropertyCardUpgradeToken() {
        // Goes by LevelUpgrade as EnableLevelUpgradeText() does: forced off there, the token is
        // stored as hidden.
        Force(CardFeature::PropertyToken, !IsOff(CardFeature::LevelUpgrade));
    }
    void HidePropertyCardUpgradeToken() {
        Force(CardFeature::PropertyToken, IsOn(CardFeature::LevelUpgrade));
    }
    void RefreshBuildingCardUpgradeToken() { Draw(); }
    void RefreshPropertyCardUpgradeToken() { Draw(); }
    void ShowRailroadUtilityCardUpgradeToken() { Force(CardFeature::RailroadUtilityToken, true); }
    void HideRailroadUtilityCardUpgradeToken() { Force(CardFeature::RailroadUtilityToken, false); }

protected:
    using Kind = CardFigure::Kind;

    // Called after a change is complete. An override should draw from the whole look, as it isn't
    // told which part has changed.
    virtual void Draw() = 0;

    // Starts at Nothing, because with the usual Purchased a first SetVisualState(Purchased) would
    // count as no change and draw nothing.
    CardLook look{.state = CardVisualState::Nothing};

private:
    // type_identity_t keeps the value out of the deduction: T comes from the field, and the value
    // is converted to it. An equal value returns early and saves a redraw.
    template <class T>
    void Change(T& part, std::type_identity_t<T> value) {
        if (part == value) return;
        part = std::move(value);
        Draw();
    }
    void Force(CardFeature feature, bool isShown);
    void Force(CardFeature feature, OptionToggle option);
    // A feature without an entry is neither on nor off: this asks with false as the usual value,
    // IsOff() with true, so just a forced entry can make either of them true.
    bool IsOn(CardFeature feature) const { return look.Has(feature, false); }
    bool IsOff(CardFeature feature) const { return !look.Has(feature, true); }

    void SetColors(const UniqueId& id);
    void ShowAmount(Kind kind, std::string amount);
    void ShowGain(Kind kind, std::string amount);
    void ShowTime(float minutes, bool isGain);
    void Hide(Kind kind);
    void HideGain(Kind kind);
    void BecomeToken(CardLook::Body body);
};

}  // namespace Velmora
