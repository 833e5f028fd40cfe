#pragma once

#include "core/debug/debug_menu_page.h"
#include "data/save/save_service.h"

namespace Velmora {

class DebugSaveServiceProvider;

// The save service at work, and ways to make it save, forget or load something else. A mark on the screen
// shows when it is busy, also while the menu is closed.
class SaveServiceEntryMenuPage : public DebugMenuPageOf<SaveService> {
public:
    static constexpr double SAVE_MARK_DURATION = 0.5;  // so that a short save can be seen

    SaveServiceEntryMenuPage() : DebugMenuPageOf("Save Service") {}
    void Draw(SaveService& service, DebugMenuContext& context) override;
    void OnGUI(DebugMenuContext& context) override;

private:
    static void ShowProviders(SaveService& service, DebugMenuContext& context);
    void ShowMaintenance(SaveService& service, DebugMenuContext& context);
    void ShowDebugSaves(DebugMenuContext& context);
    void FollowReset(SaveService& service);

    std::optional<bool> isBackupWanted;  // of a reset that waits for a save under way
    bool isStopping = false;
    bool showSaveMark = true;
    double saveMarkTimer = -1;
    Ref<DebugSaveServiceProvider> debugProvider;
};

}  // namespace Velmora
