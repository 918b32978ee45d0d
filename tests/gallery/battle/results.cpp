/*
 * Opens the battle result for different kinds of content and takes pictures of its pages, and of
 * the time attack ranking and reward dialogs. OpenResult prepares the players, the content type
 * and the result data, then jumps straight to the scene without a battle. LookAtPages taps through
 * the pages in the order they appear, so its names must match that order. The result data is
 * written as text, with numbers that agree with each other so the pages look plausible.
 */
#include "features/battle/results/time_attack/time_attack_ranking_dialog.h"
#include "features/battle/results/time_attack/time_attack_ranking_reward_dialog.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "gallery/gallery.h"
#include "proto/guild.pb.h"
#include "support/battle_result.h"
#include "support/sample_ids.h"

namespace {

using proto::ContentsType;

// The text also serves as the description of the wait, so a timeout names what was missing.
void WaitForResultText(Gallery& gallery, const std::string& text) {
  gallery.player.WaitUntil([&] { return std::ranges::count(journey::VisibleTexts(), text) > 0; }, text);
}

// The players and the content type have to be in place before the jump, because the scene is built
// from them. clear describes the outcome of the battle and rows adds table rows; both may be left
// empty.
void OpenResult(Gallery& gallery, ContentsType::Enum type, const std::string& clear = {},
                const std::string& rows = {}) {
  gallery.Open();
  support::AddOtherPlayer(gallery, 20, "Ilse");
  support::AddOtherPlayer(gallery, 21, "Old Tam of the ferry");
  support::TreatStoryAs(type, rows);
  scene::Transition::Jump("battle_result", support::ResultArgs(clear));
}

// Takes a picture of each page of the result that has a name.
void LookAtPages(Gallery& gallery, std::initializer_list<std::string_view> names) {
  for (const auto name : names) {
    WaitForResultText(gallery, "Tap to continue");
    // An empty name passes over a page without a picture, but the page is still awaited and
    // tapped.
    if (!name.empty()) gallery.Look(std::string(name));
    gallery.player.Touch("tapNextButton");
    // Each page shows the same prompt. The pause lets the old one go, so the next wait does not
    // match the page just left.
    gallery.player.Wait(0.4);
  }
}

// Constructed at program start, this registers how to reach the scene by name: a story result,
// opened up to its first prompt.
const gallery::WayToScene battleResult("battle_result", [](Gallery& gallery) {
  OpenResult(gallery, ContentsType::Story);
  WaitForResultText(gallery, "Tap to continue");
});

}  // namespace

TEST_F(Gallery, ResultOfARaid) {
  std::string drops;
  // Makes fifteen rewards that cycle through three item ids with quantities 1 to 15; for i = 4 it
  // is the second item, five times.
  for (int i = 0; i < 15; ++i)
    drops += engine::Format("ok {{ target_type: 1 target_id: {0} quantity: {1} }}", sample::kWhetstone + i % 3, i + 1);
  OpenResult(*this, ContentsType::Gods, "rewards { key: 6 value { " + drops + R"( } } ng_rewards_count: 2
      before { job_parameter { hp: 900 phy_atk: 120 phy_def: 80 agility: 31 } }
      after { job_level: 12 job_point: 3 power: 4385 job_parameter { hp: 960 phy_atk: 128 phy_def: 85 agility: 32 } }
      damage_ranking { key: 1 value { name: "Night watch" score: 12040000 } }
      damage_ranking { key: 2 value { name: "Lamplighters" score: 9800500 party: true } }
      damage_ranking { key: 3 value { name: "Eel catchers" score: 410000 } }
      member { key: 20 value: true } member { key: 21 value: false } relief { is_first_clear: true beginner_count: 2 })");
  LookAtPages(*this, {"level_up", "rewards", "damage", "party", "relief"});
}

TEST_F(Gallery, ResultOfTheArena) {
  // The points carry over a rank: the total rises by 70 from 650 to 720, and 200 + 70 passes the
  // limit of 250 by 20, which is where rank 5 begins.
  OpenResult(*this, ContentsType::Arena, R"(
      before { arena_ranking: 120 arena_rank: 4 arena_rank_point: 200 arena_rank_point_max: 250 arena_total_point: 650 arena_parameter { hp: 40 } }
      after { arena_ranking: 95 arena_rank: 5 arena_rank_point: 20 arena_rank_point_max: 300 arena_total_point: 720 power: 4260 arena_parameter { hp: 60 } })");
  LookAtPages(*this, {"points", "rank_up"});
}

