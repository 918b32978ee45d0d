#include "world/arena/arena_settlement.h"

#include <algorithm>

#include "features/dungeons/arena/rules/dungeon_arena_rank_model.h"
#include "features/dungeons/arena/rules/dungeon_arena_user_data.h"
#include "master/master_cache.h"
#include "world/arena/arena_league.h"
#include "world/conditions.h"
#include "world/database.h"
#include "world/referee/fight.h"
#include "world/stage_tries.h"

namespace world {
namespace {

constexpr uint32_t kPointsForDefeat = 5, kPointsForVictory = 20, kMostForPlaces = 20;

// A victory gives more points if the opponent's place was better.
uint32_t PointsFor(Request& request, const Fight& fight, bool isWon) {
  if (!isWon) return kPointsForDefeat;
  const uint32_t own = ArenaPlaceOf(request, request.PlayerId());
  const uint32_t beaten = ArenaPlaceOf(request, fight.opponentId);
  return kPointsForVictory + (0 < beaten && beaten < own ? std::min(own - beaten, kMostForPlaces) : 0);
}

// Adds the points to the counts of the day and the week, which begin at 0 in a new day or week.
void PayPoints(Request& request, uint32_t points) {
  auto& arena = *request.Data().mutable_arena();
  const dungeons::DungeonArenaUserData current(arena, request.Now());
  arena.set_daily_point(current.dailyArenaPoint + points);
  arena.set_weekly_point(current.weeklyArenaPoint + points);
  arena.set_daily_acquired_at(request.Date());
  arena.set_weekly_acquired_at(request.Date());
  arena.set_total_point(arena.total_point() + points);
}

void Remember(Request& request, uint64_t playerId, uint64_t opponentId, const Fight& fight, bool isWon, bool isAttack) {
  constexpr int kMaxBattles = 50;
  auto& list = *request.RecordsOf(playerId).Get<proto::ArenaHistoryResponse>().mutable_list();
  auto& battle = *list.Add();
  battle.set_result(isWon);
  battle.set_mode(isAttack);
  battle.set_end_ts(static_cast<uint32_t>(request.World().unixNow));
  battle.set_start_ts(battle.end_ts() - static_cast<uint32_t>(fight.elapsed));
  battle.mutable_opponent()->mutable_player_summary()->set_player_id(opponentId);
  std::rotate(list.pointer_begin(), list.pointer_end() - 1, list.pointer_end());  // the latest first
  if (list.size() > kMaxBattles) list.RemoveLast();
}

}  // namespace

void AddArenaStanding(Request& request, proto::BattleClearParam& standing) {
  const uint32_t points = request.Data().arena().total_point();
  standing.set_arena_ranking(ArenaPlaceOf(request, request.PlayerId()));
  standing.set_arena_total_point(points);
  const dungeons::DungeonArenaRankModel model(points);
  const auto* rank = model.NowArenaRankDetail();
  if (!rank) return;
  standing.set_arena_rank(rank->rank);
  standing.set_arena_rank_point(points - rank->totalRequiredPoint);
  standing.set_arena_rank_point_max(rank->requiredPoint);
  auto& bonus = *standing.mutable_arena_parameter();
  const auto value = [rank](proto::TargetParam::Enum status) {
    return static_cast<uint32_t>(rank->StatusValue(status));
  };
  bonus.set_hp(value(proto::TargetParam::Hp));
  bonus.set_phy_atk(value(proto::TargetParam::PhyAtk));
  bonus.set_heal(value(proto::TargetParam::Heal));
  bonus.set_phy_def(value(proto::TargetParam::PhyDef));
  bonus.set_accuracy(value(proto::TargetParam::Accuracy));
  bonus.set_dodge(value(proto::TargetParam::Dodge));
  bonus.set_critical(value(proto::TargetParam::Critical));
  bonus.set_agility(value(proto::TargetParam::Agility));
}

void SettleArena(Request& request, const Fight& fight, bool isWon) {
  using Condition = proto::ConditionTypeID;
  if (HasTry(request, fight.stage)) SpendTry(request, fight.stage);  // another client of theirs may have used the last
  PayPoints(request, PointsFor(request, fight, isWon));

  auto& arena = *request.Data().mutable_arena();
  arena.set_total_win(arena.total_win() + (isWon ? 1 : 0));
  arena.set_total_lose(arena.total_lose() + (isWon ? 0 : 1));
  arena.set_consecutive_win(isWon ? arena.consecutive_win() + 1 : 0);
  arena.set_max_consecutive_win(std::max(arena.max_consecutive_win(), arena.consecutive_win()));
  CountCondition(request, Condition::ArenaJoin);
  CountCondition(request, isWon ? Condition::ArenaWin : Condition::ArenaLose);

  Remember(request, request.PlayerId(), fight.opponentId, fight, isWon, true);
  if (request.World().database.FindPlayer(fight.opponentId))
    Remember(request, fight.opponentId, request.PlayerId(), fight, !isWon, false);
}

}  // namespace world
