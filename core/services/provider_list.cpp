/*
 * Keeps one service's providers in a vector sorted by priority, so that walking it forwards finds
 * the preferred one first. A service calls CheckNew before Add, since Add itself looks for neither
 * duplicates nor shared priorities. Providers may be destroyed while they are listed, so the loops
 * here test the handle before using it, and Next skips the dead ones for callers outside.
 */
#include "core/services/provider_list.h"

#include "engine/app/application.h"
#include "engine/base/format.h"
#include "engine/base/guard.h"
#include "engine/scene/world.h"

namespace Velmora {

namespace {

// Also while it is being destroyed, which is when it unregisters.
bool Holds(const ProviderList::Entry& entry, const IServiceProvider& provider) {
    return entry.provider.IsReadable() && &*entry.provider == &provider;
}

std::string NameOf(const IServiceProvider& provider) {
    // A provider may implement IServiceProvider without ServiceProviderBase; the message then
    // falls back to its type name.
    const auto* named = dynamic_cast<const ServiceProviderBase*>(&provider);
    return named ? named->ProviderName() : TypeNameOf(provider);
}

}  // namespace

// Changes nothing in the list, so a throw leaves the earlier registrations as they were.
void ProviderList::CheckNew(const IServiceProvider& provider, const Type& service, const Type& providerType,
                            bool needsUniquePriority) const {
    if (std::ranges::any_of(entries, [&](const Entry& entry) { return Holds(entry, provider); })) {
        throw StateError(
            Format("Provider of type {0} is trying to register itself twice.\nThis is not allowed, "
                   "verify that your init is done properly.",
                   providerType.Name()));
    }
    if (!needsUniquePriority) return;
    for (const Entry& entry : entries) {
        if (!entry.provider || entry.provider->Priority() != provider.Priority()) continue;
        throw StateError(
            Format("{0}: Providers of type '{1}' are require different priorities: P = {2}.\n Registered "
                   "provider: T:{3} ({4})\n Registering provider: T:{5} ({6})",
                   service.Name(), providerType.Name(), provider.Priority(), providerType.Name(),
                   NameOf(*entry.provider), providerType.Name(), NameOf(provider)));
    }
}

void ProviderList::Add(IServiceProvider& provider, void* typed) {
    // Entries that can't be read any more must go first, because the sort below dereferences every
    // provider for its priority.
    std::erase_if(entries, [](const Entry& entry) { return !entry.provider.IsReadable(); });
    auto* plain = dynamic_cast<ServiceProvider*>(&provider);
    entries.push_back({&provider, typed, plain ? plain->shared_from_this() : nullptr});
    // Stable, so equal priorities stay in order of registration: adding 5, 1, 5 gives 1, the older
    // 5, the newer 5.
    std::ranges::stable_sort(entries, {}, [](const Entry& entry) { return entry.provider->Priority(); });
}

std::optional<ProviderList::Entry> ProviderList::Remove(const IServiceProvider& provider) {
    const auto found =
        std::ranges::find_if(entries, [&](const Entry& entry) { return Holds(entry, provider); });
    if (found == entries.end()) return std::nullopt;
    // Moving the entry out hands keepAlive to the caller, so erasing can't destroy a plain
    // provider while the caller still holds the result.
    Entry removed = std::move(*found);
    entries.erase(found);
    return removed;
}

std::size_t ProviderList::Count() const {
    return std::ranges::count_if(entries, [](const Entry& entry) { return bool(entry.provider); });
}

std::size_t ProviderList::Next(std::size_t from, bool allowInvalid) const {
    for (std::size_t i = from; i < entries.size(); ++i) {
        const IServiceProvider* provider = entries[i].provider.TryGet();
        if (provider && (allowInvalid || provider->IsValid())) return i;
    }
    return entries.size();
}

void ProviderList::SoftRestartAll() const {
    // A copy that keeps them alive: plain providers leave the list meanwhile, and may shut each other down.
    std::vector<Entry> valid;
    // With the middle one of three invalid, i goes 0, 2, 3 and the loop ends, as 3 is Size().
    for (std::size_t i = Next(0, false); i < Size(); i = Next(i + 1, false)) valid.push_back(entries[i]);
    for (const Entry& entry : valid) {
        // Tested again because an earlier restart in this loop may have destroyed it.
        if (entry.provider) Guard("SoftRestart", [&] { entry.provider->SoftRestart(); });
    }
}

void ProviderList::MoveToSceneOf(IServiceProvider& provider, SceneObject& service) {
    const auto* component = dynamic_cast<Component*>(&provider);
    if (Scene* scene = component ? component->Object().GetScene() : nullptr)
        Application::Current().GetWorld().MoveToScene(service, *scene);
}

}  // namespace Velmora
