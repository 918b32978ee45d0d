#include "realtime/grpc/grpc_channel.h"

#include <gtest/gtest.h>

#include <cstdlib>

#include "loopback/grpc_host.h"
#include "streaming/notify.grpc.pb.h"
#include "support/real_time.h"

namespace realtime {
namespace {

TEST(GrpcChannel, ReachesThisMachineWithoutAProxy) {
  LumoNotify::LumoNotify::Service service;
  const loopback::GrpcHost host{&service};
  engine::FrameLoop loop;
  setenv("http_proxy", "http://127.0.0.1:9", 1);
  GrpcChannel channel(host.Address(), KeepAlive::Party());
  channel.ConnectAsync();
  EXPECT_TRUE(support::StepInRealTime(loop, [&] { return channel.State() == ChannelState::Ready; }));
  unsetenv("http_proxy");
}

}  // namespace
}  // namespace realtime
