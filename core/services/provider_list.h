#pragma once

#include <iterator>
#include <memory>
#include <optional>
#include <vector>

#include "core/services/service_provider.h"

namespace Velmora {

// The providers of one service, lowest priority number first.
class ProviderList {
public:
    struct Entry {
        Ref<IServiceProvider> provider;
        void* typed;                      // the provider as the class that its service works with
        std::shared_ptr<void> keepAlive;  // of a plain object; a component belongs to its scene
    };

    // Throws when the provider is there already, or has the priority of another where that isn't allowed.
    void CheckNew(const IServiceProvider& provider, const Type& service, const Type& providerType,
                  bool needsUniquePriority) const;
    void Add(IServiceProvider& provider, void* typed);
    std::optional<Entry> Remove(const IServiceProvider& provider);
    std::size_t Count() const;

    // The first place from `from` on whose provider lives, and is valid if that is asked; Size() when there is none.
    std::size_t Next(std::size_t from, bool allowInvalid) const;
    std::size_t Size() const { return entries.size(); }
    void* TypedAt(std::size_t index) const { return entries[index].typed; }

    void SoftRestartAll() const;

    // A service that doesn't survive scene loads goes with the provider that made it.
    static void MoveToSceneOf(IServiceProvider& provider, SceneObject& service);

private:
    std::vector<Entry> entries;
};

// For loops over the providers of a service. Providers that come or go meanwhile shift what it sees; destroyed
// ones are skipped.
template <class TProvider>
class ProviderEnumerable {
public:
    class Iterator {
    public:
        using value_type = TProvider;
        using difference_type = std::ptrdiff_t;

        Iterator(const ProviderList& list, bool allowInvalid)
            : list(&list), allowInvalid(allowInvalid), cursor(list.Next(0, allowInvalid)) {}
        TProvider& operator*() const { return *static_cast<TProvider*>(list->TypedAt(cursor)); }
        Iterator& operator++() {
            cursor = list->Next(cursor + 1, allowInvalid);
            return *this;
        }
        void operator++(int) { ++*this; }
        bool operator==(std::default_sentinel_t) const { return cursor >= list->Size(); }

    private:
        const ProviderList* list;
        bool allowInvalid;
        std::size_t cursor;
    };

    ProviderEnumerable(const ProviderList& list, bool allowInvalid)
        : list(list), allowInvalid(allowInvalid) {}
    Iterator begin() const { return {list, allowInvalid}; }
    std::default_sentinel_t end() const { return {}; }

private:
    const ProviderList& list;
    const bool allowInvalid;
};

}  // namespace Velmora
