/*
 * Gives tests a record whose whole state is one string, stored as the bytes of its RawSave, so
 * that the text alone shows whether a record was read from a save or created anew.
 */
#pragma once

#include "data/save/app_save.h"
#include "engine/base/error.h"

namespace Velmora {

// A record that is nothing but its text. It can't be read when that says "broken".
struct Note : AppSave {
    explicit Note(std::string name, std::string text = {}) : name(std::move(name)), text(std::move(text)) {}

    std::string Filename() const override { return name; }
    std::vector<std::string> FormerFilenames() const override { return former; }
    std::uint32_t FormatVersion() const override { return 1; }
    std::int32_t LoadedHashId() const override { return 0; }
    std::uint32_t LoadedVersion() const override { return 1; }
    void CreateCleanData() override { text = "clean"; }
    bool TrySave(RawSave& save) const override {
        save.byteData = text;
        return true;
    }
    bool TryLoad(const RawSave& save) override {
        // Thrown before the text is touched, so a refused record leaves it as it was.
        if (save.byteData == "broken") throw Error("This note is broken");
        text = *save.byteData;
        return true;
    }

    std::string name, text;
    std::vector<std::string> former;
};

}  // namespace Velmora
