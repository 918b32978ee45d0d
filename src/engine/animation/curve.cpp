/*
 * Evaluates curves by finding the two keys around a time and joining them with a cubic that
 * respects their slopes. The constructor sorts the keys, which the binary search in Evaluate
 * depends on. ReadValue builds a curve from a layout and works out the slopes that a key leaves
 * out.
 */
#include "engine/animation/curve.h"

#include <algorithm>
#include <cmath>

#include "engine/errors.h"
#include "engine/scene/layout.h"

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

  // `b` is strictly later than the time and `a` is not, so `length` is above 0 even where keys
  // share a time; there the curve jumps.
  const CurveKey& a = *std::prev(next);
  const CurveKey& b = *next;
  if (std::isinf(a.outTangent) || std::isinf(b.inTangent)) return a.value;
  // Cubic Hermite interpolation between two keys.
  const float length = b.time - a.time, t = (time - a.time) / length, rest = 1 - t;
  // Slopes are per unit of time, hence the factor `length`. From (0, 0) to (2, 6) with slopes of
  // 3, time 1 gives 0.75 + 2.25 = 3.
  return rest * rest * ((1 + 2 * t) * a.value + t * length * a.outTangent) +
         t * t * ((1 + 2 * rest) * b.value - rest * length * b.inTangent);
}

void ReadValue(const Layout& layout, Curve& curve) {
  std::vector<std::vector<float>> numbers;
  layout.Read(numbers);
  std::vector<CurveKey> keys;
  for (const auto& key : numbers) {
    if (key.size() != 2 && key.size() != 4) throw FormatError("A curve's key has two numbers or four.");
    keys.push_back({key[0], key[1]});
  }
  // Needs a second pass, as a slope depends on the next key too.
  for (size_t i = 0; i < keys.size(); ++i) {
    if (numbers[i].size() == 4) {
      keys[i].inTangent = numbers[i][2];
      keys[i].outTangent = numbers[i][3];
    } else {
      const auto slope = [&](size_t from, size_t to) {
        return (keys[to].value - keys[from].value) / (keys[to].time - keys[from].time);
      };
      if (i > 0) keys[i].inTangent = slope(i - 1, i);
      if (i + 1 < keys.size()) keys[i].outTangent = slope(i, i + 1);
    }
  }
  curve = Curve(std::move(keys));
}

}  // namespace engine
