#include "engine/content/bundles/BundleProvider.h"

namespace engine {

namespace {

class FileResource : public BundleResource {
public:
    explicit FileResource(const Path& path) : m_Stream(path), m_Bundle(m_Stream) {}
    Bundle* GetBundle() override { return &m_Bundle; }

private:
    FileStream m_Stream;
    Bundle m_Bundle;
};

} // namespace

void BundleProvider::Provide(ProvideRequest& request) {
    request.Complete(std::make_unique<FileResource>(request.location.internalId));
}

} // namespace engine
