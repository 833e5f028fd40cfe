#pragma once

#include "core/services/provider_list.h"
#include "data/save/save_service_provider.h"

namespace Velmora {

class OperationContent;

// The save that loads are answered from: what this run has saved, or else the newest whole save of all providers. When
// there is none, whatever can still be read.
class StoredSave {
public:
    using Providers = ProviderEnumerable<SaveServiceProvider>;
    enum class Result {
        Whole,  // also that of a new player, which is empty
        Rescued,
        Lost,
        OutOfReach  // nothing was read, but there may be something that can be repaired
    };

    explicit StoredSave(OperationContent& content) : content(content) {}

    void ForgetBeforeLoading() { isToBeForgotten = true; }  // the next load looks for it anew
    void StartLoading(Providers providers);
    Result Load(Providers providers);
    bool IsLookingFurther() const {
        return isLookingFurther;
    }  // the providers load once more, and so must the caller

    // The player has read that nothing is within reach. Where all of it was gone, the next start may begin anew.
    void OnLossRead();

    void OnPacked();  // this run's own is the one from now on
    void OnSaved();
    // Of the last save that was stored everywhere, or else of the one that was loaded; 0 for a new player.
    std::int64_t Timestamp() const { return timestamp; }

private:
    bool TryLoading(bool isSalvage);
    bool TryLoadingNewest(Providers providers);
    SaveServiceProvider* NewestOf(Providers providers) const;
    void SetOtherGamesAside(Providers providers);
    Result SalvageFrom(Providers providers);
    Result Salvage(Providers providers, const std::vector<PakSave>& packs, bool isAnyOutOfReach);

    OperationContent& content;
    bool isToBeForgotten = false;
    bool isKnown = false;     // no need to ask the providers
    bool isSalvaged = false;  // it isn't whole
    bool isLookingFurther = false;
    bool isGone = false;  // the backend has answered that nothing is left
    std::int64_t timestamp = 0;
};

}  // namespace Velmora
