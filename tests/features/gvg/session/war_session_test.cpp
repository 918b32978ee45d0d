/*
 * Plays whole journeys of one client: it logs in, enters a war, sends requests through the socket
 * manager and watches its own war model change. Outcomes arrive some time after a request, so a
 * step waits for a message or for a state of the model before the next one starts. The tests can
 * also reach into the world behind the server, for example to end a fight.
 */
#include "engine/task/waits.h"
#include "features/gvg/session/gvg_state.h"
#include "features/gvg/session/war_sgl.h"
#include "features/gvg/session/webu_socket_manager.h"
#include "net/chat/realtime_context.h"
#include "support/journey_test.h"
#include "world/war/war_fight.h"
#include "world/war/war_host.h"

namespace gvg {
namespace {

struct WarSessionJourney : support::JourneyTest {
  WarSessionJourney() {
    world.Wars().botCount = 0;
    ChangePlayer("guild_info { guild_id: 4 guild_member_role: 1 }");  // this guild has bid for the battle field
  }
  void Join() {
    LogIn();
    Await(GvGState::InitAsync(1));
    server().ExecuteReserveCommands();
  }

  static WebuSocketManager& server() { return WebuSocketManager::Instance(); }
  static WarSgl& own() { return WarSgl::Instance(); }
  static const Player& me() { return *own().GetPlayer(); }

  // The map must hold at least one facility of the type, because the result is dereferenced
  // unchecked. On equal distances the one met first stays. The reference points into the war
  // model, so it shows later changes.
  const Facility& Nearest(eMapObjType type) {
    const Facility* nearest = nullptr;
    const auto distance = [](const Facility& each) {
      return PosUtil::Distance(me().nowPos, GetPosFromCellId(each.cellId));
    };
    for (const auto& [id, each] : own().GetWar()->facilities) {
      if (each->mapObjType == type && (!nearest || distance(*each) < distance(*nearest))) nearest = &*each;
    }
    return *nearest;
  }
};

TEST_F(WarSessionJourney, PlayerJoinsWalksBuildsAndFights) {
  Join();
  EXPECT_EQ(me().playerId, Stored().player().id());
  EXPECT_GT(me().MaxHp(), 0);
  WaitUntil([&] { return own().myState == eWarState::War; });

  // Walks to the nearest mill.
  const Facility& mill = Nearest(eMapObjType::Lumber);
  // The offset is diagonal, so the player stops about 85 units from the centre of the mill.
  const Pos beside = GetPosFromCellId(mill.cellId) + Pos{-60, -60};
  server().Send(to_server::FieldTap{beside});
  WaitUntil([&] { return me().nowPos == beside; });

  // Takes it in a battle.
  std::vector<std::string> heard;
  rx::CompositeDisposable subscriptions;
  subscriptions << server().On<from_server::FacilityBattleStart>().Subscribe([&](const auto& start) {
    if (own().IsMe(start.playerNo)) heard.push_back("start");
  }) << server().On<BattleInfoResult>().Subscribe([&](const auto& end) {
    // Counts the end only if it concerns the player's current battle and the model still holds
    // that battle when the message arrives.
    if (me().battleId == end.battleId && own().GetWar()->FindBattle(end.battleId)) heard.push_back("end");
  }) << server().On<from_server::BattleExit>().Subscribe([&](const auto& exit) {
    if (own().IsMe(exit.playerNo)) heard.push_back("exit");
  });
  server().Send(to_server::FacilityBattleStart{mill.facilityId});
  WaitUntil([&] { return heard.size() == 1; });
  // The room id links the battle in the client's model to the fight in the world, which is ended
  // there directly.
  world.Wars().FindFight(own().GetWar()->GetBattle(me().battleId)->multiplayRoomId)->End(true, {});
  WaitUntil([&] { return heard.size() == 2; });
  server().Send(to_server::BattleExit{});
  WaitUntil([&] { return heard.size() == 3; });
  EXPECT_THAT(heard, testing::ElementsAre("start", "end", "exit"));
  // The reference was taken before the battle, so this reads the updated facility without another
  // lookup.
  EXPECT_EQ(mill.occupiedTeam, me().team);

  // Builds once the mill has produced enough, after a refused request.
  std::vector<std::string> messages;
  subscriptions << own().OnGenericMessage().Subscribe([&](const auto& text) { messages.push_back(text); });
  const int cell = GetCellIdFromPos(me().nowPos + Pos{-40, -40});
  server().SendConstruction(eMapObjType::Castle, cell, 0);
  WaitUntil([&] { return !messages.empty(); });
  WaitUntil([&] { return own().GetTeam().HasEnoughMaterials(eMapObjType::WatchTower); });
  // The wait is set up before the request goes out, so the reply cannot slip through in between.
  // The filter on the cell skips constructions elsewhere.
  const auto built = engine::FirstOf(
      server().On<from_server::Construction>().Where([&](const auto& each) { return each.cellId == cell; }));
  server().SendConstruction(eMapObjType::WatchTower, cell, 0);
  WaitUntil([&] { return built.IsDone(); });
  EXPECT_EQ(own().GetWar()->GetFacility(built.Get().value)->occupiedTeam, me().team);
}

TEST_F(WarSessionJourney, ChatIsOnlyForPlayersInWar) {
  LogIn();
  // The call yields a refusal, so an empty result means that the channel is open.
  const auto isOpen = [this] {
    const auto refusal = net::RealtimeContext::Instance().ChatSubscribeAsync(net::GvgChannel(1));
    WaitUntil([&] { return refusal.IsDone(); });
    return !refusal.Get();
  };
  EXPECT_FALSE(isOpen());
  Await(GvGState::InitAsync(1));
  EXPECT_TRUE(isOpen());
}

TEST_F(WarSessionJourney, WarContinuesUntilPlayerLeaves) {
  Join();
  // Keeps the bare address to show that a second InitAsync during the war reuses the same model
  // instead of building a new one.
  const War* const war = own().GetWar().get();
  Await(GvGState::InitAsync(1));
  EXPECT_EQ(own().GetWar().get(), war) << "back from a battle";

  GvGState::LeaveWar();
  EXPECT_FALSE(own().GetPlayer());
  Await(GvGState::InitAsync(1));
  EXPECT_TRUE(own().GetPlayer());
}

}  // namespace
}  // namespace gvg
