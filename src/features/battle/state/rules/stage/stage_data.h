// The stage that a battle is fought on.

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
  // An unknown stage is an ArgumentError.
  static StageData Create(uint32_t stageId, uint32_t risk);
  static StageData CreateGvG(uint32_t stageId, uint32_t mapId, uint32_t bgmId);

  const pmaster::Stage* master = nullptr;
  std::vector<const pmaster::StageSequence*> sequences = {};
  uint32_t id = 0;
  uint32_t areaId = 0;
  uint32_t mapId = 0;
  uint32_t bgmId = 0;
  uint32_t difficulty = 0;
  uint32_t continueFlag = 0;   // 1: continues are offered
  uint32_t continueCount = 0;  // at most so many; 0: no limit
  uint32_t risk = 0;
};

// The two title lines shown when a battle starts.
struct EntryStageName {
  EntryStageName() = default;  // nothing is shown
  EntryStageName(std::string mainName, std::string subName)
      : mainName(std::move(mainName)), subName(std::move(subName)), enable(true) {}

  std::string mainName;
  std::string subName;
  bool enable = false;
};

}  // namespace battle
