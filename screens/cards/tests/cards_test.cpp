/*
 * Plays a whole game and checks cards by what can be read and seen on them. The fixture supplies
 * entities with chosen copies, takes cards from their pools and turns a card into text, either its
 * labels or its entire look. The tests go from the choice of a state through figures and reuse to
 * single switches, recycling and the signs on lots. Looks are only compared with others taken in
 * the same test, so a change of design needs no new expected values, while changed wording does.
 */
#include <gtest/gtest.h>

#include "app/testing/played_game.h"
#include "engine/base/enum.h"
#include "engine/base/format.h"
#include "engine/graphics/material.h"
#include "engine/maths/random.h"
#include "engine/ui/image.h"
#include "messages/entities.h"
#include "messages/locations.h"
#include "screens/cards/card_pools.h"
#include "screens/cards/card_ui.h"
#include "screens/cards/widgets/visibility_groups.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/building/building_module.h"
#include "simulation/modules/cards/card_module.h"
#include "ui/locations/unique_id_location_registry.h"
#include "ui/views/view_manager.h"

namespace Velmora {

namespace {

class CardsOnScreen : public testing::Test {
protected:
    // A copy of the card, apart from the player's.
    GameEntityPtr Entity(const std::string& id, int copies, bool isPurchased, bool isPlaced = false) {
        // at(0) throws when the answer is empty, so a misspelt id fails the test right here.
        const GameEntityPtr entity = game.Ask(RequestEntities({UniqueId(id)})).content.at(0);
        entity->Require<CardModule>().SetCopiesCount(copies);
        entity->Require<CardModule>().SetPurchasedStatus(isPurchased);
        if (isPlaced) entity->Require<BuildingModule>().SetBuildingInstanceCount(1);
        return entity;
    }

    template <class TPool>
    auto& Take() {
        // The card stays out of the pool until the test recycles it, so cards taken in a row are
        // different ones.
        auto& card = *TPool::Acquire();
        card.Object().SetParent(&ViewManager::Instance().MainUICanvasRectTransform().Object(), false);
        // Looks gives an empty text for an object that is switched off, and two empty looks would
        // pass as equal.
        card.Activate();
        return card;
    }

    // All that can be read on it, from back to front.
    static std::string Texts(const Component& card) {
        std::string texts;
        for (const auto& label : card.Object().GetAllBelow<Label>()) {
            // The bar goes between labels only: Bungalow, Wealth and 200 give Bungalow|Wealth|200.
            if (label->IsEnabled()) texts += (texts.empty() ? "" : "|") + label->Text();
        }
        return texts;
    }

    // All that can be seen on it.
    static std::string Looks(const SceneObject& object, const std::string& path = "", bool isGrey = false) {
        // An inactive object hides everything below it, so the walk stops here.
        if (!object.IsActiveSelf()) return "";
        // Grey passes down to the children through the parameter, but a grey part doesn't make its
        // siblings grey.
        isGrey |= object.GetRect() && object.GetRect()->IsGrey();
        std::string looks;
        for (const auto& graphic : object.GetAll<Graphic>()) {
            if (!graphic->IsEnabled()) continue;
            const Color& color = graphic->GetColor();
            looks += Format("{0}{1} {2} {3} {4} {5}", path, isGrey ? " grey" : "", color.r, color.g, color.b,
                            color.a);
            if (const auto* label = dynamic_cast<const Label*>(&*graphic)) looks += " " + label->Text();
            const auto* image = dynamic_cast<const Image*>(&*graphic);
            // Sprites from one texture share its name, so the x position tells them apart.
            if (image && image->GetSprite())
                looks +=
                    Format(" {0} at {1}", image->GetSprite().texture->Name(), image->GetSprite().position.x);
            // The ramp is known by its texture's address. That means something within one run
            // only, which is why looks are compared with each other and aren't written down.
            if (const auto& material = graphic->GetMaterial())
                looks +=
                    Format(" ramp {0}", reinterpret_cast<std::uintptr_t>(
                                            material->GetTexture(ShaderPropertyId("_ColorRampTex")).get()));
            looks += "\n";
        }
        // The root's own name stays out of the path: a child called Fill gives /Fill on whichever
        // copy of the card.
        for (const auto& child : object.Children())
            looks += Looks(*child, path + "/" + child->Name(), isGrey);
        return looks;
    }

