#include "tests/support/AllocationCount.h"

#include <cstdlib>
#include <new>

namespace {
thread_local size_t s_Allocations = 0;
}

size_t test::AllocationCount::Total() {
    return s_Allocations;
}

#if __has_feature(address_sanitizer)

// The sanitizer has an operator new of its own, and calls this for it and for malloc.
extern "C" void __sanitizer_malloc_hook(const volatile void*, size_t) {
    ++s_Allocations;
}

#else

void* operator new(size_t size) {
    ++s_Allocations;
    if (void* memory = std::malloc(size ? size : 1))
        return memory;
    throw std::bad_alloc();
}

void operator delete(void* memory) noexcept {
    std::free(memory);
}

void operator delete(void* memory, size_t) noexcept {
    std::free(memory);
}

#endif
