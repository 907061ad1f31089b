/*
 * Capture reads the sign's text once and keeps both the wording and the parsed number; the other
 * methods then rewrite the text or put it back. SetDisplayText captures before it writes, as
 * otherwise its own output could be taken for the original.
 */
#include "game/world/props/SignUnitText.h"

#include "engine/canvas/Text.h"
#include "engine/core/Text.h"

namespace game {

DESCRIBE(SignUnitText) {
    BASE(Component);
    FIELD(m_Text);
    FIELD(m_Kind);
    OPERATION(HasValue);
    OPERATION(MetricValue);
    OPERATION(Capture);
    OPERATION(ApplyTestKilometers);
    OPERATION(RestoreOriginalText);
    OPERATION(SetDisplayText);
}

std::optional<float> SignUnitText::TryParseMetric(std::string_view text) const {
    text = Trim(text);
    // Swapping a comma for a point keeps the length, so number.size() still finds where the unit
    // starts. "1,5 km" splits into "1.5" and "km", and gives 1500 for a distance.
    const std::string number = ReplaceAll(text.substr(0, text.find_first_not_of("0123456789.,")), ",", ".");
    const std::string unit = ToLower(Trim(text.substr(number.size())));
    if (number.starts_with('.') || number.ends_with('.') ||
        !(unit.empty() || unit == "km/h" || unit == "km" || unit == "m"))
        return std::nullopt;
    const std::optional<float> value = ParseFloat(number);
    return value && m_Kind == SignValueKind::Distance && unit == "km" ? *value * 1000 : value;
}

void SignUnitText::Capture() {
    if (!m_Text)
        m_Text = Get<Text>();
    // The flag is set only once a text is found, so a failed attempt can be repeated later.
    if (!m_Text || std::exchange(m_Captured, true))
        return;
    m_OriginalText = m_Text->text;
    // Unreadable text leaves NaN in place, and HasValue() then stays false.
    m_MetricValue = TryParseMetric(m_OriginalText).value_or(m_MetricValue);
}

void SignUnitText::ApplyTestKilometers() {
    Capture();
    if (m_Kind == SignValueKind::Distance && HasValue())
        SetDisplayText(Format("{0:0.00}", m_MetricValue / 1000));
}

void SignUnitText::RestoreOriginalText() {
    if (m_Captured)
        SetDisplayText(m_OriginalText);
}

void SignUnitText::SetDisplayText(const std::string& text) {
    Capture();
    if (m_Text)
        m_Text->text = text;
}

} // namespace game
