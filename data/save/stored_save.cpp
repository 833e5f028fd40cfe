#include "data/save/stored_save.h"

#include <algorithm>

#include "core/log/debug_tools.h"
#include "data/save/local_save_service_provider.h"
#include "data/save/operation_content.h"
#include "data/save/save_storage.h"
#include "engine/base/guard.h"
#include "engine/files/preferences.h"

namespace Velmora {

namespace {

constexpr char GONE_KEY[] = "SAVE_IS_GONE";  // the player who has read that his save is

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
    // What is there again, if only damaged, wasn't gone.
    Preferences& preferences = Application::Current().Get<Preferences>();
    const bool isThere = isKnown ? !content.PackedSaves().empty() : !isLookingFurther && !isGone;
    if (isThere && preferences.Has(GONE_KEY)) {
        preferences.Delete(GONE_KEY);
        preferences.Save();
    }
    return result;
}

void StoredSave::OnLossRead() {
    if (!isGone) return;
    Preferences& preferences = Application::Current().Get<Preferences>();
    preferences.SetText(GONE_KEY, LocalSaveServiceProvider::PlayerId());
    preferences.Save();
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
        if (TryLoading(false)) {
            if (newest->IsBackendCopy()) SetOtherGamesAside(providers);
            return true;
        }
        newest->LoadHasFailed();
    }
    content.SetPackedSaves({});
    bool isAnyInvalid = false;
    for (auto& provider : providers) isAnyInvalid |= provider.HasInvalidData();
    return !isAnyInvalid && TryLoading(false);  // a new player
}

// Another device may have begun anew because it couldn't get at the game that this one still has.
void StoredSave::SetOtherGamesAside(Providers providers) {
    for (auto& provider : providers) {
        const std::vector<PakSave> packs = provider.RetrieveLoadedDatas();
        if (!packs.empty() && FirstSaveOf(packs) != FirstSaveOf(content.PackedSaves()))
            provider.LoadHasFailed();
    }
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
    isGone = false;
    for (auto& provider : providers) {
        if (provider.IsBackendCopy() && provider.HasInvalidData())
            (provider.IsSaveGone() ? isGone : isAnyOutOfReach) = true;
        provider.LoadHasFailed();
    }
    // The backend may be wrong for a moment, so only a later start takes its word for it.
    const std::string goneBefore = Application::Current().Get<Preferences>().GetText(GONE_KEY);
    isAnyOutOfReach |= isGone && goneBefore != LocalSaveServiceProvider::PlayerId();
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
