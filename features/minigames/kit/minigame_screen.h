#pragma once

#include <memory>
#include <string>
#include <vector>

#include "features/minigames/core/minigame_controller.h"

namespace Velmora {

class Animator;
class Button;
class CanvasGroup;
class Label;
class PageContainer;
class StageImage;
class Template;
class UiRect;

// What stands around every game's board: title, countdown, help, exit, the mascot, and the panels of a win and a
// loss. Its template is Minigames/Kit/Screen; the TimedGameController drives it.
class MinigameScreen : public MinigameView {
public:
    Event<> onHelpClicked, onHelpClosed, onExitClicked;

    UiRect& Board() const;
    Button& HelpCloseButton() const;

    void Initialize();
    void Restart();
    void ExtendPlay();
    void GameWon();
    void GameLost();
    void ShowHelp();
    void HidePanels();  // help and results
    void HideButtons();
    void SetPlayable(bool isPlayable);  // whether board and tools take touches
    void UpdateTimer(const std::string& text, bool isImminent);
    void PulseTimer();

    void OnCreated() override { SetPlayable(false); }
    void OnUpdate() override;
    static void Describe(Description& screen);

private:
    void OnAndroidBackButtonPressed() override;
    static void PopUp(SceneObject& object);
    void FillHelp();
    void ShowResult(SceneObject& panel);
    Ref<Animator> Mascot() const;

    std::vector<std::string> helpKeys;  // a description for each child of helpPictures
    Ref<SceneObject> helpPictures;
    Ref<PageContainer> helpPageContainer;
    Ref<UiRect> board;
    Ref<CanvasGroup> playArea;
    Ref<SceneObject> buttons, winPanel, losePanel, timer;
    Ref<SceneObject> introTitle;  // pops up when the game is ready
    Ref<Button> helpButton, exitButton;
    Ref<Label> timerLabel;
    Ref<StageImage> mrFendrakeController;
    std::shared_ptr<Template> winEffect;
};

}  // namespace Velmora
