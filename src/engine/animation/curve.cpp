#include "engine/animation/curve.h"

#include <algorithm>
#include <cmath>

namespace engine {

Curve::Curve(std::vector<CurveKey> given) : keys(std::move(given)) {
  std::ranges::stable_sort(keys, {}, &CurveKey::time);
}

Curve Curve::Linear(float time1, float value1, float time2, float value2) {
  const float slope = time1 == time2 ? 0 : (value2 - value1) / (time2 - time1);
  return Curve({{time1, value1, slope, slope}, {time2, value2, slope, slope}});
}

Curve Curve::EaseInOut(float time1, float value1, float time2, float value2) {
  return Curve({{time1, value1}, {time2, value2}});
}

float Curve::Evaluate(float time) const {
  if (keys.empty()) return 0;
  const auto next = std::ranges::upper_bound(keys, time, {}, &CurveKey::time);
  if (next == keys.begin()) return keys.front().value;
  if (next == keys.end()) return keys.back().value;

  const CurveKey& a = *std::prev(next);
  const CurveKey& b = *next;
  if (std::isinf(a.outTangent) || std::isinf(b.inTangent)) return a.value;
  // The cubic that meets both values with both slopes.
  const float length = b.time - a.time, t = (time - a.time) / length, rest = 1 - t;
  return rest * rest * ((1 + 2 * t) * a.value + t * length * a.outTangent) +
         t * t * ((1 + 2 * rest) * b.value - rest * length * b.inTangent);
}

}  // namespace engine
