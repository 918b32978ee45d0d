#include "engine/values/decimal.h"

#include <gtest/gtest.h>

#include "engine/errors.h"
#include "engine/text/format.h"

namespace engine {
namespace {

TEST(Decimal, CalculatesExactly) {
  const Decimal rate(0.05f);
  EXPECT_EQ((rate * 100).ToString(), "5");
  EXPECT_EQ(rate + rate + rate, Decimal(0.15f));
  EXPECT_EQ(Decimal(0.1f) - Decimal(0.3f), -Decimal(0.2f));
  EXPECT_EQ((Decimal(1234567.8f) * Decimal(0.001f)).ToString(), "1234.568");
  EXPECT_LT(rate, Decimal(1));
  EXPECT_LT(-rate, rate);
}

TEST(Decimal, RoundsTo28Digits) {
  const Decimal tiny = Decimal(1e-14f) * Decimal(1e-14f);
  EXPECT_EQ(tiny.ToString(), "0.0000000000000000000000000001");
  EXPECT_EQ(tiny * Decimal(0.5f), Decimal());  // a half is rounded to even
  EXPECT_EQ(tiny * Decimal(1.5f), tiny + tiny);
  EXPECT_EQ(Decimal(1e27f) + tiny, Decimal(1e27f));
  EXPECT_THROW(Decimal(1e27f) * 10, ArgumentOutOfRange);
  EXPECT_THROW((void)Decimal(std::numeric_limits<float>::quiet_NaN()), ArgumentOutOfRange);
}

TEST(Decimal, FormatsByPattern) {
  EXPECT_EQ(Format("{0:0.00}%", Decimal(-0.015f) * 100), "-1.50%");
  EXPECT_EQ(Format("+{0:#,0}", Decimal(1234.9f).Truncate()), "+1,234");
  EXPECT_EQ(Decimal(-1234.9f).Truncate(), -1234);
  EXPECT_EQ(Decimal(1e20f).Truncate(), std::numeric_limits<int64_t>::max());
  EXPECT_EQ(Format("{0} {0:0.0000}", Decimal(0.1f)), "0.1 0.1000");
}

}  // namespace
}  // namespace engine
