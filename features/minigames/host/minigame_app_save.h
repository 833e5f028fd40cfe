/*
 * Connects the save interface that minigames use to one stored record per game. The proxy keeps no
 * values itself: its methods read and write the fields of whichever MinigameAppSave it currently
 * points to.
 */
#pragma once

#include "data/save/protocol_app_save.h"
#include "features/minigames/core/minigame_save.h"
#include "schema/save/minigames/minigame_proto_save.h"

namespace Velmora {

// Each game has a record of its own, named by its id.
class MinigameAppSave : public ProtocolAppSave<MinigameProtoSave> {
public:
    // The clean data is made at once, so a record has usable contents before anything is loaded
    // into it.
    explicit MinigameAppSave(std::string filename) : filename(std::move(filename)) { CreateCleanData(); }

    std::string Filename() const override { return filename; }

private:
    const std::string filename;
};

class VelmoraMinigameSaveProxy final : public MinigameSaveProxy {
public:
    // Has to be set before any save or load call, as all of them go through it unchecked.
    std::shared_ptr<MinigameAppSave> appSave;  // of the game that was opened last

private:
    void SaveVersion(std::uint32_t version) override { appSave->data.minigameVersion = version; }
    void SaveFlags(std::uint64_t flags) override { appSave->data.flagStorage = flags; }
    void SaveInts(const MinigameSave::Ints& ints) override {
        // This merges. With a=1 and b=2 stored, saving only b=3 leaves a=1 in place.
        for (const auto& [key, value] : ints) appSave->data.intStorage[key] = value;
    }
    void SaveComplex(const std::string& text) override { appSave->data.complexStorage = text; }

    std::uint32_t LoadVersion() const override { return appSave->data.minigameVersion; }
    std::uint64_t LoadFlags() const override { return appSave->data.flagStorage; }
    MinigameSave::Ints LoadInts() const override {
        // The result is a copy, so changes to it reach the record only through SaveInts.
        MinigameSave::Ints ints;
        for (const auto& [key, value] : appSave->data.intStorage) ints[key] = value;
        return ints;
    }
    std::string LoadComplex() const override { return appSave->data.complexStorage; }
};

}  // namespace Velmora
