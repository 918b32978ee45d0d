/*
 * Combines a wave's row with the stage sequence it belongs to into one WaveData. The sequence
 * supplies the battle area and the sequence id, and the wave's row supplies the rest.
 */
#include "features/battle/state/rules/stage/wave_data.h"

#include "engine/errors.h"
#include "engine/text/format.h"
#include "features/battle/state/rules/stage/stage_data.h"
#include "master/master_cache.h"
#include "pmaster/stage.pb.h"
#include "schema/enumeration.h"

namespace battle {
namespace {

// A sequence with the wave's id wins, the first one if there are several. Otherwise the index
// chooses by position: with three sequences, index 1 gives the second, and index 3 gives nullptr.
const pmaster::StageSequence* FindSequence(const StageData& stage, size_t index, uint32_t waveId) {
  for (const auto* sequence : stage.sequences) {
    if (sequence->wave_id() == waveId) return sequence;
  }
  return index < stage.sequences.size() ? stage.sequences[index] : nullptr;
}

}  // namespace

WaveData WaveData::Create(const StageData& stage, size_t index, uint32_t waveId, uint32_t subId) {
  const auto wave = master::MasterCache::GetWave(waveId, subId);
  const auto* sequence = FindSequence(stage, index, waveId);
  // Both pointers are read below, so either one missing ends in the same exception.
  if (!wave || !sequence) {
    throw engine::ArgumentError(
        engine::Format("The master data has no wave {0}/{1} for stage {2}.", waveId, subId, stage.id), "waveId");
  }
  // A wave never keeps the Default camera: it is replaced by Dynamic1, which is also the initial
  // value of the field. Other cameras are kept.
  const auto camera = schema::Known<figures::CameraType>(wave->camera_id());
  return {.id = wave->id(),
          .subId = wave->sub_id(),
          .stageSequenceId = sequence->id(),
          .positionNo = static_cast<int>(sequence->position_no()),
          .bossStartId = schema::Known<BossStartEffectId>(wave->boss_start_id()),
          .cameraType = camera == figures::CameraType::Default ? figures::CameraType::Dynamic1 : camera,
          .bgmId = wave->bgm_id(),
          .eventId = wave->event_id(),
          .enemyPatternNum = static_cast<int>(wave->enemy_pattern_num()),
          .allyPatternNum = static_cast<int>(wave->ally_pattern_num()),
          .enemyDistance = wave->monster_position_z(),
          .waveType = schema::Known<WaveType>(wave->wave_type())};
}

}  // namespace battle
