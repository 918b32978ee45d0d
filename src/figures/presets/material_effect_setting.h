// A looping animation of a character's tint and outline: data/resources/Effect/MaterialEffectSettings.json.

#pragma once

#include "figures/data/data_fields.h"

namespace figures {

// Gradients and curves cover one loop from 0 to 1.
struct MaterialEffectSetting {
  std::string name;
  float duration = 0;
  bool colorEnable = true;
  engine::Gradient flashColorGradient;
  engine::Curve desaturation = engine::Curve::Constant(0);
  bool outlineEnable = false;
  engine::Gradient outlineColorGradient;
  engine::Curve outlineWidth = engine::Curve::EaseInOut();

  DATA_FIELDS(name, duration, colorEnable, flashColorGradient, desaturation, outlineEnable, outlineColorGradient,
              outlineWidth)
};

struct MaterialEffectSettings {
  static const MaterialEffectSetting* Find(std::string_view name);  // null if there is none
};

}  // namespace figures
