#include "engine/base/ref.h"

#include <deque>
#include <mutex>
#include <vector>

namespace Velmora {

namespace {

// Slots live as long as the process, so a handle may look at its own at any time.
struct SlotPool {
    std::mutex lock;
    std::deque<TrackedSlot> slots;
    std::vector<TrackedSlot*> free;
    std::int32_t lastId = 0;
};

SlotPool& Pool() {
    static SlotPool& pool = *new SlotPool;  // outlives every static object
    return pool;
}

}  // namespace

void ThrowMissingTarget(bool hadOne) {
    throw MissingTargetError(hadOne ? "The target of this handle is gone" : "This handle has no target");
}

Tracked::Tracked() {
    SlotPool& pool = Pool();
    std::lock_guard guard(pool.lock);
    if (pool.free.empty()) {
        slot = &pool.slots.emplace_back();
    } else {
        slot = pool.free.back();
        pool.free.pop_back();
    }
    slot->id = ++pool.lastId;
    slot->destroyed = false;
}

Tracked::~Tracked() {
    SlotPool& pool = Pool();
    std::lock_guard guard(pool.lock);
    slot->id = 0;
    slot->destroyed = true;
    pool.free.push_back(slot);
}

}  // namespace Velmora
