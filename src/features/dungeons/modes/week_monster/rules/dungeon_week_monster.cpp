#include "features/dungeons/modes/week_monster/rules/dungeon_week_monster.h"

#include "features/dungeons/modes/week_monster/rules/dungeon_week_monster_challenge_rights.h"
#include "master/queries/contents.h"
#include "pmaster/area.pb.h"
#include "pmaster/contents.pb.h"
#include "pmaster/stage.pb.h"

namespace dungeons {

master::List<pmaster::Area> DungeonWeekMonsterFinder::AreaRows() const {
  const auto rows = master::FindAllArea(contentsMaster);
  return {rows.begin(), rows.end()};
}

// An area's weekdays only say whose day it is; they never close it.
AreaPtr DungeonWeekMonsterFinder::CreateDungeonArea(const pmaster::Area& area) const {
  const AreaAccess access(area, LockOf(area), DungeonLimitWeekday::NoLimit());
  return std::make_shared<DungeonArea>(area, CreateDungeonStages(area, access), access);
}

StagePtr DungeonWeekMonsterFinder::CreateDungeonStage(const pmaster::Stage& stage, const AreaAccess& access) const {
  auto conditions =
      access.ConditionsOf(stage, std::make_shared<DungeonWeekMonsterChallengeRights>(contentsMaster, stage));
  conditions.partyType = PlayableStageType::SingleOnly;
  const auto startCheck = std::make_shared<DungeonBattleStartCheck>(conditions);
  const auto cleared = [stageId = stage.id()] { return IsWeekMonsterStageCleared(stageId); };
  return std::make_shared<DungeonStage>(
      stage,
      DungeonStage::Parts{.lock = conditions.stageLock,
                          .stageCleared = cleared,
                          .battleStartCheck = startCheck,
                          .skipCheck = std::make_shared<DungeonSkipCheck>(cleared, startCheck),
                          .eventContent = DungeonEventContent(contentsMaster.id()),
                          .rewardBoost = DungeonBoostContent(FindDungeonType(DungeonType::WeekMonster)->boostSource)});
}

AreaPtr GetDungeonAreaByDayOfWeek(const Dungeon& dungeon, engine::DayOfWeek day) {
  const auto found =
      std::ranges::find(dungeon.areas, day, [](const AreaPtr& area) { return GetTargetDayOfWeek(area->Area()); });
  return found == dungeon.areas.end() ? nullptr : *found;
}

}  // namespace dungeons
