// A road sign that shows its distance in kilometres, however it was written: "500 m" reads "0.50".
#pragma once

#include "game/Game.h"

namespace engine {
class Text;
} // namespace engine

namespace game {

enum class SignValueKind { Distance, SpeedLimit };
DESCRIBE_ENUM(SignValueKind, Distance, SpeedLimit)

class SignUnitText final : public Component {
    DESCRIBED(SignUnitText)

    // A number with a point or a comma, perhaps followed by "km/h", "km" or "m". Distances come as metres.
    std::optional<float> TryParseMetric(std::string_view text) const;

    SignValueKind Kind() const { return m_Kind; }
    bool HasValue() const { return !std::isnan(m_MetricValue); }
    float MetricValue() const { return m_MetricValue; }
    const std::string& OriginalText() const { return m_OriginalText; }

    void Capture(); // only once
    void ApplyTestKilometers();
    void RestoreOriginalText();
    void SetDisplayText(const std::string& text);

private:
    void OnEnable() override { ApplyTestKilometers(); }

    Ref<Text> m_Text; // none: that of this object
    SignValueKind m_Kind = SignValueKind::Distance;

    std::string m_OriginalText;
    float m_MetricValue = std::numeric_limits<float>::quiet_NaN();
    bool m_Captured = false;
};

} // namespace game
