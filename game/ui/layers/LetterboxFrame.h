// Keeps the game view between 16:10 and 16:9. On other screens it gives all registered cameras and the canvases the
// part in the middle, and fills the rest with two bars in the colour of the fog.
#pragma once

#include "engine/maths/Color.h"
#include "game/Game.h"

namespace engine {
class Rectangle;
} // namespace engine

namespace game {

class LetterboxFrame : public Component {
    DESCRIBED(LetterboxFrame)

    static constexpr float k_MinAspect = 1.6f;
    static constexpr float k_MaxAspect = 1.7777778f;
    static constexpr int k_MinBarPixels = 2;

    // A camera that draws into a texture always has all of it.
    static void Register(Ref<Camera> camera);
    static void Unregister(Ref<Camera> camera) { std::erase(s_Cameras, camera); }
    static Vec2i GetViewPixelSize();

    static void ResetStatics() { RunStatic::ResetAllOf<LetterboxFrame>(); }

private:
    int ExecutionOrder() const override { return -1000; } // others place things in the view
    void OnEnable() override;
    void OnDisable() override;
    void OnLateFrame() override;

    void Refresh();
    void PlaceSides(Vec2i bar);
    Color WantedTint() const;
    void UpdateTint();
    static void ApplyToCameras(const Vec4& viewRect);

    Ref<Camera> FullscreenClearCamera;
    Ref<Object> CanvasRoot;
    // Each stands upright with its pivot on the view's edge, and reaches out along x.
    Ref<Rectangle> SideA, SideB;
    float DesignLength = 2048; // of a side
    float GameOverlapPixels = 1;
    bool TintWithFogColor = true;
    float FogTintBrightness = 0.9f;
    float MinTintBrightness = 0.2f;
    Color FixedTint;

    static inline PerRun<std::vector<Ref<Camera>>, LetterboxFrame> s_Cameras;
    static inline PerRun<Vec4, LetterboxFrame> s_ViewRect{
        {0, 0, 1, 1}}; // left, bottom, width, height, as shares of the screen
    static inline Ref<LetterboxFrame> s_Active;
    std::optional<Color> m_LastTint;
    bool m_HasBars = false;
    Vec2i m_LastScreenSize{-1};
};

} // namespace game
