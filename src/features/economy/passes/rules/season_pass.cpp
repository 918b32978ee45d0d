/*
 * Turns the season's master rows and the player's stored record into answers for the season
 * screens. SeasonPassUtil picks the season and reads the record, while SeasonSteps loads the
 * levels with their rewards once and then answers queries by walking that list. Those queries
 * depend on the ascending order set up in the constructor. Nothing here changes stored data.
 */
#include "features/economy/passes/rules/season_pass.h"

#include <algorithm>

#include "app/stored_data/player_queries.h"
#include "app/stored_data/stored_context.h"
#include "app/text/localized_format_string.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "master/look_up.h"
#include "master/queries/missions.h"
#include "pmaster/mission.pb.h"
#include "proto/stored_data.pb.h"

namespace economy {
namespace {

// A group contributes its first bonus at most. Group 0 means no reward and skips the lookup.
std::optional<common::Bonus> RewardOf(uint32_t groupId) {
  const auto rewards = groupId == 0 ? common::Bonuses() : common::BonusFactory::CreateListByGroupID(groupId);
  return rewards.empty() ? std::nullopt : std::optional(rewards.front());
}

}  // namespace

// ---- the season

master::RowPtr<pmaster::SeasonPass> SeasonPassUtil::FindSeason() {
  const auto running = master::SeasonPassMaster::FindByPeriod();
  return running ? running : master::SeasonPassMaster::FindByLast();
}

// Returns a copy, so a caller can hold on to it and compare it with a later one. The empty record
// still carries the requested id.
puser::SeasonPass SeasonPassUtil::GetUserSeasonPass(uint32_t seasonPassId) {
  const auto record = app::FindRecordIf(app::StoredContext::Instance().Get<proto::StoredSeasonPass>(),
                                        [&](const auto& each) { return each.season_pass_id() == seasonPassId; });
  if (record) return *record;
  puser::SeasonPass empty;
  empty.set_season_pass_id(seasonPassId);
  return empty;
}

std::string SeasonPassUtil::RemainingText(engine::TimeSpan remaining) {
  const struct {
    int count;
    const char* term;
  } units[] = {{remaining.Days(), "Shop/SeasonPassRemainingTimeDay"},
               {remaining.Hours(), "Shop/SeasonPassRemainingTimeHour"},
               {remaining.Minutes(), "Shop/SeasonPassRemainingTimeMinute"}};
  // The first unit of at least 1 wins: 1 day 5 hours reads as 1 day, and 40 seconds falls through
  // all three. A negative span falls through too and ends at the final term.
  for (const auto& [count, term] : units) {
    if (count >= 1) return app::Term(term, count);
  }
  return remaining > engine::TimeSpan() ? app::Term("Shop/SeasonPassRemainingTimeSecond", remaining.Seconds())
                                        : app::Term("Shop/SeasonPassRemainingTimeEnd");
}

// ---- its levels

uint32_t SeasonStep::Level() const { return row->level(); }
uint32_t SeasonStep::Price() const { return row->price(); }

// Sorting by level is what lets LevelAt stop early and MaxLevel take the last element.
SeasonSteps::SeasonSteps(uint32_t seasonPassId) {
  for (const auto* row : master::SortedBy<&pmaster::SeasonPassLevel::level>(
           master::SeasonPassLevelMaster::FindBySeasonPassId(seasonPassId)))
    steps.push_back({row, RewardOf(row->normal_reward_group_id()), RewardOf(row->premium_reward_group_id())});
}

std::vector<SeasonStep> SeasonSteps::Visible() const {
  auto visible = steps;
  std::erase_if(visible, [](const SeasonStep& step) { return step.Level() == 0; });
  return visible;
}

uint32_t SeasonSteps::LevelAt(uint32_t totalExp) const {
  uint32_t level = 0;
  for (const SeasonStep& step : steps) {
    // Stopping here assumes that experience never falls from one level to the next. With levels 0,
    // 1 and 2 at 0, 100 and 250, a total of 180 stops at level 2 and returns 1.
    if (step.row->exp() > totalExp) break;
    level = step.Level();
  }
  return level;
}

uint32_t SeasonSteps::ExpOf(uint32_t level) const {
  uint32_t exp = 0;
  for (const SeasonStep& step : steps) {
    // The last match wins, so a level missing from the list gets the experience of the nearest one
    // below it.
    if (step.Level() <= level) exp = step.row->exp();
  }
  return exp;
}

SeasonLevelOffer SeasonSteps::OfferLevels(uint32_t level, uint32_t count, bool hasPremium) const {
  SeasonLevelOffer offer;
  for (const SeasonStep& step : steps) {
    // Keeps the levels above `level` up to and including `level + count`: level 3 with count 2
    // takes 4 and 5. Numbers past the last level add neither price nor reward.
    if (step.Level() <= level || step.Level() > level + count) continue;
    offer.price += step.Price();
    if (step.normalReward) offer.rewards.push_back(*step.normalReward);
    if (hasPremium && step.premiumReward) offer.rewards.push_back(*step.premiumReward);
  }
  return offer;
}

common::Bonuses SeasonSteps::PremiumRewardsUpTo(uint32_t level) const {
  common::Bonuses rewards;
  for (const SeasonStep& step : steps) {
    // `level` itself is included, unlike in OfferLevels, so the two ranges meet without overlap.
    if (step.Level() <= level && step.premiumReward) rewards.push_back(*step.premiumReward);
  }
  return rewards;
}

}  // namespace economy
