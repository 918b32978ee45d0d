#include "engine/text/names.h"

#include <gtest/gtest.h>

namespace engine {

enum class Weather : uint8_t { Sunny = 1, Rain = 2, Storm = 255 };

TEST(Names, MatchTheCode) {
  EXPECT_EQ(EnumName(Weather::Sunny), "Sunny");
  EXPECT_EQ(EnumName(Weather::Storm), "Storm");
  EXPECT_EQ(EnumName(static_cast<Weather>(3)), "3");
  EXPECT_EQ(TypeName<Weather>(), "Weather");
  EXPECT_EQ(TypeName<std::string>(), "basic_string");
}

}  // namespace engine
