/*
 * Rolls the credits up the screen by itself and lets the player drag them. Show fades the panel
 * in, asks for the credit entities the first time and starts from the top. From then on each
 * update builds at most one more line and moves the whole column, adding the drag or its glide to
 * the automatic speed. The receiver turns touches into a distance per update, and a pause timer
 * holds the automatic part back after a drag. Hide switches input off and deactivates the object
 * once the fade is over.
 */
#include "features/settings/credits_roll.h"

#include "core/ids/consts_filter.h"
#include "core/ui/canvas_group_extensions.h"
#include "core/util/math_utils.h"
#include "engine/assets/template.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/control.h"
#include "services/input/input_receiver.h"
#include "services/localization/localization_service.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/player/player_modules.h"
#include "ui/text/localized_text.h"

namespace Velmora {

// Keeps the latest vertical movement of the finger for CreditsRoll to fetch once per update.
class CreditsRollInputReceiver : public InputReceiver<UIInputLayer> {
public:
    void ProcessInput(const InputReport& report) override {
        isMoving = report.status == TouchStatus::Begin || report.status == TouchStatus::Active;
        // The first touch counts as no movement, so the column doesn't jump to the finger. On
        // release the last movement stays, as the start of the glide.
        if (isMoving) moveDelta = report.status == TouchStatus::Begin ? 0 : report.Cursor().Delta().y;
    }
    bool IsMoving() const { return isMoving; }
    // After the finger has left, it glides on.
    float Delta(float damping) {
        // Each call damps the value further towards 0, so calling it twice in an update would
        // shorten the glide.
        if (!isMoving) moveDelta = MathUtils::Damp(moveDelta, 0.0f, damping);
        return moveDelta;
    }

private:
    // Clears what is left of a drag, so that the credits don't glide when they are shown again.
    void OnEnable() override {
        isMoving = false;
        moveDelta = 0;
    }

    bool isMoving = false;
    float moveDelta = 0;
};

// A line that is more than a name is the key of a text; what is no key comes back as it is.
static std::string InWords(const std::string& line) {
    return LocalizationService::GetDynamicValue(line);
}

void CreditsLine::Fill(const CreditModule& module) {
    // Each text may be absent, depending on the template; a space has none of them.
    if (titleText) titleText->LocalizeKey(module.Name());
    if (firstName) firstName->LocalizeWithNoNumberFormatting({InWords(module.Credit().firstName)});
    if (lastName) lastName->LocalizeWithNoNumberFormatting({InWords(module.Credit().lastName)});
}

void CreditsLine::Describe(Description& line) {
    using Self = CreditsLine;
    line.AddOptional<&Self::titleText, &Self::firstName, &Self::lastName>();
}

// Constructor and destructor stand here because the unique_ptr needs the complete receiver class,
// which the header only declares.
CreditsRoll::CreditsRoll() : receiver(std::make_unique<CreditsRollInputReceiver>()) {}
CreditsRoll::~CreditsRoll() = default;

void CreditsRoll::OnCreated() {
    closeButton->clicked.Add(this, &CreditsRoll::Hide);
    mainGroup->SetOpacity(0);
    On<GameEntityByIdResponse>(
        [this](const GameEntityByIdResponse& response) { credits = response.content; });
}

void CreditsRoll::Show() {
    Object().SetActive(true);
    // A fade-out still running would deactivate the object at its end, even though it is being
    // shown again.
    fade.Kill();
    fade = CanvasGroupExtensions::FadeIn(*mainGroup, fadeDuration);
    // exchange returns the old value, so the request goes out on the first Show only. Lines
    // already built are kept for later ones.
    if (!std::exchange(hasAsked, true))
        Send(RequestEntities({ConstsFilter::Credit}, TagMatchResultType::MatchFull));
    // Anything not above 0 means no pause: the roll starts at full speed.
    pauseTimer = -1;
    rollingsTransform->SetAnchoredPosition({rollingsTransform->AnchoredPosition().x, 0});
    receiver->SetEnabled(true);
}

void CreditsRoll::Hide() {
    receiver->SetEnabled(false);
    fade.Kill();
    // The object stays active until the fade ends, or nothing of the fade would be seen.
    fade = CanvasGroupExtensions::FadeOut(*mainGroup, fadeDuration, [this] { Object().SetActive(false); });
}

void CreditsRoll::OnUpdate() {
    // One line per update spreads the cost of a long list over many frames. The roll can already
    // move meanwhile.
    if (lineCount < credits.size()) BuildLine();
    Advance();
}

void CreditsRoll::BuildLine() {
    // Taken before the count goes up: the third line sets the limit to 2 * 100 = 200 with the
    // default height. This counts elementHeight for each line, whatever its real height.
    maximumScrollValue = elementHeight * static_cast<float>(lineCount);
    const CreditModule& module = credits[lineCount++]->Require<CreditModule>();
    const UniqueId style(module.Credit().entryStyle);
    const auto is = [&](Tag tag) { return style.Is(tag); };
    const SceneObject& original = *(is(Tags::CreditTitle)   ? headerLine
                                    : is(Tags::CreditSpace) ? spaceLine
                                                            : creditLine);
    SceneObject& line = Instantiate(original, &rollingsTransform->Object());
    line.Get<CreditsLine>()->Fill(module);
    UiRect& rect = *line.Get<UiRect>();
    // Lines are stacked downwards by their real heights: after heights of 100 and 40 the third
    // line sits at -140.
    rect.SetAnchoredPosition({rect.AnchoredPosition().x, nextLineY});
    nextLineY -= rect.SizeDelta().y;
}

void CreditsRoll::Advance() {
    const auto seconds = static_cast<float>(Application::Current().GetClock().DeltaTime());
    // While the finger is down the timer is held at its full length, so the countdown begins at
    // release.
    if (receiver->IsMoving())
        pauseTimer = pauseDuration;
    else if (pauseTimer > 0)
        pauseTimer -= seconds;
    Vector2 position = rollingsTransform->AnchoredPosition();
    position.y += receiver->Delta(manualScrollDamping);
    // In the last part of the pause the speed comes back gradually. With the defaults a timer of
    // 0.3 gives 1 - 0.3 / 0.4 = 0.25, so 17.5 units a second instead of 70; at 0 it is the full
    // 70.
    if (pauseTimer < pauseFade)
        position.y += scrollSpeed * seconds * (1 - std::max(0.0f, pauseTimer) / pauseFade);
    // The limit grows with the lines built, so the column can't run ahead of them. At the end it
    // stops there and doesn't start over.
    position.y = std::max(minimumScrollValue, std::min(position.y, maximumScrollValue));
    rollingsTransform->SetAnchoredPosition(position);
}

void CreditsRoll::Describe(Description& roll) {
    using Self = CreditsRoll;
    roll.Add<&Self::mainGroup, &Self::closeButton, &Self::rollingsTransform, &Self::headerLine,
             &Self::spaceLine, &Self::creditLine, &Self::fadeDuration, &Self::scrollSpeed,
             &Self::manualScrollDamping, &Self::pauseDuration, &Self::pauseFade, &Self::minimumScrollValue,
             &Self::elementHeight>();
}

}  // namespace Velmora
