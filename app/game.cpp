#include "app/game.h"

#include "app/all_rooms.h"
#include "assets/build_info/build_info.h"
#include "core/ids/identifiable.h"
#include "engine/assets/assets.h"
#include "engine/assets/scenes.h"
#include "engine/base/format.h"
#include "engine/base/guard.h"
#include "engine/base/log.h"
#include "engine/device/device.h"
#include "engine/files/files.h"
#include "engine/files/folders.h"
#include "engine/register_components.h"
#include "engine/rendering/display.h"
#include "engine/scene/world.h"
#include "engine/sound/open_al_output.h"
#include "schema/tables/database_container.h"
#include "screens/loading/loading_screen.h"
#include "services/loading/loading_process_service.h"

#if VELMORA_DEVELOPER
#include "devtools/menu/debug_menu_service.h"
#endif

namespace Velmora {

namespace {

constexpr double FrameLength = 1.0 / 60;  // of a headless run
constexpr double LongestFrame = 0.1;      // after a stall the game goes on slowly rather than jumping

// The program lies somewhere below the folder that holds its content.
Path ContentFolder() {
    Path folder = std::filesystem::read_symlink("/proc/self/exe").parent_path();
    while (!FolderExists(folder / "content/assets")) {
        if (folder == folder.parent_path()) throw StateError("The content folder is missing");
        folder = folder.parent_path();
    }
    return folder / "content";
}

Path PlayersDataFolder() {
    if (const char* const folder = std::getenv("XDG_DATA_HOME"); folder && *folder)
        return Path(folder) / "velmora";
    const char* const home = std::getenv("HOME");
    return Path(home ? home : ".") / ".local/share/velmora";
}

// What the build made of the authored texts lies beside the program.
Path CompiledContentFolder() {
    return std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "content";
}

}  // namespace

Game::Game(const Options& options) : options(options) {
    std::unique_ptr<TimeSource> time;
    if (options.headless)
        time = std::make_unique<ManualTime>();
    else
        time = std::make_unique<MachineTime>();
    application = std::make_unique<Application>(std::move(time));
    FindFolders();
    RegisterAllRooms();
    if (!options.play.empty())
        robot = std::make_unique<Robot>(TextNode::Parse(ReadFile(options.play), options.play));
    OpenDisplay();
    if (!options.headless) OpenSound();
    AddContent();
#if VELMORA_DEVELOPER
    AddDeveloperMenu();
#endif
}

Game::~Game() = default;

void Game::FindFolders() {
    Folders& folders = application->Get<Folders>();
    folders.content = ContentFolder();
    if (!options.data.empty())
        folders.persistentData = options.data;
    else if (options.headless)
        folders.persistentData = passingData.emplace();
    else
        folders.persistentData = PlayersDataFolder();
    CreateFolder(folders.persistentData);
    application->Get<Device>().canOpenAddresses = !options.headless;
}

void Game::OpenDisplay() {
    WindowOptions window{.width = options.width, .height = options.height, .fullScreen = options.fullScreen};
    const bool draws = !options.screenshot.empty() || (robot && robot->TakesScreenshots());
    if (options.headless) window.kind = draws ? WindowKind::Offscreen : WindowKind::None;
    Display& display = application->Get<Display>();
    display.Open(window);
    display.drawsFrames = !options.headless;
}

void Game::OpenSound() {
    try {
        application->Get<Sounds>().SetOutput(std::make_unique<OpenAlOutput>());
    } catch (const StateError& error) {
        WriteLog(LogSeverity::Warning, error.what());
    }
}

void Game::AddContent() {
    Assets& assets = application->Get<Assets>();
    AddEngineAssets(assets, application->Get<Folders>().content);
    assets.AddRoot(CompiledContentFolder());
    RegisterAllRoomsAssets(assets);
    AddDatabaseAssets(assets);

    // The backend is asked for what belongs to this build.
    Guard("reading the version", [this] {
        const Version& build = BuildInfo::LoadedData().GetVersion();
        application->Get<Device>().appVersion = Version{build.major, build.minor, build.build}.ToString();
    });
}

void Game::LoadFirstScene() {
    const std::string scene = "Scenes/" + (options.scene.empty() ? "InitMain" : options.scene);
    application->Get<Scenes>().LoadAlone(scene).OnCompleted([this](SceneTask& task) {
        if (!task.HasFailed()) return;
        hasFailed = true;
        application->Quit();
    });
}

void Game::StartRobot() {
    robot->findById = [this](std::string_view id) -> Ref<SceneObject> {
        for (const auto& candidate : application->GetWorld().FindAll<IIdentifiable>()) {
            if (candidate->GetUniqueId().RawValue() == id) return &candidate.As<Component>()->Object();
        }
        return nullptr;
    };
    robot->Start();
}

int Game::Run() {
    LoadFirstScene();
    if (robot) StartRobot();
    if (options.headless)
        RunHeadless();
    else
        RunInWindow();
    if (!options.screenshot.empty() && !hasFailed)
        application->Get<Display>().SaveScreenshot(options.screenshot);
    if (robot && !hasFailed) {
        hasFailed = !robot->IsDone() || !robot->Failure().empty();
        if (hasFailed)
            WriteLog(LogSeverity::Error,
                     robot->IsDone() ? robot->Failure() : "The game ended before the robot");
    }
    return hasFailed ? 1 : 0;
}

bool Game::IsLastFrame() {
    if (robot && robot->IsDone()) return true;
    if (options.frames && application->GetClock().FrameCount() >= *options.frames) return true;
    return options.untilPlayable && (IsPlayable() || hasFailed);
}

bool Game::IsPlayable() {
    const Ref<LoadingProcessService> loading = LoadingProcessService::ExistingInstance();
    if (!loading) {
        hasFailed = application->GetClock().RealTime() > 10;
        if (hasFailed) WriteLog(LogSeverity::Error, "Nothing here loads the game");
        return false;
    }
    if (!loading->StuckAt().empty()) hasFailed = true;  // the log names it
    const Ref<LoadingScreen> screen = application->GetWorld().FindFirst<LoadingScreen>();
    return loading->IsPlayable() && !(screen && screen->IsShown());
}

void Game::RunInWindow() {
    Display& display = application->Get<Display>();
    double last = application->GetClock().RealTime();
    while (!application->HasQuit() && !IsLastFrame()) {
        display.TakeEvents();
        const double now = application->GetClock().RealTime();
        application->Step(std::min(now - last, LongestFrame));
        last = now;
        display.GetWindow().Present();
        if (display.frameRate < 1) continue;
        const double rest = 1.0 / display.frameRate - (application->GetClock().RealTime() - now);
        if (rest > 0) std::this_thread::sleep_for(std::chrono::duration<double>(rest));
    }
}

void Game::RunHeadless() {
    while (!application->HasQuit() && !IsLastFrame()) application->Step(FrameLength);
}

}  // namespace Velmora
