// How a change is spread over its time.

#pragma once

#include "engine/animation/curve.h"

namespace engine {

// Layouts store the numbers.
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
  Flash, InFlash, OutFlash, InOutFlash,  // there and back several times; In grows, Out dies down
  AtOnce,                                // at the end from the start
  Custom,                                // a curve of its own
};
// clang-format on
inline constexpr int kEases = static_cast<int>(Ease::Custom) + 1;

struct Easing {
  Ease ease = Ease::Unset;  // as OutQuad
  double strength = 0;  // Back: how far it overshoots; Elastic: its swing; Flash: how many ways it goes. 0: the usual
  Curve curve = {};     // for Custom

  // How much of the change has happened after `part` of the time, both 0 to 1; some go beyond on their way.
  double operator()(double part) const;
};

}  // namespace engine
