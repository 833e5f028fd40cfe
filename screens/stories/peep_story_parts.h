#pragma once

#include "engine/animation/tween.h"
#include "engine/scene/component.h"
#include "messages/missions.h"
#include "ui/text/localized_text.h"

namespace Velmora {

class Button;
class Director;
class Image;
class PeepThoughtCharacterInstance;

// How a citizen looks while another one speaks.
struct PeepStoryCharacterDetails {
    float inactiveCharacterScalePercentage = 1;  // a factor
    Color inactiveCharacterColor{1, 1, 1, 1};

    static void Describe(Description& details);
};

struct PeepStoryCharacter {
    UniqueId characterId;
    PeepStoryCharacterDetails characterDetails;
};

// A place where one citizen stands. Citizens come and go on its left: mirror it for the right edge of the screen.
class PeepStoryCharacterSlot : public Component {
public:
    void ShowCharacter(const PeepStoryCharacter& character);  // the present one leaves first
    void SetCharacterActive() { SetLook(true); }
    void SetCharacterInactive() { SetLook(false); }
    bool IsCharacterSlotEmpty() const { return !currentCharacter || !isCharacterAssigned; }

    void OnCreated() override;
    static void Describe(Description& slot);

private:
    void Assign(const PeepStoryCharacter& character);
    void Enter();
    void SetLook(bool isActive);

    float tweenRevealTime = 0.3f;
    float tweenAmountInX = 500;

    Ref<PeepThoughtCharacterInstance> instance;
    std::optional<PeepStoryCharacter> currentCharacter, pendingCharacter;
    Tween walking;
    bool isActiveCharacter = false;
    bool isCharacterAssigned = false;
};

class PeepStoryDialogueBubble : public Component {
public:
    Event<> onSkip;

    void SetCharacterName(const std::string& key) { peepCharacterNameText->LocalizeKey(key); }
    void SetDialogueText(const std::string& key) { dialogueText->LocalizeKey(key); }
    void HideSkip();
    void ShowTapToContinue();
    void HideTapToContinue();

    void OnCreated() override;
    void OnEnabled() override;
    static void Describe(Description& bubble);

private:
    Ref<Image> tapToContinueImage;
    Ref<Button> skipButton;
    Ref<LocalizedText> dialogueText, peepCharacterNameText;
};

// The episode's title around a story. Its events open and close the story; timelines for them are optional.
class PeepStoryNarrativeMissionComponent : public Component {
public:
    Event<> onIntroTimelineStopped, onOutroTimelineStopped;

    void InitializeNarrative(const INarrativeMissionProxy& proxy);
    void InitializeMissions(std::shared_ptr<const MissionLists> lists) { missions = std::move(lists); }
    void PlayIntro() { onIntroTimelineStopped(); }
    void PlayOutro() { onOutroTimelineStopped(); }

    void OnCreated() override;
    static void Describe(Description& component);

private:
    void Watch(const Ref<Director>& timeline, Event<>& stopped);

    Ref<SceneObject> introOutroComponent;
    Ref<LocalizedText> introEpisodeNumber, outroEpisodeNumber;
    Ref<Director> introTimeline, outroTimeline;
    std::shared_ptr<const MissionLists> missions;
};

}  // namespace Velmora
