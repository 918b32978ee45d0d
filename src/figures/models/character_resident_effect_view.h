// Plays effects that belong to a model, such as a burning mane.

#pragma once

#include "engine/effects/vfx_instance.h"
#include "engine/scene/scene_object.h"
#include "figures/data/data_fields.h"

namespace figures {

struct ResidentEffect {
  std::string effect;         // name of a node with a VfxInstance
  std::string displayParent;  // name of a node whose renderer must be visible for the effect; may be empty
  int triggerStart = 1, triggerKill = 32;
  float timeKill = 0;  // seconds between KickKillTrigger and the trigger

  DATA_FIELDS(effect, displayParent, triggerStart, triggerKill, timeKill)
};

// The effects play whenever the model is visible, until they are killed. The component disables itself if the player's
// settings hide enemies' effects.
class CharacterResidentEffectView : public engine::Component {
 public:
  void KickStartTrigger();  // starts those that aren't playing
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
