// Requests that only a modified client sends. The world must survive them and go on for all others.

#include <grpcpp/channel.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include "app/build_information/server_information.h"
#include "engine/net/http_request.h"
#include "net/api/player_api.h"
#include "net/web_config.h"
#include "proto/enum_guild.pb.h"
#include "proto/guild.pb.h"
#include "proto/roriz.pb.h"
#include "realtime/grpc/grpc_channel.h"
#include "realtime/service/realtime_client.h"
#include "streaming/notify.grpc.pb.h"
#include "support/journey_test.h"
#include "world/party/party_services.h"

namespace world {
namespace {

struct ForgedRequests : support::JourneyTest {
  // Returns the status, or 0 if the world closed the connection.
  int Send(const std::string& path, const std::string& body) {
    engine::HttpRequest request(world.Address() + path);
    request.SetHeader("X-Kelpa-App-Session", net::ProtoHttpConfig::GetSessionId());
    request.SetBody(body);
    request.Send();
    WaitUntil([&] { return request.IsDone(); });
    return request.Status();
  }
  uint64_t Coins() { return Stored().player().guild_coin(); }
};

TEST_F(ForgedRequests, HugeNumbersCrashNothing) {
  LogIn();
  const std::pair<const char*, const char*> cases[] = {{"/ranking/list", "type=101&limit="},
                                                       {"/roriz/player/recommend", "preset_id="}};
  for (const auto& [path, form] : cases) {
    for (const char* number : {"2147483648", "2147483649", "4294967295", "2"})
      EXPECT_EQ(Send(path, std::string(form) + number), 200) << path << " " << number;
  }
}

TEST_F(ForgedRequests, TooLongBodyIsCutOff) {
  LogIn();
  EXPECT_EQ(Send("/player/sync", "a=" + std::string(2 << 20, 'x')), 0);
  EXPECT_EQ(Send("/player/sync", "a=" + std::string(1000, 'x')), 200);
}

TEST_F(ForgedRequests, GuildCheersCountOncePerMemberAndDay) {
  ChangePlayer("guild_info { guild_id: 1 }");
  LogIn();
  const uint64_t before = Coins();
  EXPECT_EQ(Send("/guild/yell/send/all", "target_player_id=1&target_player_id=2&target_player_id=7"), 200);
  EXPECT_EQ(Coins(), before);
  EXPECT_EQ(Send("/guild/yell/send/all", "target_player_id=59101&target_player_id=59101&target_player_id=3"), 200);
  EXPECT_EQ(Coins(), before + 5);
}

TEST_F(ForgedRequests, ReliefPointsAreSentOncePerPlayerAndDay) {
  LogIn();
  const uint32_t before = Stored().relief_point().point();
  EXPECT_EQ(Send("/relief/point/send", "target_player_id=59001"), 200);
  for (const char* refused : {"59001", "3", "7"})
    EXPECT_EQ(Send("/relief/point/send", std::string("target_player_id=") + refused), 400) << refused;
  EXPECT_EQ(Stored().relief_point().point(), before + 1);
}

TEST_F(ForgedRequests, UnreadStreamBlocksNobody) {
  LogIn();
  constexpr uint64_t kSilent = 8;
  const realtime::GrpcChannel channel(world.Parties().Address(), realtime::KeepAlive::Notify());
  const auto stub = LumoNotify::LumoNotify::NewStub(channel.Calls());
  grpc::ClientContext context;
  context.AddMetadata(realtime::kSessionKey, world.OpenSession(kSilent));
  LumoNotify::NotifyRequest request;
  request.set_userid(std::to_string(kSilent));
  const auto neverRead = stub->Notify(&context, request);
  const auto isListening = [&] { return std::ranges::count(world.Parties().Listening(), kSilent) > 0; };
  WaitUntil(isListening);

  LumoNotify::NotifyEvent event;
  event.set_generic(std::string(10'000, ' '));
  for (int i = 0; i < 1000; ++i) world.Parties().Notify(kSilent, event);
  WaitUntil([&] { return !isListening(); });
  EXPECT_EQ(Send("/player/sync", ""), 200);
  context.TryCancel();
}

TEST_F(ForgedRequests, SilentConnectionsBlockNobody) {
  LogIn();
  const std::string services[] = {world.Address(), app::ServerInformation::Instance().CurrentWorld().multiplayAddress};
  for (const auto& address : services) {
    const auto port = static_cast<uint16_t>(std::stoi(address.substr(address.rfind(':') + 1)));
    const sockaddr_in target{.sin_family = AF_INET, .sin_port = htons(port), .sin_addr = {htonl(INADDR_LOOPBACK)}};
    std::vector<int> silent;
    for (int i = 0; i < 210; ++i) {
      silent.push_back(::socket(AF_INET, SOCK_STREAM, 0));
      ASSERT_EQ(::connect(silent.back(), reinterpret_cast<const sockaddr*>(&target), sizeof target), 0);
    }
    char byte;
    WaitUntil([&] { return ::recv(silent.front(), &byte, 1, MSG_DONTWAIT) == 0; });
    EXPECT_EQ(Send("/player/sync", ""), 200);
    EXPECT_TRUE(realtime::RealtimeClient::Current().IsConnectedAndReady()) << "connections that were used stay open";
    for (const int line : silent) ::close(line);
  }
}

}  // namespace
}  // namespace world
