#include "app/time_logger.h"

#include <gmock/gmock.h>

#include "app/profile_service.h"

namespace app {
namespace {

TEST(TimeLogger, ReportsDurationOfEachStep) {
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

TEST(ProfileService, SendsLastTimings) {
  std::vector<std::string> messages;
  const auto report = [&](const auto& headline, const auto& message) { messages.push_back(headline + message); };
  std::chrono::milliseconds now(0);
  for (const int milliseconds : {100, 200}) {
    TimeLogger times([&] { return now; });
    {
      const auto step = times.Trace("Load");
      now += std::chrono::milliseconds(milliseconds);
    }
    ProfileService::Keep(ProfileSubject::Others, "Lists", times);
  }
  ProfileService::SendLastLog(ProfileSubject::Others, report);
  EXPECT_THAT(messages, testing::ElementsAre(testing::AllOf(testing::StartsWith("Lists```\n[Load]"),
                                                            testing::EndsWith("(Total: 200ms)\n```"))));
}

}  // namespace
}  // namespace app
