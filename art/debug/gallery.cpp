/*
 * Shows a set of pages one at a time, with each page's name as the title. On creation the icon
 * page is filled, the cards of the other pages get a shadow, a panel and a caption, and the first
 * page is shown. From then on each update moves the typed sample text along.
 */
#include "art/debug/gallery.h"

#include "engine/app/application.h"
#include "engine/graphics/shapes/icons.h"
#include "engine/scene/world.h"
#include "engine/ui/field_kinds.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/sprites.h"

namespace Velmora {

namespace {

SceneObject& Make(std::string_view name, SceneObject& parent, UiAnchor anchor, const Vector2& size) {
    SceneObject& object = Application::Current().GetWorld().Create(name, &parent);
    UiRect& rect = object.Add<UiRect>();
    rect.SetAnchor(anchor);
    rect.SetSizeDelta(size);
    return object;
}

}  // namespace

void Gallery::OnCreated() {
    AddIcons();
    for (const Ref<SceneObject>& content : pages->Children()) {
        // The children of this page are bare icons, not cards, so they get no frame.
        if (content == icons) continue;
        for (const Ref<SceneObject>& card : content->Children()) Frame(*card);
    }
    // Lays the letters on an arc. The share is taken at the middle of a letter, with 0 for the
    // middle of the text and -1 and 1 for its edges. At 0 a letter is raised by 26 and not turned;
    // at 0.5 it is raised by 26 * 0.75 = 19.5 and turned by -11; at 1 it is turned by -22 and not
    // raised.
    bent->SetBend([this](const TextLayout::Letter& letter, Vector3& origin, Vector3& right, Vector3& up) {
        const float half = bent->GetRect().Width() / 2;
        const float share = (origin.x + letter.advance / 2) / half;
        const Quaternion turn = FromEuler({0, 0, -22 * share});
        origin.y += 26 * (1 - share * share);
        right = turn * right;
        up = turn * up;
    });
    Show(0);
}

void Gallery::AddIcons() {
    for (const std::string_view name : IconSheet::Names()) {
        Image& image = Make(name, *icons, UiAnchor::Center, {76, 76}).Add<Image>();
        image.SetSprite(FindSprite(name));
        image.SetKind(ImageKind::Simple);
        image.SetKeepsShape(true);
    }
}

void Gallery::Frame(SceneObject& card) {
    SceneObject& shadow = Make("Shadow", card, UiAnchor::Fill, {24, 24});
    shadow.GetRect()->SetAnchoredPosition({0, -6});
    Image& blur = shadow.Add<Image>();
    blur.SetSprite(FindSprite("Shadow"));
    blur.SetColor(Palette::Ink.WithAlpha(0.25f));
    SceneObject& panel = Make("Panel", card, UiAnchor::Fill, {0, 0});
    Image& paper = panel.Add<Image>();
    paper.SetSprite(FindSprite("Panel"));
    paper.SetColor(Palette::Paper);
    // Each call puts its object before its siblings, so the shadow has to come last. The order is
    // then shadow, panel, and the card's own content.
    panel.SetFirstSibling();
    shadow.SetFirstSibling();

    SceneObject& name = Make("Name", card, UiAnchor::WideBottom, {-16, 24});
    name.GetRect()->SetAnchoredPosition({0, 8});
    Label& label = name.Add<Label>();
    label.SetText(card.Name());
    label.SetStyle("Caption");
    label.SetColor(Palette::InkSoft);
}

void Gallery::Show(int number) {
    const int count = pages->ChildCount();
    // In C++ the remainder of a negative number is negative, so count is added before the second
    // division. With 5 pages, -1 becomes 4 and 5 becomes 0, so the pages go round in both
    // directions. There must be at least one page.
    page = (number % count + count) % count;
    for (int i = 0; i < count; ++i) pages->Child(i).SetActive(i == page);
    title->SetText(pages->Child(page).Name());
}

void Gallery::OnUpdate() {
    constexpr double LettersPerSecond = 12;
    const double letters = Application::Current().GetClock().Time() * LettersPerSecond;
    // The 12 extra steps keep the whole text in view for a second before it starts again. With 20
    // letters the number runs from 0 to 31 and the text is complete from 20 on.
    typed->SetVisibleLetters(static_cast<int>(letters) % (typed->LetterCount() + 12));
}

void Gallery::Describe(Description& gallery) {
    using Self = Gallery;
    gallery.Add<&Self::pages, &Self::title, &Self::icons, &Self::typed, &Self::bent>();
    gallery.AddOperation<&Self::Next, &Self::Previous>();
}

}  // namespace Velmora
