/*
 * Keeps floors for a set of named figures in a file and holds the running game against them.
 * OnCreated reads the floors back. OnLateUpdate then takes a reading in each frame that allows
 * saving, and hands it to CheckWhatCameBack after a loading or to Follow otherwise. A mandatory
 * save message sets the last reading aside as candidate floors, and these enter the promise once
 * the stored time stamp changes late enough. Whenever Follow changes the promise, the file is
 * written anew.
 */
#include "app/soak/save_witness.h"

#include <sstream>

#include "core/log/debug_tools.h"
#include "data/save/save_service.h"
#include "engine/base/log.h"
#include "engine/files/folders.h"
#include "engine/robot/robot_words.h"
#include "simulation/cards/card_inventory_service.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/narrative/narrative_service.h"

namespace Velmora {

namespace {

constexpr char Stamp[] = "time stamp";
// A save that is done sooner was packed before everybody had sent their records.
constexpr int FramesUntilSaved = 3;

std::int64_t Frame() {
    return Application::Current().GetClock().FrameCount();
}

// Returns whether one has fallen.
template <class Figures>
bool Lower(Figures& floors, const Figures& figures) {
    bool hasFallen = false;
    for (const auto& [name, figure] : figures) {
        const auto floor = floors.find(name);
        // A figure without a floor is skipped, not added. With a floor of 120, a reading of 80
        // lowers it to 80, and a later 200 leaves it there.
        if (floor == floors.end() || figure >= floor->second) continue;
        floor->second = figure;
        hasFallen = true;
    }
    return hasFallen;
}

}  // namespace

void SaveWitness::SetupCommunicatorCallback() {
    OnAny<GameLoadingFirstTimeLoadingNotice, GameLoadingPrerequisiteNotice>([this] {
        isLoading = true;
        asked.reset();
    });
    On<MandatorySaveMessage>([this] {
        // While loading, lastFigures is still empty or from before the loading, so it can't serve
        // as floors.
        if (!isLoading) asked = {Frame(), lastFigures};
    });
}

void SaveWitness::OnCreated() {
    if (!FileExists(PromiseFile())) return;
    std::istringstream lines(ReadFile(PromiseFile()));
    std::string name;
    // The number leads the line, so that the name may hold spaces: "5 completed missions" gives 5
    // and "completed missions".
    for (std::int64_t floor = 0; lines >> floor && std::getline(lines >> std::ws, name);)
        promise[name] = floor;
}

void SaveWitness::OnLateUpdate() {
    // From the first frame in which a save could be made: by then everything has to be back.
    const Ref<SaveService> saves = SaveService::ExistingInstance();
    if (!saves || !saves->IsSavingAllowed()) return;
    Figures figures = ReadFigures();
    if (std::exchange(isLoading, false))
        CheckWhatCameBack(figures);
    else
        Follow(figures);
    lastFigures = std::move(figures);
}

SaveWitness::Figures SaveWitness::ReadFigures() {
    Figures figures{{Stamp, SaveService::Instance()->StoredTimestamp()}};
    const auto add = [&](const std::string& value, const std::string& place = {}) {
        // A value that gives no number is left out. As a zero it would look like lost progress.
        if (const auto number = RobotWords::FindValue(value)().Number())
            figures[value + place] = static_cast<std::int64_t>(*number);
    };
    add("coins");
    add("gems");
    if (const auto* story = NarrativeService::Instance()->GetFirstValidProvider())
        figures["completed missions"] = story->MissionsCompleted();

    const auto cards = CardInventoryService::Instance();
    const std::string inCity = " in " + cards->ActiveInventoryId().RawValue();
    add("city level", inCity);
    add("wealth", inCity);
    if (const Inventory* inventory = cards->FindInventory(cards->ActiveInventoryId())) {
        // Both entries are made here, at zero. The first reference survives the second insertion,
        // because a map's nodes don't move.
        std::int64_t &upgrades = figures["upgrades" + inCity], &purchases = figures["purchases" + inCity];
        for (const auto& [id, entity] : inventory->AllCards()) {
            const auto& card = entity->Require<CardModule>();
            upgrades += card.Level() - CardModule::MIN_LEVEL;
            purchases += card.Purchased() ? 1 : 0;
        }
    }
    return figures;
}

void SaveWitness::CheckWhatCameBack(const Figures& figures) const {
    std::string list;
    for (const auto& [name, figure] : figures) {
        list += Format("{0}{1} {2}", list.empty() ? "" : ", ", name, figure);
        // Figures of a city that isn't active now are missing from the reading, so their floors
        // aren't checked.
        if (const auto floor = promise.find(name); floor != promise.end() && figure < floor->second)
            DebugTools::LogError("Progress is lost: {0} came back as {1}, but was saved as {2} or more", name,
                                 figure, floor->second);
    }
    WriteLog(LogSeverity::Info, "Came back with " + list);
}

void SaveWitness::Follow(const Figures& figures) {
    // Any newer save may hold less than the promised one. If 500 coins were promised and 200 are
    // spent, 300 must pass as well.
    bool hasChanged = Lower(promise, figures);
    if (asked) Lower(asked->floors, figures);
    // Both have a stamp: the first reading after a start goes to the check, which fills
    // lastFigures before Follow ever runs.
    if (figures.at(Stamp) != lastFigures.at(Stamp)) {
        // For a save asked for in frame 100, a new stamp in frame 102 leaves it pending, and one
        // from frame 103 on settles it.
        if (asked && Frame() >= asked->frame + FramesUntilSaved) {
            // Overwrites by name, so floors of figures that weren't read then, such as another
            // city's, stay.
            for (const auto& [name, floor] : asked->floors) promise[name] = floor;
            asked.reset();
        }
        promise[Stamp] = figures.at(Stamp);
        hasChanged = true;
    }
    if (hasChanged) WritePromise();
}

Path SaveWitness::PromiseFile() {
    return Application::Current().Get<Folders>().persistentData / "promised_by_last_save.txt";
}

void SaveWitness::WritePromise() const {
    std::string text;
    for (const auto& [name, floor] : promise) text += Format("{0} {1}\n", floor, name);
    WriteFile(PromiseFile(), text);
}

}  // namespace Velmora
