// A fixture with a small screen, and matchers for its pixels.

#pragma once

#include <gmock/gmock.h>

#include "engine/device/services.h"
#include "engine/drawing/picture.h"
#include "engine/loop/frame_loop.h"
#include "engine/scene/build.h"
#include "support/fake_services.h"

namespace engine {

inline constexpr Color kRed{1, 0, 0}, kGreen{0, 1, 0}, kBlue{0, 0, 1};

// Failed expectations print colours through this; without the casts to int, the byte channels
// would appear as characters.
inline void PrintTo(const Color32& color, std::ostream* out) {
  *out << int(color.r) << " " << int(color.g) << " " << int(color.b) << " " << int(color.a);
}

// Each channel may differ by up to 12 of 255, so kRed accepts a red of 243 and a green of 12.
// Alpha isn't compared.
MATCHER_P(Shows, color, "") {
  const Color32 wanted = Color(color).ToBytes();
  return std::max({std::abs(arg.r - wanted.r), std::abs(arg.g - wanted.g), std::abs(arg.b - wanted.b)}) <= 12;
}

inline int CountPixels(const Bitmap& picture, const Color& color) {
  return int(std::ranges::count_if(picture.pixels, testing::Matches(Shows(color))));
}

// Each pixel is four units wide.
struct DrawingTest : testing::Test {
  DrawingTest() { AppServices().screen.SetDisplay({480, 270}); }

  template <class T>
  T& Make(std::string_view layout, SceneObject* parent = nullptr) {
    return Build<T>({.parent = parent, .layout = Layout::Parse(layout)});
  }

  // Declared before the loop, and therefore built first and destroyed last. Both exist when the
  // constructor's body sets the display.
  support::FakeServices services;
  FrameLoop loop;
};

}  // namespace engine
