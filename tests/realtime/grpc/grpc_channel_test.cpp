/*
 * Checks that a channel to a server on this machine becomes ready although the environment names a
 * proxy.
 */
#include "realtime/grpc/grpc_channel.h"

#include <gtest/gtest.h>

#include "loopback/grpc_host.h"
#include "streaming/notify.grpc.pb.h"
#include "support/environment_variable.h"
#include "support/real_time.h"

namespace realtime {
namespace {

TEST(GrpcChannel, ReachesThisMachineWithoutAProxy) {
  LumoNotify::LumoNotify::Service service;
  const loopback::GrpcHost host{&service};
  engine::FrameLoop loop;
  // gRPC reads this variable when it makes a channel, so it has to be set first.
  const support::EnvironmentVariable proxy("http_proxy", "http://127.0.0.1:9");
  GrpcChannel channel(host.Address(), KeepAlive::Party());
  channel.ConnectAsync();
  EXPECT_TRUE(support::StepInRealTime(loop, [&] { return channel.State() == ChannelState::Ready; }));
}

}  // namespace
}  // namespace realtime
