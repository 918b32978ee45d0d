// Easing functions, which distribute a change over its duration.

#pragma once

#include "engine/animation/curve.h"

namespace engine {

// Layouts store the numbers, so they mustn't change.
// clang-format off
enum class Ease {
  Unset, Linear,
  InSine, OutSine, InOutSine,
  InQuad, OutQuad, InOutQuad,
  InCubic, OutCubic, InOutCubic,
  InQuart, OutQuart, InOutQuart,
  InQuint, OutQuint, InOutQuint,
  InExpo, OutExpo, InOutExpo,
  InCirc, OutCirc, InOutCirc,
  InElastic, OutElastic, InOutElastic,
  InBack, OutBack, InOutBack,
  InBounce, OutBounce, InOutBounce,
  Flash, InFlash, OutFlash, InOutFlash,  // back and forth several times; In grows, Out decreases
  AtOnce,                                // jumps to the end at the start
  Custom,                                // uses `curve`
};
// clang-format on
inline constexpr int kEases = static_cast<int>(Ease::Custom) + 1;

struct Easing {
  Ease ease = Ease::Unset;  // Unset behaves like OutQuad
  double strength = 0;      // overshoot of Back, amplitude of Elastic, number of movements of Flash; 0 uses the default
  Curve curve = {};         // for Ease::Custom

  // Returns the progress of the change at `part` of the time. Both are 0 to 1, but some functions exceed that in
  // between.
  double operator()(double part) const;
};

}  // namespace engine
