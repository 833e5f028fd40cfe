/*
 * Loads the gallery scene and leafs through its pages to check three things: that texts have room
 * on three screen shapes, that taps on two buttons turn the pages, and that drawn pages match kept
 * pictures. The fixture registers the assets, and Open loads the scene anew for each size and lets
 * it run before a test looks at it. After each change of page a test steps at least once, so that
 * what it measures or reads belongs to the new page. Pictures are halved and then compared tile by
 * tile.
 */
#include "art/debug/gallery.h"

#include <cstdlib>
#include <filesystem>

#include "art/registration.h"
#include "engine/assets/scenes.h"
#include "engine/effects/particle_system.h"
#include "engine/input/input.h"
#include "engine/rendering/built_in_assets.h"
#include "engine/ui/label.h"
#include "engine/ui/mask.h"
#include "engine/ui/tests/ui_test.h"

namespace Velmora {
namespace {

struct GalleryTest : UiTest {
    GalleryTest() {
        RegisterArtRoom();
        AddSceneKind(application.Get<Assets>());
        AddBuiltInAssets(application.Get<Assets>());
        RegisterArtRoomAssets(application.Get<Assets>());
        root.Destroy();
    }
    // The reference points into the scene just loaded, so take a new one from each call and drop
    // the old.
    Gallery& Open(WindowKind kind, int width, int height) {
        // Drawing takes long, and nobody looks before the first second is over.
        application.Get<Display>().Open({.kind = WindowKind::None, .width = width, .height = height});
        application.Get<Scenes>().LoadAlone("Scenes/Gallery");
        Step(60);
        if (kind != WindowKind::None)
            application.Get<Display>().Open({.kind = kind, .width = width, .height = height});
        return *world.FindFirst<Gallery>();
    }
};

// True only if the common part is more than 1 wide and more than 1 high. Spans of 0 to 10 and 9 to
// 20 share just 1 and do not count; for areas that lie apart the difference is negative.
bool Overlap(const Rect& a, const Rect& b) {
    constexpr float Touching = 1;
    const Vector2 low = glm::max(a.Min(), b.Min()), high = glm::min(a.Max(), b.Max());
    return high.x - low.x > Touching && high.y - low.y > Touching;
}

// Whatever the shape of the screen: no text leaves the screen or its field, none stands on another.
TEST_F(GalleryTest, AllTextsHaveTheirPlace) {
    for (const Vector2Int size : {Vector2Int(1280, 720), Vector2Int(2436, 1125), Vector2Int(1125, 2436)}) {
        Gallery& gallery = Open(WindowKind::None, size.x, size.y);
        for (int page = 0; page < gallery.pages->ChildCount(); ++page) {
            gallery.Show(page);
            Step();
            SCOPED_TRACE(std::to_string(size.x) + ", " + gallery.title->Text());
            // Starts empty on each page. A label is held against those before it, so each pair is
            // compared once and no label with itself.
            std::vector<std::pair<std::string, Rect>> texts;
            for (const Ref<Label>& label : gallery.Object().GetAllBelow<Label>()) {
                const std::string path = label->Object().Path();
                // Lists and masks cut off what they like; the bow is higher than its text.
                if (label->Object().GetAbove<Mask>() || label == gallery.bent) continue;
                const Rect area = label->TextArea(), field = label->GetRect().LocalRect();
                // The field is measured in the label's own units, with 1 to spare; the edge of the
                // screen is checked further down, after ScreenArea has converted the area.
                EXPECT_LE(area.size.x, field.size.x + 1) << path;
                EXPECT_LE(area.size.y, field.size.y + 1) << path;
                const Rect shown = label->GetRect().ScreenArea(area, nullptr);
                EXPECT_TRUE(shown.Min().x >= 0 && shown.Min().y >= 0) << path;
                EXPECT_TRUE(shown.Max().x <= size.x && shown.Max().y <= size.y) << path;
                for (const auto& [other, place] : texts)
                    EXPECT_FALSE(Overlap(place, shown)) << path << " lies on " << other;
                texts.emplace_back(path, shown);
            }
        }
    }
}

TEST_F(GalleryTest, AFingerLeafsThrough) {
    Gallery& gallery = Open(WindowKind::None, 1280, 720);
    Input& input = application.Get<Input>();
    // The points lie 45 from the edges: twice the right button, once the left. The page goes 0, 1,
    // 2, 1, so a button that does nothing, or always leafs the same way, gives another result.
    for (const Vector2 button : {Vector2(1235, 675), Vector2(1235, 675), Vector2(45, 675)}) {
        input.Press(0, button);
        input.Lift(0);
        Step(3);
    }
    EXPECT_EQ(gallery.Page(), 1);
}

// The largest mean difference of a part of the picture: a small thing that is missing counts.
double DifferenceInParts(const Bitmap& a, const Bitmap& b) {
    // In a picture of 640 x 360 there are 16 x 9 = 144 tiles. One tile that is off by 100 would
    // raise the mean of the whole picture by only 0.7, but here it counts as 100.
    constexpr int Size = 40;
    // Pictures of different size cannot be compared by tiles; 255 is far above the limit of 12, so
    // the test fails.
    if (a.Width() != b.Width() || a.Height() != b.Height()) return 255;
    double worst = 0;
    // Only whole tiles are compared: a rest of less than 40 at the far edges is left out.
    for (int y = 0; y + Size <= a.Height(); y += Size) {
        for (int x = 0; x + Size <= a.Width(); x += Size) {
            Bitmap partA(Size, Size), partB(Size, Size);
            partA.Paste(a, -x, -y);
            partB.Paste(b, -x, -y);
            worst = std::max(worst, Difference(partA, partB));
        }
    }
    return worst;
}

// Run with KEEP_PICTURES=1 to keep the new pictures after a change that is meant, and to get those of other
// screens in build/gallery; then look at them.
TEST_F(GalleryTest, LooksAsBefore) {
    // Only the presence of the variable counts; KEEP_PICTURES=0 keeps pictures too.
    const bool keeps = std::getenv("KEEP_PICTURES") != nullptr;
    const auto show = [&](int width, int height, const std::function<void(const std::string&)>& look) {
        Gallery& gallery = Open(WindowKind::Offscreen, width, height);
        for (int page = 0; page < gallery.pages->ChildCount(); ++page) {
            gallery.Show(page);
            if (gallery.Object().GetBelow<ParticleSystem>()) {  // in full flight
                // The 40 steps move the particles on without drawing. Drawing must be on again
                // before the single step below, whose frame is the one that look reads.
                application.Get<Display>().drawsFrames = false;
                Step(40);
                application.Get<Display>().drawsFrames = true;
            }
            Step();
            look(std::to_string(page));
        }
    };
    const auto frame = [&] { return application.Get<Display>().GetRenderer().ReadFrame(); };
    std::filesystem::create_directories("build/gallery");
    show(1280, 720, [&](const std::string& page) {
        if (page == "1") return;  // the icons, which change with every new one
        const std::string kept = "art/debug/tests/pictures/page" + page + ".png";
        const Bitmap whole = frame(), drawn = whole.Halved();
        // Saved before the comparison, which then loads the new picture itself.
        if (keeps) {
            drawn.Save(kept);
            whole.Save("build/gallery/" + page + "_1280.png");
        }
        const double difference = DifferenceInParts(drawn, Bitmap::Load(kept));
        EXPECT_LT(difference, 12) << "page " << page;
        if (difference >= 12) drawn.Save("build/gallery/" + page + "_different.png");
    });
    if (!keeps) return;
    for (const Vector2Int size : {Vector2Int(2436, 1125), Vector2Int(1125, 2436)}) {
        show(size.x, size.y, [&](const std::string& page) {
            frame().Save("build/gallery/" + page + "_" + std::to_string(size.x) + ".png");
        });
    }
}

}  // namespace
}  // namespace Velmora
