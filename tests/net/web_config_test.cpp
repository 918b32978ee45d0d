/*
 * Checks the base URL, the user agent and the headers that API calls carry. The tests with a
 * fixture post to loopback servers and read the headers these recorded, while the client's
 * identity is static state of ProtoHttpConfig. Stored data in a response is merged before the
 * caller hears of it, so a follow-up call already sends the new generation.
 */
#include "net/api_test.h"
#include "net/call.h"
#include "net/user_agent.h"
#include "proto/nocontent.pb.h"

#include "app/build_information/build_information.h"
#include "app/stored_data/stored_context.h"

namespace net {
namespace {

using testing::Contains;
using testing::Pair;

TEST(BaseUrl, ReleaseBuildsHaveAServerForEachVersion) {
  // The dots of the version become underscores, and the StableStore environment adds no path.
  EXPECT_EQ(BaseUrl("https://api", {.environment = "ProductionHK", .version = "2.10.0"}), "https://api/v2_10_0");
  EXPECT_EQ(BaseUrl("https://api", {.environment = "StableStore", .version = "2.10.0"}), "https://api");
}

TEST(UserAgent, ContainsSystemModelAndVersion) {
  // The parts are the system's first word in lower case, the model and the version. "Android OS
  // 13.0.1 / API-33.5" gives android and 13.0.1. Brackets, semicolons and bytes outside ASCII drop
  // out of the model, as a semicolon would look like a separator. A system without a full version
  // leaves a lone dot.
  const struct {
    std::string system, model, agent;
  } cases[] = {
      {"Android OS 13.0.1 / API-33.5", "SM-1,2 (x;y)", "android;SM-1,2 xy;13.0.1"},
      {"Linux", "\xe6\x9c\xaa", "linux;;."},
      {"Kernel. v5.", "M", "kernel.;M;."},
      {"", "", ";;."},
  };
  for (const auto& c : cases) {
    support::FakeDevice device;
    device.systemDescription = c.system;
    device.model = c.model;
    EXPECT_EQ(UserAgent(device), c.agent);
  }
}

struct WebConfigTest : ApiTest {};

TEST_F(WebConfigTest, HeadersIdentifyTheClient) {
  server.On("/first", Replies(Record<proto::Nocontent>("stored_data: { generation: 7 player: { id: 3 } }")));
  server.On("/second", Replies(proto::Nocontent()));
  // The largest 64-bit value would change if the id passed through a signed or floating type.
  ProtoHttpConfig::SetPlayerId(18446744073709551615u);
  uint64_t player = 0;
  const Call<proto::Nocontent> first = Post("/first");
  subscriptions << first.Subscribe([&](const auto&) {
    player = app::StoredContext::Instance().Get<puser::Player>()->id();
    // Posting from inside the callback shows which generation a caller's next request gets.
    Call<proto::Nocontent>(Post("/second")).Forget();
  });
  ASSERT_TRUE(StepUntil([&] { return server.Calls().size() == 2; }));
  EXPECT_EQ(player, 3u) << "the caller came before the merge";

  const auto calls = server.Calls();
  // The first request left before any response, so its generation is 0. Empty values are sent as
  // headers too.
  for (const auto& [name, value] :
       engine::HttpHeaders{{"X-Kelpa-App-Platform", "android"},
                           {"X-Kelpa-App-Version", app::BuildInformation::Instance().version},
                           {"X-Kelpa-App-User-Agent", "android;Test Phone;."},
                           {"X-Kelpa-App-Session", ""},
                           {"X-Kelpa-App-PlayerId", "18446744073709551615"},
                           {"X-Kelpa-App-Store", "GooglePlay"},
                           {"X-Kelpa-App-Country-Code", "JP"},
                           {"X-Kelpa-Adid", ""},
                           {"X-Kelpa-Idfv", ""},
                           {"X-Kelpa-Notice-World", "0"},
                           {"X-Kelpa-App-Stored-Generation", "0"}})
    EXPECT_THAT(calls[0].headers, Contains(Pair(name, value)));
  EXPECT_THAT(calls[1].headers, Contains(Pair("X-Kelpa-App-Stored-Generation", "7")));
}

TEST_F(WebConfigTest, ChangingTheWorldDropsTheSession) {
  server.On("/ok", Replies(proto::Nocontent()));
  loopback::HttpHost other;
  other.On("/ok", Replies(proto::Nocontent()));
  ProtoHttpConfig::SetSessionId("old");
  // This call keeps the address and the session from the time of Post, although the world changes
  // before Forget.
  const Call<proto::Nocontent> older = Post("/ok");
  ProtoHttpConfig::ChangeWorld({.domain = other.Url()});
  EXPECT_EQ(ProtoHttpConfig::GetSessionId(), "");
  const Call<proto::Nocontent> newer = Post("/ok");
  older.Forget();
  newer.Forget();
  ASSERT_TRUE(StepUntil([&] { return other.Calls().size() == 1; }));
  EXPECT_EQ(server.Calls()[0].headers.at("X-Kelpa-App-Session"), "old");
  EXPECT_EQ(other.Calls()[0].headers.at("X-Kelpa-App-Session"), "");

  // A line break would end this header and begin another, so such an id is refused.
  EXPECT_THROW(ProtoHttpConfig::SetSessionId("a\r\nX-Admin: 1"), engine::ArgumentError);
}

}  // namespace
}  // namespace net
