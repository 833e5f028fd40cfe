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

Sprite Find(std::string_view name, const std::string& place) {
    Application& application = Application::Current();
    if (IconSheet::Has(name)) return application.Get<IconSheet>().Get(name);
    try {
        return *application.Get<Assets>().Get<Sprite>(name);
    } catch (const AssetError& error) {
        MissingSprites& missing = application.Get<MissingSprites>();
        // emplace tells whether the name is new to the set, so a second miss stays quiet even when
        // it comes from another place.
        if (missing.reported.emplace(name).second) WriteLog(LogSeverity::Error, place + error.what());
        return missing.standIn;
    }
}

}  // namespace

Sprite FindSprite(std::string_view name) {
    return Find(name, {});
}

Sprite FindSprite(const TextNode& name) {
    return Find(name.Word(), name.Place() + ": ");
}

void FieldKind<Sprite>::Read(Sprite& value, const TextNode& text, FieldContext&) {
    // An empty word means no sprite; it is not looked up, so nothing is logged for it.
    value = text.Word().empty() ? Sprite() : FindSprite(text);
}

std::string FieldKind<Sprite>::Write(const Sprite& value) {
    return value ? value.texture->Name() : "none";
}

}  // namespace Velmora
