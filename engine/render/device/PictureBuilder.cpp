/*
 * Fills a picture with passes, views and draws between Begin and Finish. Cameras without a target
 * share one screen target, which Finish brings to the output. Open starts a pass and Append adds
 * to the last one, so the draws of a pass lie side by side in one list. Textures that a view
 * offers to shaders travel through m_OfView into the DrawMaker of each draw. AddView learns what
 * its scene reads only after building it, so it adds depth and shadow passes last and then moves
 * them ahead.
 */
#include "engine/render/device/PictureBuilder.h"

#include "engine/platform/Screen.h"
#include "engine/render/Material.h"
#include "engine/render/Quality.h"
#include "engine/render/ShaderGlobals.h"
#include "engine/render/camera/Camera.h"
#include "engine/render/device/DrawMaker.h"
#include "engine/render/effects/CameraBlur.h"
#include "engine/render/effects/CommandBuffer.h"
#include "engine/render/lighting/PostVolume.h"
#include "engine/render/lighting/ReflectionProbe.h"
#include "engine/render/shaders/ScreenPass.h"

namespace engine {
namespace {

constexpr std::string_view k_DepthTexture = "_CameraDepthTexture";

Ref<Texture> AsInput(const RenderTexture& target) {
    return const_cast<RenderTexture*>(&target);
}

Vec4 Displayed(const Color& color) {
    return {color.r, color.g, color.b, color.a};
}

// An input counts only if the variant has every keyword it needs: needs of 3 with keywords of 1
// leave 2, so that input isn't read.
bool ReadsDepthTexture(const Draw& draw) {
    return std::ranges::any_of(draw.variant.pass->inputs, [&](const ShaderInput& input) {
        return input.name == k_DepthTexture && (input.needs & ~draw.variant.keywords) == 0;
    });
}

// Not the driver's own copying, for which a software rasteriser stops until all is drawn.
const Shader k_Copy("Hidden/Copy", RenderQueue::Opaque, {},
                    {ScreenPass("Copy", R"(
uniform sampler2D _Source;
void main() { o_Color = texelFetch(_Source, ivec2(gl_FragCoord.xy), 0); }
)"),
                     ScreenPass("Stretch", R"(
uniform sampler2D _Source;
void main() { o_Color = textureLod(_Source, v_Uv, 0.0); }
)")});
const Shader k_CopyDepth("Hidden/CopyDepth", RenderQueue::Opaque, {},
                         {ScreenPass("Copy", R"(
uniform sampler2D _Source;
void main() { gl_FragDepth = texelFetch(_Source, ivec2(gl_FragCoord.xy), 0).r; }
)",
                                     {true, Comparison::Always})});

// Joins the lambdas of Play into one visitor, in which the type of the command picks the one to
// call.
template <class... Cases>
struct Overloaded : Cases... {
    using Cases::operator()...;
};

} // namespace

// Resets what belongs to one picture. The targets, the kept shadows and m_OfView live on into the
// next. The picture is held by pointer and must last until Finish is done.
void PictureBuilder::Begin(Picture& picture, float renderScale, bool keepsShadows) {
    picture.Clear();
    picture.width = Screen::Width();
    picture.height = Screen::Height();
    m_Picture = &picture;
    m_RenderScale = renderScale;
    m_IsScreenCleared = false;
    m_KeepsShadows = keepsShadows;
    m_MainCamera = nullptr;
    m_MainDepth = {};
}

void PictureBuilder::Add(const Camera& camera) {
    const RenderTexture& target = camera.target ? *camera.target : ScreenTarget();
    const Vec2 size(target.Width(), target.Height());
    // The viewport is in shares of the target: {0.5, 0, 0.5, 1} of 1280 by 720 gives {640, 0, 640,
    // 720}.
    const glm::ivec4 pixels = glm::round(camera.viewport * Vec4(size, size));
    if (pixels.z <= 0 || pixels.w <= 0)
        return;
    // A camera with an empty viewport has returned by now, so it leaves the part of main camera to
    // the next one. The exchange is reached only without a target, so cameras that draw into
    // textures don't use it up.
    if (!camera.target && !std::exchange(m_IsScreenCleared, true)) {
        m_MainCamera = &camera;
        // Must be settled before AddView, which hands this texture to the shaders and draws into
        // it.
        if (!camera.orthographic && PostProcessing::ReadsDepth(PostVolume::EffectsFor(camera.volumeMask)))
            m_MainDepth = {DepthTextureFor(target, true), camera.nearClip, camera.farClip};
        // The camera won't fill the whole screen target itself, and the rest would keep whatever
        // it held.
        if (!camera.clearsColor || Vec2(pixels.z, pixels.w) != size) {
            Open(Over(&target, PassKind::Effect));
            m_Picture->passes.back().clearColor = Displayed(k_Black);
        }
    }
    AddView(camera.GetViewpoint(), {.target = &target, .viewport = {pixels.x, pixels.y, pixels.z, pixels.w}}, &camera);
    if (CameraBlur* blur = CameraBlur::WorkingOn(camera))
        blur->AddTo(*this, camera, target);
}

void PictureBuilder::Add(const ReflectionProbe& probe) {
    constexpr int k_Pixels = ReflectionProbe::k_SidePixels;
    // The sides lie next to each other in one texture. Without a camera, a view plays no command
    // buffers, uses no kept shadows and is always cleared.
    for (int side = 0; side < ReflectionProbe::k_Sides; ++side)
        AddView(probe.Side(side), {.target = &probe.Views(), .viewport = {side * k_Pixels, 0, k_Pixels, k_Pixels}},
                nullptr);
}

void PictureBuilder::Add(const CommandBuffer& buffer) {
    // Outside a view, the buffer's draws must not find the textures of the last one, so these are
    // set aside while it plays.
    PropertyBlock ofLastView = std::exchange(m_OfView, {});
    Pass nowhere = Over(nullptr, PassKind::Effect);
    // Play copies this flag into its passes and never sets it, so nothing the buffer draws goes to
    // the output.
    nowhere.toOutput = false;
    Play(buffer, nowhere);
    m_OfView = std::move(ofLastView); // for its memory
}

// Where "finished" is null, the overlay goes straight to the output. Otherwise it is drawn on the
// screen target, and the closing Copy brings that over. This needs a scale of 1, since at 0.5 the
// overlay would have only half the output's pixels each way.
void PictureBuilder::Finish() {
    const RenderTexture& screen = ScreenTarget();
    // With several samples, the interface is drawn with them too.
    const RenderTexture* finished = screen.Shape().samples > 1 && m_RenderScale == 1 ? &screen : nullptr;
    if (m_MainCamera) {
        PostProcessing::AddTo(*this, PostVolume::EffectsFor(m_MainCamera->volumeMask), screen, m_MainDepth, finished);
    } else {
        // No camera drew on the screen, so the overlay gets a black ground.
        Open(Over(finished, PassKind::Effect));
        m_Picture->passes.back().clearColor = Displayed(k_Black);
    }
    Overlay::Drawing.Raise(m_Picture->overlay);
    Open(Over(finished, PassKind::Overlay));
    if (finished)
        Copy(screen, nullptr);
}

void PictureBuilder::Blit(const RenderTexture& source, const RenderTexture* destination, const ShaderPass& pass,
                          const PropertyBlock* properties) {
    // The given properties are stronger than m_OfView, so a "_Source" among them would win over
    // this one.
    m_OfView.Set("_Source", AsInput(source));
    m_OfView.Set("_SourcePixel", Vec4(1.0f / Vec2(source.Width(), source.Height()), 0, 0));
    Open(Over(destination, PassKind::Effect));
    const DrawMaker maker(nullptr, properties, nullptr, &m_OfView);
    // AddValues is an argument of Make and so runs first, as Make needs its index.
    Append(maker.Make(*m_Picture, pass, m_Triangle, maker.AddValues(*m_Picture, Mat4(1))));
}

void PictureBuilder::Copy(const RenderTexture& source, const RenderTexture* destination) {
    // Nothing to do, and a shader can't dependably read the target it is drawing to.
    if (&source == destination)
        return;
    const bool fits = source.Width() == (destination ? destination->Width() : m_Picture->width) &&
                      source.Height() == (destination ? destination->Height() : m_Picture->height);
    // The index is 0 for "Copy", which takes pixel for pixel, and 1 for "Stretch", which samples
    // across the whole source when the sizes differ.
    Blit(source, destination, k_Copy.Passes()[!fits]);
}

RenderTexture& PictureBuilder::Temporary(int width, int height, int number) {
    // A size that repeated halving has brought to 0 still gives one pixel.
    return m_Targets.Get({std::max(width, 1), std::max(height, 1), 1, k_ColorFormat, TargetFormat::None}, number);
}

RenderTexture& PictureBuilder::ScreenTarget() {
    // Rounded up: 1281 at a scale of 0.5 gives 641. Finish asks again for the target that the
    // cameras drew on, so the size, scale and quality must stay the same in between.
    return m_Targets.Get({CeilToInt(float(m_Picture->width) * m_RenderScale),
                          CeilToInt(float(m_Picture->height) * m_RenderScale), Quality::Settings().antiAliasing});
}

// The order matters. The lighting comes first, as it gives the sizes of the shadow maps. The maps
// must be in m_OfView before any draw is made, since a draw's inputs are copied then. The scene
// follows, and last the passes that it reads.
void PictureBuilder::AddView(const Viewpoint& viewpoint, Pass scene, const Camera* camera) {
    Picture& picture = *m_Picture;
    StillShadows* still = m_KeepsShadows && camera && camera == m_MainCamera ? &m_StillShadows : nullptr;
    const ViewLighting lighting(viewpoint, scene.viewport, still);
    const RenderTexture& sunMap =
        still && still->IsUsed() ? still->SunMap() : ShadowMapFor(lighting.sunMap, PassKind::SunShadows);
    const RenderTexture& lampMap = ShadowMapFor(lighting.lampMap, PassKind::LampShadows);
    m_OfView.Set("_SunMap", AsInput(sunMap));
    m_OfView.Set("_LampMap", AsInput(lampMap));
    // Set to null where there is none, or draws would find the last view's texture.
    // AddDepthTexture also relies on the name being there.
    m_OfView.Set(k_DepthTexture, camera && camera == m_MainCamera && m_MainDepth.texture ? m_MainDepth.texture
                                 : camera && camera->keepsDepth ? DepthTextureFor(*scene.target, false)
                                                                : nullptr);
    scene.view = std::uint32_t(picture.views.size());
    picture.views.push_back(lighting.values);

    const std::size_t firstPass = picture.passes.size();
    // Only this copy clears. Play opens "scene" again after command buffers, and clearing there
    // would wipe what has been drawn.
    Pass clearing = scene;
    clearing.clearsDepth = true;
    if (!camera || camera->clearsColor)
        clearing.clearColor =
            camera && camera->background ? Displayed(*camera->background) : Vec4(lighting.skyColor, 1);
    Open(clearing);
    // Before the gathering, which settles the globals that these buffers set.
    Play(camera, CameraEvent::BeforeOpaque, scene);

    ViewBuilder::Gather(picture, viewpoint, lighting, m_OfView, m_Lists, still);
    // The list is in order of queues, so this is the first draw past the opaque ones. The split
    // lets the AfterOpaque buffers play between the two parts.
    const auto transparent =
        std::ranges::upper_bound(m_Lists.seen, RenderQueue::LastOpaque, {}, &ViewBuilder::SortedDraw::queue);
    std::for_each(m_Lists.seen.begin(), transparent, [this](const auto& sorted) { Append(sorted.draw); });
    Play(camera, CameraEvent::AfterOpaque, scene);
    std::for_each(transparent, m_Lists.seen.end(), [this](const auto& sorted) { Append(sorted.draw); });
    Play(camera, CameraEvent::AfterEverything, scene);

    // What these passes read is known only now; it is drawn ahead of them.
    const std::size_t firstRead = picture.passes.size();
    AddDepthTexture(scene, firstPass);
    if (lighting.sunMap.size > 0)
        AddSunShadows(lighting.sunMap, sunMap, still != nullptr);
    if (const auto& [size, worldToClip] = lighting.lampMap; size > 0)
        AddDepthPass(PassKind::LampShadows, lampMap, {0, 0, size, size}, worldToClip, m_Lists.lampCasters);
    // With firstPass 2, firstRead 4 and 6 passes in all, the passes 2 3 4 5 become 4 5 2 3. The
    // draws stay where they are, so each pass's range still holds.
    std::rotate(picture.passes.begin() + firstPass, picture.passes.begin() + firstRead, picture.passes.end());
}

// Shaders read a map also where there is none, so that this takes no variant.
RenderTexture& PictureBuilder::ShadowMapFor(const ViewLighting::ShadowMap& map, PassKind kind) {
    const int size = std::max(map.size, 1);
    return m_Targets.Get({size, size, 1, TargetFormat::None, k_ShadowFormat, true}, int(kind));
}

// One that is kept isn't drawn over by later cameras.
Ref<Texture> PictureBuilder::DepthTextureFor(const RenderTexture& target, bool isKept) {
    return AsInput(m_Targets.Get({target.Width(), target.Height(), 1, TargetFormat::None}, isKept));
}

void PictureBuilder::AddDepthPass(PassKind kind, const RenderTexture& target, const PixelRect& viewport,
                                  const Mat4& worldToClip, std::span<const Draw> draws) {
    // The pass gets a view of its own, in which all but worldToClip and the pixel size keep their
    // defaults.
    Pass pass = Over(&target, kind, {.worldToClip = worldToClip});
    pass.viewport = viewport;
    pass.clearsDepth = true;
    Open(pass);
    for (const Draw& draw : draws)
        Append(draw);
}

// Without kept shadows, the map is cleared and sunCasters are drawn. With them, stillCasters are
// drawn into the kept map only when it is renewed, its depth is copied to the target where that
// has to be wiped, and sunCasters go on top.
void PictureBuilder::AddSunShadows(const ViewLighting::ShadowMap& map, const RenderTexture& target, bool withStill) {
    const PixelRect all{0, 0, map.size, map.size};
    const bool keeps = withStill && m_StillShadows.IsUsed();
    if (keeps && m_StillShadows.IsRenewed())
        AddDepthPass(PassKind::SunShadows, m_StillShadows.KeptMap(), all, map.worldToClip, m_Lists.stillCasters);
    // The viewport cuts the copy down to the wiped rectangle. The shader reads at gl_FragCoord,
    // which counts from the target's corner and not the viewport's, so each pixel still gets its
    // own depth.
    if (const PixelRect wiped = withStill ? m_StillShadows.Finish() : PixelRect{}; wiped.width > 0) {
        Blit(m_StillShadows.KeptMap(), &target, k_CopyDepth.Passes().front());
        m_Picture->passes.back().viewport = wiped;
    }
    AddDepthPass(PassKind::SunShadows, target, all, map.worldToClip, m_Lists.sunCasters);
    // AddDepthPass asks for a clear, which would lose the still shadows in the target.
    m_Picture->passes.back().clearsDepth = !keeps;
}

// It costs a pass over the scene, so it is drawn only for a draw that reads it.
void PictureBuilder::AddDepthTexture(const Pass& scene, std::size_t firstPass) {
    Picture& picture = *m_Picture;
    const Ref<RenderTexture> texture = m_OfView.Find<Ref<Texture>>(k_DepthTexture)->As<RenderTexture>();
    // All draws since the view's first pass, those of its command buffers included. The main
    // camera's kept depth is drawn even if none of them reads it, because post-processing will.
    const auto draws = std::span(picture.draws).subspan(picture.passes[firstPass].draws.first);
    if (!texture || (m_MainDepth.texture != texture.Get() && std::ranges::none_of(draws, ReadsDepthTexture)))
        return;
    // Opened without draws: it is now the last pass, so the loop below appends to it.
    AddDepthPass(PassKind::Depth, *texture, scene.viewport, picture.views[scene.view].worldToClip, {});
    const DrawMaker maker(nullptr, nullptr, nullptr, &m_OfView);
    for (const ViewBuilder::SortedDraw& sorted : m_Lists.seen) {
        const ShaderPass* casting = sorted.draw.variant.pass->shader->FindPass(PassType::ShadowCaster);
        if (!casting || sorted.queue > RenderQueue::LastOpaque)
            continue;
        // Make gives one instance and the caster pass's own state, so the instances and the raster
        // state are taken from the scene's draw. Its values are shared by index, not added again.
        Draw draw = maker.Make(picture, *casting, *sorted.draw.mesh, sorted.draw.values);
        draw.instances = sorted.draw.instances;
        draw.state.raster = sorted.draw.state.raster;
        Append(draw);
    }
}

void PictureBuilder::Play(const Camera* camera, CameraEvent event, const Pass& scene) {
    if (!camera || camera->CommandBuffers(event).empty())
        return;
    for (const Ref<CommandBuffer>& buffer : camera->CommandBuffers(event))
        if (buffer)
            Play(*buffer, scene);
    // The buffers leave a pass of their own open, and the scene's next draws would land in it.
    Open(scene);
}

void PictureBuilder::Play(const CommandBuffer& buffer, const Pass& scene) {
    Picture& picture = *m_Picture;
    // Where the buffer draws at the moment. A pass has one target, viewport and view, so each
    // command that changes them opens another. Globals and keywords are set at once and stay set
    // after the buffer, so they reach only draws made later.
    Pass pass = scene;
    pass.kind = PassKind::Effect;
    Open(pass);

    const auto setTarget = [&](const CommandBuffer::Target& target) {
        // The view isn't taken over, so an earlier projection stays in force on the new target.
        const Pass over = target.isCameras ? scene : Over(target.texture.Get(), PassKind::Effect);
        pass.target = over.target;
        pass.viewport = over.viewport;
        Open(pass);
    };
    const auto clear = [&](const CommandBuffer::Clearing& clearing) {
        // Clearing belongs to the start of a pass, so it takes a new one. "pass" itself is left
        // alone, or every later pass would clear again.
        Open(pass);
        picture.passes.back().clearColor = Displayed(clearing.color);
        picture.passes.back().clearsDepth = true;
    };
    const auto project = [&](const CommandBuffer::Projection& projection) {
        // A copy, since earlier passes still point at the old view.
        picture.views.push_back(ViewValues(picture.views[pass.view]));
        picture.views.back().worldToClip = projection.worldToClip;
        pass.view = std::uint32_t(picture.views.size() - 1);
        Open(pass);
    };
    const auto drawMesh = [&](const CommandBuffer::MeshDraw& command) {
        if (!command.mesh || !command.material)
            return;
        const DrawMaker maker(command.material.Get(), buffer.BlockOf(command), nullptr, &m_OfView);
        Draw draw = maker.Make(picture, command.material->GetShader().Passes().at(command.pass), *command.mesh,
                               maker.AddValues(picture, command.toWorld));
        // The range is noted before the list grows: with only the default instance there, ten more
        // give {1, 10}. A draw without instances keeps {0, 1}.
        if (const auto instances = buffer.InstancesOf(command); !instances.empty()) {
            draw.instances = {std::uint32_t(picture.instances.size()), std::uint32_t(instances.size())};
            picture.instances.insert(picture.instances.end(), instances.begin(), instances.end());
        }
        Append(draw);
    };
    const auto copy = [&](const CommandBuffer::Copying& copying) {
        if (copying.source && copying.destination)
            Copy(*copying.source, copying.destination.Get());
        // Copy may have opened a pass over its destination, so the buffer's own is opened again.
        Open(pass);
    };
    const auto setGlobal = [](const CommandBuffer::Global& it) { ShaderGlobals::Properties().Set(it.name, it.value); };
    const auto setKeyword = [](const CommandBuffer::Keyword& it) { ShaderGlobals::SetKeyword(it.name, it.on); };

    for (const CommandBuffer::Command& command : buffer.Commands())
        std::visit(Overloaded{setTarget, clear, project, drawMesh, copy, setGlobal, setKeyword}, command);
}

// A pass over a whole target, or over the output.
Pass PictureBuilder::Over(const RenderTexture* target, PassKind kind, ViewValues view) {
    const PixelRect all{0, 0, target ? target->Width() : m_Picture->width,
                        target ? target->Height() : m_Picture->height};
    view.pixel = 1.0f / Vec2(all.width, all.height);
    m_Picture->views.push_back(view);
    return {.kind = kind,
            .target = target,
            .toOutput = !target,
            .viewport = all,
            .view = std::uint32_t(m_Picture->views.size() - 1)};
}

// The range starts at the present end of the draws, so only the last pass can grow. Callers change
// the new pass through passes.back() until another is opened.
void PictureBuilder::Open(Pass pass) {
    pass.draws = {std::uint32_t(m_Picture->draws.size()), 0};
    m_Picture->passes.push_back(pass);
}

void PictureBuilder::Append(const Draw& draw) {
    m_Picture->draws.push_back(draw);
    ++m_Picture->passes.back().draws.count;
}

} // namespace engine
