/*
 * Loads an avatar's parts, paints their textures into an atlas and joins their meshes on a fresh
 * skeleton. Painting and merging each derive a part's place in the atlas from its type, so Build
 * needs the texture that was painted for the same parts. GetAsync runs the steps in order and lets
 * at most one avatar per frame enter Build.
 */
#include "figures/avatars/avatar_creator.h"

#include "app/settings/graphics_settings.h"
#include "engine/errors.h"
#include "engine/graphics/painted_texture.h"
#include "engine/graphics/renderer.h"
#include "engine/loop/frame_loop.h"
#include "engine/task/waits.h"
#include "figures/avatars/avatar_atlas.h"
#include "figures/data/prefab.h"
#include "figures/models/mesh_renderer_controller.h"
#include "figures/presets/avatar_presets.h"

namespace figures {
namespace {

// Joins the meshes in the order of the parts. The second pair of loops walks the parts in that
// same order, so that `next` stays in step with the merged vertices and each one is mapped to the
// area of its own part. A change to one pair of loops must be made to the other too.
engine::MeshPtr MergeMeshes(const std::vector<AvatarPart>& parts, const engine::Mesh& skeleton) {
  std::vector<engine::MeshPart> pieces;
  for (const AvatarPart& part : parts) {
    for (const engine::MeshPtr& mesh : part.meshes) pieces.push_back({mesh});
  }
  const auto merged = std::make_shared<engine::Mesh>(engine::CombineMeshes(pieces));
  // The merged mesh replaces the skeleton's own on the same renderer, so it has to keep that
  // mesh's bones.
  merged->bindPoses = skeleton.bindPoses;
  merged->boneNames = skeleton.boneNames;

  // Resize by the number of vertices, as an invalid mesh may lack texture coordinates.
  std::vector<glm::vec2>& uv = merged->uv[0];
  uv.resize(merged->vertices.size());
  auto next = uv.begin();
  for (const AvatarPart& part : parts) {
    const engine::Rect area = AvatarAtlasMaker::AreaOf(part.type);
    for (const engine::MeshPtr& mesh : part.meshes) {
      for (size_t i = 0; i < mesh->vertices.size(); ++i, ++next) *next = AvatarAtlasMaker::Remap(*next, area);
    }
  }
  return merged;
}

// Runs on a worker thread, as it takes milliseconds.
engine::Task<engine::TexturePtr> PaintAtlas(const AvatarCreateData& avatar, const std::vector<AvatarPart>& parts) {
  std::vector<AtlasPart> textures;
  for (const AvatarPart& part : parts) textures.push_back({part.type, part.texture});
  const engine::Color skin =
      avatar.shouldUseDefaultSkinColor ? avatar.defaultSkinColor : AvatarSkinColorPresets::Get(avatar.skinColorId);
  // Owns copies of all it needs. PaintAtlas is not a coroutine, so its locals are gone once it
  // returns the task, possibly before the worker has finished.
  const auto paint = [textures, skin, side = app::GraphicsSettings::Tier().avatarTextureSize] {
    return AvatarAtlasMaker::Combine(textures, skin, side);
  };
  return engine::OnWorker([paint]() -> engine::TexturePtr { return std::make_shared<engine::PaintedTexture>(paint); });
}

// Distributes avatars that were requested together over several frames, as each takes milliseconds to compose.
engine::Task<> WaitForTurn() {
  // Shared by all requests. If three avatars are ready in frame 10, one takes frame 10 and the
  // others wait; one of them takes frame 11 and the last frame 12. The loop has to check again
  // after each wait, as another request may have taken the new frame first.
  static uint64_t takenFrame = 0;
  const auto& time = engine::FrameLoop::Current().Time();
  while (takenFrame == time.frame) co_await engine::NextFrame();
  takenFrame = time.frame;
}

}  // namespace

engine::Task<std::shared_ptr<const engine::SceneObject>> AvatarCreator::GetAsync(AvatarCreateData avatar) {
  const std::vector<AvatarPart> parts = co_await LoadAvatarParts(avatar);
  const engine::TexturePtr texture = co_await PaintAtlas(avatar, parts);
  // Waits only now, so that loading and painting of several avatars can overlap and just the
  // assembly is spread out.
  co_await WaitForTurn();
  co_return Build(parts, texture);
}

std::shared_ptr<const engine::SceneObject> AvatarCreator::Build(const std::vector<AvatarPart>& parts,
                                                                const engine::TexturePtr& texture) {
  const auto model = MakeSkeleton();
  auto& renderer = *model->GetInChildren<engine::SkinnedMeshRenderer>();
  // A copy, as setting the texture on the shared material would change whatever else uses it.
  const auto material = std::make_shared<engine::Material>(*renderer.SharedMaterials().at(0));
  material->Set("_BaseTexture", texture);
  renderer.SetMaterials({material});
  renderer.mesh = MergeMeshes(parts, *renderer.mesh);
  model->Add<MeshRendererController>().faceType = FaceType::Avatar;
  model->SetActive(false);
  return model;
}

std::shared_ptr<engine::SceneObject> AvatarCreator::MakeSkeleton() {
  auto skeleton = LoadPrefab("Avatar/basejoint_f");
  if (!skeleton) throw engine::InvalidOperation("The client's resources lack the avatar skeleton.");
  return skeleton;
}

}  // namespace figures
