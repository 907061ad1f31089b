// A file that a background thread copies into memory page by page while it is already being read. A read that
// reaches a missing page waits for it, and the thread jumps there.
#pragma once

#include "engine/content/bundles/ByteStream.h"
#include "game/Game.h"

#include <condition_variable>
#include <thread>

namespace game {

class NativeChunkBundleStream final : public ByteStream {
public:
    static constexpr int ChunkShift = 24;
    static constexpr int64_t ChunkSize = 1 << ChunkShift;
    static constexpr int PageShift = 20;
    static constexpr int64_t PageSize = 1 << PageShift;

    NativeChunkBundleStream(Path path, int64_t length);
    ~NativeChunkBundleStream() override { Dispose(); }

    int64_t Length() const override { return m_Length; }
    int64_t Position() const override;
    int64_t Seek(int64_t offset, SeekOrigin origin) override;
    size_t Read(std::span<char> buffer) override;

    // Waiting and later reads return 0.
    void Dispose();

private:
    void RunReader();
    bool LoadAllPages(); // false if the stream was disposed first
    std::optional<int> NextPage(int& cursor);
    bool WaitForPages(std::unique_lock<std::mutex>& lock, int64_t start, int64_t count);
    char* At(int64_t offset) const { return m_Chunks[offset >> ChunkShift].get() + offset % ChunkSize; }

    const Path m_Path;
    const int64_t m_Length;
    // A page is written before it is marked ready and read only after, so its bytes need no lock.
    std::vector<std::unique_ptr<char[]>> m_Chunks;

    mutable std::mutex m_Lock; // guards all below
    std::condition_variable m_Changed;
    std::vector<bool> m_PageReady;
    int64_t m_Position = 0;
    int m_RequestedPage = -1;
    int m_OnDemandSeeks = 0;
    double m_WaitedMilliseconds = 0;
    bool m_Complete = false;
    bool m_Failed = false;
    bool m_Disposed = false;

    std::thread m_Reader;
};

} // namespace game
