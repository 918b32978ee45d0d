/*
 * Finds a stage's area and start check from its id, by building the dungeon of its mode and
 * picking the stage out of it. Arena stages take another path: their check is made straight from
 * the master rows, and area stays null.
 */
#include "features/dungeons/modes/rules/dungeon_data_creator.h"

#include "app/stored_data/stored_context.h"
#include "engine/errors.h"
#include "engine/text/format.h"
#include "features/dungeons/modes/rules/find_dungeon.h"
#include "master/look_up.h"
#include "master/queries/stages.h"
#include "pmaster/area.pb.h"
#include "pmaster/contents.pb.h"
#include "pmaster/stage.pb.h"

namespace dungeons {

Dungeon FindDungeonOf(const pmaster::Contents& contents) {
  using enum DungeonType;
  switch (const auto type = TypeOf(contents)) {
    case WeekMonster:
    case Abyss:
    case Battlefield:
    case Treasure:
    case Tower:
    case Hero:
    case KingResurrection:
    case Guild:
    case HolyBeast:
    case Gods:
    case TriggerQuest:
    case GvE:
    case RiskDungeon:
      return FindDungeon(type, contents.id());
    // A new type ends here until it is listed above, even if FindDungeon can build it. The error
    // names stageId because that is what a caller of DungeonDataCreator passed in.
    default:
      throw engine::ArgumentError(engine::Format("contents.type {0} is invalid", contents.type()), "stageId");
  }
}

DungeonDataCreator::DungeonDataCreator(uint32_t stageId) {
  const auto& row = *master::Find<pmaster::Stage>(stageId);
  const auto& contents = *master::FindContents(row);
  if (TypeOf(contents) == DungeonType::Arena) {
    const AreaAccess access(*master::FindArea(row), nullptr);
    battleStartCheck = std::make_shared<DungeonBattleStartCheck>(
        access.ConditionsOf(row, ChallengeRightsOf(app::StoredContext::Instance(), row)));
  } else {
    area = FindArea(FindDungeonOf(contents).areas, row.area_id());
    // An area that isn't in the dungeon and a stage that isn't in its area both end as null here,
    // and so in the same error.
    const auto stage = area ? area->FindStage(stageId) : nullptr;
    if (!stage) throw engine::ArgumentError(engine::Format("Stage {0} is out of its period.", stageId), "stageId");
    battleStartCheck = stage->BattleStartCheck();
  }
  // Set after both branches, so that arena checks ignore the party's state too.
  battleStartCheck->SetIgnoreActiveByParty(true);
}

}  // namespace dungeons
