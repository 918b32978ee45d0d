#include "app/time_logger.h"

#include <gtest/gtest.h>

namespace app {
namespace {

TEST(TimeLogger, ReportsWhatEachStepTook) {
  std::chrono::milliseconds now(500);
  TimeLogger logger([&] { return now; });
  EXPECT_EQ(logger.Report(), "");
  const auto pass = [&](std::string name, int milliseconds) {
    const auto step = logger.Trace(std::move(name));
    now += std::chrono::milliseconds(milliseconds);
  };
  pass("Load", 1500);
  pass("Start up", 500);
  const auto running = logger.Trace("Wait");
  EXPECT_EQ(logger.Report(),
            "[Load    ] 1,500.000(ms) 1,500.000(ms) (75.00%) ++++++++++++++++++++++++++++++\n"
            "[Start up] 2,000.000(ms) 0,500.000(ms) (25.00%) ++++++++++\n"
            "[Wait    ] running now...\n"
            "(Total: 2000ms)");
}

}  // namespace
}  // namespace app
