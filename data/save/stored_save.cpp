#include "data/save/stored_save.h"

#include <algorithm>

#include "core/log/debug_tools.h"
#include "data/save/operation_content.h"
#include "data/save/save_storage.h"
#include "engine/base/guard.h"

namespace Velmora {

namespace {

std::int64_t TimestampOf(const std::vector<PakSave>& packs) {
    const auto master = std::ranges::find_if(packs, &PakSave::IsMaster);
    return master == packs.end() ? 0 : master->timestamp;
}

}  // namespace

void StoredSave::OnPacked() {
    isKnown = true;
    isSalvaged = false;
}

void StoredSave::OnSaved() {
    timestamp = TimestampOf(content.PackedSaves());
}

void StoredSave::StartLoading(Providers providers) {
    if (std::exchange(isToBeForgotten, false)) {
        content.ProcessCleanDemand();
        isKnown = isSalvaged = false;
    }
    if (isKnown) return;
    for (auto& provider : providers) provider.StartLoading();
}

auto StoredSave::Load(Providers providers) -> Result {
    if (isKnown) {
        if (TryLoading(isSalvaged)) return Result::Whole;
        // A record that nobody had asked for before can't be read. Others have come from this save, and parts of two
        // don't go together.
        return Salvage(providers, content.PackedSaves(), false);
    }
    const Result result = TryLoadingNewest(providers) ? Result::Whole : SalvageFrom(providers);
    isKnown = result != Result::OutOfReach;
    isLookingFurther = false;
    for (auto& provider : providers) isLookingFurther |= !isKnown && provider.BeginLoadingOlder();
    if (isKnown) OnSaved();
    return result;
}

bool StoredSave::TryLoading(bool isSalvage) {
    try {
        content.Load(isSalvage);
        return true;
    } catch (const std::exception& error) {
        DebugTools::LogError("<SaveService>{0}", error.what());
        return false;
    }
}

bool StoredSave::TryLoadingNewest(Providers providers) {
    for (auto& provider : providers) {
        const auto loaded = provider.LoadedTimestamp();
        if (loaded != SaveServiceProvider::TIMESTAMP_SAYS_SOLE_DATA_TO_LOAD) content.StayNewerThan(loaded);
    }
    while (SaveServiceProvider* newest = NewestOf(providers)) {
        content.SetPackedSaves(newest->RetrieveLoadedDatas());
        content.ProcessNukeDemand();
        if (TryLoading(false)) return true;
        newest->LoadHasFailed();
    }
    content.SetPackedSaves({});
    bool isAnyInvalid = false;
    for (auto& provider : providers) isAnyInvalid |= provider.HasInvalidData();
    return !isAnyInvalid && TryLoading(false);  // a new player
}

SaveServiceProvider* StoredSave::NewestOf(Providers providers) const {
    // The backend's copy has no checksums, so it loses a tie.
    const auto rank = [](const SaveServiceProvider& any) {
        return std::pair(any.LoadedTimestamp(), !any.IsBackendCopy());
    };
    SaveServiceProvider* newest = nullptr;
    for (auto& provider : providers) {
        if (provider.LoadedTimestamp() < 0) continue;
        if (!newest || rank(provider) > rank(*newest)) newest = &provider;
    }
    return newest;
}

auto StoredSave::SalvageFrom(Providers providers) -> Result {
    std::vector<std::vector<PakSave>> saves;
    bool isAnyOutOfReach = false;
    for (auto& provider : providers)
        isAnyOutOfReach |=
            !Guard("salvaging a save", [&] { saves.push_back(provider.Salvage()); }, provider.Name());
    return Salvage(providers, MergeSalvaged(saves), isAnyOutOfReach);
}

auto StoredSave::Salvage(Providers providers, const std::vector<PakSave>& packs, bool isAnyOutOfReach)
    -> Result {
    for (auto& provider : providers) {
        isAnyOutOfReach |= provider.IsBackendCopy() && provider.HasInvalidData() && !provider.IsSaveGone();
        provider.LoadHasFailed();
    }
    // A new game would replace what may still be repaired, on the backend or in a folder that can't be read.
    if (packs.empty() && isAnyOutOfReach) return Result::OutOfReach;
    const Result result = packs.empty() ? Result::Lost : Result::Rescued;
    content.SetPackedSaves(packs);
    content.ProcessNukeDemand();
    isSalvaged = true;
    TryLoading(true);
    return result;
}

}  // namespace Velmora
