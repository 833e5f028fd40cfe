#pragma once

namespace Velmora::Detail {

// Walks the filled slots of a container that has SlotCount(), IsFilled(slot) and Entry(slot).
template <class Container>
class FilledSlotIterator {
public:
    FilledSlotIterator(const Container& container, int slot) : container(&container), slot(slot) {
        SkipEmpty();
    }

    decltype(auto) operator*() const { return container->Entry(slot); }
    FilledSlotIterator& operator++() {
        ++slot;
        SkipEmpty();
        return *this;
    }
    bool operator==(const FilledSlotIterator&) const = default;

private:
    void SkipEmpty() {
        while (slot < container->SlotCount() && !container->IsFilled(slot)) ++slot;
    }

    const Container* container;
    int slot;
};

}  // namespace Velmora::Detail
