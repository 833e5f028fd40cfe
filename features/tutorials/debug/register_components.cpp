/*
 * Adds the tutorial pages to the debug menu, with one blocker page for each kind of view that owns
 * a ScreenBlocker. These share a template that reads the blocker, partly through its private
 * fields, and can switch it off or make its image visible. Draw fills the page, while OnGUI paints
 * a coloured mark in the corner as long as input is blocked.
 */
#include <bitset>

#include "core/debug/debug_notebook.h"
#include "core/debug/private_member.h"
#include "engine/base/enum.h"
#include "engine/gui/gui.h"
#include "engine/ui/image.h"
#include "features/tutorials/debug/tutorial_menu_page.h"
#include "features/tutorials/debug/unique_id_location_menu_page.h"
#include "screens/front_end/blocker_views.h"
#include "ui/blocking/input_blocker.h"

namespace Velmora {

namespace {

// These reach private fields by name, so renaming a field in its class means changing it here too.
PRIVATE_MEMBER(BlockingImage, ScreenBlocker, blockingImage)
PRIVATE_MEMBER(Disabler, ScreenBlocker, disableProcessData)
PRIVATE_MEMBER(FramesLeft, BlockerDisablingProcessData, frameCount)

// For any owner of a ScreenBlocker. While that blocks, a mark in the page's colour shows in the corner.
template <class TOwner>
class InputBlockerMenuPage : public DebugMenuPageOf<TOwner> {
public:
    // Opaque enough to see where the blocker lies, with the screen still visible below.
    static constexpr float SEMI_TRANSPARENT = 0.75f;

    InputBlockerMenuPage(std::string title, const Color& color, int colorIndex)
        : DebugMenuPageOf<TOwner>(std::move(title)), color(color), colorIndex(colorIndex) {}

    void Draw(TOwner& owner, DebugMenuContext& context) override {
        // SetActive below changes the blocker, so a const reference won't do.
        auto& blocker = const_cast<ScreenBlocker&>(owner.GetScreenBlocker());
        const Ref<Image> image = BlockingImage(blocker);
        if (!image) return;
        {
            // Tint and disabling last until the end of this block, so the labels after it look
            // normal. The button can't be used when the blocker is inactive or no bit of its state
            // is set.
            const auto tint = context.DoColor(color);
            const auto disabled = context.DoDisable(!blocker.Active() || blocker.StateValue() == 0);
            if (context.AddButton("Disable Input blocker")) blocker.SetActive(false);
        }
        // The state is written as its lowest eight bits: a value of 5 shows as 00000101.
        context.AddLabel(Format("Input blocker status: {0} / State: {1} ({2})",
                                blocker.Active() ? "Active" : "Inactive", EnumName(blocker.OverallState()),
                                std::bitset<8>(blocker.StateValue()).to_string()));
        {
            const auto greyed = context.DoDisable(!blocker.IsBlocking());
            context.AddLabel(Format("Input blocker status: {0}", blocker.IsBlocking() ? "ON" : "OFF"));
        }
        context.AddLabel(Format("Input blocker disabler: F:{0} / T:{1:F3}s", FramesLeft(Disabler(blocker)),
                                Disabler(blocker).RemainingTime()));
        // An opacity of exactly 0 counts as clear and becomes 0.75; any other value goes back to
        // 0.
        const bool isClear = image->Opacity() == 0;
        if (context.AddButton("Transparency",
                              isClear ? "Enable blocker transparency" : "Disable blocker transparency"))
            image->SetOpacity(isClear ? SEMI_TRANSPARENT : 0);
    }

    void OnGUI(DebugMenuContext& context) override {
        // The owner can be absent, and then there is no mark.
        const Ref<TOwner> owner = this->Owner();
        if (!owner || !owner->GetScreenBlocker().IsBlocking()) return;
        Rect mark = context.CornerScreenSize();
        // Moves the mark down by its own height, index + 1 times: at a height of 20, index 0 moves
        // it by 20 and index 1 by 40.
        mark.position.y += static_cast<float>(colorIndex + 1) * mark.size.y;
        context.GetGui().Fill(mark, color);
    }

private:
    const Color color;
    const int colorIndex;
};

// Index 1 puts this red mark one step below the green and blue ones, which both use index 0.
struct TutorialInputBlockerMenuPage : InputBlockerMenuPage<InputBlocker> {
    TutorialInputBlockerMenuPage() : InputBlockerMenuPage("Input blocker: Tutorial", {1, 0, 0, 1}, 1) {}
};
struct GameplayBlockerMenuPage : InputBlockerMenuPage<GameplayBlockerView> {
    GameplayBlockerMenuPage() : InputBlockerMenuPage("Input blocker: City HUD", {0, 1, 0, 1}, 0) {}
};
struct CeremonyBlockerMenuPage : InputBlockerMenuPage<CeremonyBlockerView> {
    CeremonyBlockerMenuPage() : InputBlockerMenuPage("Input blocker: Ceremony Blocker", {0, 0, 1, 1}, 0) {}
};

}  // namespace

void RegisterFeaturesTutorialsDebugComponents() {
    RegisterDebugPages<TutorialMenuPage, UniqueIdLocationMenuPage, TutorialInputBlockerMenuPage,
                       GameplayBlockerMenuPage, CeremonyBlockerMenuPage>("TUTO:Tutorials");
}

}  // namespace Velmora
