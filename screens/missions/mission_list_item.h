/*
 * Declares the list row for one mission objective, which its owner initializes, gives a sprite
 * once the libraries are there and flips when the objective is skipped.
 */
#pragma once

#include "engine/scene/component.h"
#include "engine/ui/image.h"

namespace Velmora {

class Button;
class LibraryHandler;
class LocalizedText;
class MissionObjective;
class OnDemandTutorialLauncher;
class UniqueIdentificationComponent;

// The row of one objective. A skipped one shows its back.
class MissionListItem : public Component {
public:
    // The pointer also keeps the objective's mission alive.
    void Initialize(std::shared_ptr<MissionObjective> objective, std::function<void()> onSkipAccepted);
    // Counts rows from 0 and has ids for the first three.
    void SetInfoButtonIdentification(int objectiveIndex);
    void InitializeSprite(const LibraryHandler& libraries);
    void Flip();
    // Valid only after Initialize, as it dereferences the stored pointer.
    MissionObjective& Objective() const { return *missionObjective; }
    Button& SkipButton() const { return *skipButton; }

    static void Describe(Description& row);

private:
    // Exactly one of cardVisual and backgroundVisual is active afterwards.
    void ShowBack(bool isBack);
    void ShowProgress();

    Ref<Image> progressBar, goalIcon;
    Ref<LocalizedText> description, progressionText, skipCostLabel;
    Ref<SceneObject> progressionContainer, checkmark, cardVisual, backgroundVisual;
    Color missionCompletedColor = Color::FromHex(0x4CCA37), missionIncompleteColor = Color::FromHex(0xF5CA4B);
    Ref<Button> skipButton;
    Ref<UniqueIdentificationComponent> infoButtonUniqueIdComponent;
    Ref<OnDemandTutorialLauncher> tutorialLauncher;
    // The sound that Flip posts.
    std::string cardFlip;

    // Null until Initialize.
    std::shared_ptr<MissionObjective> missionObjective;
};

}  // namespace Velmora
