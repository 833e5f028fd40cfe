#pragma once

#include "core/messaging/display_message_popup_request.h"
#include "core/testing/test_game.h"
#include "core/time/time_service.h"
#include "data/save/local_save_service_provider.h"
#include "data/save/save_service.h"
#include "data/save/tests/note.h"
#include "engine/base/format.h"
#include "engine/files/folders.h"

namespace Velmora {

// A feature that keeps one line, and hands it over whenever everybody is asked to.
class Diary : public CommunicatorBehaviour {
public:
    std::string line;
    std::string answers;  // "+" for a save that was stored, "-" for one that wasn't
    int popups = 0;
    std::string lastPopup;  // the key of its title
    std::function<void()> onPopupClosed;

    void Load(std::string record = "Diary") {
        auto request = Create<LoadDataRequest>();
        request->appSaves = {std::make_shared<Note>(std::move(record))};
        Send(request);
    }
    void Save(std::string record = "Diary") {
        auto request = Create<SaveDataRequest>();
        request->appSaves = {std::make_shared<Note>(std::move(record), line)};
        Send(request);
    }

    // Called with what was stored, right when that is known.
    std::function<void(const std::string& line)> onStored;

private:
    void SetupCommunicatorCallback() override {
        On<MandatorySaveMessage>([this] { Save(); });
        On<SaveDataResponse>([this](const auto& response) {
            answers += response.success ? '+' : '-';
            const auto& request = static_cast<const SaveDataRequest&>(*response.OriginalRequest());
            if (response.success && onStored) onStored(static_cast<Note&>(*request.appSaves[0]).text);
        });
        On<LoadDataResponse>(
            [this](const auto& response) { line = static_cast<Note&>(*response.Records()[0]).text; });
        On<DisplayMessagePopupRequest>([this](const auto& popup) {
            ++popups;
            lastPopup = popup.titleKey;
            onPopupClosed = popup.onCompleteCallback;
        });
    }
};

// Moved by hand, but frames don't wait for the thread that writes.
struct FreeTime : ManualTime {
    bool IsMovedByHand() const override { return false; }
};

// One run of a game that saves into a folder.
struct SaveGame : TestGame {
    explicit SaveGame(const Path& folder, std::unique_ptr<TimeSource> time = std::make_unique<ManualTime>())
        : TestGame(std::move(time)) {
        application.Get<Folders>().persistentData = folder;
        std::make_shared<LocalTimeServiceProvider>()->Startup();
        Add<LocalSaveManagerServiceProvider>();
    }

    template <class Notice>
    void Tell() {
        Bus().Broadcast(Notice{});
        Step(3);
    }
    // The way to a playable game, which loads the diary.
    void Play(int mostFrames = 15) {
        Tell<GameLoadingFirstTimeLoadingNotice>();
        Tell<GameLoadingPrerequisiteNotice>();
        diary.line.clear();
        diary.Load();
        application.StepUntil([this] { return !diary.line.empty(); }, mostFrames);
        Tell<GameLoadingFinishedNotice>();
    }

    // What a restart of the game does, within the same program.
    void Restart() {
        Tell<GameLoadingSaveNotice>();
        Step(40);
        Tell<GameLoadingRestartNotice>();
        Tell<GameLoadingDestroyServicesNotice>();
        LocalSaveManagerServiceProvider::ExistingInstance()->ClearAndRestart();
        Play();
    }

    Diary& diary = Add<Diary>();
};

}  // namespace Velmora
