#pragma once

#include "core/time/countdown_timer.h"
#include "data/save/save_service.h"
#include "services/backend/backend_patience.h"

namespace Velmora {

class MetadataManipulator;
class SaveDataManipulator;

// Keeps a copy of the player's save on the backend, for his next device or after a new installation. It is
// brought up to date at most once in a while.
class BackendSaveServiceProvider : public SaveServiceProvider {
public:
    static constexpr char TIME_REMAINING_KEY[] = "BACKEND_SAVE_REMAINING_TIME_KEY";
    static constexpr char NEW_PLAYER_KEY[] = "BACKEND_NEW_PLAYER";  // has an account, but never had a copy

    int Priority() const override { return 0; }
    bool IsBackendCopy() const override { return true; }
    void SetManipulators(std::shared_ptr<MetadataManipulator> metadata,
                         std::shared_ptr<SaveDataManipulator> save);

    bool BeginLoadingOlder() override;
    bool IsSaveGone() const override;

    void OnUpdate() override;
#if VELMORA_DEVELOPER
    void ResetAllDatas(bool makeSave) override;
    bool IsResetting() const override;
#endif

private:
    bool ProcessSave(const Packs& packs) override;
    bool ProcessLoad(std::vector<PakSave>& packs) override;
    bool IsCoolingDown() const {
        return saveCooldownTracker.IsRunning() && !saveCooldownTracker.TimeReached();
    }
    int SaveCooldown() const;
    bool IsNewPlayer() const;

    std::shared_ptr<MetadataManipulator> metadataManipulator;
    std::shared_ptr<SaveDataManipulator> saveManipulator;
    CountdownTimer saveCooldownTracker;
    int previousRemainingTime = 0;  // what the last run still had to wait, after the first upload of this one
    double elapsedTimeUpdate = 0;
    BackendPatience patience;
    bool isPlayerTold = false;  // that there is no connection
};

}  // namespace Velmora
