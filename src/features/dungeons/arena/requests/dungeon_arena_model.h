// The arena as its screen needs it: the content, the season, and whether a battle can be started now.

#pragma once

#include "engine/rx/property.h"
#include "engine/task/task.h"
#include "features/dungeons/arena/rules/dungeon_arena_user_data.h"
#include "features/dungeons/stages/rules/start/dungeon_battle_start_check.h"
#include "proto/arena.pb.h"

namespace dungeons {

class DungeonArenaModel {
 public:
  using Season = std::shared_ptr<const proto::ArenaSeasonResponse>;

  // While no arena content is open, the contents, the stage and the start check are null.
  DungeonArenaModel();

  const pmaster::Contents* ArenaContents() const { return contents; }
  const pmaster::Stage* ArenaStage() const { return stage; }

  engine::Task<> GetArenaSeason();
  const Season& ArenaSeason() const { return season; }  // the latest that is known; null when none was asked for
  bool IsInSeason() const;
  StartCheckPtr BattleStartCheck() const;  // of that season

  const DungeonArenaUserData& UserData() const { return userData.Value(); }
  rx::Observable<DungeonArenaUserData> ObserveUserData() const { return userData; }

  // The points of the day that the server paid for; none when the time for today's reward is over, and with it its
  // points.
  engine::Task<std::optional<uint32_t>> ReceiveDailyReward();

 private:
  const pmaster::Contents* contents = nullptr;
  const pmaster::Area* area = nullptr;
  const pmaster::Stage* stage = nullptr;
  Season season;
  rx::ReactiveProperty<DungeonArenaUserData> userData;
  rx::CompositeDisposable subscriptions;
};

}  // namespace dungeons
