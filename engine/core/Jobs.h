// Spreads a loop over a few worker threads, which start with the first one.
#pragma once

namespace engine {

class Jobs {
public:
    // For the main thread, which takes part and returns when all is done. Each index from 0 to below the count is
    // given to the body once, so many in a row to one thread. The body must not throw. Allocates nothing.
    template <class Body>
    static void ParallelFor(int count, int batch, const Body& body) {
        Run(count, batch, &body, [](const void* it, int index) { (*static_cast<const Body*>(it))(index); });
    }

private:
    static void Run(int count, int batch, const void* body, void (*call)(const void*, int));
};

} // namespace engine
