/*
 * Judges shown labels by their measured geometry. Labels that are hidden, empty, faint or without
 * a canvas are dropped first, so the checks can rely on letters and a canvas. Each remaining label
 * goes through its own checks, from its text and box to its button and the screen, and the first
 * fault ends them. Only a label without such a fault is compared with its neighbours, so each gets
 * one fault at most.
 */
#include "app/sheet/label_check.h"

#include <fmt/format.h>

#include "engine/app/application.h"
#include "engine/base/regex.h"
#include "engine/rendering/display.h"
#include "engine/scene/world.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/control.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/mask.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/ui_rect.h"

namespace Velmora {

namespace {

constexpr float SmallestLetters = 11;  // units of the canvas
constexpr float Slack = 2;

// A line is higher than its letters.
Rect LettersOnScreen(const Label& label) {
    const Vector2 leading(0, 0.25f * label.ShownFontSize());
    const Rect area = label.TextArea();
    const UiRect& rect = label.GetRect();
    return rect.ScreenArea({area.position + leading, area.size - 2.0f * leading}, rect.EventCamera());
}

// For each axis, how far the inner area sticks out on its worse side; a negative result is the
// distance it keeps from the edge. From 90 to 110 within 0 to 100 gives 10.
Vector2 Excess(const Rect& inner, const Rect& outer) {
    return glm::max(outer.Min() - inner.Min(), inner.Max() - outer.Max());
}

// A new line shows as a change of height between two cursor positions. It is in order if the
// letter on either side of it is a space, a hyphen or a line break.
bool BreaksWithinWord(const Label& label) {
    const RichText text(label.Text(), label.ReadsTags());
    const auto mayBreakAt = [&](int letter) {
        return std::u32string_view(U" \n-").find(text.letters[letter].character) != std::u32string_view::npos;
    };
    for (int i = 1; i < label.LetterCount(); ++i) {
        if (label.CursorAt(i).position.y != label.CursorAt(i - 1).position.y && !mayBreakAt(i - 1) &&
            !mayBreakAt(i))
            return true;
    }
    return false;
}

// The outermost canvas decides, whatever the nested ones say.
bool StandsInWorld(const UiRect& rect) {
    const Canvas* canvas = rect.GetCanvas();
    while (canvas->Around()) canvas = canvas->Around();
    return canvas->space == CanvasSpace::World;
}

std::string FaultOf(const Label& label) {
    // Matches such as SHOP_TITLE, {0 or <color= mean that a key, an unfilled place or a raw tag
    // has reached the player.
    static const Regex key(R"(\b[A-Z][A-Za-z]*_[A-Z][A-Za-z0-9_]+|\{\d|</?[a-z]+[=>])");
    const UiRect& rect = label.GetRect();
    const Vector2 size = label.TextArea().size;
    const bool hasSeveralLines =
        label.CursorAt(0).position.y != label.CursorAt(label.LetterCount()).position.y;
    if (label.ReadsTags() && key.IsMatch(label.ShownText())) return "shows a key or a tag";
    if (BreaksWithinWord(label)) return "breaks within a word";
    if (size.x > rect.Width() + Slack)
        return fmt::format("is {:.0f} wide in a box of {:.0f}", size.x, rect.Width());
    // One line may be higher than its box. Several get 0.4 of the font size as leeway, which is 8
    // at size 20.
    if (hasSeveralLines && size.y > rect.Height() + 0.4f * label.ShownFontSize())
        return fmt::format("is {:.0f} high in a box of {:.0f}", size.y, rect.Height());
    // A label designed with letters smaller than the limit is measured against its own size
    // instead.
    if (label.ShownFontSize() < std::min(SmallestLetters, label.FontSize()))
        return fmt::format("has shrunk to {:.0f}", label.ShownFontSize());

    const Rect letters = LettersOnScreen(label);
    // From here on the areas are on the screen, so the slack has to be scaled like the canvas.
    const float slack = Slack * rect.GetCanvas()->Scale();
    // A badge has a ground of its own, and may hang over the edge.
    const Ref<Image> ground = label.Object().GetAbove<Image>();
    if (const Ref<Button> button = ground ? ground->Object().Get<Button>() : nullptr) {
        const Rect face = button->Object().GetRect()->ScreenArea();
        // The centre is passed as an area without size, so both results are negative only if it
        // lies inside the button.
        const Vector2 off = Excess({letters.Center(), {0, 0}}, face);
        const bool liesOnIt =
            off.x < 0 && off.y < 0 && label.Object().GetAbove<Mask>() == button->Object().GetAbove<Mask>();
        if (liesOnIt && Excess(letters, face).x > slack) return "is wider than its button";
    }
    if (label.Object().GetAbove<Mask>() || label.Object().GetAbove<ScrollView>() || StandsInWorld(rect))
        return {};
    // What is wholly outside waits for its turn.
    const Rect screen{{0, 0}, Application::Current().Get<Display>().Size()};
    const Vector2 beyond = Excess(letters, screen), extent = glm::abs(letters.size);
    // On a screen 1920 wide, a label from 1850 to 1950 is 30 beyond and 100 wide, which is a
    // fault. From 1930 to 2030 it is 110 beyond, so wholly outside.
    if (std::max(beyond.x, beyond.y) > slack && beyond.x < extent.x && beyond.y < extent.y)
        return "leaves the screen";
    return {};
}

// Labels that are further apart in the tree may rightly cover each other, as a popup's do, and so may those of
// a tooltip, which has a canvas of its own.
bool AreNeighbours(const Label& left, const Label& right) {
    if (left.GetRect().GetCanvas() != right.GetRect().GetCanvas()) return false;
    const SceneObject &a = left.Object(), &b = right.Object();
    const auto grandparent = [](const SceneObject& object) {
        return object.Parent() ? object.Parent()->Parent() : nullptr;
    };
    return a.Parent() == b.Parent() || a.Parent() == grandparent(b) || grandparent(a) == b.Parent() ||
           grandparent(a) == grandparent(b);
}

bool Overlap(const Label& a, const Label& b) {
    const Rect first = LettersOnScreen(a), second = LettersOnScreen(b);
    // A gap on either axis makes that side negative, so the smaller side has to exceed the slack.
    const Vector2 shared = glm::min(first.Max(), second.Max()) - glm::max(first.Min(), second.Min());
    return std::min(shared.x, shared.y) > Slack * a.GetRect().GetCanvas()->Scale();
}

}  // namespace

std::vector<Ref<Label>> ShownLabels() {
    std::vector<Ref<Label>> labels = Application::Current().GetWorld().FindAll<Label>();
    std::erase_if(labels, [](const Ref<Label>& label) {
        return !label->IsActiveAndEnabled() || label->LetterCount() == 0 || !label->GetRect().GetCanvas() ||
               label->Opacity() * CanvasGroup::OpacityAt(label->Object()) < 0.5f;
    });
    return labels;
}

std::vector<LabelFault> CheckLabels() {
    std::vector<LabelFault> faults;
    const std::vector<Ref<Label>> labels = ShownLabels();
    for (auto label = labels.begin(); label != labels.end(); ++label) {
        std::string fault = FaultOf(**label);
        // Looking only at earlier labels reports a pair once, at the later of the two.
        for (auto other = labels.begin(); fault.empty() && other != label; ++other) {
            if (AreNeighbours(**label, **other) && Overlap(**label, **other))
                fault = "runs into '" + (*other)->ShownText() + "'";
        }
        if (!fault.empty()) faults.push_back({*label, std::move(fault)});
    }
    return faults;
}

}  // namespace Velmora
