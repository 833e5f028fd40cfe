/*
 * Drives a notebook of debug pages through whole frames and checks which pages are drawn, in what
 * order and with which fields. The fixture holds a game, a context, a notebook and a root page; a
 * test hangs pages below the root with AddPage, runs frames with Draw, and then reads the counts
 * of draws or the list of titles. A page runs a function that the test supplies, so fields, errors
 * or a drawer of ids can be put inside it. Boxes and styles are checked without a notebook.
 */
#include <gtest/gtest.h>

#include "core/debug/debug_notebook.h"
#include "core/debug/gui_style_helper.h"
#include "core/debug/unique_id_entry_drawer.h"
#include "core/testing/test_game.h"
#include "engine/assets/assets.h"
#include "engine/gui/gui.h"
#include "engine/testing/expect_log.h"
#include "engine/ui/ui_assets.h"

namespace Velmora {
namespace {

using namespace GUIStyleHelper;

struct DebugMenuTest : testing::Test {
    DebugMenuTest() {
        AddUiAssets(game.application.Get<Assets>(), "content/fonts");
        context = std::make_unique<DebugMenuContext>(game.application.Get<Gui>());
    }

    struct Page : DebugMenuPage {
        using DebugMenuPage::DebugMenuPage;
        void Draw(DebugMenuContext& context) override {
            // Counted before the content runs, so a draw that throws is counted too.
            ++drawn;
            if (content) content(context);
        }
        std::function<void(DebugMenuContext&)> content;
        int drawn = 0;
    };
    std::shared_ptr<Page> AddPage(std::string title, const std::shared_ptr<DebugMenuPage>& parent) {
        auto page = std::make_shared<Page>(std::move(title));
        page->GetTitleField().SetShowContent(true);
        notebook.AddPagesWithParent(parent, {page});
        // Set again after adding, so the page ends up open whatever adding does to its title
        // field.
        page->GetTitleField().SetShowContent(true);
        return page;
    }
    // Stands for one frame. ClearLastDebugFrame has to come before the notebook draws, so that
    // fields without a key are handed out from the first one again.
    void Draw(std::string search = {}) {
        context->Reset({.search = std::move(search)});
        DebugMenuPage::ClearLastDebugFrame();
        notebook.Draw(*context);
    }
    std::string Titles() const {
        std::string titles;
        // Each title is followed by a space, so expected texts end with one.
        for (const auto& page : notebook.Pages()) titles += page->Title() + " ";
        return titles;
    }

