#include "game/rendering/shading/ShaderTexSetter.h"

#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Rendering.h"
#include "engine/render/ShaderGlobals.h"
#include "engine/render/Texture.h"
#include "engine/render/camera/Camera.h"
#include "engine/scene/World.h"

namespace game {

DESCRIBE(ShaderTexSetter) {
    BASE(Component);
    FIELD(DistantLandBegin);
    FIELD(DistantLandFull);
    FIELD(CurrentCamera);
    FIELD(ForceConstantZ);
    FIELD(MaxShadowForReflection);
    FIELD(MinColorForReflection);
    OPERATION(ShowFrameStats);
}

namespace {

void Publish(const Vec4& landStart, const Vec4& squeeze, const Vec4& reflectionLimit, Ref<Camera> camera) {
    PropertyBlock& globals = ShaderGlobals::Properties();
    globals.Set("_DistantLandStart", landStart);
    globals.Set("_SqueezeFactor", squeeze);
    globals.Set("_ReflectionShadowLimit", reflectionLimit);
    if (!camera)
        return;
    const Mat4 worldToCamera = camera->WorldToView();
    globals.Set("_MainWorldToCamera", worldToCamera);
    globals.Set("_MainCameraToWorld", glm::inverse(worldToCamera));
}

} // namespace

// Neutral, until their owners publish them.
void ShaderTexSetter::OnCreate() {
    PropertyBlock& globals = ShaderGlobals::Properties();
    globals.Set("_FoliageCameraPosAndSize", Vec4(0, 0, 0, 1));
    globals.Set("_FoliageBendTex", Rendering::BlackTexture());
    globals.Set("_WorldTexture", Ref<Texture>());
    globals.Set("_WorldTextureColor", k_White.WithAlpha(0));
}

void ShaderTexSetter::UpdateShaderValues() const {
    if (!CurrentCamera || !DistantLandBegin || !DistantLandFull)
        return SetDisabledShaderValues(nullptr);
    const Vec3 scale = DistantLandFull->LocalScale() * 0.001f;
    Publish({DistantLandBegin->Position().x, DistantLandFull->Position().x, scale.x, ForceConstantZ},
            {scale.z, scale.y, CurrentCamera->GetObject().Position().x, 0},
            {MaxShadowForReflection, 3 - 3 * MinColorForReflection, 0, 0}, CurrentCamera);
}

void ShaderTexSetter::SetDisabledShaderValues(Ref<Camera> camera) {
    Publish({-1e7f, -1.1e7f, 0, 0}, {1, 1, 0, 0}, {1, 3.1f, 0, 0}, camera);
}

void ShaderTexSetter::ShowFrameStats() const {
    std::map<std::string, size_t> byName;
    for (const Ref<MeshRenderer>& renderer : World::FindAll<MeshRenderer>())
        if (renderer->mesh && renderer->IsVisible())
            byName[renderer->mesh->Name()] += renderer->mesh->Data().indices.size() / 3;
    std::vector<std::pair<std::string, size_t>> counts(byName.begin(), byName.end());
    std::ranges::stable_sort(counts, std::greater{}, [](const auto& count) { return count.second; });

    std::string lines;
    size_t total = 0;
    for (const auto& [name, triangles] : counts) {
        lines += Format("{0}: {1} tris\n", name, triangles);
        total += triangles;
    }
    Log::Info("{}{}", lines, Format("TOTAL: {0} tris", total));
}

} // namespace game
