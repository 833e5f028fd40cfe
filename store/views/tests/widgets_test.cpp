/*
 * Drives the store's widgets in small authored scenes and checks what a player would see or hear
 * of them. A test authors its objects from templates or inline text, changes them through their
 * public calls or signals, and then lets game time pass with Step, Wait or Play, because loads,
 * counts and countdowns need frames to move on. The fixture holds each test back until the store
 * is ready. Where order matters, callbacks write into one string, so that a single comparison
 * covers both their order and their number.
 */
#include <gtest/gtest.h>

#include "engine/assets/template.h"
#include "engine/graphics/material.h"
#include "engine/testing/expect_log.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/ui_rect.h"
#include "store/core/game_store.h"
#include "store/views/assets/custom_ui.h"
#include "store/views/widgets/currency_counters.h"
#include "store/views/widgets/decorations.h"
#include "store/views/widgets/game_store_timer.h"
#include "ui/testing/widget_test.h"
#include "ui/text/localized_text.h"

namespace Velmora {
namespace {

struct StoreWidgets : WidgetTest {
    StoreWidgets() {
        // GameStoreTimer::Initialize returns without starting when no shop is running, so the
        // store has to be up before a test body begins.
        game.StepUntil([] { return GameStore::Instance()->IsReady(); });
    }
};

TEST_F(StoreWidgets, ATimerShowsTwoUnitsTurnsUrgentAndCallsBackThreeSecondsLate) {
    SceneObject& object = Author("{ template: Store/Timer }");
    GameStoreTimer& timer = *object.Get<GameStoreTimer>();
    LocalizedText& label = *object.GetBelow<LocalizedText>();
    // Taken before the first Initialize, so this is the label's look without the urgent style.
    const auto calmStyle = label.Style();
    // One timer runs through all rows in turn, so the last one also checks that the urgent style
    // is taken off again. The rows pin the alert limit between its neighbours: 1.5 hours are
    // urgent, exactly 2 hours are not.
    const struct {
        TimeSpan time;
        const char* text;
        bool isUrgent;
    } cases[] = {{{26, 0, 0}, "1d 2h", false},
                 {{2, 0, 0}, "2h 0m", false},
                 {{1, 30, 0}, "1h 30m", true},
                 {{0, 59, 59}, "59m 59s", true},
                 {{5, 0, 0}, "5h 0m", false}};  // the next offer
    for (const auto& [time, text, isUrgent] : cases) {
        // No frame passes before the checks, because Initialize itself writes the label.
        timer.Initialize(time);
        EXPECT_EQ(label.Text(), text);
        EXPECT_EQ(label.Style() != calmStyle, isUrgent) << text;
    }

    int calls = 0;
    // With a callback the ten seconds become thirteen, so nothing may be called at 12.9. The timer
    // looks at its time only about once a second, which is why the second wait is longer than the
    // 0.1 seconds that remain.
    timer.Initialize({0, 0, 10}, [&] { ++calls; });
    game.Wait(12.9);
    EXPECT_EQ(calls, 0);
    game.Wait(3);
    EXPECT_EQ(calls, 1);
    // By now the time left is below zero, and the label stops at zero instead of showing a
    // negative time.
    EXPECT_EQ(label.Text(), "0m 0s");
}

TEST_F(StoreWidgets, ALockedCounterMovesOnlyWhenItIsTold) {
    SceneObject& counters = Author("{ template: Store/Counters }");
    const auto& gems = *counters.Find("Gems")->Get<GameStoreCurrencyWidget>();
    const auto& coins = *counters.Find("Coins")->Get<GameStoreCurrencyWidget>();
    CurrencyWidgetsEventSignal& signals = CurrencyWidgetsEventSignal::Instance();
    const std::uint64_t gemsBefore = gems.CurrentValue(), coinsBefore = coins.CurrentValue();

    // Only the gems are in the list, so the coins counter serves as the control: it must go on
    // following the wallet.
    signals.lockWidgets({StoreCurrencyType::Hard});
    game.Play("- give: { gems: 20, coins: 5000 }\n- wait: 1");
    EXPECT_EQ(gems.CurrentValue(), gemsBefore);
    EXPECT_EQ(coins.CurrentValue(), coinsBefore + 5000);

    // 777 differs from the wallet's amount, so the check shows both that a given amount wins over
    // the wallet and that a refresh passes the lock. The counter stays locked, or it would count
    // back to the wallet within the second.
    signals.refreshSingleWidget(StoreCurrencyType::Hard, 777);
    game.Wait(1);
    EXPECT_EQ(gems.CurrentValue(), 777u);
    // After the unlock the counter finds the wallet by itself, including the 20 gems that were
    // given while it was locked.
    signals.updateWidgets({StoreCurrencyType::Hard});
    game.Wait(1);
    EXPECT_EQ(gems.CurrentValue(), gemsBefore + 20);

    // With the defaults, 20 gives 20 * 0.1 * 0.1 = 0.2 seconds, while 4000 lies above the
    // threshold of 30 and gets the full 0.3.
    for (const auto& [difference, seconds] : {std::pair(1u, 0.01f), {20, 0.2f}, {4000, 0.3f}})
        EXPECT_FLOAT_EQ(TweeningULongHelper::GetDurationFromDifference(difference), seconds);
}

TEST_F(StoreWidgets, ACollectionEndsOnceWhateverBecomesOfItsLoads) {
    SceneObject& parent = Author("{ name: Parent, components: [UiRect, Image] }");
    Image& image = *parent.Get<Image>();
    AddressedAssetCollection assets;
    std::string heard;
    assets.completed.Add([&] { heard += "done "; });
    const auto failed = [&] { heard += "failed "; };

    // Both failures are announced before the loads start, as they are logged while the collection
    // runs.
    ExpectLog("No/Picture failed");
    ExpectLog("Store/Art/Gift failed");
    assets.Push(InstanceScope::Load("Store/Art/Star", parent, [&](SceneObject&) { heard += "star "; }));
    assets.Push(AddressedAssetsHelper::LoadSprite("No/Picture", image, {}, failed));
    // The same address loads as a sprite in the layout test below; here it is asked for as an
    // object with a GameStoreBonusTag, and that fails.
    assets.Push(InstanceScope::Load<GameStoreBonusTag>("Store/Art/Gift", parent, {}, failed));
    assets.Push(AssetScope::LoadLabel<Template>(
        "Store/Rating", [&](const auto& all) { heard += std::to_string(all.size()) + " "; }));
    assets.Start();
    game.Step(3);
    // The callbacks come in the order of the pushes, the label yields its five templates in one
    // call, and the end is reported once, after the failures too.
    EXPECT_EQ(heard, "star failed failed 5 done ");
    EXPECT_FALSE(image.IsEnabled());

    heard.clear();
    // Clear comes before any frame has passed, so neither this callback nor the completed event
    // may be heard. The last check covers the first round as well: its star must be gone from the
    // parent.
    assets.Push(InstanceScope::Load("Store/Art/Star", parent, [&](SceneObject&) { heard += "too late"; }));
    assets.Start();
    assets.Clear();
    game.Step(3);
    EXPECT_EQ(heard, "");
    EXPECT_EQ(parent.ChildCount(), 0);
}

TEST_F(StoreWidgets, ACustomLayoutResizesItsOfferAndPlacesItsArtInOrder) {
    SceneObject& offer = Author("{ template: Store/Offers/SpecialOffer }");
    CustomUIJSONLoader& loader = *offer.Get<CustomUIJSONLoader>();
    SceneObject& art = *offer.Find("Custom");
    // Kept for the end of the test, where the width that the layout sets has to be undone.
    const Vector2 ownSize = offer.GetRect()->Size();

    // The star is listed first but has the higher Order, so it must become the second child. The
    // entry without an AssetID adds no child, and without a height in the layout the offer keeps
    // its own.
    loader.LoadFromJSON(R"({"RootWidth": 600, "Content": [
        {"AssetID": "Store/Art/Star", "Order": 2, "Position": [10, 20, 0], "Maskable": false, "Saturation": [0, 1, 0]},
        {"Order": 5}, {"AssetID": "Store/Art/Gift", "Order": 1, "AssetType": "Sprite"}]})");
    EXPECT_EQ(offer.GetRect()->Size(), Vector2(600, ownSize.y));
    game.Step(3);
    loader.LoadFromJSON("");
    ASSERT_EQ(art.ChildCount(), 2);
    SceneObject& star = art.Child(1);
    EXPECT_EQ(star.Name(), "Star(Clone)");
    EXPECT_TRUE(star.IsActive());
    EXPECT_EQ(star.GetTransform().LocalPosition(), Vector3(10, 20, 0));
    EXPECT_EQ(star.GetTransform().LocalAngles(), Vector3(0));
    EXPECT_EQ(star.Get<Image>()->GetMaterial()->GetFloat("_Saturation"), 0);
    EXPECT_EQ(art.Child(0).Get<Image>()->GetMaterial()->GetFloat("_Saturation"), 1);

