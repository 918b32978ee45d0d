/*
 * Builds template objects from layouts and tells the engine which component types they may
 * contain. LoadPrefab registers the components, builds the object on the current scene world's
 * shelf and hands it out in a shared pointer whose deleter destroys it.
 */
#include "figures/data/prefab.h"

#include "engine/animation/animator.h"
#include "engine/animation/bone_controller.h"
#include "engine/effects/particle_system.h"
#include "engine/effects/vfx_instance.h"
#include "engine/geometry/collider.h"
#include "engine/geometry/navigation.h"
#include "engine/graphics/renderer.h"
#include "engine/scene/build.h"
#include "engine/scene/scene_world.h"
#include "figures/data/preset.h"
#include "figures/effects/stage_look.h"
#include "figures/effects/uv_scroll.h"
#include "figures/models/animation_event_sounds.h"
#include "figures/models/character_component_reference.h"

namespace figures {

std::shared_ptr<engine::SceneObject> LoadPrefab(const std::string& path) {
  RegisterFigureComponents();
  engine::SceneObject* prefab = nullptr;
  const bool isRead = TryReadResource(path, [&](const engine::Layout& layout) {
    // The name is what follows the last slash; without one, npos + 1 wraps to 0 and the whole path
    // is used.
    prefab = &engine::Build<engine::SceneObject>(
        {&engine::SceneWorld::Current().Shelf(), path.substr(path.rfind('/') + 1), layout});
  });
  if (!isRead) return nullptr;
  // The weak handle covers a prefab that was already destroyed in another way, which the deleter
  // must not touch.
  return {prefab, [handle = engine::Weak(prefab)](const engine::SceneObject*) {
            if (handle) handle->Destroy();
          }};
}

// Runs for every LoadPrefab and BundleRequest, so registering a type again must be harmless.
void RegisterFigureComponents() {
  using namespace engine;
  RegisterComponents<Animator, BoneController, MeshRenderer, SkinnedMeshRenderer, NavAgent, SphereCollider,
                     ParticleSystem, VfxInstance>();
  RegisterComponents<CharacterComponentReference, CharacterEffectLocation, CameraTargetSetting, CutsceneCameraAnimator,
                     CharacterResidentEffectView, FormChangeView, FormChangeMatarialView, MonsterEquipmentParentSetting,
                     SeForAnimationEvent, VoiceForAnimationEvent, GameLightSettings, StagePostProcessSetting,
                     UvScroll>();
}

}  // namespace figures
