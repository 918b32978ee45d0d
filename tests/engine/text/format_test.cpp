#include "engine/text/format.h"

#include <gtest/gtest.h>

#include <limits>

#include "engine/errors.h"

namespace engine {
namespace {

TEST(Format, ReplacesPlaceholders) {
  struct {
    std::string text, expected;
  } cases[] = {
      {Format("{0} of {1}", 3, "ten"), "3 of ten"},
      {Format("{1}{0}{1}", 1u, std::string("a")), "a1a"},
      {Format("{{{0}}}", 'x'), "{x}"},
      {Format("[{0,5}] [{0,-5}] [{1,1}]", "né", 12), "[   né] [né   ] [12]"},
      {Format("{0,6:D3}|", 7), "   007|"},
      {Format("{0} {1}", true, false), "True False"},
      {Format("nothing to fill", 1, 2), "nothing to fill"},
      {Format("{0}{1}", std::numeric_limits<int64_t>::min(), std::numeric_limits<uint64_t>::max()),
       "-922337203685477580818446744073709551615"},
  };
  for (const auto& c : cases) EXPECT_EQ(c.text, c.expected);
}

TEST(Format, InvalidFormatsThrow) {
  for (const auto* text : {"{", "}", "{0", "0}", "{}", "{a}", "{-1}", "{2}", "{0:Q3}", "{0,x}", "{0 1}",
                           "{0,2000000000}", "{0:X2000000000}"})
    EXPECT_THROW(Format(text, 1, 2), FormatError) << text;
}

TEST(Format, NumberPatterns) {
  struct {
    FormatValue value;
    const char *pattern, *expected;
  } cases[] = {
      {1234567, "#,0", "1,234,567"},
      {-1234567, "#,0", "-1,234,567"},
      {0, "#,0", "0"},
      {0, "#,#", ""},
      {999, "#,#", "999"},
      {1234, "#,#;#,#;0", "1,234"},
      {-1234, "#,#;#,#;0", "1,234"},
      {0, "#,#;#,#;0", "0"},
      {7, "00", "07"},
      {123, "00", "123"},
      {-7, "D3", "-007"},
      {42u, "000000", "000042"},
      {1234.5, "0,000.000", "1,234.500"},
      {1.5, "0,000.000", "0,001.500"},
      {0.125, "00.00%", "12.50%"},
      {0.125f, "P1", "12.5%"},
      {1234.5, "F2", "1234.50"},
      {1234.5, "N0", "1,235"},
      {1.5, "0.###", "1.5"},
      {2.0, "0.###", "2"},
      {2.0, "#0.0#", "2.0"},
      {0.25, "#.##", ".25"},
      {0.25, "###0.00", "0.25"},
      {1234567, "0,", "1235"},
      {255, "X", "FF"},
      {10, "x4", "000a"},
      {-1, "X8", "FFFFFFFF"},
      {12, "'0'0\\#", "012#"},
  };
  for (const auto& c : cases) EXPECT_EQ(ToString(c.value, c.pattern), c.expected) << c.pattern;
}

TEST(Format, RoundsHalvesAwayFromZero) {
  struct {
    FormatValue value;
    const char *pattern, *expected;
  } cases[] = {
      {0.5, "0", "1"},         {1.5, "0", "2"},           {-2.5, "0", "-3"},    {0.05f, "0.0", "0.1"},
      {2.675, "0.00", "2.68"}, {999.96, "0.0", "1000.0"}, {0.04, "0.0", "0.0"}, {-0.04, "0.0", "0.0"},
      {0.4, "#,#", ""},        {0.6, "#", "1"},
  };
  for (const auto& c : cases) EXPECT_EQ(ToString(c.value, c.pattern), c.expected) << c.pattern;
}

TEST(Format, FloatingPointNumbersHaveNoExponent) {
  struct {
    FormatValue value;
    const char* expected;
  } cases[] = {
      {0.1f, "0.1"},
      {0.1 + 0.2, "0.3"},
      {10.0, "10"},
      {1.0f / 3, "0.3333333"},
      {16777216.0f, "16777216"},
      {1e15, "1000000000000000"},
      {-0.0, "0"},
      {1e-5, "0.00001"},
      {std::numeric_limits<double>::quiet_NaN(), "NaN"},
      {-std::numeric_limits<float>::infinity(), "-Infinity"},
  };
  for (const auto& c : cases) EXPECT_EQ(ToString(c.value), c.expected);
}

}  // namespace
}  // namespace engine
