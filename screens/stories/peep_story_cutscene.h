/*
 * Declares the cutscene that plays a story's rows, and the anchors that tie a name used in the
 * rows to a slot and a bubble. The phase decides which calls have an effect: StartStory needs
 * Gathering, while taps and StopStory need Playing.
 */
#pragma once

#include <deque>

#include "screens/cutscenes/cutscene.h"
#include "screens/stories/peep_characters.h"
#include "screens/stories/peep_story_parts.h"
#include "simulation/modules/stories/peep_story_module.h"

namespace Velmora {

// A place on the screen that the rows of a story can name.
struct PeepStoryCharacterAnchor {
    // Compared with a row's characterAnchor; the first anchor with an equal id is taken.
    UniqueId uniqueId;
    Ref<PeepStoryCharacterSlot> characterSlot;
    Ref<PeepStoryDialogueBubble> dialogueBubble;

    static void Describe(Description& anchor);
};

// Citizens walk in and speak, one line a tap.
class PeepStoryCutscene : public Cutscene {
public:
    void OnCreated() override;
    static void Describe(Description& cutscene);

private:
    // Moves only forward, and may go from Gathering straight to Stopped.
    enum class Phase { Gathering, Playing, Stopped };

    void OnStartCutscene() override;
    void OnEndCutscene() override { phase = Phase::Stopped; }
    void OnSkipCutscene() override { EndCutscene(); }

    void StartStory();
    void DequeueNextDialogue();
    void Play(const PeepStoryDialogueData& row);
    void OnTapToContinue();
    void StopStory(bool isSkipped);

    // The fields down to nextButtonclick are listed in Describe; the later ones are run-time
    // state.
    Ref<Button> tapToContinue;
    std::vector<PeepStoryCharacterAnchor> peepStoryCharacterAnchors;
    PeepStoryCharacterDetails peepStoryCharacterDetails;
    Ref<PeepStoryNarrativeMissionComponent> peepStoryNarrativeMissionComponent;
    std::string dialogueWoosh, dialogueLine, dialogueClose, nextButtonclick;

    PendingAnswers answers{*this};
    PeepCharacters characters;
    UniqueId missionId;
    std::deque<TableRow<PeepStoryDialogueData>> peepStoryDialogueQueue;
    // Null when the latest row showed no line.
    Ref<PeepStoryDialogueBubble> currentDialogueBubble;
    Phase phase = Phase::Gathering;
};

}  // namespace Velmora
