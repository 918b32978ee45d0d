#include "engine/text/parse_number.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(ParseNumber, RejectsPartialNumbers) {
  const struct {
    const char* text;
    std::optional<uint32_t> number;
  } cases[] = {{"0012", 12}, {"", {}}, {"12 ", {}}, {"+5", {}}, {"-5", {}}, {"1.5", {}}, {"4294967296", {}}};
  for (const auto& c : cases) EXPECT_EQ(ParseNumber<uint32_t>(c.text), c.number) << c.text;
  EXPECT_EQ(ParseNumber<double>("-1.5"), -1.5);
  EXPECT_EQ(ParseNumber<uint64_t>("65a0AB30", 16), 0x65a0ab30u);
}

}  // namespace
}  // namespace engine
