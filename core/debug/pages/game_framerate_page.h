/*
 * Offers a button for each frame rate and writes the chosen one to the Display. The choice is kept
 * as an index and written on every Draw, so while the page is drawn it replaces a rate set
 * elsewhere.
 */
#pragma once

#include "core/debug/debug_menu_page.h"
#include "engine/base/format.h"
#include "engine/rendering/display.h"

namespace Velmora {

// Holds the game at a number of frames a second.
class GameFrameratePage : public DebugMenuPage {
public:
    static constexpr int FRAMERATE[] = {5, 10, 15, 20, 30, 60};

    GameFrameratePage() : DebugMenuPage("Debug Framerate") {}

    void Draw(DebugMenuContext& context) override {
        int& frameRate = Application::Current().Get<Display>().frameRate;
        // Read before the buttons, so a press shows up here on the next Draw.
        context.AddLabel("Current framerate: " + (frameRate < 1 ? "Default" : std::to_string(frameRate)));
        context.DoSpace(1);
        if (context.AddButton("Reset framerate")) index = -1;
        // Counts down from the highest rate; the index is signed because it has to pass below 0 to
        // end the loop.
        for (int i = static_cast<int>(std::size(FRAMERATE)) - 1; i >= 0; --i) {
            if (context.AddButton(Format("Set framerate to: {0}", FRAMERATE[i]))) index = i;
        }
        frameRate = index < 0 ? -1 : FRAMERATE[index];
    }

private:
    // -1 stands for the default rate.
    int index = -1;
};

}  // namespace Velmora
