#include "features/dungeons/stages/rules/dungeon_stage_cleared.h"

#include "app/stored_data/stored_context.h"
#include "engine/errors.h"
#include "engine/text/format.h"
#include "features/dungeons/stages/rules/dungeon_type.h"
#include "master/look_up.h"
#include "master/queries/owned.h"
#include "pmaster/area.pb.h"
#include "pmaster/contents.pb.h"
#include "pmaster/stage.pb.h"

namespace dungeons {

DungeonStageCleared MakeStageCleared(const pmaster::Stage& stage) {
  const auto area = master::Find<pmaster::Area>(stage.area_id());
  if (!area) throw engine::InvalidOperation(engine::Format("Invalid area id: {0}.", stage.area_id()));
  const auto contents = master::Find<pmaster::Contents>(area->contents_id());
  if (!contents) throw engine::InvalidOperation(engine::Format("Invalid contents id: {0}.", area->contents_id()));

  using enum DungeonType;
  constexpr DungeonType kInOrder[] = {Abyss, Tower, TowerExtra, TowerExtraAnother, TowerExtraTimeAttack};
  if (std::ranges::count(kInOrder, TypeOf(*contents)) == 0) return [] { return true; };
  return [stageId = stage.id(), contentsId = contents->id()] {
    return stageId <= master::LastClearedStageId(app::StoredContext::Instance(), contentsId);
  };
}

}  // namespace dungeons
