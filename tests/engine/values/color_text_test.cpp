#include "engine/values/color_text.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(ParseColor, ReadsHexadecimalDigits) {
  const struct {
    const char* digits;
    std::optional<Color32> color;
  } cases[] = {
      {"f80", Color32{255, 136, 0, 255}},
      {"f807", Color32{255, 136, 0, 119}},
      {"FF8001", Color32{255, 128, 1, 255}},
      {"ff800140", Color32{255, 128, 1, 64}},
      {"", {}},
      {"ff", {}},
      {"ff800", {}},
      {"gg8000", {}},
      {"#ff800", {}},
      {"0xff80", {}},
      {"-1+1", {}},
  };
  for (const auto& c : cases) {
    const auto color = ParseColor(c.digits);
    EXPECT_EQ(color ? std::optional(color->ToBytes()) : std::nullopt, c.color) << c.digits;
  }
}

}  // namespace
}  // namespace engine
