/*
 * Shows what surrounds a mini-game's board and passes clicks on help and exit to its owner as
 * events. Initialize comes first, since it connects the buttons and builds the help pages. After
 * that each change of state goes through HidePanels before it shows its own panel or brings back
 * the buttons, and the mascot's animator follows. OnUpdate keeps the board fitted to its parent
 * all the while.
 */
#include "features/minigames/kit/minigame_screen.h"

#include "engine/animation/animator.h"
#include "engine/animation/object_tweens.h"
#include "engine/assets/template.h"
#include "engine/graphics/shapes/palette.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/field_kinds.h"
#include "engine/ui/stage_image.h"
#include "features/minigames/kit/character_animator.h"
#include "ui/help/help_popups.h"

namespace Velmora {

UiRect& MinigameScreen::Board() const {
    return *board;
}

Button& MinigameScreen::HelpCloseButton() const {
    return *helpPageContainer->GetCloseButton();
}

void MinigameScreen::PopUp(SceneObject& object) {
    // Starts at 0.3 of full size; OutBack overshoots a little before the scale settles at 1.
    object.GetTransform().SetLocalScale(Vector3(0.3f));
    ScaleTo(object, Vector3(1), 0.35f).SetEase(Ease::OutBack);
}

void MinigameScreen::Initialize() {
    canUseAndroidBackButton = true;
    helpButton->clicked.Add(this, [this] { onHelpClicked(); });
    exitButton->clicked.Add(this, [this] { onExitClicked(); });
    helpPageContainer->onPanelClosed.Add(this, [this] { onHelpClosed(); });
    FillHelp();
    // Describe adds introTitle as optional, so a screen may come without one.
    if (introTitle) PopUp(*introTitle);
}

// The pictures are pieces of the game itself, so they take the place of the book's sprites.
void MinigameScreen::FillHelp() {
    // A copy of the list, because SetParent below takes the children away from helpPictures.
    const std::vector<Ref<SceneObject>> pictures = helpPictures->Children();
    if (pictures.size() != helpKeys.size()) throw StateError("Each help key needs one help picture");
    auto book = std::make_shared<PageContentBook>();
    // The default Sprite only fills the image slot of the page; its object is hidden below and the
    // picture is put on the page.
    for (const std::string& key : helpKeys) book->pages.push_back({.texts = {key}, .images = {Sprite()}});
    helpPageContainer->Initialize(book);
    const auto pages = helpPageContainer->Object().GetAllBelow<HelpPage>(Include::Inactive);
    // Page, key and picture belong together by index. This relies on the pages being found in the
    // order of the book, and on there being no more of them than pictures.
    for (std::size_t i = 0; i < pages.size(); ++i) {
        pages[i]->image->Object().SetActive(false);
        pictures[i]->SetParent(&pages[i]->Object(), false);
    }
}

// The board keeps its size in units, so that games can measure in them.
void MinigameScreen::OnUpdate() {
    const Vector2 fit = board->Parent()->Size() / board->Size();
    // The smaller ratio fits the whole board without distortion: a board of 400 by 300 in a parent
    // of 800 by 450 gets min(2, 1.5) = 1.5.
    const Vector3 scale(std::min(fit.x, fit.y));
    // The scale is written only when it differs, so an unchanged layout isn't touched in every
    // update.
    if (board->GetTransform().LocalScale() != scale) board->GetTransform().SetLocalScale(scale);
}

void MinigameScreen::HidePanels() {
    winPanel->SetActive(false);
    losePanel->SetActive(false);
    helpPageContainer->Object().SetActive(false);
    // Undoes ShowHelp, which makes the play area transparent.
    playArea->SetOpacity(1);
}

void MinigameScreen::Restart() {
    HidePanels();
    // A result has hidden the buttons, so they have to come back here. ExtendPlay does the same
    // and differs only in what it tells the mascot.
    buttons->SetActive(true);
    if (const auto mascot = Mascot()) CharacterAnimator::ResetCharacter(*mascot);
}

void MinigameScreen::ExtendPlay() {
    HidePanels();
    buttons->SetActive(true);
    if (const auto mascot = Mascot()) CharacterAnimator::PlayAgain(*mascot);
}

void MinigameScreen::ShowResult(SceneObject& panel) {
    // Closes the help or an earlier result first, so that two panels are never open together.
    HidePanels();
    HideButtons();
    panel.SetActive(true);
    PopUp(panel);
}

void MinigameScreen::GameWon() {
    ShowResult(*winPanel);
    winEffect->Instantiate(&Object());
    if (const auto mascot = Mascot()) CharacterAnimator::Win(*mascot);
}

void MinigameScreen::GameLost() {
    ShowResult(*losePanel);
    if (const auto mascot = Mascot()) CharacterAnimator::Lose(*mascot);
}

// The board is hidden, or the pause would be free time to think.
void MinigameScreen::ShowHelp() {
    playArea->SetOpacity(0);
    helpPageContainer->Object().SetActive(true);
}

void MinigameScreen::HideButtons() {
    // This also turns off the back button's way out, because OnAndroidBackButtonPressed looks at
    // whether the buttons are active.
    buttons->SetActive(false);
}

void MinigameScreen::SetPlayable(bool isPlayable) {
    playArea->blocksTouches = isPlayable;
}

void MinigameScreen::UpdateTimer(const std::string& text, bool isImminent) {
    timer->SetActive(true);
    timerLabel->SetText(text);
    timerLabel->SetColor(isImminent ? Palette::Stop : Palette::Ink);
}

void MinigameScreen::PulseTimer() {
    PunchScale(*timer, Vector3(0.12f), 0.35f, 4);
}

Ref<Animator> MinigameScreen::Mascot() const {
    // The stage can be null, and then there is no animator. That is why the callers test the
    // result before they use it.
    const Ref<SceneObject>& stage = mrFendrakeController->Stage();
    return stage ? stage->GetBelow<Animator>() : nullptr;
}

void MinigameScreen::OnAndroidBackButtonPressed() {
    // Open help is closed before anything else. Otherwise back counts as a click on exit, but only
    // while the buttons are shown, so it does nothing over a result.
    if (helpPageContainer->Object().IsActive())
        helpPageContainer->ClosePanel();
    else if (buttons->IsActive())
        exitButton->Click();
}

void MinigameScreen::Describe(Description& screen) {
    using Self = MinigameScreen;
    screen.Add<&Self::helpKeys, &Self::helpPictures, &Self::helpPageContainer, &Self::board, &Self::playArea,
               &Self::buttons, &Self::winPanel, &Self::losePanel, &Self::timer>();
    screen.AddOptional<&Self::introTitle>();
    screen.Add<&Self::helpButton, &Self::exitButton, &Self::timerLabel, &Self::mrFendrakeController,
               &Self::winEffect>();
}

}  // namespace Velmora
