// Something that ends in a later frame. A routine can wait for it; all copies see the same end.
#pragma once

#include <memory>

namespace engine {

class AsyncOperation {
public:
    AsyncOperation() = default; // already over
    static AsyncOperation Begin() {
        AsyncOperation operation;
        operation.m_Done = std::make_shared<bool>(false);
        return operation;
    }

    bool IsDone() const { return !m_Done || *m_Done; }
    void Complete() {
        if (m_Done)
            *m_Done = true;
    }

private:
    std::shared_ptr<bool> m_Done;
};

} // namespace engine
