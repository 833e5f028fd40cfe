/*
 * Runs a real ViewManager on a small registrar and compares what the views were told with what
 * should have happened. The views share one Stagehand, which lives in the application: they write
 * their calls into it and, when asked to, leave their completion callbacks there, so that a test
 * decides when an exit ends. Each test first prepares files and records, then calls Start, since
 * the manager reads the registrar only while it is built. The last test also runs CheckViews over
 * the same faulty content that it then gives to the manager.
 */
#include "ui/views/view_manager.h"

#include <gmock/gmock.h>

#include <random>

#include "core/testing/test_game.h"
#include "engine/animation/animation_assets.h"
#include "engine/animation/director.h"
#include "engine/assets/assets.h"
#include "engine/assets/records.h"
#include "engine/assets/template.h"
#include "engine/base/string_hash.h"
#include "engine/files/files.h"
#include "engine/files/temporary_folder.h"
#include "engine/registration.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "ui/testing/view_check.h"
#include "ui/views/awaited_signals.h"
#include "ui/views/base_view.h"
#include "ui/views/greyout_layer.h"

namespace Velmora {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// With holdsExits set, a view that was told to go out stays in its exit until the test calls the
// callback stored in exits.
struct Stagehand {
    std::vector<std::string> calls;
    bool holdsExits = false;
    std::vector<ViewActionComplete> exits;
};

class RecordingView : public BaseView, public IViewDataReceiver<int> {
public:
    void SetViewData(const int& data) override { Record("data " + std::to_string(data)); }
    void TransitionIn() override { Record("in"); }
    void TransitionOut(ViewActionComplete done) override {
        Record("out");
        // Calling done at once makes the whole removal happen inside TransitionOut; storing it
        // leaves the view halfway out.
        Hand().holdsExits ? Hand().exits.push_back(done) : done();
    }
    void DestroyView() override { Record("gone"); }

private:
    static Stagehand& Hand() { return Application::Current().Get<Stagehand>(); }
    // Name() is the object's name, which the loader sets to the view's ID. That tells the views
    // apart though they share one template.
    void Record(const std::string& call) { Hand().calls.push_back(Name() + " " + call); }
};

// Closes itself on the signal End of its director, so it depends on both the link and the timeline
// being right.
class CuedView : public BaseView, public ISignalListener {
public:
    std::vector<AwaitedSignal> AwaitedSignals() override {
        return {{director, "End", [this] { Close(); }}};
    }
    static void Describe(Description& view) {
        using Self = CuedView;
        view.Add<&Self::director, &Self::titleKey>();
    }

private:
    Ref<Director> director;
    std::string titleKey;
};

constexpr ViewId A = ViewIdOf("A"), B = ViewIdOf("B"), Kept = ViewIdOf("Kept"), Top = ViewIdOf("Top"),
                 Popup = ViewIdOf("Popup"), Note = ViewIdOf("Note");

// Layer 0 is "Low" with A, B and Kept, layer 1 is the overlay "High" with Top; Popup and Note are
// dialogs. Only Kept is persistent.
struct Views : testing::Test {
    Views() {
        RegisterEngineRoom();
        RegisterComponents<RecordingView, CuedView>();
        Assets& assets = game.application.Get<Assets>();
        assets.AddRoot(folder);
        AddTemplateKind(assets);
        AddAnimationKinds(assets);
        CreateFolder(folder / "Views");
        Write("Any.template.yaml", "name: View\ncomponents: [UiRect, RecordingView]");
        registrar.layers = {{"Low"}, {"High", true}};
        for (const char* name : {"A", "B", "Kept"})
            Register({.viewID = name, .layer = "Low", .persistent = name[0] == 'K'});
        Register({.viewID = "Top", .layer = "High"});
        for (const char* name : {"Popup", "Note"}) Register({.viewID = name, .isDialog = true});
    }
    void Register(ViewInfo info) {
        // All records made here use the same template, whatever their ID.
        info.view = "Views/Any";
        registrar.viewRecords.push_back(info);
    }
    void Write(const std::string& file, const std::string& text) { WriteFile(folder / "Views" / file, text); }
    ViewManager& Start() {
        SceneObject& root = game.application.GetWorld().Create("Canvas");
        root.Add<UiRect>();
        return ViewManager::Instantiate(root.Add<Canvas>(), registrar);
    }
    std::vector<std::string> TakeCalls() { return std::exchange(hand.calls, {}); }
    void FinishExits() {
        // Finishing an exit can open the next view and start a further exit. The list is therefore
        // swapped out before it is walked, and the loop goes on until no new ones appear.
        while (!hand.exits.empty()) {
            for (const auto& exit : std::exchange(hand.exits, {})) exit();
        }
    }

