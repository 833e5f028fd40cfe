#include <gmock/gmock.h>

#include <algorithm>
#include <set>

#include "app/testing/played_game.h"
#include "engine/base/regex.h"
#include "engine/device/device.h"
#include "engine/ui/label.h"
#include "services/localization/localization_service.h"

namespace Velmora {
namespace {

using Texts = std::set<std::string>;
using testing::Contains;

// What the labels say on the HUD, in the build menu, the store and the settings.
Texts ReadScreens(PlayedGame& game) {
    game.Play("- wait: 2\n- finish ceremonies:\n- wait: 1");
    Texts texts;
    for (const std::string button :
         {"{ id: BuildingSelectionButton }", "{ id: StoreButton }", "TopBarView/Settings"}) {
        game.Play("- tap: " + button + "\n- wait: 1.5");
        for (const Ref<Label>& label : game.GetWorld().FindAll<Label>()) {
            // The small print of the settings names the server and the content for our support.
            if (label->Name() != "Backend" && label->Name() != "Content") texts.insert(label->Text());
        }
        game.Play("- back:\n- { expect: in city, is: true }\n- wait: 1.5");
    }
    return texts;
}

void Choose(PlayedGame& game, const std::string& language) {
    game.Play("- tap: TopBarView/Settings\n- tap: Tabs/LanguageTab\n- tap: Buttons/" + language +
              "\n- tap: Buttons/Yes\n- wait: 1\n- wait for: playable");
}

// Some words, such as "Shop", are the same in two languages.
bool IsATextOfThePresentLanguage(const std::string& text) {
    return std::ranges::any_of(LocalizationService::FindKeysByPrefix(""), [&](const std::string& key) {
        std::string value;
        return LocalizationService::TryGetStaticValue(key, value) && value == text;
    });
}

bool HasAWord(const std::string& text) {
    return Regex("(^| )[A-Za-z]{3}").IsMatch(text);
}

TEST(Languages, TheDeviceChoosesFirstAndThenThePlayer) {
    PlayedGame game({.prepare = [](Application& application) {
        application.Get<Device>().language = DeviceLanguage::Italian;
    }});
    game.Play("- wait for: { text: Costruisci }");
    // Its wealth makes the second level, which opens the store.
    game.Play("- own: AC_Property_Orange_Terrain01\n- wait: 2");

    Choose(game, "English");
    const Texts english = ReadScreens(game);
    EXPECT_THAT(english, Contains("Daily Capsule"));

    Choose(game, "German");
    const Texts german = ReadScreens(game);
    EXPECT_THAT(german, Contains("Tageskapsel"));
    for (const std::string& text : german) {
        if (english.contains(text) && HasAWord(text))
            EXPECT_TRUE(IsATextOfThePresentLanguage(text)) << "\"" << text << "\" stayed English";
    }

    game.KillAndRestart();
    game.Play("- wait for: { text: Bauen }");
}

}  // namespace
}  // namespace Velmora