    // gtest builds a new fixture for each test, so each one starts with a game of its own.
    PlayedGame game;
};

// Walks through every context for each entity and writes down the state as a letter, 13 in a row.
// Compare the two rows of the placed bungalow: a second copy turns the 2nd and 5th letters from P
// to T and the 3rd from P to U. A new context needs a further letter in each row, at its place in
// the enum.
TEST_F(CardsOnScreen, TheContextAndWhatThePlayerHasChooseTheState) {
    // A letter for each context, in their order: Locked, Find, Purchased, Upgrade, Token, landMark.
    const struct {
        GameEntityPtr entity;
        std::string states;
    } cases[] = {
        {Entity("AC_House_s3_Villa", 0, false), "LLLLLPFPMLLPP"},
        {Entity("AC_House_s1_Bungalow", 0, false), "FFFFFPFPMFPPP"},
        {Entity("AC_House_s1_Bungalow", 1, true), "PPPPPPPPMPPPP"},
        {Entity("AC_House_s1_Bungalow", 1, true, true), "PPPPPPPPMPTTP"},
        {Entity("AC_House_s1_Bungalow", 2, true, true), "PTUPTPPPMPTTP"},
        {Entity("AC_Property_Utility_Electricity", 0, false), "LPPPPPPTPLPPP"},
        {Entity("AC_Property_Brown_Terrain01", 0, false), "PPPPPPPTPPPPP"},
        {Entity("AC_Property_Brown_Terrain01", 1, false), "PTPPPPPTPPPPP"},
    };
    GameMenuCard &building = Take<BuildMenuCardPool>(), &property = Take<PropertyCardPool>();
    for (const auto& [entity, expected] : cases) {
        GameMenuCard& card = entity->GetModule<BuildingModule>() ? building : property;
        card.Initialize(entity, CardContext::Inventory);
        std::string states;
        for (const CardContext context : EnumValues<CardContext>()) {
            card.ChangeContext(context);
            // The letters start at 1; a state of 0 would give the dash, which no row expects.
            states += "-LFPUTM"[static_cast<int>(card.GetCardUI().VisualState())];
        }
        EXPECT_EQ(states, expected) << entity->ContentId().RawValue();
    }
}

// At level 5 the label shows one copy fewer than the card has, out of 2: with 2 copies it reads
// 1/2, with 3 it turns into Upgrade. A winnable card is drawn as if already won, so 1 copy reads
// 1/2 and 2 read Upgrade. At level 10, 2 copies bring Highest level in place of a count.
TEST_F(CardsOnScreen, AFurtherCopyPromisesAnUpgradeOnlyWhenItCompletesOne) {
    using enum CardContext;
    const struct {
        int level, copies;
        CardContext context;
        std::string texts;
    } cases[] = {
        {5, 2, CardPackOpeningCeremonyUpgrade, "Bungalow|<sprite=Cards>\u00A01/2|5|Level"},
        {5, 3, CardPackOpeningCeremonyUpgrade, "Bungalow|Upgrade|5<sprite=Upgrade>|Level"},
        {5, 1, StillyardWinnable,
         "Bungalow|<sprite=Cards>\u00A01/2|5|Level"},  // as it will be when it is won
        {5, 2, StillyardWinnable, "Bungalow|Upgrade|5<sprite=Upgrade>|Level"},
        {10, 2, CardPackOpeningCeremonyUpgrade, "Bungalow|Highest level|10|Level"},
    };
    GameMenuCard& card = Take<BuildMenuCardPool>();
    for (const auto& [level, copies, context, texts] : cases) {
        const GameEntityPtr house = Entity("AC_House_s1_Bungalow", copies, true, true);
        house->Require<CardModule>().SetLevelAndCopiesCount(level, copies);
        card.Initialize(house, context);
        EXPECT_EQ(Texts(card), texts);
    }
}

// Draws each case once and keeps its look, then recycles all the cards and draws cases at random
// on those that came back. Each look has to equal the first one of its case. A part that one look
// switches on and the next forgets to switch off shows up here even if the texts are right.
TEST_F(CardsOnScreen, AReusedCardShowsNothingOfWhatItShowedBefore) {
    using enum CardContext;
    const GameEntityPtr house = Entity("AC_House_s1_Bungalow", 2, true, true);
    const GameEntityPtr lot = Entity("AC_Property_Brown_Terrain01", 1, true);
    const GameEntityPtr utility = Entity("AC_Property_Utility_Electricity", 1, true);
    const struct {
        GameEntityPtr entity;
        CardContext context;
        std::string texts;
    } cases[] = {
        {house, Inventory, "Bungalow|Wealth|200|1|Level"},
        {house, AuctionHousePropertyFirstPurchase, "Bungalow|Wealth|+200|+1|Level"},
        {house, AuctionHouseDefault, "Bungalow|Upgrade|1<sprite=Upgrade>|Level"},
        {house, LockedLandmark, "Bungalow|Wealth|200"},
        {house, StillyardWon, "Bungalow|Upgrade"},
        {Entity("AC_House_s1_Rowhouse", 0, false), StillyardWinnable, "Rowhouse|NEW|Wealth|200|1|Level"},
        {Entity("AC_House_s3_Villa", 0, false), Inventory, "Villa|In packs from level 4|Wealth|2,000"},
        {Entity("AC_Business_s1_Bakery", 0, false), Inventory, "Bakery|In packs|Supplies|10"},
        {Entity("AC_Decoration_s1_Flowerbed", 1, true), Shop, "Flowerbed|Shop supplies|+5|1|Level"},
        {lot, BigCard, "Fisher Lane|Holds rent for|6h 0m|1|Level"},
        {lot, AuctionHouseDefault,
         "Fisher Lane|Holds rent longer|+2h 0m|Lot upgrade|1<sprite=Upgrade>|Level"},
        {Entity("AC_Property_Brown_Terrain03", 0, false), Inventory,
         "Old Harbour Steps|With a mission|Holds rent for|6h 0m"},
        {utility, BigCard, "Power Station|Rent bonus|+10%|1|Level"},
        {utility, AuctionHouseDefault, "Power Station|+2%|A larger bonus|1<sprite=Upgrade>|Level"},
    };
    const auto show = [&](GameMenuCard& card, std::size_t shown) {
        card.Initialize(cases[shown].entity, cases[shown].context);
        game.Step(5);  // its pictures come
        return Looks(card.Object());
    };
    const auto take = [&](std::size_t shown) -> GameMenuCard& {
        if (cases[shown].entity->GetModule<BuildingModule>()) return Take<BuildMenuCardPool>();
        return Take<PropertyCardPool>();
    };

    std::vector<std::string> looks;
    std::vector<GameMenuCard*> cards;
    // All cards stay taken until the loop is over, so none has to draw two cases, and no look kept
    // here can hold traces of another.
    for (std::size_t i = 0; i < std::size(cases); ++i) {
        cards.push_back(&take(i));
        looks.push_back(show(*cards.back(), i));
        EXPECT_EQ(Texts(*cards.back()), cases[i].texts);
    }
    for (GameMenuCard* card : cards) card->Recycle();

    // A fixed seed gives the same order in each run, so a failure can be repeated.
    Random random(7);
    for (int i = 0; i < 150; ++i) {
        const std::size_t shown = random.Range(0, std::ssize(cases));
        GameMenuCard& card = take(shown);
        // ASSERT ends the test at the first wrong look, before that card goes back to its pool.
        ASSERT_EQ(show(card, shown), looks[shown]) << "of " << cases[shown].texts;
        card.Recycle();
    }
}

// Each row is a change, what can be read on the card after it, and what takes it back.
TEST_F(CardsOnScreen, EachSwitchChangesWhatIsSeenAndCanBeTakenBack) {
    using enum CardVisualState;
    using enum OptionToggle;
    using VisualMode = CardUI::VisualMode;
    struct Row {
        std::function<void()> change;
        std::string texts;
        std::function<void()> back;
    };
    // Each row starts from a full redraw, so it doesn't lean on the row above. The look is taken
    // before the change, has to differ after it and has to return once the change is taken back.
    // Failures name the row by its index, counted from 0.
    const auto check = [&](GameMenuCard& menuCard, const std::vector<Row>& rows) {
        for (std::size_t i = 0; i < rows.size(); ++i) {
            menuCard.ConfigureCard();
            game.Step(5);  // its pictures come
            const std::string looks = Looks(menuCard.Object());
            rows[i].change();
            game.Step(5);
            // Where the texts stay as they were, as with the tier stars, this line alone proves
            // that the switch did something.
            EXPECT_NE(Looks(menuCard.Object()), looks) << "by change " << i;
            EXPECT_EQ(Texts(menuCard), rows[i].texts) << "after change " << i;
            rows[i].back();
            game.Step(5);
            EXPECT_EQ(Looks(menuCard.Object()), looks) << "after change " << i << " was taken back";
        }
    };

    GameMenuCard& house = Take<BuildMenuCardPool>();
    house.Initialize(Entity("AC_House_s1_Bungalow", 1, true, true), CardContext::Shop);
    CardUI& card = house.GetCardUI();
    auto& stats = *house.Object().GetBelow<CardStatComponent>(Include::Inactive);
    auto& figure = *house.Object().GetBelow<RentBonusComponent>(Include::Inactive);
    const UniqueId picture = house.Entity()->ContentId(), bakery("AC_Business_s1_Bakery");
    // The house card shows wealth by itself, so the needs to be shown on it are borrowed from a
    // bakery, whose entity isn't kept.
    const auto needs =
        Entity("AC_Business_s1_Bakery", 1, true)->GetModule<INeedDependent>()->GetNeedDependencies();
    const std::string usual = "Bungalow|Wealth|200|1|Level";
    const auto purchased = [&] { card.SetVisualState(Purchased); };
    // Together the two calls restore the heading Wealth and the figure 200; after
    // ShowRentUpgrade(7), for one, the card reads More rent and +7.
    const auto wealth = [&] { card.SwapNeedForWealth(), card.ShowWealth(200); };
    // Forced toggles outrank plain calls: with ForceNewBanner ON, HideNewBanner leaves NEW in
    // place, and with ShowCardLevelFeature OFF, ShowCardLevel brings no level back. Auto lifts the
    // force again. The rows also fix the units. Production times are minutes, so 90 reads 1h 30m
    // and a difference of 30 reads +30m 0s; a rent bonus is a share, so 0.1 reads +10% and 0.02
    // reads +2%.
    check(
        house,
        {
            {[&] { card.SetVisualState(Upgrade); }, "Bungalow|Wealth|200|+1|Level", purchased},
            {[&] { card.SetVisualState(FindMe); }, "Bungalow|In packs|Wealth|200", purchased},
            {[&] { card.SetVisualState(LockedLandmark); }, "Bungalow|Wealth|200", purchased},
            {[&] { card.SetLockedCardDescriptionText("CARD_LEVEL", 0), card.SetVisualState(Locked); },
             "Bungalow|Level|Wealth|200", purchased},
            {[&] { card.ForceGreyscaleFeature(ON); }, usual, [&] { card.ForceGreyscaleFeature(Auto); }},
            {[&] { card.ForceNewBanner(ON), card.HideNewBanner(); }, "Bungalow|NEW|Wealth|200|1|Level",
             [&] { card.ForceNewBanner(Auto); }},
            {[&] { card.ShowNewBanner(); }, "Bungalow|NEW|Wealth|200|1|Level",
             [&] { card.ForceNewBanner(OFF); }},
            {[&] { card.ShowCardLevelFeature(OFF), card.ShowCardLevel(); }, "Bungalow|Wealth|200",
             [&] { card.ShowCardLevelFeature(Auto); }},
            {[&] { card.ShowCardLevelUpgradeFeature(ON); }, "Bungalow|Upgrade|+1|Level",
             [&] { card.ShowCardLevelUpgradeFeature(Auto); }},
            {[&] { card.SetCardId(UniqueId("Business")); }, "Bungalow|Supplies|1|Level",
             [&] { card.SetCardId(UniqueId("House")); }},
            {[&] { card.SetCardVisualMode(VisualMode::None); }, usual,
             [&] { card.SetCardVisualMode(VisualMode::Building); }},
            {[&] { card.SetCardVisual(bakery); }, usual, [&] { card.SetCardVisual(picture); }},
            {[&] { card.HideVisualInstance(); }, usual, [&] { card.SetCardVisual(picture); }},
            {[&] { card.SetCardNameText("CARD_LEVEL"); }, "Level|Wealth|200|1|Level",
             [&] { house.LoadCardName(); }},
            {[&] { card.SetBackgroundColorRampByUniqueId(UniqueId("Business")); }, usual,
             [&] { house.ConfigureCard(); }},
            {[&] { card.SetCardIconByType(UniqueId("Business")); }, usual, [&] { house.ConfigureCard(); }},
            {[&] { card.HideCardIcon(); }, usual, [&] { card.ShowCardIcon(); }},
            {[&] { card.SetCurrentLevel(7); }, "Bungalow|Wealth|200|7|Level", [&] { house.LoadCardLevel(); }},
            {[&] { card.HideCardLevel(); }, "Bungalow|Wealth|200", [&] { card.ShowCardLevel(); }},
            {[&] { card.EnableLevelUpgradeText(); }, "Bungalow|Wealth|200|+1|Level",
             [&] { card.DisableLevelUpgradeText(); }},
            {[&] { card.SetCardLevelBanner(Upgrade); }, usual, [&] { card.SetCardLevelBanner(); }},
            {[&] { card.HideBannerBackground(); }, "Bungalow|Wealth|200",
             [&] { card.ShowBannerBackground(); }},
            {[&] { card.ShowTokenBannerBackground(); }, "Bungalow|Wealth|200|1|Level|1<sprite=Upgrade>|Level",
             [&] { card.HideTokenBannerBackground(); }},
            {[&] { card.HideStatusComponent(); }, "Bungalow|Wealth|200", [&] { house.ConfigureCard(); }},
            {[&] { card.HideTierStars(); }, usual, [&] { card.ShowTierStars(1); }},
            {[&] { card.ShowBuildingLocator(); }, usual, [&] { card.HideBuildingLocator(); }},
            {[&] { card.HideStatComponent(); }, "Bungalow|1|Level", [&] { house.ConfigureCard(); }},
            {[&] { card.HideCardStatComponentBackground(); }, usual,
             [&] { card.ShowCardStatComponentBackground(); }},
            {[&] { card.SetBackgroundOpacity(0.2f); }, usual, [&] { house.ConfigureCard(); }},
            {[&] { card.HideTitle(); }, "Bungalow|200|1|Level",
             [&] { card.SetTitle("TOGGLE_FILTER_WEALTH"); }},
            {[&] { card.ShowWealthUpgrade(30); }, "Bungalow|Wealth|+30|1|Level", wealth},
            {[&] { card.ShowWealthUpgrade(30), card.HideWealthUpgrade(); }, "Bungalow|Wealth|1|Level",
             wealth},
            {[&] { card.HideWealth(); }, "Bungalow|Wealth|1|Level", wealth},
            {[&] { card.ShowRent(70); }, "Bungalow|Wealth|70|1|Level", wealth},
            {[&] { card.ShowRentUpgrade(7); }, "Bungalow|More rent|+7|1|Level", wealth},
            {[&] { card.ShowRent(70), card.HideRentUpgrade(), card.HideRent(); }, "Bungalow|Wealth|1|Level",
             wealth},
            {[&] { card.SetNeeds(needs, 1), card.SwapWealthForNeed(); }, "Bungalow|Needs|10|1|Level", wealth},
            {[&] { card.ShowNeeds(), card.SetNeedsUpgrade(needs, 1); }, "Bungalow|Needs|+3|1|Level", wealth},
            {[&] { card.SetBoostAmount(5), card.HideBoostUpgrade(); }, "Bungalow|Wealth|+5|1|Level", wealth},
            {[&] { card.ShowBoostUpgrade(6); }, "Bungalow|Boosts|+6|1|Level", wealth},
            {[&] { card.SetMaxRentAmount(900); }, "Bungalow|Wealth|900|1|Level", wealth},
            {[&] { card.SetRentBonusAmount(0.1f); }, "Bungalow|Wealth|+10%|1|Level", wealth},
            {[&] { card.ShowRentBonusUpgrade(0.02f); }, "Bungalow|Rent bonus|+2%|1|Level", wealth},
            {[&] { card.ShowProductionTime(90); }, "Bungalow|Holds rent for|1h 30m|1|Level", wealth},
            {[&] { card.ShowProductionTimeDifference(30); }, "Bungalow|Holds rent longer|+30m 0s|1|Level",
             wealth},
            {[&] { stats.ShowProductionTimeComponent(90); }, "Bungalow|Holds rent for|200|1h 30m|1|Level",
             [&] { house.ConfigureCard(); }},
            {[&] { stats.ShowProductionTimeDifferenceComponent(30); },
             "Bungalow|Holds rent for|200|+30m 0s|1|Level", [&] { house.ConfigureCard(); }},
            {[&] { figure.ShowRentBonusAmount(0.1f), figure.Object().SetActive(true); },
             "Bungalow|Wealth|200|+10%|1|Level", [&] { house.ConfigureCard(); }},
            {[&] { card.SetAsCardBuildingUpgradeToken(); }, "Bungalow|Upgrade|1<sprite=Upgrade>|Level",
             purchased},
            {[&] { card.ShowBuildingCardUpgradeToken(); }, "Bungalow|Upgrade|1|Level",
             [&] { card.HideBuildingCardUpgradeToken(); }},
        });

    // Switches for the property picture and for lot, railroad and utility tokens are tried on a
    // property card, not on the house above.
    GameMenuCard& lot = Take<PropertyCardPool>();
    lot.Initialize(Entity("AC_Property_Brown_Terrain01", 1, true), CardContext::BigCard);
    CardUI& sign = lot.GetCardUI();
    const std::string lotTexts = "Fisher Lane|Holds rent for|6h 0m|1|Level";
    // Draws the entire look again, for changes that touch several parts and are not undone by a
    // single switch.
    const auto draw = [&] { lot.ConfigureCard(); };
    check(lot, {
                   {[&] { sign.SetCardVisualMode(VisualMode::Building); }, lotTexts,
                    [&] { sign.SetCardVisualMode(VisualMode::Property); }},
                   {[&] { sign.HidePropertyCardImage(); }, lotTexts, [&] { sign.ShowPropertyCardImage(); }},
                   {[&] { sign.SetBannerColorByUniqueId(UniqueId("Blue")); }, lotTexts, draw},
                   {[&] { sign.SetVisualState(FindMe); },  // its deed
                    "Fisher Lane|With a mission|Holds rent for|6h 0m", draw},
                   {[&] { sign.SetPropertyFindItIcon(); }, lotTexts, draw},
                   {[&] { sign.ShowUpgradeToken(); },
                    "Fisher Lane|Holds rent for|6h 0m|Lot upgrade|1<sprite=Upgrade>|Level", draw},
                   {[&] { sign.ShowUpgradeToken(), sign.SetCardStatusBackground(Purchased); },
                    "Fisher Lane|Holds rent for|6h 0m|Lot upgrade|1<sprite=Upgrade>|Level", draw},
                   {[&] { sign.SetAsCardRailroadUtilityUpgradeToken(); },
                    "Fisher Lane|Holds rent for|6h 0m|A larger bonus|1<sprite=Upgrade>|Level", draw},
                   {[&] { sign.ShowPropertyCardUpgradeToken(); }, lotTexts,
                    [&] { sign.HidePropertyCardUpgradeToken(); }},
                   {[&] { sign.ShowRailroadUtilityCardUpgradeToken(); }, lotTexts,
                    [&] { sign.HideRailroadUtilityCardUpgradeToken(); }},
                   {[&] { sign.HideProductionTime(); }, "Fisher Lane|Holds rent for|1|Level", draw},
               });
}

// Follows one card through two entities and back to its pool. What a pooled card could carry over
// is checked piece by piece: its registered location, its click listeners and the scale of its
// face.
TEST_F(CardsOnScreen, ARecycledCardLeavesNoLocationListenerOrHalfGrownFace) {
    const auto locations = [&](const std::string& id) {
        // Steps pass before the registry is asked, so that the messages about locations have
        // reached it.
        game.Step(2);
        return game.GetWorld()
            .FindFirst<UniqueIdLocationRegistry>()
            ->Find(UniqueId(id).AddTag(Tags::MenuCard))
            .size();
    };
    BuildMenuCard& card = Take<BuildMenuCardPool>();
    const Transform& scaler = card.Object().Find("Scaler")->GetTransform();
    card.Initialize(Entity("AC_House_s1_Bungalow", 1, true), CardContext::Shop);
    EXPECT_EQ(scaler.LocalScale().y, 1);
    card.Initialize(Entity("AC_House_s1_Rowhouse", 1, true), CardContext::Inventory);
    // Read straight after Initialize, before locations lets the game step: in the inventory the
    // height starts from 0, while in the shop it is 1 at once.
    EXPECT_EQ(scaler.LocalScale().y, 0);
    EXPECT_EQ(locations("AC_House_s1_Bungalow"), 0);
    EXPECT_EQ(locations("AC_House_s1_Rowhouse"), 1);

    int taps = 0;
    card.CardSelectedEvent([&](const GameEntityPtr&) { ++taps; });
    card.CardButton().Click();
    card.Recycle();
    // The button still exists after Recycle, but its listeners are gone, so taps stays at 1.
    card.CardButton().Click();
    EXPECT_EQ(taps, 1);
    // The height was last read as 0, and a recycled card has to be back at 1 for a context that
    // doesn't start from 0.
    EXPECT_EQ(scaler.LocalScale().y, 1);
    EXPECT_EQ(locations("AC_House_s1_Rowhouse"), 0);
    // The pool hands out the very card that went back, which shows that Recycle returned it and
    // didn't merely deactivate it.
    EXPECT_EQ(BuildMenuCardPool::Acquire().TryGet(), &card);
}

// Makes two checks in one game: the sign on a lot goes away after the lot has been tapped, and a
// card counter runs up to its target.
TEST_F(CardsOnScreen, ALotShowsItsCardUntilItIsOwnedAndItsCounterCounts) {
    game.Play(R"(
        - wait for: AC_Property_Brown_Terrain01/Card/Sign/Face/Ready
        - wait for: { text: "2", in: AC_Property_Brown_Terrain02/Card/Sign/Face }
        - tap: { cell: [5, 0], lot: AC_Property_Brown_Terrain01 }
        - wait until gone: AC_Property_Brown_Terrain01/Card/Sign
        - finish ceremonies:
    )");

    // Any counter will do, even a hidden one, so it is made visible before its label is read.
    auto& counter = *game.GetWorld().FindAll<CardCounterControlGroup>(Include::Inactive).back();
    counter.SetVisible(true);
    const Image& fill = *counter.Object().Find("Fill")->Get<Image>();
    // Counts from 0 to 3 out of 4. After a wait of 1.5 it has come to 1/4; StopAnimation then
    // takes it on to its end, 3/4, not back to its start, and the gauge stands at 3 / 4 = 0.75.
    counter.AnimateCounterGauge(0, 3, 4);
    game.Wait(1.5);
    EXPECT_EQ(Texts(counter), "1/4");
    counter.StopAnimation();
    game.Wait(0.5);
    EXPECT_EQ(Texts(counter), "3/4");
    EXPECT_FLOAT_EQ(fill.FillAmount(), 0.75f);
}

// Two pinches of 0.4 make the name on the sign disappear while its 2 stays, and a pinch of 4
// brings the name back. Waiting for the 2 once the name is gone shows that the sign itself is
// still there.
TEST_F(CardsOnScreen, ALotNamesItselfOnlyWhereThatCanBeRead) {
    game.Play(R"(
        - wait for: { text: Net Menders, in: AC_Property_Brown_Terrain02/Card/Sign/Face }
        - pinch: 0.4
        - pinch: 0.4
        - wait until gone: { text: Net Menders, in: AC_Property_Brown_Terrain02/Card/Sign/Face }
        - wait for: { text: "2", in: AC_Property_Brown_Terrain02/Card/Sign/Face }
        - pinch: 4
        - wait for: { text: Net Menders, in: AC_Property_Brown_Terrain02/Card/Sign/Face }
    )");
}

}  // namespace

}  // namespace Velmora
