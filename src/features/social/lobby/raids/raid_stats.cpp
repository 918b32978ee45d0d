#include "features/social/lobby/raids/raid_stats.h"

#include "engine/errors.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "features/battle/entry/room/entry_events.h"
#include "features/social/lobby/raids/raid_presenter.h"
#include "master/look_up.h"
#include "master/queries/monsters.h"
#include "master/queries/stages.h"
#include "pmaster/monster.pb.h"
#include "pmaster/stage.pb.h"
#include "realtime/messages/raid_stats_response.h"
#include "schema/enumeration.h"

namespace social {

using battle::RaidStatsEvent;

RaidBoss RaidBoss::Of(uint32_t stageId) {
  constexpr uint32_t kBoss = 1;
  if (const auto stage = master::Find<pmaster::Stage>(stageId)) {
    for (const auto* sequence : master::StageSequences(*stage)) {
      for (const auto* row : master::WaveMonsterList(*sequence)) {
        if (row->boss_type() != kBoss) continue;
        const auto& monster = *master::Find<pmaster::Monster>(row->monster_id());
        return {master::Name(monster), static_cast<int32_t>(monster.hp()), static_cast<int32_t>(monster.hp_split()),
                schema::Known<proto::Race_Enum>(monster.race_id())};
      }
    }
  }
  throw engine::ArgumentError(engine::Format("Stage {0} has no boss.", stageId), "stageId");
}

bool RaidStats::Polling(uint32_t raidId, const std::string& partyId) {
  if (raidId == 0) throw engine::ArgumentError("Invalid raidId.", "raidId");
  if (RaidStatsEvent::PollingRaidStats(static_cast<int32_t>(raidId), partyId)) return true;
  engine::LogError(engine::Format("Failed to polling. raidId:{0} partyId:{1}.", raidId, partyId));
  return false;
}

rx::Disposable RaidStats::Subscribe(uint32_t stageId, uint32_t raidId, RaidPresenter& presenter) {
  const auto boss = RaidBoss::Of(stageId);
  presenter.InitBoss(boss);
  if (raidId == 0) {
    presenter.ShowStats();
    return {};
  }
  return RaidStatsEvent::ObserveRaidStats().Subscribe(
      [this, boss, &presenter, isFirst = true](const auto& stats) mutable {
        if (std::exchange(isFirst, false)) presenter.ShowStats();
        presenter.UpdateRanking(stats->rankings);
        if (!stats->exists) {
          presenter.InitBoss(boss);
          return notExists.OnNext({});
        }
        presenter.UpdateBossHp(stats->bossHp, stats->bossMaxHp);
        if (stats->bossHp <= 0) defeated.OnNext({});
      });
}

}  // namespace social
