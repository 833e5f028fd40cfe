#include "engine/ui/label_style.h"

#include "engine/app/application.h"
#include "engine/assets/assets.h"
#include "engine/base/guard.h"
#include "engine/base/log.h"
#include "engine/graphics/font.h"
#include "engine/ui/field_kinds.h"
#include "engine/ui/ui_assets.h"

namespace Velmora {

void LabelStyle::Describe(Description& style) {
    using Self = LabelStyle;
    style.Add<&Self::font, &Self::size, &Self::lineHeight>();
    style.Include(&LabelStyle::letters);
}

void TextStyle::Describe(Description& letters) {
    using Self = TextStyle;
    letters
        .Add<&Self::color, &Self::gradient, &Self::dilate, &Self::outlineColor, &Self::outlineWidth,
             &Self::underlayColor, &Self::underlayOffset, &Self::underlaySoftness, &Self::underlayDilate>();
}

const std::shared_ptr<const LabelStyle>& LabelStyles::Plain() {
    // Allocated and never freed, so the reference stays valid even while other statics are
    // destroyed at exit.
    static const auto& plain = *new auto(std::make_shared<const LabelStyle>());
    return plain;
}

void LabelStyles::Read() {
    // Set before reading, so that a failure on the way isn't tried again at each later lookup.
    isRead = true;
    Assets& assets = Application::Current().Get<Assets>();
    for (const std::string& key : assets.Keys<LabelStyleSheet>()) {
        const auto sheet = assets.Get<LabelStyleSheet>(key);
        // One that is wrong doesn't spoil the others.
        for (const auto& [name, values] : sheet->text.Entries())
            Guard("reading a text style", [&] { ReadStyle(name, values); }, name);
    }
}

void LabelStyles::ReadStyle(const std::string& name, const TextNode& values) {
    auto style = std::make_shared<LabelStyle>();
    // The copy is made before the loop, so the style's own entries override it wherever "like"
    // stands among them.
    if (const TextNode* like = values.Find("like")) {
        const auto base = styles.find(like->Word());
        if (base == styles.end()) like->Fail("there is no style '" + like->Word() + "' above this one");
        *style = *base->second;
    }
    FieldContext context;
    for (const auto& [field, value] : values.Entries()) {
        if (field == "like") continue;
        const Field* found = FieldKind<LabelStyle>::TheDescription().FindField(field);
        if (!found) value.Fail("a text style has no entry '" + field + "'");
        found->Read(style.get(), value, context);
    }
    // If a name comes twice, the later style replaces the earlier one.
    styles[name] = std::move(style);
}

std::shared_ptr<const LabelStyle> LabelStyles::Find(std::string_view name) {
    if (!isRead) Read();
    // An unknown name gets an entry too, which then holds the plain style, so its error is written
    // once.
    auto& style = styles[std::string(name)];
    if (!style) {
        WriteLog(LogSeverity::Error, "There is no text style '" + std::string(name) + "'");
        style = Plain();
    }
    return style;
}

std::shared_ptr<Font> LabelStyles::FindFont(const std::string& name) {
    // Stays valid while the call to FindFont below adds to the map: an unordered_map doesn't move
    // its elements.
    auto& font = fonts[name];
    if (font) return font;
    Assets& assets = Application::Current().Get<Assets>();
    try {
        font = assets.Get<Font>(name);
        // For letters that the game's own fonts lack: those of further languages, then all sorts of signs.
        static const std::string Helpers[] = {"Quicksand-Bold", "DejaVuSans-Bold"};
        // The search starts behind the font itself, so the chain ends: other fonts lead to
        // Quicksand-Bold, that to DejaVuSans-Bold, and that to nothing. A helper that the assets
        // lack is skipped.
        const auto own = std::ranges::find(Helpers, name);
        const auto next = std::find_if(own == std::end(Helpers) ? Helpers : own + 1, std::end(Helpers),
                                       [&](const std::string& helper) { return assets.Has<Font>(helper); });
        if (next != std::end(Helpers)) font->SetFallback(FindFont(*next));
    } catch (const AssetError&) {
        font = Font::Load(name);  // tells what is missing, and shows boxes
    }
    return font;
}

void FieldKind<std::shared_ptr<const LabelStyle>>::Read(std::shared_ptr<const LabelStyle>& value,
                                                        const TextNode& text, FieldContext&) {
    value = text.Word().empty() ? LabelStyles::Plain()
                                : Application::Current().Get<LabelStyles>().Find(text.Word());
}

std::string FieldKind<std::shared_ptr<const LabelStyle>>::Write(
    const std::shared_ptr<const LabelStyle>& value) {
    return value ? value->font + " " + Detail::WriteNumber(value->size) : "none";
}

}  // namespace Velmora
