/*
 * Serves a bundle from memory when its file holds between 1 byte and 500 MB, and passes the
 * request on otherwise. Provide builds a resource that owns both the stream and the bundle that
 * reads from it. Release tells by the resource's type which way it was loaded, so that each kind
 * is let go by the code that made it.
 */
#include "game/foundation/bundles/RAMBundleProvider.h"

#include "engine/core/Stopwatch.h"

namespace game {

RAMBundleResource::RAMBundleResource(const Path& path, int64_t length)
    : _stream(std::make_unique<NativeChunkBundleStream>(path, length)),
      _bundle(std::make_unique<Bundle>(*_stream, RAMBundleProvider::ManagedReadBufferSize)) {}

// The bundle goes first because it was opened on the stream and must not outlive it.
void RAMBundleResource::Unload() {
    _bundle.reset();
    _stream.reset();
}

void RAMBundleProvider::Provide(ProvideRequest& request) {
    const Path path = request.location.internalId;
    std::error_code missing;
    const auto length = int64_t(std::filesystem::file_size(path, missing));
    if (!missing && length >= 1 && length <= MemoryThresholdBytes) {
        try {
            const Stopwatch opening;
            // The resource is built before Complete is entered, so a throw from its constructor
            // leaves the request open for the fallback below.
            request.Complete(std::make_unique<RAMBundleResource>(path, length));
            Log::Info("[RAMProvider] {0}: streaming {1} MB to RAM, bundle opened in {2} ms", path.filename(),
                      length >> 20, int(opening.Milliseconds()));
            return;
        } catch (const std::exception& error) {
            Log::Error("[RAMProvider] Exception: {0}", error.what());
        }
    }
    Log::Info("[RAMProvider] Fallback to normal load for {0}", path);
    BundleProvider::Provide(request);
}

void RAMBundleProvider::Release(const ResourceLocation& location, BundleResource& resource) {
    if (auto* inMemory = dynamic_cast<RAMBundleResource*>(&resource))
        inMemory->Unload();
    else
        BundleProvider::Release(location, resource);
}

} // namespace game
