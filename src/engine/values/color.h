// Colours: with floats from 0 to 1, and with bytes as in meshes and pictures.

#pragma once

#include <algorithm>
#include <cstdint>

namespace engine {

struct Color32 {
  uint8_t r = 0, g = 0, b = 0, a = 0;
  bool operator==(const Color32&) const = default;

  // Returns 0xRRGGBBAA, the format in records.
  constexpr uint32_t ToNumber() const { return uint32_t(r) << 24 | uint32_t(g) << 16 | uint32_t(b) << 8 | a; }
};

struct Color {
  float r = 0, g = 0, b = 0, a = 1;
  bool operator==(const Color&) const = default;

  Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
  Color operator*(const Color& o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
  Color operator*(float f) const { return {r * f, g * f, b * f, a * f}; }
  Color operator+(const Color& o) const { return {r + o.r, g + o.g, b + o.b, a + o.a}; }

  static constexpr uint8_t Byte(float channel) {
    return static_cast<uint8_t>((channel > 0 ? std::min(channel, 1.0f) : 0) * 255 + 0.5f);  // converts NaN to 0
  }
  Color32 ToBytes() const { return {Byte(r), Byte(g), Byte(b), Byte(a)}; }
  static Color From(Color32 c) { return {c.r / 255.0f, c.g / 255.0f, c.b / 255.0f, c.a / 255.0f}; }
};

inline constexpr Color kWhite{1, 1, 1, 1};
inline constexpr Color kBlack{0, 0, 0, 1};
inline constexpr Color kClear{0, 0, 0, 0};

// `t` is limited to 0 to 1.
inline Color Lerp(const Color& a, const Color& b, float t) {
  t = std::clamp(t, 0.0f, 1.0f);
  return {a.r + (b.r - a.r) * t, a.g + (b.g - a.g) * t, a.b + (b.b - a.b) * t, a.a + (b.a - a.a) * t};
}

}  // namespace engine
