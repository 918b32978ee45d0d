// The permanent effects of a stage, such as mist, fireflies and embers.

#pragma once

#include "engine/effects/vfx_instance.h"
#include "engine/scene/scene_object.h"
#include "figures/data/data_fields.h"

namespace battle {

class BattleStageEffectView : public engine::Component {
 public:
  struct EffectSetting {
    std::string effectId;
    int trigger = 0;
    glm::vec3 position{0}, angles{0}, scale{1};  // relative to the parent
    DATA_FIELDS(effectId, trigger, position, angles, scale)
  };

  // Loads the effects and keeps them until the result is disposed. They play as children of `parent`.
  [[nodiscard]] rx::Guard Initalize(engine::SceneObject& parent);
  void Play();
  void StopAll();

 private:
  void Play(const EffectSetting& setting);
  void Release();

  engine::Setting<std::vector<EffectSetting>> settingList{this, "settingList"};
  // The inactive originals of the effects, found by the names of their objects.
  engine::RefList<engine::VfxInstance> objectList{this, "objectList", 0};

  engine::Weak<engine::SceneObject> parent;
  std::vector<engine::Weak<engine::VfxInstance>> effectList;  // the effects that are playing
};

}  // namespace battle
