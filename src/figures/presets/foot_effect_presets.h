// The effects of footsteps on each kind of ground: data/resources/Battle/FootEffectPresets.json.

#pragma once

#include "figures/data/data_fields.h"

namespace figures {

struct FootEffectData {
  std::string material;  // prefix of the collider's material name
  std::string effectId;
  int trigger = 0;
  engine::Color color = engine::kWhite;

  DATA_FIELDS(material, effectId, trigger, color)
};

struct FootEffectPresets {
  static const FootEffectData* FindByGround(std::string_view material);  // null if there is none
};

}  // namespace figures
