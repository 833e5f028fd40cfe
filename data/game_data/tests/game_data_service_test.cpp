/*
 * Tests the game data service with two small providers and one listener that stands in for
 * everything around it. The listener answers load requests and writes down each message as a short
 * text, so the test can compare exact sequences. Session loads at a fixed step and handles the
 * game session, while Rooms loads only when its flag is set. The parts of the test build on each
 * other, since flags and the session id carry over.
 */
#include "data/game_data/game_data_service.h"

#include <gmock/gmock.h>

#include "core/testing/test_game.h"
#include "data/save/tests/note.h"

namespace Velmora {
namespace {

using testing::ElementsAre;

// The save service's place, and that of the loading process: writes down what it is told.
struct Others : CommunicatorBehaviour {
    void SetupCommunicatorCallback() override {
        On<SaveDataMessage>(
            [this](const auto& message) { heard.push_back("save " + Names(message.appSaves)); });
        On<LoadDataRequest>([this](const auto& request) {
            heard.push_back("load " + Names(request.appSaves));
            // Answers at once and reports success, so the records come back to the service as
            // loaded.
            auto response = request.GetResponse();
            response->success = true;
            Send(response);
        });
        On<TaskLoadingMessage>([this](const auto& message) {
            const LoadingTaskTracker& task = message.trackerState;
            // Any status but Finished is written down as a beginning.
            const bool isDone = task.Status() == LoadingTrackingStatus::Finished;
            heard.push_back((isDone ? "end " : "begin ") + std::string(task.SubTask().type->Name()));
        });
        On<GameSessionOpen>(
            [this](const auto& open) { heard.push_back("open " + open.sessionContext.RawValue()); });
        On<GameSessionClose>([this] { heard.push_back("close"); });
        On<GetSessionGameDataResponse>(
            [this](const auto& response) { heard.push_back("in " + response.sessionId); });
    }
    static std::string Names(const AppSaveList& saves) {
        std::string names;
        // Names are joined without a separator, hence "SessionCities" below.
        for (const auto& save : saves) names += save->Filename();
        return names;
    }
    // Empties the list, so each check sees only what came since the one before.
    std::vector<std::string> Heard() { return std::exchange(heard, {}); }
    std::vector<std::string> heard;
};

struct Session : GameDataServiceProvider {
    // Puts Session ahead of Rooms, although the test adds Rooms first.
    int Priority() const override { return 0; }
    bool HasRequestForNotice(const GameLoadingNotice& notice) const override {
        return &notice.GetType() == &TypeOf<GameLoadingPrerequisiteNotice>();
    }
    void RetrieveSaveData(AppSaveList& saves) override { saves.push_back(std::make_shared<Note>("Session")); }
    void RetrieveLoadableData(AppSaveList& saves) override {
        for (const char* name : {"Session", "Cities"}) saves.push_back(std::make_shared<Note>(name));
    }
    bool LoadData(AppSave& save) override {
        // Cities is accepted without further effect; only the Session record opens the session.
        if (save.Filename() != "Session") return save.Filename() == "Cities";
        auto open = Message::Create<GameSessionOpen>();
        open->sessionContext = UniqueId(city);
        Communicator().Broadcast(open);
        return true;
    }
    void OnChangeGameSession(const ChangeGameSession& change) override {
        city = change.newSessionId;
        // The new id is to be saved, which the service does in its next update.
        dataSavePending = true;
    }
    void OnGameDataLoaded(const GameDataLoaded&) override { ADD_FAILURE() << "a session isn't plain data"; }
    void Clean() override { ++cleaned; }
    std::shared_ptr<GameDataResponseMessage> CreateGameDataResponse(
        const GameDataRequestMessage& request) override {
        if (!request.As<GetSessionGameDataRequest>()) return nullptr;
        auto response = std::static_pointer_cast<GetSessionGameDataResponse>(request.GetResponse());
        response->sessionId = city;
        return response;
    }
    std::string city = "AC";
    int cleaned = 0;
};

// On demand, and only once it has something to load.
struct Rooms : GameDataServiceProvider {
    int Priority() const override { return 1; }
    void RetrieveSaveData(AppSaveList& saves) override { saves.push_back(std::make_shared<Note>("Rooms")); }
    void RetrieveLoadableData(AppSaveList& saves) override {
        // Without rooms the list stays empty, and the service then has nothing to request.
        if (hasRooms) saves.push_back(std::make_shared<Note>("Rooms"));
    }
    bool LoadData(AppSave& save) override { return save.Filename() == "Rooms"; }
    bool hasRooms = false;
};

TEST(GameDataService, LoadsSavesAndSpeaksForTheSession) {
    TestGame game;
    Others& others = game.Add<Others>();
    Rooms& rooms = game.Add<Rooms>();
    Session& session = game.Add<Session>();
    MessageCommunicator& line = Bus();

    line.Broadcast(GameLoadingGameplayNotice{});
    game.Step(5);
    // Neither provider asks for the gameplay step, so nothing may happen.
    EXPECT_THAT(others.Heard(), ElementsAre());
    line.Broadcast(GameLoadingPrerequisiteNotice{});
    game.Step(8);
    // The request goes out before the service reports that Session has begun. The end follows a
    // frame after the records were accepted, and is reported once for both of them.
    EXPECT_THAT(others.Heard(), ElementsAre("begin LoadDataRequest", "load SessionCities", "begin Session",
                                            "open AC", "end LoadDataRequest", "end Session"));

    rooms.dataLoadRequestPending = true;
    game.Step(8);
    // With nothing to load there is no request, and so no beginning that would never end. The flag
    // is used up all the same and has to be set again below.
    EXPECT_THAT(others.Heard(), ElementsAre());
    rooms.hasRooms = rooms.dataLoadRequestPending = rooms.dataSavePending = session.dataSavePending = true;
    game.Step(8);
    // Both saves come before the load, Session's first because of its priority.
    EXPECT_THAT(others.Heard(), ElementsAre("save Session", "save Rooms", "begin LoadDataRequest",
                                            "load Rooms", "begin Rooms", "end LoadDataRequest", "end Rooms"));

    auto change = Message::Create<ChangeGameSession>();
    change->newSessionId = "Paris";
    line.Broadcast(change);
    game.Step(3);
    others.Communicator().Send(GetSessionGameDataRequest{});
    game.Step(5);
    // The change of session led to a save by itself, and the answer already carries the new id.
    EXPECT_THAT(others.Heard(), ElementsAre("save Session", "in Paris"));

    line.Broadcast(GameLoadingChangeContextNotice{});
    game.Step(5);
    EXPECT_THAT(others.Heard(), ElementsAre("close"));
    EXPECT_EQ(session.cleaned, 1);
}

}  // namespace
}  // namespace Velmora
