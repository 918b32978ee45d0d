// A number drawn over time: keys joined by smooth pieces.

#pragma once

#include <vector>

namespace engine {

class Layout;

struct CurveKey {
  float time = 0, value = 0;
  float inTangent = 0, outTangent = 0;  // slopes before and after the key; infinite: the value stays, then jumps
  bool operator==(const CurveKey&) const = default;
};

class Curve {
 public:
  Curve() = default;  // 0 everywhere
  explicit Curve(std::vector<CurveKey> keys);

  static Curve Constant(float value) { return Curve({{0, value}, {1, value}}); }
  static Curve Linear(float time1 = 0, float value1 = 0, float time2 = 1, float value2 = 1);
  static Curve EaseInOut(float time1 = 0, float value1 = 0, float time2 = 1, float value2 = 1);

  // Before the first key its value holds, after the last that one's.
  float Evaluate(float time) const;

  const std::vector<CurveKey>& Keys() const { return keys; }
  float Length() const { return keys.empty() ? 0 : keys.back().time; }
  bool operator==(const Curve&) const = default;

 private:
  std::vector<CurveKey> keys;  // by time
};

// Keys as [time, value], joined by straight lines, or as [time, value, slope before, slope after].
void ReadValue(const Layout& layout, Curve& curve);

}  // namespace engine
