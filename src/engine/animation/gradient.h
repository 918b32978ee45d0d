// A colour drawn over time, 0 to 1. Colour and opacity have keys of their own.

#pragma once

#include <vector>

#include "engine/values/color.h"

namespace engine {

class Layout;

class Gradient {
 public:
  struct ColorKey {
    float time;
    Color color;  // its opacity counts for nothing
    bool operator==(const ColorKey&) const = default;
  };
  struct AlphaKey {
    float time, alpha;
    bool operator==(const AlphaKey&) const = default;
  };
  enum class Mode { Blend, Fixed };  // Fixed: each key's colour reaches back to the key before it

  Gradient() = default;  // white everywhere
  Gradient(std::vector<ColorKey> colors, std::vector<AlphaKey> alphas = {}, Mode mode = Mode::Blend);

  Color Evaluate(float time) const;
  bool operator==(const Gradient&) const = default;

 private:
  std::vector<ColorKey> colors;
  std::vector<AlphaKey> alphas;
  Mode mode = Mode::Blend;
};

// Keys as [time, red, green, blue, opacity].
void ReadValue(const Layout& layout, Gradient& gradient);

}  // namespace engine
