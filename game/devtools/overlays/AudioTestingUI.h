// Speaks a text with the voice of the talks, and types it along.
#pragma once

#include "game/Game.h"

namespace engine {
class Text;
} // namespace engine

namespace game {

class AudioTestingUI final : public Component {
    DESCRIBED(AudioTestingUI)

    void ReadText(const std::string& text);

    Ref<Text> OutputText;
    float ShowingSpeed = 1;

private:
    static constexpr float k_DefaultLetterTime = 0.04f; // seconds
    static constexpr int k_MostLettersBehind = 15;

    void AddText(const std::string& text, int letters, float letterTime, bool isReaction);
    void OnFrame() override;

    std::u32string FullText;
    int m_DesiredLetterCount = 0, m_CurrentLetterCount = 0;
    float m_TimeForLetter = k_DefaultLetterTime, m_TimeForLetterBase = k_DefaultLetterTime;
    bool m_IsReaction = false; // which is typed to its end, however long
};

} // namespace game
