/*
 * Counts the heap requests of each thread. Under the address sanitizer a hook on its allocator
 * does the counting; otherwise the global operator new is replaced, and it and its matching delete
 * pass on to malloc and free.
 */
#include "app/testing/allocations.h"

#include <cstdlib>
#include <new>

namespace {
thread_local std::size_t allocations = 0;
}

#if __has_feature(address_sanitizer)

// The sanitizer's own operators stay, with their checks.
extern "C" int __sanitizer_install_malloc_and_free_hooks(void (*)(const volatile void*, std::size_t),
                                                         void (*)(const volatile void*));

std::size_t Velmora::AllocationCount() {
    // The first call installs the hook, so a difference needs a call before the measured code too.
    [[maybe_unused]] static const int isHooked = __sanitizer_install_malloc_and_free_hooks(
        [](const volatile void*, std::size_t) { ++allocations; }, [](const volatile void*) {});
    return allocations;
}

#else

void* operator new(std::size_t size) {
    ++allocations;
    if (void* memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}

void operator delete(void* memory) noexcept {
    std::free(memory);
}

std::size_t Velmora::AllocationCount() {
    return allocations;
}

#endif
