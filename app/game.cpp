/*
 * Runs the game from its options, in a window or headless, by hand or by a robot's script, and
 * turns the outcome into an exit code. The constructor settles the seed, the data folder and its
 * lock, then Open builds the application; Run loads the first scene and steps until something ends
 * the run, and Quit saves and closes. Restart throws the application away and opens another within
 * the same Game, so what must survive that, such as the lock, the robot and the companions'
 * makers, is held by Game rather than by the application.
 */
#include "app/game.h"

#include "app/all_rooms.h"
#include "app/player/celebration_watch.h"
#include "app/preloader.h"
#include "app/second_start.h"
#include "app/soak/backend_trouble.h"
#include "app/soak/save_witness.h"
#include "assets/build_info/build_info.h"
#include "core/ids/identifiable.h"
#include "data/save/save_service.h"
#include "engine/app/jobs.h"
#include "engine/assets/assets.h"
#include "engine/assets/scenes.h"
#include "engine/base/format.h"
#include "engine/base/guard.h"
#include "engine/base/log.h"
#include "engine/device/device.h"
#include "engine/files/files.h"
#include "engine/files/folders.h"
#include "engine/maths/random.h"
#include "engine/register_components.h"
#include "engine/rendering/display.h"
#include "engine/rendering/pace_keeper.h"
#include "engine/scene/world.h"
#include "engine/sound/open_al_output.h"
#include "engine/ui/label_style.h"
#include "features/tutorials/tutorial_service_provider.h"
#include "schema/tables/database_container.h"
#include "screens/cutscenes/intro_cutscene_bootstrapper.h"
#include "services/loading/loading_process_service.h"
#include "ui/locations/unique_id_location_registry.h"
#include "ui/views/view_manager.h"

#if VELMORA_DEVELOPER
#include "devtools/menu/debug_menu_service.h"
#endif

