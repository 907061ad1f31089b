// Takes the place of the default bundle provider, under its id, and serves bundles from memory.
// What is too large for that, or fails, goes to the default one.
#pragma once

#include "engine/content/bundles/BundleProvider.h"
#include "game/foundation/bundles/NativeChunkBundleStream.h"

namespace game {

class RAMBundleResource : public BundleResource {
public:
    RAMBundleResource(const Path& path, int64_t length); // throws if the file holds no bundle

    Bundle* GetBundle() override { return _bundle.get(); }
    void Unload();

private:
    std::unique_ptr<NativeChunkBundleStream> _stream;
    std::unique_ptr<Bundle> _bundle;
};

class RAMBundleProvider : public BundleProvider {
public:
    static constexpr int64_t MemoryThresholdBytes = 500 << 20;
    static constexpr size_t ManagedReadBufferSize = 128 << 10;

    void Provide(ProvideRequest& request) override;
    void Release(const ResourceLocation& location, BundleResource& resource) override;
};

} // namespace game
