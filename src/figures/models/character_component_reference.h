// Refers to the components of a character model. All except for the attach points may be null.

#pragma once

#include "engine/animation/bone_controller.h"
#include "engine/geometry/collider.h"
#include "engine/geometry/navigation.h"
#include "engine/graphics/renderer.h"
#include "figures/models/camera_target_setting.h"
#include "figures/models/character_effect_location.h"
#include "figures/models/character_resident_effect_view.h"
#include "figures/models/cutscene_camera_animator.h"
#include "figures/models/form_change_view.h"
#include "figures/models/special_monster.h"

namespace figures {

// Gives other code one place to ask for the parts of a model instead of searching its nodes. The
// getters pass on what their fields hold at the time of the call, so test the pointers before use:
// CharacterModelUtility::SetupShadow, for example, returns early for a model without a skinned
// mesh renderer.
class CharacterComponentReference : public engine::Component {
 public:
  // Returns a reference because the attach points are the one part that a model must have; callers
  // use the result without a test.
  CharacterEffectLocation& GetEffectLocation() const { return *effectLocation; }
  engine::BoneController* GetBoneController() const { return boneController.Get(); }
  engine::SphereCollider* GetContactAreaSphereColider() const { return contactArea.Get(); }
  CutsceneCameraAnimator* GetCutsceneCameraAnimator() const { return cutsceneCamera.Get(); }
  engine::SkinnedMeshRenderer* GetSkinnedMeshRenderer() const { return renderer.Get(); }
  engine::NavAgent* GetNavMeshAgent() const { return navAgent.Get(); }
  CameraTargetSetting* GetCameraSetting() const { return cameraSetting.Get(); }
  FormChangeView* GetFormChangeView() const { return formChange.Get(); }
  SpecialMonsterComponent* GetSpecialMonster() const { return specialMonster.Get(); }
  CharacterResidentEffectView* GetCharacterResidentEffect() const { return residentEffect.Get(); }

 private:
  // Bundles the two flags that the optional parts share, so that a field below needs only its
  // owner and name.
  template <class T>
  struct Found : engine::Ref<T> {
    Found(FieldOwner* owner, const char* name) : engine::Ref<T>(owner, name, engine::InChildren, engine::Optional) {}
  };

  // Deliberately not a Found: without engine::Optional the part counts as required, which
  // GetEffectLocation relies on when it dereferences the field.
  engine::Ref<CharacterEffectLocation> effectLocation{this, "effectLocation", engine::InChildren};
  Found<engine::BoneController> boneController{this, "boneController"};
  Found<engine::SphereCollider> contactArea{this, "contactArea"};
  Found<CutsceneCameraAnimator> cutsceneCamera{this, "cutsceneCamera"};
  Found<engine::SkinnedMeshRenderer> renderer{this, "renderer"};
  Found<engine::NavAgent> navAgent{this, "navAgent"};
  Found<CameraTargetSetting> cameraSetting{this, "cameraSetting"};
  Found<FormChangeView> formChange{this, "formChange"};
  Found<SpecialMonsterComponent> specialMonster{this, "specialMonster"};
  Found<CharacterResidentEffectView> residentEffect{this, "residentEffect"};
};

}  // namespace figures
