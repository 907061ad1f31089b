// A package that waits to be packed: an identity and nothing else.
#pragma once

#include "game/cargo/IPackageDataId.h"

namespace game {

// Owns copies of its strings, so it can outlive the object it was made from.
class RegisteredPackage final : public IPackageDataId {
public:
    RegisteredPackage() = default;
    RegisteredPackage(std::string id, std::string source, int counterId)
        : m_ID(std::move(id)), m_Source(std::move(source)), m_CounterId(counterId) {}
    // Takes the identity from any kind of package record and drops the rest, such as health and
    // pose.
    explicit RegisteredPackage(const IPackageDataId& other)
        : RegisteredPackage(other.ID(), other.Source(), other.CounterId()) {}

    const std::string& ID() const override { return m_ID; }
    const std::string& Source() const override { return m_Source; }
    int CounterId() const override { return m_CounterId; }
    void SetID(std::string id) override { m_ID = std::move(id); }
    void SetSource(std::string source) override { m_Source = std::move(source); }
    void SetCounterId(int counterId) override { m_CounterId = counterId; }

private:
    std::string m_ID;
    std::string m_Source;
    int m_CounterId = 0;
};

// Goes by Compare and not by address, so a separate object with the same identity is found. An
// empty list contains nothing.
inline bool ContainsPackage(std::span<const RegisteredPackage> packages, const IPackageDataId& package) {
    return std::ranges::any_of(packages, [&](const RegisteredPackage& other) { return other.Compare(package); });
}

} // namespace game
