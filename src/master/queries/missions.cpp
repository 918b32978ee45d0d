/*
 * Looks up missions, season passes, vip ranks, login bonuses and some smaller tables. Many
 * functions return a whole table or match rows on a column. The season pass functions do more: one
 * pair picks a pass by the current time, and the level functions take a pass id and can find the
 * level reached with an amount of experience. The vip lookup can start from the player's stored
 * data.
 */
#include "master/queries/missions.h"

#include "app/stored_data/stored_context.h"
#include "engine/errors.h"
#include "master/look_up.h"
#include "pmaster/achievement.pb.h"
#include "pmaster/advertising.pb.h"
#include "pmaster/condition.pb.h"
#include "pmaster/dungeon.pb.h"
#include "pmaster/event.pb.h"
#include "pmaster/guild.pb.h"
#include "pmaster/mission.pb.h"
#include "pmaster/npc.pb.h"
#include "pmaster/shop.pb.h"
#include "puser/player.pb.h"

namespace master {

using namespace pmaster;
using app::AppDateTime;

Rows<DailyMission> MissionMaster::FindAllDailyMission() { return MasterRepository::Get<DailyMission>(); }
Rows<DailyMissionReward> MissionMaster::FindAllDailyMissionReward() {
  return MasterRepository::Get<DailyMissionReward>();
}
Rows<GuildPersonalMission> MissionMaster::FindAllGuildPersonalMission() {
  return MasterRepository::Get<GuildPersonalMission>();
}
Rows<GuildSharedMission> MissionMaster::FindAllGuildSharedMission() {
  return MasterRepository::Get<GuildSharedMission>();
}
Rows<AdvertisingMission> MissionMaster::FindAllAdvertisingMission() {
  return MasterRepository::Get<AdvertisingMission>();
}

Rows<EventMissionGroup> MissionMaster::FindAllEventMissionGroup() { return MasterRepository::Get<EventMissionGroup>(); }
// The caller supplies the time here, whereas the season pass lookups below read the clock
// themselves.
List<EventMissionGroup> MissionMaster::FindAllEventMissionGroupListInPeriod(engine::DateTime now) {
  return InPeriod(FindAllEventMissionGroup(), now);
}
Rows<EventMission> MissionMaster::FindAllEventMissionByEventMissionGroupId(uint32_t eventMissionGroupId) {
  return AllWith<&EventMission::event_mission_group_id>(eventMissionGroupId);
}
RowPtr<EventMissionReward> MissionMaster::FindEventMissionRewardById(uint32_t id) {
  return FirstWith<&EventMissionReward::id>(id);
}
Rows<EventMissionReward> MissionMaster::FindAllEventMissionRewardByEventMissionGroupId(uint32_t eventMissionGroupId) {
  return AllWith<&EventMissionReward::event_mission_group_id>(eventMissionGroupId);
}

RowPtr<SeasonPassDailyMission> MissionMaster::FindSeasonDailyMissionById(uint32_t id) {
  return FirstWith<&SeasonPassDailyMission::id>(id);
}
RowPtr<SeasonPassWeeklyMission> MissionMaster::FindSeasonWeeklyMissionById(uint32_t id) {
  return FirstWith<&SeasonPassWeeklyMission::id>(id);
}

RowPtr<ImportantMissionGroup> MissionMaster::FindImportantMissionGroupById(uint32_t id) {
  return FirstWith<&ImportantMissionGroup::id>(id);
}
Rows<ImportantMission> MissionMaster::FindAllImportantMissionByGroupId(uint32_t groupId) {
  return AllWith<&ImportantMission::important_mission_group_id>(groupId);
}

// The clock is read once, when the lambda is made, so that all passes are tested against the same
// moment.
RowPtr<SeasonPass> SeasonPassMaster::FindByPeriod() {
  return First(MasterRepository::Get<SeasonPass>(),
               [now = AppDateTime::Now()](const auto& pass) { return IsInPeriod(pass, now); });
}
// Keeps the latest close date that has already passed, whatever the order of the rows. With passes
// closing on 1 March, 1 June and 1 September and today 10 July, March is taken, June replaces it
// and September is skipped because it lies ahead. Null if no pass has closed yet.
RowPtr<SeasonPass> SeasonPassMaster::FindByLast() {
  const auto now = AppDateTime::Now();
  const SeasonPass* last = nullptr;
  // Starts at the default value, which has to lie before the real close dates for the first ended
  // pass to be accepted.
  engine::DateTime lastClose;
  for (const auto* pass : MasterRepository::Get<SeasonPass>()) {
    // A pass whose close date can't be parsed is left out.
    const auto close = AppDateTime::TryParseDateTime(pass->close_date());
    // A pass that closes exactly now counts as ended, and of two with the same close date the
    // first stays. The comma puts both assignments under the condition, so that `last` and
    // `lastClose` always describe the same pass.
    if (close && lastClose < *close && *close <= now) last = pass, lastClose = *close;
  }
  return last;
}

Rows<SeasonPassLevel> SeasonPassLevelMaster::FindBySeasonPassId(uint32_t seasonPassId) {
  return AllWith<&SeasonPassLevel::season_pass_id>(seasonPassId);
}
RowPtr<SeasonPassLevel> SeasonPassLevelMaster::FindBySeasonPassIdAndLevel(uint32_t seasonPassId, uint32_t level) {
  return FirstWith<&SeasonPassLevel::season_pass_id, &SeasonPassLevel::level>(seasonPassId, level);
}
// Compares all levels of the pass, so the rows needn't be sorted.
uint32_t SeasonPassLevelMaster::FindMaxLevel(uint32_t seasonPassId) {
  return Largest<&SeasonPassLevel::level>(FindBySeasonPassId(seasonPassId));
}
// Climbs the levels and keeps the last one whose exp is covered. If levels 1 to 3 need 0, 100 and
// 250, then 180 gives level 2, because the loop stops at 250; exactly 100 also gives level 2.
RowPtr<SeasonPassLevel> SeasonPassLevelMaster::FindCurrentLevel(uint32_t seasonPassId, uint32_t exp) {
  const SeasonPassLevel* reached = nullptr;
  // The sort is needed because the loop stops at the first level out of reach; in another order it
  // could stop too early. It also relies on exp not falling from one level to the next.
  for (const auto* level : SortedBy<&SeasonPassLevel::level>(FindBySeasonPassId(seasonPassId))) {
    // Both values are totals: a level's exp is compared with all the experience, not with what is
    // left after earlier levels.
    if (level->exp() > exp) break;
    reached = level;
  }
  return reached;
}

RowPtr<Vip> VipMaster::FindByRank(uint32_t rank) { return FirstWith<&Vip::rank>(rank); }
// A player without a stored vip entry is treated as rank 0. The result is still null if the table
// has no row for the rank.
RowPtr<Vip> VipMaster::FindByCurrentRank(const app::StoredContext& player) {
  const auto vip = player.Get<puser::Vip>();
  return FindByRank(vip ? vip->rank() : 0);
}

Rows<LoginBonusGroup> LoginBonusGroupMaster::FindAll() { return MasterRepository::Get<LoginBonusGroup>(); }
RowPtr<LoginBonusGroup> LoginBonusGroupMaster::FindById(uint32_t id) { return FirstWith<&LoginBonusGroup::id>(id); }
Rows<LoginBonus> LoginBonusMaster::FindByLoginBonusGroup(const LoginBonusGroup& group) {
  return AllWith<&LoginBonus::login_bonus_group_id>(group.id());
}

Rows<Ranking> RankingMaster::All() { return MasterRepository::Get<Ranking>(); }
RowPtr<Ranking> RankingMaster::FindById(uint32_t id) { return FirstWith<&Ranking::id>(id); }
Rows<Mercenary> MercenaryMaster::FindAll() { return MasterRepository::Get<Mercenary>(); }
Rows<Title> TitleMaster::FindAll() { return MasterRepository::Get<Title>(); }
Rows<TitleCategory> TitleMaster::FindAllCategories() { return MasterRepository::Get<TitleCategory>(); }
Rows<ConditionCategory> ConditionCategoryMaster::FindAll() { return MasterRepository::Get<ConditionCategory>(); }

}  // namespace master
