/*
 * Exercises loading a bundle through memory and the stream beneath it, where a read may have to
 * wait for another thread that fills the data from the file. The fixture gives each test its own
 * folder, one bundle path and a log to count messages in. Stream tests drive seeking, reading and
 * disposing directly, while the last one goes through the provider and looks at which kind of
 * resource came back.
 */
#include "game/foundation/bundles/RAMBundleProvider.h"
#include "tests/support/TestGame.h"

#include <future>
#include <sys/stat.h>

namespace test {

class BundleStream : public testing::Test {
protected:
    using Stream = NativeChunkBundleStream;

    // Whether the bundle came from memory.
    bool Provide() {
        ProvideRequest request{{file}};
        RAMBundleProvider().Provide(request);
        EXPECT_EQ(request.result->GetBundle()->Read("a"), "hello");
        return dynamic_cast<RAMBundleResource*>(request.result.get());
    }

    TemporaryFolder folder;
    Path file = folder.path / "test.bundle";
    LogWatch log;
};

TEST_F(BundleStream, ReadsAcrossAChunksEndAndNothingOutside) {
    // One byte more than a chunk, so "end" has two bytes in the first chunk and its last byte in
    // the second.
    std::string bytes(Stream::ChunkSize + 1, '.');
    bytes.replace(bytes.size() - 3, 3, "end");
    WriteFile(file, bytes.replace(0, 5, "start"));
    Stream stream(file, std::ssize(bytes));
    char buffer[5];
    const auto read = [&] { return std::string(buffer, stream.Read(buffer)); };

    stream.Seek(-3, SeekOrigin::End);
    EXPECT_EQ(read(), "end");
    // The position may go past the end, where a read gives 0 bytes, but a seek before the start
    // stops at 0.
    EXPECT_EQ(stream.Seek(9, SeekOrigin::Current), std::ssize(bytes) + 9);
    EXPECT_EQ(read(), "");
    EXPECT_EQ(stream.Seek(-9, SeekOrigin::Begin), 0);
    EXPECT_EQ(read(), "start");
}

TEST_F(BundleStream, AFileThatEndsEarlyReleasesTheWaitingRead) {
    WriteFile(file, std::string(Stream::PageSize + 5, '.'));
    // The stream is promised three pages while the file holds one and five bytes, so the page
    // asked for can never arrive.
    Stream stream(file, 3 * Stream::PageSize);
    char buffer[5];
    stream.Seek(2 * Stream::PageSize, SeekOrigin::Begin);
    EXPECT_EQ(stream.Read(buffer), 0u);
    stream.Dispose();
    EXPECT_EQ(log.Take("[RAMProvider] Reading"), 1);
}

TEST_F(BundleStream, DisposingReleasesTheWaitingRead) {
    ASSERT_EQ(::mkfifo(file.c_str(), 0600), 0); // the reader hangs in opening it until somebody writes
    Stream stream(file, 10);
    char buffer[5];
    auto reading = std::async(std::launch::async, [&] { return stream.Read(buffer); });
    EXPECT_EQ(reading.wait_for(std::chrono::milliseconds(20)), std::future_status::timeout);
    // Disposing gets its own thread because it may have to wait for the reader, which still hangs
    // in its open.
    std::jthread disposing([&] { stream.Dispose(); });
    EXPECT_EQ(reading.get(), 0u);
    // Opening the pipe for writing lets the reader's open return; without it the join could wait
    // forever.
    std::ofstream{file};
    disposing.join();
    EXPECT_EQ(log.Take("[RAMProvider]"), 0);
}

TEST_F(BundleStream, WhatIsTooLargeOrDamagedGoesToTheDefaultProvider) {
    WriteFile(file, Bundle::Pack({{"a", "hello"}}));
    // The threshold is inclusive: a file of exactly that size is held in memory, and one byte more
    // is not.
    std::filesystem::resize_file(file, RAMBundleProvider::MemoryThresholdBytes);
    EXPECT_TRUE(Provide());
    std::filesystem::resize_file(file, RAMBundleProvider::MemoryThresholdBytes + 1);
    EXPECT_FALSE(Provide());

    std::filesystem::resize_file(file, 25);
    EXPECT_THROW(Provide(), std::runtime_error);
    EXPECT_EQ(log.Take("[RAMProvider] Exception"), 1);
    // One fallback is for the file over the threshold and one for the file cut to 25 bytes.
    EXPECT_EQ(log.Take("Fallback to normal load"), 2);
}

} // namespace test
