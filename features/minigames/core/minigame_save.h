#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>

#include "engine/base/event.h"

namespace Velmora {

// A game's progress. It knows nothing of files: the host copies it whenever it becomes dirty.
class MinigameSave : public Tracked {
public:
    static constexpr std::uint32_t DEFAULT_VERSION = 1;
    using Ints = std::map<std::int32_t, std::int32_t>;  // by the stable hash of the key

    Event<> onSaveDirtied;

    virtual std::string Name() const = 0;
    virtual std::uint32_t FormatVersion() const = 0;

    bool HasFlag(std::uint64_t flag) const { return (flagStorage & flag) != 0; }
    void SetFlag(std::uint64_t flag, bool setOn);
    int LoadInt(std::string_view key, int defaultValue) const;
    void SaveInt(std::string_view key, int value);
    void ClearInt(std::string_view key);  // the stored record keeps it
    const std::string& LoadComplexData() const { return complexStorage; }
    void SaveComplexData(const std::string& data);

    bool SaveIsDirty() const { return saveIsDirty; }
    void CleanSave() { saveIsDirty = false; }
    std::uint32_t LoadedVersion() const { return loadedVersion; }

protected:
    // One step. An override migrates the data and sets loadedVersion to the next version.
    virtual void Upgrade(std::uint32_t previousVersion, std::uint32_t nextVersion) {}

    std::uint32_t loadedVersion = DEFAULT_VERSION;

private:
    friend class MinigameSaveProxy;

    void MarkDirty();
    void TryUpgrading();

    bool saveIsDirty = false;
    bool lockDirtying = false;
    std::uint64_t flagStorage = 0;
    Ints intStorage;
    std::string complexStorage;
};

// What every game remembers.
class BasicMinigameSave : public MinigameSave {
public:
    static constexpr std::string_view KEY_LAST_PLAYED_LEVEL_INDEX = "lastPlayedLevelIndex";
    enum SaveFlag : std::uint64_t { Nothing = 0, TutorialAlreadyOpened = 1 };

    std::string Name() const override;  // of the concrete class
    std::uint32_t FormatVersion() const override { return 0; }

    bool WasTutorialAlreadyOpened() const { return HasFlag(TutorialAlreadyOpened); }
    void SetWasTutorialAlreadyOpened(bool value) { SetFlag(TutorialAlreadyOpened, value); }
    int LastPlayedLevelIndex() const { return LoadInt(KEY_LAST_PLAYED_LEVEL_INDEX, -1); }
    void SetLastPlayedLevelIndex(int index) { SaveInt(KEY_LAST_PLAYED_LEVEL_INDEX, index); }
};

// Copies a save to and from the host's storage.
class MinigameSaveProxy {
public:
    virtual ~MinigameSaveProxy() = default;

    void SaveFrom(const MinigameSave& save);
    void LoadTo(MinigameSave& save) const;  // and upgrades it

protected:
    virtual void SaveVersion(std::uint32_t version) = 0;
    virtual void SaveFlags(std::uint64_t flags) = 0;
    virtual void SaveInts(const MinigameSave::Ints& ints) = 0;
    virtual void SaveComplex(const std::string& text) = 0;
    virtual std::uint32_t LoadVersion() const = 0;
    virtual std::uint64_t LoadFlags() const = 0;
    virtual MinigameSave::Ints LoadInts() const = 0;
    virtual std::string LoadComplex() const = 0;
};

}  // namespace Velmora
