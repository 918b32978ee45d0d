#include "ui/texts/time_utils.h"

#include <gtest/gtest.h>

namespace ui {
namespace {

TEST(TimeUtils, HoursContinueAfterADay) {
  const std::pair<uint32_t, const char*> cases[] = {
      {59, "00:59"}, {3600, "01:00:00"}, {86'520, "24:02:00"}, {360'000, "100:00:00"}};
  for (const auto& [seconds, text] : cases) EXPECT_EQ(TimeUtils::RemainingTimeToTextShort(seconds), text);
  EXPECT_EQ(TimeUtils::RemainingTimeToText(engine::TimeSpan::FromSeconds(86'399)), "23:59:59");
}

}  // namespace
}  // namespace ui
