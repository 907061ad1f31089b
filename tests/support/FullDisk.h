// While it lives the disk is full for all that the game syncs, as it does with saves.
#pragma once

namespace test {

class FullDisk {
public:
    FullDisk() { s_IsFull = true; }
    FullDisk(const FullDisk&) = delete;
    ~FullDisk() { s_IsFull = false; }

    static bool IsFull() { return s_IsFull; }

private:
    static inline bool s_IsFull = false;
};

} // namespace test
