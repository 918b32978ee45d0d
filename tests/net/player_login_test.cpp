// Tests of the login with a character.

#include "net/auth/player_login.h"

#include "app/build_information/server_information.h"
#include "app/save_data/save_data.h"
#include "app/stored_data/stored_context.h"
#include "engine/errors.h"
#include "net/api_test.h"
#include "net/chat/relay_peer.h"
#include "proto/account.pb.h"
#include "proto/guild_contents.pb.h"
#include "proto/nocontent.pb.h"
#include "puser/player.pb.h"
#include "support/realtime_world.h"

namespace net {
namespace {

using testing::Contains;
using testing::ElementsAre;

// Logs a character in against a local HTTP server, a chat relay and a realtime service, and checks
// the order of the steps, the stop at a failure and the choice of the character. The constructor
// loads the save data, prepares the replies and names the relay as the realtime host, since the
// login reads the chat's address from there. The callbacks in LoginServices do no work but note
// their names in steps, which shows how far a login has come.
struct PlayerLoginTest : ApiTest {
  PlayerLoginTest() {
    EXPECT_TRUE(Succeeds(app::SaveData::Instance().LoadAsync()));
    server.On("/player/load", Replies(Record<proto::Nocontent>("stored_data: { player: { id: 3 } }")));
    server.On("/guild/facility/list", Replies(proto::GuildFacilityList()));
    server.On("/fcm/token/add", Replies(proto::Nocontent()));
    ProtoHttpConfig::SetSessionId("session");

    auto& servers = app::ServerInformation::Instance();
    servers.SetWorld("default", 1);
    proto::Etc etc;
    etc.mutable_host()->set_realtime(relay.Url());
    servers.SetEtc(etc);

    auto& above = LoginServices::Instance();
    // Reads the field at the time of the call, so a test can change the limit between two logins.
    // With 0, the login isn't limited.
    above.maxRealtimePlayers = [this] { return limit; };
    // The comma operator notes the step first and then returns the finished task.
    above.connectParty = [this] { return steps.push_back("party"), engine::Finished(); };
    above.prepareChats = [this] { steps.push_back("chats"); };
    above.observePower = [this] { return steps.push_back("power"), rx::Observable<uint32_t>(); };
  }

  std::vector<std::string> Paths() const {
    std::vector<std::string> paths;
    for (const auto& call : server.Calls()) paths.push_back(call.path);
    return paths;
  }

  const engine::TextsInTest texts;
  RelayPeer relay;
  support::RealtimeService realtime{loop};
  const std::unique_ptr<realtime::RealtimeClient> client = realtime.NewClient();
  int32_t limit = 0;
  std::vector<std::string> steps;
};

TEST_F(PlayerLoginTest, OpensAllConnectionsInOrder) {
  services.push->token = "push";
  EXPECT_TRUE(Succeeds(PlayerLogin::PlayerLoginAsync(3)));

  EXPECT_THAT(Paths(), ElementsAre("/player/load", "/guild/facility/list", "/fcm/token/add"));
  // The character's id goes along as a header from the first request on, before its data has been
  // loaded.
  EXPECT_EQ(server.Calls()[0].headers.at("X-Kelpa-App-PlayerId"), "3");
  EXPECT_EQ(server.Calls()[2].body, "token=push");
  EXPECT_THAT(steps, ElementsAre("party", "chats", "power"));
  EXPECT_TRUE(client->IsConnectedAndReady());
  EXPECT_TRUE(RealtimeContext::Instance().ConnectionWasEstablished());
  EXPECT_EQ(app::SaveData::Instance().GetData(app::SaveDataKey::SelectedPlayerId, uint64_t{0}), 3u);
  EXPECT_EQ(services.crashes->keys["player_id"], "3");
}

// Three logins fail, each at a later point than the one before: at the loading of the player, at
// the connection and at the limit of players. None gets as far as the party, so steps stays empty.
TEST_F(PlayerLoginTest, StopsAtTheFirstFailure) {
  server.On("/player/load", Refuses("level: 3"));
  EXPECT_FALSE(Succeeds(PlayerLogin::PlayerLoginAsync(3)));
  EXPECT_FALSE(client->IsConnected());
  server.On("/player/load", Replies(proto::Nocontent()));

  // Hangs up whenever the client has connected, so its retries run out.
  const auto lost = client->connectionEvent.connectedToMultiplay.Subscribe(
      [this](rx::Unit) { realtime.server.HangUp("", realtime::DisconnectCause::ServerTimeout); });
  EXPECT_FALSE(Succeeds(PlayerLogin::PlayerLoginAsync(3)));
  EXPECT_THAT(realtime.view->shown, Contains("over retry"));
  // Without this, the next login would fail for the lost connection again and never reach the
  // limit.
  lost.Dispose();

  limit = 1;
  // Held until the end of the test: this player takes up the one place that the limit allows.
  const auto other = realtime.NewPlayerIn("room", 8);
  EXPECT_FALSE(Succeeds(PlayerLogin::PlayerLoginAsync(3)));
  EXPECT_THAT(realtime.view->shown, Contains("max ccu"));
  EXPECT_THAT(steps, testing::IsEmpty());
}

TEST_F(PlayerLoginTest, PrefersTheCharacterPlayedLast) {
  EXPECT_THROW(PlayerLogin::GetLoginPlayer(), engine::InvalidOperation);
  for (const uint64_t id : {3, 4}) {
    auto player = std::make_shared<puser::Player>();
    player->set_id(id);
    app::StoredContext::Instance().playerList.push_back(player);
  }
  // Pairs of the saved id and the expected one. 4 is in the list and is taken; 0 and 9 aren't, so
  // the first character, 3, is.
  const std::pair<uint64_t, uint64_t> cases[] = {{0, 3}, {4, 4}, {9, 3}};
  for (const auto& [selected, chosen] : cases) {
    const engine::LogCapture log;
    app::SaveData::Instance().SetData(app::SaveDataKey::SelectedPlayerId, selected);
    EXPECT_EQ(PlayerLogin::GetLoginPlayer()->id(), chosen) << selected;
    // 0 means that nothing was saved, which is no reason for a message; 9 is a character that has
    // gone.
    EXPECT_EQ(log.Contains("Selected player not found. id:9."), selected == 9);
  }
}

}  // namespace
}  // namespace net
