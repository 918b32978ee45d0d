/*
 * Looks up a stage and its sequences in the master data and copies the values that a battle needs
 * into a StageData. CreateGvG builds on Create and then replaces the map and the music.
 */
#include "features/battle/state/rules/stage/stage_data.h"

#include "engine/errors.h"
#include "engine/text/format.h"
#include "master/look_up.h"
#include "master/master_cache.h"
#include "pmaster/stage.pb.h"

namespace battle {

StageData StageData::Create(uint32_t stageId, uint32_t risk) {
  const auto stage = master::Find<pmaster::Stage>(stageId);
  // This check must stay ahead of the initializer below, which reads every field through the
  // pointer.
  if (!stage) throw engine::ArgumentError(engine::Format("The master data has no stage {0}.", stageId), "stage");
  const auto sequences = master::MasterCache::GetStageSequenceByStageId(stageId);
  return {.master = stage,
          .sequences = {sequences.begin(), sequences.end()},
          .id = stage->id(),
          .areaId = stage->area_id(),
          .mapId = stage->map_id(),
          .bgmId = stage->bgm_id(),
          .difficulty = stage->difficulty(),
          .continueFlag = stage->continue_flag(),
          .continueCount = stage->continue_count(),
          .risk = risk};
}

StageData StageData::CreateGvG(uint32_t stageId, uint32_t mapId, uint32_t bgmId) {
  // The risk is 0 here. The master row still holds the stage's own map and music, so read mapId
  // and bgmId from the StageData instead.
  auto stage = Create(stageId, 0);
  stage.mapId = mapId;
  stage.bgmId = bgmId;
  return stage;
}

}  // namespace battle
