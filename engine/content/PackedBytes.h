// Writes and reads the plain values and lists that cooked files consist of.
#pragma once

#include <cstdint>
#include <cstring>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

namespace engine {

// Appends values just as they lie in memory, byte order and padding included, so the reader needs
// types of the same layout and the same order of calls.
class PackedWriter {
public:
    template <typename T>
        requires std::is_standard_layout_v<T>
    void Value(const T& value) {
        m_Bytes.append(reinterpret_cast<const char*>(&value), sizeof value);
    }

    // The count goes first, in 32 bits. Items are copied as raw bytes, so they must not hold
    // pointers or own memory.
    template <typename List>
    void Values(const List& list) {
        Value(static_cast<std::uint32_t>(list.size()));
        m_Bytes.append(reinterpret_cast<const char*>(list.data()), list.size() * sizeof(typename List::value_type));
    }

    void Texts(const std::vector<std::string>& texts) {
        Value(static_cast<std::uint32_t>(texts.size()));
        for (const std::string& text : texts)
            Values(text);
    }

    // Moves the bytes out, so it comes last.
    std::string Take() { return std::move(m_Bytes); }

private:
    std::string m_Bytes;
};

// Each read answers false if the bytes end too early.
class PackedReader {
public:
    // Only a view is kept: the bytes must outlive the reader.
    explicit PackedReader(std::string_view bytes) : m_Rest(bytes) {}

    template <typename T>
        requires std::is_standard_layout_v<T>
    bool Value(T& value) {
        return Copy(&value, sizeof value);
    }

    template <typename List>
    bool Values(List& list) {
        constexpr std::size_t size = sizeof(typename List::value_type);
        std::uint32_t count = 0;
        // Dividing avoids an overflow of count * size, and a damaged count fails before anything
        // is allocated. With 10 bytes left, at most 2 items of 4 bytes pass.
        if (!Value(count) || count > m_Rest.size() / size)
            return false;
        list.resize(count);
        return count == 0 || Copy(list.data(), count * size);
    }

    bool Texts(std::vector<std::string>& texts) {
        std::uint32_t count = 0;
        bool whole = Value(count);
        for (std::uint32_t i = 0; whole && i < count; ++i)
            whole = Values(texts.emplace_back());
        return whole;
    }

    bool AtEnd() const { return m_Rest.empty(); }

private:
    // On failure neither the target nor the position changes. memcpy also copes with values that
    // don't lie aligned.
    bool Copy(void* target, std::size_t size) {
        if (size > m_Rest.size())
            return false;
        std::memcpy(target, m_Rest.data(), size);
        m_Rest.remove_prefix(size);
        return true;
    }

    std::string_view m_Rest;
};

} // namespace engine
