// The stage of a battle.

#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace pmaster {
class Stage;
class StageSequence;
}  // namespace pmaster

namespace battle {

struct StageData {
  // Throws ArgumentError for an unknown stage.
  static StageData Create(uint32_t stageId, uint32_t risk);
  static StageData CreateGvG(uint32_t stageId, uint32_t mapId, uint32_t bgmId);

  const pmaster::Stage* master = nullptr;
  std::vector<const pmaster::StageSequence*> sequences = {};
  uint32_t id = 0;
  uint32_t areaId = 0;
  uint32_t mapId = 0;
  uint32_t bgmId = 0;
  uint32_t difficulty = 0;
  uint32_t continueFlag = 0;   // 1: the player may continue after a defeat
  uint32_t continueCount = 0;  // the limit of continues; 0: unlimited
  uint32_t risk = 0;
};

// The two lines with the stage's name, shown at the start of a battle.
struct EntryStageName {
  EntryStageName() = default;  // creates a name that isn't shown
  EntryStageName(std::string mainName, std::string subName)
      : mainName(std::move(mainName)), subName(std::move(subName)), enable(true) {}

  std::string mainName;
  std::string subName;
  bool enable = false;
};

}  // namespace battle