    // Members are destroyed in reverse order, so the context, which is made with the game's Gui,
    // goes before the game does.
    TestGame game;
    std::unique_ptr<DebugMenuContext> context;
    DebugMenuNotebook notebook{"Debug Menu Service"};
    std::shared_ptr<DebugMenuPage> root = std::make_shared<RootMenuPage>("MAIN");
};

TEST_F(DebugMenuTest, ANotebookWithoutARootGetsOneWithItsFirstPage) {
    DebugNotebooks& notebooks = game.application.Get<DebugNotebooks>();
    notebooks.Register(std::make_shared<DebugMenuNotebook>("Bare"));
    const auto page = std::make_shared<Page>("First");
    notebooks.Set("Bare", page);
    EXPECT_EQ(page->Parent()->Title(), "ROOT");
}

TEST_F(DebugMenuTest, BoxesAreAsLargeAsTheirRimNeeds) {
    const BoxStyle box(White, 12, 2, 2);
    const SdfBox bordered{box, {Black, 1}}, plain{box, {}}, smallest;
    EXPECT_EQ(bordered.RenderSize(), Vector2(30, 30));
    EXPECT_EQ(plain.RenderSize(), Vector2(30, 30));
    EXPECT_EQ(smallest.RenderSize(), Vector2(4, 4));
    // The border of 1 leaves the size at 30 by 30 but adds 1 to both distances: the offset goes
    // from 7 to 8 and the padding from 6 to 7.
    EXPECT_EQ(std::pair(bordered.RectOffset().left, bordered.Padding().left), std::pair(8.0f, 7.0f));
    EXPECT_EQ(std::pair(plain.RectOffset().left, plain.Padding().left), std::pair(7.0f, 6.0f));
    EXPECT_EQ(std::pair(smallest.RectOffset().left, smallest.Padding().left), std::pair(3.0f, 3.0f));

    const Bitmap pixels = CreateTexture(box, {Black, 1})->Pixels();
    // In a picture of 30 by 30 pixels, (15, 15) is the middle and shows the fill, while the corner
    // at (0, 0) stays transparent.
    EXPECT_EQ(pixels.At(15, 15), Color32(White));
    EXPECT_EQ(pixels.At(15, 2), Color32(Black)) << "the border";
    EXPECT_EQ(pixels.At(0, 0).a, 0);
    EXPECT_EQ(CreateStyle("key", White).name, "key");
    // The second call asks for black under the same key and still gets the white text of the
    // first.
    EXPECT_EQ(CreateStyle("key", Black).normal.textColor, White) << "made once";
}

TEST_F(DebugMenuTest, PagesFormATree) {
    EXPECT_EQ(DebugMenuNotebook::GetShortTitle("Debug Menu Service"), "DMS");
    const auto sound = AddPage("Sound", root);
    const auto music = AddPage("Music", sound);
    AddPage("Sound 2", root);
    EXPECT_EQ(music->Address(), "MAIN/Sound/Music");
    // The root is not counted: Sound hangs right below MAIN and has 0, Music below Sound has 1.
    EXPECT_EQ(std::pair(sound->ParentCount(), music->ParentCount()), std::pair(0, 1));
    EXPECT_EQ(Titles(), "MAIN Sound Music Sound 2 ");
    // A page may go neither below itself nor below its own descendant, as either would close the
    // tree into a ring.
    EXPECT_THROW(sound->SetParent(sound), ArgumentError);
    EXPECT_THROW(sound->SetParent(music), ArgumentError);

    AddPage("Music", root);  // a new one of that title
    // The Music below Sound is gone, replaced by the new page. That one was added last but stands
    // before Sound, so siblings are ordered by title and not by age.
    EXPECT_EQ(Titles(), "MAIN Music Sound Sound 2 ");
    AddPage("Sound", sound);
    EXPECT_EQ(Titles(), "MAIN Music Sound Sound Sound 2 ") << "a folder and a page in it may share a title";
}

TEST_F(DebugMenuTest, OpenEnabledPagesThatAreLookedForAreDrawn) {
    const auto top = AddPage("Top_Page", root), deep = AddPage("Deep", top);
    Draw();
    EXPECT_EQ(top->drawn, 0) << "the notebook is closed";
    notebook.GetTitleField().SetShowContent(true);
    Draw();
    // The words match in either order and in either case. The draw before brought both counts to
    // 1; this one adds 1 to top and nothing to deep, whose title has neither word.
    Draw("page TOP");
    EXPECT_EQ(std::pair(top->drawn, deep->drawn), std::pair(2, 1));
    Draw("deep");
    EXPECT_EQ(deep->drawn, 1) << "no title in the left column has the word";
    // Deep is still open itself, but its count stays at 1, because a closed page hides the pages
    // below it too.
    top->GetTitleField().SetShowContent(false);
    Draw();
    EXPECT_EQ(std::pair(top->drawn, deep->drawn), std::pair(2, 1));
    top->SetEnabled(false);
    deep->SetEnabled(false);
    Draw();
    EXPECT_EQ(Titles(), "MAIN Top_Page ") << "pages on top stay";
}

TEST_F(DebugMenuTest, AnErrorInAPageLeavesTheOthersAlone) {
    ExpectLog("The page A failed: broken");
    notebook.GetTitleField().SetShowContent(true);
    AddPage("A", root)->content = [](DebugMenuContext& page) {
        // The row is still open when the error is thrown, and unwinding destroys it. Page B must
        // be drawn all the same, and the indent must be back at 0.
        const auto row = page.DoHorizontal();
        throw StateError("broken");
    };
    const auto next = AddPage("B", root);
    Draw();
    EXPECT_EQ(next->drawn, 1);
    EXPECT_EQ(context->Indent(), 0);
}

TEST_F(DebugMenuTest, FieldsAreUsedAgain) {
    notebook.GetTitleField().SetShowContent(true);
    const auto a = AddPage("A", root), b = AddPage("B", root);
    // A field with a key belongs to its page: the same key gives the same object on one page and a
    // different one on another.
    EXPECT_EQ(&a->GrabField<ButtonField>("x"), &a->GrabField<ButtonField>("x"));
    EXPECT_NE(&a->GrabField<ButtonField>("x"), &b->GrabField<ButtonField>("x"));
    std::vector<LabelField*> first{&a->GrabField<LabelField>(), &b->GrabField<LabelField>()};
    EXPECT_NE(first[0], first[1]);
    DebugMenuPage::ClearLastDebugFrame();
    // Fields without a key are lent in the order of the calls, whichever page asks. After the
    // clearing, page A alone gets both fields, the second of which page B had before.
    EXPECT_EQ(first, (std::vector{&a->GrabField<LabelField>(), &a->GrabField<LabelField>()}));
}

TEST_F(DebugMenuTest, ThingsWithAnIdAreFoundByTagsAndWords) {
    struct Drawer : UniqueIdEntryDrawer<UniqueId> {
        UniqueId GetUniqueId(const UniqueId& id) const override { return id; }
        void DrawEntry(DebugMenuContext&, const UniqueId& id) override { drawn += id.RawValue() + " "; }
        std::string drawn;
    } drawer;
    std::vector<UniqueId> ids;
    for (const char* text :
         {"Building_Residential_Two", "Building_Residential_One", "Building_Three", "plain"})
        ids.push_back(UniqueId(text));
    notebook.GetTitleField().SetShowContent(true);
    const auto page = AddPage("A", root);
    page->content = [&](DebugMenuContext& content) { drawer.Draw(content, ids); };
    const auto open = [&](const std::string& key) {
        // Must give the same text as the hash in UniqueIdEntryDrawer::Draw, which is made from the
        // drawer's own address.
        const std::string hash = Format("{0}", reinterpret_cast<std::uintptr_t>(&drawer));
        page->GrabField<CategoryField>(hash + "-" + key).SetShowContent(true);
    };
    for (const char* key : {"Building", "Building_Residential", "DrawerTag"}) open(key);
    Draw();
    // The ids come sorted, One before Two. Building_Three is held back, because Building also has
    // a folder in it and so keeps its own entries in a further folder, still closed here.
    EXPECT_EQ(drawer.drawn, "Building_Residential_One Building_Residential_Two plain ");
    open("Building-ENTRIES");
    drawer.drawn.clear();
    Draw();
    EXPECT_EQ(drawer.drawn, "Building_Residential_One Building_Residential_Two Building_Three plain ");

    open("SEARCH");
    // No id contains this text as it stands: it is split into T and building, and case is ignored.
    // Building_Residential_One has its t in Residential, and plain has neither word.
    page->GrabField<InputDebugField>(Format("{0}-SEARCH-INPUT", reinterpret_cast<std::uintptr_t>(&drawer)))
        .value = "T_building";
    drawer.drawn.clear();
    Draw();
    EXPECT_EQ(drawer.drawn, "Building_Residential_One Building_Residential_Two Building_Three ");
}

}  // namespace
}  // namespace Velmora
