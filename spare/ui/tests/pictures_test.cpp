/*
 * Checks that a picture falls back to its default sprite and that stars light up by tier.
 */
#include "engine/ui/sprites.h"
#include "spare/ui/text/localized_image.h"
#include "spare/ui/widgets/rarity_stars.h"
#include "ui/testing/widget_test.h"

namespace Velmora {
namespace {

using SparePictures = WidgetTest;

TEST_F(SparePictures, FollowTheLanguageAndTheTier) {
    // Expected before the object is authored, since LocalizedImage logs in OnCreated. Only French
    // has a sprite.
    ExpectLog("Not every supported languages");
    EXPECT_EQ(Author(R"({ name: Flag, components: [ Image, LocalizedImage: { image: ., spriteCollection:
        { defaultSprite: Coin, localizedSprites: [ { language: French, sprite: Star } ] } } ] })")
                  .Get<Image>()
                  ->GetSprite(),
              FindSprite("Coin"));

    SceneObject& stars = Author(R"({ name: Stars, components: [ RarityStars: { tierStarsImages: [X, Y] } ],
        children: [ { name: X, components: [ Image ] }, { name: Y, components: [ Image ] } ] })");
    // Tier 1 of two images enables the first and disables the second.
    stars.Get<RarityStars>()->Refresh(1);
    EXPECT_TRUE(stars.Find("X")->Get<Image>()->IsEnabled());
    EXPECT_FALSE(stars.Find("Y")->Get<Image>()->IsEnabled());
}

}  // namespace
}  // namespace Velmora
