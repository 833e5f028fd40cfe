/*
 * Checks what the game's libraries and visuals give for an id, from setting it on an instance to
 * the sprite, colour or view that comes back. Loading takes steps of the game, so Load and Show
 * set an id and step until the library or visual has arrived. The first test asks the libraries
 * and then tries missing ids and passed over references; the second swaps, clears and animates
 * visuals.
 */
#include "core/constants/consts_shader.h"
#include "core/ids/consts_filter.h"
#include "engine/graphics/material.h"
#include "engine/graphics/shapes/palette.h"
#include "engine/ui/sprites.h"
#include "engine/ui/stage_image.h"
#include "ui/libraries/color_library.h"
#include "ui/libraries/color_ramp_library.h"
#include "ui/libraries/feature_unlock_asset_library.h"
#include "ui/libraries/loading_screen_library.h"
#include "ui/libraries/sprite_library.h"
#include "ui/testing/widget_test.h"
#include "ui/views/view_ids.h"
#include "ui/visuals/promo_skin_instance.h"
#include "ui/visuals/ui_visual_instance.h"

namespace Velmora {
namespace {

struct LibrariesTest : WidgetTest {
    template <class TInstance>
    TInstance& Load(std::string_view id) {
        auto& instance = Author("name: Library").Add<TInstance>();
        instance.SetUniqueId(UniqueId(id));
        // GetLibraryElement needs the library, so the wait has to end before the instance is
        // handed out.
        game.StepUntil([&] { return instance.IsLibraryAvailable(); });
        return instance;
    }
    void Show(UiVisualInstance& instance, std::string_view id) {
        bool hasCome = false;
        // Added ahead of the id so that the arrival can't be missed. The handler refers to the
        // local hasCome, so it has to be removed before the method returns.
        const EventToken token = instance.onAssigned.Add([&](UiVisualInstance&) { hasCome = true; });
        instance.SetUniqueId(UniqueId(id));
        game.StepUntil([&] { return hasCome; });
        instance.onAssigned.Remove(token);
    }
};

// Each library is asked with ids as the screens make them.
TEST_F(LibrariesTest, TheGamesLibrariesAnswerForItsContent) {
    using namespace SpriteLibraryConsts;
    const std::tuple<std::string_view, const char*, const char*> sprites[] = {
        {BuildingType, "AC_Hotel_s3_Inn", "Hotel"},
        {Needs, "London_Need_Food", "Food"},
        {Reward, "Resource_Hard_Currency", "Diamond"},
        {Reward, "AC_Pack_Random_VS2", "Pack"},
        {Token, "PlayerToken_Gold_Kettle", "GoldKettle"},
        {CityLogo, "Paris", "ParisArms"},
        {Objectives, "CityLevel", "City"},
        {PropertyBanner, "AC_Property_Utility_WaterWorks", "WaterWorks"},
        {PropertyBanner, "AC_Property_Brown_Terrain01", "Lot"},
        {NeighbourhoodBonusIcon, "LightBlue", "Boost"},
        {TooltipsIcons, "Rent", "Rent"},
        {PeepThoughtsPropertyUpgrade, "PeepThoughtsPropertyUpgrade", "Upgrade"},
        {ShopCurrency, "Resource_GoldGachaTicket_Currency", "GoldTicket"},
        {ShopItems, "ShopItem_GemsC", "Large/Diamonds"},
        {ShopHeaders, "ShopPageHeader_Coins", "Coins"}};
    for (const auto& [library, id, sprite] : sprites)
        EXPECT_EQ(Load<SpriteLibraryInstance>(library).GetLibraryElement(UniqueId(id)), FindSprite(sprite))
            << id;

    // Drawn from a full building id; the colour, the ramp and the unknown library are all asked
    // with what comes of it.
    const UniqueId kind = ConstsFilter::ExtractBuildingSpriteId(UniqueId("AC_Business_s1_Bakery"));
    EXPECT_EQ(Load<ColorLibraryInstance>(ColorLibraryConsts::BuildingSelection).GetLibraryElement(kind),
              Palette::Teal);
    const auto ramp = Load<ColorRampLibraryInstance>(ColorRampLibraryConsts::PropertyCardBackground)
                          .GetLibraryElement(ConstsFilter::ExtractBuildingId(kind));
    // The last texel has a darkness of 0, so it is the ramp's plain colour.
    EXPECT_EQ(ramp->Pixels().Pixels().back(), Color32(Palette::Teal));

    auto& cities = Load<FeatureUnlockAssetLibraryInstance>(FeatureUnlockAssetLibraryConsts::City);
    // Two ways to an id with the CityInfo tag: adding it to the city, or putting it in place of
    // another tag. Both have to find the same sprite.
    for (const UniqueId& id :
         {UniqueId("London").AddTag(Tags::CityInfo),
          UniqueId::Replace(Tags::TravelAvailable, Tags::CityInfo, UniqueId("London_TravelAvailable"))})
        EXPECT_EQ(cities.GetLibraryElement(id).featureSprite, FindSprite("Large/LondonArms"));
    EXPECT_EQ(Load<FeatureUnlockAssetLibraryInstance>(FeatureUnlockAssetLibraryConsts::Feature)
                  .GetLibraryElement(UniqueId("Feature_AuctionHouse"))
                  .featureBanner,
              FindSprite("Auction"));
    EXPECT_EQ(Load<LoadingScreenLibraryInstance>(LoadingScreenLibraryConsts::City)
                  .GetLibraryElement(UniqueId("Paris")),
              View::ParisLoadingView);

    // Announced before the lookup that logs it. The id has no entry, so the library's default
    // colour comes back.
    ExpectLog("Color does not exist for id Atlantis");
    EXPECT_EQ(Load<ColorLibraryInstance>(ColorLibraryConsts::City).GetLibraryElement(UniqueId("Atlantis")),
              Palette::Choose);
    // A library id without a file still ends the wait in Load, as the provider has a default
    // library to give.
    auto& unknown = Load<SpriteLibraryInstance>("NoSuchLibrary");
    unknown.SuppressErrorLog();
    EXPECT_EQ(unknown.GetLibraryElement(kind), unknown.GetDefaultSprite());

    // A plain "House" isn't passed over and takes the first entry. The cottage's id is of type
    // Name, so it skips that entry and meets Building next, ahead of the last House entry.
    const auto choosy = Author(R"({ name: Choosy, components: [ SpriteReferenceLibrary: { references: [
        { id: House, idRequirement: Name, sprite: House }, { id: Building, sprite: City }, { id: House, sprite: Coin } ] } ] })")
                            .Get<SpriteReferenceLibrary>();
    EXPECT_EQ(choosy->GetSprite(UniqueId("House")), FindSprite("House"));
    EXPECT_EQ(choosy->GetSprite(UniqueId("AC_House_s1_Cottage")), FindSprite("City"));
}

