// Tests of API functions that process a reply before the caller receives it, or that send a record.

#include "app/context/guild_context.h"
#include "app/stored_data/stored_context.h"
#include "engine/task/waits.h"
#include "net/api/app_api.h"
#include "net/api/battle_api.h"
#include "net/api/equipment_api.h"
#include "net/api/guild_api.h"
#include "net/api/job_api.h"
#include "net/api/lobby_api.h"
#include "net/api/player_api.h"
#include "net/api/terms_of_service.h"
#include "net/api_test.h"
#include "net/cache_latest_api_result.h"
#include "proto/battle_enter.pb.h"
#include "proto/battle_result.pb.h"
#include "proto/equipment.pb.h"
#include "proto/field.pb.h"
#include "proto/guild.pb.h"
#include "proto/guild_contents.pb.h"
#include "proto/nocontent.pb.h"
#include "proto/player.pb.h"
#include "puser/job.pb.h"

namespace net {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct ReplyTest : ApiTest {
  // Waits for the reply.
  template <class T>
  std::shared_ptr<const T> Await(const Call<T>& call) {
    std::shared_ptr<const T> reply;
    subscriptions << call.Subscribe([&](const auto& came) { reply = came; });
    EXPECT_TRUE(StepUntil([&] { return reply != nullptr; }));
    return reply;
  }

