/*
 * Carries the store's texts to and from the backend and files on the device. Every backend call
 * goes through Question, which starts a timeout, hands the client two callbacks and lets the first
 * of answer, error and timeout decide the outcome. File errors are caught and logged here, so
 * callers see only missing entries or nothing at all.
 */
#include "store/backend/store_backend.h"

#include "assets/build_info/build_info.h"
#include "core/util/safe_invoke.h"
#include "engine/files/folders.h"

namespace Velmora {
namespace {

Path DataFolder(std::string_view name) {
    return Application::Current().Get<Folders>().persistentData / name;
}

// A full disk must not end a purchase: the game goes on from memory.
void WriteEntries(const Path& folder, const BackendTexts& entries) {
    // One try spans all entries, so the first failure also skips those after it.
    try {
        CreateFolder(folder);
        for (const auto& [key, text] : entries) WriteFile(folder / (key + ".json"), text);
    } catch (const FileError& error) {
        DebugTools::LogRefusal("The store can't write its data: {0}", error.what());
    }
}

// One question, and whoever waits for its end.
template <class Result>
class Question {
public:
    using Success = std::function<void(const Result&)>;

    template <class Call>
    static void Ask(std::string what, Call call, Success success, std::function<void()> failure) {
        // Shared by both callbacks and the timeout routine, so it lives as long as one of them may
        // still end it.
        const auto question = std::make_shared<Question>();
        question->what = std::move(what);
        question->failure = std::move(failure);
        // Started before the call, so that even an answer given during the call finds a timeout to
        // stop.
        question->timeout = StartRoutine(FailLater(question));
        // Runs before Ask returns, which is why callers may capture their locals by reference in
        // it. The success and failure callbacks can run much later and must own what they use.
        call(
            [question, success](const Result& result) {
                // An answer after the timeout is dropped: at 9 seconds the failure has already
                // been reported at 8. A save reported as failed may thus still have reached the
                // backend.
                if (question->End()) SafeInvoke(success, result);
            },
            [question](const BackendError& error) {
                question->Fail(Format("{0} {1}", ToString(error.error), error.errorMessage));
            });
    }

private:
    static Routine FailLater(std::shared_ptr<Question> question) {
        co_await RealSeconds(StoreBackendTimeoutSeconds);
        // Cleared before Fail, since End stops the timeout and this routine is that timeout.
        question->timeout = {};
        question->Fail("no answer");
    }

    bool End() {
        timeout.Stop();
        // True for the first caller only, which keeps a question from calling back twice.
        return !std::exchange(hasEnded, true);
    }

    // A warning, because players do go offline.
    void Fail(const std::string& report) {
        if (!End()) return;
        DebugTools::LogRefusal("{0} failed: {1}", what, report);
        SafeInvoke(failure);
    }

    std::string what;
    std::function<void()> failure;
    RoutineHandle timeout;
    bool hasEnded = false;
};

}  // namespace

void BackendConfigLoader::LoadConfigFromCloud(std::vector<std::string> keys, bool persist,
                                              bool tagWithAppVersion, OnBackendTexts success,
                                              std::function<void()> failure) {
    if (tagWithAppVersion) {
        // Has to happen before the lambda below copies the keys, because the answer is filtered by
        // the tagged names.
        for (std::string& key : keys) key += "-" + BuildInfo::AppVersion();
    }
    const auto received = [keys, persist, success](BackendTexts entries) {
        // Keys become names of files, so only those that were asked for count.
        erase_if(entries, [&](const auto& entry) { return std::ranges::count(keys, entry.first) == 0; });
        // An answer with no wanted entries leaves the files as they are. Otherwise writing is
        // tried before success is told.
        if (persist && !entries.empty()) PersistData(entries);
        SafeInvoke(success, entries);
    };
    Question<BackendTexts>::Ask(
        "Reading the config keys",
        [&](auto answer, auto error) { BackendClient::Current().GetTitleData(keys, answer, error); },
        received, std::move(failure));
}

void BackendConfigLoader::PersistData(const BackendTexts& entries) {
    WriteEntries(DataFolder("CloudConfigs"), entries);
}

BackendPlayerDataAccess::BackendPlayerDataAccess() : playerDataPath(DataFolder("PlayerCloudData")) {}

void BackendPlayerDataAccess::LoadPlayerDatasFromCloud(const std::vector<std::string>& keys,
                                                       OnBackendTexts success,
                                                       std::function<void()> failure) {
    Question<BackendTexts>::Ask(
        "Reading the player data",
        [&](auto answer, auto error) { BackendClient::Current().GetUserData(keys, answer, error); },
        std::move(success), std::move(failure));
}

void BackendPlayerDataAccess::SavePlayerDatasToCloud(const BackendTexts& entries,
                                                     std::function<void()> success,
                                                     std::function<void()> failure) {
    // The client's Done value carries nothing the caller needs, so success is called without
    // arguments.
    Question<BackendClient::Done>::Ask(
        "Saving the player data",
        [&](auto answer, auto error) {
            BackendClient::Current().UpdateUserData({.data = entries}, answer, error);
        },
        [success](BackendClient::Done) { SafeInvoke(success); }, std::move(failure));
}

BackendTexts BackendPlayerDataAccess::LoadDataSavedLocally(const std::vector<std::string>& keys) const {
    BackendTexts entries;
    for (const std::string& key : keys) {
        // The try is inside the loop, so one unreadable file doesn't cost the other keys. A file
        // that doesn't exist is left out without a log entry, as on a first start.
        try {
            const Path file = playerDataPath / (key + ".json");
            if (FileExists(file)) entries.emplace(key, ReadFile(file));
        } catch (const FileError& error) {
            DebugTools::LogError("LoadDataSavedLocally - unable to Load: {0} \n{1}", key, error.what());
        }
    }
    return entries;
}

void BackendPlayerDataAccess::PersistDataLocally(const BackendTexts& entries) const {
    WriteEntries(playerDataPath, entries);
}

}  // namespace Velmora
