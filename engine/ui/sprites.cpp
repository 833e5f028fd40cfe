#include "engine/ui/sprites.h"

#include "engine/app/application.h"
#include "engine/assets/assets.h"
#include "engine/base/log.h"
#include "engine/graphics/shapes/icons.h"
#include "engine/ui/field_kinds.h"

namespace Velmora {

namespace {

// Reads like a picture that nobody could mistake for one that is meant.
struct MissingSprites {
    std::set<std::string, std::less<>> reported;
    Sprite standIn = Sprite::Whole(Texture::StandIn());
};

}  // namespace

Sprite FindSprite(std::string_view name) {
    Application& application = Application::Current();
    Assets& assets = application.Get<Assets>();
    static const std::vector<std::string_view>& drawn = *new std::vector(IconSheet::Names());
    if (std::ranges::find(drawn, name) != drawn.end()) return application.Get<IconSheet>().Get(name);
    try {
        return *assets.Get<Sprite>(name);
    } catch (const AssetError& error) {
        MissingSprites& missing = application.Get<MissingSprites>();
        if (missing.reported.emplace(name).second) WriteLog(LogSeverity::Error, error.what());
        return missing.standIn;
    }
}

void FieldKind<Sprite>::Read(Sprite& value, const TextNode& text, FieldContext&) {
    value = text.Word().empty() ? Sprite() : FindSprite(text.Word());
}

std::string FieldKind<Sprite>::Write(const Sprite& value) {
    return value ? value.texture->Name() : "none";
}

}  // namespace Velmora
