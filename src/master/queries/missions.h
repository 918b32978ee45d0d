// Queries on missions, the season pass, login bonuses and other rewards for regular players.

#pragma once

#include "engine/values/date_time.h"
#include "master/master_data.h"

namespace pmaster {
// Forward declarations are enough for the signatures below. Code that reads the fields of a row
// must include the generated header for it.
class AdvertisingMission;
class ConditionCategory;
class DailyMission;
class DailyMissionReward;
class EventMission;
class EventMissionGroup;
class EventMissionReward;
class GuildPersonalMission;
class GuildSharedMission;
class ImportantMission;
class ImportantMissionGroup;
class LoginBonus;
class LoginBonusGroup;
class Mercenary;
class Ranking;
class SeasonPass;
class SeasonPassDailyMission;
class SeasonPassLevel;
class SeasonPassWeeklyMission;
class Title;
class TitleCategory;
class Vip;
}  // namespace pmaster
namespace app {
class StoredContext;
}

namespace master {

struct MissionMaster {
  static Rows<pmaster::DailyMission> FindAllDailyMission();
  static Rows<pmaster::DailyMissionReward> FindAllDailyMissionReward();
  static Rows<pmaster::GuildPersonalMission> FindAllGuildPersonalMission();
  static Rows<pmaster::GuildSharedMission> FindAllGuildSharedMission();
  static Rows<pmaster::AdvertisingMission> FindAllAdvertisingMission();

  static Rows<pmaster::EventMissionGroup> FindAllEventMissionGroup();
  // Keeps the groups whose period includes `now`.
  static List<pmaster::EventMissionGroup> FindAllEventMissionGroupListInPeriod(engine::DateTime now);
  static Rows<pmaster::EventMission> FindAllEventMissionByEventMissionGroupId(uint32_t eventMissionGroupId);
  // Takes the id of the reward row itself, while the next function takes the id of the mission
  // group.
  static RowPtr<pmaster::EventMissionReward> FindEventMissionRewardById(uint32_t id);
  static Rows<pmaster::EventMissionReward> FindAllEventMissionRewardByEventMissionGroupId(uint32_t eventMissionGroupId);

  // Daily and weekly missions are in separate tables, so an id must go to the function for its own
  // kind.
  static RowPtr<pmaster::SeasonPassDailyMission> FindSeasonDailyMissionById(uint32_t id);
  static RowPtr<pmaster::SeasonPassWeeklyMission> FindSeasonWeeklyMissionById(uint32_t id);

  static RowPtr<pmaster::ImportantMissionGroup> FindImportantMissionGroupById(uint32_t id);
  // Takes a group's id, not a mission's.
  static Rows<pmaster::ImportantMission> FindAllImportantMissionByGroupId(uint32_t groupId);
};

// Both functions can return null: no pass may be running, and none may have ended yet. Each reads
// the clock when called, so a result shouldn't be expected to hold for long.
struct SeasonPassMaster {
  static RowPtr<pmaster::SeasonPass> FindByPeriod();  // the current season pass
  static RowPtr<pmaster::SeasonPass> FindByLast();    // the one that ended last
};

struct SeasonPassLevelMaster {
  static Rows<pmaster::SeasonPassLevel> FindBySeasonPassId(uint32_t seasonPassId);
  // Null if the pass has no row for this level.
  static RowPtr<pmaster::SeasonPassLevel> FindBySeasonPassIdAndLevel(uint32_t seasonPassId, uint32_t level);
  // The highest level that has a row for this pass, whatever the player has reached.
  static uint32_t FindMaxLevel(uint32_t seasonPassId);
  // Returns the level for an amount of experience; null below the first level.
  static RowPtr<pmaster::SeasonPassLevel> FindCurrentLevel(uint32_t seasonPassId, uint32_t exp);
};

struct VipMaster {
  static RowPtr<pmaster::Vip> FindByRank(uint32_t rank);
  // Takes the rank from the player's stored data and falls back to rank 0 if there is none. Null
  // if that rank has no row.
  static RowPtr<pmaster::Vip> FindByCurrentRank(const app::StoredContext& player);
};

struct LoginBonusGroupMaster {
  static Rows<pmaster::LoginBonusGroup> FindAll();
};
struct LoginBonusMaster {
  // Only the id of the group is used to find its bonuses, so a row from
  // LoginBonusGroupMaster::FindAll can be passed as it is.
  static Rows<pmaster::LoginBonus> FindByLoginBonusGroup(const pmaster::LoginBonusGroup& group);
};

struct RankingMaster {
  static Rows<pmaster::Ranking> All();
};
struct MercenaryMaster {
  static Rows<pmaster::Mercenary> FindAll();
};
// Titles and categories come as two separate tables; matching them is left to the caller.
struct TitleMaster {
  static Rows<pmaster::Title> FindAll();
  static Rows<pmaster::TitleCategory> FindAllCategories();
};
struct ConditionCategoryMaster {
  static Rows<pmaster::ConditionCategory> FindAll();
};

// The constant for the number of days after which a player counts as returning.
inline constexpr char KeyLoginBonusComebackDay[] = "login_bonus_come_back_day";

}  // namespace master
