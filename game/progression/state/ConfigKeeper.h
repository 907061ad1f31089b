// A keeper holds what one save has done with one story record. These are the base and the three small kinds.
// A reload of the progression makes new ones, and references to the old read as none.
#pragma once

#include "game/progression/content/DialogConfig.h"
#include "game/progression/content/VariableConfig.h"

namespace game {

class ConfigKeeper : public Entity {
public:
    static constexpr std::string_view InternalSeparatorChar = ";"; // between the fields of a keeper
    static constexpr std::string_view ExternalSeparatorChar = "|"; // between the entries of a save

    virtual std::string SerializeToString() = 0; // empty when there is nothing to save
    virtual void DeserializeFromString(std::string_view serializedText) = 0;
};

// For dialogs and lore dialogs alike.
class DialogKeeper final : public ConfigKeeper {
    DESCRIBED(DialogKeeper)
    DialogKeeper(Ref<DialogConfig> config, std::string_view serializedText);

    Ref<DialogConfig> Config() const { return m_Config; }
    bool WasShown() const { return m_WasShown; }
    bool IsProgressionComplete() const { return m_WasShown; }
    void SetDialogShown() { m_WasShown = true; }

    std::string SerializeToString() override { return m_WasShown ? "1" : ""; }
    void DeserializeFromString(std::string_view serializedText) override { m_WasShown = serializedText == "1"; }

private:
    Ref<DialogConfig> m_Config;
    bool m_WasShown = false;
};

class CollectibleKeeper final : public ConfigKeeper {
    DESCRIBED(CollectibleKeeper)
    CollectibleKeeper(Ref<CollectibleConfig> config, std::string_view serializedText);

    Ref<CollectibleConfig> Config() const { return m_Config; }
    bool IsFound() const { return m_IsFound; }
    bool DescriptionWasRead() const { return m_DescriptionWasRead; }
    int FoundOrder() const { return m_FoundOrder; } // from 1; 0 when unknown
    void SetFound(int foundOrder);                  // only the first find counts
    void SetDescriptionWasRead() { m_DescriptionWasRead = true; }

    std::string SerializeToString() override;
    void DeserializeFromString(std::string_view serializedText) override;

private:
    Ref<CollectibleConfig> m_Config;
    bool m_IsFound = false;
    bool m_DescriptionWasRead = false;
    int m_FoundOrder = 0;
};

// A variable is worked out whenever it is asked for, so nothing of it is saved.
class VariableKeeper final : public ConfigKeeper {
public:
    explicit VariableKeeper(Ref<VariableConfig> config) : m_Config(config) {}

    Ref<VariableConfig> Config() const { return m_Config; }
    bool IsTrueInProgression(const ProgressionLogic& logic) const;

    std::string SerializeToString() override { return ""; }
    void DeserializeFromString(std::string_view) override {}

private:
    Ref<VariableConfig> m_Config;
    mutable bool m_IsBeingEvaluated = false;
};

} // namespace game
