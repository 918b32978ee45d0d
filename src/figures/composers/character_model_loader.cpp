/*
 * Fetches a character's prefab once, from avatar data or by model id, and makes scene objects from
 * it. The constructors start a task, WaitLoad awaits that same task, and Create reads its result,
 * so Create throws until the task is done. Each copy has its skins bound to itself and its
 * renderers gathered in one controller.
 */
#include "figures/composers/character_model_loader.h"

#include "app/asset_names/asset_names.h"
#include "engine/scene/instantiate.h"
#include "figures/avatars/avatar_creator.h"
#include "figures/data/bundle_request.h"
#include "figures/models/mesh_renderer_controller.h"

namespace figures {
namespace {

using engine::SceneObject;

engine::Task<std::shared_ptr<const SceneObject>> LoadModelPrefab(int modelId) {
  const std::string bundle = app::ToAssetBundleName(modelId), name = app::ToAssetName(modelId);
  // The request lives in the coroutine's frame, so it stays open across the wait and is released
  // on return; the prefab may outlive it.
  const BundleRequest request(bundle, {name});
  co_await request;
  if (auto prefab = request.Get<SceneObject>(name)) co_return prefab;
  engine::LogError("The model " + assets::MakeKey(bundle, name) + " can't be loaded; its character is invisible.");
  co_return AvatarCreator::MakeSkeleton();
}

}  // namespace

CharacterModelLoader::CharacterModelLoader(const AvatarCreateData& avatar) : loading(AvatarCreator::GetAsync(avatar)) {}
CharacterModelLoader::CharacterModelLoader(uint32_t modelId) : loading(LoadModelPrefab(static_cast<int>(modelId))) {}

engine::Task<> CharacterModelLoader::WaitLoad() const { co_await loading; }

SceneObject& CharacterModelLoader::Create(SceneObject* parent) const {
  if (!IsLoaded()) throw engine::InvalidOperation("Wait for a model to load before you create it.");
  SceneObject& model = engine::Instantiate(*loading.Get(), parent);
  for (auto* const skin : model.GetAllInChildren<engine::SkinnedMeshRenderer>()) skin->BindBones(model);
  model.GetOrAdd<MeshRendererController>().AddRange(model.GetAllInChildren<engine::Renderer>());
  return model;
}

}  // namespace figures
