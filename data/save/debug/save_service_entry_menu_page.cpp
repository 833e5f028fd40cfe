/*
 * Draws the developer page of the save service and carries out what its buttons ask for. Draw
 * shows the sections, while OnGUI follows up a reset, provides the debug provider and paints the
 * activity mark. The reset buttons only note a wish in isBackupWanted; FollowReset acts on it in a
 * later step, once the service is idle, and quits the game when the providers are done.
 * ShowDebugSaves stays empty until OnGUI has created the debug provider.
 */
#include "data/save/debug/save_service_entry_menu_page.h"

#include "core/debug/gui_style_helper.h"
#include "core/debug/private_member.h"
#include "core/states/debug/state_machine_view.h"
#include "core/time/debug/time_service_menu_page.h"
#include "data/save/debug_save_service_provider.h"
#include "data/save/local_save_service_provider.h"
#include "engine/gui/gui.h"

namespace Velmora {

// These give the page access to two private members of SaveService, to read and to assign, so
// their names and types must follow that class.
PRIVATE_MEMBER(NextMandatorySave, SaveService, nextMandatorySave)
PRIVATE_MEMBER(AccessTo, SaveService, access)

namespace {

// The time of the next mandatory save is both set and shown against this clock; mixing in another
// would make the countdown wrong.
double Now() {
    return Application::Current().GetClock().UnscaledTime();
}

// Brings the next mandatory save forward to one second from now instead of saving on the spot.
void SaveSoon(SaveService& service) {
    NextMandatorySave(service) = Now() + 1;
}

// The loading screen is asked for first, then the restart, which carries the name of this page as
// its action.
void ReloadGame() {
    MessageCommunicator& communicator = Bus();
    communicator.Broadcast(OpenLoadingScreenWindow{});
    auto restart = Message::Create<GameLoadingNeedRestart>();
    restart->action = TypeName<SaveServiceEntryMenuPage>();
    communicator.Broadcast(restart);
}

}  // namespace

void SaveServiceEntryMenuPage::Draw(SaveService& service, DebugMenuContext& context) {
    ShowProviders(service, context);
    SequentialStateMachineDebugExtensions::Draw(service.GetPhase(), context);
    context.AddLabel("Saving: " + EnumName(AccessTo(service)));
    ShowMaintenance(service, context);
    ShowDebugSaves(context);
}

void SaveServiceEntryMenuPage::ShowProviders(SaveService& service, DebugMenuContext& context) {
    const auto providers = context.AddCategory("Show providers");
    if (!providers) return;
    if (context.AddButton("Do snapshot save")) {
        // All providers are flagged before the save is brought forward, so that one save serves
        // them all.
        for (auto& provider : service.GetAllProviders()) provider.backupSnapshotRequested = true;
        SaveSoon(service);
    }
    for (const auto& provider : service.GetAllProviders()) {
        context.AddLabel("Provider " + TypeNameOf(provider) +
                         ": Working: " + (provider.IsWorking() ? "YES" : "NO"));
    }
}

void SaveServiceEntryMenuPage::ShowMaintenance(SaveService& service, DebugMenuContext& context) {
    const auto maintenance = context.AddCategory("Maintenance section");
    if (!maintenance) return;
    context.AddLabel("");
    // The first argument stays the same while the caption changes with the state.
    if (context.AddButton("mark", showSaveMark ? "Hide save mark" : "Show save mark"))
        showSaveMark = !showSaveMark;
    CountdownTimerDebugExtensions::DrawDebug(TimeSpan::FromSeconds(NextMandatorySave(service) - Now()),
                                             context, "Mandatory save");
    // The timer is included, so the label goes on showing activity for a moment after the service
    // has finished.
    context.AddLabel(service.IsWorking() || saveMarkTimer > 0 ? "--> SERVICE ACTIVE <--" : "--- IDLE ---");
    if (context.AddButton("Force mandatory save")) SaveSoon(service);
    context.DoSpace();
    // Only notes the wish, because a save may still be under way. An empty isBackupWanted means no
    // reset; true and false both mean a reset, with or without a backup.
    const auto resetAndStop = [&](bool makeSave) {
        AccessTo(service) = {};  // closed: the last save would bring everything back
        isBackupWanted = makeSave;
    };
    if (context.AddButton("Reset save with backup, AND STOP GAME")) resetAndStop(true);
    context.DoSpace();
    context.AddLabel("/!\\ WARNING /!\\");
    if (context.AddButton("Reset save WITHOUT backup, AND STOP GAME")) resetAndStop(false);
    context.DoSpace();
    // Deleting the files alone wouldn't do: the game saves once more before it reloads.
    if (context.AddButton("Reset save, and reload the game")) Bus().Broadcast(GameFullReset{});
    context.DoSpace();
    if (context.AddButton("Reload game")) ReloadGame();
}

void SaveServiceEntryMenuPage::ShowDebugSaves(DebugMenuContext& context) {
    const auto saves = context.AddCategory("Developer saves");
    if (!saves || !debugProvider) return;
    const bool isActive = debugProvider->DebugSaveIsActive();
    context.AddLabel(isActive ? "The next loading waits for a choice" : "Off");
    if (context.AddButton("activate", isActive ? "Switch off" : "Switch on"))
        debugProvider->CheckDebugStatus(!isActive);
    // Comes before the lists are read, so new finds appear in the same pass.
    if (context.AddButton("Look for saves")) debugProvider->RefreshDebugSaveStatus();
    // A copy, since the folders are appended to it and the provider's own list must stay as it is.
    std::vector<Path> found = debugProvider->FoundBackendSaves();
    const std::vector<Path>& folders = debugProvider->FoundLocalSaves();
    found.insert(found.end(), folders.begin(), folders.end());
    for (const Path& save : found) {
        const std::string name = save.filename().string();
        const bool isSelected = debugProvider->SelectedSave() == save;
        if (context.AddButton(name, (isSelected ? "> " : "") + name)) debugProvider->SelectSave(save);
    }
}

void SaveServiceEntryMenuPage::FollowReset(SaveService& service) {
    // Tests whether a wish exists, not its value: a reset without backup holds false and must get
    // through as well.
    if (isBackupWanted && !service.IsWorking()) {
        for (auto& provider : service.GetAllProviders()) provider.ResetAllDatas(*isBackupWanted);
        // Cleared at once, so that the providers are told to reset only one time.
        isBackupWanted.reset();
        isStopping = true;
    }
    const auto isResetting = [](const SaveServiceProvider& provider) { return provider.IsResetting(); };
    // Checked again on each call until no provider is resetting. Quitting earlier could cut a
    // reset or its backup short.
    if (isStopping && std::ranges::none_of(service.GetAllProviders(), isResetting))
        Application::Current().Quit();
}

void SaveServiceEntryMenuPage::OnGUI(DebugMenuContext& context) {
    const Ref<SaveService> service = Owner();
    if (!service) return;
    // Stands before the early return below, so a reset goes on even when the mark is hidden.
    FollowReset(*service);
    // It comes and goes with the providers of the player's own saves.
    const auto manager = LocalSaveManagerServiceProvider::ExistingInstance();
    if (!debugProvider && manager) {
        SceneObject& object =
            Application::Current().GetWorld().Create("DebugSaveServiceProvider", &manager->Object());
        debugProvider = &object.Add<DebugSaveServiceProvider>();
    }
    Gui& gui = context.GetGui();
    // OnGUI also runs for other passes. Counting down in each would take off the same frame's time
    // more than once. With 0.2 seconds a frame, the timer goes from 0.5 to 0.3, 0.1 and -0.1, and
    // the mark disappears.
    if (gui.Pass() == GuiPass::Draw)
        saveMarkTimer = service->IsWorking()
                            ? SAVE_MARK_DURATION
                            : saveMarkTimer - Application::Current().GetClock().UnscaledDeltaTime();
    if (!showSaveMark || saveMarkTimer <= 0) return;
    GuiStyle& style = GUIStyleHelper::CreateStyle("SaveServiceEntryMenuPage.Mark", Black, White);
    style.font = context.Style().button->font;
    style.fontSize = 14;
    // Keeps to the side away from the menu. 282 is the width of 280 plus a margin of 2: on a
    // screen 1280 wide the mark runs from 998 to 1278.
    const float x = context.RightSideMenu() ? 2 : gui.ScreenSize().x - 282;
    gui.Label({{x, 2}, {280, 20}}, "Save service active: " + EnumName(service->GetPhase()), style);
}

}  // namespace Velmora
