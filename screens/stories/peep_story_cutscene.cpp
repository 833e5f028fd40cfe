/*
 * Runs one story from its table rows, one spoken line a tap. OnStartCutscene asks for the mission,
 * the mission lists and the citizens' names, and StartStory follows when all are answered.
 * PlayIntro then raises the intro event, which calls DequeueNextDialogue for the first line; after
 * that the taps call it. StopStory raises the outro event, and its handler ends the cutscene.
 */
#include "screens/stories/peep_story_cutscene.h"

#include "core/analytics/analytics_message.h"
#include "core/ids/field_kinds.h"
#include "core/log/debug_tools.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/control.h"
#include "messages/story_analytics.h"
#include "services/audio/audio_service.h"

namespace Velmora {

namespace {

// Only an exact match counts, so a row whose action is neither ShowCharacter nor ShowDialogue just
// clears the stage in Play and then waits for a tap.
template <Tag action>
bool Does(const PeepStoryDialogueData& row) {
    return UniqueId::Create<action>().Match(UniqueId(row.actionId)).MatchExactly();
}

}  // namespace

void PeepStoryCharacterAnchor::Describe(Description& anchor) {
    using Self = PeepStoryCharacterAnchor;
    anchor.Add<&Self::uniqueId, &Self::characterSlot, &Self::dialogueBubble>();
}

void PeepStoryCutscene::Describe(Description& cutscene) {
    using Self = PeepStoryCutscene;
    cutscene.Add<&Self::tapToContinue, &Self::peepStoryCharacterAnchors, &Self::peepStoryCharacterDetails,
                 &Self::peepStoryNarrativeMissionComponent, &Self::dialogueWoosh, &Self::dialogueLine,
                 &Self::dialogueClose, &Self::nextButtonclick>();
}

void PeepStoryCutscene::OnCreated() {
    // Bubbles stay hidden until a row names their anchor. The skip button of any of them stops the
    // whole story, not just its line.
    for (const PeepStoryCharacterAnchor& anchor : peepStoryCharacterAnchors) {
        anchor.dialogueBubble->Object().SetActive(false);
        anchor.dialogueBubble->onSkip.Add(this, [this] { StopStory(true); });
    }
    tapToContinue->clicked.Add(this, &PeepStoryCutscene::OnTapToContinue);
    // StartStory reaches this through PlayIntro, which is why the first line needs no tap.
    peepStoryNarrativeMissionComponent->onIntroTimelineStopped.Add(this,
                                                                   &PeepStoryCutscene::DequeueNextDialogue);
    peepStoryNarrativeMissionComponent->onOutroTimelineStopped.Add(this, [this] { EndCutscene(); });
}

void PeepStoryCutscene::OnStartCutscene() {
    Object().SetParent(cutsceneAnchor.TryGet(), false);
    answers.Ask(GetNarrativeMissionProxyRequest{}, [this](const GetNarrativeMissionProxyResponse& answer) {
        // Without a proxy the title is left as it is, and missionId keeps its default value, which
        // both analytics messages then carry.
        if (!answer.narrativeMissionProxy) return;
        missionId = answer.narrativeMissionProxy->ContentId();
        peepStoryNarrativeMissionComponent->InitializeNarrative(*answer.narrativeMissionProxy);
    });
    answers.Ask(GetNarrativeMissionsRequest{}, [this](const GetMissionsResponse& answer) {
        peepStoryNarrativeMissionComponent->InitializeMissions(answer.missions);
    });
    characters.Ask(answers);
    // The bubbles need the speakers' names, so nothing is played before the answers are in,
    // including the one PeepCharacters waits for.
    answers.WhenAllAnswered([this] { StartStory(); });
}

void PeepStoryCutscene::StartStory() {
    // OnEndCutscene may have set Stopped while answers were still outstanding. A late answer must
    // not start the story then.
    if (phase != Phase::Gathering) return;
    const auto& rows = ceremony->gameEntity->Require<PeepStoryModule>().GetPeepStoryDialogueData();
    // Playback pops rows, so it works on a copy and leaves the module's own list whole.
    peepStoryDialogueQueue.assign(rows.begin(), rows.end());
    if (peepStoryDialogueQueue.empty()) {
        DebugTools::LogError("The story {0} has no rows", ceremony->cutsceneId);
        return EndCutscene();
    }
    // Taps and skips are ignored until the phase is Playing, so it is set before the intro brings
    // up the first bubble.
    phase = Phase::Playing;
    AudioService::Post(dialogueWoosh);
    peepStoryNarrativeMissionComponent->PlayIntro();
    AnalyticsMessage::Send(std::make_shared<AnalyticsPeepStoryOpened>(ceremony->cutsceneId, missionId));
}

// An entrance doesn't wait for a tap.
void PeepStoryCutscene::DequeueNextDialogue() {
    // Plays rows up to and including the first that isn't an entrance. With the rows
    // ShowCharacter, ShowCharacter, ShowDialogue, ShowDialogue, the first call plays three and the
    // next tap plays the fourth. The pop is in the loop's step because goesOn is still read from
    // the front row.
    for (bool goesOn = true; goesOn && !peepStoryDialogueQueue.empty(); peepStoryDialogueQueue.pop_front()) {
        Play(*peepStoryDialogueQueue.front());
        goesOn = Does<Tags::ShowCharacter>(*peepStoryDialogueQueue.front());
    }
    // On the last line a tap closes the story anyway, so skipping is no longer offered. The bubble
    // is null if the last row was an entrance.
    if (peepStoryDialogueQueue.empty() && currentDialogueBubble) currentDialogueBubble->HideSkip();
}

void PeepStoryCutscene::Play(const PeepStoryDialogueData& row) {
    // Each row starts from a cleared stage: the former bubble is hidden and all slots are dimmed,
    // whatever the row does next.
    if (const auto bubble = std::exchange(currentDialogueBubble, nullptr)) bubble->Object().SetActive(false);
    for (const PeepStoryCharacterAnchor& anchor : peepStoryCharacterAnchors)
        anchor.characterSlot->SetCharacterInactive();

    const auto anchor = std::ranges::find(peepStoryCharacterAnchors, UniqueId(row.characterAnchor),
                                          &PeepStoryCharacterAnchor::uniqueId);
    const bool isKnown = anchor != peepStoryCharacterAnchors.end();
    if (Does<Tags::ShowDialogue>(row)) {
        // A row with an unknown anchor is logged and passed over; the queue still moves on.
        if (!isKnown)
            return DebugTools::LogError("[PeepStoryCutscene] - No dialogue bubble exists for {0}",
                                        row.characterAnchor);
        currentDialogueBubble = anchor->dialogueBubble;
        currentDialogueBubble->Object().SetActive(true);
        currentDialogueBubble->SetCharacterName(characters.NameKey(UniqueId(row.characterId)));
        currentDialogueBubble->SetDialogueText(row.dialogueLocString);
        // Comes after the loop that dims all slots, so that only the speaker stands out.
        anchor->characterSlot->SetCharacterActive();
    } else if (Does<Tags::ShowCharacter>(row)) {
        if (!isKnown)
            return DebugTools::LogError("[PeepStoryCutscene] - No anchor exists for {0}",
                                        row.characterAnchor);
        // The slot was dimmed above, so the newcomer walks in with the inactive look and keeps it
        // until a ShowDialogue row names this anchor.
        anchor->characterSlot->ShowCharacter({UniqueId(row.characterId), peepStoryCharacterDetails});
    }
}

void PeepStoryCutscene::OnTapToContinue() {
    if (phase != Phase::Playing) return;
    AudioService::Post(nextButtonclick);
    // Read before the next row is taken: an empty queue here means the last line was already on
    // the screen, and this tap closes it.
    const bool isComplete = peepStoryDialogueQueue.empty();
    AudioService::Post(isComplete ? dialogueClose : dialogueLine);
    isComplete ? StopStory(false) : DequeueNextDialogue();
}

// isSkipped is true from a bubble's skip button and false from the tap after the last line; it
// only changes what analytics is told.
void PeepStoryCutscene::StopStory(bool isSkipped) {
    if (phase != Phase::Playing) return;
    AnalyticsMessage::Send(
        std::make_shared<AnalyticsPeepStoryClosed>(ceremony->cutsceneId, missionId, isSkipped));
    for (const PeepStoryCharacterAnchor& anchor : peepStoryCharacterAnchors) {
        anchor.characterSlot->Object().SetActive(false);
        anchor.dialogueBubble->Object().SetActive(false);
    }
    peepStoryNarrativeMissionComponent->PlayOutro();
}

}  // namespace Velmora
