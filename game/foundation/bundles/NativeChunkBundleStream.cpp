#include "game/foundation/bundles/NativeChunkBundleStream.h"

#include "engine/core/Stopwatch.h"

#include <pthread.h>

namespace game {

NativeChunkBundleStream::NativeChunkBundleStream(Path path, int64_t length)
    : m_Path(std::move(path)), m_Length(length), m_PageReady((length + PageSize - 1) >> PageShift) {
    for (int64_t start = 0; start < length; start += ChunkSize)
        m_Chunks.push_back(std::make_unique_for_overwrite<char[]>(std::min(ChunkSize, length - start)));
    m_Reader = std::thread(&NativeChunkBundleStream::RunReader, this);
}

int64_t NativeChunkBundleStream::Position() const {
    const std::lock_guard lock(m_Lock);
    return m_Position;
}

int64_t NativeChunkBundleStream::Seek(int64_t offset, SeekOrigin origin) {
    const std::lock_guard lock(m_Lock);
    return m_Position = SeekTarget(offset, origin, m_Position, m_Length);
}

size_t NativeChunkBundleStream::Read(std::span<char> buffer) {
    std::unique_lock lock(m_Lock);
    const int64_t start = m_Position;
    const int64_t count = std::min<int64_t>(std::ssize(buffer), m_Length - start);
    if (count <= 0 || m_Disposed || (!m_Complete && !WaitForPages(lock, start, count)))
        return 0;
    for (int64_t done = 0; done < count;) {
        const int64_t piece = std::min(count - done, ChunkSize - (start + done) % ChunkSize);
        std::memcpy(buffer.data() + done, At(start + done), piece);
        done += piece;
    }
    m_Position = start + count;
    return count;
}

bool NativeChunkBundleStream::WaitForPages(std::unique_lock<std::mutex>& lock, int64_t start, int64_t count) {
    const Stopwatch waiting;
    for (int page = int(start >> PageShift); page <= (start + count - 1) >> PageShift; ++page) {
        while (!m_PageReady[page] && !m_Failed && !m_Disposed) {
            m_RequestedPage = page;
            m_Changed.wait(lock);
        }
        // After a disposal the memory is about to go, even where the page has just arrived.
        if (!m_PageReady[page] || m_Disposed)
            return false;
    }
    m_WaitedMilliseconds += waiting.Milliseconds();
    return true;
}

void NativeChunkBundleStream::Dispose() {
    {
        const std::lock_guard lock(m_Lock);
        if (std::exchange(m_Disposed, true))
            return;
        m_Changed.notify_all();
    }
    m_Reader.join();
    m_Chunks.clear();
}

void NativeChunkBundleStream::RunReader() {
    ::pthread_setname_np(::pthread_self(), "RAMBundleReader");
    const Stopwatch reading;
    try {
        if (!LoadAllPages())
            return;
        const double megabytes = double(m_Length) / (1 << 20), seconds = reading.Seconds();
        std::unique_lock lock(m_Lock);
        const int seeks = m_OnDemandSeeks;
        const double waited = m_WaitedMilliseconds;
        lock.unlock();
        Log::Info("[RAMProvider] {0}: {1:F1} MB in RAM after {2:F2} s ({3:F1} MB/s), {4} on-demand seeks, loaders "
                  "waited {5:F0} ms",
                  m_Path.filename(), megabytes, seconds, megabytes / std::max(seconds, 0.001), seeks, waited);
    } catch (const std::exception& error) {
        {
            const std::lock_guard lock(m_Lock);
            m_Failed = true;
            m_Changed.notify_all();
        }
        Log::Error("[RAMProvider] Reading {0} failed: {1}", m_Path, error.what());
    }
}

bool NativeChunkBundleStream::LoadAllPages() {
    FileStream file(m_Path);
    int cursor = 0;
    std::unique_lock lock(m_Lock);
    while (!m_Disposed) {
        const std::optional<int> page = NextPage(cursor);
        if (!page) {
            m_Complete = true;
            m_Changed.notify_all();
            return true;
        }
        lock.unlock();
        const int64_t start = int64_t(*page) << PageShift;
        const size_t size = std::min(PageSize, m_Length - start);
        file.Seek(start, SeekOrigin::Begin);
        if (file.Read({At(start), size}) != size)
            throw std::runtime_error(Format("unexpected end of {}", m_Path));
        lock.lock();
        m_PageReady[*page] = true;
        m_Changed.notify_all();
    }
    return false;
}

std::optional<int> NativeChunkBundleStream::NextPage(int& cursor) {
    const int pages = int(m_PageReady.size());
    const int requested = std::exchange(m_RequestedPage, -1);
    if (requested >= 0 && !m_PageReady[requested] && cursor % pages != requested) {
        cursor = requested;
        ++m_OnDemandSeeks;
    }
    for (int step = 0; step < pages; ++step) {
        const int page = (cursor + step) % pages;
        if (!m_PageReady[page]) {
            cursor = page + 1;
            return page;
        }
    }
    return std::nullopt;
}

} // namespace game