    // The order of these members matters: hand refers into game, and the folder is removed only
    // after the game that has it as a root of its assets.
    TemporaryFolder folder;
    TestGame game;
    Stagehand& hand = game.application.Get<Stagehand>();
    ViewRegistrar registrar;
};

// The literal numbers pin the hash down: they would fail even if ViewIdOf and StableStringHash
// changed in the same way.
TEST(ViewIds, AreTheStableHashesOfTheirNames) {
    EXPECT_EQ(View::DooberView, 1876945132);
    EXPECT_EQ(View::CityHudView, -476971009);
    EXPECT_EQ(View::LoadingView, StableStringHash("LoadingView"));
    EXPECT_EQ(ViewSelector::GetViewId("VideoView"), 90135048);
    // Names are compared with their case, so this one is unknown.
    EXPECT_EQ(ViewSelector::GetViewId("videoView"), NoView);
}

// Code uses Layer::Id as an index into the registrar's list, so a layer that is added, moved or
// renamed on one side only fails here.
TEST(ViewIds, TheRegistrarHasTheLayersThatCodeKnowsByNumber) {
    TestGame game;
    Assets& assets = game.application.Get<Assets>();
    assets.AddRoot("content/assets");
    AddRecordKind<ViewRegistrar>(assets, ".views.yaml");
    const auto registrar = assets.Get<ViewRegistrar>("Views/Registrar");
    std::vector<std::string> listed, known;
    for (const LayerRecord& layer : registrar->layers) listed.push_back(layer.layerName);
    for (const Layer::Id layer : EnumValues<Layer::Id>()) known.push_back(EnumName(layer));
    EXPECT_EQ(listed, known);
}

TEST_F(Views, TheSecondOnALayerOpensWhenTheFirstHasLeft) {
    ViewManager& views = Start();
    hand.holdsExits = true;
    views.AddView(A, 1);
    // A is open already, so this call only warns and the 2 is not delivered.
    views.AddView(A, 2);
    views.AddView(B, 3);
    EXPECT_THAT(TakeCalls(), ElementsAre("A data 1", "A in", "A out"));
    // A is on its way out and B still waits, so neither counts as active.
    EXPECT_THAT(views.ActiveViews(), ElementsAre());
    FinishExits();
    EXPECT_THAT(TakeCalls(), ElementsAre("A gone", "B data 3", "B in"));

    // Taken back while it waits, it never opens.
    views.AddView(A);
    // B has begun to leave by now and is not called back, so the layer ends up empty.
    views.RemoveView(A);
    FinishExits();
    EXPECT_THAT(TakeCalls(), ElementsAre("B out", "B gone"));
    EXPECT_EQ(views.GetViewIdOnLayer(0), NoView);
}

TEST_F(Views, APersistentViewIsHiddenAndUsedAgainUntilItIsForcedOut) {
    ViewManager& views = Start();
    views.AddView(Kept);
    const Ref<BaseView> first = views.GetView(Kept);
    views.AddView(A);
    EXPECT_FALSE(first->Object().IsActive());
    views.AddView(Kept, 7);
    EXPECT_EQ(views.GetView(Kept), first);
    // The calls of A lie between those of Kept, hence a superset and no exact list.
    EXPECT_THAT(TakeCalls(), testing::IsSupersetOf({"Kept data 7", "Kept in"}));
    views.RemoveView(Kept);
    views.AddView(Popup);
    // Kept is only hidden at this point; force destroys its object all the same. Popup is a
    // dialog, which this call leaves alone.
    views.RemoveAllViews(true);
    EXPECT_FALSE(first);
    EXPECT_THAT(views.ActiveViews(), ElementsAre(Popup));
}

TEST_F(Views, AViewDestroyedByAnotherFreesItsLayer) {
    ViewManager& views = Start();
    hand.holdsExits = true;
    views.AddView(A);
    SceneObject& object = views.GetView(A)->Object();
    views.AddView(B);
    // A is in the middle of its exit here. The manager hears of the destruction, ends the removal
    // and lets B in.
    object.Destroy();
    EXPECT_THAT(views.ActiveViews(), ElementsAre(B));
    // Now the exit held for A reports its end too late. It must not touch B, which has the layer
    // by then.
    FinishExits();
    EXPECT_THAT(views.ActiveViews(), ElementsAre(B));
}

// Plays random steps against a simple model: wanted holds the views that should be open once all
// exits have ended. Of five kinds, 0 to 2 add a view, 3 removes a wanted one, and the rest,
// including a 3 for a view that isn't wanted, finishes one held exit. The seed in the message is
// enough to repeat a failing round.
TEST_F(Views, AnyOrderOfAddsAndRemovalsEndsAsAsked) {
    ViewManager& views = Start();
    const ViewId ids[] = {A, B, Kept, Top, Popup, Note};
    const int rounds = std::getenv("VELMORA_LONG_TESTS") ? 5000 : 100;
    for (int seed = 0; seed < rounds; ++seed) {
        std::mt19937 random(seed);
        std::set<ViewId> wanted;
        for (int step = 0; step < 30; ++step) {
            const ViewId id = ids[random() % std::size(ids)];
            hand.holdsExits = random() % 3 != 0;
            if (const unsigned kind = random() % 5; kind < 3) {
                // A view that waits keeps its place in the line; a later one then replaces it.
                if (views.IsViewWaiting(id)) views.RemoveView(id);
                // Layer 0 has room for one view, so a new one there pushes the others out of the
                // model. Top has its layer to itself, and dialogs don't displace each other.
                if (views.GetViewLayerId(id) == 0)
                    std::erase_if(wanted, [&](ViewId v) { return views.GetViewLayerId(v) == 0; });
                wanted.insert(id);
                views.AddView(id);
            } else if (kind == 3 && wanted.erase(id)) {
                // Those that it would have replaced go as well.
                for (const ViewId other : ids) {
                    if (other == id || (views.GetViewLayerId(id) == 0 && views.GetViewLayerId(other) == 0))
                        views.RemoveView(other, {}, random() % 2);
                }
                // A removal that ends at once lets the next in line open, so whatever is open but
                // not wanted is taken away here.
                for (const ViewId other : ids) {
                    if (!wanted.contains(other) && views.IsViewActive(other)) views.RemoveView(other);
                }
            } else if (!hand.exits.empty()) {
                // Copied, because the call may add to exits and move its contents. It also stays
                // in the list, so the same exit can be called again later, even after its view was
                // opened anew; the manager has to ignore that.
                const auto exit = hand.exits[random() % hand.exits.size()];
                exit();
            }
        }
        FinishExits();
        ASSERT_THAT(views.ActiveViews(), testing::UnorderedElementsAreArray(wanted)) << "seed " << seed;
        for (const ViewId id : ids) ASSERT_FALSE(views.IsViewWaiting(id)) << "seed " << seed;
        // Counting the objects as well finds a view that the manager has forgotten but not
        // destroyed.
        ASSERT_EQ(views.Object().GetAllBelow<BaseView>().size(), wanted.size()) << "seed " << seed;
        // The same manager serves the next seed, so everything goes, including a hidden Kept.
        // Views and dialogs need a call each.
        views.RemoveAllViews(true);
        views.RemoveAllDialogs(true);
        FinishExits();
        game.Step();
    }
}

TEST_F(Views, TheGreyoutLiesBelowTheTopmostDialogOrOverlay) {
    ViewManager& views = Start();
    const Ref<GreyoutLayer> greyout = views.Object().GetBelow<GreyoutLayer>(Include::Inactive);
    // The name of the object that directly follows the greyout among its siblings, thus the one it
    // lies below.
    const auto above = [&] {
        return greyout->Object().Parent()->Child(greyout->Object().SiblingIndex() + 1).Name();
    };
    views.AddView(Top);
    views.AddView(Popup);
    views.AddView(Note);
    // A opens last but lies on a layer that is no overlay, so the greyout stays below Note.
    views.AddView(A);
    EXPECT_EQ(above(), "Note");
    game.Step(14);
    EXPECT_FLOAT_EQ(greyout->Object().Get<Image>()->Opacity(), 0.5f);
    views.RemoveView(Note);
    EXPECT_EQ(above(), "Popup");
    views.RemoveView(Popup);
    EXPECT_EQ(above(), "Top");
    views.RemoveView(Top);
    game.Step(16);
    EXPECT_FALSE(greyout->Object().IsActive());
}

TEST_F(Views, MistakesOfContentAreFoundByTheCheckAndSurvivedByTheGame) {
    // Silent never sends a signal, while Ending sends End after half a second.
    Write("Silent.timeline.yaml", "{length: 1, tracks: []}");
    Write("Ending.timeline.yaml", "{length: 9, tracks: [{signal: Main, at: {0.5: End}}]}");
    const auto cued = [](const std::string& timeline, const std::string& key) {
        return "name: View\ncomponents: [UiRect, Director: {playWhenShown: true, timeline: Views/" +
               timeline + "}, CuedView: {director: ., titleKey: " + key + "}]";
    };
    Write("Sound.template.yaml", cued("Ending", "KNOWN"));
    Write("Unlinked.template.yaml", "name: View\ncomponents: [UiRect, CuedView]");
    Write("Wordless.template.yaml", cued("Ending", "UNKNOWN"));
    Write("Uncued.template.yaml", cued("Silent", "KNOWN"));
    const char* const names[] = {"Sound", "Absent", "Unlinked", "Wordless", "Uncued"};
    // Added without Register, which would point them all to the template Any.
    for (const char* name : names) registrar.viewRecords.push_back({.viewID = name, .layer = "Low"});

    // Sound is correct and must draw no complaint; the other four each draw one, in the order of
    // the records.
    EXPECT_THAT(CheckViews(registrar, [](const std::string& key) { return key == "KNOWN"; }),
                ElementsAre(HasSubstr("Failed to load view Absent"),
                            AllOf(HasSubstr("Unlinked"), HasSubstr("director")),
                            HasSubstr("Wordless: no language has the text 'UNKNOWN'"),
                            HasSubstr("Uncued: CuedView waits for the signal 'End'")));

    for (const char* error :
         {"Failed to load view Absent", "Failed to load view Unlinked", "the signal 'End'"})
        ExpectLog(error);
    ViewManager& views = Start();
    for (const char* name : names) {
        views.AddView(ViewIdOf(name));
        game.Step(70);
        // Whether a view failed to load, closed on its signal or waited for one that doesn't come,
        // it may not hold the layer in the end.
        EXPECT_EQ(views.GetViewIdOnLayer(0), NoView) << name;
    }
}

}  // namespace
}  // namespace Velmora