TEST_F(LibrariesTest, AVisualInstanceShowsOneVisualAtATime) {
    SceneObject& card = Author("template: Interface/Card");
    CardVisualInstance& portrait = *card.GetBelow<CardVisualInstance>();
    // Looks the image up at each call, since another visual brings another image.
    const auto shown = [](const UiVisualInstance& instance) { return instance.VisualData()->Get<Image>(); };
    Show(portrait, "AC_House_s1_Cottage");
    Show(portrait, "AC_Business_s1_Bakery");
    // The count of one holds only if the cottage's visual is gone by now.
    game.Step();
    EXPECT_EQ(portrait.Object().ChildCount(), 1);
    EXPECT_EQ(shown(portrait)->GetSprite(), FindSprite("Portraits/Bakery"));
    EXPECT_EQ(shown(portrait)->GetRect().Size(), portrait.Object().GetRect()->Size());

    auto& other = Author("{ name: Other, components: [ UiRect ] }").Add<CardVisualInstance>();
    // The same visual as in the portrait, so a material shared by both would have a saturation of
    // 0 here too.
    Show(other, "AC_Business_s1_Bakery");
    portrait.Set(ConstsShader::SATURATION_ALPHA, 0);
    EXPECT_EQ(shown(portrait)->GetMaterial()->GetFloat("_Saturation"), 0);
    EXPECT_EQ(shown(other)->GetMaterial()->GetFloat("_Saturation"), 1);
    Show(other, "AC_House_s1_Unbuilt");
    EXPECT_EQ(shown(other)->GetSprite(), FindSprite("Large/House"));
    // An empty id takes the visual away, whereas ClearId below leaves it in place.
    other.SetUniqueId({});
    EXPECT_FALSE(other.VisualData());

    SceneObject& poster = Author(
        "{ name: Poster, components: [ UiRect, CanvasGroup, CityPosterInstance: { canvasGroup: . } ] }");
    // The second visit shows that the same id can be set again after ClearId and that the opacity
    // starts low once more.
    for (int visit = 0; visit < 2; ++visit) {
        Show(*poster.Get<CityPosterInstance>(), "London");
        EXPECT_LT(poster.Get<CanvasGroup>()->Opacity(), 0.5f);
        game.Wait(0.4);
        poster.Get<CityPosterInstance>()->ClearId();
        EXPECT_EQ(poster.Get<CanvasGroup>()->Opacity(), 1);
        EXPECT_TRUE(poster.Get<CityPosterInstance>()->VisualData());
    }

    auto& citizen = Author("{ name: Citizen, components: [ UiRect ] }").Add<PeepThoughtCharacterInstance>();
    Show(citizen, "Paris_PeepThoughtsCharacter_Odette");
    EXPECT_EQ(citizen.VisualData()->Get<StageImage>()->stage, GetAssets().Get<Template>("Dolls/OdetteStage"));
    // Moved out by 300 and brought back over 0.2 seconds; the wait of 0.3 outlasts the tween, so x
    // ends at 0.
    citizen.MoveCharacterOffScreen(300);
    citizen.CreateEntranceTween(300, 0.2f);
    game.Wait(0.3);
    EXPECT_NEAR(citizen.VisualData()->GetTransform().LocalPosition().x, 0, 0.01);

    SceneObject& anchor = Author("{ name: Offers, components: [ UiRect ] }");
    auto& promotion = anchor.Add<TimedPromoUIInstance>();
    // Parent and blueprint are set before the id, as the id starts the loading.
    promotion.SetElementParent(anchor.GetRect());
    promotion.SetVisualSceneObjectData({.blueprint = GetAssets().Get<Template>("Interface/Offer")});
    promotion.SetUniqueId(UniqueId("ShopTimedPromoItem_Newcomer"));
    // Waits for the clone itself to appear under the anchor that was given as its parent.
    game.StepUntil([&] { return anchor.ChildCount() == 1; });
    EXPECT_EQ(anchor.Child(0).Name(), "Offer(Clone)");
}

}  // namespace
}  // namespace Velmora
