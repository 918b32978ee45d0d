// Effects that are part of a model, such as a burning mane.

#pragma once

#include "engine/effects/vfx_instance.h"
#include "engine/scene/scene_object.h"
#include "figures/data/data_fields.h"

namespace figures {

struct ResidentEffect {
  std::string effect;         // the name of a node with a VfxInstance
  std::string displayParent;  // that of a node with a renderer: the effect is off while that is; may be empty
  int triggerStart = 1, triggerKill = 32;
  float timeKill = 0;  // seconds from KickKillTrigger to the trigger

  DATA_FIELDS(effect, displayParent, triggerStart, triggerKill, timeKill)
};

// They play whenever the model can be seen, until they are killed. Switches itself off unless the player wants to see
// the effects of enemies.
class CharacterResidentEffectView : public engine::Component {
 public:
  void KickStartTrigger();  // of those that aren't playing
  void KickKillTrigger();
  void SetHideEffect(bool hide);

 private:
  struct Running {
    const ResidentEffect* settings;
    engine::Weak<engine::VfxInstance> effect;
    engine::Weak<engine::Component> displayParent;
    std::optional<float> untilKill = {};
    bool isKilled = false, wasShown = false;
  };

  void Created() override;
  void Disabled() override;
  void LateUpdate() override;
  static void Start(Running& each);

  engine::Setting<std::vector<ResidentEffect>> effectList{this, "effectList"};
  std::vector<Running> effects;
};

}  // namespace figures
