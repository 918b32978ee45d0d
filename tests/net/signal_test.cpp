/*
 * Checks how a round trip time becomes a signal level, and how the observed level follows
 * reachability and the realtime connection. The fixture writes reachability into the fake device
 * and steps the frame loop by hand, so seconds are simulated. The second test keeps one
 * subscription from start to end and judges the levels it gathered.
 */
#include "net/status/signal.h"

#include "net/api_test.h"
#include "net/status/reachability.h"
#include "realtime/service/multiplay_manager.h"
#include "support/realtime_world.h"

namespace net {
namespace {

TEST(Signal, LevelFollowsTheRoundTripTime) {
  // A limit belongs to the weaker level: 49.9 is still High and 50 is MiddleHigh.
  const std::pair<double, SignalLevel> cases[] = {{0, SignalLevel::High},        {49.9, SignalLevel::High},
                                                  {50, SignalLevel::MiddleHigh}, {99.9, SignalLevel::MiddleHigh},
                                                  {100, SignalLevel::MiddleLow}, {299.9, SignalLevel::MiddleLow},
                                                  {300, SignalLevel::Low}};
  for (const auto& [rtt, level] : cases) EXPECT_EQ(Signal::CalcSignalLevel(rtt), level) << rtt;
}

struct SignalTest : ApiTest {
  void SetReachability(engine::Reachability state) const {
    services.device->reachability = state;
    Reachability::Update();
  }
  void Wait(double seconds) {
    // A rest shorter than 0.02 still costs a whole step.
    for (; seconds > 0; seconds -= 0.02) loop.Step(0.02);
  }
};

TEST_F(SignalTest, FollowsTheConnection) {
  support::RealtimeService realtime(loop);
  const auto client = realtime.NewClient();
  SetReachability(engine::Reachability::LocalNetwork);
  std::vector<SignalLevel> levels;
  subscriptions << Signal::ObserveLevel().Subscribe([&](SignalLevel level) { levels.push_back(level); });
  Wait(1);
  realtime.Run(realtime::MultiplayManager::InitialConnect(7, "good"));
  Wait(1.1);
  SetReachability(engine::Reachability::None);
  Wait(1.1);
  // The exact list also shows that an unchanged level isn't announced again.
  EXPECT_THAT(levels, testing::ElementsAre(SignalLevel::Unknown, SignalLevel::High, SignalLevel::Unknown));

  // Replies held back for 2.5 seconds push the round trip time far above 300, the limit for Low.
  realtime.serverRuns = false;
  Wait(2.5);
  realtime.serverRuns = true;
  EXPECT_TRUE(loop.StepUntil([&] { return *client->RoundTripTime() > 1000; }));

  // Outside battles there is no connection, but the indicator is still visible.
  client->Disconnect();
  SetReachability(engine::Reachability::LocalNetwork);
  Wait(1.1);
  EXPECT_FALSE(client->IsConnected());
  EXPECT_EQ(levels.back(), SignalLevel::Low);
}

}  // namespace
}  // namespace net
