#include "app/preloader.h"

#include "engine/animation/animator_controller.h"
#include "engine/animation/timeline.h"
#include "engine/app/application.h"
#include "engine/assets/scenes.h"
#include "engine/assets/template.h"
#include "engine/graphics/font.h"
#include "engine/ui/label_style.h"

namespace Velmora {

namespace {

constexpr std::size_t Frames = 60;  // loading takes longer than this

constexpr char32_t FirstLetter = U'!', LastLetter = U'~';
constexpr int LettersPerFrame = 2;

// What developers alone see, what comes behind a loading screen of its own, and what belongs to one city.
constexpr std::string_view LeftOut[] = {
    "Developer/",           "Minigames/",     "Scenes/",         "BuildingVisual/",
    "BuildMenuCardVisual/", "BigCardVisual/", "PropertyVisual/", "Props/"};

bool IsWanted(const AssetKey& asset) {
    if (asset.type == &TypeOf<SceneText>()) return asset.key.ends_with("Ceremony");
    const Type* const types[] = {&TypeOf<Template>(), &TypeOf<Clip>(), &TypeOf<AnimatorController>(),
                                 &TypeOf<Timeline>()};
    return std::ranges::count(types, asset.type) > 0 &&
           std::ranges::none_of(LeftOut,
                                [&](std::string_view folder) { return asset.key.starts_with(folder); });
}

}  // namespace

Preloader::Preloader() : nextLetter(FirstLetter) {
    Application& application = Application::Current();
    LabelStyles& styles = application.Get<LabelStyles>();
    for (const char* style : {"Body", "Strong"}) fonts.push_back(styles.FindFont(styles.Find(style)->font));
    keys = application.Get<Assets>().AllKeys();
    std::erase_if(keys, std::not_fn(IsWanted));
    // Icons are packed as they are asked for, and those of the HUD should share their pages.
    std::ranges::stable_partition(
        keys, [](const AssetKey& asset) { return asset.key.find("Hud") != std::string::npos; });
    application.At(FrameStep::FrameEnd).Add([this] { Step(); });
}

// What can't be read is reported when somebody needs it.
void Preloader::Step() {
    for (int i = 0; i < LettersPerFrame && nextLetter <= LastLetter; ++i, ++nextLetter) {
        for (const auto& font : fonts) font->GetGlyph(nextLetter);
    }
    const std::size_t end = std::min(loads.size() + keys.size() / Frames + 1, keys.size());
    while (loads.size() < end) {
        const AssetKey& asset = keys[loads.size()];
        loads.push_back(Application::Current().Get<Assets>().Load(*asset.type, asset.key));
    }
}

}  // namespace Velmora
