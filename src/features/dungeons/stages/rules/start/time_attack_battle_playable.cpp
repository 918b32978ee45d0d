/*
 * Checks a time attack's master row against its ranking's period and the player's stored data. The
 * conditions are independent, and a recorded clear time lifts only the level range, not the dates
 * or the combat power.
 */
#include "features/dungeons/stages/rules/start/time_attack_battle_playable.h"

#include "app/stored_data/player_queries.h"
#include "features/dungeons/stages/rules/dungeon_stage.h"
#include "master/look_up.h"
#include "pmaster/contents.pb.h"

namespace dungeons {

bool DungeonTowerExtraTimeAttackBattlePlayable::CanPlayableTime() const {
  // A ranking that cannot be found counts as closed.
  const auto ranking = master::Find<pmaster::ContentsRanking>(terms.contents_ranking_id());
  return ranking && master::IsInPeriod(*ranking);
}

bool DungeonTowerExtraTimeAttackBattlePlayable::HasClearTime() const {
  const auto isTime = [this](const auto& record) {  // records are reset to 0 for the next time attack
    return record.contents_id() == terms.contents_id() && record.fastest_clear_time() != 0;
  };
  return app::FindRecordIf(stored.Get<proto::StoredContentsClearAncientTowerEx>(), isTime) != nullptr;
}

bool DungeonTowerExtraTimeAttackBattlePlayable::CanPlayableLv() const {
  // Only two zeros mean that there is no range: with 0 and 50 the level is still checked, and 51
  // fails.
  if (HasClearTime() || (terms.min_job_lv() == 0 && terms.max_job_lv() == 0)) return true;
  const uint32_t level = app::MaxJobLv(stored);
  return terms.min_job_lv() <= level && level <= terms.max_job_lv();
}

// Both bounds are included, as they are for levels.
bool DungeonTowerExtraTimeAttackBattlePlayable::CanPlayableCp() const {
  if (terms.min_cp() == 0 && terms.max_cp() == 0) return true;
  const uint32_t power = DungeonStage::CurrentBattlePower();
  return terms.min_cp() <= power && power <= terms.max_cp();
}

}  // namespace dungeons