namespace Velmora {

namespace {

constexpr double FrameLength = 1.0 / 60;  // of a headless run
constexpr double LongestFrame = 0.1;      // after a stall the game goes on slowly rather than jumping
constexpr int LongestLastSave = 300;      // frames, not seconds: a slow machine must get through it too
constexpr int LatestLoading = 600;        // frames until the first scene has begun to load the game
constexpr int MinimizedFrameRate = 10;
constexpr std::int64_t HeadlessSeed = 1;
constexpr double PatienceWithLastGame = 1.5;  // seconds; one that was just closed still saves

// The program lies somewhere below the folder that holds its content.
Path ContentFolder() {
    // Climbs from the program's own folder, so the working directory doesn't matter. The root
    // folder is its own parent, which is where a search without success ends.
    Path folder = std::filesystem::read_symlink("/proc/self/exe").parent_path();
    while (!FolderExists(folder / "content/assets")) {
        if (folder == folder.parent_path()) throw StateError("The content folder is missing");
        folder = folder.parent_path();
    }
    return folder / "content";
}

Path PlayersDataFolder() {
    // An empty XDG_DATA_HOME counts as unset. Without HOME either, the data goes below the working
    // directory.
    if (const char* const folder = std::getenv("XDG_DATA_HOME"); folder && *folder)
        return Path(folder) / "velmora";
    const char* const home = std::getenv("HOME");
    return Path(home ? home : ".") / ".local/share/velmora";
}

// What the build made of the authored texts lies beside the program.
Path CompiledContentFolder() {
    // Two steps up from the program: build/bin/game leads to build/content.
    return std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "content";
}

}  // namespace

Game::Game(const Options& options)
    : options(options), seed(options.headless ? options.seed.value_or(HeadlessSeed) : options.seed) {
    // Report adds these complaints to its reasons, so an automatic run can fail on a logged
    // complaint even though it reached its goal.
    if (options.IsAutomatic()) errors.emplace();
    // A headless run without a seed uses 1 and repeats itself. A window without one stays
    // unseeded.
    if (seed) SeedAllRandom(*seed);
    dataFolder = ChooseDataFolder();
    CreateFolder(dataFolder);
    // Taken before the application opens and kept by Game, so the folder stays claimed during a
    // restart as well. Main handles the FolderInUse case.
    dataLock.emplace(dataFolder, PatienceWithLastGame);
    RegisterAllRooms();
    AddRobotSteps();
    // The robot has to exist before Open, because OpenDisplay asks through Draws whether it takes
    // screenshots.
    if (!options.play.empty()) {
        robot = std::make_unique<Robot>(*this, TextNode::Parse(ReadFile(options.play), options.play),
                                        seed.value_or(HeadlessSeed));
        robot->pictureFolder = options.pictures;
    }
    // Only a folder named by the options can be used by a later headless run, so only there is the
    // time carried over from run to run.
    if (options.headless && !options.data.empty()) headlessClock.emplace(dataFolder);
    if (options.headless)
        Open(headlessClock ? headlessClock->Resume() : std::make_unique<ManualTime>());
    else
        Open(std::make_unique<MachineTime>());
}

Game::~Game() = default;

// --- beginning ---

Path Game::ChooseDataFolder() {
    if (!options.data.empty()) return options.data;
    if (options.headless) return passingData.emplace();
    return PlayersDataFolder();
}

void Game::AddRobotSteps() {
    const auto add = [](const char* name, std::function<void()> act) {
        // The steps hold this, so they may be performed only while this Game lives.
        RobotWords::AddStep({name, {}, [act = std::move(act)](Robot&, const TextNode&) { act(); }});
    };
    add("newcomer", [this] { BecomeNewcomer(); });
    add("witness saves", [this] { AddCompanion<SaveWitness>(); });
    add("count celebrations", [this] { AddCompanion<CelebrationWatch>(); });
    add("trouble backend", [this] { AddCompanion<BackendTrouble>(); });
}

// Called by the constructor and again by Reopen, so all that belongs to one application is set up
// here. OpenDisplay comes before the Preloader is considered, since it decides drawsFrames.
void Game::Open(std::unique_ptr<TimeSource> time) {
    application = std::make_unique<Application>(std::move(time));
    application->Get<Folders>() = {.persistentData = dataFolder, .content = ContentFolder()};
    application->Get<Device>().canOpenAddresses = !options.headless;
    // The best kind of device, so that neither a run nor its pictures depend on the machine.
    if (options.headless) application->Get<Device>().memoryMegabytes = 8192;
    ChooseGuidance();
    lastFrameTime = 0;
    isClosed = false;
    OpenDisplay();
    if (!options.headless) OpenSound();
    AddContent();
    if (application->Get<Display>().drawsFrames && options.scene.empty()) application->Get<Preloader>();
#if VELMORA_DEVELOPER
    AddDeveloperMenu();
#endif
    // The companions' objects went with the old world, so a reopened application needs new ones.
    // On the first opening the list is still empty.
    for (const auto& makeCompanion : companionMakers) makeCompanion();
}

// Only automatic runs skip intros and tutorials. A newcomer sees both, and the options can bring
// back either one.
void Game::ChooseGuidance() {
    const bool canSkip = options.IsAutomatic() && !isNewcomer;
    application->Get<IntroOptions>().areSkipped = canSkip && !options.intros;
    application->Get<TutorialOptions>().areSkipped = canSkip && !options.tutorials;
}

void Game::BecomeNewcomer() {
    // Once a frame has run, the choice made in Open may already have been acted on.
    if (application->GetClock().FrameCount() > 0) throw StateError("'newcomer' has to be the first step");
    // Kept by Game, so a restart still treats the player as a newcomer.
    isNewcomer = true;
    ChooseGuidance();
}

template <class T>
void Game::AddCompanion() {
    // Remembers how to make the companion, for Open to repeat after a restart, and makes the first
    // one at once in the running application.
    companionMakers.push_back([this] {
        SceneObject& object = application->GetWorld().Create(TypeName<T>());
        application->GetWorld().Keep(object);
        object.Add<T>();
    });
    companionMakers.back()();
}

bool Game::Draws() const {
    return options.draws || !options.screenshot.empty() || (robot && robot->TakesScreenshots());
}

void Game::OpenDisplay() {
    WindowOptions window{.width = options.width, .height = options.height, .fullScreen = options.fullScreen};
    if (options.headless) window.kind = Draws() ? WindowKind::Offscreen : WindowKind::None;
    Display& display = application->Get<Display>();
    display.Open(window);
    // Only sets a flag. HasEnded reads it between frames, so the current frame is finished.
    display.closeRequested.Add([this] { isClosed = true; });
    // With plans, a headless run prepares its frames even when it has no window to show them.
    display.drawsFrames = !options.headless || options.plans;
    display.plansWithoutWindow = options.plans;
}

void Game::OpenSound() {
    try {
        application->Get<Sounds>().SetOutput(std::make_unique<OpenAlOutput>());
    } catch (const StateError& error) {
        // A machine without usable sound still gets the game, with a warning in the log.
        WriteLog(LogSeverity::Warning, error.what());
    }
}

void Game::AddContent() {
    Assets& assets = application->Get<Assets>();
    if (!options.overlay.empty()) assets.AddRoot(options.overlay);
    AddEngineAssets(assets, application->Get<Folders>().content);
    assets.AddRoot(options.compiledContent.empty() ? CompiledContentFolder() : Path(options.compiledContent));
    RegisterAllRoomsAssets(assets);
    AddDatabaseAssets(assets);
    // Fonts are read at first use, which a run that draws nothing may never reach.
    application->Get<LabelStyles>().FindFont(LabelStyles::Plain()->font);

    // The backend is asked for what belongs to this build.
    Guard("reading the version", [this] {
        const Version& build = BuildInfo::LoadedData().GetVersion();
        application->Get<Device>().appVersion = Version{build.major, build.minor, build.build}.ToString();
    });
}

void Game::LoadFirstScene() {
    const std::string scene = "Scenes/" + (options.scene.empty() ? "InitMain" : options.scene);
    // Loading goes on over later frames. A failure is only noted here; HasEnded then stops the run
    // and Failure gives the reason.
    application->Get<Scenes>().LoadAlone(scene).OnCompleted(
        [this](SceneTask& task) { hasFirstSceneFailed = task.HasFailed(); });
}

// --- running ---

int Game::Main(const Options& options) {
    // Goes round again only when the folder was in use and the other game has ended since. Every
    // other way leaves by return or by an exception.
    while (true) {
        try {
            Game game(options);
            const int code = game.Run();
            game.Quit();
            // The code of a failed run is kept. After a good one the complaints are looked at
            // again, as Quit may have added some.
            return code != 0 ? code : game.Report({});  // errors while it ended
        } catch (const FolderInUse&) {
            bool hasEnded = false;
            const Path occupied = options.data.empty() ? PlayersDataFolder() : Path(options.data);
            // An automatic run has nobody to ask, so it fails at once with the exception that is
            // thrown on below.
            if (!options.IsAutomatic())
                Guard("telling of the running game", [&] { hasEnded = TellOfRunningGame(occupied); });
            if (!hasEnded) throw;
        }
    }
}

int Game::Run() {
    LoadFirstScene();
    // The robot's Run steps the game by itself; the loop serves only runs without one.
    if (robot) Play();
    while (!robot && !HasEnded()) Step();
    if (!options.screenshot.empty() && !hasFirstSceneFailed)
        application->Get<Display>().SaveScreenshot(options.screenshot);
    return Report(Failure());
}

void Game::Play() {
    try {
        robot->Run();
    } catch (const TextError& error) {
        // Kept instead of thrown on, so that a picture can be taken and Failure reports the text
        // with the other reasons. Exceptions other than TextError pass through.
        robotFailure = error.what();
        Guard("picture of the failure", [this] { SaveFailurePicture(); });
    }
}

void Game::SaveFailurePicture() {
    if (application->HasQuit()) return;
    Display& display = application->Get<Display>();
    // A headless run that draws nothing has no surface to take a picture of, so it gets one now.
    if (options.headless && !Draws())
        display.Open({.kind = WindowKind::Offscreen, .width = options.width, .height = options.height});
    const Path folder = options.pictures.empty() ? CompiledContentFolder().parent_path() / "failures"
                                                 : Path(options.pictures);
    // Two stems remove both endings: first_hour.play.yaml becomes first_hour_failed.png.
    const Path file = folder / (Path(options.play).stem().stem().string() + "_failed.png");
    CreateFolder(folder);
    display.SaveScreenshot(file);
    robotFailure += "\n  The screen at that moment: " + file.string();
}

void Game::Step() {
    if (headlessClock) headlessClock->StayAhead(application->GetClock().UtcTicks());
    // A headless frame has a fixed length however long it takes to compute, which makes runs
    // repeatable.
    if (options.headless)
        application->Step(FrameLength);
    else
        StepInWindow();
}

void Game::StepInWindow() {
    Display& display = application->Get<Display>();
    display.TakeEvents();
    const bool isSeen = !display.GetWindow().IsMinimized();
    display.drawsFrames = isSeen;
    const double now = application->GetClock().RealTime();
    // After a stall of 0.5 s the game advances by 0.1 s. The exchange has already moved
    // lastFrameTime to now, so the other 0.4 s are dropped and not caught up later.
    application->Step(std::min(now - std::exchange(lastFrameTime, now), LongestFrame));
    if (isSeen) display.GetWindow().Present();
    // Measured before the sleep below, so the pace sees the work of the frame and not its rest.
    WatchPace(application->GetClock().RealTime() - now);
    const int frameRate = isSeen ? display.frameRate : MinimizedFrameRate;
    // A rate below 1 means no waiting here, and it keeps the division below from dividing by zero.
    if (frameRate < 1) return;
    // What is left of the frame: at 60 frames a second with 5 ms used, about 11.7 ms.
    const double rest = 1.0 / frameRate - (application->GetClock().RealTime() - now);
    if (rest > 0) std::this_thread::sleep_for(std::chrono::duration<double>(rest));
}

// Loading has slow frames of its own, and a window in the background may be shown less often.
void Game::WatchPace(double frameTime) {
    Display& display = application->Get<Display>();
    PaceKeeper& pace = application->Get<PaceKeeper>();
    if (display.drawsFrames && display.GetWindow().HasFocus() && IsPlayable())
        pace.AddFrame(frameTime, display.GetRenderer().settings);
    else
        pace.StartOver();
}

bool Game::HasEnded() const {
    if (application->HasQuit() || isClosed || isInterrupted || hasFirstSceneFailed) return true;
    if (options.frames && application->GetClock().FrameCount() >= *options.frames) return true;
    // A loading problem ends the run as well, or it would wait forever for a game that can't
    // become playable. Failure then tells the two cases apart.
    return options.untilPlayable && !robot && (IsPlayable() || !LoadingProblem().empty());
}

bool Game::IsPlayable() const {
    const Ref<LoadingProcessService> loading = LoadingProcessService::ExistingInstance();
    if (!loading || !loading->IsPlayable()) return false;
    const Ref<ViewManager> views = ViewManager::ExistingInstance();
    // Loading may be done while its screen still covers the game. Without a view manager there is
    // nothing that could cover it.
    return !views || views->GetViewIdOnLayer(Layer::Loading) == NoView;
}

std::string Game::LoadingProblem() const {
    if (hasFirstSceneFailed) return "The first scene can't be loaded";
    // Once the loading service exists, it alone decides whether loading is stuck. The count of
    // frames below is for scenes in which it never appears: 600 frames, or 10 s of headless time.
    if (const Ref<LoadingProcessService> loading = LoadingProcessService::ExistingInstance())
        return loading->StuckAt().empty() ? "" : "Loading is stuck at " + loading->StuckAt();
    const bool isHopeless = options.untilPlayable && application->GetClock().FrameCount() >= LatestLoading;
    return isHopeless ? "Nothing here loads the game" : "";
}

std::string Game::WhyNotPlayable() const {
    if (IsPlayable()) return {};
    const std::string problem = LoadingProblem();
    return problem.empty() ? "it is still loading" : problem;
}

std::vector<Ref<SceneObject>> Game::FindById(std::string_view id) const {
    std::vector<Ref<SceneObject>> found;
    // Inactive objects count too. The registry may know the same objects, so its finds are added
    // only if they aren't in the list yet.
    for (const auto& candidate : application->GetWorld().FindAll<IIdentifiable>(Include::Inactive)) {
        if (candidate->GetUniqueId().RawValue() == id) found.push_back(&candidate.As<Component>()->Object());
    }
    if (const auto locations = application->GetWorld().FindFirst<UniqueIdLocationRegistry>()) {
        for (const Ref<SceneObject>& object : locations->Find(UniqueId(id))) {
            if (std::ranges::find(found, object) == found.end()) found.push_back(object);
        }
    }
    return found;
}

// --- ending ---

std::string Game::Failure() const {
    if (hasFirstSceneFailed) return LoadingProblem();
    if (!robotFailure.empty()) return robotFailure;
    // Not being playable is a failure only for a run that was asked to get there.
    if (!options.untilPlayable || IsPlayable()) return {};
    const std::string problem = LoadingProblem();
    return problem.empty() ? "The run ended before the game was playable" : problem;
}

// Gathers all reasons into one error entry, with the seed that repeats the run, and returns the
// exit code: 0 without reasons, otherwise 1.
int Game::Report(const std::string& failure) const {
    std::vector<std::string> reasons = errors ? errors->Complaints() : std::vector<std::string>();
    if (!failure.empty()) reasons.push_back(failure);
    if (reasons.empty()) return 0;
    std::string text = seed ? Format("The run failed, with --seed {0}:", *seed) : "The run failed:";
    for (const std::string& reason : reasons) text += "\n  " + reason;
    WriteLog(LogSeverity::Error, text);
    return 1;
}

void Game::Quit() {
    // Makes a second call harmless, for instance when the game has quit by itself.
    if (application->HasQuit()) return;
    if (const Ref<SaveService> saves = SaveService::ExistingInstance()) {
        saves->BeginLastSave();
        application->Get<Display>().drawsFrames = false;
        // Saving needs frames to go on. The limit of 300 keeps a save that never finishes from
        // holding the program, and saves is checked each time because a step may end the service.
        for (int frame = 0; frame < LongestLastSave && saves && saves->IsInLastSave(); ++frame) {
            application->Step(FrameLength);
            if (!options.headless) std::this_thread::sleep_for(std::chrono::duration<double>(FrameLength));
        }
    }
    application->Quit();
    application->Step(0);
    // Leaves the time for the next headless run with this folder, which resumes from it.
    if (headlessClock) headlessClock->Store(application->GetClock().UtcTicks());
}

// The process lives on, so its files are put back as they were before the application had its say.
void Game::Kill() {
    // A job still running could write to the folder while it is being copied.
    application->GetJobs().WaitForAll();
    const TemporaryFolder kept;
    CopyFolder(dataFolder, kept / "data");
    application.reset();
    // Emptied before the copy goes back, as copying alone would leave files that the closing
    // application has added.
    for (const Path& folder : ListFolders(dataFolder)) DeleteFolder(folder);
    for (const Path& file : ListFiles(dataFolder)) DeleteFile(file);
    CopyFolder(kept / "data", dataFolder);
}

void Game::Restart(bool isKilled, double secondsAway) {
    Reopen(isKilled ? Ending::Kill : Ending::Quit, secondsAway);
    LoadFirstScene();
}

void Game::Reopen(Ending ending, double secondsAway) {
    // Quit comes before the time is read, because its last save steps the clock onwards.
    if (ending == Ending::Quit) Quit();
    auto time = std::make_unique<ManualTime>();
    // The new clock begins at the old one's time plus the time away. It has to be read before Kill
    // destroys the application. In a window the machine's clock is used instead, so secondsAway
    // has no effect there.
    time->utcTicks = application->GetClock().UtcTicks();
    time->Advance(secondsAway);
    if (ending == Ending::Kill) Kill();
    // After Quit this closes the old application before the next one opens; after Kill it is
    // already gone.
    application.reset();
    if (options.headless)
        Open(std::move(time));
    else
        Open(std::make_unique<MachineTime>());
}

}  // namespace Velmora
