// Shared data, compared by identity. Its name is its id in saves.
// Assets made in code (a skid mark's mesh, a test's preset) are simply owned by whoever makes them.
#pragma once

#include "engine/core/Describe.h"

namespace engine {

class Validation;

class Asset : public Entity {
    DESCRIBED(Asset)

    const std::string& Name() const { return m_Name; }
    void SetName(std::string name) { m_Name = std::move(name); }
    const SourcePlace& Source() const { return m_Source; }

    // For a class registered with ASSET_FILE: takes the file's bytes. May throw.
    virtual void LoadFile(std::string bytes) {}
    // After the fields or the file have been read. In a circle of references, the others may still be loading.
    virtual void OnLoaded() {}
    // Run by the content check.
    virtual void Validate(Validation& validation) {}

private:
    friend class Assets;
    std::string m_Name;
    SourcePlace m_Source;
};

// A ".txt" or ".csv" file as it stands.
class TextAsset : public Asset {
    DESCRIBED(TextAsset)

    void LoadFile(std::string bytes) override { text = std::move(bytes); }

    std::string text;
};

struct AssetFileType {
    AssetFileType(std::string_view extension, const TypeInfo& (*type)());
    static const TypeInfo* For(std::string_view extension);

    std::string_view extension;
    const TypeInfo& (*type)();
    const AssetFileType* next;
};

} // namespace engine

// Files with this extension load as assets of this described class: "meshes/trees/pine.mesh" as "trees/pine".
#define ASSET_FILE(extension, Class)                                                                                   \
    static const ::engine::AssetFileType ENGINE_UNIQUE_NAME(s_FileType)(extension, &Class::StaticType)
