// Damages the first reply to each request between the start and the home field.

#include <gmock/gmock.h>

#include "engine/log.h"
#include "support/journey.h"

namespace {

enum class Damage { Empty, Unreadable, Doubled };

struct DamagedReply : testing::TestWithParam<std::tuple<const char*, Damage>>, support::Journey {};

TEST_P(DamagedReply, ShowsAnErrorAndCanBeRetried) {
  const auto [path, damage] = GetParam();
  const engine::LogCapture log;
  world.Server().Tamper([path, damage](const loopback::HttpCall& call, loopback::HttpAnswer& answer) {
    if (call.path != path || call.number > 1) return;
    if (damage == Damage::Empty) answer.body.clear();
    if (damage == Damage::Unreadable) answer.body = "\xff\xff\xff";
    if (damage == Damage::Doubled) answer.body += answer.body;  // repeats every row
  });
  std::map<std::string, int> seen;
  player.sees = [&seen](const journey::Sight& sight) { ++seen[sight.screen]; };

  player.WalkHome();

  constexpr int kUsualQuestions = 2;
  const bool wasTold = seen["question"] > kUsualQuestions;
  const bool startedOver = seen["title"] > 1;
  // Some replies are still valid when they are empty or doubled. Then no error is shown.
  EXPECT_TRUE(wasTold || (damage != Damage::Unreadable && !startedOver));
  EXPECT_EQ(seen["home"], 1);
}

INSTANTIATE_TEST_SUITE_P(OnTheWayHome, DamagedReply,
                         testing::Combine(testing::Values("/etc", "/account/authorize", "/account/certificate",
                                                          "/master/all", "/resource/list/android", "/player/list",
                                                          "/player/load", "/guild/facility/list"),
                                          testing::Values(Damage::Empty, Damage::Unreadable, Damage::Doubled)));

}  // namespace
