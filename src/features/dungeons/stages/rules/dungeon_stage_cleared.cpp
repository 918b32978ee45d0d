#include "features/dungeons/stages/rules/dungeon_stage_cleared.h"

#include "app/stored_data/contents_queries.h"
#include "engine/errors.h"
#include "engine/text/format.h"
#include "features/dungeons/stages/rules/dungeon_type.h"
#include "master/look_up.h"
#include "pmaster/area.pb.h"
#include "pmaster/contents.pb.h"
#include "pmaster/stage.pb.h"
#include "puser/contents.pb.h"

namespace dungeons {

uint32_t LastClearedStageId(uint32_t contentsId) {
  const auto progress = app::FindContents(app::StoredContext::Instance(), contentsId);
  return progress ? progress->stage_id() : 0;
}

DungeonStageCleared MakeStageCleared(const pmaster::Stage& stage) {
  const auto area = master::Find<pmaster::Area>(stage.area_id());
  if (!area) throw engine::InvalidOperation(engine::Format("Invalid area id: {0}.", stage.area_id()));
  const auto contents = master::Find<pmaster::Contents>(area->contents_id());
  if (!contents) throw engine::InvalidOperation(engine::Format("Invalid contents id: {0}.", area->contents_id()));

  using enum DungeonType;
  constexpr DungeonType kInOrder[] = {Abyss, Tower, TowerExtra, TowerExtraAnother, TowerExtraTimeAttack};
  if (std::ranges::count(kInOrder, TypeOf(*contents)) == 0) return [] { return true; };
  return [stageId = stage.id(), contentsId = contents->id()] { return stageId <= LastClearedStageId(contentsId); };
}

}  // namespace dungeons
