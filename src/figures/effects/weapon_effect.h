// Shows the glow of an enhanced weapon while this object exists.

#pragma once

#include <memory>

#include "app/asset_names/weapon_type.h"
#include "figures/effects/playing_effect_controller.h"

namespace figures {

class CharacterEffectLocation;

struct WeaponEffectRequest {
  app::Weapon::Type weaponType = app::Weapon::None;
  int level = 0;                                                 // from WeaponLevelEffectPresets::ConversionLevel
  app::Weapon::Type useWeaponEffectType = app::Weapon::Default;  // uses the glow of another weapon type
  int64_t originator = 0;
  bool isPlayer = false, isAlly = true;
};

class WeaponEffect {
 public:
  // Null if there is nothing to show. The effects become children of `parent`.
  static std::unique_ptr<WeaponEffect> RequestWeaponEffect(const WeaponEffectRequest& request,
                                                           engine::SceneObject& parent,
                                                           CharacterEffectLocation& locations);
  ~WeaponEffect();

 private:
  std::vector<PlayingEffectPtr> playing;
};

}  // namespace figures
