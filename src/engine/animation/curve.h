// An animation curve: a number that depends on time, with smooth interpolation between keys.

#pragma once

#include <vector>

namespace engine {

class Layout;

struct CurveKey {
  float time = 0, value = 0;
  float inTangent = 0, outTangent = 0;  // slopes before and after the key; infinite keeps the value until the next key
  bool operator==(const CurveKey&) const = default;
};

class Curve {
 public:
  Curve() = default;  // constant 0
  explicit Curve(std::vector<CurveKey> keys);

  static Curve Constant(float value) { return Curve({{0, value}, {1, value}}); }
  static Curve Linear(float time1 = 0, float value1 = 0, float time2 = 1, float value2 = 1);
  static Curve EaseInOut(float time1 = 0, float value1 = 0, float time2 = 1, float value2 = 1);

  // Returns the value at a time. Outside the keys the nearest key's value applies.
  float Evaluate(float time) const;

  const std::vector<CurveKey>& Keys() const { return keys; }
  float Length() const { return keys.empty() ? 0 : keys.back().time; }
  bool operator==(const Curve&) const = default;

 private:
  std::vector<CurveKey> keys;  // sorted by time
};

// Reads keys as [time, value] for linear interpolation, or as [time, value, slope before, slope after].
void ReadValue(const Layout& layout, Curve& curve);

}  // namespace engine
