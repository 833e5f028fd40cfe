/*
 * Runs a small second game, on a temporary data folder of its own, while another game holds the
 * occupied one. After each frame it tries the lock of the occupied folder. The loop stops when
 * that lock is free, the notice ends or a touch arrives.
 */
#include "app/second_start.h"

#include "app/game.h"
#include "engine/assets/scenes.h"
#include "engine/files/folder_lock.h"
#include "engine/files/temporary_folder.h"
#include "engine/input/input.h"
#include "engine/scene/world.h"
#include "services/localization/localization_service.h"
#include "ui/text/localized_text.h"

namespace Velmora {

namespace {

bool IsFree(const Path& folder) {
    try {
        // The lock is let go again on return, so the caller still has to take it for itself.
        const FolderLock attempt(folder);
        return true;
    } catch (const FolderInUse&) {
        return false;
    }
}

}  // namespace

bool TellOfRunningGame(const Path& occupied) {
    const TemporaryFolder folder;
    Game notice({.scene = "SecondStart", .data = folder / "data", .width = 640, .height = 360});
    Application& application = notice.GetApplication();
    application.Get<Scenes>().LoadAlone("Scenes/SecondStart").OnCompleted([&](SceneTask&) {
        LocalizationService::InitLanguage();
        application.GetWorld().FindFirst<LocalizedText>()->LocalizeKey("ALREADY_RUNNING");
    });
    bool hasOtherEnded = false;
    while (!hasOtherEnded && !notice.HasEnded() && application.Get<Input>().Touches().empty()) {
        notice.Step();
        hasOtherEnded = IsFree(occupied);
    }
    application.Quit();
    return hasOtherEnded;
}

}  // namespace Velmora