TEST_F(Gallery, ResultOfATreasure) {
  OpenResult(*this, ContentsType::Treasure, "treasure_clear_dodo: 120000 treasure_additional_dodo: 36000");
  LookAtPages(*this, {"rank"});
}

TEST_F(Gallery, ResultOfABattleField) {
  OpenResult(*this, ContentsType::BattleField);
  LookAtPages(*this, {"rank"});
}

TEST_F(Gallery, ResultOfAKing) {
  // The rows are out of order, with ranks 2, 1 and 3, so the picture shows how the page arranges
  // them. Players 20 and 21 are the ones OpenResult added.
  OpenResult(*this, ContentsType::King, R"(contribution_ranking { rank: 2 score: 37 player_id: 7 }
      contribution_ranking { rank: 1 score: 48 player_id: 20 } contribution_ranking { rank: 3 score: 15 player_id: 21 })");
  LookAtPages(*this, {"", "contribution"});
}

TEST_F(Gallery, ResultOfAGuildHunt) {
  // The total is the sum of its parts: 1200 + 300 + 150 = 1650.
  OpenResult(
      *this, ContentsType::GvE,
      "gve_point { monster_point: 1200 time_bonus: 300 boost_bonus: 150 total_point: 1650 assult_order_point: 1 }");
  LookAtPages(*this, {"", "points"});
}

TEST_F(Gallery, ResultOfARiskEvent) {
  // The battle earns 200 + 1500 + 300 = 2000 points, which on top of the 5000 in the stored row
  // make the total of 7000.
  OpenResult(*this, ContentsType::RiskDungeonRankingEvent,
             "before { risk: 3 } after { risk: 4 } risk_dungeon_point { member: 200 time: 1500 wave: 300 total: 7000 }",
             "risk_dungeon { area_id: 1001 risk: 3 point: 5000 }");
  LookAtPages(*this, {"risk", "points"});
}

TEST_F(Gallery, ResultOfATimeAttack) {
  // The rows hang together by contents_id 1 and ranking id 900. Three decimal places turn 61234
  // into 61.234, and the second stage row provides a floor to go on to.
  OpenResult(*this, ContentsType::TowerExTimeAttack, "after { fastest_clear_time: 61234 }", R"(
      contents_ancient_tower_ex { contents_id: 1 contents_ranking_id: 900 } contents_ranking { id: 900 score_decimal_place: 3 }
      ancient_tower_ex_config { contents_id: 1 stage_id: 112004 provisional_clear_time: 180000 }
      ancient_tower_ex_config { contents_id: 1 stage_id: 111002 })");
  // With a further floor the result offers this instead of a page to tap through, so LookAtPages
  // is not used.
  WaitForResultText(*this, "Next floor");
  Look();
}

TEST_F(Gallery, ResultRankingDialogs) {
  Open();
  battle::TimeAttackRanking ranking{2, 61234, {}};
  for (const auto* name : {"Mira", "Ilse", "Old Tam"}) {
    // Ranks follow from the number of players already added: 1, 2, 3. The scores come to 50617,
    // 61234 and 71851, so the second matches the rank 2 and 61234 given to the ranking itself.
    const auto rank = static_cast<uint32_t>(ranking.players.size() + 1);
    auto summary =
        Record<proto::PlayerSummary>("comment: 'Faster next time.' job_id: 1 job_level: 30 favorite_equipment: 10003");
    summary.set_nickname(name);
    ranking.players.push_back(
        {rank, rank, 40000 + 10617 * rank,
         std::make_shared<master::PlayerSummaryData>(std::make_shared<const proto::PlayerSummary>(summary),
                                                     std::make_shared<proto::GuildSummary>())});
  }
  // The task is dropped because the dialog is closed by a press, and the test has no use for its
  // result.
  battle::TimeAttackRankingDialog::Open(Record<pmaster::ContentsRanking>("score_decimal_place: 3"), ranking).Forget();
  Look("ranking");
  Press("closeButton");

  const auto orbs = [](uint32_t count) { return common::BonusFactory::Create({common::BonusType::BlueOrb, 0, count}); };
  const auto whetstone = common::BonusFactory::Create({common::BonusType::Item, 5003, 10});
  // Two tiers: first place alone gets orbs and whetstones, and places 2 to 1000 share one entry
  // with orbs only.
  battle::TimeAttackRankingRewardDialog::Open({{{1, 1}, {orbs(1000), whetstone}}, {{2, 1000}, {orbs(300)}}}).Forget();
  Look("rewards");
}
