/*
 * Gathers rim lights per camera and hands the nearest ones to the shaders. In OnFrame each source
 * adds itself to the entry of its camera in s_ActiveLightSources; the first OnLateFrame of the
 * frame then publishes every entry and empties its list. Publishing fills the entry's vectors, one
 * component per light, and records them in a command buffer that the camera runs before its opaque
 * objects. AnyReaches reads those same vectors, so it answers by the last publishing.
 */
#include "game/rendering/lights/RimlightSource.h"

#include "engine/render/ShaderGlobals.h"
#include "engine/render/camera/Camera.h"
#include "engine/scene/World.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/camera/CameraZoom.h"

namespace game {

DESCRIBE(RimlightSource) {
    BASE(Component);
    FIELD(TargetCamera);
    FIELD(RimlightCenter);
    FIELD(LightColor);
    FIELD(LightRange);
    FIELD(LightIntensity);
    FIELD(MaxDepthVariability);
}

PerRun<std::map<Ref<Camera>, RimlightSource::RimlightCameraDetails>> RimlightSource::s_ActiveLightSources;

namespace {

using Details = RimlightSource::RimlightCameraDetails;

// Clearing, recording and putting out all walk this table, so a vector added here takes part in
// all three.
constexpr std::pair<std::string_view, Vec4 Details::*> k_Vectors[] = {
    {"_RimlightPosX", &Details::PosX},          {"_RimlightPosY", &Details::PosY},
    {"_RimlightPosZ", &Details::PosZ},          {"_RimlightIntensity4", &Details::Intensity},
    {"_RimlightInvRange4", &Details::InvRange}, {"_RimlightDirX", &Details::DirX},
    {"_RimlightDirY", &Details::DirY},          {"_RimlightDirZ", &Details::DirZ}};
constexpr std::string_view k_Colors = "_RimlightColor";

Ref<Object> CenterOf(const Details& details) {
    // The entry's own centre goes first, then the active truck, then the first one found in the
    // world. With none of them the camera is not published in this frame.
    if (details.RimlightCenter)
        return details.RimlightCenter;
    const Ref<PlayerCar> truck =
        PlayerCar::ActiveInstance() ? PlayerCar::ActiveInstance() : World::FindFirst<PlayerCar>();
    return truck ? &truck->GetObject() : nullptr;
}

} // namespace

// With a range of 5, InvRange is 0.2: a distance of 4 gives 0.8 and counts, 6 gives 1.2 and does
// not. The test of the intensity also keeps out empty slots, whose InvRange of 0 would seem to
// reach everywhere.
bool RimlightSource::AnyReaches(const Vec3& point) {
    for (const auto& [camera, it] : s_ActiveLightSources)
        for (int i = 0; i < k_Slots; ++i)
            if (it.Intensity[i] > 0 && Distance(Vec3(it.PosX[i], it.PosY[i], it.PosZ[i]), point) * it.InvRange[i] < 1)
                return true;
    return false;
}

void RimlightSource::UpdateShaderParams() {
    const Ref<Camera> camera = GetTargetCamera();
    if (!camera)
        return;
    Details& details = s_ActiveLightSources[camera];
    details.Camera = camera;
    // A source may get listed twice in a frame; Publish removes the repeats.
    details.LightSources.push_back(this);
    details.RimlightCenter = RimlightCenter;
}

Ref<Camera> RimlightSource::GetTargetCamera() const {
    return TargetCamera ? TargetCamera : CameraZoom::MainCameraForEffects();
}

void RimlightSource::SendToStaticArrays(int lightIndex, RimlightCameraDetails& details) const {
    const Object& object = GetObject();
    Vec3 position = object.Position();
    const float parentX = object.Parent() ? object.Parent()->Position().x : 0;
    // With the parent at x = 10, the source at 13 and a limit of 1, the depth is 3 and x becomes
    // 11. Only the published position and the first child are moved, not the source itself.
    // Without a parent, depth counts from 0.
    if (const float depth = position.x - parentX; std::abs(depth) > MaxDepthVariability) {
        position.x = parentX + Sign(depth) * MaxDepthVariability;
        if (!object.Children().empty())
            object.Children().front()->SetPosition(position);
    }
    // Mat3 drops the translation, so the direction is only turned into view space, while the
    // position stays in world space.
    const Vec3 direction = Normalized(Mat3(details.Camera->WorldToView()) * object.Forward());

    details.PosX[lightIndex] = position.x;
    details.PosY[lightIndex] = position.y;
    details.PosZ[lightIndex] = position.z;
    details.Intensity[lightIndex] = LightIntensity;
    // The lower limit prevents a division by zero: a range of 0 gives 10000.
    details.InvRange[lightIndex] = 1 / std::max(LightRange, 0.0001f);
    details.DirX[lightIndex] = direction.x;
    details.DirY[lightIndex] = direction.y;
    details.DirZ[lightIndex] = direction.z;
    details.RimlightColors[lightIndex] = {LightColor.r, LightColor.g, LightColor.b, LightColor.a};
}

// The first source to get here works for all.
void RimlightSource::OnLateFrame() {
    if (const std::int64_t now = Clock::FrameNumber();
        std::exchange<std::int64_t>(s_LateUpdateCalledForFrame, now) == now)
        return;
    for (auto& [camera, details] : s_ActiveLightSources) {
        if (const Ref<Object> center = camera && camera->IsActiveAndEnabled() ? CenterOf(details) : nullptr)
            Publish(details, center->Position());
        // Emptied even when the camera was skipped, or its list would grow with each frame.
        details.LightSources.clear();
    }
}

// After the last one nobody would put the light out.
void RimlightSource::OnDisable() {
    Listed::OnDisable();
    if (!AllEnabled().empty())
        return;
    ForgetCameras();
    // Lets a source that is enabled later in this same frame publish again.
    s_LateUpdateCalledForFrame = -1;
    for (const auto& [name, vector] : k_Vectors)
        ShaderGlobals::Properties().Set(name, Vec4(0));
    ShaderGlobals::Properties().Set(k_Colors, VectorArray{});
}

// The cameras hold plain pointers to buffers that the entries own, so each buffer is detached
// before clear() destroys it. Entries come back when sources next register.
void RimlightSource::ForgetCameras() {
    for (const auto& [camera, details] : s_ActiveLightSources)
        if (camera && details.PreRenderingBuffer)
            camera->RemoveCommandBuffer(CameraEvent::BeforeOpaque, details.PreRenderingBuffer.get());
    s_ActiveLightSources.clear();
}

void RimlightSource::Publish(RimlightCameraDetails& details, const Vec3& center) {
    details.Camera->keepsDepth = true;

    auto& sources = details.LightSources;
    // A source may have been destroyed since it registered.
    std::erase(sources, nullptr);
    for (const Ref<RimlightSource>& source : sources)
        source->m_SqrDistanceToRimCenter = LengthSquared(source->GetObject().Position() - center);
    // By identity too, or a source that stands twice could be parted by another as far away.
    std::ranges::sort(sources, {}, [](const auto& it) { return std::pair(it->m_SqrDistanceToRimCenter, it); });
    sources.erase(std::unique(sources.begin(), sources.end()), sources.end());

    // Slots without a source must read as zero: with two sources, slots 2 and 3 would otherwise
    // keep the lights of an earlier frame.
    for (const auto& [name, vector] : k_Vectors)
        details.*vector = Vec4(0);
    details.RimlightColors = {};
    for (int i = 0; i < std::min(int(sources.size()), k_Slots); ++i)
        sources[i]->SendToStaticArrays(i, details);

    auto& buffer = details.PreRenderingBuffer;
    // The buffer is attached once and refilled from then on, so the camera's pointer to it stays
    // valid.
    if (!buffer) {
        buffer = std::make_unique<CommandBuffer>("Rimlight setup");
        details.Camera->AddCommandBuffer(CameraEvent::BeforeOpaque, buffer.get());
    }
    buffer->Clear();
    for (const auto& [name, vector] : k_Vectors)
        buffer->SetGlobal(name, details.*vector);
    buffer->SetGlobal(k_Colors, details.RimlightColors);
}

} // namespace game
