#pragma once

#include <compare>
#include <cstdint>
#include <functional>
#include <type_traits>

#include "engine/base/error.h"

namespace Velmora {

// One per living tracked object, reused after its death. Handles compare the id they remember with this one.
struct TrackedSlot {
    std::int32_t id = 0;  // 0 while the slot is free
    bool destroyed = false;
};

// Base of everything a Ref can point at: scene objects, components, and plain objects whose callbacks must
// end with them. Each gets an id that no other object of this run has.
class Tracked {
public:
    Tracked();
    Tracked(const Tracked&) : Tracked() {}
    Tracked& operator=(const Tracked&) { return *this; }
    virtual ~Tracked();

    std::int32_t InstanceId() const { return slot->id; }
    bool IsDestroyed() const { return slot->destroyed; }

protected:
    // From here on handles test as absent, though they can still be read until the memory is freed.
    void MarkDestroyed() { slot->destroyed = true; }

private:
    template <class T>
    friend class Ref;
    TrackedSlot* slot;
};

[[noreturn]] void ThrowMissingTarget(bool hadOne);

// A handle to a tracked object, or to an interface that it implements. It never keeps its target alive.
// It tests false once the target was asked to be destroyed; using it after the memory is gone throws.
// T may be incomplete where a Ref is only stored, copied or compared.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}

    template <class U>
        requires std::is_convertible_v<U*, T*>
    Ref(U* object) {
        if (object == nullptr) return;
        // Interfaces know nothing of tracking; the object behind them does.
        if constexpr (std::is_base_of_v<Tracked, U>) {
            slot = static_cast<const Tracked*>(object)->slot;
        } else {
            const auto* tracked = dynamic_cast<const Tracked*>(object);
            if (tracked == nullptr) throw CastError("A handle needs a tracked object behind the interface");
            slot = tracked->slot;
        }
        target = object;
        id = slot->id;
    }

    template <class U>
        requires(!std::is_same_v<U, T> && std::is_convertible_v<U*, T*>)
    Ref(const Ref<U>& other) : slot(other.slot), id(other.id) {
        if (other.IsReadable()) target = other.target;
    }

    explicit operator bool() const { return IsReadable() && !slot->destroyed; }
    T* operator->() const { return &Get(); }
    T& operator*() const { return Get(); }

    // The target, or nullptr when it is absent or destroyed.
    T* TryGet() const { return *this ? target : nullptr; }

    T& Get() const {
        if (!IsReadable()) ThrowMissingTarget(id != 0);
        return *target;
    }

    // True until the target's memory is freed, so also for the rest of the frame in which it was destroyed.
    bool IsReadable() const { return slot != nullptr && slot->id == id; }

    // The target as another class or interface; empty when it is none.
    template <class U>
    Ref<U> As() const {
        T* object = TryGet();
        return object ? Ref<U>(dynamic_cast<U*>(object)) : Ref<U>();
    }

    std::int32_t InstanceId() const { return id; }

    // Handles are equal when they were made for the same object; a dead one also equals nullptr.
    friend bool operator==(const Ref& a, const Ref& b) { return a.id == b.id; }
    friend auto operator<=>(const Ref& a, const Ref& b) { return a.id <=> b.id; }
    friend bool operator==(const Ref& a, std::nullptr_t) { return !a; }

private:
    template <class U>
    friend class Ref;

    T* target = nullptr;
    TrackedSlot* slot = nullptr;
    std::int32_t id = 0;
};

template <class T>
Ref(T*) -> Ref<T>;

}  // namespace Velmora

template <class T>
struct std::hash<Velmora::Ref<T>> {
    std::size_t operator()(const Velmora::Ref<T>& ref) const {
        return static_cast<std::size_t>(ref.InstanceId());
    }
};
