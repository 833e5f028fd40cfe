/*
 * Restarts a fully started game while a call to the backend is still open, once with an upload and
 * once with a download of texts, and checks that the restart goes through.
 */
#include <gtest/gtest.h>

#include "app/testing/played_game.h"
#include "engine/device/device.h"
#include "engine/device/local_backend_client.h"
#include "services/backend/login/backend_user_service_provider.h"
#include "services/backend/save/save_data_manipulator.h"
#include "services/localization/localization_service.h"

namespace Velmora {
namespace {

TEST(SoftRestart, DropsAnUploadUnderWayWithoutAnError) {
    LocalBackendClient* backend = nullptr;
    PlayedGame game({.prepare = [&](Application&) { backend = &BackendClient::Use<LocalBackendClient>(); }});
    game.Wait(3);
    // Set after the start, so the loading isn't slowed down. The upload takes 2 seconds and the
    // restart comes after 0.5, while the answer is still due.
    backend->delay = 2;
    game.GetWorld().FindFirst<BackendUserServiceProvider>()->Get<SaveDataManipulator>()->InvalidateSaves();
    game.Wait(0.5);
    game.Broadcast(GameLoadingNeedRestart{});
    game.WaitUntilPlayable();
}

TEST(SoftRestart, DoesNotWaitForTheTextsOfANewLanguage) {
    LocalBackendClient* backend = nullptr;
    PlayedGame game({.prepare = [&](Application& application) {
        backend = &BackendClient::Use<LocalBackendClient>();
        const std::string& version = application.Get<Device>().appVersion;
        // The entry carries the app's own version, so it counts as made for this game and is asked
        // for.
        backend->titleData["Localization.TableOfContent"] = "Localization/German-" + version + "\n";
    }});
    game.Wait(3);
    backend->isSilent = true;
    // Forgets the downloads of the start, so the wait below ends with the request for the German
    // texts.
    backend->calls.clear();
    LocalizationService::ChangeLanguage(DeviceLanguage::German, true);
    game.StepUntil([&] { return std::ranges::count(backend->calls, "GetTitleData") > 0; });
    // Has to exist before the broadcast to hear the notice. The backend stays silent throughout,
    // so the restart can't have waited for its answer.
    Spy<GameLoadingRestartNotice> restarts;
    game.Broadcast(GameLoadingNeedRestart{});
    game.StepUntil([&] { return restarts.Heard(); }, 5);
}

}  // namespace
}  // namespace Velmora