    // Broken text throws, yet the earlier layout is cleared as well: a frame later the art is gone
    // and the offer has its own size.
    EXPECT_THROW(loader.LoadFromJSON("{"), Error);
    game.Step();
    EXPECT_EQ(art.ChildCount(), 0);
    EXPECT_EQ(offer.GetRect()->Size(), ownSize);
}

TEST_F(StoreWidgets, ArtThatIsNotMaskableIsSeenBeyondItsList) {
    SceneObject& list = Author(R"({ name: List, components: [UiRect: { size: [600, 600] }, Mask],
        children: [{ template: Store/Offers/SpecialOffer, name: Offer }] })");
    // Gives the number of vertices that the star draws. It gets a canvas of its own so that they
    // can be counted apart from the rest of the offer, and one more step lets that canvas build
    // its batches.
    const auto cornersDrawn = [&](const std::string& maskable) {
        list.Find("Offer")->Get<CustomUIJSONLoader>()->LoadFromJSON(
            R"({"Content": [{"AssetID": "Store/Art/Star", "Position": [550, 0, 0], "Maskable": )" + maskable +
            "}]}");
        game.Step(4);
        Canvas& own = list.Find("Offer/Custom")->Child(0).GetOrAdd<Canvas>();
        game.Step();
        return own.Batches().at(0)->Vertices().size();
    };
    // At 550 the star lies wholly outside the list, so the mask leaves no vertex of it.
    EXPECT_EQ(cornersDrawn("true"), 0u);
    EXPECT_GT(cornersDrawn("false"), 0u);
}

}  // namespace
}  // namespace Velmora
