// A wave of a battle.

#pragma once

#include <cstddef>
#include <cstdint>

#include "figures/presets/battle_camera_data.h"

namespace battle {

struct StageData;

enum class BossStartEffectId { None, Standard, Synchronous };
enum class WaveType { None, Rare, Boss };

struct WaveData {
  // Creates the wave with that index (from 0). Throws ArgumentError if rows are missing in the master data.
  static WaveData Create(const StageData& stage, size_t index, uint32_t waveId, uint32_t subId);

  uint32_t id = 0;
  uint32_t subId = 0;
  uint32_t stageSequenceId = 0;
  int positionNo = 0;  // the battle area on the stage's map
  BossStartEffectId bossStartId = BossStartEffectId::None;
  figures::CameraType cameraType = figures::CameraType::Dynamic1;
  uint32_t bgmId = 0;
  uint32_t eventId = 0;
  int enemyPatternNum = 0;  // 0: depends on the sizes of the enemies
  int allyPatternNum = 0;
  float enemyDistance = 0;  // added to the default distance between the places of the enemies
  WaveType waveType = WaveType::None;
};

}  // namespace battle
