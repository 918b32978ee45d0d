#include "engine/device/screen.h"

#include <cmath>

namespace engine {
namespace {

// Scales the display's size down to a limit, keeping its aspect ratio.
ScreenSize Fit(ScreenSize display, ScreenSize limit) {
  const float aspect = static_cast<float>(display.width) / static_cast<float>(display.height);
  if (display.width > limit.width) return {limit.width, static_cast<int>(std::ceil(limit.width / aspect))};
  if (display.height > limit.height) return {static_cast<int>(std::ceil(aspect * limit.height)), limit.height};
  return display;
}

}  // namespace

void Screen::SetDisplay(ScreenSize pixels) {
  display = pixels;
  SetLimit(limit);
}

void Screen::SetLimit(ScreenSize pixels) {
  limit = pixels;
  const ScreenSize fitting = Fit(display, limit);
  if (fitting != size) SetSize(fitting);
}

}  // namespace engine
