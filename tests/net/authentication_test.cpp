// Tests of the values that identify the client to other servers.

#include "net/auth/authentication.h"

#include <gmock/gmock.h>

#include "net/auth/yahoo_game_platform_context.h"

namespace net {
namespace {

// The expected values were signed by the openssl command with this build's key.
TEST(Authentication, SignsPathsForTheGuildWarServers) {
  EXPECT_EQ(Authentication::CreateAPISignature("/gvg/field/status"), "K5GZKRPUVvhYnY3qJyIU2EB1+tVs45S9CBJapTndfXQ=");
  EXPECT_EQ(Authentication::CreateAPISignature(""), "Ph5xVJ0FgipFyiz4DTg+bw==");
}

TEST(YahooGamePlatformContext, EmitsTheLatestToken) {
  auto& platform = YahooGamePlatformContext::Instance();
  platform.SaveIdToken("first");
  std::vector<std::string> told;
  const auto listening = platform.ObserveIdToken().Subscribe([&](const std::string& token) { told.push_back(token); });
  platform.SaveIdToken("first");
  platform.SaveIdToken("second");
  EXPECT_THAT(told, testing::ElementsAre("first", "second"));
  app::Hanger::ResetProcessState();
}

}  // namespace
}  // namespace net
