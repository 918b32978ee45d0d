#include "app/text/number_text.h"
#include "features/dungeons/dungeon_journey.h"
#include "features/economy/offers/rules/special_shop_context.h"
#include "net/api/ranking_api.h"
#include "proto/arena.pb.h"
#include "proto/battle_result.pb.h"
#include "support/record.h"
#include "support/sample_ids.h"
#include "world/arena/arena_league.h"
#include "world/referee/battles.h"
#include "world/server/api.h"

namespace dungeons {

namespace {

using testing::Contains;

struct ArenaJourney : DungeonJourney {
  void EnterArena() {
    Go("arena_top");
    WaitForText("The best of season");
    Press("closeButton");
  }
  void WinPointsToday(uint32_t points) {
    const std::string now = app::AppDateTime::GetUtcHexText(app::AppDateTime::Now());
    ChangePlayer(engine::Format("arena {{ daily_point: {0} daily_acquired_at: '{1}' }}", points, now));
    SetClock(app::AppDateTime::Now());
  }
  const puser::Arena& ArenaRecord() { return Stored().arena(); }
};

TEST_F(ArenaJourney, VictoryRaisesTheRank) {
  scene::Transition::Jump("dungeon_top");
  Settle();
  Press("arenaButton");
  WaitForText("The best of season");
  Press("closeButton");
  WaitForText("Rank 1");
  RefuseNext("/arena/opponent");
  Press("activeButton");
  Press("positiveButton");
  Press("reloadButton");
  world.Battles().ForceWin();
  player.Touch("Cell0/selectButton");
  FinishBattle("arena_top");
  WaitForText("Rank 2");
  EXPECT_GE(ArenaRecord().total_point(), 85u + 20);
  EXPECT_EQ(ArenaRecord().max_consecutive_win(), 3u);
  Press("historyButton");
  const auto& fought = world.Player().Get<proto::ArenaHistoryResponse>().list(0);
  EXPECT_THAT(Texts(), Contains(app::AppDateTime::FromUnixTime(fought.start_ts()).ToString("yyyy/MM/dd HH:mm")));
}

TEST_F(ArenaJourney, DefeatTakesATry) {
  EnterArena();
  Press("activeButton");
  world.Battles().ForceLoss();
  player.Touch("Cell0/selectButton");
  FinishBattle("arena_top");
  WaitForText("Tries left: 5");
  EXPECT_EQ(ArenaRecord().total_point(), 90u);
  EXPECT_EQ(ArenaRecord().consecutive_win(), 0u);
}

TEST_F(ArenaJourney, GivingUpCountsAsDefeat) {
  EnterArena();
  Press("activeButton");
  world.Battles().isFrozen = true;
  player.Touch("Cell0/selectButton");
  WaitForScene("battle");
  player.Touch("menuButton");
  WaitForText("It counts as a defeat");
  player.Touch("positiveButton");
  player.Touch("tapButton");
  WaitForScene("arena_top");
  WaitForText("Tries left: 5");
  EXPECT_EQ(ArenaRecord().consecutive_win(), 0u);
  EXPECT_FALSE(world.Player().Get<proto::ArenaHistoryResponse>().list(0).result());
}

TEST_F(ArenaJourney, DecliningToReturnCountsAsDefeat) {
  EnterArena();
  Press("activeButton");
  world.Battles().isFrozen = true;
  player.Touch("Cell0/selectButton");
  WaitForScene("battle");
  world.Battles().HangUp(Stored().player().id());
  scene::SoftReset::Exec();
  player.GoOnUntil([] { return Shows(app::Term("Battle/ResumeConfirmation")); });
  WaitForText("In the arena, that counts as a defeat");
  player.Touch("negativeButton");
  WaitForScene("field_normal");
  EXPECT_EQ(ArenaRecord().consecutive_win(), 0u);
}

TEST_F(ArenaJourney, NoBattleStartsAfterTheSeason) {
  EnterArena();
  Press("activeButton");
  SetClock(app::AppDateTime::Now().AddDays(14));
  Press("Cell0/selectButton");
  WaitForText("The season is over");
  Press("positiveButton");
  EXPECT_EQ(Scene(), "arena_top");
}

TEST_F(ArenaJourney, DefeatCanStartASpecialSale) {
  EnterArena();
  world.ChangeAnswers("/battle/clear", [now = world.UnixNow()](const auto&) {
    const auto clear = Record<proto::BattleClear>("stage_id: 211005 shop_special_sale_id_list: 1");
    return std::optional(world::RecordAnswer(clear.SerializeAsString(), now));
  });
  Press("activeButton");
  world.Battles().ForceLoss();
  player.Touch("Cell0/selectButton");
  WaitForScene("battle_result");
  EXPECT_EQ(economy::SpecialShopContext::Instance().SaleStageId(), 211005u);
}

TEST_F(ArenaJourney, DailyRewardIsReceivedOnce) {
  WinPointsToday(45);
  EnterArena();
  Press("dailyRewardButton");
  world.SetUnixNow(app::AppDateTime::ToUnixTime() + 60'000);  // the client hears of it with the answer
  Press("receiveButton");
  Press("positiveButton");
  WaitForText("The time to receive this reward is over");
  Press("positiveButton");
  Press("dailyRewardButton");
  WaitForText("Win points today");
  Press("closeButton");

  WinPointsToday(60);
  const uint64_t coins = Stored().player().dodo();
  Press("dailyRewardButton");
  Press("receiveButton");
  WaitForText("With 90 points you would receive a better one");
  Press("negativeButton");
  EXPECT_EQ(Stored().player().dodo(), coins);
  Press("dailyRewardButton");
  Press("receiveButton");
  Press("positiveButton");
  Press("buttonOk");
  EXPECT_EQ(Stored().player().dodo(), coins + 5000);
  Press("dailyRewardButton");
  WaitForText("Received");
}

TEST_F(ArenaJourney, CurrentDeckIsRegisteredOnce) {
  EnterArena();
  Press("teamFormationRegistrationButton");
  Press("positiveButton");
  EXPECT_EQ(ArenaRecord().job_deck_id(), 1u);
  WaitForText("Your current deck fights for you now.");
  Press("teamFormationRegistrationButton");
  WaitForText("Your current deck fights for you already.");
  EXPECT_EQ(Requests("/arena/jobdeck/set"), 1);
}

TEST_F(ArenaJourney, OthersSeeTheTeamThatTheyFight) {
  Await(net::RankingApi::TeamFormationRegistration(3));
  EnterArena();
  proto::PlayerSummary seen;
  uint32_t ranked = 0;
  world.Edit(sample::kEdda, [&](world::Request& request) {
    seen = world::TeamOf(request, *world::FindContestant(request, 7)).player_summary();
    for (const auto& each : world::RankContestants(request, world::LatestArenaSeason(request)))
      if (each.player.player_id() == 7) ranked = each.player.power();
  });
  EXPECT_EQ(seen.job_id(), 2u) << "not the current deck's";
  EXPECT_THAT(Texts(), Contains(app::ToCommaString(seen.power())));
  EXPECT_EQ(ranked, seen.power());
}

TEST_F(ArenaJourney, RankingReopensAfterAGuildVisit) {
  EnterArena();
  Press("rankingButton");
  Press("Last season/buttonTab");
  Press("Cell0/button");
  Press("guildButton");
  EXPECT_NE(Scene(), "arena_top");
  Press("back");
  WaitForText("Invite to guild");  // the profile
  Press("closeButton");
  WaitForText("Last season");
  Press("back");
  WaitForText("Opponents");
}

TEST_F(ArenaJourney, OpensWhenItsRankingFails) {
  RefuseNext("/arena/ranking");
  scene::Transition::Jump("arena_top");
  player.Touch("closeButton");
  WaitForText("Opponents");
}

TEST_F(ArenaJourney, MadeUpOpponentHasAProfile) {
  auto& strongest = *world.Shared().Get<proto::ArenaRankingResponse>().mutable_list()->rbegin();
  strongest.mutable_ranker()->mutable_player_summary()->set_power(1'000'000);
  EnterArena();
  Press("rankingButton");
  Press("Cell0/button");
  WaitForText("Lamp colossus");
  EXPECT_EQ(Requests("/arena/dummy/1"), 1);
}

}  // namespace

}  // namespace dungeons
