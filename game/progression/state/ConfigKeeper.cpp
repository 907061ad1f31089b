/*
 * Reads and writes the saved text of dialogs and collectibles, and works out variables.
 * Constructors restore a keeper from its text, where empty text means untouched.
 */
#include "game/progression/state/ConfigKeeper.h"

#include "game/progression/SavedText.h"

namespace game {

DESCRIBE(DialogKeeper) {
    STATE(m_Config);
    OPERATION(WasShown);
}

DESCRIBE(CollectibleKeeper) {
    STATE(m_Config);
    OPERATION(IsFound);
    OPERATION(FoundOrder);
}

DialogKeeper::DialogKeeper(Ref<DialogConfig> config, std::string_view serializedText) : m_Config(config) {
    DeserializeFromString(serializedText);
}

CollectibleKeeper::CollectibleKeeper(Ref<CollectibleConfig> config, std::string_view serializedText)
    : m_Config(config) {
    if (!serializedText.empty())
        DeserializeFromString(serializedText);
}

void CollectibleKeeper::SetFound(int foundOrder) {
    // The exchange returns the former state, so a second call leaves the order alone.
    if (!std::exchange(m_IsFound, true))
        m_FoundOrder = foundOrder;
}

std::string CollectibleKeeper::SerializeToString() {
    if (!m_IsFound && !m_DescriptionWasRead)
        return "";
    const std::string flags = Format("{};{}", int(m_IsFound), int(m_DescriptionWasRead));
    // Found third with its description unread gives "1;0;3"; an unknown order is left out, giving
    // "1;0".
    return m_FoundOrder > 0 ? Format("{};{}", flags, m_FoundOrder) : flags;
}

void CollectibleKeeper::DeserializeFromString(std::string_view serializedText) {
    auto parts = Split(serializedText, InternalSeparatorChar);
    // Pads a short text, so that the missing fields read as false and 0.
    parts.resize(3);
    m_IsFound = parts[0] == "1";
    m_DescriptionWasRead = parts[1] == "1";
    m_FoundOrder = ParseInt32(parts[2]).value_or(0);
}

bool VariableKeeper::IsTrueInProgression(const ProgressionLogic& logic) const {
    if (!m_Config)
        return true;
    // A flag already set means that this variable's own condition has led back to it. The inner
    // call answers false and leaves the flag for the outer one to clear.
    if (std::exchange(m_IsBeingEvaluated, true)) {
        Log::Error("Variable {} depends on itself", m_Config->Name());
        return false;
    }
    const bool holds = m_Config->ConditionalPair.IsTrueInProgression(logic);
    m_IsBeingEvaluated = false;
    return holds;
}

} // namespace game
