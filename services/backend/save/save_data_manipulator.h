#pragma once

#include <set>

#include "data/save/pak_save.h"
#include "services/backend/data/backend_data_manipulator.h"

namespace Velmora {

// The copy of the player's save that the backend keeps: a key for each pack, and a list of these keys. Every
// save stamps all of its packs anew, so packs of two saves don't go together. A new copy therefore gets keys
// of its own, and its list is written last: wherever it is interrupted, the list names a whole save. A request that
// the game has given up may still arrive much later, with packs or with an old list. So the last copies stay, and
// their keys are used again after some more copies.
class SaveDataManipulator : public BackendDataManipulator {
public:
    static constexpr std::size_t MAX_BACKEND_SAVE_DATA_SIZE_LIMIT = 300'000;  // characters of one value

    SaveDataManipulator();

    using BackendDataManipulator::SetLoginData;
    void SetLoginData(const std::string& value) override;
    bool ContentIsLoaded() override;

    // Whether the last copy is still on its way; no new one can begin before it has arrived.
    bool IsUploading() const;
    // Begins to upload a copy. One that the backend couldn't hold leaves the old one as it is.
    void SetSaveData(const std::vector<PakSave>& packs);
    // The copy, once its content is loaded. Throws when a part of it can't be read.
    std::vector<PakSave> GetSaveData() const;
    // For when the listed copy is damaged, or the list is missing: the next load brings the newest of the other copies.
    // False once all of them have been tried.
    bool TurnToOlderCopy();
    // Whether the backend has answered for all of them, and has nothing that could be loaded or repaired.
    bool IsEveryCopyGone() const;
    void InvalidateSaves();  // removes it

#if VELMORA_DEVELOPER
    // Besides the copy: listed after its keys, and removed with them by the next upload.
    void SetSnapshot(const std::vector<PakSave>& packs);
#endif

private:
    void UploadTableOfContent();
    bool IsMissing(const std::string& key) const;
    void ReturnToListedCopy();
    std::vector<std::string> FindOlderCopy(const std::vector<std::string>& masters) const;
    const std::vector<std::string>& KeysInUse() const { return isListDamaged ? olderCopy : tableOfContent; }

    bool isListFromLogin = false;
    bool isListDamaged = false;
    bool isAnyRepairable = false;  // of the copies that were tried
    std::set<std::size_t> damagedFolders;
    std::vector<std::string> olderCopy;  // its keys
};

}  // namespace Velmora
