/*
 * Runs a whole game for a test, with assets and tables changed through a temporary overlay folder.
 * The constructor writes the overlay before it builds the game, because the game gets the folder
 * with its options. Begin then carries out each start, the first as well as those after Restart
 * and KillAndRestart, so all of them are prepared alike. Failures to load are thrown as errors.
 */
#include "app/testing/played_game.h"

#include "app/game.h"
#include "content/compiler/compile.h"
#include "messages/game_session.h"

namespace Velmora {

namespace {

// Replaces the text in all sources and insists on exactly one place, so that an edit can't
// silently miss or hit twice after the tables have changed.
void Edit(Authoring::Sources& sources, const std::string& from, const std::string& to) {
    int count = 0;
    for (auto& [file, text] : sources) {
        // The search goes on behind the replacement. Otherwise an edit from "a" to "aa" would find
        // its own result for ever.
        for (auto at = text.find(from); at != std::string::npos; at = text.find(from, at + to.size())) {
            text.replace(at, from.size(), to);
            ++count;
        }
    }
    if (count != 1) throw ArgumentError(Format("'{0}' stands {1} times in the tables", from, count));
}

// Compiling takes longer than a start of the game, and the tests of one file often share their tables.
const Authoring::Compiled& CompileTables(const PlayedGameSetup& setup) {
    // Keyed by the full text of all sources, so the same edits compile once per process. The
    // references handed out stay valid, as a map's nodes don't move and the map is never
    // destroyed.
    static auto& known = *new std::map<Authoring::Sources, Authoring::Compiled>;
    Authoring::Sources sources = Authoring::ReadSources("content/tables");
    for (const auto& [from, to] : setup.tableEdits) Edit(sources, from, to);
    // Joins after the edits, so they neither change this block nor count matches in it.
    if (!setup.tables.empty()) sources["tables of the test"] = setup.tables;
    if (!known.contains(sources))
        known[sources] =
            Authoring::Compile(sources, ReadFile("content/numbers.txt"), Authoring::Audience::Test);
    const Authoring::Compiled& compiled = known.at(sources);
    if (!compiled.problems.empty()) throw ArgumentError(compiled.problems.front().ToString());
    return compiled;
}

void WriteOverlay(const PlayedGameSetup& setup, const Path& folder) {
    const auto write = [&](const Path& name, const std::string& content) {
        CreateFolder((folder / name).parent_path());
        WriteFile(folder / name, content);
    };
    for (const auto& [name, text] : setup.assets) write(name, text);
    // Without changes to the tables no containers are written, and the compiling is spared.
    if (setup.tables.empty() && setup.tableEdits.empty()) return;
    for (const auto& [table, bytes] : CompileTables(setup).containers)
        write("DatabaseBundle/" + table + ".bytes", bytes);
}

}  // namespace

PlayedGame::PlayedGame(PlayedGameSetup wanted) : setup(std::move(wanted)) {
    WriteOverlay(setup, overlay);
    Options options;
    options.headless = true;
    options.tutorials = setup.playsTutorials;
    options.seed = setup.seed;
    options.width = setup.width;
    options.height = setup.height;
    options.intros = setup.playsIntros;
    options.draws = setup.draws;
    options.overlay = static_cast<const Path&>(overlay);
    game = std::make_unique<Game>(options);
    Begin();
}

PlayedGame::~PlayedGame() = default;

void PlayedGame::Begin() {
    // Has to come before the first scene loads, so that its objects already meet the prepared
    // device or backend.
    if (setup.prepare) setup.prepare(GetApplication());
    game->LoadFirstScene();
    SpyBase::AttachAll();
    if (setup.waitsUntilPlayable) WaitUntilPlayable();
}

void PlayedGame::Travel(const std::string& city) {
    Broadcast(ChangeGameSession{.newSessionId = city});
    WaitUntilPlayable();
}

void PlayedGame::WaitUntilPlayable() {
    // A request to load takes some frames until loading begins, and one may wait behind another.
    constexpr int CalmFrames = 10;
    int calm = 0;
    const auto isCalm = [&] {
        if (const std::string problem = game->LoadingProblem(); !problem.empty()) throw StateError(problem);
        // One check that isn't playable sets the count back to 0, so a short playable moment
        // between two loadings doesn't end the wait. It takes eleven playable checks in a row.
        calm = game->IsPlayable() ? calm + 1 : 0;
        return calm > CalmFrames;
    };
    if (!GetApplication().StepUntil(isCalm, 300 * 60)) throw StateError("The game doesn't become playable");
}

void PlayedGame::Play(const std::string& script) {
    // A restart in the script is prepared like every other start of this game.
    struct Host : RobotHost {
        PlayedGame& played;
        explicit Host(PlayedGame& played) : played(played) {}
        std::string WhyNotPlayable() const override { return played.game->WhyNotPlayable(); }
        std::vector<Ref<SceneObject>> FindById(std::string_view id) const override {
            return played.game->FindById(id);
        }
        // Goes through PlayedGame rather than straight to the game, so that Begin prepares the new
        // start.
        void Restart(bool isKilled, double secondsAway) override {
            isKilled ? played.KillAndRestart(secondsAway) : played.Restart(secondsAway);
        }
    } host(*this);
    Robot(host, TextNode::Parse(script, "steps"), setup.seed).Run();
}

void PlayedGame::Wait(double seconds) {
    // Rounds up, so that even a wait of 0.01 seconds, which is 0.6 frames, takes one step.
    Step(static_cast<int>(std::ceil(seconds * 60)));
}

void PlayedGame::Away(double seconds) {
    game->Away(seconds);
}

void PlayedGame::Restart(double secondsAway) {
    game->Reopen(Game::Ending::Quit, secondsAway);
    Begin();
}

void PlayedGame::KillAndRestart(double secondsAway) {
    game->Reopen(Game::Ending::Kill, secondsAway);
    Begin();
}

}  // namespace Velmora
