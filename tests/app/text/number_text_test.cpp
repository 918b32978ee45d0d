#include "app/text/number_text.h"

#include <gtest/gtest.h>

namespace app {
namespace {

TEST(NumberText, ShortensAmounts) {
  using enum CurrencyShortType;
  struct {
    int64_t num;
    CurrencyShortType type;
    const char* expected;
  } cases[] = {{9'999, None, "9,999"},          {10'000, None, "10K"},
               {999'999, None, "999K"},         {1'000'000, None, "1M"},
               {1'050'000, None, "1M"},         {1'299'999, None, "1.2M"},
               {9'999'999, None, "9.9M"},       {10'900'000, None, "10M"},
               {1'234'567'890, None, "1.2G"},   {10'000'000'000, None, "10G"},
               {123'456'789'012, None, "123G"}, {-50'000, None, "-50,000"},
               {1'234'567'890, M, "1,234M"},    {1'234'567'890, K, "1,234,567K"},
               {5'000'000, K, "5,000K"}};
  for (const auto& c : cases) EXPECT_EQ(ToSymbolNumber(c.num, c.type), c.expected) << c.num;
}

TEST(NumberText, OnlyACompleteShareIsAHundredPercent) {
  const std::pair<float, uint32_t> cases[] = {{-1, 0},         {0.289f, 28}, {0.53f, 53},
                                              {0.999999f, 99}, {1, 100},     {1.5f, 150}};
  for (const auto& [share, percent] : cases) EXPECT_EQ(WholePercent(share), percent) << share;
}

TEST(NumberText, FormatsIdsAndPercentages) {
  EXPECT_EQ(ToStringAssignmentDefinitionId(42), "000042");
  EXPECT_EQ(ToStringPlayerTitleId(1234567), "1234567");
  EXPECT_EQ(ToPlusStringIfReachMax(99, 99), "99");
  EXPECT_EQ(ToPlusStringIfReachMax(1000, 999), "999+");
  EXPECT_EQ(ToPercentString(0.125f, 1), "12.5%");
  EXPECT_EQ(ToPercentString(0.5f, 0), "50%");
  EXPECT_EQ(ReplaceSpaceToNoBreakSpace("a b"), "a\u00A0b");
}

}  // namespace
}  // namespace app
