// Opens the bundles that the catalogue is asked for. This default one reads them from their files.
#pragma once

#include "engine/content/bundles/Bundle.h"

#include <memory>

namespace engine {

struct ResourceLocation {
    std::string internalId; // the file's path
    std::string providerId;
};

class BundleResource {
public:
    virtual ~BundleResource() = default;
    virtual Bundle* GetBundle() = 0;
};

struct ProvideRequest {
    ResourceLocation location;
    std::unique_ptr<BundleResource> result;

    void Complete(std::unique_ptr<BundleResource> resource) { result = std::move(resource); }
};

class BundleProvider {
public:
    static constexpr std::string_view k_DefaultId = "engine::BundleProvider";

    virtual ~BundleProvider() = default;
    virtual std::string ProviderId() const { return std::string(k_DefaultId); }
    // Completes the request before it returns, or throws.
    virtual void Provide(ProvideRequest& request);
    // The resource is freed afterwards.
    virtual void Release(const ResourceLocation& location, BundleResource& resource) {}
};

} // namespace engine
