/*
 * Plays the result scene of a battle against a simulated game server, from its pages to the scene
 * that follows. Apart from the story test, which wins a real battle, the scene tests jump straight
 * to the result with arguments from support::ResultArgs. Held pages are turned with TapThrough,
 * while an automatic result moves on by itself, and WaitUntilBack then confirms that the player
 * has left. The last test needs no result scene and asks the ranking repository directly.
 */
#include <gmock/gmock.h>

#include "app/context/dungeon_context.h"
#include "app/save_data/save_data.h"
#include "app/stored_data/stored_context.h"
#include "features/battle/results/requests/time_attack_ranking.h"
#include "scene/back_key_event.h"
#include "support/battle_entry.h"
#include "support/battle_result.h"
#include "support/heard_sounds.h"
#include "support/journey_test.h"
#include "support/sample_ids.h"
#include "world/referee/battles.h"
#include "world/server/api.h"

namespace battle {
namespace {

using testing::AllOf;
using testing::Contains;
using testing::IsSupersetOf;
using testing::Not;

struct ResultJourney : support::JourneyTest {
  void OpenResult(const std::shared_ptr<scene::BattleResultArgs>& args) {
    scene::Transition::Jump("battle_result", args);
    WaitForScene("battle_result");
  }
  void WaitUntilBack(const std::string& where = "dungeon_top") {
    WaitForScene(where);
    Settle();
  }
  // Taps on the page and returns its texts.
  std::vector<std::string> TapThrough() {
    const auto isHeld = [] { return std::ranges::count(Texts(), "Tap to continue") > 0; };
    player.WaitUntil(isHeld, "a held page");
    // Read before the tap, because the caller wants the texts of the page that is being left.
    const auto shown = Texts();
    player.Touch("tapNextButton");
    // The next page may be held as well, so the hint alone can't tell that the page has turned.
    // Changed texts count too.
    player.WaitUntil([&] { return !isHeld() || Texts() != shown; }, "the next page");
    return shown;
  }
};

TEST_F(ResultJourney, StoryBattleShowsItsPagesAndReturnsToTheStory) {
  OpenStory(sample::kFirstBattle);
  // Without this, the pages could move on before TapThrough has read them.
  app::SaveData::Instance().SetData(app::SaveDataKey::ConfigurationsBattleResultAuto, false);
  // A copy from before the battle, against which the gains are measured afterwards.
  const auto before = Stored();
  const support::HeardSounds heard;
  world.Battles().ForceWin();
  player.Touch("startButton");
  WaitForScene("battle_result");
  EXPECT_THAT(heard.cues, Contains("bgm_battle_result")) << "the fanfare is over while one reads";

  // The expected text comes from the server's data, not from a fixed number. A gain of 1234 would
  // have to read "+1,234 EXP".
  const uint64_t gain = Stored().job().list().at(1).exp() - before.job().list().at(1).exp();
  EXPECT_GT(gain, 0u);
  EXPECT_THAT(TapThrough(), IsSupersetOf<std::string>({"Victory", "Clear", engine::Format("+{0:#,0} EXP", gain)}));
  WaitUntilBack("dungeon_story");
  const auto whetstones = [](const proto::StoredData& data) {
    return data.item().list().at(sample::kWhetstone).quantity();
  };
  // The stock must have grown on the server, and the client's own store must have taken over the
  // same quantity without a new login.
  EXPECT_GT(whetstones(Stored()), whetstones(before));
  EXPECT_EQ(app::StoredContext::Instance().Get<proto::StoredItem>().at(sample::kWhetstone)->quantity(),
            whetstones(Stored()));
}

TEST_F(ResultJourney, PartyResultShowsLevelUpMembersAndReliefPoints) {
  Open("dungeon_top");
  support::AddOtherPlayer(*this, 20, "Ilse");
  // Member 7 is the player and 20 is Ilse. Nobody was added as 404, and the pages have to appear
  // all the same.
  OpenResult(support::ResultArgs(R"(after { job_level: 12 job_point: 2 } relief { beginner_count: 3 }
      member { key: 7 value: true } member { key: 20 value: true } member { key: 404 value: true })"));
  EXPECT_THAT(TapThrough(), IsSupersetOf({"Level up!", "+2"}));
  EXPECT_THAT(TapThrough(), IsSupersetOf({"2:05", "First clear", "+1,840", "Lv 12"}));

  Press("partyMembers.0/friendRequestButton");  // a player can't befriend themselves
  EXPECT_THAT(Texts(), AllOf(Contains("The friend request couldn't be sent."), Not(Contains("Request sent"))));
  Press("partyMembers.1/friendRequestButton");
  EXPECT_THAT(TapThrough(), AllOf(IsSupersetOf({"Ilse", "Request sent"}), Not(Contains("First clear"))));
  // The 3 is the beginner_count given above.
  EXPECT_THAT(TapThrough(), Contains("+1 × 3"));
  WaitUntilBack();
}

TEST_F(ResultJourney, AutomaticResultNeedsNoTap) {
  Open("dungeon_top");
  const auto args = support::ResultArgs("member { key: 20 value: true }");
  args->isAutoResult = true;
  // The failing request for the members' profiles must not stop a result that nobody taps.
  RefuseNext("/player/summary/list");
  scene::Transition::Jump("battle_result", args);
  player.WaitUntil([] { return std::ranges::count(Texts(), "First clear") > 0; }, "the rewards");
  WaitUntilBack();
}

TEST_F(ResultJourney, AutomaticResultWaitsForAnOpenDialog) {
  Open("dungeon_top");
  const auto args = support::ResultArgs();
  args->isAutoResult = true;
  OpenResult(args);
  player.Touch("detailButton");
  // The dialog has to hold the automatic result all this time. The scene is left only after the
  // back key has closed it.
  player.Wait(10);
  EXPECT_THAT(Texts(), Contains("Fine whetstone"));
  scene::BackKeyEvent::Press();
  WaitUntilBack();
}

TEST_F(ResultJourney, FirstAbyssShowsAnAlertOnce) {
  Open("dungeon_top");
  support::TreatStoryAs(proto::ContentsType::Abyss);
  // The alert depends on this flag, so it must be unset before the first result opens.
  app::SaveData::Instance().SetData(app::SaveDataKey::DungeonIsClearedFirstAbyss, false);
  OpenResult(support::ResultArgs());
  TapThrough();
  Press("positiveButton");
  WaitUntilBack();

  // Nobody presses positiveButton this time, so a second alert would keep the scene open and
  // WaitUntilBack would fail.
  OpenResult(support::ResultArgs());
  TapThrough();
  WaitUntilBack();
}

TEST_F(ResultJourney, TowerResultEntersTheNextFloor) {
  Open("dungeon_top");
  // The finished stage gets floor 9001 and stage 111002 gets 9002, which makes 111002 the next
  // floor expected below.
  support::TreatStoryAs(proto::ContentsType::Tower, R"(
      ancient_tower_config { stage_id: 112004 floor_no: 9001 } ancient_tower_config { stage_id: 111002 floor_no: 9002 })");
  const auto args = support::ResultArgs();
  args->isAutoResult = true;
  OpenResult(args);
  player.WaitUntil([] { return std::ranges::count(Texts(), "Next floor") > 0; }, "the buttons");
  // Even an automatic result must stop at these buttons and wait for a choice.
  player.Wait(8);
  EXPECT_THAT(Texts(), AllOf(Contains("Next floor"), Not(Contains("Skip")), Not(Contains("Try again"))));
  world.Battles().isFrozen = true;
  player.Touch("nextFloorButton");
  // The key must not cancel the entry that has begun: the first wave is still reached.
  scene::BackKeyEvent::Press();  // during the connection
  support::WaitForWave(*this, 1);
  EXPECT_EQ(world.Battles().LastFight()->stage.id(), 111002u);
  EXPECT_EQ(app::DungeonContext::Instance().TryGetTowerLastEntryStage(1001), 111002u);
}

TEST_F(ResultJourney, BackKeyClosesAnOpenRewardFirst) {
  Open("dungeon_top");
  OpenResult(support::ResultArgs());
  Press("detailButton");
  EXPECT_THAT(Texts(), Contains("Fine whetstone"));
  // The first press closes only the reward, and "Victory" is still there. It takes the second
  // press to leave the result.
  scene::BackKeyEvent::Press();
  Settle();
  EXPECT_THAT(Texts(), AllOf(Not(Contains("Fine whetstone")), Contains("Victory")));
  scene::BackKeyEvent::Press();
  WaitUntilBack();
}

TEST_F(ResultJourney, TimeAttackRankingIsCachedAndNumbered) {
  LogIn();
  support::AddOtherPlayer(*this, 20, "Ilse");
  // Both players have a score of 900, yet the second row must get rank 2, so the place in the list
  // decides.
  world.ChangeAnswers("/contents_ranking/list", [now = world.UnixNow()](const auto&) {
    const auto list =
        Record<proto::RankingList>("player_rank: 2 list { target: 20 score: 900 } list { target: 7 score: 900 }");
    return std::optional(world::RecordAnswer(list.SerializeAsString(), now));
  });
  TimeAttackRankingRepository rankings;
  // Reading before the first sync is an error rather than an empty list. Of the two syncs after
  // it, only the first may send a request.
  EXPECT_THROW(rankings.GetRanking(3), engine::InvalidOperation);
  Await(rankings.SyncRanking(3));
  Await(rankings.SyncRanking(3));
  EXPECT_EQ(Requests("/contents_ranking/list"), 1);
  const auto& players = rankings.GetRanking(3).players;
  ASSERT_EQ(players.size(), 2u);
  EXPECT_EQ(players[0].summary->player->nickname(), "Ilse");
  EXPECT_EQ(players[1].rank, 2u);
}

}  // namespace
}  // namespace battle
