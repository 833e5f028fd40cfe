/*
 * Keeps a game's progress in memory, reports real changes through one dirty event, and copies the
 * data to and from a proxy. Loading writes the fields directly and upgrades afterwards, so a load
 * alone raises no event when the version already fits.
 */
#include "features/minigames/core/minigame_save.h"

#include "engine/base/string_hash.h"
#include "engine/base/type.h"

namespace Velmora {

void MinigameSave::SetFlag(std::uint64_t flag, bool setOn) {
    const bool wasOn = HasFlag(flag);
    flagStorage = setOn ? flagStorage | flag : flagStorage & ~flag;
    if (wasOn != setOn) MarkDirty();
}

int MinigameSave::LoadInt(std::string_view key, int defaultValue) const {
    const auto found = intStorage.find(StableStringHash(key));
    return found == intStorage.end() ? defaultValue : found->second;
}

void MinigameSave::SaveInt(std::string_view key, int value) {
    const auto [entry, isNew] = intStorage.try_emplace(StableStringHash(key), value);
    // A new entry already holds the value, so the comparison sees no change. Without isNew, a
    // first SaveInt of 5 would go unreported.
    if (std::exchange(entry->second, value) != value || isNew) MarkDirty();
}

void MinigameSave::ClearInt(std::string_view key) {
    intStorage.erase(StableStringHash(key));
}

void MinigameSave::SaveComplexData(const std::string& data) {
    if (std::exchange(complexStorage, data) != data) MarkDirty();
}

void MinigameSave::MarkDirty() {
    if (lockDirtying) return;
    saveIsDirty = true;
    onSaveDirtied();
}

void MinigameSave::TryUpgrading() {
    if (loadedVersion == FormatVersion()) return;
    // Setters called by Upgrade stay silent, and listeners get one event after the last step.
    lockDirtying = true;
    for (std::uint32_t version = loadedVersion; version < FormatVersion(); ++version)
        Upgrade(version, version + 1);
    lockDirtying = false;
    // Reached for any version mismatch, even a loaded version above FormatVersion, for which no
    // step runs.
    MarkDirty();
}

std::string BasicMinigameSave::Name() const {
    return TypeNameOf(*this);
}

void MinigameSaveProxy::SaveFrom(const MinigameSave& save) {
    SaveVersion(save.loadedVersion);
    SaveFlags(save.flagStorage);
    // Empty data is not handed over, so the proxy gets no call to overwrite what it stored before.
    if (!save.intStorage.empty()) SaveInts(save.intStorage);
    if (!save.complexStorage.empty()) SaveComplex(save.complexStorage);
}

void MinigameSaveProxy::LoadTo(MinigameSave& save) const {
    save.loadedVersion = LoadVersion();
    save.flagStorage = LoadFlags();
    if (MinigameSave::Ints ints = LoadInts(); !ints.empty()) save.intStorage = std::move(ints);
    if (std::string text = LoadComplex(); !text.empty()) save.complexStorage = std::move(text);
    // Last, because Upgrade works on the data loaded above.
    save.TryUpgrading();
}

}  // namespace Velmora