  const engine::TextsInTest texts;
};

TEST_F(ReplyTest, AccountsCharactersComeFromTheLatestList) {
  server.On("/player/list", Replies(Record<proto::PlayerList>("players: { id: 3 } players: { id: 4 }")));
  const auto reply = Await(PlayerApi::ListAsync());
  const auto& players = app::StoredContext::Instance().playerList;
  EXPECT_THAT(players, ElementsAre(testing::Pointer(&reply->players(0)), testing::Pointer(&reply->players(1))));
  EXPECT_EQ(CacheLatestApiResult<proto::PlayerList>::Instance().Value(), reply);

  server.On("/player/list", Replies(proto::PlayerList()));
  Await(PlayerApi::ListAsync());
  EXPECT_THAT(players, IsEmpty());
}

TEST_F(ReplyTest, GuildDetailIsKept) {
  const auto& guild = app::GuildContext::Instance();
  server.On("/guild/detail", Replies(Record<proto::GuildDetail>("guild: { id: 9 }")));
  const auto detail = Await(GuildApi::DetailAsync());
  EXPECT_EQ(guild.GuildDetail(), detail);

  const auto noMember = Replies(Record<proto::GuildDetail>("error: { code: 7004 }"));
  const auto deleted = Replies(Record<proto::GuildDetail>("error: { code: 7014 }"));
  server.On("/guild/detail", noMember);
  Await(GuildApi::DetailAsync().InBackground());  // without a message
  Await(GuildApi::DetailAsync());
  server.On("/guild/detail/other", noMember);
  Await(GuildApi::DetailAsync(9));
  EXPECT_THAT(dialogs->shown, ElementsAre("Guild/GuildUnaffiliatedError"));
  server.On("/guild/detail/other", deleted);
  Await(GuildApi::DetailAsync(9));
  EXPECT_TRUE(StepUntil([&] { return !dialogs->jumps.empty(); }));
  EXPECT_THAT(dialogs->shown, ElementsAre("Guild/GuildUnaffiliatedError", "Guild/ErrorNotExist"));
  EXPECT_THAT(dialogs->jumps, ElementsAre("field_normal"));
  EXPECT_EQ(guild.GuildDetail(), detail);
}

TEST_F(ReplyTest, LatestRepliesAreKept) {
  const auto& facilities = CacheLatestApiResult<proto::GuildFacilityList>::Instance();
  server.On("/guild/facility/list", Replies(proto::GuildFacilityList()));
  server.On("/player/load", Replies(proto::Nocontent()));
  const auto list = Await(GuildFacilityApi::ListAsync(true));
  EXPECT_EQ(facilities.Value(), list);
  Await(PlayerApi::LoadAsync());
  EXPECT_EQ(facilities.Value(), nullptr);

  const auto& season = CacheLatestApiResult<proto::ArenaSeasonResponse>::Instance();
  server.On("/field/top", Replies(Record<proto::FieldTopResponse>("arena_season: {}")));
  const auto field = Await(FieldApi::RequestFiledPlayerDetailsAsync({}));
  EXPECT_EQ(season.Value().get(), &field->arena_season());
  server.On("/field/top", Replies(proto::FieldTopResponse()));
  Await(FieldApi::RequestFiledPlayerDetailsAsync({}));
  EXPECT_EQ(season.Value(), nullptr);
}

TEST_F(ReplyTest, ClearedStagesAreEmitted) {
  server.On("/battle/clear", Replies(Record<proto::BattleClear>("stage_id: 5")));
  server.On("/battle/scenario/clear", Replies(proto::Nocontent()));
  std::vector<uint32_t> cleared;
  subscriptions << BattleApi::ObserveStageCleared().Subscribe([&](uint32_t stage) { cleared.push_back(stage); });
  Await(BattleApi::Clear("room", false));
  Await(BattleApi::ScenarioClear(6));
  EXPECT_THAT(cleared, ElementsAre(5, 6));
}

TEST_F(ReplyTest, LobbyPlayerIsTheFirstInTheReply) {
  server.On("/battle/top", Replies(Record<proto::BattleTopResponse>("players: {} players: {}")));
  const auto found = LobbyApi::RequestPlayerDetailAsync(7);
  ASSERT_TRUE(StepUntil([&] { return found.IsDone(); }));
  EXPECT_NE(found.Get(), nullptr);
  server.On("/battle/top", Replies(proto::BattleTopResponse()));
  const auto unknown = LobbyApi::RequestPlayerDetailAsync(7);
  ASSERT_TRUE(StepUntil([&] { return unknown.IsDone(); }));
  EXPECT_THROW(unknown.Get(), engine::ArgumentOutOfRange);
}

TEST_F(ReplyTest, SendsRecords) {
  const auto deck = Record<puser::JobDeck>("id: 5 idx: 2");
  server.On("/job/deck/set", Replies(proto::Nocontent()));
  Await(DeckApi::JobDeckSet(deck));
  EXPECT_EQ(server.Calls()[0].body, schema::Encode(deck));

  // A limit break is sent in parallel to the queue.
  server.On("/equipment/limitbreak", Replies(proto::Nocontent()));
  server.On("/silent", {.body = "0123", .fallsSilentAfter = 0});
  const Call<proto::Nocontent> silent = Post("/silent");
  subscriptions << silent.Subscribe([](const auto&) {});
  const std::vector<uint64_t> materials{20, 21};
  Await(EquipmentApi::LimitBreak(10, materials, {{5, 3}}));
  const auto request = Record<proto::LimitBreakRequest>(
      "equipment_id: 10 material_equipment_id: [20, 21] material_items: { key: 5 value: 3 }");
  const auto calls = server.Calls();  // the two may arrive in any order
  EXPECT_EQ(calls[calls[1].path == "/silent" ? 2 : 1].body, schema::Encode(request));
}

TEST_F(ReplyTest, ServerSettingsAreSent) {
  server.On("/setting/update", Replies(proto::Nocontent()));
  auto settings = app::LoadConfigurations(nullptr);
  settings["Notifications_Friends_Requested"] = "On";
  Await(SettingApi::Update(settings));
  const auto form = server.Calls()[0].body;
  EXPECT_TRUE(form.starts_with("push_all=0&push_friend_request=1&")) << form;
  EXPECT_EQ(std::ranges::count(form, '='), 20);
}

TEST_F(ReplyTest, TermsOfServiceAreEmpty) {
  int answers = 0;
  subscriptions << TermsOfService::GetStatus().Subscribe([&](const Terms& terms) {
    answers += !terms.app;
  }) << TermsOfService::PrivacyPolicy().Subscribe([&](const Agreement& text) { answers += text.body.empty(); });
  EXPECT_EQ(answers, 2);
  EXPECT_THAT(server.Calls(), IsEmpty());
}

}  // namespace
}  // namespace net
