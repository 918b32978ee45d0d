// A colour gradient over time, 0 to 1. Colour and opacity have separate keys.

#pragma once

#include <vector>

#include "engine/values/color.h"

namespace engine {

class Layout;

class Gradient {
 public:
  struct ColorKey {
    float time;
    Color color;  // its alpha is ignored
    bool operator==(const ColorKey&) const = default;
  };
  struct AlphaKey {
    float time, alpha;
    bool operator==(const AlphaKey&) const = default;
  };
  enum class Mode { Blend, Fixed };  // Fixed: a key's colour applies from the previous key up to it

  Gradient() = default;  // constant white
  Gradient(std::vector<ColorKey> colors, std::vector<AlphaKey> alphas = {}, Mode mode = Mode::Blend);

  Color Evaluate(float time) const;
  bool operator==(const Gradient&) const = default;

 private:
  std::vector<ColorKey> colors;
  std::vector<AlphaKey> alphas;
  Mode mode = Mode::Blend;
};

// Reads keys as [time, red, green, blue, opacity].
void ReadValue(const Layout& layout, Gradient& gradient);

}  // namespace engine
